import type { CompanyDetails, CountryVersion } from '@/core/company';
import { contextOf as documentContext, line } from '@/documents/testContext';
import { firstProblem, setAt } from '@/forms/checks';
import { bodyOf, fillIn, type InvoiceContext, type InvoiceCountryRules, type InvoiceLists } from './invoice';
import { checksOf, fieldsOf } from './invoiceFields';
import type { Invoice } from './invoicesService';

interface Case {
  /** What the user has filled in, by the paths of the fields. */
  typed?: Record<string, unknown>;
  /** The invoice that is edited; without one it is new. */
  stored?: Partial<Invoice>;
  company?: Partial<CompanyDetails>;
  lists?: Partial<InvoiceLists>;
}

const series = { id: 1, name: 'Factura', documentType: 'invoice', status: 'active', autoincrement: true };
const usual = { isDefault: true, nextInvoiceNumber: '8' } as const;

/** A country's form as a test needs it, without the service: one line, and nothing wrong that all invoices share. */
export function contextOf(
  country: CountryVersion,
  countryRules: InvoiceCountryRules,
  { typed = {}, stored, company, lists }: Case = {},
): InvoiceContext {
  const numberings = [{ ...series, ...usual }] as InvoiceLists['numberings'];
  const terms = [0, 30].map((days) => ({ id: days, name: `${days}`, days }));
  const document = documentContext('invoice', {
    country,
    typed: { documentInvoice: 'invoice', client: { id: 3, name: 'Ana' }, lines: [line()], ...stored },
    stored: stored && {
      status: 'open',
      dueDate: '2027-01-10',
      numberTemplate: { id: 1, number: '7' },
      ...stored,
    },
    company: { settings: { electronicInvoicing: true, canStampInvoices: true }, ...company },
    lists: { numberings, terms, costCenters: [], regimes: [], ...lists },
  } as Parameters<typeof documentContext>[1]);
  const context = { ...document, countryRules } as InvoiceContext;
  fillIn(context);
  for (const [path, value] of Object.entries(typed)) setAt(context.record, path, value);
  return context;
}

/** What a save would refuse. */
export const refusalOf = (context: InvoiceContext): string | undefined =>
  firstProblem(context, checksOf(context))?.message;

/** What is sent, as far as it is expected: fields that are left out count as undefined. */
export function sentLike(context: InvoiceContext, expected: object): object {
  const body: Record<string, unknown> = bodyOf(context);
  return Object.fromEntries(Object.keys(expected).map((name) => [name, body[name]]));
}

/** Makes a choice, with what follows from it. */
export function choose(context: InvoiceContext, path: string, value: unknown): void {
  setAt(context.record, path, value);
  const field = fieldsOf(context.countryRules).find((one) => 'path' in one && one.path === path);
  if (!field) throw new Error(`No field holds ${path}`);
  if ('onChange' in field) void field.onChange?.(context);
}
