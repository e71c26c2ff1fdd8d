/*
 * Cuts JSON responses down to the fields named in two tables, one for single records and one for
 * lists. `filterResponse` lets the route answer first, takes the resource from the path, chooses
 * the table by the form of the body and has `pickFields` copy the named fields, level by level.
 * The shapes of single records are built with `allFieldsOf`, which ties them to the app's types: a
 * field added to a type doesn't compile until it is listed here. List shapes have no such check.
 */
import type { MiddlewareHandler } from 'hono';
import type { CompanyDetails } from '@/core/company';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Bill } from '@/views/bills/billsService';
import type { Contact } from '@/views/contacts/contactsService';
import type { Estimate } from '@/views/estimates/estimatesService';
import type { Expense } from '@/views/expenses/expensesService';
import type { Invoice } from '@/views/invoices/invoicesService';
import type { Item } from '@/views/items/itemsService';
import type { Payment } from '@/views/payments/paymentsService';
import type { Remission } from '@/views/remissions/remissionsService';
import type { Seller } from '@/views/sellers/sellersService';
import type { TransportationReceipt } from '@/views/transportation-receipts/receiptsService';
import { isJsonObject } from './fields';

/**
 * Removes all fields that the real service doesn't return, so that the app can't come to depend on them:
 *
 *   pickFields({ id: 3, total: 50, client: { id: 2, name: 'Ana' } }, ['id', { client: 'name' }])
 *   // { id: 3, client: { name: 'Ana' } }
 */
function pickFields(value: unknown, shape: Shape): unknown {
  // Each row gets the same shape, so a shape doesn't say whether a field holds one record or
  // several.
  if (Array.isArray(value)) return value.map((row) => pickFields(row, shape));
  // Plain values pass even where a nested shape is expected: a link that holds only an id, such as
  // `estimate: '5'`, stays '5'.
  if (!isJsonObject(value)) return value;
  const [fields, nestedShapes] = typeof shape === 'string' ? [shape, {}] : shape;
  // An empty text splits into one empty name, which matches no ordinary field. That is how `['', {
  // items: ... }]` lets only nested records through.
  const names = new Set(fields.split(' '));
  // Goes through the value's fields, not the shape's, so a field that the record lacks isn't added
  // and the order stays the same.
  return Object.fromEntries(
    Object.entries(value).flatMap(([name, field]) => {
      const nestedShape = nestedShapes[name];
      // A nested shape takes precedence over the list of names.
      if (nestedShape) return [[name, pickFields(field, nestedShape)]];
      // A field listed by name alone passes whole, with everything inside it. To filter its
      // contents, give it a nested shape instead.
      return names.has(name) ? [[name, field]] : [];
    }),
  );
}

/** The names of the fields, then the shapes of nested records: `['id total', { client: 'id name' }]`. */
type Shape = string | [fields: string, nested: { [name: string]: Shape }];

/**
 * Splits a text type at its spaces: `Words<'id name'>` is `'id' | 'name'`. It needs literal types;
 * a plain `string` stays `string`, and then `allFieldsOf` would find no field missing.
 */
type Words<Text> = Text extends `${infer First} ${infer Rest}` ? First | Words<Rest> : Text;

/** The shape with all fields of `T`. If one is missing, the type error names it. */
const allFieldsOf =
  <T>() =>
  <const Fields extends string, Nested extends string>(
    fields: [keyof T] extends [Words<Fields> | Nested] ? Fields[] : Exclude<keyof T, Words<Fields> | Nested>,
    nested: { [name in Nested]: Shape },
  ): Shape => [(fields as string[]).join(' '), nested];

/**
 * These lists are shared, so adding a field to one adds it to the response of each resource that
 * uses it.
 */
const idAndName = 'id name';
const currency = 'code symbol exchangeRate';
const priceList = 'id name type value main status';
const retention = 'id name percentage amount type status';
const file = 'id name url';
const payment = 'id date number paymentMethod amount';
const instalment = 'number dueDate amount totalPayed missingAmount';
const tax = 'id name percentage';
/**
 * This is the whole shape of the warehouse list, and `item` extends it with two quantities by
 * putting it into a longer text.
 */
const warehouse = 'id name status address isDefault observations';
/**
 * What an invoice shows of its estimate and remissions. It names no invoices, just as
 * `linkedInvoice` names no estimate or remissions, so linked documents end after one level.
 */
const linkedDocument = 'id date number observations total';
/**
 * Without the `Shape` annotation, TypeScript would infer an ordinary array here instead of the
 * pair that `Shape` asks for.
 */
const linkedInvoice: Shape = ['id date observations total', { numberTemplate: 'number' }];
/**
 * Serves both the items and the categories of a bill.
 */
const purchaseLine: Shape = [
  'id name reference description observations price quantity discount total',
  { tax },
];
/**
 * Used by estimates and remissions through `billableFields`. Invoices spell out their own line,
 * which also has `remission` and the type of each tax, so a new line field may have to be added in
 * both places.
 */
