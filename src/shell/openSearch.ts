import { presentAlert } from '@/core/dialogs';
import { once } from '@/core/once';
import { useTranslations } from '@/i18n';

const { label } = useTranslations();

const load = () => Promise.all([import('@/components/openModal'), import('./ModalSearchGeneral.vue')]);

/** The search over all of the company's records. */
export const openSearch = once(async () => {
  const loaded = await load().catch(() => presentAlert(label('UnableToConnectWithLedmor')));
  if (!loaded) return;
  const [{ openModal }, { default: ModalSearchGeneral }] = loaded;
  await openModal(ModalSearchGeneral, {}, { typing: true });
});
