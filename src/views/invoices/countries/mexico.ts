/*
 * Defines how invoices and sale tickets work in Mexico: initial values, extra fields, checks, the
 * sent body and the texts after saving. Most rules first ask whether the record is a ticket, since
 * a ticket needs no CFDI data. The form's record keeps what the user entered; `body` overrides
 * values only in what is sent. The CFDI version depends on the feature flags and the company's
 * settings, so both must be in the context when a new invoice gets its initial values.
 */
import { cfdiUses, cfdiUsesFor } from '@/codes/cfdiUses';
import { paymentMethodListMEX } from '@/codes/sets/mexico';
import { labeledValue } from '@/components/details';
import { confirm } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { countryFeatureFlags } from '@/core/remoteConfig';
import { settings } from '@/core/settings';
import { openOutsidePage } from '@/device/outsidePages';
import { documentNumber } from '@/documents/documentNumber';
import { choices, codeChoices, filterChoices } from '@/forms/fields';
import { label, type MessageKey, sentence, t } from '@/i18n';
import { getTaxRegimes } from '@/services/lookups';
import { applyClientData, cfdiClientFields, willBeCfdi4 } from '../cfdiClient';
import {
  clientOf,
  type InvoiceCheck,
  type InvoiceContext,
  type InvoiceCountryRules,
  type InvoiceField,
  willBeStamped,
} from '../invoice';
import {
  always,
  certificationMessage,
  invoiceOrTicketField,
  isTicket,
  loadRemoteConfig,
  readInvoiceOrTicket,
} from './shared';

const isInvoice = (context: InvoiceContext): boolean => !isTicket(context);

/**
 * Looks at the company's setting, not at the version in the invoice's own stamp. The two can
 * differ, for instance 3.3 here and 4.0 in a new invoice.
 */
const usesCfdi3 = ({ company }: InvoiceContext): boolean => company?.settings?.stampVersion === '3.3';

/** Without feature flags, new invoices get the version that the company has used so far. */
function cfdiVersionOf({ lists: { remoteConfig }, company }: InvoiceContext): string | undefined {
  if (!remoteConfig) return company?.settings?.stampVersion;
  return countryFeatureFlags(remoteConfig, 'mexico').activatedFE4_0 ? '4.0' : '3.3';
}

/** Deferred payments (PPD), and only these, have the method "other": it isn't known yet how they will be paid. */
function isAllowedMethod({ record: { paymentType } }: InvoiceContext, method: unknown): boolean {
  // Both sides must agree: PPD with "other" and PUE with "transfer" pass, while PPD with "cash"
  // and PUE with "other" don't. Before a payment type is chosen, each method is allowed.
  return !paymentType || (paymentType === 'PPD') === (method === 'other');
}

/**
 * An unset method doesn't count as paid from an account, so the account number stays hidden until
 * a method is chosen.
 */
const paysFromAccount = ({ record: { paymentMethod } }: InvoiceContext): boolean =>
  Boolean(paymentMethod) && !['cash', 'other'].includes(paymentMethod!);

/** Mexico calls `paymentType` "método de pago" and `paymentMethod` "forma de pago", so each has the other's label. */
const paymentFields: InvoiceField[] = [
  {
    kind: 'select',
    path: 'paymentType',
    label: 'paymentMethod',
    clearable: true,
    when: isInvoice,
    showAsRequired: always,
    options: () => [
      { value: 'PUE', text: 'Una sola exhibición' },
      { value: 'PPD', text: label('deferred') },
    ],
  },
  {
    kind: 'select',
    path: 'paymentMethod',
    label: 'paymentType',
    clearable: true,
    showAsRequired: always,
    // A ticket skips the rule about deferred payments: it doesn't show the payment type, but its
    // record may still hold PPD from before the switch.
    options: (context) =>
      filterChoices(
        codeChoices(paymentMethodListMEX),
        context.record.paymentMethod,
        (method) => isTicket(context) || isAllowedMethod(context, method),
      ),
    // The account number is hidden for cash and "other", so a number entered earlier would
    // otherwise stay in the record unseen.
    onChange(context) {
      if (!paysFromAccount(context)) context.record.accountNumber = undefined;
    },
  },
  {
    kind: 'digits',
    path: 'accountNumber',
    label: () => `${label('accountNumber')} (${t('lastFourDigits')})`,
    when: paysFromAccount,
  },
  {
    kind: 'select',
    path: 'cfdiUse',
    label: 'use',
    // Covers each case in which the check below requires a CFDI use, so the user is never asked
    // for a field that is hidden.
    when: (context) => isInvoice(context) && (!context.stored || usesCfdi3(context)),
    showAsRequired: always,
    options(context) {
      // The client's tax number decides which uses are allowed. The others are filtered by code,
      // with the current value passed along.
      const allowed = cfdiUsesFor(clientOf(context)?.identification).map(({ code }) => code);
      return filterChoices(choices(cfdiUses, 'name', 'code'), context.record.cfdiUse, (code) =>
        allowed.includes(code as string),
      );
    },
  },
  {
    kind: 'select',
    path: 'stamp.version',
    label: 'version',
    // Once 4.0 is activated there is nothing to choose, and the version from the initial values
    // applies.
    when: (context) =>
      willBeStamped(context) && !countryFeatureFlags(context.lists.remoteConfig, 'mexico').activatedFE4_0,
    showAsRequired: always,
    options: () => ['3.3', '4.0'].map((version) => ({ value: version, text: version })),
  },
];

