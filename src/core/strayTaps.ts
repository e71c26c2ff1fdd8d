import { doubleTapMs } from './delay';

/**
 * Whoever has slow or shaky fingers taps twice, and some double-click whatever they see. By the second tap or click
 * something else may lie there, which isn't what was meant: it is dropped. Single clicks, keys and screen readers stay
 * free.
 */

/** As far apart as two taps can be one double tap. */
const tapRadius = 40;

interface Point {
  x: number;
  y: number;
  time: number;
}

/** Where a finger came down, until it has clicked. */
let down: Point | undefined;
/** The last tap or click that was heard. */
let last: (Point & { control?: Element }) | undefined;

const isNear = (one: Point, other: Point): boolean =>
  Math.hypot(one.x - other.x, one.y - other.y) < tapRadius;

/**
 * What is written on a button may change with a tap: it is still the same button. So the rows of a list that can be
 * deleted need keys of their own: by their place alone, the next one would take over the button that was tapped.
 * Whoever taps while the app is busy means what lies below the cover.
 */
function controlAt({ x, y }: Point): Element | undefined {
  const met = document.elementsFromPoint(x, y).find((element) => !element.closest('.waiting'));
  return met?.closest('button, .ion-activatable') ?? met;
}

function hitsOtherControl(point: Point): boolean {
  if (!last || !isNear(point, last)) return false;
  // Whoever has missed a button, or wants the one beside it, finds the first one where it was.
  return controlAt(point) !== last.control && controlAt(last) !== last.control;
}

/** Whether the finger came down soon enough after the last tap. */
const isQuick = (): boolean => Boolean(down && last && down.time - last.time <= doubleTapMs);

function begin(event: TouchEvent): void {
  const { clientX: x, clientY: y } = event.changedTouches[0]!;
  down = { x, y, time: event.timeStamp };
  // These follow the finger. Everything else waits for the click, so that a swipe or a scroll may begin at once.
  const follows = (event.target as Element).closest('ion-segment, ion-range, ion-toggle');
  if (follows && isQuick() && hitsOtherControl(down)) event.stopImmediatePropagation();
}

function click(event: MouseEvent): void {
  // What the app clicks by itself has no place.
  if (!event.isTrusted) return;
  const point = { x: event.clientX, y: event.clientY, time: event.timeStamp };
  const isTap = down && isNear(point, down);
  // The system knows how quick its user's double clicks are.
  const isSecond = isTap ? isQuick() : event.detail > 1;
  if (isSecond && hitsOtherControl(point)) {
    event.preventDefault();
    event.stopImmediatePropagation();
  } else if (event.type === 'click') last = { ...point, control: controlAt(point) };
  if (event.type === 'click') down = undefined;
}

window.addEventListener('touchstart', begin, { capture: true, passive: true });
// What is pressed gets the focus, and the keyboard with it, before it is clicked.
window.addEventListener('mousedown', click, true);
window.addEventListener('click', click, true);
