/*
 * Lets the user pick a seller, importing the list and form pages on demand.
 */
import { pickRecord } from '@/lists/pickRecord';
import type { Seller } from './sellersService';

export const pickSeller = (): Promise<Seller | undefined> =>
  pickRecord({
    list: () => import('./SellersPage.vue'),
    create: () => import('./SellerFormPage.vue'),
  });
