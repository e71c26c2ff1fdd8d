/*
 * Loads a bill's form context by combining the general document with the country's rules and the
 * retentions. The three loads run side by side.
 */
import { markRaw } from 'vue';
import { getCompanyCountry, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit } from '@/core/visit';
import { loadDocumentContext } from '@/documents/form/loadDocumentContext';
import { getRetentions } from '@/services/retentions';
import { type BillContext, draftOf, newDraft } from './bill';
import { getBillById } from './billsService';
import { loadBillRules } from './countries';
import { purchasePrice } from './purchasePrice';

/** Everything that the form needs for a new bill, or for the one with this id. */
export async function loadBillContext(id?: Id): Promise<BillContext> {
  // Read before the first `await`, while the visit that started the loading is still the current
  // one.
  const visit = currentVisit();
  const [countryRules, document, retentions] = await Promise.all([
    loadBillRules(getCompanyCountry()),
    loadDocumentContext('bill', { stored: id === undefined ? undefined : getBillById(id) }),
    tryLoad(getRetentions(), { ...reportOnly, visit }),
  ]);
  // `Object.assign` fills the document's own record instead of a copy, so existing references to
  // it stay valid. `markRaw` keeps Vue from making the rules and lists reactive; changes inside
  // them wouldn't update the form.
  const { record, stored, pricing, lists } = document;
  return {
    ...document,
    record: Object.assign(record, stored ? draftOf({ stored, pricing }) : newDraft()),
    countryRules: markRaw(countryRules),
    lists: markRaw({ ...lists, retentions }),
    suggestPrice: purchasePrice,
  };
}
