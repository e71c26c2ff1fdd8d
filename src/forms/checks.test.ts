/*
 * Runs the form checks against small records: which problem is found first, which fields count as
 * required, when a shown error goes away, and how paths are read and written. Most tests share one
 * list of checks, whose order decides the result when several fail.
 */
import { describe, expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { type Check, currentFieldError, firstProblem, isRequired, setAt, valueAt } from './checks';

// The expected messages are English texts, so the translations have to be there before any test
// runs.
await startTranslations();

interface Context {
  record: { name?: string | null; kind?: string; address?: { zip?: string } | null };
}

const checks: Check<Context>[] = [
  { required: 'name', message: 'theNameIsRequired' },
  { when: ({ record }) => record.kind === 'NIT', required: 'address.zip', message: () => 'zip missing' },
  {
    path: 'address.zip',
    // `firstProblem` may evaluate this for a record whose address is `null` or absent, hence the
    // `?.`.
    isInvalid: ({ record }) => record.address?.zip === 'x',
    message: () => 'zip invalid',
  },
  { message: ({ record }) => (record.kind === 'odd' ? 'odd' : undefined) },
];

// The rows also settle what counts as empty: an empty text and `null` do, a single space doesn't.
// With `kind` "NIT" and no name, both required checks fail and the one for the name wins.
describe('checks', () => {
  it.each<[Context['record'], object | undefined]>([
    [{ name: '' }, { message: 'The name is required', path: 'name', value: '' }],
    [
      { name: null, kind: 'NIT' },
      { message: 'The name is required', path: 'name', value: null },
    ],
    [{ name: ' ' }, undefined],
    [
      { name: 'A', kind: 'NIT', address: null },
      { message: 'zip missing', path: 'address.zip', value: undefined },
    ],
    [
      { name: 'A', address: { zip: 'x' } },
      { message: 'zip invalid', path: 'address.zip', value: 'x' },
    ],
    [
      { name: 'A', kind: 'odd' },
      { message: 'odd', path: undefined, value: undefined },
    ],
  ])('find in %o the first problem: %o', (record, problem) =>
    expect(firstProblem({ record }, checks)).toEqual(problem),
  );

  it('mark the field at their `path` as required, but only while their `when` is true', () => {
    const requiredFields = (kind: string) =>
      ['name', 'address.zip'].filter((path) => isRequired({ record: { kind } }, checks, path));
    expect([requiredFields('CC'), requiredFields('NIT')]).toEqual([['name'], ['name', 'address.zip']]);
    // When a check has both, the mark goes to the field in `path`, not to the one in `required`.
    const checksWithPath: Check<Context>[] = [
      { required: 'name', path: 'kind', message: 'TheNameIsRequired' },
    ];
    expect(isRequired({ record: {} }, checksWithPath, 'kind')).toBe(true);
  });
});

it('an error disappears as soon as a change solves it, even a change of another field', () => {
  const errorAfter = (change: object): string | undefined => {
    const context: Context = { record: { name: 'A', kind: 'NIT' } };
    // The problem is found once, before the change. `currentFieldError` then has to judge it
    // against the changed record.
    const problem = firstProblem(context, checks);
    Object.assign(context.record, change);
    return currentFieldError(problem, context, checks, 'address.zip');
  };
  // Another name leaves the zip missing. The kind "CC" makes the check's `when` false, and a zip
  // satisfies it, so both remove the error.
  expect([{}, { name: 'B' }, { kind: 'CC' }, { address: { zip: '05' } }].map(errorAfter)).toEqual([
    'zip missing',
    'zip missing',
    undefined,
    undefined,
  ]);
});

it('a failed check returns the first invalid line', () => {
  const lines = [{ amount: 1 }, { amount: 0 }, { amount: 0 }];
  const check: Check<{ record: { lines: typeof lines } }> = {
    findInvalidLine: ({ record }) => record.lines.find(({ amount }) => !amount),
    message: () => 'no amount',
  };
  // `toBe` compares identity, because the second and third lines have equal contents and `toEqual`
  // couldn't tell which one was returned.
  expect(firstProblem({ record: { lines } }, [check])?.line).toBe(lines[1]);
  expect(firstProblem({ record: { lines: lines.slice(0, 1) } }, [check])).toBeUndefined();
});

it('reads and writes a path even if an object in it is missing', () => {
  const record = { address: null };
  expect(valueAt(record, 'address.zip')).toBeUndefined();
  // The address is `null`, so `setAt` has to put an object there before it can write the zip.
  setAt(record, 'address.zip', '05');
  expect(record).toEqual({ address: { zip: '05' } });
});
