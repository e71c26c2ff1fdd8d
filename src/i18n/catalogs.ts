/*
 * Defines the locale codes and loads the texts of a locale on demand. A regional catalog is built
 * from `es`, then the region's own texts, minus the texts about other countries. `t` in index.ts
 * fills the resulting gaps with English. The keys are typed after the English catalog, so a new
 * text needs an English version first.
 */
import type en from './en';

export type MessageKey = keyof typeof en;
export type MessageCatalog = Record<string, string | undefined>;

export const regionalCodes = [
  'es_AR',
  'es_CL',
  'es_CO',
  'es_CR',
  'es_DO',
  'es_ES',
  'es_KE',
  'es_MX',
  'es_NG',
  'es_PA',
  'es_PE',
  'es_US',
  'es_ZA',
] as const;

export type RegionalCode = (typeof regionalCodes)[number];
export type LocaleCode = 'en' | 'es' | RegionalCode;

/** Texts about one country. Users in other regions see them in English. */
const countryTexts: Partial<Record<MessageKey, RegionalCode>> = {
  mondayToFridayFromAndSaturdaysFromARG: 'es_AR',
  mondayToFridayFromAndSaturdaysFromCOL: 'es_CO',
  mondayToFridayFromAndSaturdaysFromCRI: 'es_CR',
  mondayToFridayFromAndSaturdaysFromDOM: 'es_DO',
  mondayToFridayFromAndSaturdaysFromMEX: 'es_MX',
  mondayToFridayFromAndSaturdaysFromPER: 'es_PE',
  accordingTo: 'es_PE',
  SUNATRS2012021: 'es_PE',
  youHaveDayToIssueItAfterTheSaleDate: 'es_PE',
  changeTheSaleDateOfYourInvoice: 'es_PE',
};

/**
 * Without `eager`, these are functions that import a file when called, so a user loads one region
 * at most.
 */
const regions = import.meta.glob<MessageCatalog>('./regions/es_*.ts', { import: 'default' });

/** The texts of one locale, or `undefined` for a code without a catalog. */
export async function loadCatalog(code: string): Promise<MessageCatalog | undefined> {
  if (code === 'en') return (await import('./en')).default;
  if (code === 'es') return (await import('./es')).default;
  const loadRegion = regions[`./regions/${code}.ts`];
  if (!loadRegion) return undefined;
  const [es, regional] = await Promise.all([import('./es'), loadRegion()]);
  const catalog: MessageCatalog = { ...es.default, ...regional };
  // Deletes from the fresh copy, so `es` stays complete. For es_CO, nine of the ten keys go and
  // the Colombian hours stay.
  for (const [key, region] of Object.entries(countryTexts)) if (region !== code) delete catalog[key];
  return catalog;
}
