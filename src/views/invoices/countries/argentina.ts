/*
 * Defines what an invoice in Argentina adds to the common form: a sale condition, a sale concept
 * and a service period. Small predicates on the context drive it, and the same predicate decides
 * whether a field is shown, whether it is checked and what is sent. Choosing a condition updates
 * the term and due date, and choosing a service start can clear the service end. The record keeps
 * values that don't apply at the moment, and `body` overrides them on sending.
 */
import { codeSets } from '@/codes/sets';
import { labeledValue } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { suitsSaleConcept } from '@/documents/form/lineChecks';
import { codeChoices } from '@/forms/fields';
import {
  type InvoiceCheck,
  type InvoiceContext,
  type InvoiceCountryRules,
  updateTermAndDueDate,
} from '../invoice';

const paysAtOnce = ({ record }: InvoiceContext): boolean => record.saleCondition === 'CASH';

/**
 * True for `SERVICES` and `PRODUCTS_SERVICES`, because both contain the text. `PRODUCTS` or a
 * missing concept gives false.
 */
const sellsServices = ({ record }: InvoiceContext): boolean =>
  Boolean(record.saleConcept?.includes('SERVICES'));

/** Invoices of type X are internal: they aren't sent to the tax authority. */
const isInternal = ({ record }: InvoiceContext): boolean =>
  record.numberTemplate?.subDocumentType === 'INVOICE_X';

const noPeriod = { startDateService: '', endDateService: '' };

const fields: InvoiceCountryRules['fields'] = {
  afterDate: [
    {
      kind: 'select',
      path: 'saleCondition',
      label: 'condition',
      clearable: true,
      options: () => codeChoices(codeSets.saleConditionsARG),
      onChange: updateTermAndDueDate,
    },
  ],
  afterCurrency: [
    {
      kind: 'select',
      path: 'saleConcept',
      label: 'concept',
      clearable: true,
      options: () => codeChoices(codeSets.saleConceptsARG),
    },
    {
      kind: 'day',
      path: 'startDateService',
      label: 'serviceStartDate',
      when: sellsServices,
      // Dates such as 2027-02-01 and 2027-01-31 sort correctly as text, so `>` compares them by
      // day. If one of them is undefined, the comparison is false and nothing is cleared.
      onChange({ record }) {
        if (record.startDateService! > record.endDateService!) record.endDateService = undefined;
      },
    },
    {
      kind: 'day',
      path: 'endDateService',
      label: 'serviceEndDate',
      when: sellsServices,
      min: ({ record }) => record.startDateService,
    },
  ],
};

/**
 * The order matters: if both the condition and the concept are missing, the user is told about the
 * condition first.
 */
const checks: InvoiceCheck[] = [
  {
    required: 'saleCondition',
    when: hasElectronicInvoicing,
    message: () => 'Recuerda seleccionar una condición',
  },
  {
    required: 'saleConcept',
    when: hasElectronicInvoicing,
    message: () => 'Recuerda seleccionar el concepto',
  },
  {
    required: 'startDateService',
    when: sellsServices,
    message: () => 'Recuerda seleccionar una fecha de inicio de servicio',
  },
  {
    required: 'endDateService',
    when: sellsServices,
    message: () => 'Recuerda seleccionar una fecha de fin de servicio',
  },
  {
    path: 'dueDate',
    when: sellsServices,
    // A due date of 2027-01-30 fails for a service that ends on 2027-01-31, while an equal date
    // passes. A missing date makes the comparison false, so this check doesn't report it.
    isInvalid: ({ record }) => record.endDateService! > record.dueDate!,
    message: () =>
      'Recuerda que la fecha de vencimiento debe ser igual o mayor que la fecha de fin de servicio',
  },
  {
    // There is no `when`, so this also applies to companies without electronic invoicing. The
    // first unsuitable line is the one reported.
    findInvalidLine: ({ record }) => record.lines.find((line) => !suitsSaleConcept(line, record.saleConcept)),
    message: ({ record }) =>
      record.saleConcept === 'SERVICES'
        ? 'Recuerda que si el concepto de la venta es "Servicios" solo puedes agregar ítems con la unidad de medida "servicio"'
        : 'Recuerda que si el concepto de la venta es "Productos" no puedes agregar ítems con la unidad de medida "servicio"',
  },
];

/**
 * `satisfies` checks the literal and types its callbacks, and `as` then gives importers the
 * general type, in which optional members stay optional.
 */
export default {
  fields,
  hidden: { 'stamp.generateStamp': isInternal },
  locked: { term: paysAtOnce },
  checks,
  /** Only services have a period. The form keeps it, in case the user chooses services again. */
  body(context) {
    const { record, stored } = context;
    // A stored invoice whose concept didn't change keeps the dates it has, even if it sells
    // products. Changing `SERVICES` to `PRODUCTS` sends two empty strings instead, and so does a
    // new invoice for products.
    const isConceptUnchanged = stored && stored.saleConcept === record.saleConcept;
    return sellsServices(context) || isConceptUnchanged ? {} : noPeriod;
  },
  detail: {
    // Without services the last entry is `false` or undefined instead of a text, so the list can
    // have gaps.
    extraTexts: ({ saleCondition, saleConcept, startDateService, endDateService }) => [
      labeledValue('condition', filters.saleConditionsARG(saleCondition)),
      labeledValue('concept', filters.saleConceptsARG(saleConcept)),
      saleConcept?.includes('SERVICES') &&
        labeledValue(
          'ServicePeriod',
          `${filters.dateFormat(startDateService)} - ${filters.dateFormat(endDateService)}`,
        ),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
