/*
 * Tests how a contact's form turns into the body that is sent, and how a phone contact is copied
 * into the form. The contexts combine stored data, typed changes and lists, so that new and stored
 * contacts, and countries with different fields, can be compared.
 */
import { expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { fillFromPhone, priceListsOf } from './contact';
import colombia from './countries/colombia';
import plain from './countries/plain';
import { contextOf, sentFields } from './testContext';

// Translations are loaded once, before any test builds a context.
await startTranslations();

const account = (id: string) => ({ id, name: `Account ${id}` });
const accounts = { receivableAccounts: [account('1'), account('2')], debtsToPayProviders: [] };
const inactivePriceList = { id: 4, name: 'Last season', status: 'inactive', type: 'percentage' as const };

it('sends the seller and accounts as ids, and leaves out the default price list and term of a new contact', () => {
  // The first receivable account, '1', is the default, and the empty list of payable accounts
  // gives `null`. The number stays the text '007', so its zeros aren't lost.
  const newContactBody = {
    accounting: { accountReceivable: '1', debtToPay: null },
    priceList: undefined,
    term: undefined,
    identification: '007',
    statementAttached: 'yes',
  };
  const typed = { name: 'Sol', 'identificationObjectTemp.number': '007' };
  expect(sentFields(contextOf('usa', plain, { typed, lists: { accounts } }), newContactBody)).toEqual(
    newContactBody,
  );

  const accounting = { accountReceivable: account('1'), debtToPay: account('2') };
  const stored = { priceList: inactivePriceList, seller: { id: 7, name: 'Ana' }, accounting };
  // The typed `null` must win over stored account 2, while the untouched receivable account still
  // goes out as '1' and the seller as 7.
  const context = contextOf('usa', plain, { stored, typed: { 'accounting.debtToPay': null } });
  const storedContactBody = {
    id: 1,
    priceList: inactivePriceList,
    seller: 7,
    term: { id: '' },
    accounting: { accountReceivable: '1', debtToPay: null },
    statementAttached: 'no',
  };
  expect(sentFields(context, storedContactBody)).toEqual(storedContactBody);
  // The contact's inactive price list is still offered, ahead of the entry with id -1, so that the
  // stored choice can be displayed.
  expect(priceListsOf(context)?.map(({ id }) => id)).toEqual([4, -1]);
});

it('copies a phone contact into the fields that the country’s form has', () => {
  const phoneContact = {
    id: '1',
    name: 'Ana Ruiz',
    givenName: 'Ana',
    familyName: 'Ruiz',
    phones: ['5'],
    emails: [],
  };
  // The phone contact has no email, so the typed one must survive the copy.
  const context = contextOf('colombia', colombia, { typed: { email: 'ana@sol.example' } });
  fillFromPhone(context, phoneContact);
  expect(context.record).toMatchObject({
    name: 'Ana Ruiz',
    nameObject: { firstName: 'Ana', lastName: 'Ruiz' },
    email: 'ana@sol.example',
    phonePrimary: '5',
  });
  // `plain` is given another `streetField`, so the phone's address is expected in
  // `address.description`.
  const chilean = contextOf('chile', { ...plain, streetField: 'description' });
  // The user first chooses another phone contact, then types a mobile number, which stays.
  fillFromPhone(chilean, { id: '2', name: 'Bruno', phones: ['6'], emails: ['bruno@sol.example'] });
  chilean.record.mobile = '7';
  // The second contact has no phones or emails, so '6' and Bruno's address, which came from the
  // first copy, must disappear. The mobile number '7' was typed and stays.
  fillFromPhone(chilean, { ...phoneContact, phones: [], address: 'Calle 1' });
  expect(chilean.record).toMatchObject({ email: undefined, phonePrimary: undefined, mobile: '7' });
  expect(chilean.record).toMatchObject({ name: 'Ana Ruiz', address: { description: 'Calle 1' } });
  // This form has a single name field, so no name parts may be added to the record.
  expect(chilean.record.nameObject).toBeUndefined();
});
