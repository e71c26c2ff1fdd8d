import { ref } from 'vue';
import { getCompanyCountry, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { useRecord } from '@/core/useRecord';
import { useRelease } from '@/core/useRelease';
import { isSameRecord } from '@/forms/fields';
import { refreshCompany } from '@/services/company';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTransportationReceiptsByInvoice } from '@/views/transportation-receipts/receiptsService';
import { invoiceCountry } from './countries';
import { isTransportable } from './invoiceActions';
import { getInvoiceById, type Invoice } from './invoicesService';

/** A stored invoice with all that decides what is shown and offered of it. Only the invoice itself is waited for. */
export function useInvoice(id: Id, opened: (invoice: Invoice) => void) {
  /** Whether its goods have a transportation receipt already. */
  const hasReceipt = ref(false);
  const { release, switches, load: loadRelease } = useRelease();
  let settings = Promise.resolve();
  let receipt = Promise.resolve();
  /** As it was read last. What was asked about an older one says nothing about it. */
  let newest: Invoice | undefined;

  async function lookForReceipt(invoice: Invoice): Promise<void> {
    const receipts = getTransportationReceiptsByInvoice(0, 30, invoice.numberTemplate.fullNumber);
    const found = await tryLoad(receipts, reportOnly);
    if (invoice === newest) hasReceipt.value = Boolean(found?.length);
  }

  async function lookForType(asked: Invoice): Promise<void> {
    const { numberTemplate } = asked;
    const series = await tryLoad(getNumberTemplates(), reportOnly);
    const documentType = series?.find((one) => isSameRecord(one, numberTemplate))?.documentType;
    const shown = record.value;
    if (!shown || !documentType || asked !== newest) return;
    const invoice = { ...shown.invoice, numberTemplate: { ...numberTemplate, documentType } };
    record.value = { ...shown, invoice };
  }

  const { record, state, load, reload } = useRecord(
    async () => {
      const reading = [getInvoiceById(id), invoiceCountry(getCompanyCountry())] as const;
      const [invoice, countryRules] = await Promise.all(reading);
      return { invoice, countryRules };
    },
    {
      handlesAccessErrors: true,
      rules: { session: 'end', otherwise: 'silent' },
      open({ invoice, countryRules }) {
        newest = invoice;
        opened(invoice);
        if (isTransportable(invoice, countryRules.actions)) receipt = lookForReceipt(invoice);
        if (countryRules.detail?.kindOf && !invoice.numberTemplate.documentType) void lookForType(invoice);
      },
    },
  );

  function open(): Promise<void> {
    settings = loadRelease();
    refreshCompany();
    return load();
  }

  /** Settles once all is known that decides what the menu offers. */
  const offersKnown = () => Promise.all([settings, receipt]);

  return { record, state, load: open, reload, release, switches, offersKnown, hasReceipt };
}
