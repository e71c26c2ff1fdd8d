import { expect, test } from 'vitest';
import { areaOf, dragged } from './cropPicture';

const photo = { width: 400, height: 300 };
const frame = { width: 200, height: 50 };

test.each([
  ['all of its width', { zoom: 1, x: 200, y: 150 }, { x: 0, y: 100, width: 400, height: 100 }],
  ['a quarter of that', { zoom: 2, x: 200, y: 150 }, { x: 100, y: 125, width: 200, height: 50 }],
  ['nothing beyond the upper left', { zoom: 2, x: -9, y: -9 }, { x: 0, y: 0, width: 200, height: 50 }],
  ['nothing beyond the lower right', { zoom: 2, x: 999, y: 999 }, { x: 200, y: 250, width: 200, height: 50 }],
])('the frame shows %s', (_, view, area) => {
  expect(areaOf(photo, frame, view)).toEqual(area);
});

const at = (...places: number[]) => places.map((x) => ({ x, y: 0 }));

test.each([
  ['one finger moves it', at(-10), at(10), { zoom: 2, x: 160, y: 150 }],
  ['two fingers that part make it larger', at(-10, 10), at(-20, 20), { zoom: 4, x: 200, y: 150 }],
  ['so does one of two, about the other', at(-10, 10), at(-10, 30), { zoom: 4, x: 190, y: 150 }],
  ['it gets no smaller than its frame', at(-20, 20), at(0, 1), { zoom: 1, x: 198, y: 150 }],
])('%s', (_, before, after, view) => {
  expect(dragged({ zoom: 2, x: 200, y: 150 }, 2, before, after)).toEqual(view);
});
