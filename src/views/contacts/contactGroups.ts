import { type CompanyDetails, getCompanyCountry, getCompanyDetails, may } from '@/core/company';
import type { MessageKey } from '@/i18n';
import type { ContactGroup } from './contactsService';

interface Group {
  name: ContactGroup;
  label: MessageKey;
  /** Shown if the group has no contacts. */
  empty: MessageKey;
  permission: 'index' | 'view-clients' | 'view-providers';
}

const groups: Group[] = [
  { name: 'all', label: 'all', empty: 'youHaveNotCreatedaContactYet', permission: 'index' },
  { name: 'client', label: 'clientAP', empty: 'youHaveNotCreatedaClientYet', permission: 'view-clients' },
  {
    name: 'provider',
    label: 'suppliers',
    empty: 'youHaveNotCreatedaSupplierYet',
    permission: 'view-providers',
  },
];

export const emptyText = (group: ContactGroup = 'all'): MessageKey =>
  groups.find(({ name }) => name === group)!.empty;

/** The groups that the user may see. */
export const visibleGroups = (): Group[] => groups.filter(({ permission }) => may('contacts', permission));

/** The group that the list shows first. */
export const firstGroup = (visible: readonly Group[]): ContactGroup =>
  visible.length === 1 ? visible[0]!.name : 'all';

/** Contacts from the phone lack data that electronic invoices need. Only Mexico allows the import even so. */
export function canImportContacts(company: CompanyDetails | null = getCompanyDetails()): boolean {
  const country = company?.applicationVersion ?? getCompanyCountry();
  if (country === 'peru' || country === 'argentina') return false;
  return country === 'mexico' || company?.settings?.electronicInvoicing !== true;
}
