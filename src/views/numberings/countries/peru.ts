/*
 * Sets the Peruvian rules for numbering forms, which turn on whether the template is an electronic
 * sale, that is, an electronic invoice or sale ticket. A change of document type first settles
 * `isElectronic`, and then passes through the same handler as the electronic switch, which
 * rewrites the footer. The prefix checks and the locks read the resulting record. Credit notes can
 * be electronic too, but they have no footer field and no prefix rules.
 */
import { getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import { label, t } from '@/i18n';
import {
  type DocumentTypeOption,
  isDocumentTypeUnchanged,
  type NumberTemplateCheck,
  type NumberTemplateContext,
  type NumberTemplateCountryRules,
  resetSubtype,
} from '../numbering';
import {
  automateIfElectronic,
  documentTypeChoicesWithEmptyOption,
  documentTypeRequired,
  fields,
  isAutomatic,
  nameRequired,
  positiveNumberRequired,
} from '../numberingFields';

/** The first letter of an electronic sale's prefix, and the name of the document in alerts. */
const sales: Partial<Record<string, { letter: string; name: string }>> = {
  invoice: { letter: 'F', name: 'Factura de venta' },
  saleTicket: { letter: 'B', name: 'Boleta de venta' },
};
/**
 * `undefined` for documents that aren't sales, and also while no type is chosen.
 */
const saleOf = ({ record }: NumberTemplateContext) => sales[record.documentType ?? ''];

const isSale = (context: NumberTemplateContext): boolean => saleOf(context) !== undefined;
const isElectronic = ({ record }: NumberTemplateContext): boolean => record.isElectronic === true;
const isElectronicSale = (context: NumberTemplateContext): boolean =>
  isSale(context) && isElectronic(context);
const isCreditNote = ({ record }: NumberTemplateContext): boolean =>
  ['creditNote', 'creditNoteSaleTicket'].includes(record.documentType ?? '');

/**
 * False without a type, and for types that can be stored but not chosen here, such as
 * 'transportationReceipt'. Through `canBeElectronic`, both may then be electronic.
 */
const isOffered = ({ record, countryRules }: NumberTemplateContext): boolean =>
  (record.documentType ?? '') in countryRules.documentTypes!.offered;

/** Also true until a document type is chosen. */
const canBeElectronic = (context: NumberTemplateContext): boolean =>
  !isOffered(context) || isSale(context) || isCreditNote(context);

/** Electronic sales have the tax authority's footer. */
function onElectronicChange(context: NumberTemplateContext): void {
  automateIfElectronic(context);
  // Replaces any text the user typed. For everything except an electronic sale, the footer becomes
  // empty.
  context.record.invoiceText = isElectronicSale(context)
    ? label('authorizedByResolutionNo0320050000211')
    : '';
}

/**
 * Decides `isElectronic` for the new type. In a new template, going from invoice to estimate
 * unsets it and going on to credit note sets it to `true`. In a stored electronic invoice, the
 * same first step sets `false`, and coming back to invoice restores the stored `true`. Between two
 * types that can be electronic, a stored template keeps the user's current choice.
 */
function onDocumentTypeChange(context: NumberTemplateContext, previousType: unknown): void {
  const { record, stored } = context;
  const previousRecord = { documentType: previousType as DocumentTypeOption };
  // The record already holds the new type, so the old one is tested in a copy of the context. The
  // copy keeps `countryRules`, which `isOffered` reads.
  const previousCouldBeElectronic = canBeElectronic({ ...context, record: previousRecord });
  resetSubtype(context);
  // Only a stored value has to be overwritten with `false`.
  if (!canBeElectronic(context)) record.isElectronic = stored ? false : undefined;
  else if (stored && !previousCouldBeElectronic) record.isElectronic = stored.isElectronic;
  else if (!stored && isOffered(context)) record.isElectronic = true;
  // Has to follow the choice of `isElectronic`, because the footer depends on it.
  onElectronicChange(context);
  // If the user chooses the stored document type again, the stored footer comes back.
  const isAsStored = isDocumentTypeUnchanged(context) && record.isElectronic === stored?.isElectronic;
  // Has to come last, because `onElectronicChange` has just overwritten the footer.
  if (isAsStored) record.invoiceText = stored?.invoiceText;
}

/**
 * Builds a check that applies to electronic sales alone, so `isInvalid` and `message` can count on
 * `saleOf` finding an entry. For an invoice, "F001" passes all three checks, "F01" fails on
 * length, and "B001" or "f001" fails on the letter. An empty prefix fails all three.
 */
const prefixCheck = (
  isInvalid: (prefix: string, context: NumberTemplateContext) => boolean,
  message: (context: NumberTemplateContext) => string,
): NumberTemplateCheck => ({
  path: 'prefix',
  when: isElectronicSale,
  isInvalid: (context) => isInvalid(context.record.prefix ?? '', context),
  message: (context) => `Recuerda que si la ${t('numeration')} es electrónica${message(context)}`,
});

/** "la serie" */
const prefixWithArticle = (): string => `${t('thePrefix')} ${t('prefix')}`;

export default {
  // Electronic from the start, before a type is chosen, whatever the company's settings are.
  initialValues: () => ({ isElectronic: true }),
  documentTypes: {
    label: 'documentType',
    offered: {
      invoice: () => getDictionary().invoice,
      saleTicket: 'saleTicket',
      creditNote: 'creditNoteInvoice',
      creditNoteSaleTicket: 'creditNoteSaleTicket',
      transactionIn: 'transactionIn',
      transactionOut: 'transactionOut',
      estimate: 'estimate',
      purchaseOrder: 'purchaseOrder',
      remission: 'remission',
    },
    // 'transportationReceipt' isn't offered, but a stored template can have it and needs a name.
    name: (type) => (type === 'transportationReceipt' ? label(type) : filters.documentTypesPER(type)),
  },
  fields: [
    { ...fields.documentType, options: documentTypeChoicesWithEmptyOption, onChange: onDocumentTypeChange },
    {
      ...fields.electronic,
      // For offered types the document alone decides. Without a type, or with one that isn't
      // offered, the company has to be able to stamp invoices.
      when: (context) =>
        isOffered(context) ? canBeElectronic(context) : context.company?.settings?.canStampInvoices === true,
      onChange: onElectronicChange,
    },
    fields.name,
    {
      ...fields.automatic,
      // Electronic credit notes stay unlocked, so the check on `autoincrement` below has to refuse
      // manual numbering for them.
      locked: (context) => isElectronic(context) && (isSale(context) || !isOffered(context)),
    },
    { ...fields.prefix, showAsRequired: isElectronicSale },
    { ...fields.initialNumber, label: 'initialCorrelative' },
    {
      ...fields.invoiceText,
      when: isSale,
      label: ({ record }) => (record.documentType === 'invoice' ? 'Pie de factura' : 'Pie de boleta'),
      locked: isElectronic,
    },
    fields.favorite,
  ],
  checks: [
    documentTypeRequired('Recuerda que debes seleccionar un tipo de documento'),
    nameRequired,
    prefixCheck(
      (prefix) => !prefix,
      () => `, ${prefixWithArticle()} es un campo obligatorio`,
    ),
    prefixCheck(
      (prefix) => prefix.length !== 4,
      () => `, ${prefixWithArticle()} debe ser de 4 caracteres`,
    ),
    prefixCheck(
      (prefix, context) => !prefix.startsWith(saleOf(context)!.letter),
      (context) => {
        const { letter, name } = saleOf(context)!;
        return ` y el tipo de documento es "${name}", ${prefixWithArticle()} debe ser de 4 caracteres e iniciar con la letra ${letter}`;
      },
    ),
    {
      path: 'autoincrement',
      when: (context) => isCreditNote(context) && isElectronic(context),
      isInvalid: (context) => !isAutomatic(context),
      message: () => 'Recuerda que si la numeración es electrónica debe ser también automática',
    },
    {
      required: 'nextInvoiceNumber',
      when: isAutomatic,
      message: () =>
        `Recuerda que si la ${t('numeration')} es automática, el correlativo inicial es obligatorio`,
    },
    positiveNumberRequired(
      'nextInvoiceNumber',
      () => 'Recuerda que el correlativo inicial debe ser mayor a 0',
    ),
  ],
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
