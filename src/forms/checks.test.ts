import { beforeEach, describe, expect, it, vi } from 'vitest';
import { confirm } from '@/core/dialogs';
import { startTranslations } from '@/i18n';
import { type Check, firstProblem, isRequired, setAt, useLeaveQuestion, valueAt } from './checks';

vi.mock('@/core/dialogs', () => ({ confirm: vi.fn() }));

await startTranslations();

interface Context {
  record: { name?: string | null; kind?: string; address?: { zip?: string } | null };
}

const checks: Check<Context>[] = [
  { needs: 'name', says: 'theNameIsRequired' },
  { when: ({ record }) => record.kind === 'NIT', needs: 'address.zip', says: () => 'a zip' },
  { at: 'address.zip', fails: ({ record }) => record.address?.zip === 'x', says: () => 'no x' },
  { says: ({ record }) => (record.kind === 'odd' ? 'odd' : undefined) },
];

describe('checks', () => {
  it.each<[Context['record'], object | undefined]>([
    [{ name: '' }, { text: 'The name is required', path: 'name', value: '' }],
    [
      { name: null, kind: 'NIT' },
      { text: 'The name is required', path: 'name', value: null },
    ],
    [{ name: ' ' }, undefined],
    [
      { name: 'A', kind: 'NIT', address: null },
      { text: 'a zip', path: 'address.zip', value: undefined },
    ],
    [
      { name: 'A', address: { zip: 'x' } },
      { text: 'no x', path: 'address.zip', value: 'x' },
    ],
    [
      { name: 'A', kind: 'odd' },
      { text: 'odd', path: undefined, value: undefined },
    ],
  ])('of %o', (record, problem) => expect(firstProblem({ record }, checks)).toEqual(problem));

  it('star the fields that they need now', () => {
    const starred = (kind: string) =>
      ['name', 'address.zip'].filter((path) => isRequired({ record: { kind } }, checks, path));
    expect([starred('CC'), starred('NIT')]).toEqual([['name'], ['name', 'address.zip']]);
    const elsewhere: Check<Context>[] = [{ needs: 'name', at: 'kind', says: 'TheNameIsRequired' }];
    expect(isRequired({ record: {} }, elsewhere, 'kind')).toBe(true);
  });
});

it('reaches into parts that are missing', () => {
  const record = { address: null };
  expect(valueAt(record, 'address.zip')).toBeUndefined();
  setAt(record, 'address.zip', '05');
  expect(record).toEqual({ address: { zip: '05' } });
});

describe('leaving', () => {
  beforeEach(() => vi.clearAllMocks());

  it.each([
    ['nothing was changed', { a: 'x' }, false],
    ['a field was emptied again', { a: 'x', b: '' }, false],
    ['a part was changed', { a: 'x', b: { c: 1 } }, true],
  ])('when %s', async (_, now, asks) => {
    let record: object = { a: 'x' };
    const leave = vi.fn();
    const question = useLeaveQuestion(() => record, leave);
    question.settled();
    record = now;
    vi.mocked(confirm).mockResolvedValueOnce(false);
    await Promise.all([question.ask(), question.ask()]);
    expect([vi.mocked(confirm).mock.calls.length, leave.mock.calls.length]).toEqual(asks ? [1, 0] : [0, 1]);
  });
});
