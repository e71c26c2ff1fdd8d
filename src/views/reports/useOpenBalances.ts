import { ref } from 'vue';
import { handleLoadError, reportOnly } from '@/core/failures';
import { storage } from '@/core/storage';
import { pageSize } from '@/lists/useRecordList';
import { router } from '@/shell/router';
import type { PagedList } from '@/views/invoices/invoicesService';
import { type OpenDocument, totalOf } from './openBalances';

const newResult = () => ({
  /** By the position of their first document: 0, 30, 60 ... */
  pages: new Map<number, Promise<OpenDocument[]>>(),
  /** By id, because the service may repeat documents. */
  documents: new Map<string, OpenDocument>(),
  isComplete: false,
});

/**
 * Open documents for a list and for their total. The list shows 30 at a time, but the total needs all of them. So when
 * the list loads its first page, the others follow in the background, and the list gets them as the user scrolls.
 */
export function useOpenBalances(
  fetchPage: (start: number, limit: number) => Promise<PagedList<OpenDocument>>,
) {
  /** `undefined` while documents are loading. */
  const total = ref<number | 'failed'>();
  let current = newResult();

  async function fetchInto(result: typeof current, start: number): Promise<OpenDocument[]> {
    const { metadata, data } = await fetchPage(start, pageSize);
    for (const document of data) result.documents.set(String(document.id), document);
    result.isComplete = data.length < pageSize || start + data.length >= metadata.total;
    return data;
  }

  /** Loads this page and all that follow, unless the user reloads the list, leaves it or signs out. */
  async function loadFrom(firstStart: number, previous: typeof current): Promise<void> {
    const result = current;
    const route = router.currentRoute.value;
    let start = firstStart;
    if (total.value === 'failed') total.value = undefined;
    try {
      do {
        const page = fetchInto(result, start);
        result.pages.set(start, page);
        const { length } = await page;
        if (result !== current) return;
        total.value = result.isComplete ? totalOf([...result.documents.values()]) : undefined;
        start += length;
      } while (!result.isComplete && route === router.currentRoute.value && storage.has('ledmor_authHeader'));
    } catch (error) {
      result.pages.delete(start);
      if (result === current) {
        // After a 429, the list still shows the previous rows. They keep their total and further pages.
        if (start === 0) current = previous;
        total.value ??= 'failed';
      }
      // The list itself handles the failure of the page that it has asked for.
      if (start !== firstStart) await handleLoadError(error, { ...reportOnly, on401: 'endSession' });
    }
  }

  /** Returns a page for the list. The first page starts a new result. */
  function loadPage(start: number): Promise<OpenDocument[]> {
    const previous = current;
    if (start === 0) current = newResult();
    const { pages, isComplete } = current;
    if (!pages.has(start)) {
      // The list asks for another page after a full one, even if that was the last.
      if (isComplete) return Promise.resolve([]);
      void loadFrom(start, previous);
    }
    return pages.get(start)!;
  }

  return { loadPage, total };
}

export type OpenBalances = ReturnType<typeof useOpenBalances>;
