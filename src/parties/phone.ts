import { type PhonePrefix, phonePrefixes, prefixForCountry } from '@/codes/phonePrefixes';
import type { CountryVersion } from '@/core/company';

/** The prefix that a phone number begins with. Several countries share +1, so `preferred` is tried first. */
const prefixOf = (phone: string, preferred: PhonePrefix): PhonePrefix | undefined =>
  [preferred, ...phonePrefixes].find(({ prefix }) => phone.startsWith(prefix));

/** The phone number to store; `undefined` without a number. A typed prefix replaces the selected one. */
export function joinPhone(selected: PhonePrefix, typed = ''): string | undefined {
  // Some users type "00" in place of "+".
  const phone = typed.trim().replace(/^00\s*/, '+');
  const typedPrefix = prefixOf(phone, selected);
  const number = phone.slice(typedPrefix?.prefix.length).trim();
  return number ? `${(typedPrefix ?? selected).prefix} ${number}` : undefined;
}

/** A stored phone number for its field. A missing or unknown prefix becomes the one of the company's country. */
export function splitPhone(
  phone: string | undefined,
  country: CountryVersion,
): { prefix: PhonePrefix; number: string } {
  const companyPrefix = prefixForCountry(country);
  const text = phone?.trim() ?? '';
  const found = prefixOf(text, companyPrefix);
  if (!found) return { prefix: companyPrefix, number: text };
  // Some numbers were stored with the prefix twice: "+57 +57 310".
  const parts = text.slice(found.prefix.length).split(' ');
  return { prefix: found, number: parts.filter((part) => part && part !== found.prefix).join(' ') };
}