/**
 * The order matters: the first check that fails gives the message, so it follows the order in
 * which the user should fill in the form.
 */
const checks: InvoiceCheck[] = [
  {
    required: 'regimeClient',
    when: willBeCfdi4,
    message: () => 'Recuerda seleccionar el Régimen fiscal',
  },
  { required: 'paymentType', when: isInvoice, message: () => 'Recuerda seleccionar el método de pago' },
  {
    required: 'paymentMethod',
    // A new ticket needs a payment method as well; a stored ticket doesn't.
    when: (context) => !context.stored || isInvoice(context),
    message: () => 'Recuerda seleccionar la forma de pago',
  },
  {
    path: 'accountNumber',
    // The number is optional, so an empty one skips the length check.
    when: (context) => paysFromAccount(context) && Boolean(context.record.accountNumber),
    // Compares the length of the text, so "0123" passes with its leading zero and "123" fails.
    isInvalid: ({ record }) => record.accountNumber!.length !== 4,
    message: () => 'El número de cuenta o tarjeta debe ser de 4 dígitos',
  },
  {
    required: 'cfdiUse',
    when: (context) => isInvoice(context) && usesCfdi3(context),
    message: ({ stored }) => `Recuerda seleccionar el uso${stored ? ' del CFDI' : ''}`,
  },
];

/** A sale ticket is for the generic client (id 1) and isn't sent to the tax authority. */
function ticketBody({ stored }: InvoiceContext): object {
  // The keys are present with the value undefined on purpose: they override what the record still
  // holds from an invoice. Leaving a key out would send the entered value.
  const noCfdiData = {
    stamp: undefined,
    cfdiUse: undefined,
    regimeClient: undefined,
    paymentType: undefined,
  };
  // A stored ticket keeps the client it was saved with.
  return stored ? noCfdiData : { ...noCfdiData, client: { id: '1' } };
}

/** An edited invoice is sent to the tax authority, unless it stays a draft. */
const willBeStampedOnEdit = ({ stored, record, company }: InvoiceContext): boolean =>
  Boolean(stored && company?.settings?.canStampInvoices) && record.status === 'open';

async function askForCertificate(): Promise<void> {
  const accepts = await confirm({
    message: 'Para timbrar la factura de venta debes configurar tu CSD y llave, hazlo aquí.',
    no: label('cancelAction'),
    yes: label('accept'),
  });
  // Declining leaves the user on the form, with the invoice still unsaved.
  if (accepts) await openOutsidePage(`${settings.webAppHost}/company/edit`);
}

/**
 * An empty or unknown payment type finds no entry, so the details show no text for it.
 */
const paymentTypes: Record<string, MessageKey | undefined> = { PUE: 'singleExhibition', PPD: 'deferred' };

/**
 * `satisfies` checks the object against the type, and `as` then gives importers the general type,
 * in which optional members may be missing.
 */
export default {
  lists: { remoteConfig: loadRemoteConfig, regimes: () => getTaxRegimes('mexico') },
  // A company that can't stamp gets no stamp object, rather than one that is switched off.
  initialValues: (context) =>
    context.company?.settings?.canStampInvoices
      ? { stamp: { generateStamp: true, version: cfdiVersionOf(context) } }
      : {},
  fields: {
    top: [
      {
        ...invoiceOrTicketField,
        // The choice between invoice and ticket is offered only for a new document that has
        // neither an `estimate` nor `remissionsTemp`.
        when: ({ stored, record }) => !stored && !record.estimate && !record.remissionsTemp,
      },
    ],
    afterClient: cfdiClientFields,
    afterWarehouse: paymentFields,
  },
  hidden: {
    client: isTicket,
    term: isTicket,
    dueDate: isTicket,
    'stamp.generateStamp': isTicket,
    // A new ticket still shows the seller; only a stored one hides it.
    seller: (context) => Boolean(context.stored) && isTicket(context),
  },
  onClientChange: applyClientData,
  checks,
  // The ticket comes first, because an open stored ticket would otherwise meet the conditions of
  // `willBeStampedOnEdit` and get a stamp.
  body(context) {
    if (isTicket(context)) return ticketBody(context);
    return willBeStampedOnEdit(context) ? { stamp: { generateStamp: true } } : {};
  },
  failures: { 3030: { run: askForCertificate } },
  successMessage({ numberTemplate, stamp }, context) {
    // If the saved invoice has no document type in its number template, the type chosen in the
    // form decides.
    const { documentType = context.record.documentInvoice } = numberTemplate ?? {};
    if (documentType !== 'invoice') return `Hemos registrado tu ${t('saleTicket')}`;
    return stamp?.generateStamp ? certificationMessage('SAT') : undefined;
  },
  numberTemplateRules: { selectDefault: ([template]) => template, readInvoiceType: readInvoiceOrTicket },
  detail: {
    // A missing type counts as an invoice, and each type other than "invoice" as a sale ticket.
    invoiceOrTicket: (type = 'invoice') => (type === 'invoice' ? type : 'saleTicket'),
    numberText: ({ numberTemplate }, documentName) => sentence(documentName, documentNumber(numberTemplate)),
    extraTexts: ({ paymentType = '', cfdiUse }) => [
      paymentTypes[paymentType] && labeledValue('paymentMethod', label(paymentTypes[paymentType])),
      filters.cfdiUseName(cfdiUse),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
