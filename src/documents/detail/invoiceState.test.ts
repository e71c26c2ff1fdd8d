import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { invoiceState } from './invoiceState';

await startTranslations();

it('labels a voided invoice with the word that its country uses', () => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'colombia' });
  expect(invoiceState('void')).toEqual({ text: 'Anulada', tone: 'dark' });
});
