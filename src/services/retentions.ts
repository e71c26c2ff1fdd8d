import { request } from '@/core/api';
import type { Tax } from './taxes';

/** A tax withheld from a payment: a percentage of the company's tax with the same `type`, if there is one. */
export type Retention = Tax;

export const getRetentions = (): Promise<Retention[]> => request('GET', 'retentions');
