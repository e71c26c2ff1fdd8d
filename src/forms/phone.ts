import type { PhonePrefix } from '@/codes/phonePrefixes';

/** The phone as it is stored; nothing as long as no number was typed. */
export const joinPhone = ({ prefix }: PhonePrefix, number: string | undefined): string | undefined =>
  number ? `${prefix} ${number}` : undefined;
