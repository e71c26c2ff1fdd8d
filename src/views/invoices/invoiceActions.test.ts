/*
 * Runs actionsOf with the rules that loadInvoiceRules returns for Colombia, Costa Rica and Peru. A
 * row names only what differs from an open, unstamped, non-electronic invoice that may be edited,
 * in a company with electronic invoicing. The expected actions are one string separated by spaces,
 * so a row fails for a wrong order as well as for a missing or surplus action.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { loadInvoiceRules } from './countries';
import { actionsOf } from './invoiceActions';
import type { DocumentStamp, Invoice } from './invoicesService';

const waiting: DocumentStamp = { legalStatus: 'STAMPED_AND_WAITING_RESPONSE' };
const accepted: DocumentStamp = { legalStatus: 'STAMPED_AND_ACCEPTED' };

/**
 * The first four properties describe the invoice and its number template, the others override the
 * situation. A property that is left out takes its default in the test below.
 */
interface Case {
  status?: Invoice['status'];
  stamp?: DocumentStamp;
  type?: string;
  isElectronic?: boolean;
  hasElectronicInvoicing?: boolean;
  hasStampDeadline?: boolean;
  mayEdit?: boolean;
  hasTransportationReceipt?: boolean;
}

// With the stamp "waiting", an open Colombian invoice loses "edit" because it has a legal status,
// and "files" because the answer is pending. A draft with the same stamp keeps "files", since
// drafts skip the pending check.
it.each<[CountryVersion, Case, string]>([
  ['colombia', { status: 'draft' }, 'issue issueAndStamp edit files'],
  ['colombia', { status: 'draft', hasElectronicInvoicing: false }, 'issue edit files'],
  ['colombia', { status: 'draft', stamp: waiting }, 'issue issueAndStamp files'],
  ['colombia', {}, 'email pay edit files'],
  ['colombia', { mayEdit: false }, 'email pay files'],
  ['colombia', { stamp: {} }, 'email pay edit files'],
  ['colombia', { stamp: waiting }, 'email pay'],
  ['colombia', { stamp: accepted }, 'email pay files'],
  ['colombia', { status: 'closed', stamp: { legalStatus: 'PENDING' } }, ''],
  ['colombia', { status: 'void' }, 'files'],
  ['costaRica', { status: 'draft' }, 'issue stamp edit files'],
  ['costaRica', {}, 'email pay stamp edit files'],
  ['costaRica', { stamp: accepted }, 'email pay files'],
  ['peru', { status: 'draft', hasStampDeadline: true }, 'issue issueAndStamp edit files'],
  ['peru', {}, 'email issueAndStamp edit files'],
  ['peru', { hasStampDeadline: true }, 'email edit files'],
  ['peru', { hasStampDeadline: true, isElectronic: true }, 'email issueAndStamp edit files'],
  ['peru', { stamp: accepted }, 'email pay transportationReceipt files'],
  [
    'peru',
    { stamp: { legalStatus: 'STAMPED_AND_ACCEPTED_WITH_OBSERVATIONS' } },
    'email pay transportationReceipt files',
  ],
  ['peru', { stamp: waiting }, 'email pay issueAndStamp transportationReceipt'],
  [
    'peru',
    { stamp: { legalStatus: 'STAMPED_AND_REJECTED' } },
    'email pay issueAndStamp transportationReceipt files',
  ],
  ['peru', { stamp: accepted, hasTransportationReceipt: true }, 'email pay files'],
  ['peru', { type: 'saleTicket', status: 'void' }, 'pay files'],
])('in %s, an invoice with %o has the actions "%s"', async (country, testCase, expected) => {
  const { status = 'open', stamp, type = 'invoice', isElectronic = false, ...conditions } = testCase;
  const numberTemplate = { id: 1, documentType: type, isElectronic };
  // The cast is needed because the invoice has only the properties that the rules look at here.
  const invoice = { status, stamp, numberTemplate } as Invoice;
  const situation = {
    hasElectronicInvoicing: true,
    hasStampDeadline: false,
    mayEdit: true,
    hasTransportationReceipt: false,
    ...conditions,
  };
  const { actions } = await loadInvoiceRules(country);
  // An empty list of actions is joined to '', which is what the closed, pending invoice expects.
  expect(actionsOf(invoice, actions, situation).join(' ')).toBe(expected);
});
