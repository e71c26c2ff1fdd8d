import { request } from '@/core/api';
import type { Tax } from './taxes';

/** Its `type` is the kind of tax that it is computed on, where a document has one of that kind. */
export type Retention = Tax;

export const getRetentions = (): Promise<Retention[]> => request('GET', 'retentions');
