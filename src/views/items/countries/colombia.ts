/*
 * Offers units and, for companies that stamp electronic invoices, a product code. The same
 * condition decides whether the stored code is shown, the field appears and the code is sent, so
 * these have to change together.
 */
import { optionalRow } from '@/components/details';
import { label } from '@/i18n';
import type { ItemContext, ItemCountryRules } from '../item';
import type { ItemDetailRules } from '../itemDetails';
import { productKeyBody, productKeyField, showProductKey, unitField, unitList } from './shared';

const detail: ItemDetailRules = {
  codes: ({ productKey }) => optionalRow(label('productOrServiceCode'), productKey),
};

/** Only companies that send invoices to the tax authority use product codes. */
const stampsInvoices = ({ company }: ItemContext): boolean =>
  Boolean(company?.settings?.canStampInvoices && company.settings.electronicInvoicing);

export default {
  adaptStoredRecord(context) {
    if (stampsInvoices(context)) showProductKey(context);
  },
  lists: unitList,
  fields: { belowPrice: [productKeyField({ when: stampsInvoices })], unit: [unitField()] },
  // Without the condition, a stored code that the form never showed would be sent as an empty key,
  // which removes it.
  body: (context) => (stampsInvoices(context) ? productKeyBody(context) : {}),
  detail,
} satisfies ItemCountryRules as ItemCountryRules;
