import { type PhonePrefix, phonePrefixes, prefixForCountry } from '@/codes/phonePrefixes';
import type { CountryVersion } from '@/core/company';

/** The phone as it is stored; nothing as long as no number was typed. */
export const joinPhone = ({ prefix }: PhonePrefix, number: string | undefined): string | undefined =>
  number ? `${prefix} ${number}` : undefined;

/**
 * A stored phone as its field shows it. The country's own prefix stands for one that is missing or unknown,
 * and for all countries that share it.
 */
export function splitPhone(
  phone: string | undefined,
  version: CountryVersion,
): { prefix: PhonePrefix; number: string } {
  const own = prefixForCountry(version);
  const text = phone?.trim() ?? '';
  const found = [own, ...phonePrefixes].find(({ prefix }) => text.startsWith(prefix));
  if (!found) return { prefix: own, number: text };
  // Some were stored with the prefix typed once more.
  const parts = text.slice(found.prefix.length).split(' ');
  return { prefix: found, number: parts.filter((part) => part && part !== found.prefix).join(' ') };
}
