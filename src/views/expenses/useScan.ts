/*
 * Turns the photo of a receipt into values on the expense form. The photo is shown and read, the
 * vendor is searched among the contacts, and only when the form is ready are the values written to
 * its record. Alerts then follow one at a time: a failed search, the offer to create a contact,
 * and the first problem in the general data. The visit is remembered at the start, so that a late
 * result doesn't fill the form after the user has left. `filled` links one scan to the next,
 * because it tells values from a scan apart from those the user entered.
 */
import { onScopeDispose, ref, shallowRef } from 'vue';
import { getCompanyCountry } from '@/core/company';
import { confirm, presentToast } from '@/core/dialogs';
import { handleLoadError, handleSaveError } from '@/core/failures';
import { withLoading } from '@/core/loading';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import { takePhoto } from '@/device/camera';
import { firstProblem } from '@/forms/checks';
import { label, type MessageKey, ucfirst } from '@/i18n';
import { type Contact, createContact, searchContacts } from '@/views/contacts/contactsService';
import type { ExpenseContext } from './expense';
import { scanExpenseDocument } from './expensesService';
import { type FilledByScan, readScan, type ScannedReceipt, valuesFromScan } from './scan';
import { generalData } from './sections';

interface ScanOptions {
  /**
   * Awaited after the reading and the search, so a scan can begin before the form is ready.
   */
  waitForForm: () => Promise<ExpenseContext>;
  /**
   * Gets the error message if reading fails, or an empty error and an info text if no contact
   * matches the vendor.
   */
  track?: (error: string, info: string) => void;
}

/**
 * An empty `contacts` means that the search worked and found nobody, which leads to the offer of a
 * new contact. Undefined means that there was no search or that it failed, and then nothing is
 * offered.
 */
interface ContactSearch {
  contacts?: Contact[];
  /** The message to show after a failed search, if any. */
  failure?: string;
}

const contactNotCreated = 'Ha ocurrido un error, el contacto no se ha podido crear';

/** Resolves when the user has closed the alert, because another one may follow. */
const showAndWait = (message: string): Promise<boolean> => confirm({ message, yes: 'OK' });

async function findContacts(name: string): Promise<ContactSearch> {
  let failure: string | undefined;
  const setFailure = (key: MessageKey) => ({ run: () => (failure = label(key)) });
  try {
    return { contacts: await withLoading('loading', () => searchContacts(name)) };
  } catch (error) {
    // The handlers set `failure`, so it is returned only after this has finished. A 403 sets no
    // message, so the scan goes on without a client from the contacts.
    await handleLoadError(error, {
      on401: 'endSession',
      status: { 403: { run: () => undefined } },
      code: { 429: setFailure('tooManyRequest') },
      otherwise: setFailure('anErrorHasOccurredPleaseTryAgain'),
    });
    return { failure };
  }
}

const confirmNewContact = (name: string): Promise<boolean> =>
  confirm({
    header: 'Crear contacto',
    message: `Se detectó el nombre del cliente: ${name} en la imagen del documento escaneado. Pero no se identificó ese nombre en tus contactos de Ledmor, ¿Deseas crearlo y agregarlo automáticamente?`,
    no: label('no'),
    yes: label('yes'),
  });

/**
 * Errors are handled here, so callers get undefined instead of an exception and only have to test
 * for a contact.
 */
async function createContactNamed(name: string): Promise<Contact | undefined> {
  try {
    return await withLoading('loading', () =>
      createContact({
        name,
        type: [],
        address: {},
        accounting: { accountReceivable: null, debtToPay: null },
        statementAttached: 'yes',
        ignoreRepeated: false,
      }),
    );
  } catch (error) {
    await handleSaveError(error, {
      status: {
        400: { run: () => undefined },
        402: () => contactNotCreated,
        403: 'YouDoNotHavePermissionToCreateContact',
      },
      otherwise: () => contactNotCreated,
    });
    return undefined;
  }
}

