/*
 * Defines what an invoice in Colombia adds to the common form: the type of sale, how it is paid,
 * and delivery terms for exports. These fields depend on the company's version of electronic
 * invoicing, and being required depends on electronic invoicing as well. New records get their
 * defaults from `initialValues`, while stored ones pass through `adaptStoredRecord`, which can
 * also move a draft to today. The checks then cover the text length, the payment fields, the
 * currency and days without VAT.
 */
import dayjs from 'dayjs';
import { codeSets } from '@/codes/sets';
import { labeledValue } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { presentInfoToast } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { isForeign } from '@/documents/money';
import { codeChoices, filterChoices } from '@/forms/fields';
import { label } from '@/i18n';
import { type InvoiceCheck, type InvoiceContext, type InvoiceCountryRules, willBeStamped } from '../invoice';
import { noVatDayProblem } from '../noVatDay';
import { always, certificationMessage, datesShownAsRequired } from './shared';

/** Only this version of electronic invoicing has fields for the type of sale and the payment. */
const hasPaymentFields = ({ company }: InvoiceContext): boolean =>
  String(company?.settings?.electronicInvoicingVersion) === '2.1';

/**
 * The version is part of the condition, so a payment form left in the record doesn't hide the due
 * date where the payment fields don't exist.
 */
const paysAtOnce = (context: InvoiceContext): boolean =>
  hasPaymentFields(context) && context.record.paymentForm === 'CASH';

const isExport = (context: InvoiceContext): boolean =>
  hasPaymentFields(context) && context.record.type === 'EXPORT';

/**
 * Exports stay available for stored invoices and while the settings are missing. Otherwise the
 * setting must be exactly `true`, so an undefined one removes the option.
 */
const canExport = ({ stored, company }: InvoiceContext): boolean =>
  Boolean(stored) || !company?.settings || company.settings.canCreateExportInvoice === true;

/**
 * The version alone makes the fields visible. Leaving them empty blocks saving only with
 * electronic invoicing too.
 */
const arePaymentFieldsRequired = (context: InvoiceContext): boolean =>
  hasElectronicInvoicing(context) && hasPaymentFields(context);

/**
 * Stored invoices are exempt, so editing one on such a day doesn't apply the limits to it.
 */
const isNoVatDay = ({ stored, company }: InvoiceContext): boolean =>
  !stored && Boolean(company?.isActiveNoIvaDay && company.showNoIvaDaysOnItems);

const fields: InvoiceCountryRules['fields'] = {
  top: [
    {
      kind: 'select',
      path: 'type',
      label: 'invoiceType',
      when: hasPaymentFields,
      showAsRequired: always,
      options: (context) =>
        filterChoices(
          codeChoices(codeSets.invoiceTypeCOL),
          context.record.type,
          (type) => type !== 'EXPORT' || canExport(context),
        ),
      onChange({ record }) {
        // The field for the delivery term disappears with the export type, so a value left behind
        // would be sent without the user seeing it.
        if (record.type !== 'EXPORT') record.deliveryTerm = undefined;
      },
    },
  ],
  afterDate: [
    {
      kind: 'select',
      path: 'paymentForm',
      label: 'paymentType',
      clearable: true,
      when: hasPaymentFields,
      showAsRequired: always,
      options: () => codeChoices(codeSets.paymentFormCOL),
      onChange(context) {
        // The record already holds the new payment form here. Credit and a cleared form both drop
        // the method, which is asked for with cash alone.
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
  afterWarehouse: [
    {
      kind: 'select',
      path: 'operationType',
      label: 'operationType',
      when: hasPaymentFields,
      locked: always,
      // The user can't change this value. It comes from `initialValues` or `adaptStoredRecord`.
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
    // Exactly 500 characters pass and 501 fail; missing terms count as 0. This check has no
    // `when`, so it doesn't depend on electronic invoicing.
    isInvalid: ({ record }) => (record.termsConditions?.length ?? 0) > 500,
    message: () => 'Recuerda que los Términos y Condiciones no pueden tener más de 500 caracteres',
  },
  {
    required: 'type',
    when: arePaymentFieldsRequired,
    message: () => 'Recuerda seleccionar un tipo de factura',
  },
  {
    required: 'paymentForm',
    when: arePaymentFieldsRequired,
    message: () => 'Recuerda seleccionar una forma de pago',
  },
  {
    required: 'paymentMethod',
    // The field is hidden for credit, so requiring it there would block the user with nothing to
    // fill in.
    when: (context) => arePaymentFieldsRequired(context) && paysAtOnce(context),
    message: () => 'Recuerda seleccionar el Método de pago',
  },
  {
    path: 'currencyTemp',
    // Unticking the stamp is enough to save an invoice in a foreign currency.
    when: (context) => hasElectronicInvoicing(context) && willBeStamped(context),
    isInvalid: ({ pricing }) => isForeign(pricing),
    message: 'rememberThatYouCanOnlyIssueInvoicesInCOPCurrency',
  },
  {
    // There is no `isInvalid` here: the message function does the check itself, and an undefined
    // result means that there is no problem.
    when: (context) => hasElectronicInvoicing(context) && isNoVatDay(context),
    message: ({ record }) => noVatDayProblem(record.client!, record.lines),
  },
];

export default {
  // Spreading `false` adds nothing, so companies with another version get no type or operation
  // type.
  initialValues: (context) => ({
    ...(hasPaymentFields(context) && { type: 'NATIONAL', operationType: 'STANDARD' }),
    termsConditions: context.company?.invoicePreferences?.defaultTermsAndConditions,
  }),
  adaptStoredRecord(context) {
    const { record, stored, company } = context;
    // This runs before the early return, so open invoices get the operation type too. The return
    // must stay ahead of the dates, or opening an issued invoice would change its date.
    if (hasPaymentFields(context)) record.operationType = 'STANDARD';
    if (stored?.status !== 'draft' || !company?.settings?.canStampInvoices) return;
    // The tax authority only accepts invoices with today's date.
    record.date = record.dueDate = dayjs().format('YYYY-MM-DD');
    // The promise isn't awaited, so preparing the record doesn't wait for the toast.
    void presentInfoToast(
      label('weUpdatedTheGenerationDateForYouToMatchTheIssuanceAndBeAcceptedByDIAN'),
      5000,
    );
  },
  fields,
  hidden: { term: paysAtOnce, dueDate: paysAtOnce },
  showAsRequired: { ...datesShownAsRequired, warehouse: always },
  checks,
  // Without a legal status there is no certification to announce, and the result is undefined.
  successMessage: ({ stamp }) => (stamp?.legalStatus ? certificationMessage('DIAN') : undefined),
  detail: {
    legalStatusText: filters.legalStatusCOL,
    // Unlike the form, these texts don't depend on the version or on the payment form, but on the
    // stored values.
    extraTexts: ({ type, operationType, paymentForm, paymentMethod, deliveryTerm }) => [
      labeledValue('invoiceType', filters.invoiceTypeCOL(type)),
      labeledValue('operationType', filters.invoiceOperationTypeCOL(operationType)),
      labeledValue('paymentType', filters.paymentFormCOL(paymentForm)),
      labeledValue('paymentMethod', filters.paymentMethodCOL(paymentMethod)),
      labeledValue('TermsOfDelivery', filters.deliveryTermCOL(deliveryTerm)),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
