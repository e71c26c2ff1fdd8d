/*
 * Runs the contact form from loading to leaving, for both new and stored contacts. The presence of
 * an `id` picks the `Mode`, which holds the texts, the request and the analytics event that differ
 * between the two. `send` makes the request and either reports the failure and keeps the form
 * open, or finishes the screen with the saved contact. Refusals of a new contact get their own
 * path, since the user may insist on a repeated tax number.
 */
import { shallowRef } from 'vue';
import {
  trackAppContactCreated,
  trackAppContactImported,
  trackAppContactUpdated,
  trackAppNewContactVisited,
} from '@/core/analytics';
import type { ServiceError } from '@/core/api';
import { confirm, presentAlert, presentToast, withLoading } from '@/core/dialogs';
import { type FailureRules, handleSaveError } from '@/core/failures';
import { once } from '@/core/once';
import { useRecord } from '@/core/useRecord';
import { goBack, goUp, useScreen } from '@/core/useScreen';
import { pickPhoneContact } from '@/device/addressBook';
import { firstProblem, type Problem, useLeaveQuestion } from '@/forms/checks';
import { type MessageKey, sentence, useTranslations } from '@/i18n';
import { pickSeller } from '@/views/sellers/pickers';
import { bodyOf, type ContactContext, fillFromPhone, type SentFields } from './contact';
import { checksOf } from './contactFields';
import { type Contact, createContact, updateContact } from './contactsService';
import { openContact } from './openContact';

const { label } = useTranslations();

/**
 * What differs between creating and editing, so that the code below needs few conditions on `id`.
 */
interface Mode {
  title: MessageKey;
  send: (body: SentFields) => Promise<Contact>;
  saved: MessageKey;
  /**
   * Gets an empty string after a success and the error after a failure.
   */
  event: (error: unknown) => void;
  forbidden: MessageKey;
  /** Said when the service gives no reason. */
  failed: () => string;
}

const create: Mode = {
  title: 'newContact',
  send: createContact,
  saved: 'WeHaveSavedYourContact',
  event: trackAppContactCreated,
  forbidden: 'YouDoNotHavePermissionToCreateContact',
  failed: () => 'Ha ocurrido un error, el contacto no se ha podido crear',
};

const edit: Mode = {
  title: 'EditContact',
  send: (body) => updateContact(body as Parameters<typeof updateContact>[0]),
  saved: 'WeHaveUpdatedContact',
  event: trackAppContactUpdated,
  forbidden: 'YouDoNotHavePermissionToEditContacts',
  // Looked up when a failure is reported, not when the module loads.
  failed: () => label('AnErrorHasOcurredContactHasBeenAbleToUpdate'),
};

const repeatedIdentification = 2006;

/** The form of a new contact, or of the one with this id. */
export function useContactForm({ id, asModal }: { id?: string; asModal?: boolean }) {
  const mode = id ? edit : create;
  const problem = shallowRef<Problem>();
  // Where the screen leads back to: a stored contact's details, or the list for a new one.
  const home = id ? `/contacts-detail/${id}` : '/contacts';

  const {
    record: context,
    state,
    load,
  } = useRecord(() => openContact(id), {
    open() {
      problem.value = undefined;
      // `question` is declared further down, so this callback must not run before the setup below
      // has finished. Loading starts only when the screen is entered.
      question.settled();
    },
  });
  const { finish } = useScreen({
    asModal,
    enter: load,
    viewed: id ? undefined : trackAppNewContactVisited,
    out: () => goBack(home),
  });
  const question = useLeaveQuestion(
    () => context.value?.record,
    () => (id ? goBack(home) : goUp(home)),
  );

  /** The service puts its reason into one place or the other, or into both. */
  function reasonsOf({ body }: ServiceError): string[] {
    // With the body `{ message: 'A', error: { message: 'B' } }` the result is `['A', 'B']`. With
    // neither reason it is the mode's own text, so the list is never empty and its first entry can
    // be used without a check.
    const { message, error } = body as { message?: string; error?: { message?: string } };
    const reasons = [message, error?.message].filter((text) => text !== undefined);
    return reasons.length ? reasons : [mode.failed()];
  }

  async function askRepeated({ body: { message = '' } }: ServiceError, body: SentFields): Promise<void> {
    const insists = await confirm({
      header: label('ExistingIDNumber'),
      message: sentence(message, label('AreYouSureYouWantToCreateAnotherContactWithThisIDNumber')),
      no: label('no'),
      yes: label('yes'),
    });
    // Goes through `send` again, so a further failure is handled like the first. The flag is added
    // to a copy of the body. If the user declines, the form stays as it is.
    if (insists) await send({ ...body, ignoreRepeated: true });
  }

  /** A refused new contact may bring two reasons. */
  async function tellRefusal(error: ServiceError, body: SentFields): Promise<void> {
    // Converted first, so the code matches whether it arrives as a number or as text.
    if (Number(error.body.code) === repeatedIdentification) return askRepeated(error, body);
    // Waits for each alert, so that two reasons appear one after the other.
    for (const reason of reasonsOf(error)) await presentAlert(reason);
  }

  async function send(body: SentFields): Promise<void> {
    const status: FailureRules['status'] = { 402: mode.failed, 403: mode.forbidden };
    // Only for new contacts, because the question about a repeated number speaks of creating
    // another contact. Added here since it needs the body for a second attempt.
    if (!id) status[400] = { run: (error) => tellRefusal(error, body) };
    let saved: Contact;
    try {
      saved = await withLoading('saving', () => mode.send(body));
    } catch (error) {
      // Returning here skips the success event, the closing of the screen and the message, so the
      // input isn't lost.
      return handleSaveError(error, {
        event: mode.event,
        session: 'stay',
        status,
        otherwise: { run: (error) => presentAlert(reasonsOf(error)[0]!) },
      });
    }
    mode.event('');
    // The screen is finished first, so the message shows on the one that the user returns to.
    await finish(saved);
    await presentToast(label(mode.saved));
  }

  const save = once(async () => {
    // There is nothing to save until the contact has loaded.
    if (!context.value) return;
    problem.value = firstProblem(context.value, checksOf(context.value.country));
    if (problem.value) await presentAlert(problem.value.text);
    else await send(bodyOf(context.value));
  });

  /** Closing the picker means that nobody sells to this contact. */
  const chooseSeller = once(async ({ record }: ContactContext) => {
    record.seller = await pickSeller();
  });

  const addFromPhone = once(async (context: ContactContext) => {
    try {
      const found = await pickPhoneContact();
      // The user picked nobody. The draft stays unchanged and no import is counted.
      if (!found) return;
      fillFromPhone(context, found);
      trackAppContactImported('');
    } catch (error) {
      trackAppContactImported(error);
      await presentAlert('Ha ocurrido un error, el contacto se ha podido cargar');
    }
  });

  return {
    title: mode.title,
    context,
    problem,
    state,
    load,
    save,
    // A modal form closes at once and without a result, while the full screen asks first.
    leave: () => (asModal ? finish() : question.ask()),
    chooseSeller,
    addFromPhone: id ? undefined : addFromPhone,
  };
}

export type ContactForm = ReturnType<typeof useContactForm>;
