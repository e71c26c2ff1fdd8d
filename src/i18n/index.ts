import { readonly, ref, shallowRef } from 'vue';
import { storage } from '@/core/storage';
import { loadCatalog, type MessageCatalog, type MessageKey } from './catalogs';
import { detectDeviceLanguage, resolveLocale } from './locale';
import { ucfirst } from './text';

export type { MessageKey } from './catalogs';
export { detectDeviceLanguage, resolveLocale } from './locale';
export { normalizeForSearch, sentence, ucfirst } from './text';

const currentLocale = ref('en');
/** The code of the active catalog. */
export const locale = readonly(currentLocale);
const englishCatalog = shallowRef<MessageCatalog>({});
const activeCatalog = shallowRef<MessageCatalog>({});

/** The text as it is used within a sentence. Texts that the active catalog lacks are in English. */
export const t = (key: MessageKey): string => activeCatalog.value[key] ?? englishCatalog.value[key] ?? key;

/** The text with a capital letter, for labels, titles and messages. */
export const label = (key: MessageKey): string => ucfirst(t(key));

/** A text key, shown with a capital letter, or a function that returns the final text. */
export type Message<C = void> = MessageKey | ((context: C) => string);

export const textOf = <C = void>(message: Message<C>, context?: C): string =>
  typeof message === 'function' ? message(context as C) : label(message);

export const useTranslations = () => ({ t, label, locale });

/** Switches all visible texts to the current user's language. */
export async function applyLocale(): Promise<void> {
  const code = resolveLocale();
  if (code === currentLocale.value) return;
  // If the texts can't be loaded, they are in English until the next screen opens.
  let newLocale = code;
  const texts = code === 'en' ? {} : await loadCatalog(code).catch(() => ((newLocale = 'en'), {}));
  if (code !== resolveLocale()) return;
  activeCatalog.value = texts ?? {};
  currentLocale.value = newLocale;
  document.documentElement.lang = texts ? newLocale.replace('_', '-') : 'en';
}

/** Loads the texts for the first screen. */
export async function startTranslations(): Promise<void> {
  if (!storage.read('userSesionData')?.language) await detectDeviceLanguage();
  const [texts] = await Promise.all([loadCatalog('en'), applyLocale()]);
  englishCatalog.value = texts ?? {};
}
