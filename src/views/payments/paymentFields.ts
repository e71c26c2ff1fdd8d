/*
 * Describes the payment form's fields as data, with functions of the context wherever a label,
 * option or condition depends on the payment. `fieldsOf` picks the main fields and `noteFields`
 * holds the two texts. Handlers write to `context.record`, and `currencyOf` reads the typed rate
 * from there, so later calls use the new value. For a list that couldn't be loaded, the options
 * can be a function that loads it again.
 */
import { presentAlert } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { askRate } from '@/documents/currency';
import { paymentDateField, rateText } from '@/documents/form/documentFields';
import { paymentMethodLabel, paymentMethods } from '@/documents/paymentMethodLabel';
import { currencySymbolOf } from '@/documents/rows';
import { type Choice, choices, type Field, type ReloadList } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { label } from '@/i18n';
import { getBankAccounts } from '@/services/bankAccounts';
import { getCurrencies } from '@/services/currencies';
import { maxAmount } from './allocation';
import { accountOf, amountPath, currencyOf, type PaymentContext, paysSingleDocument } from './payment';

type PaymentField = Field<PaymentContext>;

/**
 * `index` is a position in `record.allocations`. An allocation must exist there when the
 * placeholder is built, because `maxAmount` receives it unchecked.
 */
export const amountField = (index: number): PaymentField => ({
  kind: 'amount',
  numberKind: 'price',
  path: amountPath(index),
  label: ({ record }) => (record.allocations[index]?.instalment ? 'Monto' : label('ReceivedValue')),
  // An instalment may stay empty, since `bodyOf` leaves out allocations with neither an amount nor
  // retentions. `checksOf` still demands a total above zero.
  showAsRequired: ({ record }) => !record.allocations[index]?.instalment,
  placeholder: (context) =>
    filters.currency(maxAmount(context.record.allocations[index]!), currencySymbolOf(currencyOf(context))),
});

/** Restores a cleared currency, because only that of the documents can be chosen. */
async function onCurrencyChange(context: PaymentContext): Promise<void> {
  const { record, companyCurrency } = context;
  if (record.currencyTemp) return;
  // This works while the field is empty, because `currencyOf` takes the currency from the stored
  // payment or the document, not from `currencyTemp`.
  const { code } = currencyOf(context);
  if (code !== companyCurrency) {
    await presentAlert(label('RememberThatYouCanOnlyPayBillsOfSaleHaveTheSameTransactionCurrency'));
  }
  record.currencyTemp = code;
}

async function editRate(context: PaymentContext): Promise<void> {
  const edited = await askRate(currencyOf(context), context.companyCurrency);
  // A typed rate takes precedence in `currencyOf` and so reaches the body that is sent. If
  // `askRate` returns nothing, the earlier rate stays.
  if (edited) context.record.rate = edited.exchangeRate;
}

/** The company's currency has no exchange rate, so the list of currencies isn't needed. */
function currencyOptions(context: PaymentContext): Choice[] | ReloadList {
  const currency = currencyOf(context);
  return currency.code === context.companyCurrency || context.lists.currencies
    ? choices([currency], 'code', 'code')
    : () => retryList(context, 'currencies', getCurrencies);
}

const fields: PaymentField[] = [
  paymentDateField,
  {
    kind: 'select',
    path: 'bankAccount',
    label: 'account',
    clearable: true,
    options: (context) =>
      choices(context.lists.bankAccounts, 'name') ??
      (() => retryList(context, 'bankAccounts', getBankAccounts)),
    // Set by hand, because `checksOf` tests the account with its own `isInvalid` and not with a
    // `required` entry.
    showAsRequired: () => true,
    // Reads the account through `accountOf`, like the check and the body, so the form doesn't name
    // an account that they would reject.
    fallbackText: (context) => accountOf(context)?.name,
  },
  {
    kind: 'select',
    path: 'paymentMethod',
    label: 'paymentMethod',
    clearable: true,
    options: () => paymentMethods.map((value) => ({ value, text: paymentMethodLabel(value) })),
    fallbackText: ({ record }) =>
      record.paymentMethod ? paymentMethodLabel(record.paymentMethod) : undefined,
  },
  {
    kind: 'select',
    path: 'currencyTemp',
    label: 'currency',
    clearable: true,
    when: ({ company }) => Boolean(company?.multicurrency),
    options: currencyOptions,
    fallbackText: ({ record }) => record.currencyTemp ?? undefined,
    onChange: onCurrencyChange,
  },
  {
    kind: 'info',
    label: 'rate',
    when: (context) => currencyOf(context).code !== context.companyCurrency,
    // `rateText` is given the whole currency in `currencyTemp`, whereas the payment's record holds
    // only its code there. Hence the small record built for this call.
    text: (context) => rateText({ record: { currencyTemp: currencyOf(context) }, pricing: context }),
    edit: ignoreWhileBusy(editRate),
  },
];

/** Only a single document's amount is here. The others are in `AllocationRows`. */
export const fieldsOf = ({ record }: PaymentContext): PaymentField[] =>
  paysSingleDocument(record) ? [amountField(0), ...fields] : fields;

export const noteFields: PaymentField[] = [
  { kind: 'multiline', path: 'observations', label: 'observations' },
  { kind: 'multiline', path: 'anotation', label: 'notes' },
];
