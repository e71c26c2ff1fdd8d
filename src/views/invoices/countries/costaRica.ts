/*
 * Defines what an invoice in Costa Rica adds to the common form, including contingencies. The
 * document type and the invoice type together select a number template, and for stored records
 * `readInvoiceType` goes the other way, from the template back to the types. `adaptStoredRecord`
 * turns names into codes first, since the conditions for cash and credit compare codes. Credit
 * excludes a term of 0 days at three points: the list of terms, a change of client and a change of
 * condition. `body` finally separates the fields of invoices from those of contingencies.
 */
import { economicActivitiesCRI, economicActivityNamesCRI } from '@/codes/economicActivities';
import { paymentMethodListCRI, saleConditionListCRI } from '@/codes/sets/costaRica';
import { labeledValue } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { choices, codeChoices, filterChoices } from '@/forms/fields';
import { label } from '@/i18n';
import {
  type InvoiceCheck,
  type InvoiceContext,
  type InvoiceCountryRules,
  updateTermAndDueDate,
} from '../invoice';
import { selectNumberTemplate } from '../invoiceFields';
import type { InvoiceNumberTemplate } from '../invoicesService';
import { findDefaultOrFirst, type InvoiceType } from '../numberTemplateRules';
import { always, certificationMessage, datesShownAsRequired } from './shared';

/** A contingency replaces an invoice while the tax authority can't be reached. */
const isContingency = ({ record }: InvoiceContext): boolean =>
  record.documentInvoice === 'provisionalDocument';

/**
 * These two compare codes, so a stored name such as `CASH` must be converted before they are
 * asked. Both are false for other conditions or none.
 */
const paysAtOnce = ({ record }: InvoiceContext): boolean => record.saleCondition === '01';
const paysLater = ({ record }: InvoiceContext): boolean => record.saleCondition === '02';

/** A sale on credit can't have a term of 0 days. */
function replaceZeroTerm(context: InvoiceContext): void {
  // `manual` detaches the due date from a number of days, so the date itself stays as it is.
  if (paysLater(context) && context.record.term === 0) context.record.term = 'manual';
}

/** Created only once, because there are hundreds. */
const activities = choices(economicActivityNamesCRI, ({ code, label }) => `${code} - ${label}`, 'code');

/** The service returns conditions and methods by name or by code. */
const conditionText = (condition?: string | null): string =>
  filters.saleConditionsCRI(saleConditionListCRI.find(({ code }) => code === condition)?.name ?? condition);
/**
 * Undoes the format used for sending: `collection-by-third` becomes `COLLECTION_BY_THIRD`. A name
 * in that form passes through unchanged.
 */
const methodText = (method?: string | null): string =>
  filters.paymentMethodsCRI(method?.toUpperCase().replaceAll('-', '_'));

const fields: InvoiceCountryRules['fields'] = {
  top: [
    {
      kind: 'select',
      path: 'documentInvoice',
      label: 'documentType',
      // Apart from being choices, these values are compared with the `documentType` of number
      // templates, so they can't be renamed freely.
      options: () => [
        { value: 'invoice', text: 'Factura' },
        { value: 'provisionalDocument', text: 'Contingencia' },
      ],
      onChange: selectNumberTemplate,
    },
    {
      kind: 'select',
      path: 'invoiceTypeCRI',
      label: 'invoiceType',
      showAsRequired: always,
      // The export type is offered if the setting is exactly `true`; an undefined setting or a
      // missing company leaves it out.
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
        // Contingencies of all types share one number template.
        if (!isContingency(context)) selectNumberTemplate(context);
      },
    },
    { kind: 'multiline', path: 'contingency.note', label: 'reasonDiscount', when: isContingency },
  ],
  afterDate: [
    {
      kind: 'select',
      path: 'saleCondition',
      label: 'condition',
      clearable: true,
      // The choices store the code, while their text is looked up by name.
      options: () => choices(saleConditionListCRI, ({ name }) => filters.saleConditionsCRI(name), 'code'),
      // Covers a stored condition that is no longer in the list, such as
      // `PAYMENT_IN_FAVOR_OF_A_THIRD`, for which no choice has a text.
      fallbackText: ({ record }) => filters.saleConditionsCRI(record.saleCondition),
      onChange(context) {
        updateTermAndDueDate(context);
        // Must come last, so that it also catches a 0 that the update leaves or sets.
        replaceZeroTerm(context);
      },
    },
  ],
  afterWarehouse: [
    {
      kind: 'select',
      path: 'paymentMethod',
      label: 'paymentMethod',
      clearable: true,
      options: () => codeChoices(paymentMethodListCRI),
    },
  ],
  afterCurrency: [
    {
      kind: 'select',
      path: 'economicActivity',
      label: 'economicActivity',
      clearable: true,
      // Hands out the same array each time instead of building it anew.
      options: () => activities,
    },
  ],
};

/**
 * The first two checks don't depend on electronic invoicing, the other three do. Those three make
 * no exception for contingencies, which therefore need a condition, a method and an activity as
 * well.
 */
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
    when: hasElectronicInvoicing,
    message: () => 'Recuerda seleccionar una condición',
  },
  {
    required: 'paymentMethod',
    when: hasElectronicInvoicing,
    message: () => 'Recuerda seleccionar el Método de pago',
  },
  {
    required: 'economicActivity',
    when: hasElectronicInvoicing,
    message: () => 'Recuerda seleccionar la Actividad económica',
  },
];

