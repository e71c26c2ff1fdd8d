import { reactive, shallowRef } from 'vue';
import { trackAddContactsFromPhoneIntegrationUsed } from '@/core/analytics';
import type { ServiceError } from '@/core/api';
import { getCompanyCountry } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { isOutcomeUnknown, isRateLimited, reportFailure } from '@/core/failures';
import type { PhoneContact } from '@/device/addressBook';
import { label, t } from '@/i18n';
import { type ContactBody, createContact } from './contactsService';
import { loadContactRules } from './countries';
import { reasonsOf } from './saving';

export const nameOf = ({ name, phones, emails }: PhoneContact): string =>
  name || phones[0] || emails[0] || '';

export const importedBody = (contact: PhoneContact): ContactBody => {
  const [first, second] = contact.phones;
  // It isn't known whether the first number is a mobile number, so it fills both fields.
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
  /** The names of contacts that weren't created, or may not have been, by reason. */
  failed: Record<string, string[]>;
}

function reasonOf(error: unknown): string {
  if (isOutcomeUnknown(error)) return label('noAnswerCameButItMayHaveArrivedLookBeforeYouDoItAgain');
  if (isRateLimited(error as ServiceError)) return label('tooManyRequest');
  return reasonsOf(error as ServiceError, label('AnErrorHasOcurredTheContactCouldNotBeCreated'))[0]!;
}

/** Imports contacts from the phone, all at once. The import continues if the user cancels or leaves. */
export function useContactImport() {
  const shownImport = shallowRef<Import>();

  function showResult({ created, failed }: Import): Promise<void> {
    const createdText = `${created} ${t('contactsSuccessfully')}`;
    const reasons = Object.entries(failed).map(([reason, names]) => `${names.join(', ')}: ${reason}`);
    return reasons.length ? presentAlert(reasons.join('\n\n'), createdText) : presentAlert(createdText);
  }

  /** Hides the progress, and shows the result so far. */
  async function hideProgress(): Promise<void> {
    const runningImport = shownImport.value;
    shownImport.value = undefined;
    if (runningImport) await showResult(runningImport);
  }

  async function send(
    currentImport: Import,
    contact: PhoneContact,
    loadingRules: ReturnType<typeof loadContactRules>,
  ): Promise<void> {
    try {
      const { phoneImportDefaults } = await loadingRules;
      await createContact({ ...phoneImportDefaults, ...importedBody(contact) });
      currentImport.created++;
    } catch (error) {
      reportFailure(error);
      (currentImport.failed[reasonOf(error)] ??= []).push(nameOf(contact));
      // If the last contact fails, the final result below shows it.
      if (shownImport.value === currentImport && currentImport.settled + 1 < currentImport.total)
        await hideProgress();
    }
    if (++currentImport.settled < currentImport.total) return;
    if (shownImport.value === currentImport) shownImport.value = undefined;
    await showResult(currentImport);
    trackAddContactsFromPhoneIntegrationUsed();
  }

  function start(contacts: PhoneContact[]): void {
    const currentImport = reactive({ total: contacts.length, settled: 0, created: 0, failed: {} });
    shownImport.value = currentImport;
    // One promise for all contacts, so that the requests are sent in order.
    const loadingRules = loadContactRules(getCompanyCountry());
    for (const contact of contacts) void send(currentImport, contact, loadingRules);
  }

  return { shownImport, start, hideProgress };
}