const salesLine: Shape = [
  'id name reference description quantity price discount discountObject total priceLists importRequest',
  { tax },
];
/**
 * Has no type annotation on purpose of the check: `allFieldsOf` needs the exact names. As
 * `Record<string, Shape>`, they would widen to `string` and no missing field would be reported.
 */
const billableFields = {
  client: idAndName,
  seller: idAndName,
  warehouse: idAndName,
  priceList,
  currency,
  items: salesLine,
  comments: 'id comment',
};
/**
 * The first, empty call sets the type, so that the second can infer the literal names. The check
 * works in one direction only: a missing field is an error, but a name that the type doesn't have
 * compiles. This shape and the three below serve single records and lists alike.
 */
const numberTemplate = allFieldsOf<NumberTemplate>()(
  [
    'id name documentType subDocumentType prefix nextInvoiceNumber maxInvoiceNumber autoincrement isDefault',
    'isElectronic invoiceText resolutionNumber startDate endDate branchOffice status idParent number',
  ],
  {},
);
const seller = allFieldsOf<Seller>()(['id name identification observations status'], {});
/**
 * `accounting` has an empty list of names, so only its two nested accounts pass, each with id and
 * name.
 */
const contact = allFieldsOf<Contact>()(
  [
    'id name nameObject status identification email phonePrimary phoneSecondary mobile phone observations type',
    'address statementAttached thirdType thirdsType fiscalId regime cfdiUse kindOfPerson fiscalResidence',
    'ivaCondition defaultInvoiceResolution',
  ],
  {
    identificationObject: 'type number dv kindOfPerson',
    priceList,
    term: 'id name days',
    seller: idAndName,
    accounting: ['', { accountReceivable: idAndName, debtToPay: idAndName }],
    fiscalResponsabilities: 'id value',
    internalContacts: 'id name lastName email phone mobile',
  },
);
/**
 * `children` of a category is listed by name alone, so subcategories come through unfiltered at
 * any depth.
 */
const item = allFieldsOf<Item>()(
  [
    'id name description reference status type itemType productKey tariffHeading hasNoIvaDays noIvaDaysCategory',
    'discount unit',
  ],
  {
    price: 'idPriceList name price type value',
    tax,
    category: 'id name description type children readOnly',
    inventory: [
      'unit unitCost initialQuantity availableQuantity negativeSale',
      { warehouses: `${warehouse} initialQuantity availableQuantity` },
    ],
    customFields: 'id key name type value',
    images: 'name url',
  },
);

/** These fields of the shared document type are for purchases. */
type WithoutPurchases<T> = Omit<T, 'purchases' | 'categories'>;

/** The fields of a single record. A save returns them, too. */
const recordShapes: Record<string, Shape> = {
  invoices: allFieldsOf<WithoutPurchases<Invoice>>()(
    [
      'id status date dueDate contingency total balance totalPaid retentionsTotal retentionsTotalInCurrecyInvoice',
      'numberQuotas periodicity type operationType saleType saleCondition saleConcept startDateService',
      'endDateService paymentType cfdiUse paymentForm paymentMethod deliveryTerm economicActivity anotation',
      'observations includePdf xml regimeClient accountNumber saleConditionDescription termsConditions retentions',
    ],
    {
      client: idAndName,
      numberTemplate: 'id prefix number fullNumber documentType isElectronic',
      stamp: 'legalStatus generateStamp',
      currency,
      items: [
        'id name reference description price quantity discount discountObject importRequest total remission',
        { tax: 'id name type percentage' },
      ],
      payments: payment,
      estimate: linkedDocument,
      remissions: linkedDocument,
      comments: 'id comment',
      attachments: file,
      quotas: instalment,
      seller: idAndName,
      warehouse: idAndName,
      priceList: idAndName,
      costCenter: idAndName,
    },
  ),
  estimates: allFieldsOf<WithoutPurchases<Estimate>>()(
    ['id number status date dueDate total anotation observations includePdf'],
    {
      ...billableFields,
      invoices: linkedInvoice,
      numberTemplate: 'id',
    },
  ),
  remissions: allFieldsOf<WithoutPurchases<Remission>>()(
    ['id number status documentName date dueDate total anotation observations'],
    {
      ...billableFields,
      invoice: linkedInvoice,
    },
  ),
  bills: allFieldsOf<
    Omit<Bill, 'items' | 'categories' | 'seller' | 'priceList' | 'anotation' | 'comments'>
  >()(
    [
      'id date dueDate status observations subjectToProportionality total totalPaid balance retentionsTotal',
      'termsConditions decimalPrecision',
    ],
    {
      numberTemplate: 'prefix number informalProvider',
      provider: idAndName,
      warehouse: idAndName,
      currency,
      purchases: ['', { items: purchaseLine, categories: purchaseLine }],
      retentions: retention,
      payments: payment,
      stamp: 'legalStatus',
    },
  ),
  payments: allFieldsOf<Payment & Pick<Expense, 'type' | 'attachments' | 'categories' | 'retentions'>>()(
    ['id date number amount paymentMethod anotation observations retentionsTotal type'],
    {
      client: 'id name email',
      bankAccount: idAndName,
      currency,
      numberTemplate: 'number documentType',
      invoices: ['id number date amount balance total', { quota: instalment, retentions: retention }],
      bills: 'id number date amount balance total totalPaid retentions',
      attachments: file,
      categories: ['id name price quantity observations description', { tax }],
      retentions: retention,
    },
  ),
  contacts: contact,
  items: item,
  sellers: seller,
  'number-templates': numberTemplate,
  'transportation-receipts': allFieldsOf<TransportationReceipt>()(
    [
      'id number date dateShipping transferReason transferModality weight packages anotation status',
      'isElectronicResolution pdf',
    ],
    {
      numberTemplate: 'name number prefix',
      client: 'id name email',
      origin: 'id',
      destination: 'id',
      route: ['addressOrigin addressDestination', { districtOrigin: 'id', districtDestination: 'id' }],
      transporter: ['licenseNumber vehiclePlate', { contact: 'id name email' }],
      items: 'name quantity images',
      stamp: 'emissionStatus',
      invoice: 'id',
    },
  ),
  company: allFieldsOf<CompanyDetails>()(
    [
      'id uuid applicationVersion name nameObject email phone logo profile regime regimes kindOfPerson',
      'identification identificationObject fiscalResponsabilities ivaCondition conditionIibb numberIibb',
      'activityStartDate economicActivities economicActivity setTest decimalPrecision calculationScale tradeName',
      'website address dictionary multicurrency isActiveNoIvaDay showNoIvaDaysOnItems invoicePreferences settings',
      'interfaceSettings legalRepresentative sector employeesNumber membership registryDate seenTutorialWizard',
    ],
    { currency },
  ),
};

