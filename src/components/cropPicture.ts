import { sentence, t } from '@/i18n';
import { openModal } from './openModal';

export interface Size {
  width: number;
  height: number;
}

/** How a photo lies under the frame: how much larger than it has to be, and which point of it is in the middle. */
export interface View {
  zoom: number;
  x: number;
  y: number;
}

const between = (low: number, value: number, high: number): number => Math.min(Math.max(low, value), high);

/** The part of the photo that the frame shows, in the photo's own pixels. The frame never reaches beyond its edge. */
export function areaOf(photo: Size, frame: Size, { zoom, x, y }: View): Size & { x: number; y: number } {
  const scale = Math.min(photo.width / frame.width, photo.height / frame.height) / zoom;
  const [width, height] = [frame.width * scale, frame.height * scale];
  return {
    width,
    height,
    x: between(0, x - width / 2, photo.width - width),
    y: between(0, y - height / 2, photo.height - height),
  };
}

export const maxZoom = 4;

/** A place on the screen, counted from the middle of the frame. */
export interface Point {
  x: number;
  y: number;
}

/** How one finger holds the photo, or two. */
const gripOf = ([first, second = first]: readonly Point[]) => ({
  x: (first!.x + second!.x) / 2,
  y: (first!.y + second!.y) / 2,
  span: Math.hypot(first!.x - second!.x, first!.y - second!.y) || 1,
});

/** The view once the fingers have moved: what lies under them goes along. */
export function dragged(
  view: View,
  /** How many of the photo's pixels one of the screen is. */
  scale: number,
  before: readonly Point[],
  after: readonly Point[],
): View {
  const [from, to] = [gripOf(before), gripOf(after)];
  const zoom = between(1, (view.zoom * to.span) / from.span, maxZoom);
  const next = (scale * view.zoom) / zoom;
  return { zoom, x: view.x + from.x * scale - to.x * next, y: view.y + from.y * scale - to.y * next };
}

/** Lets the user cut a picture of this size out of a photo; nothing when they leave, or when it can't be shown. */
export const cropPicture = (file: File, frame: Size): Promise<File | undefined> =>
  openModal(() => import('./CropModal.vue'), { file, frame }, { name: sentence(t('edit'), t('photo')) });
