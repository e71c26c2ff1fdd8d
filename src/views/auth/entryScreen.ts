import { onIonViewDidEnter } from '@ionic/vue';
import { type Entry, useScreen } from '@/core/screen';

interface EntryScreenOptions {
  enter?: (entry: Entry) => unknown;
  /** Runs once the page is on show. */
  shown?: () => unknown;
}

/** The screens before the company is at work: no menu beside them, and no page view reported. */
export function useEntryScreen({ enter, shown }: EntryScreenOptions = {}): void {
  useScreen({ menu: false, viewed: false, enter });
  if (shown) onIonViewDidEnter(() => void shown());
}
