import { type DetailRow, type Line, row, told } from '@/components/details';
import type { CompanyAddress } from '@/core/company';
import { label, type MessageKey } from '@/i18n';
import type { Contact } from '../contactsService';

/** Rows of the detail that several countries have. */

/** The parts of an address under their names. */
export const parts = (address: CompanyAddress, ...names: (keyof CompanyAddress & MessageKey)[]): Line[] =>
  names.map((name) => told(name, address[name]));

export const typeRow = (text: string): DetailRow[] => row(label('identificationType'), text);

export const plainNumber = ({ identification }: Contact): DetailRow[] =>
  row(label('identification'), identification);

/** The number with its check digit. */
export const registeredNumber = ({ identificationObject: { number, dv } = {} }: Contact): DetailRow[] =>
  row(label('identification'), number && [number, dv].filter(Boolean).join(' - '));

export const plainAddress = (address: CompanyAddress): DetailRow[] =>
  address.address || address.city
    ? row(label('address'), address.address, address.city, address.province, address.country, address.zipCode)
    : [];
