import type { Account } from '../accounts';
import { accountsOf } from '../demo/categories';
import { contacts } from '../demo/contacts';
import { retentions, taxes } from '../demo/taxes';
import { findReferenced, isJsonObject, type JsonObject, sum, textOf } from '../fields';
import { badRequest } from '../httpError';
import type { PaymentFields, StoredPayment } from './paymentRecord';
import { chosen, numberOf } from './salesRecord';

/** What was spent on one of the company's accounts. */
export interface SpentLine {
  id: string;
  name: string;
  description: string;
  /** Less than nothing for what was given back. */
  price: number;
  quantity: number;
  observations: string;
  tax: { id: string; name: string; percentage: string }[];
}

function lineOf(account: Account, sent: JsonObject): SpentLine {
  const { id, name, description } =
    findReferenced(accountsOf(account), sent) ?? badRequest('Falta el concepto');
  const price = Number(sent.price) || badRequest('El valor del concepto es obligatorio');
  const quantity = numberOf(sent.quantity, 'La cantidad') || badRequest('La cantidad debe ser mayor que 0');
  const tax = [sent.tax].flat().flatMap((one) => findReferenced(taxes(account).rows, one) ?? []);
  return { id, name, description, price, quantity, observations: textOf(sent.observations), tax };
}

const listOf = (sent: unknown): JsonObject[] => (Array.isArray(sent) ? sent.filter(isJsonObject) : []);

/** What only expenses have, of what was sent. */
export function spending(
  account: Account,
  sent: JsonObject,
  before?: StoredPayment,
): Pick<PaymentFields, 'client' | 'categories' | 'retentions' | 'attachments'> {
  const lines = listOf(sent.categories);
  if (!lines.length) badRequest('El gasto debe tener al menos un concepto');
  const known = chosen<NonNullable<PaymentFields['client']>>(
    contacts(account).rows,
    sent.client,
    before?.client,
  );
  return {
    client: known && { id: known.id, name: known.name, email: known.email },
    categories: lines.map((line) => lineOf(account, line)),
    retentions: listOf(sent.retentions).map((one) => ({
      ...(findReferenced(retentions(account).rows, one) ?? badRequest('Falta la retención')),
      amount: numberOf(one.amount, 'El valor de la retención'),
    })),
    attachments: before?.attachments ?? [],
  };
}

/** What left the company: each tax of each line is rounded by itself. */
export function amountSpent(
  { company }: Account,
  { categories = [], retentions = [] }: PaymentFields,
): number {
  const unit = 10 ** Number(company.decimalPrecision);
  const net = sum(categories.map(({ price, quantity }) => price * quantity));
  const taxed = categories.flatMap(({ price, quantity, tax }) =>
    tax.map(({ percentage }) => Math.round(((price * quantity * Number(percentage)) / 100) * unit) / unit),
  );
  return net + sum(taxed) - sum(retentions.map(({ amount }) => amount));
}
