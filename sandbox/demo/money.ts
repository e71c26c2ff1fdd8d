import type { Account } from '../accounts';
import { collection, type Row } from '../store';
import { countries } from './countries';

/** The price of a dollar in each currency, roughly. */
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

const companyCurrencyOf = ({ traits }: Account) => countries[traits.country].currency;

/** Converts dollars to the company's currency. Two significant digits, so that prices look real. */
export const fromDollars = (account: Account, dollars: number): number =>
  Number((dollars * currencies[companyCurrencyOf(account)].perDollar).toPrecision(2));

/** A foreign currency for a document, at the listed rate times `factor`, except for Panama's fixed rate of 1. */
export function foreignCurrency(account: Account, preferred: CurrencyCode, factor = 1) {
  const companyCurrency = companyCurrencyOf(account);
  const code = preferred !== companyCurrency ? preferred : companyCurrency === 'EUR' ? 'USD' : 'EUR';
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

/** All currencies except the company's. */
export const otherCurrencies = collection<Currency>(
  (account) => {
    const companyCurrency = companyCurrencyOf(account);
    return (['USD', 'EUR', 'CAD', 'BRL'] as const)
      .filter((code) => code !== companyCurrency)
      .map((code, index) => ({
        id: String(index + 1),
        ...foreignCurrency(account, code),
        status: code === 'BRL' ? 'inactive' : 'active',
      }));
  },
  { alsoInEmptyAccounts: true },
);
