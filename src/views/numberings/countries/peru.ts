import { getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import { label, t } from '@/i18n';
import {
  type DocumentId,
  dropSubtype,
  keepsDocument,
  type NumberingCheck,
  type NumberingContext,
  type NumberingCountryRules,
} from '../numbering';
import {
  automate,
  documentsOrNone,
  fields,
  isAutomatic,
  nameRequired,
  needsDocument,
  needsPositive,
} from '../numberingFields';

/** What prefixes of electronic sales begin with, and what the alerts call the document. */
const sales: Partial<Record<string, { letter: string; name: string }>> = {
  invoice: { letter: 'F', name: 'Factura de venta' },
  saleTicket: { letter: 'B', name: 'Boleta de venta' },
};
const saleOf = ({ record }: NumberingContext) => sales[record.document ?? ''];

const isSale = (context: NumberingContext): boolean => saleOf(context) !== undefined;
const isElectronic = ({ record }: NumberingContext): boolean => record.isElectronic === true;
const isElectronicSale = (context: NumberingContext): boolean => isSale(context) && isElectronic(context);
const isCreditNote = ({ record }: NumberingContext): boolean =>
  ['creditNote', 'creditNoteSaleTicket'].includes(record.document ?? '');

const isOffered = ({ record, countryRules }: NumberingContext): boolean =>
  (record.document ?? '') in countryRules.documents!.offered;

/** What is offered, but never electronic. */
const isInternal = (context: NumberingContext): boolean =>
  isOffered(context) && !isSale(context) && !isCreditNote(context);

/** The footer of electronic sales is the authority's. */
function electronicChosen(context: NumberingContext): void {
  automate(context);
  context.record.invoiceText = isElectronicSale(context)
    ? label('authorizedByResolutionNo0320050000211')
    : '';
}

function documentChosen(context: NumberingContext, before: unknown): void {
  const { record, stored } = context;
  const wasInternal = isInternal({ ...context, record: { document: before as DocumentId } });
  dropSubtype(context);
  if (isInternal(context)) record.isElectronic = stored && false;
  else if (stored && wasInternal) record.isElectronic = stored.isElectronic;
  else if (!stored && isOffered(context)) record.isElectronic = true;
  electronicChosen(context);
  // Back from a wrong choice, the series has its own footer again.
  const isAsStored = keepsDocument(context) && record.isElectronic === stored?.isElectronic;
  if (isAsStored) record.invoiceText = stored?.invoiceText;
}

const prefixCheck = (
  isInvalid: (prefix: string, context: NumberingContext) => boolean,
  message: (context: NumberingContext) => string,
): NumberingCheck => ({
  path: 'prefix',
  when: isElectronicSale,
  isInvalid: (context) => isInvalid(context.record.prefix ?? '', context),
  message: (context) => `Recuerda que si la ${t('numeration')} es electrónica${message(context)}`,
});

const prefix = (): string => `${t('thePrefix')} ${t('prefix')}`;

export default {
  start: () => ({ isElectronic: true }),
  documents: {
    label: 'documentType',
    offered: {
      invoice: () => getDictionary().invoice,
      saleTicket: 'saleTicket',
      creditNote: 'creditNoteInvoice',
      creditNoteSaleTicket: 'creditNoteSaleTicket',
      transactionIn: 'transactionIn',
      transactionOut: 'transactionOut',
      estimate: 'estimate',
      purchaseOrder: 'purchaseOrder',
      remission: 'remission',
    },
    name: (document) =>
      document === 'transportationReceipt' ? label(document) : filters.documentTypesPER(document),
  },
  fields: [
    { ...fields.document, options: documentsOrNone, onChange: documentChosen },
    {
      ...fields.electronic,
      when: (context) =>
        isOffered(context) ? !isInternal(context) : context.company?.settings?.canStampInvoices === true,
      onChange: electronicChosen,
    },
    fields.name,
    {
      ...fields.automatic,
      locked: (context) => isElectronic(context) && (isSale(context) || !isOffered(context)),
    },
    { ...fields.prefix, showAsRequired: isElectronicSale },
    { ...fields.initial, label: 'initialCorrelative' },
    {
      ...fields.text,
      when: isSale,
      label: ({ record }) => (record.document === 'invoice' ? 'Pie de factura' : 'Pie de boleta'),
      locked: isElectronic,
    },
    fields.favorite,
  ],
  checks: [
    needsDocument('Recuerda que debes seleccionar un tipo de documento'),
    nameRequired,
    prefixCheck(
      (text) => !text,
      () => `, ${prefix()} es un campo obligatorio`,
    ),
    prefixCheck(
      (text) => text.length !== 4,
      () => `, ${prefix()} debe ser de 4 carácteres`,
    ),
    prefixCheck(
      (text, context) => !text.startsWith(saleOf(context)!.letter),
      (context) => {
        const { letter, name } = saleOf(context)!;
        return ` y el tipo de documento es "${name}", ${prefix()} debe ser de 4 carácteres e iniciar con la letra ${letter}`;
      },
    ),
    {
      path: 'autoincrement',
      when: (context) => isCreditNote(context) && isElectronic(context),
      isInvalid: (context) => !isAutomatic(context),
      message: () => 'Recuerda que si la numeración es electrónica debe ser también automatica',
    },
    {
      required: 'nextInvoiceNumber',
      when: isAutomatic,
      message: () =>
        `Recuerda que si la ${t('numeration')} es automática, el correlativo inicial es obligatorio`,
    },
    needsPositive('nextInvoiceNumber', () => 'Recuerda que el correlativo inicial debe ser mayor a 0'),
  ],
} satisfies NumberingCountryRules as NumberingCountryRules;
