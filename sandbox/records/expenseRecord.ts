/*
 * Checks the expense part of a payment and calculates its total. `expenseFields` turns the sent
 * lines into stored ones with their ledger account and taxes, and refuses an expense without
 * lines. `expenseTotal` works on the stored form, so it relies on prices and quantities that were
 * already checked.
 */
import type { Account } from '../accounts';
import { ledgerAccountsOf } from '../demo/categories';
import { contacts } from '../demo/contacts';
import { retentions, taxes } from '../demo/taxes';
import { findReferenced, isJsonObject, type JsonObject, sum, textOf } from '../fields';
import { badRequest } from '../httpError';
import type { PaymentFields, StoredPayment } from './paymentRecord';
import { findOrKeep, nonNegativeNumber } from './salesRecord';

/** An amount that was spent, with its ledger account. */
export interface ExpenseLine {
  id: string;
  name: string;
  description: string;
  /** Negative for a refund. */
  price: number;
  quantity: number;
  observations: string;
  tax: { id: string; name: string; percentage: string }[];
}

function lineOf(account: Account, sent: JsonObject): ExpenseLine {
  const { id, name, description } =
    findReferenced(ledgerAccountsOf(account), sent) ?? badRequest('Falta el concepto');
  // Zero, a missing price and text that isn't a number are all falsy here and refused. A negative
  // price passes, as refunds need it.
  const price = Number(sent.price) || badRequest('El valor del concepto es obligatorio');
  const quantity =
    nonNegativeNumber(sent.quantity, 'La cantidad') || badRequest('La cantidad debe ser mayor que 0');
  // Accepts one tax or a list of them. Entries that match no known tax are skipped, unlike unknown
  // retentions, which are refused.
  const tax = [sent.tax].flat().flatMap((entry) => findReferenced(taxes(account).rows, entry) ?? []);
  return { id, name, description, price, quantity, observations: textOf(sent.observations), tax };
}

/**
 * Anything but a list counts as an empty one, and entries that aren't objects are dropped.
 */
const listOf = (sent: unknown): JsonObject[] => (Array.isArray(sent) ? sent.filter(isJsonObject) : []);

export function expenseFields(
  account: Account,
  sent: JsonObject,
  before?: StoredPayment,
): Pick<PaymentFields, 'client' | 'categories' | 'retentions' | 'attachments'> {
  const lines = listOf(sent.categories);
  if (!lines.length) badRequest('El gasto debe tener al menos un concepto');
  const client = findOrKeep<NonNullable<PaymentFields['client']>>(
    contacts(account).rows,
    sent.client,
    before?.client,
  );
  // Only these three fields of the contact are copied, so the payment doesn't carry the whole
  // record. Attachments come from the earlier payment, not from the request.
  return {
    client: client && { id: client.id, name: client.name, email: client.email },
    categories: lines.map((line) => lineOf(account, line)),
    retentions: listOf(sent.retentions).map((entry) => ({
      ...(findReferenced(retentions(account).rows, entry) ?? badRequest('Falta la retención')),
      amount: nonNegativeNumber(entry.amount, 'El valor de la retención'),
    })),
    attachments: before?.attachments ?? [],
  };
}

/** The paid amount. Each tax of each line is rounded separately. */
export function expenseTotal(
  { company }: Account,
  { categories = [], retentions = [] }: PaymentFields,
): number {
  const factor = 10 ** Number(company.decimalPrecision);
  const net = sum(categories.map(({ price, quantity }) => price * quantity));
  // With two decimals, 19% of 10.55 is 2.0045 and becomes 2.00. Two such lines have 4.00 of tax,
  // whereas rounding their sum would give 4.01.
  const taxAmounts = categories.flatMap(({ price, quantity, tax }) =>
    tax.map(
      ({ percentage }) => Math.round(((price * quantity * Number(percentage)) / 100) * factor) / factor,
    ),
  );
  return net + sum(taxAmounts) - sum(retentions.map(({ amount }) => amount));
}
