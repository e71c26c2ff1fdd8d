/*
 * Cuts the sandbox's JSON answers down to the fields that the shapes below name. `answers` lets
 * the handler finish, reads the resource from the path and takes a shape from `rows` for a list or
 * from `records` for a single object. `pickFields` then walks the answer and its shape side by
 * side and leaves out what the shape doesn't name. `allFieldsOf` ties most shapes of whole records
 * to the app's own types, so that the type check fails when a type gets a field that its shape
 * doesn't name. The shapes hold no state and are shared by all requests.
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

/** The fields that are answered as they stand, then the records within the record, with theirs. */
type Shape = string | [fields: string, parts: { [name: string]: Shape }];

/**
 * Turns a text of names into a union: "id name" becomes 'id' | 'name'. It also works on a union of
 * texts, so a long list of fields can be split over several strings. The texts must stay literals:
 * for a plain `string` the result is `string`, every key would count as named, and the check in
 * `allFieldsOf` would pass without checking.
 */
type Names<Text> = Text extends `${infer First} ${infer Rest}` ? First | Names<Rest> : Text;

/** Types name each field of the app's record that has no place here: what isn't named isn't answered. */
const allFieldsOf =
  <T>() =>
  <const Fields extends string, Parts extends string>(
    fields: [keyof T] extends [Names<Fields> | Parts] ? Fields[] : Exclude<keyof T, Names<Fields> | Parts>,
    parts: { [name in Parts]: Shape },
  ): Shape => [(fields as string[]).join(' '), parts];

/**
 * The pieces from here to `quote` are shared by several shapes and are not compared with a type.
 * If the app reads a new field of such a nested record, nothing but the missing value tells that
 * it must be added here.
 */
const named = 'id name';
const money = 'code symbol exchangeRate';
const priceList = 'id name type value main status';
const withheld = 'id name percentage amount type status';
const file = 'id name url';
const paid = 'id date number paymentMethod amount';
const quota = 'number dueDate amount totalPayed missingAmount';
const tax = 'id name percentage';
const warehouse = 'id name status address isDefault observations';
const linked = 'id date number observations total';
/**
 * A part cuts the nested record as well: of a number template {id: '1', number: '7'}, this shape
 * answers {number: '7'}.
 */
const billed: Shape = ['id date observations total', { numberTemplate: 'number' }];
const bought: Shape = ['id name reference description observations price quantity discount total', { tax }];
const quoted: Shape = [
  'id name reference description quantity price discount discountObject total priceLists importRequest',
  { tax },
];
/**
 * Spread into the shapes of estimates and remissions. There its keys count as named parts, so
 * removing one makes the type check fail in both places.
 */
const quote = {
  client: named,
  seller: named,
  warehouse: named,
  priceList,
  currency: money,
  items: quoted,
  comments: 'id comment',
};
/**
 * Used in both tables, so a number template in a list has the same fields as a single one. The
 * same is true of contacts, items and sellers.
 */
const numbering = allFieldsOf<NumberTemplate>()(
  [
    'id name documentType subDocumentType prefix nextInvoiceNumber maxInvoiceNumber autoincrement isDefault',
    'isElectronic invoiceText resolutionNumber startDate endDate branchOffice status idParent number',
  ],
  {},
);
const seller = allFieldsOf<Seller>()(['id name identification observations status'], {});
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
    seller: named,
    accounting: ['', { accountReceivable: named, debtToPay: named }],
    fiscalResponsabilities: 'id value',
    internalContacts: 'id name lastName email phone mobile',
  },
);
/**
 * The stock is listed per warehouse: these rows have the usual warehouse fields and two
 * quantities, joined into one text.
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

/**
 * Takes two fields out of the check, because the shapes of invoices, estimates and remissions
 * don't name them. If a handler put them at the top level of such a record, they would be left out
 * of the answer.
 */
type Sale<T> = Omit<T, 'purchases' | 'categories'>;

