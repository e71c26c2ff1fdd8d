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
import { withLoading } from '@/core/loading';
import { tryLoad } from '@/core/failures';
import { trackRequests } from '@/core/latestRequest';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import {
  type City,
  getAllCities,
  getCitiesByDepartment,
  getCitiesByDistrict,
  getCitiesByProvince,
  getCitiesByRegion,
} from '@/services/lookups';

/** A division as the catalogs and the service have it. */
export type Division = GeoDivision & Partial<City>;
type Divisions = readonly Division[] | Promise<readonly Division[]>;
type Address = Record<string, unknown>;

interface Level {
  /** Where the address keeps the chosen row while it is edited. */
  row: string;
  /** The stored names, each with the property of the row that gives it; the level's own name first. */
  names: Record<string, 'value' | 'parentValue' | 'provinceValue'>;
  /** The rows to choose from, under the one that was chosen above. */
  rows: (above: Division, country: CountryVersion) => Divisions;
}

const level = (name: string, rows: Level['rows']): Level => ({
  row: `${name}Temp`,
  names: { [name]: 'value' },
  rows,
});

/** From the largest division to the smallest. Versions that aren't named here have plain texts. */
const levelsOf: Partial<Record<CountryVersion, Level[]>> = {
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
      row: 'citiesTemp',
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
      row: 'cityTemp',
      names: { city: 'value', province: 'provinceValue' },
      rows: async (_, country) =>
        (await getAllCities(country)).sort((one, other) => one.value.localeCompare(other.value)),
    },
  ],
};

const wholeCountry: Division = { id: '', value: '' };

/** A name that isn't stored excludes no row, but the level's own has to be. */
const matches = ({ names }: Level, address: Address, row: Division): boolean =>
  Object.entries(names).every(
    ([name, property], index) => address[name] === row[property] || (index > 0 && !address[name]),
  );

interface LevelOptions {
  /** What becomes of a stored name that the list under its parent lacks. */
  unmatched: 'keep' | 'empty';
  /** Whose form this is: nobody else is told what fails. */
  visit?: ScreenVisit;
}

/** The selects of an address whose lists follow from one another. */
export function useAddressLevels(
  country: CountryVersion,
  read: () => object | undefined,
  { unmatched, visit = currentVisit() }: LevelOptions,
) {
  const address = read as () => Address | undefined;
  const levels = levelsOf[country] ?? [];
  /** The rows to choose from, by level: none before there is a choice above, nothing where they couldn't be read. */
  const rows = shallowRef<(readonly Division[] | undefined)[]>(levels.map(() => []));
  const startRequest = trackRequests();

  function offer(index: number, list?: readonly Division[]): void {
    rows.value[index] = list;
    triggerRef(rows);
  }

  /** Clears the choices from this level on, and ignores lists that are still loading. */
  function clear(from = 0): void {
    startRequest();
    const record = address();
    levels.slice(from).forEach(({ row, names }, index) => {
      for (const name of [row, ...Object.keys(names)]) if (record?.[name]) record[name] = null;
      if (from + index > 0) offer(from + index, []);
    });
  }

  /** Offers what stands below the chosen row. */
  async function offerBelow(index: number): Promise<void> {
    const row = address()?.[levels[index]!.row] as Division | undefined;
    const next = levels[index + 1];
    if (!row || !next) return;
    const isLatest = startRequest();
    const list = next.rows(row, country);
    if (!(list instanceof Promise)) return offer(index + 1, list);
    const loaded = await tryLoad(
      withLoading('loading', () => list),
      { visit },
    );
    if (isLatest()) offer(index + 1, loaded);
  }

  /** After a choice: stores its names, forgets those below and offers the next level. */
  function chosen(index: number): Promise<void> {
    const record = address();
    const row = record?.[levels[index]!.row] as Division | undefined;
    clear(index + 1);
    for (const [name, property] of Object.entries(levels[index]!.names))
      record![name] = row?.[property] ?? null;
    return offerBelow(index);
  }

  /** Offers the first level and finds the rows of the stored names, down to the first that has none. */
  async function preselect(): Promise<void> {
    const isLatest = startRequest();
    let above = wholeCountry;
    for (const [index, level] of levels.entries()) {
      const list = await tryLoad(Promise.resolve(level.rows(above, country)), { visit });
      if (!isLatest()) return;
      offer(index, list);
      const record = address();
      const row = record && list?.find((row) => matches(level, record, row));
      if (record && row) record[level.row] = row;
      else if (record && list && index > 0 && unmatched === 'empty')
        record[Object.keys(level.names)[0]!] = '';
      if (!row) return;
      above = row;
    }
  }

  /** Asks once more for a list that didn't come. */
  const retry = (): Promise<void> => withLoading('loading', preselect);

  /** The stored name, whether or not its row was found. */
  const nameAt = (index: number) => address()?.[Object.keys(levels[index]!.names)[0]!] as string | undefined;

  return { rows, chosen, retry, clear, preselect, nameAt };
}

export type AddressLevels = ReturnType<typeof useAddressLevels>;
