import { codeSets } from '@/codes/sets';
import { getDictionary, invoicesElectronically } from '@/core/company';
import { filters } from '@/core/filters';
import { isEmpty } from '@/forms/checks';
import { codeChoices } from '@/forms/fields';
import { textOf, ucfirst } from '@/i18n';
import {
  type DocumentId,
  dropSubtype,
  keepsDocument,
  keepsSubtype,
  type NumberingContext,
  type NumberingCountryRules,
  sentDocument,
} from '../numbering';
import { automate, fields, nameRequired, needsDocument, needsSubtype } from '../numberingFields';

/** How the codes of a document's letters begin. */
const lettered: Partial<Record<DocumentId, string>> = {
  invoice: 'INVOICE',
  creditNote: 'CREDIT_NOTE',
  debitNote: 'DEBIT_NOTE',
  estimate: 'ESTIMATE',
};

type Documents = NonNullable<NumberingCountryRules['documents']>['offered'];

const offered: Documents = {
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
const names: Documents = { ...offered, contingency: () => 'Punto de venta CAEA' };

/** Documents that an electronic numbering can be for. */
const canBeElectronic = ({ record }: NumberingContext): boolean =>
  record.document === 'invoice' || record.document === 'creditNote';

const hasLetters = ({ record }: NumberingContext): boolean => record.document! in lettered;

/** The service gives electronic documents their numbers. */
const isNumbered = ({ record }: NumberingContext): boolean => record.isElectronic !== true;

const letterName = (letter: unknown): string =>
  letter === 'INVOICE_X' ? 'Factura tipo X' : filters.subDocumentTypesARG(letter as string | undefined);

export default {
  start: (company) => ({ isElectronic: company?.settings?.electronicInvoicing === true || undefined }),
  documents: {
    label: 'document',
    offered,
    name: (document) => ucfirst(textOf((document && names[document]) ?? (() => ''))),
  },
  subtypes: { label: 'documentType', name: letterName },
  fields: [
    {
      ...fields.document,
      onChange(context) {
        dropSubtype(context);
        if (invoicesElectronically(context)) context.record.isElectronic = canBeElectronic(context);
        automate(context);
      },
    },
    {
      ...fields.subtype,
      when: (context) =>
        keepsSubtype(context) ? canBeElectronic(context) : !context.record.document || hasLetters(context),
      options: (context) =>
        codeChoices(
          codeSets.subDocumentTypesARG.filter(
            ({ code }) => keepsDocument(context) || code.startsWith(`${lettered[context.record.document!]}_`),
          ),
        ),
    },
    {
      ...fields.electronic,
      when: (context) =>
        keepsDocument(context) ||
        (invoicesElectronically(context) && (!context.record.document || canBeElectronic(context))),
    },
    fields.name,
    { ...fields.automatic, locked: () => true },
    { ...fields.prefix, when: undefined },
    { ...fields.initial, when: isNumbered },
    { ...fields.text, when: ({ record }) => !record.document || record.document === 'invoice' },
    fields.favorite,
  ],
  checks: [
    needsDocument('Recuerda que debes seleccionar el documento'),
    needsSubtype('Recuerda que debes seleccionar el tipo de documento', hasLetters),
    nameRequired,
    { required: 'prefix', message: () => 'Recuerda que el punto de venta es obligatorio' },
    {
      path: 'prefix',
      isInvalid: ({ record }) => !/^\d{1,5}$/.test(record.prefix ?? ''),
      message: () =>
        'Recuerda que el punto de venta debe ser un valor numérico y debe tener máximo 5 dígitos',
    },
    {
      required: 'nextInvoiceNumber',
      when: isNumbered,
      message: () => 'Recuerda que el número inicial es obligatorio',
    },
    {
      path: 'nextInvoiceNumber',
      when: isNumbered,
      isInvalid: ({ record }) => !/^\d{1,8}$/.test(String(record.nextInvoiceNumber)),
      message: () =>
        'Recuerda que el número inicial debe ser un valor numérico y debe tener máximo 8 dígitos',
    },
  ],
  body(context) {
    const { record, stored } = context;
    const { document, subtype, nextInvoiceNumber: next, invoiceText } = record;
    const isFirst =
      !stored && invoicesElectronically(context) && record.isElectronic && canBeElectronic(context);
    const isOther = stored?.document === 'invoice' && document !== 'invoice';
    return {
      ...sentDocument(context),
      subDocumentTypeTemp: subtype ? { value: subtype, name: letterName(subtype) } : undefined,
      nextInvoiceNumber: isFirst ? '1' : isEmpty(next) ? next : String(next),
      invoiceText: isOther ? null : invoiceText,
    };
  },
} satisfies NumberingCountryRules as NumberingCountryRules;
