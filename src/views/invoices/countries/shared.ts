import { getDictionary } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { getRemoteConfig, type RemoteConfig } from '@/core/remoteConfig';
import type { SuccessMessage } from '@/forms/useRecordForm';
import { label, t, ucfirst } from '@/i18n';
import type { InvoiceContext, InvoiceCountryRules, InvoiceField } from '../invoice';
import { selectNumberTemplate } from '../invoiceFields';
import type { NumberTemplateRules } from '../numberTemplateRules';

/** Rules and fields that several countries share. */

export const always = (): boolean => true;

/** These dates are never empty, so there is no check that marks them as required. */
export const datesShownAsRequired: InvoiceCountryRules['showAsRequired'] = { date: always, dueDate: always };

export const isTicket = ({ record }: InvoiceContext): boolean => record.documentInvoice === 'saleTicket';

export const invoiceOrTicketField: InvoiceField = {
  kind: 'segment',
  path: 'documentInvoice',
  label: 'documentType',
  options: () => [
    { value: 'invoice', text: ucfirst(getDictionary().specializedInvoice ?? t('specializedInvoice')) },
    { value: 'saleTicket', text: label('saleTicket') },
  ],
  onChange: selectNumberTemplate,
};

export const readInvoiceOrTicket: NumberTemplateRules['readInvoiceType'] = ({ documentType }) => ({
  documentInvoice: documentType === 'saleTicket' ? 'saleTicket' : 'invoice',
});

/** Undefined if it can't be loaded. The user gets no message then. */
export const loadRemoteConfig = (): Promise<RemoteConfig | undefined> =>
  tryLoad(getRemoteConfig(), { ...reportOnly, on401: 'keepSession' });

/**
 * Tells the user that the tax authority has the invoice and will answer by e-mail. The default text says "updated", also
 * for new invoices.
 */
export const certificationMessage = (
  authority: string,
  start = 'Hemos actualizado tu factura y',
): SuccessMessage => ({
  alert: `${start} se encuentra en proceso de certificación, enviaremos a tu correo la respuesta de ${authority}`,
});