type TypeCRI = NonNullable<InvoiceType['invoiceTypeCRI']>;

/** Which number templates each type of invoice can use. */
const matchesType: Record<TypeCRI, (template: InvoiceNumberTemplate) => boolean> = {
  // Export templates can have the document type `invoice` too, so the subtype must be empty here.
  // Without that, an export template would count as national.
  NATIONAL: ({ documentType, subDocumentType }) => documentType === 'invoice' && !subDocumentType,
  EXPORT: ({ subDocumentType }) => subDocumentType === 'EXPORT_INVOICE',
  SALE_TICKET: ({ documentType }) => documentType === 'saleTicket',
};

const taxAuthority = 'D.G.T';

export default {
  // An activity of `null` becomes undefined, so the field starts empty and the user must choose
  // one under electronic invoicing.
  initialValues: ({ company }) => ({
    invoiceTypeCRI: 'NATIONAL',
    economicActivity: (company?.economicActivity as string | null) ?? undefined,
  }),
  adaptStoredRecord({ record }) {
    // `CASH` is found by name and becomes `01`. A value that is already a code, or a condition
    // that isn't in the list, matches no name and stays as it is.
    const { saleCondition, paymentMethod } = record;
    // The service may return names, but expects codes.
    record.saleCondition =
      saleConditionListCRI.find(({ name }) => name === saleCondition)?.code ?? saleCondition;
    // `COLLECTION_BY_THIRD` becomes `collection-by-third`. Values already in that form don't
    // change, so both spellings end up the same.
    record.paymentMethod = paymentMethod?.toLowerCase().replaceAll('_', '-');
  },
  fields,
  hidden: { 'stamp.generateStamp': isContingency },
  locked: { term: paysAtOnce, dueDate: paysAtOnce },
  showAsRequired: datesShownAsRequired,
  // On credit, terms of 0 days aren't offered. `Number` makes the comparison work for days given
  // as text. If no terms are loaded, the result is undefined.
  availableTerms: (context) =>
    context.lists.terms?.filter(({ days }) => !paysLater(context) || Number(days) !== 0),
  onClientChange: replaceZeroTerm,
  checks,
  body(context) {
    // The record keeps the note when the user goes back from a contingency to an invoice, so it
    // has to be removed here and not in the form.
    const { record, stored } = context;
    const { contingency, invoiceTypeCRI } = record;
    if (!isContingency(context)) {
      // The `type` of a stored contingency doesn't apply to an invoice.
      return { contingency: undefined, type: stored?.contingency ? undefined : record.type };
    }
    // A contingency for a sale ticket sends `SALE_TICKET` as the desired type and no `type`; a
    // national one sends `NATIONAL` in both.
    return {
      contingency: { ...contingency, desiredDocumentType: invoiceTypeCRI },
      // The service expects a `type` only for national contingencies.
      type: invoiceTypeCRI === 'NATIONAL' ? invoiceTypeCRI : undefined,
    };
  },
  // The legal status is tested first, so a stamped document gets the certification message even if
  // it is a contingency. New invoices get a text that names the sales invoice, edited ones the
  // default text.
  successMessage({ stamp, contingency }, { stored }) {
    if (stamp?.legalStatus)
      return stored
        ? certificationMessage(taxAuthority)
        : certificationMessage(taxAuthority, 'Tu factura de venta');
    return contingency && !stored ? 'Hemos creado tu factura de contingencia' : undefined;
  },
  numberTemplateRules: {
    // A missing type counts as national. For contingencies the type plays no part, because the
    // template's document type must simply equal the chosen one.
    matches: (template, { documentInvoice, invoiceTypeCRI = 'NATIONAL' }) =>
      documentInvoice === 'invoice'
        ? matchesType[invoiceTypeCRI](template)
        : template.documentType === documentInvoice,
    selectDefault: findDefaultOrFirst,
    // The template of a contingency doesn't reveal the type, so that comes from
    // `desiredDocumentType`, where `body` put it. Otherwise the first type whose rule accepts the
    // template wins: subtype `EXPORT_INVOICE` fails `NATIONAL` and matches `EXPORT`. If none
    // matches, the type is undefined.
    readInvoiceType: (template, { contingency }) =>
      contingency
        ? {
            documentInvoice: 'provisionalDocument',
            invoiceTypeCRI: contingency.desiredDocumentType as TypeCRI,
          }
        : {
            documentInvoice:
              template.documentType === 'provisionalDocument' ? 'provisionalDocument' : 'invoice',
            invoiceTypeCRI: (Object.keys(matchesType) as TypeCRI[]).find((type) =>
              matchesType[type](template),
            ),
          },
  },
  actions: { canStampOpenInvoice: ({ stamp }) => !stamp, hasSeparateStampAction: true },
  detail: {
    // Empty parts are dropped before joining, so prefix `A` and number 7 give `A-7`, and without a
    // prefix there is no leading hyphen.
    numberText: ({ contingency, numberTemplate: { prefix, number } }) =>
      contingency ? `Factura de contingencia ${[prefix, number].filter(Boolean).join('-')}` : undefined,
    legalStatusText: filters.legalStatusCRI,
    // The condition and the method go through their own helpers, because a stored invoice may have
    // either spelling here.
    extraTexts: ({ saleCondition, paymentMethod, economicActivity }) => [
      labeledValue('conditionOfSale', conditionText(saleCondition)),
      labeledValue('paymentMethod', methodText(paymentMethod)),
      labeledValue('economicActivity', economicActivitiesCRI(economicActivity)),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
