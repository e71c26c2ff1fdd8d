import { ref } from 'vue';
import { getApplicationVersion, type Id } from '@/core/company';
import { loadReference, silently } from '@/core/failures';
import { useRecord } from '@/core/useRecord';
import { useRelease } from '@/core/useRelease';
import { isSameChoice } from '@/forms/fields';
import { refreshCompany } from '@/services/company';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTransportationReceiptsByInvoice } from '@/views/transportation-receipts/receiptsService';
import { invoiceCountry } from './countries';
import { isTransportable } from './invoiceActions';
import { tellsTypes } from './invoiceCards';
import { getInvoiceById, type Invoice } from './invoicesService';

/** A stored invoice with all that decides what is shown and offered of it. Only the invoice itself is waited for. */
export function useInvoice(id: Id, opened: (invoice: Invoice) => void) {
  /** Whether its goods have a transportation receipt already. */
  const hasReceipt = ref(false);
  const { release, switches, load: loadRelease } = useRelease();
  let settings = Promise.resolve();

  async function lookForReceipt({ numberTemplate }: Invoice): Promise<void> {
    const receipts = getTransportationReceiptsByInvoice(0, 30, numberTemplate.fullNumber);
    hasReceipt.value = Boolean((await loadReference(receipts, silently))?.length);
  }

  async function lookForType({ numberTemplate }: Invoice): Promise<void> {
    const series = await loadReference(getNumberTemplates(), silently);
    const documentType = series?.find((one) => isSameChoice(one, numberTemplate))?.documentType;
    const shown = record.value;
    if (!shown || !documentType) return;
    const invoice = { ...shown.invoice, numberTemplate: { ...numberTemplate, documentType } };
    record.value = { ...shown, invoice };
  }

  const { record, state, load, reload } = useRecord(
    async () => {
      const country = invoiceCountry(getApplicationVersion());
      const [invoice, { facts }] = await Promise.all([getInvoiceById(id), country]);
      return { invoice, facts };
    },
    {
      tellsRefusal: true,
      rules: { session: 'end', otherwise: 'silent' },
      open({ invoice }) {
        const version = getApplicationVersion();
        opened(invoice);
        if (isTransportable(invoice, version)) void lookForReceipt(invoice);
        if (tellsTypes(version) && !invoice.numberTemplate.documentType) void lookForType(invoice);
      },
    },
  );

  function open(): Promise<void> {
    settings = loadRelease();
    refreshCompany();
    return load();
  }

  /** Settles once it is known what is switched on from afar. */
  const settingsKnown = (): Promise<void> => settings;

  return { record, state, load: open, reload, release, switches, settingsKnown, hasReceipt };
}
