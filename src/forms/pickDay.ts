import { openModal } from '@/components/openModal';

interface DayQuestion {
  label: string;
  day?: string | null;
  min?: string;
  max?: string;
}

/** A stored day may end with a time, which the calendar can't read. */
const withoutTime = (day?: string | null): string | undefined => day?.slice(0, 10);

/** Lets the user choose a day from a calendar: "YYYY-MM-DD", or `undefined` if they close it. */
export function pickDay({ label, day, min, max }: DayQuestion): Promise<string | undefined> {
  const props = { day: withoutTime(day), min: withoutTime(min), max: withoutTime(max) };
  return openModal(() => import('./DaySheet.vue'), props, { name: label, cssClass: 'day-sheet' });
}
