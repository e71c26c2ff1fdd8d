import type { Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import type { ScreenPath } from '@/core/paths';
import { storage, type StoredKey } from '@/core/storage';
import { returnTo, useScreen } from '@/core/useScreen';
import { label, type MessageKey } from '@/i18n';
import { router } from '@/shell/router';
import { createRequested } from './pickRecord';
import { type Finder, type ListSearch, useFinder } from './useFinder';
import { type ListOptions, useRecordList } from './useRecordList';

interface ListScreenOptions<Row, Filter extends { number?: string }> extends ListOptions<Row> {
  /** The path of a row's record, or false if the user may not open it. */
  detailPath?: (row: Row) => ScreenPath | false;
  noDetailAccessText?: MessageKey;
  createPath?: ScreenPath;
  /** The page that "back" opens. Lists in the menu have none. */
  parentPath?: ScreenPath;
  /** Opened over another screen, which gets the chosen record. */
  asModal?: boolean;
  /** Filters the rows of a picker. */
  isSelectable?: (row: Row) => boolean;
  /** Stores the last search, so that the next picker of the same document begins with it. */
  searchStorageKey?: Extract<StoredKey, `search${string}`>;
  /** Runs each time the screen opens, unless it shows search results. */
  onListOpen?: () => void;
  /** Runs each time the page opens, even with search results. */
  onView?: () => unknown;
  /** A search by number or filters, in place of `searchByText`. */
  finder?: ListSearch<Row, Filter>;
}

/** Stored if the user has cleared the search. */
const noSearch = 'null';

/** A list as a page that opens its records, or as a picker that returns the chosen one. */
export function useListScreen<Row extends { id?: Id }, Filter extends { number?: string } = object>(
  options: ListScreenOptions<Row, Filter>,
) {
  const {
    detailPath,
    noDetailAccessText,
    createPath,
    parentPath,
    asModal,
    isSelectable,
    searchStorageKey,
    onListOpen,
    onView,
  } = options;
  const { transformRows = (rows) => rows } = options;

  const list = useRecordList<Row>({
    ...options,
    transformRows: (rows) => transformRows(asModal && isSelectable ? rows.filter(isSelectable) : rows),
  });

  const finder: Finder<Row> | undefined = options.finder && useFinder(options.finder, list, options);

  const { finish } = useScreen({
    asModal,
    onEnter() {
      // A user who comes back finds the same place and search, but rows may have been changed or deleted.
      if (finder?.resume()) return;
      if (!list.query.value) onListOpen?.();
      if (list.query.value || list.rows.value.length) return list.refresh();
      const lastSearch = asModal && searchStorageKey && storage.read(searchStorageKey);
      return list.search(lastSearch && lastSearch !== noSearch ? lastSearch : '');
    },
    onView,
    leavePage: () => returnTo(parentPath!),
  });

  function search(text: string): Promise<void> {
    if (searchStorageKey) storage.write(searchStorageKey, text || noSearch);
    return list.search(text);
  }

  function choose(row: Row): unknown {
    if (asModal) return finish({ ...row });
    const path = detailPath?.(row);
    if (path) return router.push(path);
    return noDetailAccessText && presentAlert(label(noDetailAccessText));
  }

  const create = (): unknown =>
    asModal ? finish({ ...createRequested }) : createPath && router.push(createPath);

  return { list, finder, asModal, parentPath, search, choose, create, finish };
}

export type ListScreen<Row extends { id?: Id }> = ReturnType<typeof useListScreen<Row>>;
