/*
 * Decides which groups of contacts a user can see and whether phone contacts can be imported. The
 * `groups` table links each group to its permission and texts, and the functions filter or search
 * it.
 */
import { type CompanyDetails, getCompanyCountry, getCompanyDetails, may } from '@/core/company';
import type { MessageKey } from '@/i18n';
import type { ContactGroup } from './contactsService';

interface Group {
  name: ContactGroup;
  label: MessageKey;
  emptyText: MessageKey;
  permission: 'index' | 'view-clients' | 'view-providers';
}

const groups: Group[] = [
  { name: 'all', label: 'all', emptyText: 'youHaveNotCreatedaContactYet', permission: 'index' },
  { name: 'client', label: 'clientAP', emptyText: 'youHaveNotCreatedaClientYet', permission: 'view-clients' },
  {
    name: 'provider',
    label: 'suppliers',
    emptyText: 'youHaveNotCreatedaSupplierYet',
    permission: 'view-providers',
  },
];

/**
 * The assertion holds as long as `groups` has an entry for each value of `ContactGroup`. A new
 * value needs one too.
 */
export const emptyText = (group: ContactGroup = 'all'): MessageKey =>
  groups.find(({ name }) => name === group)!.emptyText;

export const visibleGroups = (): Group[] => groups.filter(({ permission }) => may('contacts', permission));

/**
 * A user who may see only suppliers starts with 'provider'. With several groups, or none, the
 * result is 'all'.
 */
export const defaultGroup = (visible: readonly Group[]): ContactGroup =>
  visible.length === 1 ? visible[0]!.name : 'all';

/** Phone contacts lack data for electronic invoices, so companies that send these can import contacts only in Mexico. */
export function canImportContacts(company: CompanyDetails | null = getCompanyDetails()): boolean {
  const country = company?.applicationVersion ?? getCompanyCountry();
  // Excluded even for companies without electronic invoices.
  if (country === 'peru' || country === 'argentina') return false;
  // A missing setting counts as no electronic invoicing, so it allows the import.
  return country === 'mexico' || company?.settings?.electronicInvoicing !== true;
}
