import { cfdiUses } from '@/codes/cfdiUses';
import { economicActivityNamesCRI } from '@/codes/economicActivities';
import type { CodeRow } from '@/codes/labelOf';
import { codeSets } from '@/codes/sets';
import { paymentMethodListMEX } from '@/codes/sets/mexico';
import { paymentMethodListDOM, paymentTypeListDOM } from '@/codes/sets/republicaDominicana';
import type { CountryVersion } from '@/core/company';
import type { Invoice } from '@/views/invoices/invoicesService';
import type { Account } from '../accounts';
import { type JsonObject, omitEmpty, stripFloatError, sum, textOf, type Whole } from '../fields';
import { badRequest } from '../httpError';
import type { StoredInvoice } from './invoiceRecord';
import type { SentSale } from './salesRecord';

/** What isn't made here: the invoice's usual fields, its lines in other documents, and its files. */
type Elsewhere = keyof StoredInvoice | 'purchases' | 'categories' | 'includePdf' | 'xml';

/** What each country's tax office wants to know of an invoice, answered as it was sent. */
const asSent = (sent: SentSale): Whole<Omit<Invoice, Elsewhere>> => ({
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

/** Costa Rica's conditions are sent by code and answered by name. */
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

/** The codes that a country knows, by field. */
const known: Partial<Record<CountryVersion, Record<string, string[]>>> = {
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
  const values = asSent(sent);
  if (country !== 'costaRica') return values;
  const condition = textOf(values.saleCondition);
  return {
    ...values,
    saleCondition: conditionsCRI[condition] ?? condition,
    paymentMethod: textOf(values.paymentMethod).toUpperCase().replaceAll('-', '_'),
  };
}

/** The country's own fields of an invoice that was sent. A code that the country doesn't know is refused. */
export function taxFields({ company }: Account, sent: SentSale): JsonObject {
  const country = company.applicationVersion;
  const values = omitEmpty(valuesOf(country, sent)) ?? {};
  for (const [name, codes] of Object.entries(known[country] ?? {})) {
    const value = values[name];
    if (value !== undefined && !codes.includes(textOf(value))) badRequest(`El valor de ${name} no es válido`);
  }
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

/** The parts of a sale on credit have to come to its total. */
export function checkQuotas(
  quotas: { amount: unknown }[] | undefined,
  total: number,
  round: (value: number) => number,
) {
  if (!quotas) return;
  const parts = sum(quotas.map(({ amount }) => Number(amount)));
  if (round(stripFloatError(parts)) !== total) {
    badRequest('La suma de las cuotas debe ser igual al total de la factura');
  }
}
