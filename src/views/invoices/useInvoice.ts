/*
 * Loads one invoice together with its country's rules, then starts follow-up requests that the
 * page doesn't wait for. One finds out whether transportation receipts exist, the other fills in
 * the document type of the number template. Each follow-up keeps the invoice it was started for
 * and compares it by identity with the latest one before it writes. `waitForActionData` lets an
 * action wait for the feature flags and the receipt check when it needs them.
 */
import { ref } from 'vue';
import { getCompanyCountry, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { useFeatureFlags } from '@/core/useFeatureFlags';
import { useRecord } from '@/core/useRecord';
import { isSameRecord } from '@/forms/fields';
import { refreshCompany } from '@/services/company';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTransportationReceiptsByInvoice } from '@/views/transportation-receipts/receiptsService';
import { loadInvoiceRules } from './countries';
import { canMakeTransportationReceipt } from './invoiceActions';
import { getInvoiceById, type Invoice } from './invoicesService';

/** The invoice of the detail page, and what its actions depend on. `load` only waits for the invoice. */
export function useInvoice(id: Id, onLoaded: (invoice: Invoice) => void) {
  const hasTransportationReceipt = ref(false);
  const { remoteConfig, flags: featureFlags, load: loadFeatureFlags } = useFeatureFlags();
  // Both requests start out resolved, so `waitForActionData` doesn't hang if no request was
  // started.
  let featureFlagsRequest = Promise.resolve();
  let receiptRequest = Promise.resolve();
  /** If the invoice is loaded again, later responses for the old one are ignored. */
  let latestInvoice: Invoice | undefined;

  async function checkForReceipt(invoice: Invoice): Promise<void> {
    const receipts = getTransportationReceiptsByInvoice(0, 30, invoice.numberTemplate.fullNumber);
    const found = await tryLoad(receipts, reportOnly);
    // An undefined or empty result gives `false`.
    if (invoice === latestInvoice) hasTransportationReceipt.value = Boolean(found?.length);
  }

  /** Some responses don't say if the document is an invoice or a sale ticket, but the list of number templates does. */
  async function loadDocumentType(invoice: Invoice): Promise<void> {
    const { numberTemplate } = invoice;
    const templates = await tryLoad(getNumberTemplates(), reportOnly);
    const documentType = templates?.find((template) => isSameRecord(template, numberTemplate))?.documentType;
    // Read after the await, so that the new record is built on what is shown by then.
    const shown = record.value;
    if (!shown || !documentType || invoice !== latestInvoice) return;
    // Copies are made instead of changing `invoice`, so `latestInvoice` still refers to the object
    // that was loaded.
    const completed = { ...shown.invoice, numberTemplate: { ...numberTemplate, documentType } };
    record.value = { ...shown, invoice: completed };
  }

  const { record, state, load, reload } = useRecord(
    async () => {
      const [invoice, countryRules] = await Promise.all([
        getInvoiceById(id),
        loadInvoiceRules(getCompanyCountry()),
      ]);
      return { invoice, countryRules };
    },
    {
      showsAccessErrorsInPage: true,
      rules: { on401: 'endSession', otherwise: 'silent' },
      onLoaded({ invoice, countryRules }) {
        // Both follow-ups compare with this value when their responses arrive.
        latestInvoice = invoice;
        onLoaded(invoice);
        if (canMakeTransportationReceipt(invoice, countryRules.actions))
          receiptRequest = checkForReceipt(invoice);
        if (countryRules.detail?.invoiceOrTicket && !invoice.numberTemplate.documentType)
          void loadDocumentType(invoice);
      },
    },
  );

  function loadAll(): Promise<void> {
    featureFlagsRequest = loadFeatureFlags();
    refreshCompany();
    // The flags and the company are requested in parallel, and the caller gets only the promise of
    // the record.
    return load();
  }

  // A function, so that it reads the requests that are current when it is called.
  const waitForActionData = () => Promise.all([featureFlagsRequest, receiptRequest]);

  return {
    record,
    state,
    load: loadAll,
    reload,
    remoteConfig,
    featureFlags,
    waitForActionData,
    hasTransportationReceipt,
  };
}
