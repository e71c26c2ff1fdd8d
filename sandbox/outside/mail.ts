import { randomBytes } from 'node:crypto';

interface Mail {
  sentAt: Date;
  subject: string;
  /** What its one button says, and where it leads. */
  action: string;
  link: string;
}

const boxes = new Map<string, Mail[]>();

export const mailFor = (email: string): Mail[] => boxes.get(email) ?? [];

export function sendMail(email: string, mail: Omit<Mail, 'sentAt'>): void {
  boxes.set(email, [{ sentAt: new Date(), ...mail }, ...mailFor(email)]);
}

const minute = 60_000;

/** Tokens that prove who reads an address's mail: each is good once, and not for long. */
export class MailTokens {
  private readonly issued = new Map<string, { email: string; until: number }>();

  issue(email: string): string {
    const token = randomBytes(24).toString('base64url');
    this.issued.set(token, { email, until: Date.now() + 15 * minute });
    return token;
  }

  /** Whose token it is, if it still counts. */
  owner(token: unknown): string | undefined {
    const found = this.issued.get(String(token));
    return found && found.until > Date.now() ? found.email : undefined;
  }

  redeem(token: unknown): string | undefined {
    const email = this.owner(token);
    this.issued.delete(String(token));
    return email;
  }
}

export const signInTokens = new MailTokens();
export const passwordTokens = new MailTokens();

/** The mail that leads to the page where a new password is set. */
export const sendPasswordMail = (email: string, origin: string): void =>
  sendMail(email, {
    subject: 'Set a new password',
    action: 'Choose the password',
    link: `${origin}/sandbox/mailbox/password?token=${passwordTokens.issue(email)}`,
  });
