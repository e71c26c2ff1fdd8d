/*
 * Fills in the number template form of a country without rendering it and compares the outcome. A
 * helper loads the country's real rules, builds the context and types values into its record,
 * running the change handler of each field on the way. The tables then look at the first failing
 * check, at the body for the service or at the generated resolution text, and one test looks at
 * whether a field is locked. The helper builds a new context for each row, so what one row types
 * can't affect another.
 */
import { expect, it } from 'vitest';
import type { CompanySettings, CountryVersion } from '@/core/company';
import { firstProblem, setAt, valueAt } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import type { NumberTemplate } from '@/services/numberTemplates';
import { loadNumberTemplateRules } from './countries';
import { bodyOf, contextOf, type NumberTemplateContext } from './numbering';

// Expected errors and names are compared as translated texts, so the translations have to be ready
// before the first test runs.
await startTranslations();

/**
 * What the form starts from before anything is typed. A row without it tests a new number template
 * of a company with electronic invoicing.
 */
interface InitialState {
  /** The edited number template. Without it, the form creates a new one. */
  stored?: Partial<NumberTemplate>;
  /**
   * Replaces the default settings as a whole and isn't merged with them, so a setting that is left
   * out here is undefined.
   */
  settings?: CompanySettings;
}

const electronic: CompanySettings = { electronicInvoicing: true, canStampInvoices: true };

/**
 * A country's form after the user has filled in these fields, one after the other. A field with an array gets each of
 * its values in turn.
 */
async function filledForm(
  country: CountryVersion,
  typed: Record<string, unknown>,
  { stored, settings = electronic }: InitialState = {},
): Promise<NumberTemplateContext> {
  // The rules decide which fields, handlers and checks exist, so the same typed values can be
  // valid in one country and fail in another.
  const countryRules = await loadNumberTemplateRules(country);
  const company = { id: 1, applicationVersion: country, settings };
  // Stays undefined without `stored`, which makes `contextOf` start a new draft. Otherwise a row
  // names just the properties that matter to it. They are spread last, so `{ documentType:
  // 'estimate' }` replaces the default "invoice".
  const template = stored && { id: 1, name: 'Serie', documentType: 'invoice' as const, ...stored };
  // Has to come before the typing: `contextOf` copies the record into `stored`, and checks such as
  // `isDocumentTypeUnchanged` compare the two later.
  const context = contextOf(countryRules, company, template);
  // The fields are filled in the order in which a row writes its keys, and that order matters.
  // `resetSubtype`, for example, overwrites a subtype that was chosen before the document type. A
  // key that overrides one from a spread object keeps its earlier position.
  for (const [path, values] of Object.entries(typed)) {
    // Takes the first field with this path and doesn't ask its `when`, so a row can also fill a
    // field that the form hides at that moment.
    const field = countryRules.fields.find((field) => 'path' in field && field.path === path);
    // Stops a row that names a path which the country's form doesn't have. Without this, the value
    // would land in the record with no handler run, and the row could pass for the wrong reason.
    expect(field, path).toBeDefined();
    // A single value such as "A" gives one turn, and `['estimate', 'invoice']` gives two. An array
    // therefore can't be typed as one value.
    for (const value of [values].flat()) {
      // Has to be read before the write, because the handler gets the previous value as its second
      // argument.
      const before = valueAt(context.record, path);
      setAt(context.record, path, value);
      // Runs after the write, since handlers read the new value from the record:
      // `automateIfElectronic` looks at `record.isElectronic`.
      if (field && 'onChange' in field) field.onChange?.(context, before);
    }
  }
  return context;
}

/**
 * In Colombia, these settings make a template valid with just a name and an initial number. With
 * the default settings, an empty final number or a missing start date is an error.
 */
const notElectronic = { electronicInvoicing: false };
/**
 * The start is before the end. The row that types 2028-01-01 as the start moves it past the stored
 * end and gets the error about the dates.
 */
const resolution = { resolutionNumber: '77', startDate: '2027-01-10', endDate: '2027-12-31' };
/**
 * Numbers are texts here, as a user types them.
 */
const range = { name: 'A', nextInvoiceNumber: '1', maxInvoiceNumber: '500' };
/**
 * Has no next number, so a row can add a missing, malformed or too long one. "999999999" with nine
 * digits passes, and "1234567890" with ten fails. The document type comes before the subtype,
 * because choosing a document type resets the subtype.
 */
const ncf = {
  documentType: 'invoice',
  isElectronic: false,
  subtype: 'INVOICE_B02',
  name: 'A',
  branchOffice: 'Centro',
};
/**
 * The stored shape differs from the typed one: the subtype is an object with a code here, but a
 * key such as "INVOICE_B02" in `ncf`. The document type "invoice" comes from the defaults in
 * `filledForm`.
 */
