import { once } from '@/core/once';

/** The search over all of the company's records. */
export const openSearch = once(async () => {
  // The modal's own code isn't part of the start, either.
  const { openModal } = await import('@/components/openModal');
  await openModal(() => import('./ModalSearchGeneral.vue'), {}, { typing: true });
});
