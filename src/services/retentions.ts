import { request } from '@/core/api';
import type { Tax } from './taxes';

/** A tax withheld from a payment: a percentage of the tax with the same `type`, or else usually of the subtotal. */
export type Retention = Tax;

export const getRetentions = (): Promise<Retention[]> => request('GET', 'retentions');
