import { presentAlert } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { once } from '@/core/once';
import { askRate } from '@/documents/currency';
import { paymentDay, rateText } from '@/documents/form/documentFields';
import { paymentMethodLabel, paymentMethods } from '@/documents/paymentMethodLabel';
import { signOf } from '@/documents/rows';
import { retryList } from '@/forms/countries';
import { choices, type Field } from '@/forms/fields';
import { label } from '@/i18n';
import { getBankAccounts } from '@/services/bankAccounts';
import { limitOf } from './allocation';
import { amountPath, isSingle, type PaymentContext } from './payment';

type PaymentField = Field<PaymentContext>;

/** What is paid of one document, or of one instalment. */
export const amountField = (place: number): PaymentField => ({
  kind: 'amount',
  number: 'price',
  path: amountPath(place),
  label: ({ record }) => (record.allocations[place]?.quota ? 'Monto' : label('ReceivedValue')),
  mark: ({ record }) => !record.allocations[place]?.quota,
  placeholder: ({ record, currency }) =>
    filters.currency(limitOf(record.allocations[place]!), signOf(currency)),
});

/** There is nothing else to choose than the currency of the documents. */
async function currencyChosen({ record, currency, own }: PaymentContext): Promise<void> {
  if (record.currencyTemp) return;
  if (currency.code !== own) {
    await presentAlert(label('RememberThatYouCanOnlyPayBillsOfSaleHaveTheSameTransactionCurrency'));
  }
  record.currencyTemp = currency;
}

async function editRate(context: PaymentContext): Promise<void> {
  const edited = await askRate(context.currency, context.own);
  if (!edited) return;
  context.currency = edited;
  context.record.currencyTemp = edited;
}

const fields: PaymentField[] = [
  paymentDay,
  {
    kind: 'select',
    path: 'bankAccount',
    label: 'account',
    clearable: true,
    options: (context) =>
      choices(context.lists.bankAccounts, 'name') ??
      (() => retryList(context, 'bankAccounts', getBankAccounts)),
    kept: ({ record }) => record.bankAccount?.name,
  },
  {
    kind: 'select',
    path: 'paymentMethod',
    label: 'paymentMethod',
    clearable: true,
    options: () => paymentMethods.map((value) => ({ value, text: paymentMethodLabel(value) })),
    kept: ({ record }) => (record.paymentMethod ? paymentMethodLabel(record.paymentMethod) : undefined),
  },
  {
    kind: 'select',
    path: 'currencyTemp',
    label: 'currency',
    clearable: true,
    when: ({ lists, company }) => Boolean(company?.multicurrency && lists.currencies),
    options: ({ currency }) => choices([currency], 'code'),
    change: currencyChosen,
  },
  {
    kind: 'info',
    label: 'rate',
    when: ({ currency, own }) => currency.code !== own,
    text: ({ currency, own }) => rateText({ record: { currencyTemp: currency }, money: { own } }),
    edit: once(editRate),
  },
];

/** A single document's amount comes first; several have cards of their own. */
export const fieldsOf = ({ record }: PaymentContext): PaymentField[] =>
  isSingle(record) ? [amountField(0), ...fields] : fields;

export const noteFields: PaymentField[] = [
  { kind: 'lines', path: 'observations', label: 'observations' },
  { kind: 'lines', path: 'anotation', label: 'notes' },
];
