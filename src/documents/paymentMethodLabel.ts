import { label, type MessageKey } from '@/i18n';

const methods: Record<string, MessageKey | undefined> = {
  cash: 'cash',
  'debit-card': 'debitCard',
  'credit-card': 'creditCard',
  'service-card': 'serviceCard',
  transfer: 'transfer',
  deposit: 'deposit',
  check: 'check',
  // Spelled like this by the service.
  'electronic-waller': 'electronicPurse',
  'electronic-money': 'electronicMoney',
  'grocery-voucher': 'groceryCoupon',
  other: 'toDefine',
  '': 'NonSpecified',
};

/** Empty for an unknown code. */
export function paymentMethodLabel(code: string): string {
  const key = methods[code];
  return key ? label(key) : '';
}

/** The methods that the user can choose for a payment. Stored payments can have others. */
export const paymentMethods = ['transfer', 'cash', 'deposit', 'check', 'credit-card', 'debit-card'];
