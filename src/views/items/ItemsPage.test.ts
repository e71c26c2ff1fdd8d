/*
 * Tests the item picker against the sandbox server, from the call of `pickItem` to the value it
 * returns. Ionic's modal controller is replaced by a version that records the options of each
 * modal in `openedModals`. `openPicker` signs in, starts a pick, mounts the recorded component
 * itself and returns helpers to read and tap it. A test then awaits `picked`, which settles once a
 * modal is closed. `beforeEach` empties the storage and the recorded modals, because the tests
 * share both.
 */
import { modalController } from '@ionic/vue';
import { mount } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { Component } from 'vue';
import { fetchCompanyDetails } from '@/core/company';
import { filters } from '@/core/filters';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { sandbox } from '../../../sandbox/app';
import { clearPickerContext, pickItem } from './pickers';
// Imported here, so that no test has to wait for these modules.
import './ItemFormPage.vue';
import './ItemsPage.vue';

/**
 * At this rate, a price of 9000 is shown as 9000 / 4050 = 2.22 dollars.
 */
const dollar = { id: 1, code: 'USD', symbol: 'US$', exchangeRate: '4050' };
const wholesale = { id: 2, name: 'Wholesale', status: 'active', type: 'percentage' } as const;

interface OpenedModal {
  component: Component;
  componentProps: Record<string, unknown>;
  close: (data?: unknown) => void;
}
const openedModals: OpenedModal[] = [];

/** Signs in to a new company first. */
async function openPicker(options: Parameters<typeof pickItem>[0]) {
  const response = await sandbox.request('/sandbox/accounts', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ country: 'colombia', language: 'en' }),
  });
  const { jwt } = (await response.json()) as { jwt: string };
  storage.write('ledmor_authHeader', `Bearer ${jwt}`);
  storage.write('userSesionData', { id: 1, language: 'en' });
  await Promise.all([startTranslations(), fetchCompanyDetails()]);
  // Not awaited here: the promise stays open until the user has chosen, and the picker isn't even
  // mounted yet.
  const picked = pickItem(options);
  await vi.waitUntil(() => openedModals.length);
  const { component, componentProps } = openedModals[0]!;
  // The replaced `create` renders nothing, so the component is mounted here with the props it was
  // given.
  const picker = mount(component, { props: componentProps, global: { mocks: { $filters: filters } } });
  // The names appear when the items have loaded. A search without results would time out here.
  await vi.waitUntil(() => picker.findAll('h2').length);
  const texts = (selector: string) => picker.findAll(selector).map((found) => found.text());
  const tap = (text: string) =>
    picker
      .findAll('ion-item, ion-button')
      .find((found) => found.text().includes(text))!
      .trigger('click');
  // `picked` is wrapped in an object on purpose. An async function that returned the promise
  // itself would wait for it, and no test could tap anything.
  return { picker, picked, texts, tap };
}

beforeEach(() => {
  localStorage.clear();
  openedModals.length = 0;
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => sandbox.request(address, init));
  // Replaces Ionic's modals, which need a browser.
  vi.spyOn(modalController, 'create').mockImplementation((options) => {
    // `close` keeps the promise's `resolve`, so a test or `dismiss` can end the modal later.
    const closed = new Promise((resolve) =>
      openedModals.push({
        ...options,
        close: (data: unknown) => resolve({ data }),
      } as unknown as OpenedModal),
    );
    // `closed` resolves to an object with `data`, which is what the caller of `onWillDismiss`
    // reads.
    const modal = { present: () => undefined, onWillDismiss: () => closed };
    return Promise.resolve(Object.assign(document.createElement('ion-modal'), modal) as never);
  });
  vi.spyOn(modalController, 'dismiss').mockImplementation((data: unknown) => {
    // Closed modals stay in the list, so this is the one that was opened last.
    openedModals.at(-1)!.close(data);
    return Promise.resolve(true);
  });
});

it('shows the prices of a document and returns the chosen item with its price', async () => {
  const documentFields = { warehouse: { id: 2 }, priceList: wholesale, currency: dollar };
  const { picked, texts, tap } = await openPicker({ for: 'invoice', ...documentFields });
  // Names and amounts are paired by position, which needs one amount for each name.
  const prices = Object.fromEntries(texts('h2').map((name, index) => [name, texts('.amount')[index]]));
  // The first item has a lower price in the document's price list, the second has no price there.
  expect(prices).toMatchObject({ 'Country loaf': 'US$2.22', 'Oat biscuits': 'US$3.95' });
  expect(prices).not.toHaveProperty('Christmas bread'); // inactive
  await tap('Country loaf');
  // The returned price isn't rounded, unlike the US$2.22 in the list.
  expect(await picked).toMatchObject({
    name: 'Country loaf',
    priceToshow: 9000 / 4050,
    inventory: { availableQuantity: 9 },
  });
});

it('offers categories for a bill, but no services', async () => {
  const { picker, picked, texts, tap } = await openPicker({ for: 'bill' });
  expect(texts('h2')).toContain('Country loaf');
  expect(texts('h2')).not.toContain('Home delivery');
  const event = new CustomEvent('ionChange', { detail: { value: 'categories' } });
  picker.find('ion-segment').element.dispatchEvent(event);
  await vi.waitUntil(() => texts('ion-item').includes('Freight'));
  expect(picker.find('ion-searchbar').exists()).toBe(false);
  await tap('Freight'); // blocked, so it can't be chosen
  await tap('Rent');
  // A promise keeps its first value, so this would fail if the tap on Freight had chosen it.
  expect(await picked).toMatchObject({ id: '5110', name: 'Rent', depth: 2, isACategory: true });
});

it('returns an item that was created for the document', async () => {
  const { picked, texts, tap } = await openPicker({ for: 'transportationReceipt' });
  expect(texts('.amount')).toEqual([]);
  await tap('New product/service');
  // The second modal is the form for a new item. It isn't mounted: the test checks its props and
  // closes it by hand.
  await vi.waitUntil(() => openedModals.length === 2);
  expect(openedModals[1]!.componentProps).toEqual({ for: 'transportationReceipt', asModal: true });
  openedModals[1]!.close({ id: 99, name: 'Crate' });
  expect(await picked).toEqual({ id: 99, name: 'Crate' });
});

it('repeats the last search of the document’s form, and returns `undefined` if the user closes the picker', async () => {
  // Has to be stored before the picker opens, and `openPicker` doesn't clear the storage.
  storage.write('searchItemModalQuery', 'loaf');
  const { picker, picked, texts } = await openPicker({
    for: 'estimate',
    currency: { code: 'COP', symbol: '$' },
  });
  expect(texts('h2')).toEqual(['Country loaf']);
  // Without a price list and an exchange rate, the loaf costs 10,000 instead of the 9,000 behind
  // the first test's price.
  expect(texts('.amount')).toEqual(['$10,000.00']);
  await picker.find('ion-header ion-button').trigger('click');
  expect(await picked).toBeUndefined();
  clearPickerContext();
  // The keys are kept with the text "null" instead of being removed.
  expect({ ...localStorage }).toMatchObject({
    warehouseId: 'null',
    otherCurrency: 'null',
    exchangeRate: 'null',
    pricelist: 'null',
    searchItemModalQuery: 'null',
    searchContactModalQuery: 'null',
  });
});
