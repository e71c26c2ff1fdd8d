/*
 * Shows the phone prefix picker as a modal and returns openModal's promise.
 */
import type { PhonePrefix } from '@/codes/phonePrefixes';
import { openModal } from '@/components/openModal';
import PhonePrefixPicker from './PhonePrefixPicker.vue';

export const pickPhonePrefix = (): Promise<PhonePrefix | undefined> => openModal(PhonePrefixPicker);
