/*
 * Describes how the contact form saves, for a new contact or an existing one: what to send, which
 * texts and events go with it, and what happens on failure. `saveOptions` chooses the set by the
 * id, and the failure rules turn a service error into alerts. A new contact with a repeated
 * identification takes a detour: the user is asked, and the same `send` may run a second time.
 */
import { trackAppContactCreated, trackAppContactUpdated, trackAppNewContactVisited } from '@/core/analytics';
import type { ServiceError } from '@/core/api';
import type { Id } from '@/core/company';
import { confirm, presentAlert } from '@/core/dialogs';
import type { FailureRules } from '@/core/failures';
import { label, type MessageKey, sentence } from '@/i18n';
import type { SentFields } from './contact';
import { createContact, updateContact } from './contactsService';

type Send = (body: SentFields) => Promise<void>;

const repeatedIdentificationCode = 2006;

/** The service's messages, which may be in one of two fields or in both. */
export function reasonsOf({ details }: ServiceError, defaultText: string): string[] {
  const { message, error } = details as { message?: string; error?: { message?: string } };
  // With both texts the result has two reasons, `message` first. With neither it holds the default
  // text, so it isn't empty and callers may read the first entry.
  const reasons = [message, error?.message].filter((text) => text !== undefined);
  return reasons.length ? reasons : [defaultText];
}

/**
 * The text is passed as a function so that its label is looked up when a save fails, not when the
 * rules are built.
 */
const failureRules = (noPermissionText: MessageKey, notSavedText: () => string): FailureRules => ({
  on401: 'keepSession',
  status: { 402: notSavedText, 403: noPermissionText },
  otherwise: { run: (error) => presentAlert(reasonsOf(error, notSavedText())[0]!) },
});

async function confirmDuplicate(
  { details: { message } }: ServiceError,
  body: SentFields,
  send: Send,
): Promise<void> {
  const isConfirmed = await confirm({
    header: label('ExistingIDNumber'),
    message: sentence(message, label('AreYouSureYouWantToCreateAnotherContactWithThisIDNumber')),
    no: label('no'),
    yes: label('yes'),
  });
  // Sends a copy with the extra flag and leaves `body` as it was. If the user declines, nothing is
  // sent.
  if (isConfirmed) await send({ ...body, ignoreRepeated: true });
}

const notCreatedText = () => 'Ha ocurrido un error, el contacto no se ha podido crear';

/** The rules for a rejected new contact: up to two messages, or the question whether to create a duplicate. */
function creationFailures(body: SentFields, send: Send): FailureRules {
  const rules = failureRules('YouDoNotHavePermissionToCreateContact', notCreatedText);
  async function run(error: ServiceError): Promise<void> {
    // `Number` lets the code match as a number or as text. The `return` keeps the question from
    // being followed by the plain alerts below.
    if (Number(error.details.code) === repeatedIdentificationCode) return confirmDuplicate(error, body, send);
    for (const reason of reasonsOf(error, notCreatedText())) await presentAlert(reason);
  }
  // Adds a rule for status 400 and keeps those for 402 and 403. Other failures still show just the
  // first reason.
  return { ...rules, status: { ...rules.status, 400: { run } } };
}

/**
 * An id of 0 counts as an existing contact, since the test is for undefined. `failures` differs
 * between the two: a function of body and `send` for a new contact, finished rules for an edit.
 */
export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        title: 'newContact',
        send: createContact,
        failures: creationFailures,
        onResult: trackAppContactCreated,
        onView: trackAppNewContactVisited,
        successMessage: 'WeHaveSavedYourContact',
        parentPath: '/contacts',
      } as const)
    : ({
        title: 'EditContact',
        // The id is bound here, so `send` needs nothing but the body.
        send: (body: SentFields) => updateContact(id, body),
        failures: failureRules('YouDoNotHavePermissionToEditContacts', () =>
          label('AnErrorHasOcurredContactHasBeenAbleToUpdate'),
        ),
        onResult: trackAppContactUpdated,
        onView: undefined,
        successMessage: 'WeHaveUpdatedContact',
        parentPath: `/contacts-detail/${id}`,
      } as const);
