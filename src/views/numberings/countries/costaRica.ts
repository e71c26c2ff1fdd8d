import { getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import { label } from '@/i18n';
import {
  documentTypeBody,
  isDocumentTypeUnchanged,
  type NumberTemplateContext,
  type NumberTemplateCountryRules,
} from '../numbering';
import {
  commonChecks,
  documentRequired,
  documentChoicesWithEmptyOption,
  fields,
  isAutomatic,
} from '../numberingFields';

const isProvisional = ({ record }: NumberTemplateContext): boolean =>
  record.document === 'provisionalDocument';

export default {
  documents: {
    label: 'documentType',
    offered: {
      inventoryAdjustment: () => 'Ajuste de inventario',
      transactionOut: 'transactionOut',
      estimate: 'estimate',
      provisionalDocument: () => 'Factura de contingencia',
      exportInvoice: () => 'Factura de exportación',
      invoice: () => getDictionary().invoice,
      creditNote: 'creditNote',
      incomeDebitNote: () => 'Nota débito en ingresos',
      purchaseOrder: 'purchaseOrder',
      transactionIn: 'transactionIn',
      remission: 'remission',
      saleTicket: () => 'Tiquete de venta',
    },
    name: filters.documentTypesNumberTemplatesCRI,
  },
  fields: [
    { ...fields.document, options: documentChoicesWithEmptyOption },
    fields.name,
    { ...fields.automatic, locked: (context) => isProvisional(context) && !isDocumentTypeUnchanged(context) },
    { ...fields.prefix, when: (context) => isAutomatic(context) && !isProvisional(context) },
    fields.initialNumber,
    {
      ...fields.invoiceText,
      label: (context) => label(isProvisional(context) ? 'observations' : 'resolutionText'),
    },
    fields.favorite,
  ],
  checks: [documentRequired('Recuerda que el campo tipo de documento es obligatorio'), ...commonChecks],
  body: documentTypeBody,
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
