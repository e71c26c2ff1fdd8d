import { codeSets } from '@/codes/sets';
import { told } from '@/components/details';
import { invoicesElectronically } from '@/core/company';
import { filters } from '@/core/filters';
import { suitsConcept } from '@/documents/form/lineChecks';
import { codeChoices } from '@/forms/fields';
import { followTerm, type InvoiceCheck, type InvoiceContext, type InvoiceCountry } from '../invoice';

const paysAtOnce = ({ record }: InvoiceContext): boolean => record.saleCondition === 'CASH';

const sellsServices = ({ record }: InvoiceContext): boolean =>
  Boolean(record.saleConcept?.includes('SERVICES'));

/** Documents of this letter are the company's own affair. */
const isInternal = ({ record }: InvoiceContext): boolean =>
  record.numberTemplate?.subDocumentType === 'INVOICE_X';

const noPeriod = { startDateService: '', endDateService: '' };

const fields: InvoiceCountry['fields'] = {
  terms: [
    {
      kind: 'select',
      path: 'saleCondition',
      label: 'condition',
      clearable: true,
      options: () => codeChoices(codeSets.saleConditionsARG),
      change: followTerm,
    },
  ],
  closing: [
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
      change({ record }) {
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

const checks: InvoiceCheck[] = [
  {
    needs: 'saleCondition',
    when: invoicesElectronically,
    says: () => 'Recuerda seleccionar una condición',
  },
  { needs: 'saleConcept', when: invoicesElectronically, says: () => 'Recuerda seleccionar el concepto' },
  {
    needs: 'startDateService',
    when: sellsServices,
    says: () => 'Recuerda seleccionar una fecha inicio de servicio',
  },
  {
    needs: 'endDateService',
    when: sellsServices,
    says: () => 'Recuerda seleccionar una fecha fin de servicio',
  },
  {
    at: 'dueDate',
    when: sellsServices,
    fails: ({ record }) => record.endDateService! > record.dueDate!,
    says: () => 'Recuerda que la fecha de vencimiento debe ser igual o mayor que la fecha de fin de servicio',
  },
  {
    line: ({ record }) => record.lines.find((line) => !suitsConcept(line, record.saleConcept)),
    says: ({ record }) =>
      record.saleConcept === 'SERVICES'
        ? 'Recuerda que si el concepto de la venta es "Servicios" solo puedes agregar items con la unidad de medida "servicio"'
        : 'Recuerda que si el concepto de la venta es "Productos" no puedes agregar items con la unidad de medida "servicio"',
  },
];

export default {
  fields,
  hides: { 'stamp.generateStamp': isInternal },
  locks: { term: paysAtOnce },
  checks,
  /** Only services have a period; the form keeps it for when they are chosen again. */
  body(context) {
    const { record, stored } = context;
    const isAsStored = stored && stored.saleConcept === record.saleConcept;
    return sellsServices(context) || isAsStored ? {} : noPeriod;
  },
  detail: {
    facts: ({ saleCondition, saleConcept, startDateService, endDateService }) => [
      told('condition', filters.saleConditionsARG(saleCondition)),
      told('concept', filters.saleConceptsARG(saleConcept)),
      saleConcept?.includes('SERVICES') &&
        told(
          'ServicePeriod',
          `${filters.dateFormat(startDateService)} - ${filters.dateFormat(endDateService)}`,
        ),
    ],
  },
} satisfies InvoiceCountry as InvoiceCountry;
