/*
 * Sets the Costa Rican rules for numbering forms. Most fields and checks are the shared ones, and
 * the differences come from the provisional document, which changes how the automatic, prefix and
 * text fields behave. The chosen type goes into the request through `documentTypeBody`.
 */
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
  documentTypeChoicesWithEmptyOption,
  documentTypeRequired,
  fields,
  isAutomatic,
} from '../numberingFields';

/**
 * Such a document has no prefix field, even if its numbering is automatic. Its automatic field is
 * locked only after the user changes to this type, so a stored provisional template can still be
 * switched.
 */
const isProvisional = ({ record }: NumberTemplateContext): boolean =>
  record.documentType === 'provisionalDocument';

export default {
  documentTypes: {
    label: 'documentType',
    offered: {
      inventoryAdjustment: () => 'Ajuste de inventario',
      transactionOut: 'transactionOut',
      estimate: 'estimate',
      provisionalDocument: () => 'Factura de contingencia',
      exportInvoice: () => 'Factura de exportación',
      // A function, so the dictionary is read when the name is needed and not when the module
      // loads.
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
    { ...fields.documentType, options: documentTypeChoicesWithEmptyOption },
    fields.name,
    { ...fields.automatic, locked: (context) => isProvisional(context) && !isDocumentTypeUnchanged(context) },
    { ...fields.prefix, when: (context) => isAutomatic(context) && !isProvisional(context) },
    fields.initialNumber,
    {
      ...fields.invoiceText,
      // The same `invoiceText` value serves both purposes; only its label changes.
      label: (context) => label(isProvisional(context) ? 'observations' : 'resolutionText'),
    },
    fields.favorite,
  ],
  checks: [documentTypeRequired('Recuerda que el campo tipo de documento es obligatorio'), ...commonChecks],
  body: documentTypeBody,
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
