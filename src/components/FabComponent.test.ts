/*
 * Checks which shortcuts the add button offers for different stored permissions of the user.
 */
import { mount } from '@vue/test-utils';
import { expect, test, vi } from 'vitest';
import { storage } from '@/core/storage';
import FabComponent from './FabComponent.vue';

vi.mock('@/shell/router', () => ({}));

const denied = { add: 'deny' } as const;

// Only an explicit "deny" hides a shortcut: in the second row, empty rights for estimates and none
// for invoices still leave both shortcuts, and only Expenses goes.
test.each([
  ['the user’s rights are unknown', ['Expenses', 'Estimate', 'Factura'], undefined],
  ['a right is neither denied nor allowed', ['Estimate', 'Factura'], { payments: denied, estimates: {} }],
  ['the user may add nothing', [], { payments: denied, estimates: denied, invoices: denied }],
])('if %s, the add button has the shortcuts %j', (_, titles, permissions) => {
  storage.write('userSesionData', { id: 1, permissions });
  const shortcuts = mount(FabComponent).findAll('ion-fab-list ion-fab-button');
  expect(shortcuts.map((shortcut) => shortcut.attributes('title'))).toEqual(titles);
});
