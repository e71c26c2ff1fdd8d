import { request } from '@/core/api';
import type { Tax } from './taxes';

/** A retention. Its base is the tax of the same `type`, if the company has one. */
export type Retention = Tax;

export const getRetentions = (): Promise<Retention[]> => request('GET', 'retentions');
