import dayjs from 'dayjs';
import { codeSets } from '@/codes/sets';
import { addDays, totalsOf } from '@/documents/document';
import type { Round } from '@/documents/money';
import { sum } from '@/documents/totals';
import { codeChoices } from '@/forms/fields';
import { isTicket } from './countries/shared';
import type { InvoiceContext, InvoiceField } from './invoice';
import type { Instalment } from './invoicesService';

const periodDays: Record<string, number | undefined> = {
  BIWEEKLY: 15,
  MONTHLY: 30,
  BIMONTHLY: 60,
  QUARTERLY: 90,
  SEMIANNUALLY: 180,
};

/** Equal instalments, due after one period, two periods and so on. Without a regular period, all are due today. */
export const planInstalments = (
  count: number,
  periodicity = '',
  total: number,
  today: string,
): Instalment[] =>
  Array.from({ length: count }, (_, index) => ({
    number: String(index + 1),
    dueDate: addDays(today, (periodDays[periodicity] ?? 0) * (index + 1)),
    amount: total / count,
  }));

/** Splits a new total into equal parts again, even if the user has typed amounts. */
export const splitTotal = (instalments: readonly Instalment[], total: number): Instalment[] =>
  instalments.map((instalment) => ({ ...instalment, amount: total / instalments.length }));

/** Ignores floating-point errors: three thirds of 3.685 add up to slightly less than 3.685. */
export function addsUp(instalments: readonly Instalment[], total: number, round: Round): boolean {
  const instalmentSum = sum(instalments.map(({ amount }) => Number(amount)));
  const [actual, expected] = [instalmentSum, total].map((amount) => round(Number(amount.toPrecision(12))));
  return actual === expected;
}

export const paysInInstalments = (context: InvoiceContext): boolean =>
  context.record.paymentMethod === 'CREDIT' && !isTicket(context);

function renewInstalments(context: InvoiceContext): void {
  const { record } = context;
  const today = dayjs().format('YYYY-MM-DD');
  const count = Number(record.numberQuotas ?? 0);
  record.quotas = planInstalments(count, record.periodicity, totalsOf(context).total, today);
}

/** A date or an amount that the user changes makes the periodicity "manual". */
export function editInstalment(
  { record }: InvoiceContext,
  { number }: Instalment,
  changes: Partial<Instalment>,
): void {
  record.quotas = record.quotas?.map((instalment) =>
    instalment.number === number ? { ...instalment, ...changes } : instalment,
  );
  record.periodicity = 'MANUAL';
}

export const instalmentFields: InvoiceField[] = [
  {
    kind: 'select',
    path: 'numberQuotas',
    label: () => 'Número de cuotas',
    clearable: true,
    options: () => Array.from({ length: 12 }, (_, index) => ({ value: index + 1, text: String(index + 1) })),
    onChange: renewInstalments,
  },
  {
    kind: 'select',
    path: 'periodicity',
    label: () => 'Periodicidad',
    clearable: true,
    options: () => codeChoices(codeSets.periodicityPER),
    onChange(context) {
      if (periodDays[context.record.periodicity ?? '']) renewInstalments(context);
    },
  },
  {
    kind: 'slot',
    slot: 'instalments',
    path: 'quotas',
    label: () => 'Monto',
    when: ({ record }) => Boolean(record.quotas?.length),
  },
];
