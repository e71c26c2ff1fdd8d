/*
 * Builds the session data of a demo user from the traits of the account. Defaults come from the
 * country's sample owner, or stay blank for a new user, and every known permission is answered
 * with 'allow' or 'deny'. The traits' own `user` values are merged last and therefore win.
 */
import type { UserSessionData } from '@/core/company';
import type { Traits } from '../accounts';
import { deepMerge } from '../fields';
import { countries } from './countries';

/**
 * The full set of answers: an action that isn't listed here is left out of the result, even if it
 * is denied.
 */
const allPermissions: Record<string, string[]> = {
  invoices: ['add', 'edit', 'delete', 'index', 'view', 'edit-discount', 'edit-items-prices'],
  estimates: ['add', 'edit', 'delete', 'index', 'view', 'edit-discount', 'edit-items-prices'],
  remissions: ['add', 'edit', 'delete', 'index', 'view', 'edit-items-prices'],
  payments: ['add', 'edit', 'delete', 'index', 'view', 'viewout'],
  bills: ['add', 'edit', 'delete', 'index', 'view'],
  contacts: ['add', 'edit', 'delete', 'index', 'view', 'view-clients', 'view-providers'],
  items: ['add', 'edit', 'delete', 'index', 'view'],
  sellers: ['add', 'edit', 'delete', 'index', 'view'],
  'number-templates': ['add', 'edit', 'delete', 'index', 'view'],
  'transportation-receipts': ['add', 'edit', 'index', 'view'],
  company: ['edit', 'user-view-costs'],
  reports: ['view-dashboard-info'],
};

/**
 * "delete" denies that action on every resource that has it, "invoices.delete" on invoices alone.
 */
const permissions = (denied: string[] = []): UserSessionData['permissions'] =>
  Object.fromEntries(
    Object.entries(allPermissions).map(([resource, actions]) => [
      resource,
      Object.fromEntries(
        actions.map((action) => [
          action,
          denied.includes(action) || denied.includes(`${resource}.${action}`) ? 'deny' : 'allow',
        ]),
      ),
    ]),
  );

/** The service adds the company's country to the user's language: "es" becomes "es_CO". */
export const languageIn = (country: Traits['country'], language: string): string =>
  [language.slice(0, 2), countries[country].region].filter(Boolean).join('_');

/**
 * A new user has no name or phone yet, so the e-mail address serves as user name. `idGlobal` keeps
 * 24 characters, the length that `emailOfUser` in `sandbox/faults.ts` looks for in paths.
 */
export function demoUser(
  email: string,
  emailHash: string,
  { country, language = 'es', deny, user, isNew }: Traits,
): UserSessionData {
  const { owner, phone } = countries[country];
  const defaults = {
    id: '1',
    idGlobal: emailHash.slice(0, 24),
    email,
    ...(isNew ? { name: '', lastName: '' } : owner),
    username: isNew ? email : `${owner.name} ${owner.lastName}`,
    phone: isNew ? '' : phone,
    role: 'admin',
    language: languageIn(country, language),
    profilepic: { url: '' },
    position: '',
    permissions: permissions(deny),
  };
  // A deep merge lets the traits change one permission without repeating the others.
  return deepMerge(defaults, user ?? {});
}
