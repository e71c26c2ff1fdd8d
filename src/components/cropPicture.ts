import { sentence, t } from '@/i18n';
import { openModal } from './openModal';

export interface Size {
  width: number;
  height: number;
}

/** What the frame shows of a photo. At zoom 1, the photo just fills the frame. The middle is in photo pixels. */
export interface View {
  zoom: number;
  middleX: number;
  middleY: number;
}

const clamp = (low: number, value: number, high: number): number => Math.min(Math.max(low, value), high);

/** The part of the photo that the frame shows, in the photo's own pixels. It never goes beyond the photo's edge. */
export function areaOf(
  photo: Size,
  frame: Size,
  { zoom, middleX, middleY }: View,
): Size & { x: number; y: number } {
  const scale = Math.min(photo.width / frame.width, photo.height / frame.height) / zoom;
  const [width, height] = [frame.width * scale, frame.height * scale];
  return {
    width,
    height,
    x: clamp(0, middleX - width / 2, photo.width - width),
    y: clamp(0, middleY - height / 2, photo.height - height),
  };
}

export const maxZoom = 4;

/** A position on the screen, relative to the middle of the frame. */
export interface Point {
  x: number;
  y: number;
}

/** The middle of one or two fingers, and their distance. */
const middleOf = ([first, second = first]: readonly Point[]) => ({
  x: (first!.x + second!.x) / 2,
  y: (first!.y + second!.y) / 2,
  distance: Math.hypot(first!.x - second!.x, first!.y - second!.y) || 1,
});

/** The view after the fingers have moved. The photo follows them. */
export function viewAfterDrag(
  view: View,
  /** The photo's pixels per pixel of the screen. */
  scale: number,
  before: readonly Point[],
  after: readonly Point[],
): View {
  const [from, to] = [middleOf(before), middleOf(after)];
  const zoom = clamp(1, (view.zoom * to.distance) / from.distance, maxZoom);
  const newScale = (scale * view.zoom) / zoom;
  return {
    zoom,
    middleX: view.middleX + from.x * scale - to.x * newScale,
    middleY: view.middleY + from.y * scale - to.y * newScale,
  };
}

/** Lets the user crop a photo to this size. Returns `undefined` if they cancel or the photo can't be shown. */
export const cropPicture = (file: File, resultSize: Size): Promise<File | undefined> =>
  openModal(() => import('./CropModal.vue'), { file, resultSize }, { name: sentence(t('edit'), t('photo')) });
