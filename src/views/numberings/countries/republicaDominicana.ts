/*
 * Sets the Dominican rules for numbering forms, which are driven by a table of fiscal receipt
 * types. The document type and the electronic flag decide which receipt types are offered, and
 * `record.subtype` holds the key of the chosen one. `flagsOf` looks that key up, and its flags
 * decide which fields are visible and which are required. A stored subtype is turned into a key
 * before this works, and `body` turns the key back into the whole receipt type.
 */
import { type NcfType, ncfTypesDOM, ncfTypesFor } from '@/codes/ncfTypes';
import { optionalRow } from '@/components/details';
import { getDictionary, hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { choices } from '@/forms/fields';
import {
  documentTypeBody,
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
  numberChecks,
  subtypeRequired,
} from '../numberingFields';

type NcfField = keyof NcfType['fields'];

const isElectronic = ({ record }: NumberTemplateContext): boolean => record.isElectronic === true;

/**
 * Takes just the record, so that it can also be asked about the stored template.
 */
const canBeElectronic = ({ record }: Pick<NumberTemplateContext, 'record'>): boolean =>
  ['invoice', 'creditNote', 'debitNote', 'transactionOut'].includes(record.documentType ?? '');

const hasNcfTypes = ({ record }: NumberTemplateContext): boolean =>
  ncfTypesDOM.some(({ documentType }) => documentType === record.documentType);

/**
 * Finds nothing while the subtype is empty or still an object, because it is compared with the
 * keys of the table.
 */
const ncfTypeOf = ({ record }: NumberTemplateContext): NcfType | undefined =>
  ncfTypesDOM.find(({ key }) => key === record.subtype);

/**
 * The table has to keep this entry: without it, documents without NCF would lose all the fields
 * that depend on the flags.
 */
const typeWithoutNcf = ncfTypesDOM.find(({ key }) => key === 'INVOICE_NO_NCF')!;

/** The type of fiscal receipt (NCF) decides which fields are visible. Documents without NCF use "INVOICE_NO_NCF". */
function flagsOf(context: NumberTemplateContext, field: NcfField): NcfType['fields'][NcfField] | undefined {
  // When a document has receipt types and its subtype has changed, there is no fallback, so the
  // dependent fields stay hidden until the user chooses a type. An unchanged stored subtype that
  // isn't in the table still falls back to "INVOICE_NO_NCF" and shows its fields.
  const isTypeRequired = hasNcfTypes(context) && !isSubtypeUnchanged(context);
  return (ncfTypeOf(context) ?? (isTypeRequired ? undefined : typeWithoutNcf))?.fields[field];
}

/**
 * Returns a condition for one field, to be used as `when`. The flags are the text "true", so a
 * boolean `true` in the table would count as hidden.
 */
const isVisible =
  (field: NcfField) =>
  (context: NumberTemplateContext): boolean =>
    flagsOf(context, field)?.visible === 'true';

const isRequired =
  (field: NcfField) =>
  (context: NumberTemplateContext): boolean =>
    flagsOf(context, field)?.required === 'true';

/** A stored 0 means that there is no final number. A number that the user types has to be greater than 0. */
const hasChangedFinalNumber = (context: NumberTemplateContext): boolean =>
  isVisible('finalNumber')(context) && context.record.maxInvoiceNumber !== context.stored?.maxInvoiceNumber;

export default {
  // Without electronic invoicing, `isElectronic` is left out entirely, since spreading `false`
  // adds no key.
  initialValues: (company) => ({
    documentType: 'invoice',
    isDefault: false,
    ...(company?.settings?.electronicInvoicing === true && { isElectronic: true }),
  }),
  // Replaces a stored subtype object with the key of the receipt type that has the same document
  // type and code. If none matches, the subtype stays as it was, and `subtypes.name` can still
  // show its own name.
  adaptStoredRecord({ record }) {
    const { documentType, subtype } = record;
    const code = typeof subtype === 'object' ? subtype?.code : undefined;
    record.subtype =
      ncfTypesDOM.find((type) => type.documentType === documentType && type.code === code)?.key ?? subtype;
  },
  documentTypes: {
    label: 'documentType',
    offered: {
      invoice: () => getDictionary().invoice,
      creditNote: 'creditNote',
      debitNote: 'debitNote',
      transactionIn: 'transactionIn',
      transactionOut: 'expense',
      estimate: 'estimate',
      purchaseOrder: 'purchaseOrder',
      remission: 'remission',
    },
    // Despite its name, this list is Dominican.
    name: filters.documentTypesCRI,
  },
  subtypes: {
    label: () => 'Tipo',
    name: (subtype) =>
      (typeof subtype === 'object'
        ? subtype?.name
        : ncfTypesDOM.find(({ key }) => key === subtype)?.display) ?? '',
  },
  fields: [
    {
      ...fields.documentType,
      // Judged by the stored type, not the current one: a stored invoice or debit note can't
      // change its document type, but a stored estimate can.
      locked: ({ stored }) => stored !== undefined && canBeElectronic({ record: stored }),
      // The old receipt type belongs to the previous document, so it is dropped. Going from
      // invoice to estimate sets the flag to `false`, and this handler doesn't set it again on the
      // way back.
      onChange(context) {
        resetSubtype(context);
        if (!canBeElectronic(context)) context.record.isElectronic = false;
      },
    },
    {
      ...fields.electronic,
      label: () => 'NCF electrónico',
      when: (context) => hasElectronicInvoicing(context) && canBeElectronic(context),
      // The receipt types offered depend on the electronic flag, so one chosen before the switch
      // can't be kept.
      onChange(context) {
        automateIfElectronic(context);
        resetSubtype(context);
      },
    },
    {
      ...fields.subtype,
      when: hasNcfTypes,
      // The key is what `ncfTypeOf` compares with `record.subtype`. The document type is known
      // here, because the field is shown only if the table has receipt types for it.
      options: (context) =>
        choices(ncfTypesFor(context.record.documentType!, isElectronic(context)), 'display', 'key'),
    },
    fields.name,
    { ...fields.prefix, when: isVisible('prefix'), showAsRequired: isRequired('prefix') },
    { ...fields.initialNumber, when: isVisible('initialNumber') },
    { ...fields.finalNumber, when: isVisible('finalNumber') },
    { kind: 'day', path: 'endDate', label: () => 'Fecha de vencimiento', when: isVisible('endDate') },
    { ...fields.favorite, when: isVisible('initialNumber') },
    { kind: 'multiline', path: 'branchOffice', label: () => 'Sucursal', when: isVisible('branch') },
  ],
  checks: [
    documentTypeRequired('Recuerda que el campo tipo de documento es obligatorio'),
    subtypeRequired('Recuerda que el campo tipo es obligatorio', hasNcfTypes),
    nameRequired,
    {
      required: 'nextInvoiceNumber',
      when: isRequired('initialNumber'),
      message: () =>
        'Recuerda que debes escribir un número inicial, debe ser mayor a 0 y no puede contener letras ni caracteres especiales',
    },
    ...numberChecks('nextInvoiceNumber', 'número inicial', isVisible('initialNumber')),
    {
      path: 'nextInvoiceNumber',
      when: isVisible('initialNumber'),
      // 999999999 passes and 1000000000 fails. A missing number becomes NaN, which isn't greater,
      // so it is left to the required check.
      isInvalid: ({ record }) => Number(record.nextInvoiceNumber) > 999999999,
      message: () => 'Recuerda que la cantidad de dígitos del número inicial debe ser entre 1 y 9',
    },
    {
      required: 'maxInvoiceNumber',
      when: isRequired('finalNumber'),
      message: () => 'Recuerda que el número final es obligatorio',
    },
    ...numberChecks('maxInvoiceNumber', 'número final', isVisible('finalNumber'), hasChangedFinalNumber),
    {
      required: 'endDate',
      when: isRequired('endDate'),
      message: () => 'Recuerda que debes seleccionar la fecha de vencimiento',
    },
    {
      required: 'branchOffice',
      when: isRequired('branch'),
      message: () => 'Recuerda que el campo sucursal es obligatorio',
    },
  ],
  // Sends the whole receipt type instead of its key, and `undefined` if none is chosen. It comes
  // after the spread so that it replaces any value from `documentTypeBody`.
  body: (context) => ({ ...documentTypeBody(context), subDocumentTypeTemp: ncfTypeOf(context) }),
  detail: ({ branchOffice }) => optionalRow('Sucursal', branchOffice),
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
