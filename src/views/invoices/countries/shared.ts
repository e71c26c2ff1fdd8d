import { getDictionary } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { getReleaseSettings, type ReleaseSettings } from '@/core/release';
import type { SuccessMessage } from '@/forms/useRecordForm';
import { label, t, ucfirst } from '@/i18n';
import type { InvoiceContext, InvoiceCountryRules, InvoiceField } from '../invoice';
import { documentChosen } from '../invoiceFields';
import type { NumberTemplateRules } from '../numberings';

/** What the invoices of several countries have in common. */

export const always = (): boolean => true;

/** The stars of rows that always have something in them. */
export const stars: InvoiceCountryRules['showAsRequired'] = { date: always, dueDate: always };

export const isTicket = ({ record }: InvoiceContext): boolean => record.documentInvoice === 'saleTicket';

/** Whether an invoice is written, or a ticket. */
export const invoiceOrTicket: InvoiceField = {
  kind: 'segment',
  path: 'documentInvoice',
  label: 'documentType',
  options: () => [
    { value: 'invoice', text: ucfirst(getDictionary().specializedInvoice ?? t('specializedInvoice')) },
    { value: 'saleTicket', text: label('saleTicket') },
  ],
  onChange: documentChosen,
};

/** Which of the two a stored one is: its series says so. */
export const readDocument: NumberTemplateRules['readInvoiceType'] = ({ documentType }) => ({
  documentInvoice: documentType === 'saleTicket' ? 'saleTicket' : 'invoice',
});

/** Nothing where it can't be read, and nobody is told. */
export const readRelease = (): Promise<ReleaseSettings | undefined> =>
  tryLoad(getReleaseSettings(), { ...reportOnly, session: 'stay' });

/** Tells the user that the tax authority has the invoice and will answer by e-mail. */
export const certificationMessage = (start: string, authority: string): SuccessMessage => ({
  alert: `${start} se encuentra en proceso de certificación, enviaremos a tu correo la respuesta de ${authority}`,
});

export const updatedMessage = (authority: string): SuccessMessage =>
  certificationMessage('Hemos actualizado tu factura y', authority);
