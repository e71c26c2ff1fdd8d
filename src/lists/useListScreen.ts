import type { Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import type { ScreenPath } from '@/core/paths';
import { storage, type StoredKey } from '@/core/storage';
import { returnTo, useScreen } from '@/core/useScreen';
import { label, type MessageKey } from '@/i18n';
import { router } from '@/shell/router';
import { newRecord } from './pickRecord';
import { type Finder, type ListSearch, useFinder } from './useFinder';
import { type ListOptions, useRecordList } from './useRecordList';

interface ListScreenOptions<Row, Filter extends { number?: string }> extends ListOptions<Row> {
  /** Where a row leads; nowhere when the user may not look at it. */
  detail?: (row: Row) => ScreenPath | false;
  /** Said when a row leads nowhere. */
  noAccessText?: MessageKey;
  /** Where a new record is made, if the user makes them. */
  create?: ScreenPath;
  /** Where the way back leads. A list without one stands in the menu. */
  parentPath?: ScreenPath;
  /** Opened over another screen, which gets the chosen record. */
  asModal?: boolean;
  /** The rows that can be chosen for another record. */
  isSelectable?: (row: Row) => boolean;
  /** Pickers that are opened for one document go on with its last search. */
  searchKey?: Extract<StoredKey, `search${string}`>;
  /** Runs when the list starts over, before it is read. */
  onRestart?: () => void;
  /** Runs each time the list is on show. */
  onView?: () => unknown;
  /** Finds rows by number and by filters. */
  search?: ListSearch<Row, Filter>;
}

/** Stored in place of an emptied search. */
const noSearch = 'null';

/** A list that leads to its records, or hands the chosen one back to the screen that opened it. */
export function useListScreen<Row extends { id?: Id }, Filter extends { number?: string } = object>(
  options: ListScreenOptions<Row, Filter>,
) {
  const {
    detail,
    noAccessText,
    create: form,
    parentPath,
    asModal,
    isSelectable,
    searchKey,
    onRestart,
    onView,
  } = options;
  const { transformRows = (rows) => rows } = options;

  const list = useRecordList<Row>({
    ...options,
    transformRows: (rows) => transformRows(asModal && isSelectable ? rows.filter(isSelectable) : rows),
  });

  const finder: Finder<Row> | undefined = options.search && useFinder(options.search, list, options);

  const { finish } = useScreen({
    asModal,
    onEnter() {
      // Whoever comes back finds their place and their search, but the rows may have been changed or deleted.
      if (finder?.resume()) return;
      if (!list.query.value) onRestart?.();
      if (list.query.value || list.rows.value.length) return list.refresh();
      const last = asModal && searchKey && storage.read(searchKey);
      return list.search(last && last !== noSearch ? last : '');
    },
    onView,
    onFinish: () => returnTo(parentPath!),
  });

  function search(text: string): Promise<void> {
    if (searchKey) storage.write(searchKey, text || noSearch);
    return list.search(text);
  }

  function choose(row: Row): unknown {
    if (asModal) return finish({ ...row });
    const path = detail?.(row);
    if (path) return router.push(path);
    return noAccessText && presentAlert(label(noAccessText));
  }

  const create = (): unknown => (asModal ? finish({ ...newRecord }) : form && router.push(form));

  return { list, finder, asModal, parentPath, search, choose, create, finish };
}

export type ListScreen<Row extends { id?: Id }> = ReturnType<typeof useListScreen<Row>>;
