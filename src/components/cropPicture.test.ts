import { expect, test } from 'vitest';
import { areaOf } from './cropPicture';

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
