import { openModal } from '@/components/openModal';
import type { Id } from '@/core/company';
import { isEmpty, valueAt } from '@/forms/checks';
import { label } from '@/i18n';
import { pickRecord } from '@/lists/pickRecord';
import type { Contact } from './contactsService';

/** `receiver`: the user chooses who receives transported goods. */
export const pickContact = (props?: { receiver?: boolean }): Promise<Contact | undefined> =>
  pickRecord(
    {
      list: () => import('./ContactsPage.vue'),
      create: () => import('./ContactFormPage.vue'),
    },
    props,
  );

/** The fields that a Mexican client needs for an electronic invoice (CFDI) of version 4.0. */
export const neededForCfdi = ({ thirdType }: Pick<Contact, 'thirdType'>) => [
  ...(['thirdType', 'identification', 'name', 'regime', 'address.zipCode', 'address.country'] as const),
  ...(thirdType === 'NATIONAL' ? [] : (['fiscalId'] as const)),
];

export const missingForCfdi = (contact: Contact) =>
  neededForCfdi(contact).filter((path) => isEmpty(valueAt(contact, path)));

/** Asks for the fields that a CFDI needs. Returns `undefined` if the user closes the sheet. */
export const completeContact = (id: Id): Promise<Contact | undefined> =>
  openModal(() => import('./CfdiDataSheet.vue'), { id }, { name: label('EditContact') });
