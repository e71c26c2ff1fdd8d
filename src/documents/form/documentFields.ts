/*
 * Declares the fields of a document's form as data: entries name the path that they edit in the
 * record, and callbacks that take the document context decide on labels, options and visibility. A
 * new client, date, warehouse, price list or currency is handed on to the functions of `changes`,
 * which update what depends on it. The selects take their options from the lists in the context.
 * While such a list is missing, they get a function that loads it again instead.
 */
import { getCurrencySymbol, getDecimalPrecision } from '@/core/company';
import { filters } from '@/core/filters';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { choices, type Field, includeStored, isSameRecord } from '@/forms/fields';
import { formatNumber } from '@/forms/numberMask';
import { label, sentence, t } from '@/i18n';
import type { Warehouse } from '@/services/warehouses';
import { pickContact } from '@/views/contacts/pickers';
import { pickSeller } from '@/views/sellers/pickers';
import { copyFromClient, editRate, moveDueDate, onWarehouseChange, reprice } from '../changes';
import { type DocumentContext, isActive } from '../document';
import type { DocumentKind } from '../kinds';
import { isForeign } from '../money';
import { reloadList } from './documentLists';

export type DocumentField = Field<DocumentContext>;

/**
 * Only the parts that rateText reads, so a caller doesn't need a whole document context.
 */
interface RateContext {
  record: Pick<DocumentContext['record'], 'currencyTemp'>;
  pricing: Pick<DocumentContext['pricing'], 'companyCurrency'>;
}

/** Such as "1 USD = $4,000.00 COP". The rate isn't rounded, even if it has more decimals than the company uses. */
export function rateText({ record, pricing }: RateContext): string {
  const { code, exchangeRate } = record.currencyTemp;
  const rate = Number(exchangeRate);
  // Compares the rate with itself after rounding. With 2 decimals, 4000.5 stays equal and goes
  // through the currency filter, but 0.00025 becomes 0, so it is written with formatNumber to keep
  // its decimals.
  const isExact = Number(rate.toFixed(getDecimalPrecision())) === rate;
  const amount = isExact ? filters.currency(rate) : `${getCurrencySymbol()}${formatNumber(rate)}`;
  return `1 ${code} = ${amount} ${pricing.companyCurrency}`;
}

/** The active warehouses and the stored document's. */
export function warehousesOf({ lists: { warehouses }, stored }: DocumentContext): Warehouse[] | undefined {
  const storedWarehouse = stored?.warehouse;
  const selectable = warehouses?.filter(
    (warehouse) => isActive(warehouse) || isSameRecord(warehouse, storedWarehouse),
  );
  // Stays undefined while the warehouses aren't loaded, so that the field can offer a reload
  // instead of an empty select.
  return selectable && includeStored(selectable, storedWarehouse);
}

/** The fields above the lines, in the order of the form. */
export const documentFields = {
  client: {
    kind: 'record',
    path: 'client',
    label: ({ record }) => (record.client ? label('client') : sentence(t('selectSimple'), t('client'))),
    pick: () => pickContact(),
    onChange: copyFromClient,
  },
  date: { kind: 'day', path: 'date', label: 'date', notClearable: true, onChange: moveDueDate },
  dueDate: {
    kind: 'day',
    path: 'dueDate',
    label: 'due',
    notClearable: true,
    // Read from the record at each call, so the earliest due date follows a changed document date.
    min: ({ record }) => record.date,
    // The user has chosen this day: keep it, even if it equals the automatic due date.
    onChange: (context) => (context.autoDueDate = undefined),
  },
  warehouse: {
    kind: 'select',
    path: 'warehouse',
    label: 'warehouse',
    // A single warehouse leaves nothing to choose. While the list isn't loaded, the field stays,
    // because its select offers the reload.
    when: ({ lists: { warehouses } }) => !warehouses || warehouses.length > 1,
    options: (context) => choices(warehousesOf(context), 'name') ?? (() => reloadList(context, 'warehouses')),
    // Comes from the record and not from the list, so it is known even if the list isn't loaded.
    fallbackText: ({ record }) => record.warehouse?.name,
    onChange: (context, before) => onWarehouseChange(context, before as Warehouse | undefined),
  },
  priceList: {
    kind: 'select',
    path: 'priceList',
    label: 'priceList',
    clearable: true,
    options: (context) =>
      choices(context.lists.priceLists, 'name') ?? (() => reloadList(context, 'priceLists')),
    fallbackText: ({ record }) => record.priceList?.name,
    onChange(context) {
      // `null` removes the stored price list. `undefined` isn't sent, so the service would keep it.
      context.record.priceList ??= null;
      reprice(context);
    },
  },
  currency: {
    kind: 'select',
    path: 'currencyTemp',
    label: 'currency',
    // One currency leaves no choice. The length of a list that isn't loaded is undefined and not
    // 1, so the field stays and can offer the reload.
    when: ({ lists, company }) => Boolean(company?.multicurrency) && lists.currencies?.length !== 1,
    options: (context) =>
      choices(context.lists.currencies, 'code') ?? (() => reloadList(context, 'currencies')),
    fallbackText: ({ record }) => record.currencyTemp.code,
    onChange: reprice,
  },
  rate: {
    kind: 'info',
    label: 'rate',
    // Depends on the pricing and not on `currencyTemp`, so the rate appears once the pricing
    // itself is foreign.
    when: ({ pricing }) => isForeign(pricing),
    text: rateText,
    edit: ignoreWhileBusy(editRate),
  },
  seller: {
    kind: 'record',
    path: 'seller',
    // Without a seller the label names the action, with one it names the field.
    label: ({ record }) => (record.seller ? label('seller') : sentence(t('Associate'), t('seller'))),
    pick: pickSeller,
  },
} satisfies Record<string, DocumentField>;

/**
 * Needs no document context, unlike the fields above. It has no `onChange` either, so a new date
 * moves no due date.
 */
export const paymentDateField = { kind: 'day', path: 'date', label: 'date', notClearable: true } as const;

/**
 * The key type comes from the kinds, so a new name in their `notes` doesn't compile until it has a
 * field here.
 */
const notes: Record<DocumentKind['notes'][number], DocumentField> = {
  anotation: { kind: 'multiline', path: 'anotation', label: 'notes' },
  observations: { kind: 'multiline', path: 'observations', label: 'observations' },
  comments: { kind: 'multiline', path: 'commentTemp', label: 'comments' },
  storedComments: {
    kind: 'slot',
    slot: 'comments',
    path: 'commentsTemp',
    label: 'comments',
    // Hidden both without comments and with an empty list, as neither has a truthy length.
    when: ({ record }) => Boolean(record.commentsTemp?.length),
  },
};

/** The fields for notes, below the lines. */
export const noteFields = (kind: DocumentKind): DocumentField[] => kind.notes.map((name) => notes[name]);
