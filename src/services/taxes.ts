import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface Tax {
  id: Id;
  name: string;
  /** In percent, often as a text. */
  percentage: number | string;
  /** The kind, such as "IVA" or "ITBIS", that retentions refer to. */
  type?: string;
  status?: string;
}

export const taxOn = (net: number, { percentage }: Tax): number => (net * Number(percentage)) / 100;

export const getTaxes = (): Promise<Tax[]> => request('GET', 'taxes');
