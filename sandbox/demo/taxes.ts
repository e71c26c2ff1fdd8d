/*
 * Derives the taxes and retentions of a demo account from one table of rules per country. Both
 * collections look up the rules by the account's country, put together drafts with numeric rates,
 * and pass them to `rows`, which adds the ids and formats the rates. Ids are positions in the
 * list, so the order of the drafts matters to whatever refers to a tax by its id. The rates are
 * sample data and are not calculated with here.
 */
import type { CountryVersion } from '@/core/company';
import { collection, type Row } from '../store';

/**
 * Taxes and retentions share this shape, though they live in separate collections with separate
 * ids.
 */
interface Tax extends Row {
  name: string;
  /**
   * A text with two decimals, such as "19.00", not a number.
   */
  percentage: string;
  type: string;
  /**
   * Either 'active' or 'inactive' in the rows made here.
   */
  status: string;
}

/**
 * What differs between countries. `taxes` uses `main` and `other`; `retentions` uses `withheld`
 * and `income`, and also takes the type of `main`.
 */
interface TaxRules {
  /** The main tax with its rates, the normal one first, and a former rate. */
  main: { type: string; rates: number[]; former: number };
  /**
   * A second tax besides the main one. It goes into the list as it is, so its fields have to fit
   * `Draft`.
   */
  other: { type: string; name: string; rate: number };
  /** The retentions: `withheld` is a part of the main tax, `income` a part of the price. */
  withheld: { name: string; rate: number };
  income: { type: string; name: string; rate: number };
}

/**
 * The number of main rates may differ: Peru has one, Argentina three. The first should remain the
 * normal one, as it becomes the tax with id "1".
 */
const rules: Record<CountryVersion, TaxRules> = {
  colombia: {
    main: { type: 'IVA', rates: [19, 5], former: 16 },
    other: { type: 'ICO', name: 'Impuesto al consumo', rate: 8 },
    withheld: { name: 'Retención de IVA', rate: 15 },
    income: { type: 'FUENTE', name: 'Retención en la fuente', rate: 2.5 },
  },
  peru: {
    main: { type: 'IGV', rates: [18], former: 19 },
    other: { type: 'ISC', name: 'Impuesto selectivo al consumo', rate: 10 },
    withheld: { name: 'Retención de IGV', rate: 3 },
    income: { type: 'RENTA', name: 'Retención de renta', rate: 8 },
  },
  mexico: {
    main: { type: 'IVA', rates: [16, 8], former: 15 },
    other: { type: 'IEPS', name: 'IEPS', rate: 8 },
    withheld: { name: 'Retención de IVA', rate: 10.67 },
    income: { type: 'ISR', name: 'Retención de ISR', rate: 10 },
  },
  costaRica: {
    main: { type: 'IVA', rates: [13, 4], former: 10 },
    other: { type: 'ISC', name: 'Impuesto selectivo de consumo', rate: 10 },
    withheld: { name: 'Retención de IVA', rate: 6 },
    income: { type: 'RENTA', name: 'Retención de renta', rate: 2 },
  },
  republicaDominicana: {
    main: { type: 'ITBIS', rates: [18, 16], former: 13 },
    other: { type: 'PROPINA', name: 'Propina legal', rate: 10 },
    withheld: { name: 'Retención de ITBIS', rate: 30 },
    income: { type: 'ISR', name: 'Retención de ISR', rate: 10 },
  },
  argentina: {
    main: { type: 'IVA', rates: [21, 10.5, 27], former: 19 },
    other: { type: 'IIBB', name: 'Percepción de IIBB', rate: 3 },
    withheld: { name: 'Retención de IVA', rate: 50 },
    income: { type: 'GANANCIAS', name: 'Retención de ganancias', rate: 2 },
  },
  panama: {
    main: { type: 'ITBMS', rates: [7, 10], former: 5 },
    other: { type: 'ISC', name: 'Impuesto selectivo al consumo', rate: 5 },
    withheld: { name: 'Retención de ITBMS', rate: 50 },
    income: { type: 'RENTA', name: 'Retención de renta', rate: 10 },
  },
  chile: {
    main: { type: 'IVA', rates: [19], former: 18 },
    other: { type: 'ILA', name: 'Impuesto a las bebidas', rate: 10 },
    withheld: { name: 'Retención de IVA', rate: 19 },
    income: { type: 'RENTA', name: 'Retención de honorarios', rate: 14.5 },
  },
  spain: {
    main: { type: 'IVA', rates: [21, 10, 4], former: 18 },
    other: { type: 'RE', name: 'Recargo de equivalencia', rate: 5.2 },
    withheld: { name: 'Retención de IVA', rate: 0 },
    income: { type: 'IRPF', name: 'Retención de IRPF', rate: 15 },
  },
  usa: {
    main: { type: 'SALES_TAX', rates: [7], former: 6 },
    other: { type: 'EXCISE', name: 'Excise tax', rate: 3 },
    withheld: { name: 'Sales tax withheld', rate: 5 },
    income: { type: 'INCOME', name: 'Backup withholding', rate: 24 },
  },
  kenya: {
    main: { type: 'VAT', rates: [16, 8], former: 14 },
    other: { type: 'EXCISE', name: 'Excise duty', rate: 10 },
    withheld: { name: 'Withholding VAT', rate: 12.5 },
    income: { type: 'WHT', name: 'Withholding tax', rate: 5 },
  },
  nigeria: {
    main: { type: 'VAT', rates: [7.5], former: 5 },
    other: { type: 'EXCISE', name: 'Excise duty', rate: 10 },
    withheld: { name: 'VAT withheld', rate: 100 },
    income: { type: 'WHT', name: 'Withholding tax', rate: 5 },
  },
  southAfrica: {
    main: { type: 'VAT', rates: [15], former: 14 },
    other: { type: 'EXCISE', name: 'Excise duty', rate: 9 },
    withheld: { name: 'VAT withheld', rate: 50 },
    income: { type: 'WHT', name: 'Withholding tax', rate: 15 },
  },
  other: {
    main: { type: 'VAT', rates: [10, 5], former: 12 },
    other: { type: 'EXCISE', name: 'Excise tax', rate: 15 },
    withheld: { name: 'VAT withheld', rate: 30 },
    income: { type: 'WHT', name: 'Withholding tax', rate: 2 },
  },
};

