import { ref } from 'vue';
import { getCompanyCountry, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { useRecord } from '@/core/useRecord';
import { useFeatureFlags } from '@/core/useFeatureFlags';
import { isSameRecord } from '@/forms/fields';
import { refreshCompany } from '@/services/company';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTransportationReceiptsByInvoice } from '@/views/transportation-receipts/receiptsService';
import { invoiceCountry } from './countries';
import { isTransportable } from './invoiceActions';
import { getInvoiceById, type Invoice } from './invoicesService';

/** The invoice of the detail page, and what its actions depend on. `load` only waits for the invoice itself. */
export function useInvoice(id: Id, onLoaded: (invoice: Invoice) => void) {
  const hasReceipt = ref(false);
  const { release, flags, load: loadRelease } = useFeatureFlags();
  let settings = Promise.resolve();
  let receipt = Promise.resolve();
  /** Responses that belong to an earlier loaded version of the invoice are ignored. */
  let latestInvoice: Invoice | undefined;

  async function checkForReceipt(invoice: Invoice): Promise<void> {
    const receipts = getTransportationReceiptsByInvoice(0, 30, invoice.numberTemplate.fullNumber);
    const found = await tryLoad(receipts, reportOnly);
    if (invoice === latestInvoice) hasReceipt.value = Boolean(found?.length);
  }

  async function loadDocumentType(invoice: Invoice): Promise<void> {
    const { numberTemplate } = invoice;
    const templates = await tryLoad(getNumberTemplates(), reportOnly);
    const documentType = templates?.find((template) => isSameRecord(template, numberTemplate))?.documentType;
    const shown = record.value;
    if (!shown || !documentType || invoice !== latestInvoice) return;
    const completed = { ...shown.invoice, numberTemplate: { ...numberTemplate, documentType } };
    record.value = { ...shown, invoice: completed };
  }

  const { record, state, load, reload } = useRecord(
    async () => {
      const [invoice, countryRules] = await Promise.all([
        getInvoiceById(id),
        invoiceCountry(getCompanyCountry()),
      ]);
      return { invoice, countryRules };
    },
    {
      handlesAccessErrors: true,
      rules: { on401: 'endSession', otherwise: 'silent' },
      onLoaded({ invoice, countryRules }) {
        latestInvoice = invoice;
        onLoaded(invoice);
        if (isTransportable(invoice, countryRules.actions)) receipt = checkForReceipt(invoice);
        if (countryRules.detail?.invoiceOrTicket && !invoice.numberTemplate.documentType)
          void loadDocumentType(invoice);
      },
    },
  );

  function open(): Promise<void> {
    settings = loadRelease();
    refreshCompany();
    return load();
  }

  /** Resolves when everything is loaded that the menu's actions depend on. */
  const whenActionsKnown = () => Promise.all([settings, receipt]);

  return { record, state, load: open, reload, release, switches: flags, whenActionsKnown, hasReceipt };
}
