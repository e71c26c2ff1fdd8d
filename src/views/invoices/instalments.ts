import dayjs from 'dayjs';
import { codeSets } from '@/codes/sets';
import { dayAfter, totalsOf } from '@/documents/document';
import type { Round } from '@/documents/money';
import { sum } from '@/documents/totals';
import { codeChoices } from '@/forms/fields';
import { isTicket } from './countries/shared';
import type { InvoiceContext, InvoiceField } from './invoice';
import type { Instalment } from './invoicesService';

/** The days from one instalment to the next. */
const steps: Record<string, number | undefined> = {
  BIWEEKLY: 15,
  MONTHLY: 30,
  BIMONTHLY: 60,
  QUARTERLY: 90,
  SEMIANNUALLY: 180,
};

/** Equal parts, the first one step from today. Without a regular step all are due today, until somebody says when. */
export const planOf = (count: number, periodicity = '', total: number, today: string): Instalment[] =>
  Array.from({ length: count }, (_, index) => ({
    number: String(index + 1),
    dueDate: dayAfter(today, (steps[periodicity] ?? 0) * (index + 1)),
    amount: total / count,
  }));

/** Another total is parted anew, whatever was typed. */
export const withTotal = (rows: readonly Instalment[], total: number): Instalment[] =>
  rows.map((row) => ({ ...row, amount: total / rows.length }));

/** Binary fractions mustn't part what is equal: three thirds of 3.685 lie a trace below it. */
export function addsUp(rows: readonly Instalment[], total: number, round: Round): boolean {
  const [parts, whole] = [sum(rows.map(({ amount }) => Number(amount))), total].map((amount) =>
    round(Number(amount.toPrecision(12))),
  );
  return parts === whole;
}

export const paysInInstalments = (context: InvoiceContext): boolean =>
  context.record.paymentMethod === 'CREDIT' && !isTicket(context);

function plan(context: InvoiceContext): void {
  const { record } = context;
  const today = dayjs().format('YYYY-MM-DD');
  const count = Number(record.numberQuotas ?? 0);
  record.quotas = planOf(count, record.periodicity, totalsOf(context).total, today);
}

/** What somebody sets by hand makes the plan their own. */
export function setByHand({ record }: InvoiceContext, quota: Instalment, changes: Partial<Instalment>): void {
  record.quotas = record.quotas?.map((row) => (row.number === quota.number ? { ...row, ...changes } : row));
  record.periodicity = 'MANUAL';
}

export const instalmentFields: InvoiceField[] = [
  {
    kind: 'select',
    path: 'numberQuotas',
    label: () => 'Número de cuotas',
    clearable: true,
    options: () => Array.from({ length: 12 }, (_, index) => ({ value: index + 1, text: String(index + 1) })),
    onChange: plan,
  },
  {
    kind: 'select',
    path: 'periodicity',
    label: () => 'Periodicidad',
    clearable: true,
    options: () => codeChoices(codeSets.periodicityPER),
    onChange(context) {
      if (steps[context.record.periodicity ?? '']) plan(context);
    },
  },
  {
    kind: 'slot',
    slot: 'plan',
    path: 'quotas',
    label: () => 'Monto',
    when: ({ record }) => Boolean(record.quotas?.length),
  },
];
