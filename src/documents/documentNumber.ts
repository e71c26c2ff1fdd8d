import { type CountryVersion, getCompanyCountry, type Id } from '@/core/company';
import { filters } from '@/core/filters';
import type { NumberLike } from './stored';

interface Numbered {
  prefix?: string | null;
  number?: NumberLike | null;
}

/** The text between prefix and number. */
const separators: Partial<Record<CountryVersion, string>> = { peru: '-' };

/** Tax voucher numbers have a fixed length, such as "B0100000008". */
const paddings: Partial<Record<CountryVersion, (text: string) => string>> = {
  republicaDominicana: filters.identificationTypesDOM,
};

/** A document's number as its country writes it. Lists show it without padding zeros. */
export function documentNumber({ prefix, number }: Numbered, { padded = true } = {}): string {
  const country = getCompanyCountry();
  const separator = (prefix && separators[country]) || '';
  const text = `${prefix ?? ''}${separator}${number ?? ''}`;
  return (padded && paddings[country]?.(text)) || text;
}

/** The name of a document's files, without extension. It has the id, because a draft may have no number yet. */
export const baseNameOf = ({ prefix, number }: Numbered, id: Id): string =>
  `${prefix ?? ''}${number ?? ''}${id}`;
