import type { Category, CategoryType } from '@/services/categories';

/** A category with its depth in the tree: 0 for a root. */
export type CategoryRow = Category & { depth: number };

export interface CategoryPickerOptions {
  /** In the order in which they are shown. */
  rootTypes?: readonly CategoryType[];
  maxDepth?: number;
  canChooseRoots?: boolean;
}

const allTypes: CategoryType[] = ['expense', 'cost', 'income', 'liability', 'equity', 'asset', 'other'];

/** The first root of each type as rows, each category before its children. */
export function categoryRows(
  tree: readonly Category[],
  { rootTypes = allTypes, maxDepth = Infinity }: CategoryPickerOptions,
): CategoryRow[] {
  const rowsOf = (category: Category, depth: number): CategoryRow[] => [
    { ...category, depth },
    ...(depth < maxDepth ? (category.children ?? []).flatMap((child) => rowsOf(child, depth + 1)) : []),
  ];
  const shownRoots = rootTypes.flatMap((type) => tree.find((root) => root.type === type) ?? []);
  return shownRoots.flatMap((root) => rowsOf(root, 0));
}

export const canBeChosen = ({ depth, readOnly, blocked }: CategoryRow, canChooseRoots = false): boolean =>
  depth === 0 ? canChooseRoots : readOnly !== true && blocked !== 'yes';
