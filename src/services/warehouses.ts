/*
 * Gets the warehouses in a single GET without query parameters, and declares their type.
 */
import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface Warehouse {
  id: Id;
  name: string;
  status: string;
  address?: string;
  isDefault?: boolean;
  observations?: string;
}

export const getWarehouses = (): Promise<Warehouse[]> => request('GET', 'warehouses');
