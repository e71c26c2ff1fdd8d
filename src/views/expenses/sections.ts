/*
 * Describes the client and general data parts of the expense form as data: their buttons, fields,
 * checks and summaries work on the record of the context they are given. The checks of both
 * sections are then joined with one for the lines. A missing client is therefore reported before a
 * missing date, then the bank account, and an expense without lines last.
 */
import { labeledValue } from '@/components/details';
import { filters } from '@/core/filters';
import { documentFields, paymentDateField } from '@/documents/form/documentFields';
import { paymentMethodLabel } from '@/documents/paymentMethodLabel';
import type { Check } from '@/forms/checks';
import type { DataSection } from '@/forms/dataSection';
import { choices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { sentence, t } from '@/i18n';
import { getBankAccounts } from '@/services/bankAccounts';
import { pickContact } from '@/views/contacts/pickers';
import { bankAccountOf, type ExpenseContext, type ExpenseDraft } from './expense';

type Section = DataSection<ExpenseContext>;

const clientSection: Section = {
  heading: 'client',
  button: () => sentence(t('selectSimple'), t('client')),
  async edit({ record }) {
    // The current client stays if the picker gives no contact.
    record.client = (await pickContact()) ?? record.client;
  },
  checks: [{ required: 'client', message: 'itIsNecessaryToAssignAClient' }],
  summary: ({ client }: ExpenseDraft) => [client?.name, client?.email],
  hasAvatar: true,
};

const methods = ['cash', 'debit-card', 'credit-card', 'transfer', 'deposit', 'check'];

export const generalData: Section = {
  heading: 'generalData',
  button: () => sentence(t('add'), t('generalData')),
  fields: [
    paymentDateField,
    {
      kind: 'select',
      path: 'bankAccount',
      label: 'bankAccount',
      // If `choices` gives null or undefined, the options are a function instead, so `retryList`
      // isn't called before that function is.
      options: (context) =>
        choices(context.lists.bankAccounts, 'name') ??
        (() => retryList(context, 'bankAccounts', getBankAccounts, { bankAccount: bankAccountOf })),
      fallbackText: ({ record }) => record.bankAccount?.name,
    },
    {
      kind: 'select',
      path: 'paymentMethod',
      label: 'paymentMethod',
      options: () => methods.map((value) => ({ value, text: paymentMethodLabel(value) })),
      // An expense without a payment method gets no text, and `paymentMethodLabel` isn't called
      // with an empty value.
      fallbackText: ({ record: { paymentMethod } }) =>
        paymentMethod ? paymentMethodLabel(paymentMethod) : undefined,
    },
    documentFields.currency,
    documentFields.rate,
    { kind: 'multiline', path: 'anotation', label: 'notes' },
    { kind: 'multiline', path: 'observations', label: 'observations' },
  ],
  checks: [
    { required: 'date', message: () => 'Recuerda que la fecha es obligatoria' },
    { required: 'bankAccount', message: 'rememberToChooseTheAccountThatWillYourSpending' },
  ],
  // The `&&` keeps an unset payment method or date away from the formatting functions, as after a
  // scan whose date is "".
  summary: ({ bankAccount, paymentMethod, currencyTemp, date }: ExpenseDraft) => [
    labeledValue('bankAccount', bankAccount?.name),
    labeledValue('paymentMethod', paymentMethod && paymentMethodLabel(paymentMethod)),
    labeledValue('currency', currencyTemp.code),
    labeledValue('date', date && filters.dateFormat(date)),
  ],
};

export const sections: Section[] = [clientSection, generalData];

/** The order matters, because only the first check that fails shows its message. */
export const expenseChecks: Check<ExpenseContext>[] = [
  ...sections.flatMap(({ checks }) => checks),
  {
    path: 'lines',
    // A scan without a total can leave the expense with no lines, and this check then asks for a
    // category.
    isInvalid: ({ record }) => !record.lines.length,
    message: 'rememberToChooseTheLeastOneCategoryAssociatedWithYourSpending',
  },
];
