import { doubleTapMs } from './delay';

/**
 * Ignores the second tap of a double tap if another control has taken the place of the first one. Example: the user
 * taps "Delete" twice. The next row moves up after the first tap, and the second tap would delete that row, too.
 *
 * This includes double clicks, because some users double-click everything, but not single clicks, keys or screen readers.
 */

/** The longest distance between the two taps of a double tap, in pixels. */
const tapRadius = 40;

interface Point {
  x: number;
  y: number;
  time: number;
}

/** Where and when a finger touched the screen, until its click follows. */
let touch: Point | undefined;
/** The last tap or click that wasn't ignored. */
let lastTap: (Point & { control?: Element }) | undefined;

const isNear = (a: Point, b: Point): boolean => Math.hypot(a.x - b.x, a.y - b.y) < tapRadius;

/**
 * Controls are compared as elements, because a tap may change a button's text. So rows that can be deleted need a `key`
 * of their own: with the index as key, Vue would reuse the tapped button for the next row.
 */
function controlAt({ x, y }: Point): Element | undefined {
  // While the app is busy, the user means the control below the loading overlay.
  const element = document.elementsFromPoint(x, y).find((found) => !found.closest('.waiting'));
  return element?.closest('button, .ion-activatable') ?? element;
}

function hitsOtherControl(point: Point): boolean {
  if (!lastTap || !isNear(point, lastTap)) return false;
  // If the first control is still in its place, the user has tapped the other one on purpose.
  const hasMoved = controlAt(lastTap) !== lastTap.control;
  return hasMoved && controlAt(point) !== lastTap.control;
}

const isSecondTap = (): boolean => Boolean(touch && lastTap && touch.time - lastTap.time <= doubleTapMs);

function onTouchStart(event: TouchEvent): void {
  const { clientX: x, clientY: y } = event.changedTouches[0]!;
  touch = { x, y, time: event.timeStamp };
  // These controls follow the finger, without a click. Other touches must pass, because they may begin a swipe or a scroll.
  const followsFinger = (event.target as Element).closest('ion-segment, ion-range, ion-toggle');
  if (followsFinger && isSecondTap() && hitsOtherControl(touch)) event.stopImmediatePropagation();
}

function onMouseEvent(event: MouseEvent): void {
  // Clicks by the app's own code have no position.
  if (!event.isTrusted) return;
  const point = { x: event.clientX, y: event.clientY, time: event.timeStamp };
  const isTap = touch && isNear(point, touch);
  // For a mouse, the user's system settings decide what a double click is.
  const isSecond = isTap ? isSecondTap() : event.detail > 1;
  const isStray = isSecond && hitsOtherControl(point);
  if (isStray) {
    event.preventDefault();
    event.stopImmediatePropagation();
  }
  if (event.type !== 'click') return;
  if (!isStray) lastTap = { ...point, control: controlAt(point) };
  touch = undefined;
}

window.addEventListener('touchstart', onTouchStart, { capture: true, passive: true });
// `mousedown` already focuses a field and opens the keyboard.
window.addEventListener('mousedown', onMouseEvent, true);
window.addEventListener('click', onMouseEvent, true);
