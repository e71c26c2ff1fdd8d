/*
 * Checks on one small tree which categories `categoryRows` lists, in what order and at what depth,
 * and which of those rows `canBeChosen` accepts.
 */
import { expect, it } from 'vitest';
import type { Category } from '@/services/categories';
import { canBeChosen, categoryRows } from './categoryRows';

const tree: Category[] = [
  {
    id: 1,
    name: 'Ingresos',
    type: 'income',
    children: [
      {
        id: 2,
        name: 'Ventas',
        children: [{ id: 3, name: 'Locales', children: [{ id: 4, name: 'Centro' }] }],
      },
      { id: 5, name: 'Otros', readOnly: true },
    ],
  },
  { id: 6, name: 'Gastos', type: 'expense', children: [{ id: 7, name: 'Aseo', blocked: 'yes' }] },
  { id: 8, name: 'Gastos de antes', type: 'expense' },
];

const shown = (...args: Parameters<typeof categoryRows>) =>
  categoryRows(...args).map(({ id, depth }) => `${id}:${depth}`);

it('shows the first root of each type, and each category before its children', () => {
  // The order of types decides, not that of the tree: expense (6) precedes income (1). Root 8 is
  // the second expense root, so it has no row.
  expect(shown(tree, {})).toEqual(['6:0', '7:1', '1:0', '2:1', '3:2', '4:3', '5:1']);
  // Category 4 would be at depth 3, so it drops out. No root has the type `asset`, which adds
  // nothing.
  expect(shown(tree, { rootTypes: ['income', 'asset'], maxDepth: 2 })).toEqual(['1:0', '2:1', '3:2', '5:1']);
});

it('read-only and blocked categories can’t be chosen, and roots only if `canChooseRoots` is set', () => {
  const chosen = (canChooseRoots: boolean) =>
    categoryRows(tree, {})
      .filter((row) => canBeChosen(row, canChooseRoots))
      .map(({ id }) => id);
  expect([chosen(false), chosen(true)]).toEqual([
    [2, 3, 4],
    [6, 1, 2, 3, 4],
  ]);
});
