/*
 * Opens `ModalPrefix` and resolves with the prefix it is dismissed with, if any.
 */
import type { PhonePrefix } from '@/catalogs/phonePrefixes';
import ModalPrefix from './ModalPrefix.vue';
import { openModal } from './openModal';

export const pickPrefix = (): Promise<PhonePrefix | undefined> => openModal(ModalPrefix);