/** Fills an expense from the photo of a receipt. */
export function useScan({ waitForForm, track }: ScanOptions) {
  /** The URL of the receipt's photo. */
  const photo = ref<string>();
  const scanned = shallowRef<ScannedReceipt>();
  /** The values on the form that come from the latest scan. */
  let filled: FilledByScan = {};

  function showPhoto(file?: File): void {
    // An object URL keeps its file in memory until it is revoked, so the previous one is released
    // before it is replaced.
    if (photo.value) URL.revokeObjectURL(photo.value);
    photo.value = file && URL.createObjectURL(file);
    scanned.value = undefined;
  }

  // Runs without a file when the scope ends, which releases the last photo.
  onScopeDispose(showPhoto);

  async function readReceipt(file: File): Promise<ScannedReceipt | undefined> {
    try {
      const texts = await withLoading('loading', () => scanExpenseDocument(file));
      // `flat` accepts both a single detection and an array of them.
      return readScan([texts].flat(), getCompanyCountry());
    } catch (error) {
      const { message } = error as Error;
      track?.(message, '');
      // "error" means that the service sent no message.
      await showAndWait(message === 'error' ? label('anErrorHasOccurredPleaseTryAgain') : ucfirst(message));
      return undefined;
    }
  }

  function fillForm(context: ExpenseContext, receipt: ScannedReceipt, client?: Contact): void {
    const { record } = context;
    // The old `filled` is needed here to recognize what the previous scan entered, so it is
    // replaced only afterwards.
    const values = valuesFromScan(context, { ...receipt, client }, filled);
    // Undefined values are copied too: if the scan finds no bank account, the one on the form is
    // cleared.
    Object.assign(record, values);
    // `valuesFromScan` compares clients with `===`, so this must be `record.client`, Vue's proxy of `client`.
    filled = { line: receipt.total ? values.lines[0] : undefined, client: client && record.client };
  }

  async function offerNewContact(
    { record }: ExpenseContext,
    name: string,
    visit: ScreenVisit,
  ): Promise<void> {
    track?.('', 'Contact not found');
    const isWanted = await confirmNewContact(name);
    // Checked again after the question, so that no contact is created once the user has left. A
    // refusal, a closed screen and a failed request all leave the form's client as it is.
    const contact = isWanted && visit.isActive && (await createContactNamed(name));
    if (!contact) return;
    record.client = contact;
    // Marks the new contact as coming from this scan. If the next receipt has no known client and
    // the user hasn't chosen another, `valuesFromScan` then clears it.
    filled.client = record.client;
    // Awaited, so that the toast is visible before the next alert opens.
    await presentToast(label('WeHaveSavedYourContact'));
  }

  // The guard covers the whole process, because overlapping runs would overwrite each other's
  // `photo`, `scanned` and `filled`.
  const fillFromPhoto = ignoreWhileBusy(async (file: File) => {
    const visit = currentVisit();
    showPhoto(file);
    const receipt = await readReceipt(file);
    // After a failed reading the photo stays on the screen, while `scanned` stays undefined.
    if (!receipt || !visit.isActive) return;
    scanned.value = receipt;
    const { vendorName } = receipt;
    // Without a vendor name there is no search, so `contacts` is undefined and no new contact is
    // offered below.
    const { contacts, failure }: ContactSearch = vendorName ? await findContacts(vendorName) : {};
    const context = await waitForForm();
    if (!visit.isActive) return;

    // The first contact is used, even if its name differs.
    fillForm(context, receipt, contacts?.[0]);
    if (failure) await showAndWait(failure);
    if (contacts?.length === 0) await offerNewContact(context, vendorName, visit);
    // Comes last, when the form has its values. Only the date and the bank account are checked
    // here, as a scan can leave both empty.
    const problem = visit.isActive && firstProblem(context, generalData.checks);
    if (problem) await showAndWait(problem.message);
  });

  return {
    photo,
    scanned,
    /** Not guarded against double taps, because `takePhoto` may never resolve if the user closes the camera. */
    async scanReceipt(): Promise<void> {
      // Taken before the camera opens, because the user may leave the screen before a photo
      // arrives.
      const visit = currentVisit();
      const file = await takePhoto('image/*');
      if (file && visit.isActive) await fillFromPhoto(file);
    },
    // Wrapped, so that an event passed by a click handler isn't taken for a file. The values
    // already on the form stay.
    removePhoto: () => showPhoto(),
  };
}
