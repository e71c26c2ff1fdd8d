import type { PhonePrefix } from '@/catalogs/phonePrefixes';
import ModalPrefix from './ModalPrefix.vue';
import { openPicker } from './pickRow';

export const pickPrefix = (): Promise<PhonePrefix | undefined> => openPicker(ModalPrefix);
