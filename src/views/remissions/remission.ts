/*
 * Turns a remission into what the screens show: its form fields, the actions it allows, its row in
 * the list and the cards of its detail page. The row and the cards take the type name and the
 * state from the same two helpers, so both screens agree. A remission with no linked invoice gives
 * the cards an empty list of invoices.
 */
import { type CountryVersion, getCompanyCountry } from '@/core/company';
import { filters } from '@/core/filters';
import { billableCards } from '@/documents/detail/billableCards';
import { type DocumentCards, documentCurrencySymbol, type DocumentRow } from '@/documents/detail/cards';
import type { DocumentContext, DocumentDraft } from '@/documents/document';
import { documentFields } from '@/documents/form/documentFields';
import type { Field } from '@/forms/fields';
import { label, type MessageKey, t } from '@/i18n';
import type { Remission } from './remissionsService';

export interface RemissionContext extends DocumentContext {
  record: DocumentDraft & Pick<Remission, 'documentName'>;
  stored?: Remission;
}

/** The initial values that only remissions have. */
export const newDraft = () => ({ documentName: 'remission', observations: '' }) as const;

const { client, date, dueDate, warehouse, priceList, currency, rate, seller } = documentFields;

/** The form's fields above the lines. */
export const remissionFields: Field<RemissionContext>[] = [
  {
    kind: 'select',
    path: 'documentName',
    label: 'documentType',
    showAsRequired: () => true,
    // These two values are the ones that `documentName` can have in `Remission`, so a new type
    // must be added in both places.
    options: () => (['remission', 'serviceOrder'] as const).map((value) => ({ value, text: label(value) })),
  },
  client,
  { ...date, showAsRequired: () => true },
  { ...dueDate, showAsRequired: () => true },
  { ...warehouse, showAsRequired: () => true },
  priceList,
  currency,
  rate,
  seller,
];

export type RemissionAction = 'edit' | 'delete' | 'moreOptions';

/** Billed and void remissions can't be changed. */
export const actionsOf = ({ status }: Pick<Remission, 'status'>): RemissionAction[] =>
  status === 'open' ? ['edit', 'delete', 'moreOptions'] : [];

/**
 * "open" has no entry on purpose of the lookup in `stateOf`: a status without a text here is shown
 * without a state.
 */
const states: Partial<Record<NonNullable<Remission['status']>, MessageKey>> = {
  closed: 'billed',
  void: 'voidInvoice',
};

/**
 * A missing status counts as open and so gives `undefined`. A closed remission gives the text for
 * `billed`, with the tone that belongs to `closed`.
 */
function stateOf({ status = 'open' }: Remission): DocumentRow['state'] {
  const stateKey = states[status];
  return stateKey && { text: label(stateKey), tone: filters.statusColor(status) };
}

const typeNameOf = ({ documentName }: Remission): string => filters.documentRemissions(documentName, t);

/** In Argentina, an empty list has no text. */
const emptyTexts: Partial<Record<CountryVersion, string>> = { argentina: '' };

/**
 * The operator must be `??`, because `||` would replace Argentina's empty text with the general
 * one.
 */
export const emptyText = (): string => emptyTexts[getCompanyCountry()] ?? label('youHaveNoRemissionCreated');

/**
 * A remission without a client, or whose client has no name, gets an empty title.
 */
export const remissionRow = (remission: Remission): DocumentRow => ({
  title: remission.client?.name ?? '',
  lines: [`${typeNameOf(remission)}: ${remission.number}`, filters.dateFormat(remission.date)],
  amount: filters.currency(remission.total, documentCurrencySymbol(remission)),
  state: stateOf(remission),
});

/** The detail page of a remission. */
export const remissionCards = (remission: Remission): DocumentCards =>
  billableCards('remission', remission, {
    typeName: typeNameOf(remission),
    lines: [`${typeNameOf(remission)} # ${remission.number}`],
    state: stateOf(remission),
    invoices: [remission.invoice ?? []].flat(),
  });
