/*
 * Checks which part of a photo the frame shows, and how dragging with one or two fingers changes
 * that view.
 */
import { expect, test } from 'vitest';
import { areaOf, viewAfterDrag } from './cropPicture';

/**
 * At zoom 1 the scale is min(400 / 200, 300 / 50) = 2 photo pixels per frame pixel, so the frame
 * shows 400 × 100. Zoom 2 halves this to 200 × 50.
 */
const photo = { width: 400, height: 300 };
const frame = { width: 200, height: 50 };

test.each([
  [
    'the whole width with zoom 1',
    { zoom: 1, middleX: 200, middleY: 150 },
    { x: 0, y: 100, width: 400, height: 100 },
  ],
  [
    'half of the width with zoom 2',
    { zoom: 2, middleX: 200, middleY: 150 },
    { x: 100, y: 125, width: 200, height: 50 },
  ],
  [
    'nothing beyond the upper left corner',
    { zoom: 2, middleX: -9, middleY: -9 },
    { x: 0, y: 0, width: 200, height: 50 },
  ],
  [
    'nothing beyond the lower right corner',
    { zoom: 2, middleX: 999, middleY: 999 },
    { x: 200, y: 250, width: 200, height: 50 },
  ],
])('the frame shows %s', (_, view, area) => {
  expect(areaOf(photo, frame, view)).toEqual(area);
});

const fingersAt = (...positions: number[]) => positions.map((x) => ({ x, y: 0 }));

// Each row starts at zoom 2, scale 2 and middle 200. One finger from -10 to 10 gives 200 - 20 - 20
// = 160. In the last row the distance falls from 40 to 1, so the zoom is held at 1, the scale
// becomes 4, and the middle is 200 - 0.5 * 4 = 198.
test.each([
  ['one finger moves the photo', fingersAt(-10), fingersAt(10), { zoom: 2, middleX: 160, middleY: 150 }],
  [
    'two fingers that move apart zoom in',
    fingersAt(-10, 10),
    fingersAt(-20, 20),
    { zoom: 4, middleX: 200, middleY: 150 },
  ],
  [
    'if one of two fingers moves, the point under the other stays',
    fingersAt(-10, 10),
    fingersAt(-10, 30),
    { zoom: 4, middleX: 190, middleY: 150 },
  ],
  [
    'the photo never gets smaller than the frame',
    fingersAt(-20, 20),
    fingersAt(0, 1),
    { zoom: 1, middleX: 198, middleY: 150 },
  ],
])('%s', (_, before, after, view) => {
  expect(viewAfterDrag({ zoom: 2, middleX: 200, middleY: 150 }, 2, before, after)).toEqual(view);
});
