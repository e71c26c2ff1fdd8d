/*
 * Chooses the tax regimes that a form offers for the country of the current company. `regimes`
 * maps a country to a function that builds its rows, and `getRegimeOptions` calls it and puts a
 * placeholder first. A country can be in three states: with its own list, with `noList`, or absent
 * from the map, which gives the default list. The rows are built anew on each call.
 */
import { type CountryVersion, getCompanyCountry } from '@/core/company';

/** A tax regime as a form offers it. Its `code` is stored, or else its `value`. */
export interface RegimeOption {
  name: string;
  value?: string;
  code?: string;
  key?: string;
}

const named = (...names: string[]): RegimeOption[] => names.map((name) => ({ name, value: name }));

/**
 * The field decides what is stored. Mexican rows get a `code`; Peruvian rows get a `key`, as in `{
 * name: 'Nuevo RUS', value: 'Nuevo RUS', key: 'NEW_RUS' }`, so their `value` applies.
 */
const withCodes = (field: 'code' | 'key', names: Record<string, string>): RegimeOption[] =>
  Object.entries(names).map(([code, name]) => ({ name, value: name, [field]: code }));

/**
 * Marks a country without regimes. Deleting such an entry from `regimes` would not have the same
 * effect: the country would then get the default list.
 */
const noList = (): undefined => undefined;

const regimes: Partial<Record<CountryVersion, () => RegimeOption[] | undefined>> = {
  mexico: () =>
    withCodes('code', {
      SALARIED_REGIME: 'Régimen asalariados',
      FEES_REGIME: 'Régimen honorarios (servicios profesionales)',
      BUSINESS_ACTIVITIES_REGIME: 'Régimen actividades empresariales',
      LEASEHOLD_REGIME: 'Régimen de arrendamiento',
      GENERAL_REGIME_OF_MORAL_PEOPLE_LAW: 'Régimen General de Ley Personas Morales',
      REGIME_OF_MORAL_PEOPLE_NOT_PROFIT: 'Régimen de las Personas Morales con Fines No Lucrativos',
      FISCAL_INCORPORATION_REGIME: 'Régimen de Incorporación Fiscal',
      // Companies may have stored the name instead of the code, so the misspelt "Silvicolas" has to stay.
      PRIMARY_SECTOR_REGIME: 'Régimen de Actividades Agrícolas, Ganaderas, Silvicolas y Pesqueras',
      REGIME_OF_THE_COORDINATED: 'Régimen de los Coordinados',
      REGIME_OF_THE_TECHNOLOGICAL_PLATFORMS_INCOME_ACTIVITIES:
        'Régimen de las Actividades Empresariales con ingresos a través de Plataformas Tecnológicas',
    }),
  republicaDominicana: () =>
    named(
      'Régimen general',
      'Régimen PST',
      'Régimen de estimación simple',
      'Regímenes especiales de tributación',
    ),
  peru: () =>
    withCodes('key', {
      SPECIAL_REGIME: 'Régimen especial',
      GENERAL_REGIME: 'Régimen general',
      MYPE_TRIBUTARY_REGIME: 'Régimen MYPE tributario',
      NEW_RUS: 'Nuevo RUS',
    }),
  chile: () =>
    named(
      'Renta presunta',
      'Tributación simplificada',
      'Renta atribuida',
      'Semi integrado',
      'Pro pyme general',
      'Pro pyme transparente',
    ),
  spain: () => named('Régimen general', 'Régimen simplificado'),
  costaRica: () => named('Régimen simplificado', 'Régimen tradicional', 'Persona física'),
  colombia: () =>
    named(
      'Responsable del IVA',
      'No responsable del IVA',
      'Régimen simple de tributación',
      'No responsable de consumo',
      'Régimen especial',
    ),
  usa: noList,
  nigeria: noList,
  southAfrica: noList,
  kenya: noList,
  panama: noList,
};

const defaultRegimes = (): RegimeOption[] =>
  named(
    'Régimen común',
    'Régimen simplificado',
    'Régimen especial',
    'Régimen simplificado impuesto nacional al consumo',
  );

/** The regimes of the company's country, after a placeholder. `undefined` for countries without regimes. */
export function getRegimeOptions(): RegimeOption[] | undefined {
  const country = getCompanyCountry();
  // The `??` chooses between functions, before the call. An `undefined` that `noList` returns is
  // therefore kept and not replaced by the defaults.
  const rows = (regimes[country] ?? defaultRegimes)();
  // For other countries, spreading `false` adds nothing, so the placeholder has no `value`
  // property at all.
  const placeholder = { name: 'Seleccionar...', ...(country === 'chile' && { value: '' }) };
  return rows && [placeholder, ...rows];
}
