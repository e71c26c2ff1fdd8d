import { mount } from '@vue/test-utils';
import { expect, test, vi } from 'vitest';
import { storage } from '@/core/storage';
import FabComponent from './FabComponent.vue';

vi.mock('@/shell/router', () => ({}));

const deny = { add: 'deny' } as const;

test.each([
  ['nothing is known of the user', undefined, ['Expenses', 'Estimate', 'Factura']],
  ['a right is not mentioned', { payments: deny, estimates: {} }, ['Estimate', 'Factura']],
  ['nothing may be added', { payments: deny, estimates: deny, invoices: deny }, []],
])('the add button when %s', (_, permissions, titles) => {
  storage.write('userSesionData', { id: 1, permissions });
  const shortcuts = mount(FabComponent).findAll('ion-fab-list ion-fab-button');
  expect(shortcuts.map((shortcut) => shortcut.attributes('title'))).toEqual(titles);
});
