import { openModal } from '@/components/openModal';
import type { Id } from '@/core/company';
import { isEmpty, valueAt } from '@/forms/checks';
import { label } from '@/i18n';
import { pickRecord } from '@/lists/pickRecord';
import type { Contact } from './contactsService';

/** `receiver` asks for whoever gets transported goods. */
export const pickContact = (props?: { receiver?: boolean }): Promise<Contact | undefined> =>
  pickRecord(
    {
      list: () => import('./ContactsPage.vue'),
      create: () => import('./ContactFormPage.vue'),
    },
    props,
  );

/** What a Mexican client has to tell before it can get an electronic invoice of version 4.0. */
export const neededForCfdi = ({ thirdType }: Pick<Contact, 'thirdType'>) => [
  ...(['thirdType', 'identification', 'name', 'regime', 'address.zipCode', 'address.country'] as const),
  ...(thirdType === 'NATIONAL' ? [] : (['fiscalId'] as const)),
];

/** What of that is still to tell. */
export const missingForCfdi = (contact: Contact) =>
  neededForCfdi(contact).filter((path) => isEmpty(valueAt(contact, path)));

/** Lets the user fill that in. Gives the saved contact, or nothing when they leave without. */
export const completeContact = (id: Id): Promise<Contact | undefined> =>
  openModal(() => import('./CfdiDataSheet.vue'), { id }, { name: label('EditContact') });
