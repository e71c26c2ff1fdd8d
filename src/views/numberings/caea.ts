/*
 * Holds the form of a CAEA point of sale, from the check of the company to the request body.
 * `contextOf` narrows the templates to the possible parents and puts the stored one, if it is
 * still among them, in `record.parent`. The fields and checks work on that context, and `bodyOf`
 * turns it into the body.
 */
import type { CompanyDetails } from '@/core/company';
import type { Check } from '@/forms/checks';
import { choices, type Field } from '@/forms/fields';
import type { NumberTemplate, NumberTemplateBody } from '@/services/numberTemplates';

/**
 * Argentina: while the tax authority can't be reached, invoices get their numbers from a CAEA point of sale. This is a
 * number template, and its `parent` is the electronic one that it replaces.
 */
export interface CaeaContext {
  record: Partial<NumberTemplate> & { parent?: NumberTemplate };
  parents: NumberTemplate[];
}

export const isCaea = ({ documentType }: NumberTemplate): boolean => documentType === 'contingency';

/**
 * The flags have to be exactly `true`, so the text "true" is refused. Without a company or
 * settings the result is false.
 */
export const canUseCaea = (company: Readonly<CompanyDetails> | null): boolean => {
  const {
    canStampInvoices,
    electronicInvoicing,
    statusElectronicInvoicingOnProvider: status,
  } = company?.settings ?? {};
  return (
    company?.applicationVersion === 'argentina' &&
    canStampInvoices === true &&
    electronicInvoicing === true &&
    status === 'ACTIVE'
  );
};

/** The number templates that a CAEA point of sale can replace. */
export const possibleParents = (templates: readonly NumberTemplate[]): NumberTemplate[] =>
  templates.filter(
    ({ documentType, isElectronic, status }) =>
      documentType === 'invoice' && isElectronic === true && status === 'active',
  );

export function contextOf(templates: readonly NumberTemplate[], stored?: NumberTemplate): CaeaContext {
  const parents = possibleParents(templates);
  // Ids are compared as text, so `idParent` 12 finds the template with id '12'. A parent that is
  // no longer eligible leaves the field empty, and the required check then asks for another.
  const parent = parents.find(({ id }) => String(id) === String(stored?.idParent));
  return { record: { ...stored, parent }, parents };
}

export const caeaFields: Field<CaeaContext>[] = [
  { kind: 'text', path: 'name', label: () => 'Nombre de la numeración CAEA' },
  {
    kind: 'select',
    path: 'parent',
    label: () => 'Punto de venta CAE',
    options: ({ parents }) => choices(parents, 'name'),
  },
  { kind: 'text', path: 'prefix', label: () => 'Punto de venta CAEA' },
];

export const caeaChecks: Check<CaeaContext>[] = [
  { required: 'name', message: 'theNameIsRequired' },
  { required: 'parent', message: () => 'Recuerda que el punto de venta CAE es obligatorio' },
  { required: 'prefix', message: () => 'Recuerda que el punto de venta CAEA es obligatorio' },
];

/**
 * Expects a parent, as `caeaChecks` requires: without one, `idParent` would be NaN. The fixed
 * `documentType` comes after the spread, so a new record gets it too.
 */
export function bodyOf({ record: { parent, ...template } }: CaeaContext): NumberTemplateBody {
  return {
    ...template,
    subDocumentTypeTemp: parent,
    idParent: parseInt(String(parent?.id), 10),
    documentType: 'contingency',
  };
}
