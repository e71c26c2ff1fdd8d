import { apiConfig, request, requestHeaders } from '@/core/api';
import type { CountryVersion } from '@/core/company';

interface TwoStepStatus {
  isA2fActive: boolean;
  /** The account's country, which decides whether a second factor is needed. */
  version: CountryVersion;
  activeA2fAt: string | null;
}

const withoutSession = { base: `${apiConfig.accountUrl}/a2f`, headers: requestHeaders.none };
const withSession = { ...withoutSession, headers: requestHeaders.sharedWithoutSource };

export const getTwoStepStatus = (email: string): Promise<TwoStepStatus> =>
  request('GET', 'is-active', { ...withoutSession, query: { email } });

const validate = (body: Record<string, string>): Promise<{ auth: boolean }> =>
  request('POST', 'validate-credentials', { ...withoutSession, body });

export const validateTwoStepCredentials = (email: string, password: string) => validate({ email, password });

export const validateTwoStepGoogleCredentials = (googleIdToken: string) => validate({ googleIdToken });

/** The first correct code for a new key also switches the second factor on. */
export const validateTwoStepCode = (email: string, code: string): Promise<{ verified: boolean }> =>
  request('POST', ['token', 'validate'], { ...withoutSession, body: { email, code } });

export const deactivateTwoStep = (email: string, code: string): Promise<{ deactivated: boolean }> =>
  request('PATCH', ['token', 'deactivate'], { ...withSession, body: { email, code } });

/** The key that the user gives to an authenticator app. */
export const getTwoStepKey = (email: string): Promise<{ secret: string }> =>
  request('POST', ['token', 'key'], { ...withSession, body: { email } });

export const getTwoStepBackupCodes = (email: string): Promise<{ backupCodes: string[] }> =>
  request('POST', ['token', 'backup-codes'], { ...withSession, body: { email } });
