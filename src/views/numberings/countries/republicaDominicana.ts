import { type NcfType, ncfTypesDOM, ncfTypesFor } from '@/codes/ncfTypes';
import { optionalRow } from '@/components/details';
import { getDictionary, hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { choices } from '@/forms/fields';
import {
  documentTypeBody,
  hasStoredSubtype,
  type NumberTemplateContext,
  type NumberTemplateCountryRules,
  resetSubtype,
} from '../numbering';
import {
  automateIfElectronic,
  documentRequired,
  fields,
  nameRequired,
  numberChecks,
  subtypeRequired,
} from '../numberingFields';

type NcfField = keyof NcfType['fields'];

const isElectronic = ({ record }: NumberTemplateContext): boolean => record.isElectronic === true;

const canBeElectronic = ({ record }: Pick<NumberTemplateContext, 'record'>): boolean =>
  ['invoice', 'creditNote', 'debitNote', 'transactionOut'].includes(record.document ?? '');

const hasNcf = ({ record }: NumberTemplateContext): boolean =>
  ncfTypesDOM.some(({ documentType }) => documentType === record.document);

const ncfTypeOf = ({ record }: NumberTemplateContext): NcfType | undefined =>
  ncfTypesDOM.find(({ key }) => key === record.subtype);

const withoutNcf = ncfTypesDOM.find(({ key }) => key === 'INVOICE_NO_NCF')!;

/** The NCF type decides on the fields. Documents without NCF types have the fields of invoices without NCF. */
function flagsOf(context: NumberTemplateContext, field: NcfField): NcfType['fields'][NcfField] | undefined {
  const isTypeMissing = hasNcf(context) && !hasStoredSubtype(context);
  return (ncfTypeOf(context) ?? (isTypeMissing ? undefined : withoutNcf))?.fields[field];
}

const shows =
  (field: NcfField) =>
  (context: NumberTemplateContext): boolean =>
    flagsOf(context, field)?.visible === 'true';

const requires =
  (field: NcfField) =>
  (context: NumberTemplateContext): boolean =>
    flagsOf(context, field)?.required === 'true';

/** A stored 0 means that there is no final number. A number that the user types has to be greater than 0. */
const hasChangedFinalNumber = (context: NumberTemplateContext): boolean =>
  shows('finalNumber')(context) && context.record.maxInvoiceNumber !== context.stored?.maxInvoiceNumber;

export default {
  initialValues: (company) => ({
    document: 'invoice',
    isDefault: false,
    ...(company?.settings?.electronicInvoicing === true && { isElectronic: true }),
  }),
  adaptStoredRecord({ record }) {
    const { document, subtype } = record;
    const code = typeof subtype === 'object' ? subtype?.code : undefined;
    record.subtype =
      ncfTypesDOM.find((type) => type.documentType === document && type.code === code)?.key ?? subtype;
  },
  documents: {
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
      ...fields.document,
      locked: ({ stored }) => stored !== undefined && canBeElectronic({ record: stored }),
      onChange(context) {
        resetSubtype(context);
        if (!canBeElectronic(context)) context.record.isElectronic = false;
      },
    },
    {
      ...fields.electronic,
      label: () => 'NCF electrónico',
      when: (context) => hasElectronicInvoicing(context) && canBeElectronic(context),
      onChange(context) {
        automateIfElectronic(context);
        resetSubtype(context);
      },
    },
    {
      ...fields.subtype,
      when: hasNcf,
      options: (context) =>
        choices(ncfTypesFor(context.record.document!, isElectronic(context)), 'display', 'key'),
    },
    fields.name,
    { ...fields.prefix, when: shows('prefix'), showAsRequired: requires('prefix') },
    { ...fields.initial, when: shows('initialNumber') },
    { ...fields.final, when: shows('finalNumber') },
    { kind: 'day', path: 'endDate', label: () => 'Fecha de vencimiento', when: shows('endDate') },
    { ...fields.favorite, when: shows('initialNumber') },
    { kind: 'multiline', path: 'branchOffice', label: () => 'Sucursal', when: shows('branch') },
  ],
  checks: [
    documentRequired('Recuerda que el campo tipo de documento es obligatorio'),
    subtypeRequired('Recuerda que el campo tipo es obligatorio', hasNcf),
    nameRequired,
    {
      required: 'nextInvoiceNumber',
      when: requires('initialNumber'),
      message: () =>
        'Recuerda que debes escribir un número inicial, debe ser mayor a 0 y no puede contener letras ni caracteres especiales',
    },
    ...numberChecks('nextInvoiceNumber', 'número inicial', shows('initialNumber')),
    {
      path: 'nextInvoiceNumber',
      when: shows('initialNumber'),
      isInvalid: ({ record }) => Number(record.nextInvoiceNumber) > 999999999,
      message: () => 'Recuerda que la cantidad de dígitos del número inicial debe ser entre 1 y 9',
    },
    {
      required: 'maxInvoiceNumber',
      when: requires('finalNumber'),
      message: () => 'Recuerda que el número final es obligatorio',
    },
    ...numberChecks('maxInvoiceNumber', 'número final', shows('finalNumber'), hasChangedFinalNumber),
    {
      required: 'endDate',
      when: requires('endDate'),
      message: () => 'Recuerda que debes seleccionar la fecha de vencimiento',
    },
    {
      required: 'branchOffice',
      when: requires('branch'),
      message: () => 'Recuerda que el campo sucursal es obligatorio',
    },
  ],
  body: (context) => ({ ...documentTypeBody(context), subDocumentTypeTemp: ncfTypeOf(context) }),
  detail: ({ branchOffice }) => optionalRow('Sucursal', branchOffice),
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
