import { cfdiUses } from '@/codes/cfdiUses';
import { labelOf } from '@/codes/labelOf';
import { type CodeSetName, codeSets } from '@/codes/sets';
import { getCompanyCountry, getCurrencySymbol, getDecimalPrecision } from '@/core/company';
import { type MessageKey, ucfirst } from '@/i18n';

type Text = string | null | undefined;

/** The letter of a name's avatar. */
function getfirstLetter(text: Text): string {
  const [first = ''] = text ?? '';
  return first.toUpperCase();
}

/** An amount with the company's decimals and currency symbol, or "" if it isn't a number. */
function currency(amount: number | Text, symbol?: string | null): string {
  const value = typeof amount === 'number' ? amount : parseFloat(amount ?? '');
  if (!Number.isFinite(value)) return '';
  const [digits = '', fraction] = Math.abs(value).toFixed(getDecimalPrecision()).split('.');
  const grouped = digits.replace(/\B(?=(\d{3})+$)/g, ',');
  return `${value < 0 ? '-' : ''}${symbol || getCurrencySymbol()}${grouped}${fraction ? `.${fraction}` : ''}`;
}

/** Formats "YYYY-MM-DD", with or without a time, as dates are written in the company's country. */
function dateFormat(date: Text): string {
  if (date == null) return '';
  const [year, month, day] = [date.slice(0, 4), date.slice(5, 7), date.slice(8, 10)];
  return getCompanyCountry() === 'usa' ? `${month}/${day}/${year}` : `${day}/${month}/${year}`;
}

const voucherLengths: Record<string, number> = { E: 13, B: 11 };

/** Pads the sequence of a Dominican voucher number: "B01123" is B0100000123. */
function identificationTypesDOM(text: Text): string {
  if (!text) return '';
  const length = voucherLengths[text.charAt(0)] ?? 0;
  return text.slice(0, 3) + '0'.repeat(Math.max(0, length - text.length)) + text.slice(3);
}

type StatusColor = 'success' | 'danger' | 'dark' | 'tertiary';

const statusColors: Record<string, StatusColor | undefined> = {
  closed: 'success',
  open: 'danger',
  void: 'dark',
  draft: 'tertiary',
};

const labels = Object.fromEntries(
  Object.entries(codeSets).map(([name, rows]) => [name, (code: Text) => labelOf(rows, code)]),
) as Record<CodeSetName, (code: Text) => string>;

/** Format stored values. Templates use them as `$filters`. */
export const filters = {
  ucfirst,
  getfirstLetter,
  currency,
  dateFormat,
  identificationTypesDOM,
  cfdiUseName: (code: Text): string => cfdiUses.find((use) => use.code === code)?.name ?? '',
  statusColor: (status: Text): StatusColor | undefined => statusColors[status ?? ''],
  subjectToProportionalityDOM: (value: Text): string =>
    value === 'yes' ? 'Sí' : value === 'no' || value === null ? 'No' : '',
  documentRemissions: (documentName: Text, t: (key: MessageKey) => string): string =>
    documentName === 'serviceOrder' || documentName === 'remission' ? ucfirst(t(documentName)) : '',
  backupCodes: (code: string): string => `${code.slice(0, 3)}-${code.slice(3, 6)}`,
  ...labels,
};

declare module 'vue' {
  interface ComponentCustomProperties {
    $filters: typeof filters;
  }
}
