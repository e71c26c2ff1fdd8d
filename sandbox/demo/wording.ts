import type { Account } from '../accounts';

/** Picks the text in the language of the company's own records. */
export const translatorFor =
  ({ user }: Account) =>
  (spanish: string, english: string): string =>
    user.language?.startsWith('en') ? english : spanish;
