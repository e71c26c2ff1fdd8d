import type { Account } from '../accounts';
import { collection, type Row } from '../store';
import { countries } from './countries';

/** What a dollar costs in each currency, roughly. */
export const currencies = {
  COP: { symbol: '$', perDollar: 4050 },
  PEN: { symbol: 'S/', perDollar: 3.7 },
  MXN: { symbol: '$', perDollar: 18.4 },
  CRC: { symbol: '₡', perDollar: 508 },
  DOP: { symbol: 'RD$', perDollar: 62 },
  ARS: { symbol: '$', perDollar: 1450 },
  PAB: { symbol: 'B/.', perDollar: 1 },
  CLP: { symbol: '$', perDollar: 930 },
  EUR: { symbol: '€', perDollar: 0.86 },
  USD: { symbol: '$', perDollar: 1 },
  KES: { symbol: 'KSh', perDollar: 129 },
  NGN: { symbol: '₦', perDollar: 1450 },
  ZAR: { symbol: 'R', perDollar: 17.6 },
  CAD: { symbol: 'CA$', perDollar: 1.38 },
  GBP: { symbol: '£', perDollar: 0.74 },
  BRL: { symbol: 'R$', perDollar: 5.4 },
};

export type CurrencyCode = keyof typeof currencies;

const ownCurrency = ({ traits }: Account) => countries[traits.country].currency;

/** An amount worth so many dollars, as round as a price in the account's currency is. */
export const worth = (account: Account, dollars: number): number =>
  Number((dollars * currencies[ownCurrency(account)].perDollar).toPrecision(2));

/** A currency for a document: at the rate of the list, or at another one, unless it is tied to the company's. */
export function foreign(account: Account, wanted: CurrencyCode, factor = 1) {
  const companyCurrency = ownCurrency(account);
  const code = wanted !== companyCurrency ? wanted : companyCurrency === 'EUR' ? 'USD' : 'EUR';
  const rate = currencies[companyCurrency].perDollar / currencies[code].perDollar;
  const exchangeRate = String(Number((rate === 1 ? rate : rate * factor).toPrecision(6)));
  return { code, symbol: currencies[code].symbol, exchangeRate };
}

interface Currency extends Row {
  code: string;
  symbol: string;
  exchangeRate: string;
  status: string;
}

/** The currencies beside the company's own. */
export const otherCurrencies = collection<Currency>(
  (account) => {
    const companyCurrency = ownCurrency(account);
    return (['USD', 'EUR', 'CAD', 'BRL'] as const)
      .filter((code) => code !== companyCurrency)
      .map((code, index) => ({
        id: String(index + 1),
        ...foreign(account, code),
        status: code === 'BRL' ? 'inactive' : 'active',
      }));
  },
  { always: true },
);
