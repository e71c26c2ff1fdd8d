/*
 * Picks the tax fields out of a sent invoice and checks them against the rules of the company's
 * country. `taxFields` lets `valuesOf` collect them and rewrite Costa Rica's, drops the empty ones
 * and compares the rest with `validCodes`. A field or country without a list there passes
 * unchecked. `checkInstalments` is independent of this and needs the finished total.
 */
import { cfdiUses } from '@/codes/cfdiUses';
import { economicActivityNamesCRI } from '@/codes/economicActivities';
import type { CodeRow } from '@/codes/labelOf';
import { codeSets } from '@/codes/sets';
import { paymentMethodListMEX } from '@/codes/sets/mexico';
import { paymentMethodListDOM, paymentTypeListDOM } from '@/codes/sets/republicaDominicana';
import type { CountryVersion } from '@/core/company';
import type { Invoice } from '@/views/invoices/invoicesService';
import type { Account } from '../accounts';
import { type AllFields, type JsonObject, omitEmpty, stripFloatError, sum, textOf } from '../fields';
import { badRequest } from '../httpError';
import type { StoredInvoice } from './invoiceRecord';
import type { SentSale } from './salesRecord';

/** Fields that `pickTaxFields` doesn't set: those of all countries, those of other documents, and files. */
type FieldsSetElsewhere = keyof StoredInvoice | 'purchases' | 'categories' | 'includePdf' | 'xml';

/** The fields that only some countries' tax authorities need. They are stored as they were sent. */
const pickTaxFields = (sent: SentSale): AllFields<Omit<Invoice, FieldsSetElsewhere>> => ({
  termsConditions: sent.termsConditions,
  type: sent.type,
  operationType: sent.operationType,
  paymentType: sent.paymentType,
  paymentForm: sent.paymentForm,
  paymentMethod: sent.paymentMethod,
  accountNumber: sent.accountNumber,
  cfdiUse: sent.cfdiUse,
  regimeClient: sent.regimeClient,
  deliveryTerm: sent.deliveryTerm,
  contingency: sent.contingency,
  economicActivity: sent.economicActivity,
  saleCondition: sent.saleCondition,
  saleConditionDescription: sent.saleConditionDescription,
  saleConcept: sent.saleConcept,
  saleType: sent.saleType,
  startDateService: sent.startDateService,
  endDateService: sent.endDateService,
  numberQuotas: sent.numberQuotas,
  periodicity: sent.periodicity,
});

/** Costa Rica's conditions of sale are sent by code and returned by name. */
const conditionsCRI: Record<string, string> = {
  '01': 'CASH',
  '02': 'CREDIT',
  '03': 'CONSIGNATION',
  '04': 'SEPARATED',
  '05': 'LEASING_WITH_PURCHASE_OPTION',
  '06': 'LEASING_IN_FINANTIAL_FUNCTION',
  '99': 'OTHER',
};

const codesOf = (rows: readonly CodeRow[]): string[] => rows.map(({ code }) => code);

/**
 * The inner names must be those that `pickTaxFields` returns. With a misspelt name, `taxFields`
 * would find no value and skip the check without an error.
 */
const validCodes: Partial<Record<CountryVersion, Record<string, string[]>>> = {
  colombia: {
    type: codesOf(codeSets.invoiceTypeCOL),
    operationType: codesOf(codeSets.invoiceOperationTypeCOL),
    paymentForm: codesOf(codeSets.paymentFormCOL),
    paymentMethod: codesOf(codeSets.paymentMethodCOL),
    deliveryTerm: codesOf(codeSets.deliveryTermCOL),
  },
  peru: {
    operationType: codesOf(codeSets.operationTypePER),
    paymentMethod: codesOf(codeSets.paymentFormPER),
    periodicity: codesOf(codeSets.periodicityPER),
  },
  mexico: {
    paymentType: ['PUE', 'PPD'],
    paymentMethod: codesOf(paymentMethodListMEX),
    cfdiUse: cfdiUses.map(({ code }) => code),
    regimeClient: codesOf(codeSets.taxRegimeMEX),
  },
  costaRica: {
    saleCondition: codesOf(codeSets.saleConditionsCRI),
    paymentMethod: codesOf(codeSets.paymentMethodsCRI),
    economicActivity: codesOf(economicActivityNamesCRI),
  },
  republicaDominicana: {
    paymentType: codesOf(paymentTypeListDOM),
    paymentMethod: codesOf(paymentMethodListDOM),
  },
  argentina: {
    saleCondition: codesOf(codeSets.saleConditionsARG),
    saleConcept: codesOf(codeSets.saleConceptsARG),
  },
  panama: {
    type: codesOf(codeSets.invoiceTypesPAN),
    operationType: codesOf(codeSets.operationTypesPAN),
    saleType: codesOf(codeSets.saleTypesPAN),
    saleCondition: codesOf(codeSets.saleConditionsPAN),
  },
};

function valuesOf(country: CountryVersion, sent: SentSale): JsonObject {
  const values = pickTaxFields(sent);
  if (country !== 'costaRica') return values;
  // '02' becomes 'CREDIT', while a value without an entry stays as it is, so a name that an
  // earlier save returned can be sent again.
  const condition = textOf(values.saleCondition);
  // The check in `taxFields` sees these rewritten values, not the sent ones. A payment method such
  // as 'credit-card' becomes 'CREDIT_CARD'.
  return {
    ...values,
    saleCondition: conditionsCRI[condition] ?? condition,
    paymentMethod: textOf(values.paymentMethod).toUpperCase().replaceAll('-', '_'),
  };
}

/** The tax fields of a sent invoice. Throws if a code isn't valid in the country. */
export function taxFields({ company }: Account, sent: SentSale): JsonObject {
  const country = company.applicationVersion;
  // The checks below need an object even if `omitEmpty` has nothing left to return.
  const values = omitEmpty(valuesOf(country, sent)) ?? {};
  for (const [name, codes] of Object.entries(validCodes[country] ?? {})) {
    const value = values[name];
    // A missing field is accepted; only a wrong value is refused. The value is compared as text
    // because the lists hold texts.
    if (value !== undefined && !codes.includes(textOf(value))) badRequest(`El valor de ${name} no es válido`);
  }
  // The client's regime is required only when version 4.0 is to be stamped now. An invoice that is
  // merely stored can do without it.
  if (
    country === 'mexico' &&
    sent.stamp?.version === '4.0' &&
    sent.stamp.generateStamp &&
    !values.regimeClient
  ) {
    badRequest('Para timbrar con CFDI 4.0 falta el régimen fiscal del cliente');
  }
  return values;
}

/** Throws unless the instalments add up to the invoice's total. */
export function checkInstalments(
  quotas: { amount: unknown }[] | undefined,
  total: number,
  round: (value: number) => number,
) {
  // An invoice without instalments has nothing to add up.
  if (!quotas) return;
  const instalmentsTotal = sum(quotas.map(({ amount }) => Number(amount)));
  // Float noise has to go before rounding, because it can tip a value that lies on the edge
  // between two results. The comparison is exact, so `total` must already be rounded in the same
  // way: three instalments of 33.33 add up to 99.99 and are refused for a total of 100.
  if (round(stripFloatError(instalmentsTotal)) !== total) {
    badRequest('La suma de las cuotas debe ser igual al total de la factura');
  }
}
