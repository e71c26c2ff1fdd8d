import { optionalRow } from '@/components/details';
import { label } from '@/i18n';
import type { ItemContext, ItemCountryRules } from '../item';
import type { ItemDetail } from '../itemDetails';
import { openProductKey, productKeyField, sentProductKey, unitField, unitList } from './shared';

const detail: ItemDetail = {
  codes: ({ productKey }) => optionalRow(label('productOrServiceCode'), productKey),
};

/** Only who sends invoices to the tax authority says what its products are there. */
const stampsInvoices = ({ company }: ItemContext): boolean =>
  Boolean(company?.settings?.canStampInvoices && company.settings.electronicInvoicing);

export default {
  adaptStoredRecord(context) {
    if (stampsInvoices(context)) openProductKey(context);
  },
  lists: unitList,
  fields: { codes: [productKeyField({ when: stampsInvoices })], unit: [unitField()] },
  body: (context) => (stampsInvoices(context) ? sentProductKey(context) : {}),
  detail,
} satisfies ItemCountryRules as ItemCountryRules;
