import { isEmpty } from '@/forms/checks';
import { isSameRecord } from '@/forms/fields';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Invoice, InvoiceNumberTemplate } from './invoicesService';

/**
 * A number template numbers the documents of one type. Example: with the prefix "B01" and the next number 7, it gives
 * Peruvian sale tickets the numbers B01-7, B01-8 and so on. An invoice can only use templates for its own type.
 */

export interface InvoiceType {
  /** "saleTicket" is for Peru and Mexico, "provisionalDocument" (a contingency) for Costa Rica. */
  documentInvoice: 'invoice' | 'saleTicket' | 'provisionalDocument';
  /** Costa Rica. */
  invoiceTypeCRI?: 'NATIONAL' | 'EXPORT' | 'SALE_TICKET';
}

export interface NumberTemplateRules {
  /** Whether invoices of this type can use the number template. */
  matches: (template: InvoiceNumberTemplate, invoiceType: InvoiceType) => boolean;
  /** Selects one of the matching number templates until the user chooses another. */
  selectDefault: (templates: readonly InvoiceNumberTemplate[]) => InvoiceNumberTemplate | undefined;
  /** The type of a stored invoice, by its number template. */
  readInvoiceType: (template: InvoiceNumberTemplate, stored: Pick<Invoice, 'contingency'>) => InvoiceType;
  /** Numbers that the user has typed can be corrected even if their template is inactive. */
  canEditInactiveManualNumbers: boolean;
}

const findDefault: NumberTemplateRules['selectDefault'] = (templates) =>
  templates.find(({ isDefault }) => isDefault);
export const findDefaultOrFirst: NumberTemplateRules['selectDefault'] = (templates) =>
  findDefault(templates) ?? templates[0];

const defaultRules: NumberTemplateRules = {
  matches: ({ documentType }, { documentInvoice }) => documentType === documentInvoice,
  selectDefault: findDefault,
  readInvoiceType: () => ({ documentInvoice: 'invoice' }),
  canEditInactiveManualNumbers: false,
};

export const withDefaultRules = (overrides?: Partial<NumberTemplateRules>): NumberTemplateRules => ({
  ...defaultRules,
  ...overrides,
});

/** Provisional documents of all types share their number templates, so `invoiceTypeCRI` doesn't matter. */
export const isSameInvoiceType = (first: InvoiceType, second: InvoiceType): boolean =>
  first.documentInvoice === second.documentInvoice &&
  (first.documentInvoice !== 'invoice' || first.invoiceTypeCRI === second.invoiceTypeCRI);

/**
 * The active number templates that the invoice can use, and always the stored invoice's own. They are copies,
 * because the user may type a number into the selected one.
 */
export function numberTemplatesFor(
  templates: readonly NumberTemplate[] = [],
  invoiceType: InvoiceType,
  { matches }: NumberTemplateRules,
  stored?: InvoiceNumberTemplate,
): InvoiceNumberTemplate[] {
  const usable = templates
    .filter((template) => template.status === 'active' && matches(template, invoiceType))
    .map((template) => ({ ...template }));
  return stored ? [...usable.filter((template) => !isSameRecord(template, stored)), stored] : usable;
}

/** Drafts and number templates may have no number yet, which isn't number 0. */
const parseNumber = (number: InvoiceNumberTemplate['number']) =>
  isEmpty(number) ? undefined : Number(number);

/** A stored invoice's number template with the invoice's number, completed from the company's list. */
export function completeNumberTemplate(
  stored: InvoiceNumberTemplate,
  templates: readonly NumberTemplate[] = [],
): InvoiceNumberTemplate {
  const { name, status, autoincrement, subDocumentType } =
    templates.find((template) => isSameRecord(template, stored)) ?? {};
  return { subDocumentType, ...stored, name, status, autoincrement, number: parseNumber(stored.number) };
}

/** If a stored invoice changes to this number template, it gets the template's next number. */
export const withNextNumber = (template: InvoiceNumberTemplate): InvoiceNumberTemplate => ({
  ...template,
  number: parseNumber((template.autoincrement && template.nextInvoiceNumber) || template.number),
});
