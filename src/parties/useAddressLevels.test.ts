/*
 * Runs useAddressLevels on plain address objects, with the lookups replaced by local lists. The
 * table checks which rows preselect finds for stored names and what becomes of unmatched ones. The
 * last test checks that a slow answer to an earlier selection can't overwrite the rows of a newer
 * one.
 */
import { expect, it, vi } from 'vitest';
import type { CountryVersion } from '@/core/company';
import type { City } from '@/services/lookups';
import { useAddressLevels } from './useAddressLevels';

/**
 * Both rows have the same name, so the province has to decide. The tested address has no district,
 * which skips that comparison, and "Panamá" leads to id 2.
 */
const panama = [
  { id: 1, value: 'El Carmen', parentValue: 'Chame', provinceValue: 'Panamá Oeste' },
  { id: 2, value: 'El Carmen', parentValue: 'Panamá', provinceValue: 'Panamá' },
];

/**
 * Hoisted, because vi.mock factories are moved above the imports and need these values by then.
 */
const { responses, getCities } = vi.hoisted(() => {
  const responses = new Map<unknown, Promise<City[]>>();
  // The id shows in the row: department 3 offers "3-1", "Centro 3", which tells whose cities were
  // loaded.
  const citiesOf = (id: unknown) => [{ id: `${String(id)}-1`, value: `Centro ${String(id)}` }];
  return { responses, getCities: (id: unknown) => responses.get(id) ?? Promise.resolve(citiesOf(id)) };
});

vi.mock('@/core/failures', () => ({ tryLoad: (request: unknown) => request }));
vi.mock('@/services/lookups', () => ({
  getAllCities: () => Promise.resolve(panama),
  getCitiesByDepartment: getCities,
  getCitiesByDistrict: getCities,
  getCitiesByProvince: getCities,
  getCitiesByRegion: getCities,
}));

it.each<[CountryVersion, 'keep' | 'empty', Record<string, unknown>, object]>([
  [
    'colombia',
    'keep',
    { department: 'Arauca', city: 'Centro 3' },
    { departmentTemp: { id: 3 }, cityTemp: { id: '3-1' } },
  ],
  ['colombia', 'keep', { department: 'Arauca', city: 'Cali' }, { city: 'Cali', cityTemp: undefined }],
  ['chile', 'empty', { region: 'Atacama', commune: 'Cali' }, { region: 'Atacama', commune: '' }],
  // The region is unknown, so the commune can't be checked.
  ['chile', 'empty', { region: 'Cali', commune: 'Cali' }, { region: 'Cali', commune: 'Cali' }],
  [
    'costaRica',
    'keep',
    { department: 'Heredia', city: 'Belén' },
    { cityTemp: { value: 'Belén' }, districtTemp: undefined },
  ],
  ['panama', 'keep', { township: 'El Carmen', province: 'Panamá' }, { citiesTemp: { id: 2 } }],
  ['usa', 'keep', { city: 'Austin' }, { city: 'Austin' }],
])(
  'in %s (unmatched names: %s) the address %o becomes %o',
  async (country, unmatched, address, completed) => {
    await useAddressLevels(country, () => address, { unmatched }).preselect();
    // toMatchObject needs a key that is expected as undefined to exist, so defaults supply those
    // that preselect leaves unset.
    expect({ cityTemp: undefined, districtTemp: undefined, ...address }).toMatchObject(completed);
  },
);

it('a selection clears the levels below, and ignores the list that still loads for the previous selection', async () => {
  const address: Record<string, unknown> = { department: 'Arauca', city: 'Centro 3' };
  const { rows, onSelect, preselect } = useAddressLevels('colombia', () => address, { unmatched: 'keep' });
  await preselect();
  const departments = rows.value[0]!;
  let respond: (rows: City[]) => void = () => undefined;
  responses.set(1, new Promise((resolve) => (respond = resolve)));
  [address.departmentTemp] = departments;
  // Not awaited, because its request stays open until respond is called. The names and the level
  // below are cleared synchronously before that.
  const outdated = onSelect(0);
  expect(address).toMatchObject({ department: departments[0]!.value, city: null, cityTemp: null });
  expect(rows.value[1]).toEqual([]);
  address.departmentTemp = departments[1];
  await onSelect(0);
  respond([{ id: 9, value: 'Leticia' }]);
  // Without this wait, the check below could pass before the late list had been handled.
  await outdated;
  expect(rows.value[1]).toEqual([{ id: '2-1', value: 'Centro 2' }]);
});
