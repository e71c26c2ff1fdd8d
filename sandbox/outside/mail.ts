import { randomBytes } from 'node:crypto';

interface Mail {
  sentAt: Date;
  subject: string;
  /** The text and the URL of the e-mail's button. */
  action: string;
  link: string;
}

const boxes = new Map<string, Mail[]>();

export const mailFor = (email: string): Mail[] => boxes.get(email) ?? [];

export function sendMail(email: string, mail: Omit<Mail, 'sentAt'>): void {
  boxes.set(email, [{ sentAt: new Date(), ...mail }, ...mailFor(email)]);
}

const minute = 60_000;

/** Tokens for links in e-mails. Each is valid once, for 15 minutes. */
export class MailTokens {
  private readonly issued = new Map<string, { email: string; expiresAt: number }>();

  issue(email: string): string {
    const token = randomBytes(24).toString('base64url');
    this.issued.set(token, { email, expiresAt: Date.now() + 15 * minute });
    return token;
  }

  /** The e-mail address that the token was sent to, if it is still valid. */
  emailOf(token: unknown): string | undefined {
    const found = this.issued.get(String(token));
    return found && found.expiresAt > Date.now() ? found.email : undefined;
  }

  redeem(token: unknown): string | undefined {
    const email = this.emailOf(token);
    this.issued.delete(String(token));
    return email;
  }
}

export const signInTokens = new MailTokens();
export const passwordTokens = new MailTokens();

export const sendPasswordMail = (email: string, origin: string): void =>
  sendMail(email, {
    subject: 'Set a new password',
    action: 'Choose the password',
    link: `${origin}/sandbox/mailbox/password?token=${passwordTokens.issue(email)}`,
  });