const storedNcf = {
  subDocumentType: { code: 'B02' },
  isElectronic: false,
  nextInvoiceNumber: 1,
  branchOffice: 'Centro',
};
/**
 * The prefix has five digits, the longest that is accepted: "123456" is an error.
 */
const debitNotes = { documentType: 'debitNote', subtype: 'DEBIT_NOTE_A', name: 'A', prefix: '00001' };

// Each row has a country, the typed values, a part of the first error (undefined for a valid form)
// and the initial state. As one error is reported at a time, a row has to satisfy the checks that
// come before the one it is about: an empty Mexican form stops at the name, and one with a name
// stops at the initial number. In the Dominican Republic, a final number of "0" is an error when
// typed, but not when it was stored and is left alone.
it.each<[CountryVersion, Record<string, unknown>, string | undefined, InitialState?]>([
  ['mexico', {}, 'numbering name is required'],
  ['mexico', { name: 'A' }, 'Enter an initial number'],
  ['mexico', { name: 'A', nextInvoiceNumber: '12a' }, 'greater than 0'],
  ['mexico', { name: 'A', nextInvoiceNumber: '1.001' }, 'greater than 0'],
  ['mexico', { name: 'A', autoincrement: false }, undefined],
  ['costaRica', { name: 'A', nextInvoiceNumber: '1' }, 'tipo de documento'],
  ['costaRica', { documentType: 'saleTicket' }, 'numbering name is required'],
  ['costaRica', { documentType: 'saleTicket', name: 'A', nextInvoiceNumber: '-5' }, 'greater than 0'],

  ['peru', {}, 'seleccionar un tipo de documento'],
  ['peru', { documentType: 'invoice', name: 'A' }, 'es un campo obligatorio'],
  ['peru', { documentType: 'invoice', name: 'A', prefix: 'F1' }, 'debe ser de 4 caracteres'],
  ['peru', { documentType: 'invoice', name: 'A', prefix: 'f001' }, '"Factura de venta", the prefix debe'],
  ['peru', { documentType: 'saleTicket', name: 'A', prefix: 'F001' }, 'iniciar con la letra B'],
  ['peru', { documentType: 'creditNote', name: 'A', autoincrement: false }, 'debe ser también automática'],
  ['peru', { documentType: 'estimate', name: 'A' }, 'correlativo inicial es obligatorio'],
  ['peru', { documentType: 'estimate', name: 'A', nextInvoiceNumber: '0' }, 'mayor a 0'],
  ['peru', { documentType: 'estimate', name: 'A', nextInvoiceNumber: '1' }, undefined],

  ['colombia', { name: 'A' }, 'debes escribir un número inicial'],
  ['colombia', { name: 'A', nextInvoiceNumber: '1' }, undefined, { settings: notElectronic }],
  ['colombia', { name: 'A', nextInvoiceNumber: '1.001' }, 'número inicial no puede contener letras'],
  [
    'colombia',
    { ...range, maxInvoiceNumber: '5.000' },
    'final no puede contener',
    { settings: notElectronic },
  ],
  ['colombia', { ...range, maxInvoiceNumber: '0' }, undefined, { settings: notElectronic }],
  ['colombia', { ...range, maxInvoiceNumber: '' }, 'número final es obligatorio'],
  ['colombia', { ...range, maxInvoiceNumber: '5a' }, 'número final no puede contener letras'],
  ['colombia', range, '"Vigencia desde"'],
  ['colombia', { ...range, ...resolution, resolutionNumber: '' }, 'Número de resolución'],
  ['colombia', { ...range, ...resolution }, undefined],
  ['colombia', { startDate: '2028-01-01' }, 'cannot be earlier', { stored: { ...range, ...resolution } }],
  ['colombia', { name: 'B' }, undefined, { stored: { ...range, ...resolution, endDate: '2026-12-31' } }],
  // Fields that a manual number template hides aren't checked.
  ['colombia', { name: 'A', autoincrement: false, ...resolution }, undefined],
  ['colombia', { nextInvoiceNumber: '2' }, undefined, { stored: { documentType: 'estimate' } }],

  ['republicaDominicana', { name: 'A' }, 'campo tipo es obligatorio'],
  ['republicaDominicana', { ...ncf, subtype: 'INVOICE_B01', nextInvoiceNumber: '1' }, 'fecha de vencimiento'],
  ['republicaDominicana', { ...ncf, branchOffice: '', nextInvoiceNumber: '1' }, 'sucursal'],
  ['republicaDominicana', ncf, 'debes escribir un número inicial'],
  ['republicaDominicana', { ...ncf, nextInvoiceNumber: '12a' }, 'no puede contener letras'],
  ['republicaDominicana', { ...ncf, nextInvoiceNumber: '1234567890' }, 'entre 1 y 9'],
  ['republicaDominicana', { ...ncf, nextInvoiceNumber: '999999999' }, undefined],
  ['republicaDominicana', { ...ncf, nextInvoiceNumber: '1', maxInvoiceNumber: '0' }, 'número final debe'],
  ['republicaDominicana', { name: 'B' }, undefined, { stored: { ...storedNcf, maxInvoiceNumber: '0' } }],
  [
    'republicaDominicana',
    { maxInvoiceNumber: 0 },
    'número final debe',
    { stored: { ...storedNcf, maxInvoiceNumber: 9 } },
  ],
  ['republicaDominicana', { documentType: 'estimate', name: 'A', nextInvoiceNumber: '1' }, undefined],

  ['argentina', {}, 'seleccionar el documento'],
  ['argentina', { documentType: 'estimate' }, 'seleccionar el tipo de documento'],
  ['argentina', { ...debitNotes, prefix: '' }, 'punto de venta es obligatorio'],
  ['argentina', { ...debitNotes, prefix: '123456' }, 'máximo 5 dígitos'],
  ['argentina', debitNotes, 'número inicial es obligatorio'],
  ['argentina', { ...debitNotes, nextInvoiceNumber: '123456789' }, 'máximo 8 dígitos'],
  ['argentina', { ...debitNotes, nextInvoiceNumber: '0' }, undefined],
  ['argentina', { documentType: 'invoice', subtype: 'INVOICE_A', name: 'A', prefix: '1' }, undefined],
  // The letter of an invoice doesn't apply to credit notes.
  [
    'argentina',
    { documentType: 'creditNote' },
    'seleccionar el tipo',
    { stored: { subDocumentType: 'INVOICE_A' } },
  ],
])(
  'in %s, after the user has entered %o, the error is: %s',
  async (country, typed, expected, initialState) => {
    const context = await filledForm(country, typed, initialState);
    // The checks run once, on the finished record, so errors that existed only between two typed
    // values don't count.
    const error = firstProblem(context, context.countryRules.checks)?.message;
    // A part of the message is enough to tell the checks apart. For a valid form the result has to
    // be undefined, or an unexpected error would go unnoticed.
    if (expected) expect(error).toContain(expected);
    else expect(error).toBeUndefined();
  },
);

