/*
 * Requests the bank accounts and types each as an id with a name.
 */
import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface BankAccount {
  id: Id;
  name: string;
}

export const getBankAccounts = (): Promise<BankAccount[]> => request('GET', 'bank-accounts');
