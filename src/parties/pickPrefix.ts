/*
 * Opens the phone prefix picker in a modal and returns its promise.
 */
import type { PhonePrefix } from '@/codes/phonePrefixes';
import { openModal } from '@/components/openModal';
import PhonePrefixPicker from './PhonePrefixPicker.vue';

export const pickPrefix = (): Promise<PhonePrefix | undefined> => openModal(PhonePrefixPicker);
