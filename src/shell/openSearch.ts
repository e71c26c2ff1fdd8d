import { ignoreWhileBusy } from '@/core/tapGuards';

export const openSearch = ignoreWhileBusy(async () => {
  // Loaded on demand, so that the app starts faster.
  const { openModal } = await import('@/components/openModal');
  await openModal(() => import('./ModalSearchGeneral.vue'), {}, { focusField: true });
});
