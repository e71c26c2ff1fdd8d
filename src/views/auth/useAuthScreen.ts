import { onIonViewDidEnter } from '@ionic/vue';
import { useScreen } from '@/core/useScreen';

interface AuthScreenOptions extends Pick<Parameters<typeof useScreen>[0], 'onEnter' | 'confirmLeave'> {
  /** Runs when the page is visible. */
  onView?: () => unknown;
}

/** For the screens before the dashboard: they have no side menu, and report no page view. */
export function useAuthScreen({ onView, ...options }: AuthScreenOptions = {}): void {
  useScreen({ menu: false, onView: false, ...options });
  if (onView) onIonViewDidEnter(() => void onView());
}
