import { getDictionary } from '@/core/company';
import { presentAlert, presentToast } from '@/core/dialogs';
import { type FailureRules, handleLoadError, handleSaveError } from '@/core/failures';
import { withLoading } from '@/core/loading';
import type { StoredLine } from '@/documents/stored';
import { label, sentence, t, ucfirst } from '@/i18n';
import { getItemById, type Item } from '@/views/items/itemsService';
import {
  type Invoice,
  issueAndStampInvoice,
  issueInvoiceWithoutStamp,
  stampInvoice,
} from './invoicesService';

/** Whether a line exceeds the stock of an item that can't be oversold. Other lines with the same item are ignored. */
export function exceedsStock(
  { quantity }: Pick<StoredLine, 'quantity'>,
  { inventory }: Pick<Item, 'inventory'>,
): boolean {
  if (inventory?.availableQuantity === undefined || inventory.negativeSale) return false;
  const available = Number(inventory.availableQuantity);
  return available <= 0 || Number(quantity) > available;
}

async function hasLineAboveStock({ items: lines = [] }: Invoice): Promise<boolean> {
  const ids = [...new Set(lines.map(({ id }) => String(id)))];
  const items = await Promise.all(ids.map(getItemById));
  return lines.some((line) => exceedsStock(line, items[ids.indexOf(String(line.id))]!));
}

const notAllowedCode = 901;

const issueFailures: FailureRules = {
  code: { [notAllowedCode]: 'thisActionIsNotAllowedForTheCurrentUser' },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
};

const stampFailures: FailureRules = {
  otherwise: {
    run({ details: { error } }) {
      const isNotAllowed = Number(error?.code) === notAllowedCode;
      const text = isNotAllowed ? label('thisActionIsNotAllowedForTheCurrentUser') : ucfirst(error?.message);
      return presentAlert(text || label('anErrorHasOccurredPleaseTryAgain'));
    },
  },
};

type Reload = () => Promise<void>;

async function sendAndReload(
  request: () => Promise<unknown>,
  successMessage: string,
  failures: FailureRules,
  reload: Reload,
): Promise<void> {
  try {
    await withLoading('loading', request);
  } catch (error) {
    // The invoice may have been issued although the stamp failed, or another user may have issued it before.
    await withLoading('loading', reload);
    // `open` does nothing, because the user is already on the invoice's page.
    const savedDespiteError = { responseField: 'invoice', open: () => undefined };
    return handleSaveError(error, {
      on401: 'keepSession',
      showServiceMessage: false,
      savedDespiteError,
      ...failures,
    });
  }
  await presentToast(successMessage);
  await reload();
}

const issuedMessage = (): string => {
  const { theInvoice, invoice } = getDictionary();
  return sentence(theInvoice, invoice, t('wasOpenedSuccessfully'));
};

/** Turns a draft into an open invoice, unless a line exceeds the stock. */
export async function issueDraft(invoice: Invoice, reload: Reload): Promise<void> {
  try {
    if (await withLoading('loading', () => hasLineAboveStock(invoice))) {
      return presentAlert(
        label('someOfYourItemsAreBeingInvoicedWithQuantitiesLowerThanThoseAvailableInInventory'),
      );
    }
  } catch (error) {
    return handleLoadError(error);
  }
  await sendAndReload(() => issueInvoiceWithoutStamp(invoice.id), issuedMessage(), issueFailures, reload);
}

/** Issues the invoice and sends it to the tax authority, without checking the stock. */
export const issueAndStamp = ({ id }: Invoice, reload: Reload): Promise<void> =>
  sendAndReload(() => issueAndStampInvoice(id), issuedMessage(), issueFailures, reload);

export function stamp({ id, contingency, numberTemplate }: Invoice, reload: Reload): Promise<void> {
  const successMessage = contingency
    ? `Tu factura electrónica por contingencia ${numberTemplate.number} ya se encuentra emitida`
    : 'La factura fue emitida';
  return sendAndReload(() => stampInvoice(id), successMessage, stampFailures, reload);
}
