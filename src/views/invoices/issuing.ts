import { getDictionary } from '@/core/company';
import { presentAlert, presentToast } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { type FailureRules, handleLoadError, handleSaveError } from '@/core/failures';
import type { StoredLine } from '@/documents/stored';
import { label, sentence, t, ucfirst } from '@/i18n';
import { getItemById, type Item } from '@/views/items/itemsService';
import { type Invoice, openAndStampInvoice, openInvoiceWithoutStamp, stampInvoice } from './invoicesService';

/** Whether a line takes more than there is of something that can't be oversold. Other lines don't count. */
export function isShort(
  { quantity }: Pick<StoredLine, 'quantity'>,
  { inventory }: Pick<Item, 'inventory'>,
): boolean {
  if (inventory?.availableQuantity === undefined || inventory.negativeSale) return false;
  const available = Number(inventory.availableQuantity);
  return available <= 0 || Number(quantity) > available;
}

/** Reads each item once. */
async function hasShortLine({ items: lines = [] }: Invoice): Promise<boolean> {
  const ids = [...new Set(lines.map(({ id }) => String(id)))];
  const items = await Promise.all(ids.map(getItemById));
  return lines.some((line) => isShort(line, items[ids.indexOf(String(line.id))]!));
}

const notAllowed = 901;

const openingFailures: FailureRules = {
  code: { [notAllowed]: 'thisActionIsNotAllowedForTheCurrentUser' },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
};

const stampFailures: FailureRules = {
  otherwise: {
    run({ body: { error } }) {
      const isRefused = Number(error?.code) === notAllowed;
      const text = isRefused ? label('thisActionIsNotAllowedForTheCurrentUser') : ucfirst(error?.message);
      return presentAlert(text || label('anErrorHasOccurredPleaseTryAgain'));
    },
  },
};

/** Reads the invoice again. */
type Reload = () => Promise<void>;

async function send(
  call: () => Promise<unknown>,
  said: string,
  failures: FailureRules,
  reload: Reload,
): Promise<void> {
  try {
    await withLoading('loading', call);
  } catch (error) {
    // It may have been opened all the same, only not issued; or somebody else was faster.
    await withLoading('loading', reload);
    const savedDespiteError = { key: 'invoice', open: () => undefined };
    return handleSaveError(error, { session: 'stay', serverText: false, savedDespiteError, ...failures });
  }
  await presentToast(said);
  await reload();
}

const wasOpened = (): string => {
  const { theInvoice, invoice } = getDictionary();
  return sentence(theInvoice, invoice, t('wasOpenedSuccessfully'));
};

/** Makes an invoice of a draft, unless the stock doesn't allow it. */
export async function open(invoice: Invoice, reload: Reload): Promise<void> {
  try {
    if (await withLoading('loading', () => hasShortLine(invoice))) {
      return presentAlert(
        label('someOfYourItemsAreBeingInvoicedWithQuantitiesLowerThanThoseAvailableInInventory'),
      );
    }
  } catch (error) {
    return handleLoadError(error);
  }
  await send(() => openInvoiceWithoutStamp(invoice.id), wasOpened(), openingFailures, reload);
}

/** The same, and the tax authority gets it. */
export const openAndStamp = ({ id }: Invoice, reload: Reload): Promise<void> =>
  send(() => openAndStampInvoice(id), wasOpened(), openingFailures, reload);

export function stamp({ id, contingency, numberTemplate }: Invoice, reload: Reload): Promise<void> {
  const said = contingency
    ? `Tu factura electrónica por contingencia ${numberTemplate.number} ya se encuentra emitida`
    : 'La factura fué emitida';
  return send(() => stampInvoice(id), said, stampFailures, reload);
}
