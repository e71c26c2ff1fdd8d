import type { Category, CategoryType } from '@/services/categories';

/** A category by its place in the tree: 0 for a root. */
export type PlacedCategory = Category & { depth: number };

export interface CategoryChoice {
  /** The classes shown, in this order. */
  roots?: readonly CategoryType[];
  /** How many levels are shown below the roots. */
  levels?: number;
  /** Whether a root can be chosen, too. */
  rootsToo?: boolean;
}

const allClasses: CategoryType[] = ['expense', 'cost', 'income', 'liability', 'equity', 'asset', 'other'];

/** The tree as rows, each category before those below it. */
export function categoryRows(
  tree: readonly Category[],
  { roots = allClasses, levels = Infinity }: CategoryChoice,
): PlacedCategory[] {
  const placed = (category: Category, depth: number): PlacedCategory[] => [
    { ...category, depth },
    ...(depth < levels ? (category.children ?? []).flatMap((child) => placed(child, depth + 1)) : []),
  ];
  const first = roots.flatMap((type) => tree.find((root) => root.type === type) ?? []);
  return first.flatMap((root) => placed(root, 0));
}

export const canBeChosen = ({ depth, readOnly, blocked }: PlacedCategory, rootsToo = false): boolean =>
  depth === 0 ? rootsToo : readOnly !== true && blocked !== 'yes';
