/*
 * Builds rows for the detail page from a contact or its address. The row builders return arrays,
 * so a country's rules can spread several of them into one list or use one directly as their
 * address member.
 */
import { type DetailRow, labeledValue, optionalRow, type OptionalText } from '@/components/details';
import type { CompanyAddress } from '@/core/company';
import { label, type MessageKey } from '@/i18n';
import { taxNumberOf } from '@/parties/taxNumber';
import type { Contact } from '../contactsService';

/** Rows of the detail page that several countries share. */

/** The parts of an address with their labels, such as "City: Cali". */
export const addressLines = (
  address: CompanyAddress,
  ...names: (keyof CompanyAddress & MessageKey)[]
): OptionalText[] => names.map((name) => labeledValue(name, address[name]));

export const typeRow = (text: string): DetailRow[] => optionalRow(label('identificationType'), text);

export const numberRow = (contact: Contact): DetailRow[] =>
  optionalRow(label('identification'), taxNumberOf('contact', contact));

/** Such as "900345672 - 5". */
export function numberWithCheckDigitRow(contact: Contact): DetailRow[] {
  const number = taxNumberOf('contact', contact);
  const { dv } = contact.identificationObject ?? {};
  // Without a number the text stays empty, even if there is a check digit. Without a check digit,
  // `filter` drops it and the separator: "900345672". The text "0" is truthy, so it is kept as a
  // digit.
  return optionalRow(label('identification'), number && [number, dv].filter(Boolean).join(' - '));
}

/**
 * The street or the city has to be there: a province, country or zip code alone gives no row.
 */
export const addressRow = (address: CompanyAddress): DetailRow[] =>
  address.address || address.city
    ? optionalRow(
        label('address'),
        address.address,
        address.city,
        address.province,
        address.country,
        address.zipCode,
      )
    : [];