/** The fields of the records in a list, which are fewer for most kinds. */
const listShapes: Record<string, Shape> = {
  invoices: [
    'id date total balance status',
    {
      client: 'name',
      numberTemplate: 'prefix number documentType isElectronic',
      stamp: 'legalStatus',
      currency: 'symbol exchangeRate',
    },
  ],
  estimates: [
    'id number date observations total status',
    { client: 'name', seller: 'name', currency: 'symbol' },
  ],
  remissions: ['id documentName number date total status', { client: 'name', currency: 'symbol' }],
  bills: [
    'id date total balance',
    {
      provider: 'name',
      numberTemplate: 'prefix number',
      currency,
      purchases: ['', { items: 'id price' }],
    },
  ],
  payments: ['id number amount date', { client: 'name', categories: 'name', currency: 'symbol' }],
  contacts: contact,
  items: item,
  sellers: seller,
  'number-templates': numberTemplate,
  'transportation-receipts': [
    'id number isElectronicResolution status date',
    { client: 'name', stamp: 'emissionStatus' },
  ],
  taxes: 'id name percentage type status',
  retentions: 'id name percentage type status',
  currencies: 'id code symbol exchangeRate status',
  'price-lists': priceList,
  warehouses: warehouse,
  terms: 'id name days',
  'bank-accounts': idAndName,
  'cost-centers': 'id name status',
  'custom-fields': 'id name key type options defaultValue settings status',
};

/** Removes the fields that aren't in the shapes above from all responses with records. */
export const filterResponse: MiddlewareHandler = async (c, next) => {
  // The route has to finish first, because `c.res` holds its answer only afterwards.
  await next();
  // '/api/v1/invoices/12/open' gives 'invoices' and '/12/open'. For another path both are empty,
  // no table has an entry and the response stays as it is. Of the paths below a resource, only a
  // numeric id, that id with '/open', and '/query' are filtered, so '/invoices/12/pdf' isn't.
  // Failed responses keep their error details.
  const [, resource = '', rest = ''] = /\/api\/v1\/([\w-]+)(.*)$/.exec(c.req.path) ?? [];
  // Other responses, such as those with files or check digits, stay as they are.
  if (
    !c.res.ok ||
    !(listShapes[resource] ?? recordShapes[resource]) ||
    !/^(\/(\d+(\/open)?|query))?$/.test(rest)
  )
    return;
  // A body can be read only once, so from here on the response has to be replaced, even if no
  // field is removed.
  const body: unknown = await c.res.json();
  // A page wraps its rows in `data`, next to `metadata`.
  const isPage = isJsonObject(body) && 'metadata' in body;
  // The body decides, not the path: the same path can return a list when it is read and a single
  // record when something is saved to it.
  const shape = (isPage || Array.isArray(body) ? listShapes : recordShapes)[resource];
  // In a page, only the rows are filtered; `metadata` and other fields beside them stay.
  const filtered = isPage ? { ...body, data: pickFields(body.data, shape!) } : pickFields(body, shape!);
  // Passing the old response as the second argument carries over its status and headers.
  c.res = new Response(JSON.stringify(filtered), c.res);
};
