import { type CompanyDetails, getCompanyCountry, getCompanyDetails, may } from '@/core/company';
import type { MessageKey } from '@/i18n';
import type { ContactGroup } from './contactsService';

interface Group {
  name: ContactGroup;
  label: MessageKey;
  /** Said when the company has none. */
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

/** Where the list begins. */
export const firstGroup = (visible: readonly Group[]): ContactGroup =>
  visible.length === 1 ? visible[0]!.name : 'all';

/** A phone knows less of a contact than electronic invoices need; Mexico takes them all the same. */
export function offersImport(company: CompanyDetails | null = getCompanyDetails()): boolean {
  const country = company?.applicationVersion ?? getCompanyCountry();
  if (country === 'peru' || country === 'argentina') return false;
  return country === 'mexico' || company?.settings?.electronicInvoicing !== true;
}
