/*
 * Checks that saving a profile keeps the country of the stored language unless the user picks
 * another language.
 */
import { expect, test } from 'vitest';
import { bodyOf, draftOf } from './profile';

const user = {
  id: 1,
  name: 'Ana',
  permissions: {},
  profilepic: { url: 'https://x.example/a.png' },
  position: 'Dueña',
};

// "es_CO" is offered as "es", so choosing "es" counts as unchanged and "es_CO" is sent.
test.each([
  ['es_CO', 'es', 'es_CO'],
  ['es_CO', 'en', 'en'],
  ['en_US', 'en', 'en_US'],
  ['en', 'es', 'es'],
  [undefined, undefined, undefined],
  [undefined, 'es', 'es'],
])('if the stored language is %s and the user chooses %s, %s is sent', (stored, chosen, sent) => {
  const context = draftOf({ ...user, language: stored });
  context.record.language = chosen;
  // Turning both into JSON drops the undefined fields, such as `permissions`.
  const expected = JSON.stringify({ id: 1, name: 'Ana', language: sent });
  expect(JSON.stringify(bodyOf(context))).toBe(expected);
  // The form is unchanged, so that a rejected save can be repeated.
  expect(context.record.profilepic).toBe(user.profilepic);
});
