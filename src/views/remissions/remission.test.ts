/*
 * Checks the detail page and the actions of an open, a closed and a void remission. Each row
 * overrides a basic remission, which then goes through `remissionCards` and `actionsOf`, and only
 * the title, the state's text and the numbers of actions and lists are compared.
 */
import { expect, test } from 'vitest';
import { startTranslations } from '@/i18n';
import { actionsOf, remissionCards } from './remission';
import type { Remission } from './remissionsService';

await startTranslations();

const invoice = { id: 5, date: '2027-01-12', numberTemplate: { number: 7 }, total: 99 };

// The English texts call a remission "quote".
test.each<[Partial<Remission>, string, string | undefined, number, number]>([
  [{ status: 'open', documentName: 'remission' }, 'Quote # 12', undefined, 3, 1],
  [{ status: 'closed', documentName: 'serviceOrder', invoice }, 'Service order # 12', 'Billed', 0, 2],
  [{ status: 'void' }, '# 12', 'Void', 0, 1],
])(
  'the detail page of %j has the title "%s", the state "%s", %i actions and %i lists',
  (overrides, title, state, actions, lists) => {
    const remission: Remission = {
      id: 1,
      date: '2027-01-10',
      total: 99,
      number: 12,
      items: [{ id: 7, name: 'Taza', price: 99, quantity: 1 }],
      ...overrides,
    };
    const cards = remissionCards(remission);
    expect(cards.title).toBe(title);
    // An open remission has no state, so `state` is undefined and the card's must be, too.
    expect(cards.summary.state).toEqual(state && expect.objectContaining({ text: state }));
    expect(actionsOf(remission)).toHaveLength(actions);
    // The linked invoice brings the second list.
    expect(cards.lists).toHaveLength(lists);
  },
);
