/*
 * Connects the client's tax data with the invoice form. `applyClientData` copies the client's
 * values to the record, so it has to run after the client is set, as it does when a contact has
 * been completed. The fields then show the tax number, warn about data that CFDI 4.0 still needs,
 * and offer the tax regimes that suit the client.
 */
import { cfdiUsesFor } from '@/codes/cfdiUses';
import { filters } from '@/core/filters';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { choices, filterChoices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import type { TaxRegime } from '@/services/lookups';
import { completeContact, missingForCfdi } from '@/views/contacts/pickers';
import { isTicket } from './countries/shared';
import { type InvoiceContext, type InvoiceField, willBeStamped } from './invoice';

/** Mexican electronic invoices (CFDI) contain data of the client. Version 4.0 requires more of it. */

export const willBeCfdi4 = (context: InvoiceContext): boolean =>
  willBeStamped(context) && context.record.stamp?.version === '4.0';

/**
 * The record must already have a client. It gets a copy in capitals, so the contact object itself
 * isn't changed. The regime is overwritten even if the client has none.
 */
export function applyClientData({ record }: InvoiceContext): void {
  const client = record.client!;
  const identification = client.identification?.toUpperCase();
  record.client = { ...client, name: client.name.toUpperCase(), identification };
  // The client's own use comes before the one on the invoice. Whichever is chosen is kept only if
  // the list for this tax number contains it, and otherwise becomes undefined.
  const cfdiUse = client.cfdiUse || record.cfdiUse;
  record.cfdiUse = cfdiUsesFor(identification).find(({ code }) => code === cfdiUse)?.code;
  record.regimeClient = client.regime;
}

async function completeClient(context: InvoiceContext): Promise<void> {
  const completed = await completeContact(context.record.client!.id);
  // Without a completed contact, the client and the values taken from it stay as they were.
  if (!completed) return;
  context.record.client = completed;
  applyClientData(context);
}

/** Tax numbers of companies have 12 characters, those of persons 13. */
const kindsByTaxNumberLength: Record<number, TaxRegime['kindOfPerson']> = {
  12: 'LEGAL_ENTITY',
  13: 'PERSON_ENTITY',
};

/**
 * A tax number of 12 characters allows regimes for legal entities, one of 13 those for persons,
 * and both allow regimes without a kind. With any other length, such as 10, only `NO_REGIME` is
 * left.
 */
function isAllowedRegime(
  { key, kindOfPerson }: TaxRegime,
  client: InvoiceContext['record']['client'],
): boolean {
  // A missing client counts as one without a tax number or regime, so every regime is allowed.
  const { identification, regime = '' } = client ?? {};
  // Without a tax number, these two regimes can't be changed.
  if (!identification) return !['NO_REGIME', 'SIMPLIFIED_REGIME'].includes(regime) || key === regime;
  const clientKind = kindsByTaxNumberLength[identification.length];
  return clientKind ? !kindOfPerson || kindOfPerson === clientKind : key === 'NO_REGIME';
}

export const cfdiClientFields: InvoiceField[] = [
  {
    kind: 'info',
    label: 'identification',
    // `text` relies on this condition when it reads the identification without a check.
    when: (context) =>
      !context.stored && !isTicket(context) && Boolean(context.record.client?.identification),
    text: ({ record }) => record.client!.identification!,
  },
  {
    kind: 'info',
    label: () => 'Le faltan datos para su CFDI 4.0',
    when: (context) =>
      willBeCfdi4(context) && Boolean(context.record.client && missingForCfdi(context.record.client).length),
    text: () => 'COMPLETAR',
    edit: ignoreWhileBusy(completeClient),
    isWarning: true,
  },
  {
    kind: 'select',
    path: 'regimeClient',
    label: 'taxRegime',
    when: (context) => !context.stored && !isTicket(context),
    options(context) {
      const { record, lists } = context;
      const { regimes } = lists;
      if (!regimes) return () => retryList(context, 'regimes');
      // Worked out from the current client on each call, so another client's tax number can change
      // the options.
      const allowed = regimes.filter((regime) => isAllowedRegime(regime, record.client));
      return filterChoices(choices(regimes, 'value', 'key'), record.regimeClient, (key) =>
        allowed.some((regime) => regime.key === key),
      );
    },
    fallbackText: ({ record }) => filters.taxRegimeMEX(record.regimeClient),
  },
];
