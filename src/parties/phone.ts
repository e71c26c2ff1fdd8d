import { type PhonePrefix, phonePrefixes, prefixForCountry } from '@/codes/phonePrefixes';
import type { CountryVersion } from '@/core/company';

/** The prefix that a phone begins with: the given one stands for all countries that share it. */
const prefixOf = (phone: string, preferred: PhonePrefix): PhonePrefix | undefined =>
  [preferred, ...phonePrefixes].find(({ prefix }) => phone.startsWith(prefix));

/** The phone as it is stored; nothing as long as no number was typed. A prefix that was typed with it counts. */
export function joinPhone(chosen: PhonePrefix, typed = ''): string | undefined {
  // Whoever calls abroad dials "00" for the "+".
  const phone = typed.trim().replace(/^00\s*/, '+');
  const typedPrefix = prefixOf(phone, chosen);
  const number = phone.slice(typedPrefix?.prefix.length).trim();
  return number ? `${(typedPrefix ?? chosen).prefix} ${number}` : undefined;
}

/** A stored phone as its field shows it. The country's own prefix stands for one that is missing or unknown. */
export function splitPhone(
  phone: string | undefined,
  country: CountryVersion,
): { prefix: PhonePrefix; number: string } {
  const companyPrefix = prefixForCountry(country);
  const text = phone?.trim() ?? '';
  const found = prefixOf(text, companyPrefix);
  if (!found) return { prefix: companyPrefix, number: text };
  // Some were stored with the prefix typed once more.
  const parts = text.slice(found.prefix.length).split(' ');
  return { prefix: found, number: parts.filter((part) => part && part !== found.prefix).join(' ') };
}
