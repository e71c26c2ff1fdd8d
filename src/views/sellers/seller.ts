/*
 * Describes the seller form and converts sellers for it: `draftOf` or `newDraft` fills the record,
 * the fields and checks work on it, and `bodyOf` turns it into the request body. The status makes
 * a round trip through the checkbox `statusTemp`.
 */
import type { DetailRow } from '@/components/details';
import type { CountryVersion } from '@/core/company';
import type { Check } from '@/forms/checks';
import type { Field } from '@/forms/fields';
import { label } from '@/i18n';
import type { Seller, SellerDraft } from './sellersService';

export interface SellerContext {
  record: SellerDraft;
  country: CountryVersion;
}

/** For Mexican companies, these two labels are always in Spanish. */
const nameLabel = ({ country }: Pick<SellerContext, 'country'>): string =>
  country === 'mexico' ? 'Nombre' : label('name');
const identificationLabel = ({ country }: Pick<SellerContext, 'country'>): string =>
  country === 'mexico' ? 'Identificación' : label('identification');

export const sellerFields: Field<SellerContext>[] = [
  { kind: 'text', path: 'name', label: nameLabel },
  { kind: 'text', path: 'identification', label: identificationLabel },
  { kind: 'multiline', path: 'observations', label: 'observations' },
  { kind: 'checkbox', path: 'statusTemp', label: 'active' },
];

export const sellerChecks: Check<SellerContext>[] = [{ required: 'name', message: 'theNameIsRequired' }];

/**
 * Ticked from the start, so a new seller is sent as active unless the user unticks it.
 */
export const newDraft = (): SellerDraft => ({ statusTemp: true });

export const draftOf = (seller: Seller): SellerDraft =>
  seller.status ? { ...seller, statusTemp: seller.status === 'active' } : { ...seller };

/**
 * `statusTemp` decides, whatever `status` the record still holds: a stored "active" with the box
 * unticked is sent as "inactive".
 */
export const bodyOf = ({ record }: SellerContext): SellerDraft => ({
  ...record,
  status: record.statusTemp ? 'active' : 'inactive',
});

export function sellerRows(
  { identification, observations, status }: Seller,
  country: CountryVersion,
): DetailRow[] {
  // `status &&` keeps a missing status from being looked up as a label; rows with an empty or
  // missing text are dropped below.
  const rows = [
    { heading: identificationLabel({ country }), text: identification },
    { heading: label('observations'), text: observations },
    { heading: label('status'), text: status && label(status) },
  ];
  return rows.flatMap(({ heading, text }) => (text ? [{ heading, lines: [text] }] : []));
}
