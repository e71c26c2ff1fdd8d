import { shallowRef, triggerRef } from 'vue';
import {
  departmentsCOL,
  type GeoDivision,
  getCantonsCRI,
  getDistrictsCRI,
  provincesARG,
  provincesCRI,
  provincesDOM,
  regionsCHI,
} from '@/codes/geography';
import type { CountryVersion } from '@/core/company';
import { tryLoad } from '@/core/failures';
import { withLoading } from '@/core/loading';
import { trackRequests } from '@/core/trackRequests';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import {
  type City,
  getAllCities,
  getCitiesByDepartment,
  getCitiesByDistrict,
  getCitiesByProvince,
  getCitiesByRegion,
} from '@/services/lookups';

/** A part of a country, such as a province or a city. */
export type Division = GeoDivision & Partial<City>;
type Divisions = readonly Division[] | Promise<readonly Division[]>;
type Address = Record<string, unknown>;

interface Level {
  /** The form's field for the selected row, such as "cityTemp". */
  rowField: string;
  /** The row's property for each address field: first the row's name, then those of the larger divisions around it. */
  names: Record<string, 'value' | 'parentValue' | 'provinceValue'>;
  /** The rows to choose from, within the selected row of the level above. */
  rows: (above: Division, country: CountryVersion) => Divisions;
}

const level = (name: string, rows: Level['rows']): Level => ({
  rowField: `${name}Temp`,
  names: { [name]: 'value' },
  rows,
});

/** From the largest division to the smallest. Other countries have plain text fields. */
const levelsByCountry: Partial<Record<CountryVersion, Level[]>> = {
  argentina: [
    level('province', () => provincesARG),
    level('city', ({ id }, country) => getCitiesByProvince(id, country)),
  ],
  chile: [
    level('region', () => regionsCHI),
    level('commune', ({ id }, country) => getCitiesByRegion(id, country)),
  ],
  colombia: [
    level('department', () => departmentsCOL),
    level('city', ({ id }, country) => getCitiesByDepartment(id, country)),
  ],
  costaRica: [
    level('department', () => provincesCRI),
    level('city', ({ id }) => getCantonsCRI(Number(id))),
    level('district', ({ id }) => getDistrictsCRI(Number(id))),
    level('neighborhood', ({ id }, country) => getCitiesByDistrict(id, country)),
  ],
  panama: [
    {
      rowField: 'citiesTemp',
      names: { township: 'value', district: 'parentValue', province: 'provinceValue' },
      rows: (_, country) => getAllCities(country),
    },
  ],
  republicaDominicana: [
    level('province', () => provincesDOM),
    level('municipality', ({ id }, country) => getCitiesByProvince(id, country)),
  ],
  spain: [
    {
      rowField: 'cityTemp',
      names: { city: 'value', province: 'provinceValue' },
      rows: async (_, country) =>
        (await getAllCities(country)).sort((one, other) => one.value.localeCompare(other.value)),
    },
  ],
};

const wholeCountry: Division = { id: '', value: '' };

/** Whether a row has the stored names. Only the first name must be stored. */
const matches = ({ names }: Level, address: Address, row: Division): boolean =>
  Object.entries(names).every(
    ([name, property], index) => address[name] === row[property] || (index > 0 && !address[name]),
  );

interface LevelOptions {
  /** What happens to a stored name that its list lacks. The first level always keeps it. */
  unmatched: 'keep' | 'empty';
  /** The form's visit: once it is over, errors aren't shown any more. */
  visit?: ScreenVisit;
}

/** The selects of an address. The choices of each one depend on the selection above it. */
export function useAddressLevels(
  country: CountryVersion,
  getAddress: () => object | undefined,
  { unmatched, visit = currentVisit() }: LevelOptions,
) {
  const address = getAddress as () => Address | undefined;
  const levels = levelsByCountry[country] ?? [];
  /** The rows to choose from, by level: `[]` until a row is selected above, `undefined` if they couldn't be loaded. */
  const rows = shallowRef<(readonly Division[] | undefined)[]>(levels.map(() => []));
  const startRequest = trackRequests();

  function setRows(index: number, list?: readonly Division[]): void {
    rows.value[index] = list;
    triggerRef(rows);
  }

  /** Clears the selected rows from this level on, and ignores lists that are still loading. */
  function clear(from = 0): void {
    startRequest();
    const record = address();
    levels.slice(from).forEach(({ rowField, names }, index) => {
      for (const name of [rowField, ...Object.keys(names)]) if (record?.[name]) record[name] = null;
      if (from + index > 0) setRows(from + index, []);
    });
  }

  /** Loads the rows below the selected one. */
  async function loadNextLevel(index: number): Promise<void> {
    const row = address()?.[levels[index]!.rowField] as Division | undefined;
    const nextLevel = levels[index + 1];
    if (!row || !nextLevel) return;
    const isLatest = startRequest();
    const list = nextLevel.rows(row, country);
    if (!(list instanceof Promise)) return setRows(index + 1, list);
    const loaded = await tryLoad(
      withLoading('loading', () => list),
      { visit },
    );
    if (isLatest()) setRows(index + 1, loaded);
  }

  /** After a selection: stores the row's names, clears the levels below and loads the next one. */
  function onSelect(index: number): Promise<void> {
    const record = address();
    const row = record?.[levels[index]!.rowField] as Division | undefined;
    clear(index + 1);
    for (const [name, property] of Object.entries(levels[index]!.names))
      record![name] = row?.[property] ?? null;
    return loadNextLevel(index);
  }

  /** Loads the levels and selects the rows of the stored names, down to the first name without a row. */
  async function preselect(): Promise<void> {
    const isLatest = startRequest();
    let above = wholeCountry;
    for (const [index, level] of levels.entries()) {
      const list = await tryLoad(Promise.resolve(level.rows(above, country)), { visit });
      if (!isLatest()) return;
      setRows(index, list);
      const record = address();
      const row = record && list?.find((row) => matches(level, record, row));
      if (record && row) record[level.rowField] = row;
      else if (record && list && index > 0 && unmatched === 'empty')
        record[Object.keys(level.names)[0]!] = '';
      if (!row) return;
      above = row;
    }
  }

  const retry = (): Promise<void> => withLoading('loading', preselect);

  /** The stored name, whether or not its row was found. */
  const nameAt = (index: number) => address()?.[Object.keys(levels[index]!.names)[0]!] as string | undefined;

  return { rows, onSelect, retry, clear, preselect, nameAt };
}

export type AddressLevels = ReturnType<typeof useAddressLevels>;
