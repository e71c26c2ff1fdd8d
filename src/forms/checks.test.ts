import { describe, expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { type Check, firstProblem, isRequired, setAt, standingRefusal, valueAt } from './checks';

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

it('a mark goes with the change that settles it, also in another field', () => {
  const refusalAfter = (changed: object): string | undefined => {
    const context: Context = { record: { name: 'A', kind: 'NIT' } };
    const problem = firstProblem(context, checks);
    Object.assign(context.record, changed);
    return standingRefusal(problem, context, checks, 'address.zip');
  };
  expect([{}, { name: 'B' }, { kind: 'CC' }, { address: { zip: '05' } }].map(refusalAfter)).toEqual([
    'a zip',
    'a zip',
    undefined,
    undefined,
  ]);
});

it('a check marks the one line that it refuses', () => {
  const lines = [{ amount: 1 }, { amount: 0 }, { amount: 0 }];
  const check: Check<{ record: { lines: typeof lines } }> = {
    line: ({ record }) => record.lines.find(({ amount }) => !amount),
    says: () => 'no amount',
  };
  expect(firstProblem({ record: { lines } }, [check])?.line).toBe(lines[1]);
  expect(firstProblem({ record: { lines: lines.slice(0, 1) } }, [check])).toBeUndefined();
});

it('reaches into parts that are missing', () => {
  const record = { address: null };
  expect(valueAt(record, 'address.zip')).toBeUndefined();
  setAt(record, 'address.zip', '05');
  expect(record).toEqual({ address: { zip: '05' } });
});
