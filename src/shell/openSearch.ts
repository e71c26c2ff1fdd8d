import { once } from '@/core/once';

/** The search over all of the company's records. */
export const openSearch = once(async () => {
  // Its modal's code isn't part of the start, either.
  const { openModal } = await import('@/components/openModal');
  await openModal(() => import('./ModalSearchGeneral.vue'), {}, { typing: true });
});
