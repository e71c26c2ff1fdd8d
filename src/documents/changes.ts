import { markRaw } from 'vue';
import type { Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { isSameRecord } from '@/forms/fields';
import { label } from '@/i18n';
import { withoutAutoValue } from './autoValue';
import { askRate } from './currency';
import { addDays, clientPriceList, type DocumentContext, type DocumentDraft, pricingOf } from './document';
import { type DocumentLine, type LineDraft, withProduct } from './line';
import { repriceLine } from './pricing';
import { repriceRetention } from './retentions';

/** Recalculates the prices after a change of currency, rate or price list. */
export function reprice(context: DocumentContext): void {
  const { pricing: before, kind, record } = context;
  const now = pricingOf(context, before);
  context.pricing = now;
  record.lines = record.lines.map((line) => repriceLine(line, before, now, kind));
  record.retentions = record.retentions?.map((retention) => repriceRetention(retention, before, now));
}

/** Lets the user correct the rate. It still applies after a change to another currency and back. */
export async function editRate(context: DocumentContext): Promise<void> {
  const { record, lists, pricing } = context;
  const edited = await askRate(record.currencyTemp, pricing.companyCurrency);
  if (!edited) return;
  const currencies = lists.currencies?.map((currency) => (currency.code === edited.code ? edited : currency));
  context.lists = markRaw({ ...lists, currencies });
  record.currencyTemp = edited;
  reprice(context);
}

/**
 * Sets the due date that follows from the client's term. Without a term, restores the previous due date, unless the user
 * has edited it since. The due date is never before the document's date: an invoice due on the 10th moves to the 11th if
 * it is dated the 11th, and back to the 10th if it is dated the 9th again.
 */
function replaceDueDate(context: DocumentContext, dateFromTerm?: string): void {
  const { record, autoDueDate } = context;
  const previous = withoutAutoValue(record.dueDate, autoDueDate);
  const dueDate = dateFromTerm ?? previous;
  const current = dueDate && dueDate < record.date ? record.date : dueDate;
  context.autoDueDate = current === previous ? undefined : { previous, current };
  record.dueDate = current;
}

/** Updates the due date after a change of the date or the term. */
export function moveDueDate(context: DocumentContext): void {
  const { record, kind } = context;
  const days = kind.dueDaysOnDateChange?.(record);
  if (days === undefined) replaceDueDate(context);
  // The due date stays automatic, so that choosing a client without a term restores the previous one.
  else if (context.autoDueDate && days === record.term) replaceDueDate(context, addDays(record.date, days));
  else record.dueDate = addDays(record.date, days);
}

export function copyFromClient(context: DocumentContext): void {
  const { record, kind, lists } = context;
  const { client } = record;
  if (!client) return;
  if (kind.copiedFromClient.includes('seller') && client.seller?.id) record.seller = client.seller;
  if (kind.copiedFromClient.includes('term')) {
    record.term = client.term ? Number(client.term.days) : 'manual';
    replaceDueDate(context, record.term === 'manual' ? undefined : addDays(record.date, record.term));
  }
  if (kind.copiedFromClient.includes('priceList')) {
    const priceList = clientPriceList(client, lists);
    if (priceList || kind.unavailablePriceList === 'empty') record.priceList = priceList;
    reprice(context);
  }
}

/**
 * Removes the lines, because their items come from the previous warehouse. They return if the user chooses that
 * warehouse again before entering other lines.
 */
export function onWarehouseChange(context: DocumentContext, before?: DocumentDraft['warehouse']): void {
  const { record, kind, pricing } = context;
  if (!kind.linesDependOnWarehouse) return;
  const removed = context.removedLines ?? markRaw({ warehouse: before, lines: record.lines, pricing });
  const isBack = isSameRecord(record.warehouse, removed.warehouse);
  context.removedLines = isBack ? undefined : removed;
  record.lines = isBack ? removed.lines.map((line) => repriceLine(line, removed.pricing, pricing, kind)) : [];
}

/** Lets the user choose the product of a new line, or another one for the edited line. */
export async function pickProduct(
  context: DocumentContext,
  line?: LineDraft,
): Promise<LineDraft | undefined> {
  const { kind, record, pricing, suggestPrice } = context;
  const { warehouse, currencyTemp: currency } = record;
  const product = await kind.openPicker({ warehouse, priceList: pricing.priceList, currency });
  if (!product) return undefined;
  if (!('status' in product) || product.status === 'active')
    return withProduct(line, product, context, await suggestPrice?.(product, pricing));
  await presentAlert(label('theSelectedItemIsInactive'));
  return undefined;
}

export function saveLine(context: DocumentContext, saved: DocumentLine): void {
  const { record } = context;
  context.removedLines = undefined;
  const isNew = !record.lines.some(({ key }) => key === saved.key);
  record.lines = isNew
    ? [...record.lines, saved]
    : record.lines.map((line) => (line.key === saved.key ? saved : line));
}

export function removeLine({ record }: DocumentContext, key: number): void {
  record.lines = record.lines.filter((line) => line.key !== key);
}

/** Removes all lines of a remission, because it can only be billed as a whole. */
export function removeRemission({ record }: DocumentContext, id: Id): void {
  record.lines = record.lines.filter(({ remission }) => !isSameRecord(remission, id));
}
