import { onIonViewDidEnter } from '@ionic/vue';
import { useScreen } from '@/core/useScreen';

interface AuthScreenOptions extends Pick<Parameters<typeof useScreen>[0], 'onEnter' | 'confirmLeave'> {
  /** Runs once the page is on show. */
  shown?: () => unknown;
}

/** The screens before the company is at work: no menu beside them, and no page view reported. */
export function useAuthScreen({ shown, ...options }: AuthScreenOptions = {}): void {
  useScreen({ menu: false, onView: false, ...options });
  if (shown) onIonViewDidEnter(() => void shown());
}
