import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { invoiceState } from './invoiceState';

await startTranslations();

it('calls a voided invoice by the company’s own word', () => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'colombia' });
  expect(invoiceState('void')).toEqual({ text: 'Anulada', tone: 'dark' });
});
