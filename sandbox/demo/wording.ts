import type { Account } from '../accounts';

/** Returns a function that picks the text in the user's language. */
export const translatorFor =
  ({ user }: Account) =>
  (spanish: string, english: string): string =>
    user.language?.startsWith('en') ? english : spanish;
