/*
 * Defines short reference lists that other demo records point to by id, key or position. Each is a
 * `collection` whose builder drafts the rows in a fixed order and translates names for the
 * account. Apart from the cost centers, whose ids are written out, rows are numbered by position
 * from 1, so moving a row changes its id and what refers to it. All the lists here set
 * `alsoInEmptyAccounts`.
 */
import { collection, type Row } from '../store';
import { countries } from './countries';
import { translatorFor } from './wording';

/** The company's small lists, such as warehouses and payment terms. */

interface Warehouse extends Row {
  name: string;
  status: string;
  address: string;
  isDefault: boolean;
  observations: string;
}

export const warehouses = collection<Warehouse>(
  (account) => {
    const translate = translatorFor(account);
    // The first of these fields that isn't null or undefined is used, in the order `address`,
    // `description`, `street`. An empty string counts as present, so it stops the search. A
    // company without an address gets an empty text.
    const { address, description, street } = account.company.address ?? {};
    const drafts = [
      {
        name: translate('Principal', 'Main'),
        status: 'active',
        address: address ?? description ?? street ?? '',
      },
      { name: translate('Punto de venta', 'Shop'), status: 'active', address: '' },
      { name: translate('Antigua', 'Former'), status: 'inactive', address: '' },
    ];
    // An end of undefined makes `slice` keep all rows, while `oneWarehouse` leaves just the main
    // one. The main warehouse has to stay first, since the default is chosen by position.
    return drafts
      .slice(0, account.traits.oneWarehouse ? 1 : undefined)
      .map((row, index) => ({ ...row, id: String(index + 1), isDefault: index === 0, observations: '' }));
  },
  { alsoInEmptyAccounts: true },
);

interface CustomField extends Row {
  name: string;
  key: string;
  type: 'text' | 'optionsList' | 'int' | 'decimal' | 'date' | 'boolean';
  options: string[];
  /**
   * Text for every type of field. For a list of options it is the option itself and not its index.
   */
  defaultValue: string;
  settings: { isRequired: boolean };
  status: string;
}

/**
 * A draft has to give the name, key and type. Whatever else it leaves out, the id included, is
 * filled in when the rows are built.
 */
type CustomFieldDraft = Pick<CustomField, 'name' | 'key' | 'type'> & Partial<CustomField>;

export const customFields = collection<CustomField>(
  (account) => {
    const translate = translatorFor(account);
    // Demo items choose a size by its index here, so the order matters. The field's default is the
    // middle one.
    const sizes = [
      translate('Pequeño', 'Small'),
      translate('Mediano', 'Medium'),
      translate('Grande', 'Large'),
    ];
    const drafts: CustomFieldDraft[] = [
      { name: translate('Código de barras', 'Barcode'), key: 'barcode', type: 'text' },
      {
        name: translate('Tamaño', 'Size'),
        key: 'size',
        type: 'optionsList',
        options: sizes,
        defaultValue: sizes[1],
        settings: { isRequired: true },
      },
      { name: translate('Unidades por caja', 'Units a box'), key: 'unitsPerBox', type: 'int' },
      { name: translate('Peso en kilos', 'Weight in kilos'), key: 'weight', type: 'decimal' },
      {
        name: translate('Vencimiento', 'Best before'),
        key: 'bestBefore',
        type: 'date',
        defaultValue: '31/12/2027',
      },
      { name: translate('Frágil', 'Fragile'), key: 'fragile', type: 'boolean' },
      { name: translate('Color', 'Colour'), key: 'color', type: 'text', status: 'inactive' },
    ];
    // Added at the end, so that the other fields have the same ids in every country. This one gets
    // 8.
    if (account.traits.country === 'mexico') {
      drafts.push({ name: 'Pedimento de importación', key: 'importRequest', type: 'text' });
    }
    // The draft is spread last, so what it sets replaces the defaults. `settings` is replaced as a
    // whole and not merged.
    return drafts.map((draft, index) => ({
      id: String(index + 1),
      options: [],
      defaultValue: '',
      settings: { isRequired: false },
      status: 'active',
      ...draft,
    }));
  },
  { alsoInEmptyAccounts: true },
);

interface Term extends Row {
  name: string;
  days: string;
}

export const terms = collection<Term>(
  (account) => {
    const translate = translatorFor(account);
    // Zero is falsy, so it gets the name for cash, but its `days` are still stored as the text 0.
    return [0, 8, 15, 30, 60].map((days, index) => ({
      id: String(index + 1),
      name: days ? translate(`${days} días`, `${days} days`) : translate('De contado', 'Cash'),
      days: String(days),
    }));
  },
  { alsoInEmptyAccounts: true },
);

interface CostCenter extends Row {
  name: string;
  status: string;
}

export const costCenters = collection<CostCenter>(
  (account) => {
    const translate = translatorFor(account);
    // Demo invoices refer to cost centers 1 and 3, the inactive one among them, so these ids have
    // to stay as they are.
    return [
      { id: '1', name: translate('Mostrador', 'Counter'), status: 'active' },
      { id: '2', name: translate('Domicilios', 'Deliveries'), status: 'active' },
      { id: '3', name: translate('Feria de verano', 'Summer fair'), status: 'inactive' },
    ];
  },
  { alsoInEmptyAccounts: true },
);

interface BankAccount extends Row {
  name: string;
}

export const bankAccounts = collection<BankAccount>(
  (account) => {
    const translate = translatorFor(account);
    // The app books scanned receipts to "Banco 1". In English-speaking countries, the user has to choose an account.
    const bank = countries[account.traits.country].language === 'en' ? 'Bank 1' : 'Banco 1';
    // The bank has to stay first, because demo expenses take the first account unless a draft
    // overrides it.
    return [bank, translate('Caja general', 'Cash desk'), translate('Tarjeta de crédito', 'Credit card')].map(
      (name, index) => ({ id: String(index + 1), name }),
    );
  },
  { alsoInEmptyAccounts: true },
);

interface PriceList extends Row {
  name: string;
  status: string;
  type: 'amount' | 'percentage';
  /**
   * A percentage as text, or empty in the lists of type `amount`.
   */
  value: string;
  main: boolean;
}

export const priceLists = collection<PriceList>(
  (account) => {
    const translate = translatorFor(account);
    // Without `as const`, the types would widen to string before `map` runs, and the rows would no
    // longer fit `PriceList`.
    return [
      { name: 'General', status: 'active', type: 'amount' as const, value: '' },
      {
        name: translate('Mayoristas', 'Wholesale'),
        status: 'active',
        type: 'percentage' as const,
        value: '10',
      },
      {
        name: translate('Distribuidores', 'Distributors'),
        status: 'active',
        type: 'amount' as const,
        value: '',
      },
      {
        name: translate('Temporada pasada', 'Last season'),
        status: 'inactive',
        type: 'percentage' as const,
        value: '25',
      },
    ].map((row, index) => ({ ...row, id: String(index + 1), main: index === 0 }));
  },
  { alsoInEmptyAccounts: true },
);
