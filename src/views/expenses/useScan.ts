import { onScopeDispose, ref, shallowRef } from 'vue';
import { getCompanyCountry } from '@/core/company';
import { confirm, presentToast } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { handleLoadError, handleSaveError } from '@/core/failures';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { currentVisit } from '@/core/visit';
import { takePhoto } from '@/device/camera';
import { firstProblem } from '@/forms/checks';
import { label, type MessageKey, ucfirst } from '@/i18n';
import { type Contact, createContact, searchContacts } from '@/views/contacts/contactsService';
import type { ExpenseContext } from './expense';
import { scanExpenseDocument } from './expensesService';
import { type FromReceipt, readScan, type Scanned, withScan } from './scan';
import { generalData } from './sections';

interface ScanOptions {
  /** The form that is filled, once it is there. */
  ready: () => Promise<ExpenseContext>;
  /** Reports on new expenses: what went wrong, or what is worth knowing. */
  report?: (error: string, info: string) => void;
}

const uncreated = 'Ha ocurrido un error, el contacto no se ha podido crear';

/** Says something, and waits until it was read: another alert may follow. */
const tell = (message: string): Promise<boolean> => confirm({ message, yes: 'OK' });

/** The first that is found, whatever its name; nothing where the search failed, and then perhaps what to say of it. */
async function findContact(name: string): Promise<{ found?: Contact[]; failure?: string }> {
  let failure: string | undefined;
  const fail = (key: MessageKey) => ({ run: () => (failure = label(key)) });
  try {
    return { found: await withLoading('loading', () => searchContacts(name)) };
  } catch (error) {
    await handleLoadError(error, {
      session: 'end',
      status: { 403: { run: () => undefined } },
      code: { 429: fail('tooManyRequest') },
      otherwise: fail('anErrorHasOccurredPleaseTryAgain'),
    });
    return { failure };
  }
}

const wantsContact = (name: string): Promise<boolean> =>
  confirm({
    header: 'Crear contacto',
    message: `Se detectó el nombre del cliente: ${name} en la imagen del documento escaneado. Pero no se identificó ese nombre en tus contactos de Ledmor, ¿Deseas crearlo y agegarlo automáticamente?`,
    no: label('no'),
    yes: label('yes'),
  });

async function makeContact(name: string): Promise<Contact | undefined> {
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
        402: () => uncreated,
        403: 'YouDoNotHavePermissionToCreateContact',
      },
      otherwise: () => uncreated,
    });
    return undefined;
  }
}

/** Fills an expense from the photo of a receipt. */
export function useScan({ ready, report }: ScanOptions) {
  /** Where the receipt's photo can be seen. */
  const photo = ref<string>();
  const found = shallowRef<Scanned>();
  /** What the receipt before has put into the form. */
  let former: FromReceipt | undefined;

  function show(file?: File): void {
    if (photo.value) URL.revokeObjectURL(photo.value);
    photo.value = file && URL.createObjectURL(file);
    found.value = undefined;
  }

  onScopeDispose(show);

  async function read(file: File): Promise<Scanned | undefined> {
    try {
      const texts = await withLoading('loading', () => scanExpenseDocument(file));
      return readScan([texts].flat(), getCompanyCountry());
    } catch (error) {
      const { message } = error as Error;
      report?.(message, '');
      await tell(message === 'error' ? label('anErrorHasOccurredPleaseTryAgain') : ucfirst(message));
      return undefined;
    }
  }

  const use = ignoreWhileBusy(async (file: File) => {
    const visit = currentVisit();
    show(file);
    const scanned = await read(file);
    if (!scanned || !visit.isActive) return;
    found.value = scanned;
    const { name } = scanned;
    const search = name ? await findContact(name) : {};
    const context = await ready();
    if (!visit.isActive) return;

    const { record } = context;
    const [client] = search.found ?? [];
    const filled = withScan(context, { ...scanned, client }, former);
    Object.assign(record, filled);
    former = { line: scanned.total ? filled.lines[0] : undefined, client: client && record.client };
    if (search.failure) await tell(search.failure);
    if (search.found?.length === 0) {
      report?.('', 'Contact not found');
      const isWanted = await wantsContact(name);
      const contact = isWanted && visit.isActive && (await makeContact(name));
      if (contact) {
        record.client = contact;
        former.client = record.client;
        // The toast can be read before the next alert comes.
        await presentToast(label('WeHaveSavedYourContact'));
      }
    }
    const problem = visit.isActive && firstProblem(context, generalData.checks);
    if (problem) await tell(problem.message);
  });

  return {
    photo,
    found,
    /** Nothing waits for the camera: one that is closed may never answer. */
    async scan(): Promise<void> {
      const visit = currentVisit();
      const file = await takePhoto('image/*');
      if (file && visit.isActive) await use(file);
    },
    /** For another visit. */
    forget: () => show(),
  };
}
