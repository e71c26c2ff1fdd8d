import { request } from '@/core/api';
import type { Tax } from './taxes';

/** Its `type` is that of the tax from which it is computed, if the document has such a tax. */
export type Retention = Tax;

export const getRetentions = (): Promise<Retention[]> => request('GET', 'retentions');
