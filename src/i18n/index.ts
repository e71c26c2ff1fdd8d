import { readonly, ref, shallowRef } from 'vue';
import { storage } from '@/core/storage';
import { loadCatalog, type MessageCatalog, type MessageKey } from './catalogs';
import { detectDeviceLanguage, resolveLocale } from './locale';
import { ucfirst } from './text';

export type { MessageKey } from './catalogs';
export { detectDeviceLanguage, resolveLocale } from './locale';
export { plain, sentence, ucfirst } from './text';

const current = ref('en');
/** The catalog that speaks now. */
export const locale = readonly(current);
const english = shallowRef<MessageCatalog>({});
const active = shallowRef<MessageCatalog>({});

/** The text as it reads inside a sentence. What the active catalog lacks is said in English. */
export const t = (key: MessageKey): string => active.value[key] ?? english.value[key] ?? key;

/** The text as it opens a label, a title or a message. */
export const label = (key: MessageKey): string => ucfirst(t(key));

/** A key is shown capitalised, a composed text as it stands. */
export type Message<C = void> = MessageKey | ((context: C) => string);

export const textOf = <C = void>(message: Message<C>, context?: C): string =>
  typeof message === 'function' ? message(context as C) : label(message);

export const useTranslations = () => ({ t, label, locale });

/** Switches every text on show to the language of whoever holds the phone now. */
export async function applyLocale(): Promise<void> {
  const code = resolveLocale();
  if (code === current.value) return;
  let next = code;
  const texts = code === 'en' ? {} : await loadCatalog(code).catch(() => ((next = 'en'), {}));
  if (code !== resolveLocale()) return;
  active.value = texts ?? {};
  current.value = next;
  document.documentElement.lang = texts ? next.replace('_', '-') : 'en';
}

/** Everything that the first screen needs to speak. */
export async function startTranslations(): Promise<void> {
  if (!storage.read('userSesionData')?.language) await detectDeviceLanguage();
  const [texts] = await Promise.all([loadCatalog('en'), applyLocale()]);
  english.value = texts ?? {};
}
