import { reactive, shallowRef } from 'vue';
import { trackAddContactsFromPhoneIntegrationUsed } from '@/core/analytics';
import type { ServiceError } from '@/core/api';
import { getCompanyCountry } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { isRateLimited, isUnanswered, reportFailure } from '@/core/failures';
import type { PhoneContact } from '@/device/addressBook';
import { label, t } from '@/i18n';
import { type ContactBody, createContact } from './contactsService';
import { contactCountry } from './countries';
import { reasonsOf } from './saving';

/** What somebody in the address book goes by. */
export const nameOf = ({ name, phones, emails }: PhoneContact): string =>
  name || phones[0] || emails[0] || '';

export const importedBody = (contact: PhoneContact): ContactBody => {
  const [first, second] = contact.phones;
  return {
    name: nameOf(contact),
    mobile: first,
    phonePrimary: first,
    phoneSecondary: second,
    email: contact.emails[0],
  };
};

interface Import {
  total: number;
  settled: number;
  created: number;
  /** Who wasn't created, or may not have been, by the reason. */
  missing: Record<string, string[]>;
}

function reasonOf(error: unknown): string {
  if (isUnanswered(error)) return label('noAnswerCameButItMayHaveArrivedLookBeforeYouDoItAgain');
  if (isRateLimited(error as ServiceError)) return label('tooManyRequest');
  return reasonsOf(error as ServiceError, label('AnErrorHasOcurredTheContactCouldNotBeCreated'))[0]!;
}

/** Makes contacts of those in the phone, all at once. What was sent goes on when nobody follows it any more. */
export function useContactImport() {
  const followed = shallowRef<Import>();

  function tell({ created, missing }: Import): Promise<void> {
    const counted = `${created} ${t('contactsSuccessfully')}`;
    const reasons = Object.entries(missing).map(([reason, names]) => `${names.join(', ')}: ${reason}`);
    return reasons.length ? presentAlert(reasons.join('\n\n'), counted) : presentAlert(counted);
  }

  async function stop(): Promise<void> {
    const stopped = followed.value;
    followed.value = undefined;
    if (stopped) await tell(stopped);
  }

  async function send(
    currentImport: Import,
    contact: PhoneContact,
    countryRules: ReturnType<typeof contactCountry>,
  ): Promise<void> {
    try {
      const { imported } = await countryRules;
      await createContact({ ...imported, ...importedBody(contact) });
      currentImport.created++;
    } catch (error) {
      reportFailure(error);
      (currentImport.missing[reasonOf(error)] ??= []).push(nameOf(contact));
      // The last one is told below.
      if (followed.value === currentImport && currentImport.settled + 1 < currentImport.total) await stop();
    }
    if (++currentImport.settled < currentImport.total) return;
    if (followed.value === currentImport) followed.value = undefined;
    await tell(currentImport);
    trackAddContactsFromPhoneIntegrationUsed();
  }

  function start(contacts: PhoneContact[]): void {
    const currentImport = reactive({ total: contacts.length, settled: 0, created: 0, missing: {} });
    followed.value = currentImport;
    // All wait for the same file, and so they leave in their order.
    const countryRules = contactCountry(getCompanyCountry());
    for (const contact of contacts) void send(currentImport, contact, countryRules);
  }

  return { followed, start, stop };
}
