import { request } from '@/core/api';
import type { Tax } from './taxes';

/** Computed from the tax of the same `type`, if the company has one. */
export type Retention = Tax;

export const getRetentions = (): Promise<Retention[]> => request('GET', 'retentions');
