import { type CompanyDetails, getCompanyCountry, getCompanyDetails, may } from '@/core/company';
import type { MessageKey } from '@/i18n';
import type { ContactGroup } from './contactsService';

interface Group {
  name: ContactGroup;
  label: MessageKey;
  /** Shown if the group has no contacts. */
  empty: MessageKey;
  right: 'index' | 'view-clients' | 'view-providers';
}

const groups: Group[] = [
  { name: 'all', label: 'all', empty: 'youHaveNotCreatedaContactYet', right: 'index' },
  { name: 'client', label: 'clientAP', empty: 'youHaveNotCreatedaClientYet', right: 'view-clients' },
  { name: 'provider', label: 'suppliers', empty: 'youHaveNotCreatedaSupplierYet', right: 'view-providers' },
];

export const emptyText = (group: ContactGroup = 'all'): MessageKey =>
  groups.find(({ name }) => name === group)!.empty;

/** The groups that the user may see. */
export const visibleGroups = (): Group[] => groups.filter(({ right }) => may('contacts', right));

/** The group that the list shows first. */
export const firstGroup = (visible: readonly Group[]): ContactGroup =>
  visible.length === 1 ? visible[0]!.name : 'all';

/** The phone's contacts lack data that electronic invoices need. Mexico allows the import all the same. */
export function canImportContacts(company: CompanyDetails | null = getCompanyDetails()): boolean {
  const country = company?.applicationVersion ?? getCompanyCountry();
  if (country === 'peru' || country === 'argentina') return false;
  return country === 'mexico' || company?.settings?.electronicInvoicing !== true;
}
