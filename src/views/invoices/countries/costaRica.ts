import { economicActivitiesCRI, economicActivityNamesCRI } from '@/codes/economicActivities';
import { paymentMethodListCRI, saleConditionListCRI } from '@/codes/sets/costaRica';
import { labeledValue } from '@/components/details';
import { invoicesElectronically } from '@/core/company';
import { filters } from '@/core/filters';
import { choices, codeChoices, filterChoices } from '@/forms/fields';
import { label } from '@/i18n';
import { followTerm, type InvoiceCheck, type InvoiceContext, type InvoiceCountryRules } from '../invoice';
import { documentChosen } from '../invoiceFields';
import type { InvoiceNumbering } from '../invoicesService';
import { defaultOrFirst, type InvoiceType } from '../numberings';
import { always, certificationMessage, stars, updatedMessage } from './shared';

/** Written while the tax authority can't be reached, in place of another document. */
const isContingency = ({ record }: InvoiceContext): boolean =>
  record.documentInvoice === 'provisionalDocument';

const paysAtOnce = ({ record }: InvoiceContext): boolean => record.saleCondition === '01';
const paysLater = ({ record }: InvoiceContext): boolean => record.saleCondition === '02';

/** Who pays later can't keep a term of no days. */
function dropTermOfNoDays(context: InvoiceContext): void {
  if (paysLater(context) && context.record.term === 0) context.record.term = 'manual';
}

/** Put together once: there are hundreds. */
const activities = choices(economicActivityNamesCRI, ({ code, label }) => `${code} - ${label}`, 'code');

/** The service answers conditions and methods by name, or by the code that it takes. */
const conditionOf = (condition?: string | null): string =>
  filters.saleConditionsCRI(saleConditionListCRI.find(({ code }) => code === condition)?.name ?? condition);
const methodOf = (method?: string | null): string =>
  filters.paymentMethodsCRI(method?.toUpperCase().replaceAll('-', '_'));

const fields: InvoiceCountryRules['fields'] = {
  top: [
    {
      kind: 'select',
      path: 'documentInvoice',
      label: 'documentType',
      options: () => [
        { value: 'invoice', text: 'Factura' },
        { value: 'provisionalDocument', text: 'Contingencia' },
      ],
      onChange: documentChosen,
    },
    {
      kind: 'select',
      path: 'invoiceTypeCRI',
      label: 'invoiceType',
      showAsRequired: always,
      options: ({ record, company }) =>
        filterChoices(
          [
            { value: 'NATIONAL', text: 'Factura de venta' },
            { value: 'EXPORT', text: label('exportInvoice') },
            { value: 'SALE_TICKET', text: label('saleTicket') },
          ],
          record.invoiceTypeCRI,
          (type) => type !== 'EXPORT' || company?.settings?.canCreateExportInvoice === true,
        ),
      onChange(context) {
        // Contingencies of all types are numbered in one series.
        if (!isContingency(context)) documentChosen(context);
      },
    },
    { kind: 'multiline', path: 'contingency.note', label: 'reasonDiscount', when: isContingency },
  ],
  terms: [
    {
      kind: 'select',
      path: 'saleCondition',
      label: 'condition',
      clearable: true,
      options: () => choices(saleConditionListCRI, ({ name }) => filters.saleConditionsCRI(name), 'code'),
      fallbackText: ({ record }) => filters.saleConditionsCRI(record.saleCondition),
      onChange(context) {
        followTerm(context);
        dropTermOfNoDays(context);
      },
    },
  ],
  payment: [
    {
      kind: 'select',
      path: 'paymentMethod',
      label: 'paymentMethod',
      clearable: true,
      options: () => codeChoices(paymentMethodListCRI),
    },
  ],
  closing: [
    {
      kind: 'select',
      path: 'economicActivity',
      label: 'economicActivity',
      clearable: true,
      options: () => activities,
    },
  ],
};

