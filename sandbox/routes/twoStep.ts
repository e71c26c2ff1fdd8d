/*
 * Simulates two-step sign-in for demo accounts, with the state kept in memory for each account.
 * The routes before the session middleware work without a token, because the app calls them while
 * the user signs in, and they find the account by e-mail address; those after it use the signed-in
 * account. Switching on takes two calls: a request for the key marks the account as pending, then
 * the first valid code activates it.
 */
import { randomBytes } from 'node:crypto';
import { Hono } from 'hono';
import { type Account, findAccount, googleEmail } from '../accounts';
import { bodyOf } from '../fields';
import { session, type Session } from '../session';
import { perAccount } from '../store';

/** The code that every demo user's authenticator app shows. */
export const authenticatorCode = '246810';

interface TwoStep {
  isA2fActive: boolean;
  /**
   * An ISO time while two-step sign-in is on, otherwise null.
   */
  activeA2fAt: string | null;
  /** The user has the key. The first valid code switches two-step sign-in on. */
  pending: boolean;
  backupCodes: string[];
}

/**
 * A function, so that each activation gets its own time.
 */
const activeNow = () => ({ isA2fActive: true, activeA2fAt: new Date().toISOString() });

/**
 * An account with the twoStep trait starts with two-step sign-in on. Without it the spread adds
 * nothing, and the two values above it stay.
 */
export const twoStepOf = perAccount<TwoStep>(({ traits }) => ({
  isA2fActive: false,
  activeA2fAt: null,
  ...(traits.twoStep && activeNow()),
  pending: false,
  backupCodes: [],
}));

/** Whether the code is valid. A backup code is valid only once. */
function redeemCode(account: Account, code: unknown): boolean {
  const { backupCodes } = twoStepOf(account);
  // Backup codes are compared as text, so a code sent as a number also matches. The splice below
  // changes the account's own array, which is what uses the code up.
  const index = backupCodes.indexOf(String(code));
  if (index >= 0) backupCodes.splice(index, 1);
  return index >= 0 || code === authenticatorCode;
}

/**
 * 256 is a multiple of 32, so the remainder makes each character equally likely. A byte of 33
 * gives 1, the letter B.
 */
const randomText = (length: number): string =>
  Array.from(randomBytes(length), (byte) => 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567'.charAt(byte % 32)).join('');

/** Two-step sign-in. After a wrong password or code, the response has status 200 and contains `false`. */
export const twoStep = new Hono<Session>()
  .get('/is-active', (c) => {
    const account = findAccount(c.req.query('email'));
    // An unknown address gets the same answer as an account that has it off, apart from the
    // version, and no error.
    if (!account) return c.json({ isA2fActive: false, version: null, activeA2fAt: null });
    const { isA2fActive, activeA2fAt } = twoStepOf(account);
    return c.json({ isA2fActive, version: account.company.applicationVersion, activeA2fAt });
  })
  .post('/validate-credentials', async (c) => {
    const { email, password, googleIdToken } = await bodyOf(c.req);
    const auth = googleIdToken
      ? findAccount(googleEmail(googleIdToken)) !== undefined
      : findAccount(email)?.password === password;
    return c.json({ auth });
  })
  .post('/token/validate', async (c) => {
    const { email, code } = await bodyOf(c.req);
    const account = findAccount(email);
    const verified = account !== undefined && redeemCode(account, code);
    // Outside a pending activation a valid code changes nothing here, though a backup code is
    // still used up.
    if (verified && twoStepOf(account).pending)
      Object.assign(twoStepOf(account), activeNow(), { pending: false });
    return c.json({ verified });
  })
  .use(session)
  .patch('/token/deactivate', async (c) => {
    const { code } = await bodyOf(c.req);
    const account = c.get('account');
    const deactivated = redeemCode(account, code);
    // Also drops the remaining backup codes. After a wrong code everything stays as it was.
    if (deactivated)
      Object.assign(twoStepOf(account), { isA2fActive: false, activeA2fAt: null, backupCodes: [] });
    return c.json({ deactivated });
  })
  .post('/token/key', (c) => {
    // Asking for a key doesn't switch anything on yet. The key itself isn't stored, as codes
    // aren't calculated from it.
    twoStepOf(c.get('account')).pending = true;
    return c.json({ secret: randomText(16) });
  })
  .post('/token/backup-codes', (c) => {
    const backupCodes = Array.from({ length: 10 }, () => randomText(6));
    // Replaces the earlier codes, which stop working.
    twoStepOf(c.get('account')).backupCodes = backupCodes;
    return c.json({ backupCodes });
  });
