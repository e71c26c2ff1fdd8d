/*
 * Checks the keys and the wording of the English and Spanish texts as `loadCatalog` delivers them.
 * The spare texts of a language are laid under each catalog, so unused texts must obey the same
 * rules, and a loaded text wins over a spare one. `en`, `es` and `spanish` are filled before the
 * tests run. Most rules for Spanish collect the offending texts and expect an empty list, so a
 * failure prints what to correct.
 */
import { describe, expect, it } from 'vitest';
import { loadCatalog, type MessageCatalog, regionalCodes } from './catalogs';
import spareEnglish from './en/spare.json';
import spareSpanish from './es/spare.json';

/** The catalog as it is loaded, and the texts of its language that no screen uses yet. */
const load = async (code: string) =>
  ({ ...(code === 'en' ? spareEnglish : spareSpanish), ...(await loadCatalog(code)) }) as Record<
    string,
    string
  >;
const en = await load('en');
const es = await load('es');
const spanish: [string, Record<string, string>][] = [['es', es]];
// `es` comes first, then the 13 regions, which makes 14 catalogs. A general text that breaks a
// rule is therefore reported once for each catalog that keeps it.
for (const code of regionalCodes) spanish.push([code, await load(code)]);

/** The Spanish texts that break a rule, each with its catalog and key. */
const findSpanishTexts = (breaksRule: (text: string, key: string) => boolean) =>
  spanish.flatMap(([code, texts]) =>
    Object.entries(texts).flatMap(([key, text]) =>
      breaksRule(text, key) ? [`${code} ${key}: ${text}`] : [],
    ),
  );

describe('keys', () => {
  it('exist in English and in at least one Spanish catalog', () => {
    // One region is enough: an English key passes even if `es` itself lacks it.
    const inSpanish = new Set(spanish.flatMap(([, texts]) => Object.keys(texts)));
    const missing = [
      ...Object.keys(en)
        .filter((key) => !inSpanish.has(key))
        .map((key) => `es: ${key}`),
      ...Object.keys(es)
        .filter((key) => !(key in en))
        .map((key) => `en: ${key}`),
    ];
    expect(missing, 'Write these texts, too').toEqual([]);
  });

  it('are in one file only', () => {
    // Reads the JSON files directly, spare.json included, because the merged catalogs can't show a
    // duplicate: in the spread of index.ts the later file silently wins.
    const files = Object.entries(
      import.meta.glob<MessageCatalog>('./e[ns]/*.json', { eager: true, import: 'default' }),
    );
    for (const language of ['./en/', './es/']) {
      const keys = files.flatMap(([path, texts]) => (path.startsWith(language) ? Object.keys(texts) : []));
      // Keeps the second and later occurrences. In ['a', 'b', 'a'], the last 'a' has index 2 but
      // is first found at 0, so it is reported.
      expect(keys.filter((key, index) => keys.indexOf(key) < index)).toEqual([]);
    }
  });

  // `undefined` stands for a text that `loadCatalog` has deleted. As `load` puts the spare texts
  // underneath, such a text must not be in spare.json either, or it would show through.
  it.each([
    [
      'es_CO',
      'mondayToFridayFromAndSaturdaysFromCOL',
      'De lunes a viernes de 8 a 17:30hs y sábados de 8 a 12hs.',
    ],
    ['es_CO', 'mondayToFridayFromAndSaturdaysFromPER', undefined],
    ['es_PE', 'mondayToFridayFromAndSaturdaysFromPER', 'De lunes a viernes de 8 a 17hs'],
    ['es_PE', 'accordingTo', 'Según la'],
    ['es_AR', 'accordingTo', undefined],
    ['es_PA', 'mondayToFridayFromAndSaturdaysFromCOL', undefined],
  ])('about one country are only in the catalog of that country: %s %s', async (code, key, text) => {
    expect((await load(code))[key]).toBe(text);
  });
});

it('an unknown locale has no catalog', async () => {
  // `resolveLocale` can return such a code for a signed-in user. `applyLocale` then uses an empty
  // catalog, and `t` falls back to English.
  expect(await loadCatalog('pt_BR')).toBeUndefined();
});

