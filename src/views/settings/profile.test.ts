import { expect, test } from 'vitest';
import { bodyOf, draftOf } from './profile';

const user = {
  id: 1,
  name: 'Ana',
  permissions: {},
  profilepic: { url: 'https://x.example/a.png' },
  position: 'Dueña',
};

test.each([
  ['es_CO', 'es', 'es_CO'],
  ['es_CO', 'en', 'en'],
  ['en_US', 'en', 'en_US'],
  ['en', 'es', 'es'],
  [undefined, undefined, undefined],
  [undefined, 'es', 'es'],
])('a user who speaks %s and chooses %s is sent with %s', (stored, chosen, sent) => {
  const context = draftOf({ ...user, language: stored });
  context.record.language = chosen;
  const expected = JSON.stringify({ id: 1, name: 'Ana', language: sent });
  expect(JSON.stringify(bodyOf(context))).toBe(expected);
  // A refused save can be tried again as it stands.
  expect(context.record.profilepic).toBe(user.profilepic);
});
