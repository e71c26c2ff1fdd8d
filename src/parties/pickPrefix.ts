import type { PhonePrefix } from '@/codes/phonePrefixes';
import { openModal } from '@/components/openModal';
import ModalPrefix from './ModalPrefix.vue';

export const pickPrefix = (): Promise<PhonePrefix | undefined> => openModal(ModalPrefix);