/**
 * The placeholder that `bodyOf` sends for a new template. It stays even after a type is chosen,
 * unless the country's own body replaces it, as in Costa Rica and Argentina.
 */
const noDocumentType = { value: null, name: '' };

// The third column is the part of the body that matters to the row. Several rows are about
// changing one's mind: in Peru, going from "estimate" back to "invoice" has to bring back the
// stored electronic numbering and text. A new template and a stored one can also differ for the
// same input: a Peruvian estimate sends `isElectronic` as undefined if it is new, and as false if
// it was electronic before.
it.each<[CountryVersion, Record<string, unknown>, object, InitialState?]>([
  ['mexico', { nextInvoiceNumber: '1' }, { documentType: undefined, documentTypeTemp: noDocumentType }],
  [
    'mexico',
    {},
    { documentType: 'remission', documentTypeTemp: undefined },
    { stored: { documentType: 'remission' } },
  ],
  [
    'peru',
    { documentType: 'estimate' },
    { documentType: 'estimate', documentTypeTemp: noDocumentType, isElectronic: undefined },
  ],
  ['peru', { documentType: 'estimate' }, { isElectronic: false }, { stored: { isElectronic: true } }],
  ['peru', { documentType: 'saleTicket' }, { isElectronic: false }, { stored: { isElectronic: false } }],
  [
    'peru',
    { isElectronic: true, documentType: 'saleTicket' },
    { isElectronic: true },
    { stored: { isElectronic: false } },
  ],
  [
    'peru',
    { documentType: ['estimate', 'invoice'] },
    { isElectronic: true, invoiceText: 'Nº 211' },
    { stored: { isElectronic: true, invoiceText: 'Nº 211' } },
  ],
  ['peru', { isElectronic: true }, { autoincrement: true }, { stored: { autoincrement: false } }],
  [
    'costaRica',
    { documentType: 'exportInvoice' },
    {
      documentType: 'invoice',
      subDocumentType: 'EXPORT_INVOICE',
      documentTypeTemp: { value: 'exportInvoice', name: 'Factura de exportación' },
    },
  ],
  [
    'costaRica',
    { documentType: 'invoice' },
    { documentType: 'invoice', subDocumentType: null },
    { stored: { subDocumentType: 'EXPORT_INVOICE' } },
  ],
  [
    'republicaDominicana',
    // The key and the code of this type have different numbers.
    { subtype: 'INVOICE_E47' },
    { subDocumentType: 'INVOICE_E47', subDocumentTypeTemp: { code: 'E46' }, isDefault: false },
  ],
  [
    'republicaDominicana',
    {},
    { subDocumentType: 'CREDIT_NOTE_NO_NCF', isElectronic: false },
    {
      stored: {
        documentType: 'creditNote',
        subDocumentType: { code: '', name: 'Sin NCF' },
        isElectronic: false,
      },
    },
  ],
  ['republicaDominicana', { documentType: 'estimate' }, { subDocumentType: undefined, isElectronic: false }],
  [
    'argentina',
    { documentType: 'invoice', subtype: 'INVOICE_A' },
    {
      nextInvoiceNumber: '1',
      documentTypeTemp: { value: 'invoice' },
      subDocumentTypeTemp: { value: 'INVOICE_A', name: 'Factura tipo A' },
    },
  ],
  // A stored number template keeps its next number.
  [
    'argentina',
    {},
    { nextInvoiceNumber: '124', subDocumentType: 'INVOICE_X', invoiceText: 'CAI 7' },
    {
      stored: {
        subDocumentType: 'INVOICE_X',
        isElectronic: true,
        nextInvoiceNumber: 124,
        invoiceText: 'CAI 7',
      },
    },
  ],
  [
    'argentina',
    { documentType: 'remission' },
    { subDocumentType: null, isElectronic: false, invoiceText: null },
    { stored: { subDocumentType: 'INVOICE_A', isElectronic: true, invoiceText: 'CAI 7' } },
  ],
])(
  'in %s, after the user has entered %o, the template is sent with %o',
  async (country, typed, sent, initialState) => {
    // Properties that a row doesn't list are ignored, such as the `autoincrement: true` of a new
    // draft.
    expect(bodyOf(await filledForm(country, typed, initialState))).toMatchObject(sent);
  },
);