/** What is answered of one record; saves answer that, too. */
const records: Record<string, Shape> = {
  invoices: allFieldsOf<Sale<Invoice>>()(
    [
      'id status date dueDate contingency total balance totalPaid retentionsTotal retentionsTotalInCurrecyInvoice',
      'numberQuotas periodicity type operationType saleType saleCondition saleConcept startDateService',
      'endDateService paymentType cfdiUse paymentForm paymentMethod deliveryTerm economicActivity anotation',
      'observations includePdf xml regimeClient accountNumber saleConditionDescription termsConditions retentions',
    ],
    {
      client: named,
      numberTemplate: 'id prefix number fullNumber documentType isElectronic',
      stamp: 'legalStatus generateStamp',
      currency: money,
      items: [
        'id name reference description price quantity discount discountObject importRequest total remission',
        { tax: 'id name type percentage' },
      ],
      payments: paid,
      estimate: linked,
      remissions: linked,
      comments: 'id comment',
      attachments: file,
      quotas: quota,
      seller: named,
      warehouse: named,
      priceList: named,
      costCenter: named,
    },
  ),
  estimates: allFieldsOf<Sale<Estimate>>()(
    ['id number status date dueDate total anotation observations includePdf'],
    {
      ...quote,
      invoices: billed,
      numberTemplate: 'id',
    },
  ),
  remissions: allFieldsOf<Sale<Remission>>()(
    ['id number status documentName date dueDate total anotation observations'],
    {
      ...quote,
      invoice: billed,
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
      provider: named,
      warehouse: named,
      currency: money,
      purchases: ['', { items: bought, categories: bought }],
      retentions: withheld,
      payments: paid,
      stamp: 'legalStatus',
    },
  ),
  payments: allFieldsOf<Payment & Pick<Expense, 'type' | 'attachments' | 'categories' | 'retentions'>>()(
    ['id date number amount paymentMethod anotation observations retentionsTotal type'],
    {
      client: 'id name email',
      bankAccount: named,
      currency: money,
      numberTemplate: 'number documentType',
      invoices: ['id number date amount balance total', { quota, retentions: withheld }],
      bills: 'id number date amount balance total totalPaid retentions',
      attachments: file,
      categories: ['id name price quantity observations description', { tax }],
      retentions: withheld,
    },
  ),
  contacts: contact,
  items: item,
  sellers: seller,
  'number-templates': numbering,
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
    { currency: money },
  ),
};

/** Lists tell less of most records. */
const rows: Record<string, Shape> = {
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
      currency: money,
      purchases: ['', { items: 'id price' }],
    },
  ],
  payments: ['id number amount date', { client: 'name', categories: 'name', currency: 'symbol' }],
  contacts: contact,
  items: item,
  sellers: seller,
  'number-templates': numbering,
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
  'bank-accounts': named,
  'cost-centers': 'id name status',
  'custom-fields': 'id name key type options defaultValue settings status',
};

/**
 * With the shape ['id', { tax: 'id name' }], the record {id: '1', note: 'x', tax: [{id: '2', type:
 * 'y'}]} becomes {id: '1', tax: [{id: '2'}]}. A field that is named but missing in the record is
 * not added.
 */
function pickFields(value: unknown, shape: Shape): unknown {
  // A list takes the shape of its rows, so a shape doesn't say whether a field holds one record or
  // several.
  if (Array.isArray(value)) return value.map((row) => pickFields(row, shape));
  // Null, numbers and texts are kept even where the shape expects a nested record, such as a
  // seller that is null.
  if (!isJsonObject(value)) return value;
  const [fields, parts] = typeof shape === 'string' ? [shape, {}] : shape;
  // A plain field passes with everything inside it: `settings` of the company is not cut further.
  // To limit a nested record, name it among the parts instead.
  const plain = new Set(fields.split(' '));
  return Object.fromEntries(
    Object.entries(value).flatMap(([name, part]) => {
      // Parts come first, so a name that is in both places is still cut. The empty list makes
      // `flatMap` drop the field.
      const shape = parts[name];
      return shape ? [[name, pickFields(part, shape)]] : plain.has(name) ? [[name, part]] : [];
    }),
  );
}

/** Lets nothing out that the service wouldn't tell. */
export const answers: MiddlewareHandler = async (c, next) => {
  // The handler must run first, because only then is there an answer to cut.
  await next();
  // "/sandbox/main/api/v1/items/1/open" gives the resource "items" and the rest "/1/open". The
  // check below accepts no rest, an id, an id with "/open", and "/query"; "/1/attachment" is
  // passed on uncut. Refusals are passed on as well, so their code and message reach the app.
  const [, resource = '', rest = ''] = /\/api\/v1\/([\w-]+)(.*)$/.exec(c.req.path) ?? [];
  // Beside records there are files, mail and check digits.
  if (!c.res.ok || !(rows[resource] ?? records[resource]) || !/^(\/(\d+(\/open)?|query))?$/.test(rest))
    return;
  // This uses up the body, which is why a new response is needed below even if no field was
  // dropped. A successful answer that gets here must have JSON as its body; an empty one would
  // make this call fail.
  const answer: unknown = await c.res.json();
  const isPage = isJsonObject(answer) && 'metadata' in answer;
  // Both tables together decide whether an answer is cut, but the form of the answer decides which
  // one is used. A resource that is in one table only must therefore answer in that form: `taxes`
  // with a list, `company` with a single object.
  const shape = (isPage || Array.isArray(answer) ? rows : records)[resource];
  // In a page, just the rows in `data` are cut; the metadata stays as it is.
  const told = isPage ? { ...answer, data: pickFields(answer.data, shape!) } : pickFields(answer, shape!);
  // The old response is passed as the options, which carries over its status and headers.
  c.res = new Response(JSON.stringify(told), c.res);
};
