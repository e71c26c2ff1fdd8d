import type { Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import type { StoredDocument } from '@/documents/stored';
import { getContactById } from '@/views/contacts/contactsService';
import { getEstimateById } from '@/views/estimates/estimatesService';
import { getRemissionById } from '@/views/remissions/remissionsService';
import type { InvoiceSource } from './invoice';

/** The fields that an invoice copies from another document, with the client's current contact record. */
async function copyFrom(document: StoredDocument): Promise<InvoiceSource> {
  const { client, seller, warehouse, priceList, currency, observations, items } = document;
  const contact = client && (await tryLoad(getContactById(client.id), reportOnly));
  return { client: contact ?? client, seller, warehouse, priceList, currency, observations, items };
}

export async function fromEstimate(id: Id): Promise<InvoiceSource> {
  const estimate = await getEstimateById(id);
  const { date, dueDate } = estimate;
  return { ...(await copyFrom(estimate)), date, dueDate, estimate: estimate.id, estimateTemp: [estimate] };
}

/** Each line gets the id of the remission that it was delivered with. */
export async function fromRemission(id: Id): Promise<InvoiceSource> {
  const remission = await getRemissionById(id);
  const items = remission.items?.map((line) => ({ ...line, remission: remission.id }));
  return { ...(await copyFrom(remission)), items, remissionsTemp: [remission] };
}
