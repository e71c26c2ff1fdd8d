/**
 * Whoever has slow or shaky fingers taps twice. By the second tap something else may lie under the finger, which
 * isn't what was meant: that tap is dropped. Keys, mice and screen readers don't touch the screen, and stay free.
 */

/** As long, and as far apart, as two taps can be one double tap. */
const pause = 600;
const reach = 40;

interface Point {
  x: number;
  y: number;
  at: number;
}

/** Where a finger came down, until it has clicked. */
let down: Point | undefined;
/** The last tap that was heard. */
let last: (Point & { met: Element | null }) | undefined;

const isNear = (one: Point, other: Point): boolean => Math.hypot(one.x - other.x, one.y - other.y) < reach;

/**
 * What is written on a button may change with a tap: it is still the same button. So the rows of a list that can be
 * deleted need keys of their own: by their place alone, the next one would take over the button that was tapped.
 */
function controlAt({ x, y }: Point): Element | null {
  const met = document.elementFromPoint(x, y);
  return met?.closest('button, .ion-activatable') ?? met;
}

function isStray(point: Point): boolean {
  if (!down || !last || down.at - last.at > pause || !isNear(point, last)) return false;
  // Whoever has missed a button, or wants the one beside it, finds the first one where it was.
  return controlAt(point) !== last.met && controlAt(last) !== last.met;
}

function begin(event: TouchEvent): void {
  const { clientX: x, clientY: y } = event.changedTouches[0]!;
  down = { x, y, at: event.timeStamp };
  // These follow the finger. Everything else waits for the click, so that a swipe or a scroll may begin at once.
  const follows = (event.target as Element).closest('ion-segment, ion-range, ion-toggle');
  if (follows && isStray(down)) event.stopImmediatePropagation();
}

function click(event: MouseEvent): void {
  const point = { x: event.clientX, y: event.clientY, at: event.timeStamp };
  if (!down || !isNear(point, down)) return;
  if (isStray(point)) {
    event.preventDefault();
    event.stopImmediatePropagation();
  } else if (event.type === 'click') last = { ...point, met: controlAt(point) };
  if (event.type === 'click') down = undefined;
}

window.addEventListener('touchstart', begin, { capture: true, passive: true });
// What is pressed gets the focus, and the keyboard with it, before it is clicked.
window.addEventListener('mousedown', click, true);
window.addEventListener('click', click, true);
