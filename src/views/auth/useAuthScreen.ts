import { onIonViewDidEnter } from '@ionic/vue';
import { type Visit, useScreen } from '@/core/useScreen';

interface AuthScreenOptions {
  enter?: (visit: Visit) => unknown;
  /** Runs once the page is on show. */
  shown?: () => unknown;
}

/** The screens before the company is at work: no menu beside them, and no page view reported. */
export function useAuthScreen({ enter, shown }: AuthScreenOptions = {}): void {
  useScreen({ menu: false, viewed: false, enter });
  if (shown) onIonViewDidEnter(() => void shown());
}
