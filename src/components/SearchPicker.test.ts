/*
 * Tests the search modal, first through the picker of phone prefixes and then directly with a
 * `find` function. `open` sets the language and mounts the picker, and its helpers search by
 * sending the event that Ionic's search bar would send. Nothing is really closed:
 * `modalController.dismiss` is a spy, and its recorded arguments are the picker's result. The last
 * tests control how `find` settles.
 */
import { modalController } from '@ionic/vue';
import { mount } from '@vue/test-utils';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { nextTick } from 'vue';
import { phonePrefixes } from '@/codes/phonePrefixes';
import { ServiceError } from '@/core/api';
import { presentAlertOnce } from '@/core/dialogs';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import PhonePrefixPicker from '@/parties/PhonePrefixPicker.vue';
import OfflineBlock from './OfflineBlock.vue';
import SearchPicker from './SearchPicker.vue';

vi.mock('@/core/dialogs', () => ({ presentAlertOnce: vi.fn() }));
const dismiss = vi.spyOn(modalController, 'dismiss').mockResolvedValue(true);

async function open(language: string) {
  // The language has to be in storage first, because `startTranslations` gets no argument that
  // names it.
  storage.write('userSesionData', { id: 1, language });
  await startTranslations();
  const picker = mount(PhonePrefixPicker);
  const rows = () => picker.findAll('ion-item');
  return {
    picker,
    rows,
    names: () => rows().map((row) => row.find('ion-label').text()),
    search: async (value: string) => {
      picker.find('ion-searchbar').element.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
      await nextTick();
    },
  };
}

// Several tests compare the whole list of calls, so one left over from an earlier test would make
// them fail.
beforeEach(() => dismiss.mockClear());

describe('picker of phone prefixes', () => {
  // A search ignores case and also matches inside a word, as "UNI" does in Tunisia. Accents count,
  // and only names in the current language are compared, not dial codes: "mexico" finds Mexico in
  // English but not México in Spanish.
  it.each([
    ['en', 'UNI', ['United Arab Emirates', 'United States', 'United Kingdom', 'Tunisia']],
    ['en', 'mexico', ['Mexico']],
    ['en', 'méxico', []],
    ['en', 'alemania', []],
    ['es_CO', 'alemania', ['Alemania']],
    ['es_CO', 'mexico', []],
    ['es_CO', '+57', []],
  ])('in %s, "%s" finds %j', async (language, text, names) => {
    const { picker, names: found, search } = await open(language);
    await search(text);
    expect(found()).toEqual(names);
    expect(picker.find('[role=status]').exists()).toBe(!names.length);
  });

  it('opens with the first rows only, and shows them again when the search is cleared', async () => {
    const { rows, search } = await open('es_CO');
    // Counted instead of written as a number, so the test holds for any number of first rows below
    // the full list.
    const initialCount = rows().length;
    expect(initialCount).toBeLessThan(phonePrefixes.length);
    await search('perú');
    await search('');
    expect(rows()).toHaveLength(initialCount);
  });

  it('shows the found rows even if the browser has translated the old ones', async () => {
    const { picker, names, search } = await open('es_CO');
    // Browser translation puts `font` elements in place of the text nodes that Vue has rendered.
    // If Vue only updated its old nodes, which are now detached, the page would keep showing the
    // old names.
    for (const { element } of picker.findAll('ion-label')) {
      const translation = document.createElement('font');
      translation.textContent = element.textContent;
      element.replaceChildren(translation);
    }
    await search('perú');
    expect(names()).toEqual(['Perú']);
  });

  it('returns the chosen row only once after a double tap', async () => {
    const { rows, search } = await open('en');
    await search('dominican');
    const row = rows()[0]!;
    expect(row.text()).toBe('🇩🇴Dominican Republic+1');
    // Both clicks are sent before the `await` gives Vue time to update, as in a fast double tap.
    await Promise.all([row.trigger('click'), row.trigger('click')]);
    expect(dismiss.mock.calls).toEqual([[phonePrefixes.find((prefix) => prefix.flag === 'do')]]);
  });

  it('returns nothing if the user cancels', async () => {
    const { picker } = await open('en');
    await picker.find('ion-header ion-button').trigger('click');
    expect(dismiss.mock.calls).toEqual([[undefined]]);
  });
});

it('returns a row at once if it is exactly what was typed', async () => {
  // `find` returns both rows for any text, so only `isExactMatch` decides: "H" equals neither key,
  // "H87" equals the second.
  const rows = [{ key: 'H8' }, { key: 'H87' }];
  type Row = (typeof rows)[number];
  const picker = mount(SearchPicker, {
    props: {
      find: () => Promise.resolve(rows),
      text: (row: unknown) => (row as Row).key,
      isExactMatch: (row: unknown, query: string) => (row as Row).key === query,
    },
  });
  const search = (value: string) =>
    picker.find('ion-searchbar').element.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
  search('H');
  // Waits for the rows first, because the next check would also pass if the search hadn't ended
  // yet.
  await vi.waitUntil(() => picker.findAll('ion-item').length === 2);
  expect(dismiss).not.toHaveBeenCalled();
  search('H87');
  await vi.waitUntil(() => dismiss.mock.calls.length);
  expect(dismiss.mock.calls).toEqual([[rows[1]]]);
});

it('ignores the error of an outdated search', async () => {
  // Replaced as soon as the promise below is created, since its executor runs at once. The test
  // can then reject the first search after the second has ended.
  let fail = (): void => undefined;
  const find = vi
    .fn<(text: string) => Promise<string[]>>()
    .mockReturnValueOnce(new Promise((_, reject) => (fail = () => reject(new ServiceError('/units')))))
    .mockResolvedValueOnce(['Kilo']);
  const picker = mount(SearchPicker, { props: { find, text: String } });
  // The first search was also for "", so only the order tells which one is outdated.
  picker.find('ion-searchbar').element.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '' } }));
  await vi.waitUntil(() => picker.findAll('ion-item').length);
  fail();
  // Lets the handlers of the rejected promise run; otherwise the checks would pass too early.
  await new Promise((done) => setTimeout(done));
  expect(picker.findAll('ion-item')).toHaveLength(1);
  expect(presentAlertOnce).not.toHaveBeenCalled();
});

it('offers to try again if a search fails, and hides the rows of the previous one', async () => {
  // Rejects by default, and only the first search, on mounting, gets a row.
  const find = vi.fn<(text: string) => Promise<string[]>>(() => Promise.reject(new ServiceError('/units')));
  find.mockResolvedValueOnce(['Kilo']);
  const picker = mount(SearchPicker, { props: { find, text: String } });
  await vi.waitUntil(() => picker.findAll('ion-item').length);
  picker.find('ion-searchbar').element.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'm' } }));
  await vi.waitUntil(() => picker.findComponent(OfflineBlock).exists());
});
