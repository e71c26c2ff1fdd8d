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
