import { request } from '@/core/api';
import type { Id } from '@/core/company';

/** A field that the company has added to its items. */
export interface CustomField {
  id: Id;
  name: string;
  key?: string;
  type: 'text' | 'optionsList' | 'int' | 'decimal' | 'date' | 'boolean';
  options?: string[];
  /** A date is written "DD/MM/YYYY", "DD-MM-YYYY" or "YYYY-MM-DD". */
  defaultValue?: string;
  settings?: { isRequired?: boolean };
  status: string;
}

export const getCustomFields = (): Promise<CustomField[]> => request('GET', 'custom-fields');
