import { markRaw } from 'vue';
import { withLoading } from '@/core/loading';
import { type FailureRules, tryLoad } from '@/core/failures';
import { type FormContext, type Path, setAt, valueAt } from './checks';
import { isSameRecord } from './fields';

/** The lists that a form offers, and what they decide. */

export type ListCalls<Lists> = { [Name in keyof Lists]?: () => Promise<Lists[Name]> };

/** Reads what a form offers, all at once. A list that couldn't be read is missing, and that has been dealt with. */
export async function loadLists<Lists extends object>(
  calls: ListCalls<Lists>,
  rules?: FailureRules,
): Promise<Partial<Lists>> {
  const named = Object.entries<(() => Promise<unknown>) | undefined>(calls);
  const loaded = await Promise.all(
    named.map(async ([name, call]) => [name, call && (await tryLoad(call(), rules))] as const),
  );
  return Object.fromEntries(loaded) as Partial<Lists>;
}

/** What lists decide about a record until somebody says otherwise, by path. A rule may look at those above it. */
export type ListDefaults<C extends FormContext> = Partial<Record<Path<C['record']>, (context: C) => unknown>>;

const rowsOf = <C extends FormContext>(rules: ListDefaults<C>) =>
  Object.entries(rules as Record<string, (context: C) => unknown>);

/** Fills in what lists decide while a form opens. */
export function applyListDefaults<C extends FormContext>(context: C, rules: ListDefaults<C>): void {
  for (const [path, rule] of rowsOf(rules)) setAt(context.record, path, rule(context));
}

interface ListContext<Lists> extends FormContext {
  lists: Lists;
  countryRules?: { lists?: ListCalls<Lists> };
}

/**
 * Asks once more for a list that didn't come. Tells whether it has come now. The record gets what it would have had
 * if the list had come at once, and what was typed or chosen meanwhile stays.
 */
export async function retryList<Lists extends object, Name extends keyof Lists, C extends ListContext<Lists>>(
  context: C & ListContext<Lists>,
  name: Name,
  /** For a list that isn't the country's own. */
  call: ListCalls<Lists>[Name] = context.countryRules?.lists?.[name],
  rules: ListDefaults<C> = {},
): Promise<boolean> {
  // An empty one may only not have come yet: it is read, too.
  if (!call || (context.lists[name] as unknown[] | undefined)?.length) return false;
  const rows = await tryLoad(withLoading('loading', call));
  if (!rows) return false;
  const before = rowsOf(rules).map(([path, rule]) => [path, rule, rule(context)] as const);
  context.lists = markRaw({ ...context.lists, [name]: rows });
  for (const [path, rule, old] of before) {
    const value = rule(context);
    if (value !== old && isSameRecord(valueAt(context.record, path), old)) setAt(context.record, path, value);
  }
  return true;
}
