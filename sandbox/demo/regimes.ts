/*
 * Lists the tax regimes that a company or contact can choose from in each country. The tables hold
 * codes with their labels, written here or taken from the shared code sets, and `regimesOf` turns
 * the country's table into rows with ids. For Mexico it also adds which kind of person a regime is
 * for.
 */
import type { CodeRow } from '@/codes/labelOf';
import { codes } from '@/codes/labelOf';
import { codeSets } from '@/codes/sets';
import type { CountryVersion } from '@/core/company';

/**
 * `kindOfPerson` is left out, not null, if the regime is for both kinds.
 */
interface Regime {
  id: string;
  key: string;
  value: string;
  kindOfPerson?: 'LEGAL_ENTITY' | 'PERSON_ENTITY';
}

/**
 * Serves several countries and is also the fallback for an unknown one.
 */
const general = codes({ GENERAL_REGIME: 'Régimen general', SIMPLIFIED_REGIME: 'Régimen simplificado' });
/**
 * Has the same codes as `general`, so only the labels differ.
 */
const english = codes({ GENERAL_REGIME: 'General regime', SIMPLIFIED_REGIME: 'Small business regime' });

/**
 * The Record type demands an entry for each country version, so a new version won't compile
 * without one. Codes are unique just within a country: SPECIAL_REGIME has another label in the
 * Dominican Republic than in Peru.
 */
const regimes: Record<CountryVersion, CodeRow[]> = {
  colombia: codes({
    COMMON_REGIME: 'Responsable del IVA',
    SIMPLIFIED_REGIME: 'No responsable del IVA',
    SIMPLE_TAXATION_REGIME: 'Régimen simple de tributación',
    NOT_CONSUMPTION_RESPONSIBLE: 'No responsable de consumo',
    SPECIAL_REGIME: 'Régimen especial',
  }),
  peru: codes({
    SPECIAL_REGIME: 'Régimen especial',
    GENERAL_REGIME: 'Régimen general',
    MYPE_TRIBUTARY_REGIME: 'Régimen MYPE tributario',
    NEW_RUS: 'Nuevo RUS',
  }),
  mexico: codeSets.taxRegimeMEX,
  costaRica: codes({
    SIMPLIFIED_REGIME: 'Régimen simplificado',
    TRADITIONAL_REGIME: 'Régimen tradicional',
    NATURAL_PERSON: 'Persona física',
  }),
  republicaDominicana: codes({
    GENERAL_REGIME: 'Régimen general',
    PST_REGIME: 'Régimen PST',
    SIMPLE_ESTIMATION_REGIME: 'Régimen de estimación simple',
    SPECIAL_REGIME: 'Regímenes especiales de tributación',
  }),
  argentina: codeSets.ivaConditions,
  panama: general,
  chile: codes({
    PRESUMED_INCOME: 'Renta presunta',
    SIMPLIFIED_TAXATION: 'Tributación simplificada',
    ATTRIBUTED_INCOME: 'Renta atribuida',
    SEMI_INTEGRATED: 'Semi integrado',
    GENERAL_PRO_PYME: 'Pro pyme general',
    TRANSPARENT_PRO_PYME: 'Pro pyme transparente',
  }),
  spain: general,
  usa: english,
  kenya: english,
  nigeria: english,
  southAfrica: english,
  other: general,
};

/** Mexican regimes that only one kind of person can have. All others are for both. */
const mexicanKinds: Record<string, Regime['kindOfPerson']> = {
  GENERAL_REGIME_OF_MORAL_PEOPLE_LAW: 'LEGAL_ENTITY',
  REGIME_OF_MORAL_PEOPLE_NOT_PROFIT: 'LEGAL_ENTITY',
  PRIMARY_SECTOR_REGIME: 'LEGAL_ENTITY',
  REGIME_OF_THE_COORDINATED: 'LEGAL_ENTITY',
  REGIME_OF_COOPERATIVE_PRODUCTION_SOCIETIES: 'LEGAL_ENTITY',
  SOCIETIES_OPTIONAL_REGIME: 'LEGAL_ENTITY',
  BUSINESS_ACTIVITIES_REGIME: 'PERSON_ENTITY',
  FISCAL_INCORPORATION_REGIME: 'PERSON_ENTITY',
  LEASEHOLD_REGIME: 'PERSON_ENTITY',
  REGIME_OF_THE_TECHNOLOGICAL_PLATFORMS_INCOME_ACTIVITIES: 'PERSON_ENTITY',
  SALARIED_REGIME: 'PERSON_ENTITY',
  DIVIDEND_INCOME: 'PERSON_ENTITY',
};

/**
 * The id is the position in the table, counted from 1, so a regime inserted in the middle changes
 * the ids after it. A row for NEW_RUS in fourth place becomes id '4' with that code as its key and
 * 'Nuevo RUS' as its value.
 */
export const regimesOf = (country: string): Regime[] =>
  (regimes[country as CountryVersion] ?? general).map(({ code, label }, index) => ({
    id: String(index + 1),
    key: code,
    value: label,
    ...(country === 'mexico' && mexicanKinds[code] && { kindOfPerson: mexicanKinds[code] }),
  }));