describe('texts', () => {
  it('begin or end with a space only if they are joined with other texts', () => {
    const keysWithOuterSpaces = (texts: Record<string, string>) =>
      Object.keys(texts)
        .filter((key) => texts[key] !== texts[key]?.trim())
        .sort();
    // `sort` puts capital letters before small ones, so new keys must be added here in that order.
    expect(keysWithOuterSpaces(en)).toEqual([
      'TheNameIsRequired',
      'WeveUpdatedThePayment',
      'WithoutSavingChanges',
      'anErrorHasOccurredPleaseTryAgain',
      'areYouSureYouWantToDeleteIsEstimateThisOperationCanNotBeUndone',
      'creationOf',
      'emailEnteredIsNotRegisteredInOurSystem',
      'youDoNotHavePermissionToRemove',
    ]);
    // The list is the same for each region, so a regional text must keep the outer space of the
    // general text that it replaces.
    for (const [, texts] of spanish)
      expect(keysWithOuterSpaces(texts)).toEqual([
        'RememberThatYouSelect',
        'contactUs',
        'creationOf',
        'emailEnteredIsNotRegisteredInOurSystem',
        'keepYourAccountSecure',
        'theStepsToChangeItAndLogin',
        'weveRegisteredYour',
        'youNeedToUpdateYourPasswordToStrengThenYourSecurityWeSendTo',
      ]);
  });

  it.each([
    ['theIdentification', 'identification', 'el', 'la'],
    ['thePrefix', 'prefix', 'el', 'la'],
    ['thePayment', 'payment', 'el', 'la'],
    ['aWarehouse', 'warehouse', 'un', 'una'],
    ['ofTheDiscount', 'discount', 'del', 'de la'],
  ])('%s has the gender of its noun', (article, noun, masculine, feminine) => {
    // The anchors matter: "Número de identificación" in es_ES takes "el", but without them it
    // would count as feminine. A region that introduces another feminine noun for one of these
    // keys must add it here.
    const isFeminine = /^(identificación|serie|bodega|bonificación)$/;
    for (const [, texts] of spanish)
      expect(`${texts[article]} ${texts[noun]}`).toBe(
        `${isFeminine.test(texts[noun] ?? '') ? feminine : masculine} ${texts[noun]}`,
      );
  });

  it('are different in English and Spanish, except for words that both languages share', () => {
    // Compares `es` alone. Case counts, and a key that is missing in Spanish is not a match.
    const keysWithSameText = Object.keys(en).filter((key) => es[key] === en[key]);
    expect(keysWithSameText.map((key) => en[key]).sort()).toEqual(
      [
        '',
        'DIAN',
        'Sector',
        'fax',
        'no',
        'subtotal',
        'total',
        'Argentina',
        'Chile',
        'Colombia',
        'Costa Rica',
        'Nigeria',
        'Feb',
        'Mar',
        'May',
        'Jun',
        'Jul',
        'Sep',
        'Oct',
        'Nov',
        'S',
      ].sort(),
    );
  });

  it('in Spanish contain no English words, except on printed documents', () => {
    expect(
      findSpanishTexts((text, key) => /\b(the|your|been)\b/i.test(text) && !key.startsWith('pdf.')),
    ).toEqual([]);
  });

  it('address the user as "tú", never as "usted"', () => {
    // Unlike `\b`, the lookarounds with `\p{L}` also treat accented letters as part of a word.
    // They let "ingreses" pass, although it begins with "ingrese".
    const formal =
      /(?<!\p{L})(usted|ingrese|seleccione|recuerde|elija|escriba|verifique|revise|intente|su (contraseña|cuenta|correo|empresa|negocio|factura))(?!\p{L})/iu;
    expect(findSpanishTexts((text) => formal.test(text))).toEqual([]);
  });

  it('have an opening "¿" or "¡" for each closing mark', () => {
    // Removes the complete pairs and looks for marks that remain: "¿Seguro?" leaves nothing,
    // "Listo!" leaves the "!".
    const unpaired = (text: string) => /[¿?¡!]/.test(text.replace(/¿[^¿?]*\?|¡[^¡!]*!/g, ''));
    // The app joins these two texts, with the version's number between them.
    const joinUpdate = (text: string, key: string) => (key === 'Update' ? `${text} ${es.isAvailable}` : text);
    // `isAvailable` is checked as the end of `Update`, since each half alone may hold one mark of
    // a pair.
    expect(findSpanishTexts((text, key) => key !== 'isAvailable' && unpaired(joinUpdate(text, key)))).toEqual(
      [],
    );
  });
});
