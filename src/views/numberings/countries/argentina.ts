/*
 * Sets the Argentine rules for numbering forms, where the document type drives nearly everything
 * else. Changing it resets the subtype and decides whether the template is electronic, and that
 * flag in turn hides or shows the first number. The subtype is a letter code such as "INVOICE_A",
 * offered by the prefix of its document. `body` then fills in what the form doesn't ask for, so
 * its conditions have to stay in step with the visibility of the fields.
 */
import { codeSets } from '@/codes/sets';
import { getDictionary, hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { isEmpty } from '@/forms/checks';
import { codeChoices } from '@/forms/fields';
import { textOf, ucfirst } from '@/i18n';
import {
  documentTypeBody,
  type DocumentTypeOption,
  isDocumentTypeUnchanged,
  isSubtypeUnchanged,
  type NumberTemplateContext,
  type NumberTemplateCountryRules,
  resetSubtype,
} from '../numbering';
import {
  automateIfElectronic,
  documentTypeRequired,
  fields,
  nameRequired,
  subtypeRequired,
} from '../numberingFields';

/** The documents that have letters (A, B, C), and how their codes begin: "INVOICE" for "INVOICE_A". */
const letterCodePrefixes: Partial<Record<DocumentTypeOption, string>> = {
  invoice: 'INVOICE',
  creditNote: 'CREDIT_NOTE',
  debitNote: 'DEBIT_NOTE',
  estimate: 'ESTIMATE',
};

type DocumentTypes = NonNullable<NumberTemplateCountryRules['documentTypes']>['offered'];

const offered: DocumentTypes = {
  invoice: () => getDictionary().invoice,
  creditNote: 'creditNote',
  debitNote: 'debitNote',
  transactionIn: 'transactionIn',
  transactionOut: 'transactionOut',
  bill: 'bill',
  estimate: 'estimate',
  purchaseOrder: 'purchaseOrder',
  remission: 'remission',
};
/**
 * Stored CAEA points of sale need a name here, but they are left out of `offered` so that they
 * can't be chosen as a document type in this form.
 */
const names: DocumentTypes = { ...offered, contingency: () => 'Punto de venta CAEA' };

/**
 * Narrower than `hasLetters`: debit notes and estimates have letters but don't count as electronic
 * here.
 */
const canBeElectronic = ({ record }: NumberTemplateContext): boolean =>
  record.documentType === 'invoice' || record.documentType === 'creditNote';

/**
 * Without a document type, `in` looks for the key "undefined" and the result is false.
 */
const hasLetters = ({ record }: NumberTemplateContext): boolean => record.documentType! in letterCodePrefixes;

/** Electronic documents are numbered from 1, so the form has no field for their first number. */
const hasInitialNumber = ({ record }: NumberTemplateContext): boolean => record.isElectronic !== true;

const letterName = (letter: unknown): string =>
  letter === 'INVOICE_X' ? 'Factura tipo X' : filters.subDocumentTypesARG(letter as string | undefined);

export default {
  // A company without electronic invoicing gets `undefined` instead of `false`, so the flag counts
  // as not set.
  initialValues: (company) => ({
    isElectronic: company?.settings?.electronicInvoicing === true || undefined,
  }),
  documentTypes: {
    label: 'document',
    offered,
    // A missing type, or one without an entry in `names`, gets an empty name.
    name: (type) => ucfirst(textOf((type && names[type]) ?? (() => ''))),
  },
  subtypes: { label: 'documentType', name: letterName },
  fields: [
    {
      ...fields.documentType,
      // The flag is set from the new type before `automateIfElectronic` gets the context. For
      // example, changing from invoice to debit note turns it to `false`, and the field for the
      // first number appears. If the company has no electronic invoicing, the flag keeps its
      // value.
      onChange(context) {
        resetSubtype(context);
        if (hasElectronicInvoicing(context)) context.record.isElectronic = canBeElectronic(context);
        automateIfElectronic(context);
      },
    },
    {
      ...fields.subtype,
      // While the subtype is unchanged, the field is shown for invoices and credit notes alone.
      // After a change it is shown for each document with letters, and also while no document type
      // is chosen. A debit note therefore shows it in the second case but not in the first.
      when: (context) =>
        isSubtypeUnchanged(context)
          ? canBeElectronic(context)
          : !context.record.documentType || hasLetters(context),
      // A stored number template offers the codes of all documents until its document type changes.
      options: (context) =>
        codeChoices(
          codeSets.subDocumentTypesARG.filter(
            ({ code }) =>
              isDocumentTypeUnchanged(context) ||
              code.startsWith(`${letterCodePrefixes[context.record.documentType!]}_`),
          ),
        ),
    },
    {
      ...fields.electronic,
      when: (context) =>
        isDocumentTypeUnchanged(context) ||
        (hasElectronicInvoicing(context) && (!context.record.documentType || canBeElectronic(context))),
    },
    fields.name,
    { ...fields.automatic, locked: () => true },
    { ...fields.prefix, when: undefined },
    { ...fields.initialNumber, when: hasInitialNumber },
    {
      ...fields.invoiceText,
      when: ({ record }) => !record.documentType || record.documentType === 'invoice',
    },
    fields.favorite,
  ],
  checks: [
    documentTypeRequired('Recuerda que debes seleccionar el documento'),
    subtypeRequired('Recuerda que debes seleccionar el tipo de documento', hasLetters),
    nameRequired,
    { required: 'prefix', message: () => 'Recuerda que el punto de venta es obligatorio' },
    {
      path: 'prefix',
      // Leading zeros are accepted: "00005" passes and "123456" fails. A missing prefix is tested
      // as empty text and fails here as well as in the required check.
      isInvalid: ({ record }) => !/^\d{1,5}$/.test(record.prefix ?? ''),
      message: () =>
        'Recuerda que el punto de venta debe ser un valor numérico y debe tener máximo 5 dígitos',
    },
    {
      required: 'nextInvoiceNumber',
      when: hasInitialNumber,
      message: () => 'Recuerda que el número inicial es obligatorio',
    },
    {
      path: 'nextInvoiceNumber',
      when: hasInitialNumber,
      // The value can be a number or text, so it is converted first. 0 and 99999999 pass; -1, 1.5
      // and a missing value fail.
      isInvalid: ({ record }) => !/^\d{1,8}$/.test(String(record.nextInvoiceNumber)),
      message: () =>
        'Recuerda que el número inicial debe ser un valor numérico y debe tener máximo 8 dígitos',
    },
  ],
  body(context) {
    const { record, stored } = context;
    const { documentType, subtype, nextInvoiceNumber: next, invoiceText } = record;
    // A new electronic template has no field for its first number, so the body supplies '1'. A
    // stored template keeps its own next number, because starting again at 1 would repeat numbers.
    const startsAt1 =
      !stored && hasElectronicInvoicing(context) && record.isElectronic && canBeElectronic(context);
    // The text field is hidden once the type is no longer invoice, so the old text would stay in
    // the record unseen. An explicit `null` is sent in its place.
    const wasInvoice = stored?.documentType === 'invoice' && documentType !== 'invoice';
    return {
      ...documentTypeBody(context),
      subDocumentTypeTemp: subtype ? { value: subtype, name: letterName(subtype) } : undefined,
      nextInvoiceNumber: startsAt1 ? '1' : isEmpty(next) ? next : String(next),
      invoiceText: wasInvoice ? null : invoiceText,
    };
  },
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