/**
 * A row before it has an id. Without a status it becomes active.
 */
type Draft = { name: string; type: string; rate: number; status?: string };

/**
 * Numbers the drafts from 1 in the given order and turns each rate into text: 2.5 becomes "2.50".
 * Taking `rate` out of the rest keeps the number itself from reaching the stored row.
 */
const rows = (drafts: Draft[]): Tax[] =>
  drafts.map(({ rate, status = 'active', ...tax }, index) => ({
    id: String(index + 1),
    ...tax,
    percentage: rate.toFixed(2),
    status,
  }));

export const taxes = collection<Tax>(
  ({ traits }) => {
    const { main, other } = rules[traits.country];
    // The name shows a space where the type has an underscore: "SALES_TAX" is named "SALES TAX". A
    // text pattern replaces just the first underscore, which is enough for the types in the table.
    const mainTax = { name: main.type.replace('_', ' '), type: main.type };
    // Colombia gets 19.00, 5.00 and 0.00 for IVA, then ICO with 8.00, then the former 16.00 as
    // inactive, with ids "1" to "5". The zero rate follows the normal ones, so its id depends on
    // how many there are: "3" in Colombia, "2" in Peru.
    return rows([
      ...main.rates.map((rate) => ({ ...mainTax, rate })),
      { ...mainTax, rate: 0 },
      other,
      { ...mainTax, rate: main.former, status: 'inactive' },
    ]);
  },
  { alsoInEmptyAccounts: true },
);

export const retentions = collection<Tax>(
  ({ traits }) => {
    const { main, withheld, income } = rules[traits.country];
    // The part withheld from the main tax has no type in the rules, so it borrows that of the main
    // tax. The last entry repeats the income retention at 1 percent as an inactive one, which
    // gives every country a retention that is no longer in use.
    const baseRetentions = [
      { ...withheld, type: main.type },
      income,
      { ...income, rate: 1, status: 'inactive' },
    ];
    // Mexico gets a fourth retention that differs from the first only in its rate: 10.66 beside
    // 10.67. Two retentions thus share name and type, so they can be told apart only by id or
    // percentage. Appending it leaves the ids of the first three as in other countries.
    return rows(
      traits.country === 'mexico'
        ? [...baseRetentions, { ...baseRetentions[0]!, rate: 10.66 }]
        : baseRetentions,
    );
  },
  { alsoInEmptyAccounts: true },
);