// Both rows choose the same new type and differ just in the stored one, so they show that the lock
// follows the stored document type and not the current choice.
it.each([
  ['transactionIn', false],
  ['creditNote', true],
] as const)(
  'the document type of a stored Dominican template for %s is locked: %s',
  async (documentType, locked) => {
    const change = { documentType: 'debitNote' };
    const context = await filledForm('republicaDominicana', change, { stored: { documentType } });
    // Relies on the document type being the first field of this country's form.
    const [documentField] = context.countryRules.fields;
    // A field without `locked` would give false here too, so it is the row for "creditNote" that
    // proves the condition exists.
    expect(documentField && 'locked' in documentField && documentField.locked?.(context)).toBe(locked);
  },
);

/**
 * The number 77 and the dates repeat those of `resolution`. The space before the first number is a
 * non-breaking one, and the comparison is exact, so a normal space would fail.
 */
const resolutionText = (first: number, last: number): string =>
  `Autorización de numeración de facturación N°77 de 2027-01-10 Modalidad Factura Electrónica Desde N°\u00a0${first} hasta ${last} con vigencia hasta 2027-12-31`;
/**
 * Partly used: the text says 1 to 500, but the next number is 124. This gap shows whether a
 * rewritten text takes its first number from the old text or from the next number.
 */
const usedTemplate = {
  ...resolution,
  nextInvoiceNumber: '124',
  maxInvoiceNumber: '500',
  invoiceText: resolutionText(1, 500),
};

// Starting from `usedTemplate`, a final number of 900 gives 1 to 900, since the range is just
// extended. The new resolution number 78 gives 124 to 10000. A next number of 501 lies beyond the
// old end of 500, so the text says 501 to 900.
it.each<[string, Record<string, unknown>, string | undefined, InitialState?]>([
  [
    'is empty until all fields of the resolution are filled',
    { ...range, startDate: '2027-01-10' },
    undefined,
  ],
  [
    'stays as it is if there is no final number',
    { resolutionNumber: '78' },
    'Propia',
    { stored: { ...usedTemplate, maxInvoiceNumber: 0, invoiceText: 'Propia' } },
  ],
  ['is written from the fields of the resolution', { ...range, ...resolution }, resolutionText(1, 500)],
  ['replaces a typed text', { invoiceText: 'Mía', ...range, ...resolution }, resolutionText(1, 500)],
  [
    'keeps the first number of the range',
    { maxInvoiceNumber: '900' },
    resolutionText(1, 900),
    { stored: usedTemplate },
  ],
  [
    'starts at the next number if it has a new resolution number',
    { resolutionNumber: '78', maxInvoiceNumber: '10000' },
    resolutionText(124, 10000).replace('77', '78'),
    { stored: usedTemplate },
  ],
  [
    'starts at the new first number of a new range',
    { nextInvoiceNumber: '501', maxInvoiceNumber: '900' },
    resolutionText(501, 900),
    { stored: usedTemplate },
  ],
])('the text of a Colombian resolution %s', async (_, typed, text, initialState) => {
  // Read from the record and not from the body, because the handlers write the text while the user
  // is still typing.
  expect((await filledForm('colombia', typed, initialState)).record.invoiceText).toBe(text);
});
