import { mount } from '@vue/test-utils';
import { expect, test, vi } from 'vitest';
import { storage } from '@/core/storage';
import FabComponent from './FabComponent.vue';

vi.mock('@/shell/router', () => ({}));

const deny = { add: 'deny' } as const;

test.each([
  ['the user’s rights are unknown', undefined, ['Expenses', 'Estimate', 'Factura']],
  ['a right is missing in the user’s data', { payments: deny, estimates: {} }, ['Estimate', 'Factura']],
  ['the user may add nothing', { payments: deny, estimates: deny, invoices: deny }, []],
])('the shortcuts of the add button if %s', (_, permissions, titles) => {
  storage.write('userSesionData', { id: 1, permissions });
  const shortcuts = mount(FabComponent).findAll('ion-fab-list ion-fab-button');
  expect(shortcuts.map((shortcut) => shortcut.attributes('title'))).toEqual(titles);
});
