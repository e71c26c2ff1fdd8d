import { ref } from 'vue';
import { handleLoadError, reportOnly } from '@/core/failures';
import { storage } from '@/core/storage';
import { pageSize } from '@/lists/useRecordList';
import { router } from '@/shell/router';
import type { PagedList } from '@/views/invoices/invoicesService';
import { type OpenDocument, totalOf } from './openBalances';

const newReading = () => ({
  /** By their start. */
  pages: new Map<number, Promise<OpenDocument[]>>(),
  /** By their id. */
  documents: new Map<string, OpenDocument>(),
  isWhole: false,
});

/**
 * Reads open documents for a list and for their total. Asking for the first page starts over; the others follow by
 * themselves, and the list gets them when it comes to them.
 */
export function useOpenBalances(read: (start: number, limit: number) => Promise<PagedList<OpenDocument>>) {
  /** Nothing while documents are still coming. */
  const total = ref<number | 'failed'>();
  let newest = newReading();

  async function ask(start: number, before: typeof newest): Promise<OpenDocument[]> {
    const reading = newest;
    const route = router.currentRoute.value;
    if (total.value === 'failed') total.value = undefined;
    try {
      const { metadata, data } = await read(start, pageSize);
      for (const document of data) reading.documents.set(String(document.id), document);
      const next = start + data.length;
      reading.isWhole = data.length < pageSize || next >= metadata.total;
      if (reading !== newest) return data;
      total.value = reading.isWhole ? totalOf([...reading.documents.values()]) : undefined;
      // Whoever has left or signed out needs no more of them.
      const isHere = route === router.currentRoute.value && storage.has('ledmor_authHeader');
      if (!reading.isWhole && isHere)
        page(next).catch((error) => handleLoadError(error, { ...reportOnly, session: 'end' }));
      return data;
    } catch (error) {
      reading.pages.delete(start);
      if (reading === newest) {
        // The rows that stand there still may stay, with their total and the pages that follow them.
        newest = before;
        total.value ??= 'failed';
      }
      throw error;
    }
  }

  function page(start: number): Promise<OpenDocument[]> {
    const before = newest;
    if (!start) newest = newReading();
    const asked = newest.pages.get(start);
    if (asked) return asked;
    // The list can't know that the last page was a full one.
    if (newest.isWhole) return Promise.resolve([]);
    const answer = ask(start, before);
    newest.pages.set(start, answer);
    return answer;
  }

  return { page, total };
}

export type OpenBalances = ReturnType<typeof useOpenBalances>;
