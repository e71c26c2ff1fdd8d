import type { CompanyDetails, CountryVersion } from '@/core/company';
import { contextOf as documentContext, line } from '@/documents/testContext';
import { firstProblem, setAt } from '@/forms/checks';
import {
  addInvoiceFields,
  bodyOf,
  type InvoiceContext,
  type InvoiceCountryRules,
  type InvoiceLists,
} from './invoice';
import { checksOf, fieldsOf } from './invoiceFields';
import type { Invoice } from './invoicesService';

export interface ContextOptions {
  /** What the user has entered, by field path. */
  typed?: Record<string, unknown>;
  /** The edited invoice. Without it, the form creates a new one. */
  stored?: Partial<Invoice>;
  company?: Partial<CompanyDetails>;
  lists?: Partial<InvoiceLists>;
}

const numberTemplate = {
  id: 1,
  name: 'Factura',
  documentType: 'invoice',
  status: 'active',
  autoincrement: true,
  isDefault: true,
  nextInvoiceNumber: '8',
};

/** The context of a country's form. It passes the checks that all countries share. */
export function contextOf(
  country: CountryVersion,
  countryRules: InvoiceCountryRules,
  { typed = {}, stored, company, lists }: ContextOptions = {},
): InvoiceContext {
  const numberTemplates = [{ ...numberTemplate }] as InvoiceLists['numberTemplates'];
  const terms = [0, 30].map((days) => ({ id: days, name: `${days}`, days }));
  const document = documentContext('invoice', {
    country,
    // A stored client replaces the default one.
    typed: { documentInvoice: 'invoice', client: { id: 3, name: 'Ana' }, lines: [line()], ...stored },
    stored: stored && {
      status: 'open',
      dueDate: '2027-01-10',
      numberTemplate: { id: 1, number: '7' },
      ...stored,
    },
    company: { settings: { electronicInvoicing: true, canStampInvoices: true }, ...company },
    lists: { numberTemplates, terms, costCenters: [], regimes: [], ...lists },
  } as Parameters<typeof documentContext>[1]);
  const context = { ...document, countryRules } as InvoiceContext;
  addInvoiceFields(context);
  for (const [path, value] of Object.entries(typed)) setAt(context.record, path, value);
  return context;
}

/** The first error that a save would show. */
export const errorOf = (context: InvoiceContext): string | undefined =>
  firstProblem(context, checksOf(context))?.message;

/** The request's fields with the names in `expected`: a list of names, or an object with these keys. */
export function sentFields(context: InvoiceContext, expected: object | string[]): object {
  const body: Record<string, unknown> = bodyOf(context);
  const names = Array.isArray(expected) ? expected : Object.keys(expected);
  return Object.fromEntries(names.map((name: string) => [name, body[name]]));
}

/** Sets a field as the user would, and runs its `onChange`. */
export function changeField(context: InvoiceContext, path: string, value: unknown): void {
  setAt(context.record, path, value);
  const changed = fieldsOf(context.countryRules).find((field) => 'path' in field && field.path === path);
  if (!changed) throw new Error(`There is no field for ${path}`);
  if ('onChange' in changed) void changed.onChange?.(context);
}
