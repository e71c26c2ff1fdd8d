import { mount } from '@vue/test-utils';
import { expect, test, vi } from 'vitest';
import { storage } from '@/core/storage';
import FabComponent from './FabComponent.vue';

vi.mock('@/shell/router', () => ({}));

const deny = { add: 'deny' } as const;

test.each([
  ['the user’s rights are unknown', ['Expenses', 'Estimate', 'Factura'], undefined],
  ['a right is missing in the user’s data', ['Estimate', 'Factura'], { payments: deny, estimates: {} }],
  ['the user may add nothing', [], { payments: deny, estimates: deny, invoices: deny }],
])('if %s, the add button offers %j', (_, titles, permissions) => {
  storage.write('userSesionData', { id: 1, permissions });
  const shortcuts = mount(FabComponent).findAll('ion-fab-list ion-fab-button');
  expect(shortcuts.map((shortcut) => shortcut.attributes('title'))).toEqual(titles);
});
