/*
 * Checks that `sentence` trims its parts, leaves no gap for empty ones, accepts numbers, and
 * upper-cases the first character of the result.
 */
import { expect, it } from 'vitest';
import { sentence } from './text';

it.each([
  [
    ['¡La actualización', '2.4', 'está disponible!', 'Actualiza ahora'],
    '¡La actualización 2.4 está disponible! Actualiza ahora',
  ],
  [[' hemos registrado tu ', '', undefined, 'ítem'], 'Hemos registrado tu ítem'],
  [[3, 'contactos'], '3 contactos'],
  [['', null], ''],
])('joins %j to "%s"', (parts, joined) => {
  expect(sentence(...parts)).toBe(joined);
});
