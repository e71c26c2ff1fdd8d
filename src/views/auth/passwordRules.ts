const rules = {
  // The visible text doesn't mention the maximum, 60.
  minimum8Characters: /^[^]{8,60}$/,
  oneUppercaseLetter: /[A-Z]/,
  oneLowercaseLetter: /[a-z]/,
  oneSpecialCharacter: /[!-/:-@[-`{-~¡°´¿]/,
  oneNumber: /[0-9]/,
};

export type PasswordRule = keyof typeof rules;

/** Whether the password meets each rule. The rules are text keys, in the order of the visible list. */
export const passwordRules = (password: string): Record<PasswordRule, boolean> =>
  Object.fromEntries(
    Object.entries(rules).map(([rule, pattern]) => [rule, pattern.test(password)]),
  ) as Record<PasswordRule, boolean>;

export const isGoodPassword = (password: string): boolean =>
  Object.values(passwordRules(password)).every(Boolean);

const characters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789!@#$%^&*()_+{}[]|\\/?.,';

/** For accounts whose users sign in by link. */
export function generatePassword(): string {
  const numbers = crypto.getRandomValues(new Uint32Array(8));
  const password = Array.from(numbers, (number) => characters[number % characters.length]).join('');
  return isGoodPassword(password) ? password : generatePassword();
}