const checks: InvoiceCheck[] = [
  {
    required: 'contingency.note',
    when: isContingency,
    message: () => 'Recuerda que si el tipo de documento es contingencia el campo razón es obligatorio',
  },
  {
    required: 'invoiceTypeCRI',
    when: isContingency,
    message: () =>
      'Recuerda que si el tipo de documento es contingencia el campo tipo de factura es obligatorio',
  },
  {
    required: 'saleCondition',
    when: invoicesElectronically,
    message: () => 'Recuerda seleccionar una condición',
  },
  {
    required: 'paymentMethod',
    when: invoicesElectronically,
    message: () => 'Recuerda seleccionar el Método de pago',
  },
  {
    required: 'economicActivity',
    when: invoicesElectronically,
    message: () => 'Recuerda seleccionar la Actividad económica',
  },
];

type Type = NonNullable<InvoiceType['invoiceTypeCRI']>;

/** The series of each type of invoice. */
const types: Record<Type, (series: InvoiceNumbering) => boolean> = {
  NATIONAL: ({ documentType, subDocumentType }) => documentType === 'invoice' && !subDocumentType,
  EXPORT: ({ subDocumentType }) => subDocumentType === 'EXPORT_INVOICE',
  SALE_TICKET: ({ documentType }) => documentType === 'saleTicket',
};

const taxAuthority = 'D.G.T';

export default {
  start: ({ company }) => ({
    invoiceTypeCRI: 'NATIONAL',
    economicActivity: (company?.economicActivity as string | null) ?? undefined,
  }),
  adaptStoredRecord({ record }) {
    const { saleCondition, paymentMethod } = record;
    // The service answers both by name, and takes them by code.
    record.saleCondition =
      saleConditionListCRI.find(({ name }) => name === saleCondition)?.code ?? saleCondition;
    record.paymentMethod = paymentMethod?.toLowerCase().replaceAll('_', '-');
  },
  fields,
  hidden: { 'stamp.generateStamp': isContingency },
  locked: { term: paysAtOnce, dueDate: paysAtOnce },
  showAsRequired: stars,
  termsOffered: (context) =>
    context.lists.terms?.filter(({ days }) => !paysLater(context) || Number(days) !== 0),
  onClientChange: dropTermOfNoDays,
  checks,
  body(context) {
    const { record, stored } = context;
    const { contingency, invoiceTypeCRI: type } = record;
    if (!isContingency(context)) {
      // What is no contingency any more drops the type that it had as one.
      return { contingency: undefined, type: stored?.contingency ? undefined : record.type };
    }
    return {
      contingency: { ...contingency, desiredDocumentType: type },
      type: type === 'NATIONAL' ? type : undefined,
    };
  },
  confirmation({ stamp, contingency }, { stored }) {
    if (stamp?.legalStatus)
      return stored
        ? updatedMessage(taxAuthority)
        : certificationMessage('Tu factura de venta', taxAuthority);
    return contingency && !stored ? 'Hemos creado tu factura de contingencia' : undefined;
  },
  numberTemplateRules: {
    matches: (series, { documentInvoice, invoiceTypeCRI = 'NATIONAL' }) =>
      documentInvoice === 'invoice' ? types[invoiceTypeCRI](series) : series.documentType === documentInvoice,
    selectDefault: defaultOrFirst,
    readInvoiceType: (series, { contingency }) =>
      contingency
        ? {
            documentInvoice: 'provisionalDocument',
            invoiceTypeCRI: contingency.desiredDocumentType as Type,
          }
        : {
            documentInvoice:
              series.documentType === 'provisionalDocument' ? 'provisionalDocument' : 'invoice',
            invoiceTypeCRI: (Object.keys(types) as Type[]).find((type) => types[type](series)),
          },
  },
  actions: { issuesLate: ({ stamp }) => !stamp, stampsApart: true },
  detail: {
    numbering: ({ contingency, numberTemplate: { prefix, number } }) =>
      contingency ? `Factura de contingencia ${[prefix, number].filter(Boolean).join('-')}` : undefined,
    legalState: filters.legalStatusCRI,
    facts: ({ saleCondition, paymentMethod, economicActivity }) => [
      labeledValue('conditionOfSale', conditionOf(saleCondition)),
      labeledValue('paymentMethod', methodOf(paymentMethod)),
      labeledValue('economicActivity', economicActivitiesCRI(economicActivity)),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
