import { markRaw } from 'vue';
import { type FailureRules, tryLoad } from '@/core/failures';
import { withLoading } from '@/core/loading';
import { type FormContext, type Path, setAt, valueAt } from './checks';
import { isSameRecord } from './fields';

export type ListLoaders<Lists> = { [Name in keyof Lists]?: () => Promise<Lists[Name]> };

/** Loads all lists at the same time. A list that failed to load is `undefined`, and its error has been handled. */
export async function loadLists<Lists extends object>(
  loaders: ListLoaders<Lists>,
  rules?: FailureRules,
): Promise<Partial<Lists>> {
  const loaded = await Promise.all(
    Object.entries<(() => Promise<unknown>) | undefined>(loaders).map(
      async ([name, load]) => [name, load && (await tryLoad(load(), rules))] as const,
    ),
  );
  return Object.fromEntries(loaded) as Partial<Lists>;
}

/**
 * Defaults that depend on lists, by field path. They apply until the user changes the field. A default can depend on those
 * above it.
 */
export type ListDefaults<C extends FormContext> = Partial<Record<Path<C['record']>, (context: C) => unknown>>;

const entriesOf = <C extends FormContext>(defaults: ListDefaults<C>) =>
  Object.entries(defaults as Record<string, (context: C) => unknown>);

export function applyListDefaults<C extends FormContext>(context: C, defaults: ListDefaults<C>): void {
  for (const [path, getDefault] of entriesOf(defaults)) setAt(context.record, path, getDefault(context));
}

interface ListContext<Lists> extends FormContext {
  lists: Lists;
  countryRules?: { lists?: ListLoaders<Lists> };
}

/**
 * Loads a list again that failed to load, and returns whether it has loaded now. Then sets the defaults that depend on
 * it, but not in fields that the user has changed meanwhile.
 */
export async function retryList<Lists extends object, Name extends keyof Lists, C extends ListContext<Lists>>(
  context: C & ListContext<Lists>,
  name: Name,
  /** Required unless the list belongs to the country's rules. */
  load: ListLoaders<Lists>[Name] = context.countryRules?.lists?.[name],
  defaults: ListDefaults<C> = {},
): Promise<boolean> {
  // The list may have been loaded meanwhile. An empty one may still be loading, so it is loaded here, too.
  if (!load || (context.lists[name] as unknown[] | undefined)?.length) return false;
  const list = await tryLoad(withLoading('loading', load));
  if (!list) return false;
  const oldDefaults = entriesOf(defaults).map(
    ([path, getDefault]) => [path, getDefault, getDefault(context)] as const,
  );
  context.lists = markRaw({ ...context.lists, [name]: list });
  for (const [path, getDefault, oldDefault] of oldDefaults) {
    const newDefault = getDefault(context);
    const isUnchanged = isSameRecord(valueAt(context.record, path), oldDefault);
    if (newDefault !== oldDefault && isUnchanged) setAt(context.record, path, newDefault);
  }
  return true;
}
