import { request } from '@/core/api';
import type { Id } from '@/core/company';

/** A part of the business whose sales are counted separately. */
export interface CostCenter {
  id: Id;
  name: string;
  status?: string;
}

export const getCostCenters = (): Promise<CostCenter[]> => request('GET', 'cost-centers');
