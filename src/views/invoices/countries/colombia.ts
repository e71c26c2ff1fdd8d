import dayjs from 'dayjs';
import { codeSets } from '@/codes/sets';
import { labeledValue } from '@/components/details';
import { invoicesElectronically } from '@/core/company';
import { presentInfoToast } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { isForeign } from '@/documents/money';
import { codeChoices, filterChoices } from '@/forms/fields';
import { label } from '@/i18n';
import { type InvoiceCheck, type InvoiceContext, type InvoiceCountryRules, willBeStamped } from '../invoice';
import { noVatDayProblem } from '../noVatDay';
import { always, stars, updatedMessage } from './shared';

/** Only this version of electronic invoicing asks what kind of sale it is and how it is paid. */
const tellsPayment = ({ company }: InvoiceContext): boolean =>
  String(company?.settings?.electronicInvoicingVersion) === '2.1';

const paysAtOnce = (context: InvoiceContext): boolean =>
  tellsPayment(context) && context.record.paymentForm === 'CASH';

const isExport = (context: InvoiceContext): boolean =>
  tellsPayment(context) && context.record.type === 'EXPORT';

const mayExport = ({ stored, company }: InvoiceContext): boolean =>
  Boolean(stored) || !company?.settings || company.settings.canCreateExportInvoice === true;

const needsPayment = (context: InvoiceContext): boolean =>
  invoicesElectronically(context) && tellsPayment(context);

const isVatFreeDay = ({ stored, company }: InvoiceContext): boolean =>
  !stored && Boolean(company?.isActiveNoIvaDay && company.showNoIvaDaysOnItems);

const fields: InvoiceCountryRules['fields'] = {
  top: [
    {
      kind: 'select',
      path: 'type',
      label: 'invoiceType',
      when: tellsPayment,
      showAsRequired: always,
      options: (context) =>
        filterChoices(
          codeChoices(codeSets.invoiceTypeCOL),
          context.record.type,
          (type) => type !== 'EXPORT' || mayExport(context),
        ),
      onChange({ record }) {
        if (record.type !== 'EXPORT') record.deliveryTerm = undefined;
      },
    },
  ],
  terms: [
    {
      kind: 'select',
      path: 'paymentForm',
      label: 'paymentType',
      clearable: true,
      when: tellsPayment,
      showAsRequired: always,
      options: () => codeChoices(codeSets.paymentFormCOL),
      onChange(context) {
        if (!paysAtOnce(context)) context.record.paymentMethod = undefined;
      },
    },
    {
      kind: 'select',
      path: 'paymentMethod',
      label: 'paymentMethod',
      clearable: true,
      when: paysAtOnce,
      options: () => codeChoices(codeSets.paymentMethodCOL),
    },
  ],
  operation: [
    {
      kind: 'select',
      path: 'operationType',
      label: 'operationType',
      when: tellsPayment,
      locked: always,
      options: () => codeChoices(codeSets.invoiceOperationTypeCOL),
    },
    {
      kind: 'select',
      path: 'deliveryTerm',
      label: 'TermsOfDelivery',
      clearable: true,
      when: isExport,
      options: () => codeChoices(codeSets.deliveryTermCOL),
    },
  ],
};

const checks: InvoiceCheck[] = [
  {
    path: 'termsConditions',
    isInvalid: ({ record }) => (record.termsConditions?.length ?? 0) > 500,
    message: () => 'Recuerda los Téminos y Condiciones no pueden tener más de 500 caracteres',
  },
  { required: 'type', when: needsPayment, message: () => 'Recuerda seleccionar un tipo de factura' },
  { required: 'paymentForm', when: needsPayment, message: () => 'Recuerda seleccionar una forma de pago' },
  {
    required: 'paymentMethod',
    when: (context) => needsPayment(context) && paysAtOnce(context),
    message: () => 'Recuerda seleccionar el Método de pago',
  },
  {
    path: 'currencyTemp',
    when: (context) => invoicesElectronically(context) && willBeStamped(context),
    isInvalid: ({ pricing }) => isForeign(pricing),
    message: 'rememberThatYouCanOnlyIssueInvoicesInCOPCurrency',
  },
  {
    when: (context) => invoicesElectronically(context) && isVatFreeDay(context),
    message: ({ record }) => noVatDayProblem(record.client!, record.lines),
  },
];

export default {
  start: (context) => ({
    ...(tellsPayment(context) && { type: 'NATIONAL', operationType: 'STANDARD' }),
    termsConditions: context.company?.invoicePreferences?.defaultTermsAndConditions,
  }),
  adaptStoredRecord(context) {
    const { record, stored, company } = context;
    if (tellsPayment(context)) record.operationType = 'STANDARD';
    if (stored?.status !== 'draft' || !company?.settings?.canStampInvoices) return;
    // The tax authority takes an invoice only on the day that it is written.
    record.date = record.dueDate = dayjs().format('YYYY-MM-DD');
    void presentInfoToast(
      label('weUpdatedTheGenerationDateForYouToMatchTheIssuanceAndBeAcceptedByDIAN'),
      5000,
    );
  },
  fields,
  hidden: { term: paysAtOnce, dueDate: paysAtOnce },
  showAsRequired: { ...stars, warehouse: always },
  checks,
  confirmation: ({ stamp }) => (stamp?.legalStatus ? updatedMessage('DIAN') : undefined),
  detail: {
    legalState: filters.legalStatusCOL,
    facts: ({ type, operationType, paymentForm, paymentMethod, deliveryTerm }) => [
      labeledValue('invoiceType', filters.invoiceTypeCOL(type)),
      labeledValue('operationType', filters.invoiceOperationTypeCOL(operationType)),
      labeledValue('paymentType', filters.paymentFormCOL(paymentForm)),
      labeledValue('paymentMethod', filters.paymentMethodCOL(paymentMethod)),
      labeledValue('TermsOfDelivery', filters.deliveryTermCOL(deliveryTerm)),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
