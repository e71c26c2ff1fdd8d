import { ignoreWhileBusy } from '@/core/tapGuards';

/** The search over all of the company's records. */
export const openSearch = ignoreWhileBusy(async () => {
  // The modal's own code isn't part of the start, either.
  const { openModal } = await import('@/components/openModal');
  await openModal(() => import('./ModalSearchGeneral.vue'), {}, { focusField: true });
});
