import { openModal } from '@/components/openModal';

interface DayQuestion {
  label: string;
  day?: string | null;
  min?: string;
  max?: string;
}

/** A stored day may have a time behind it, which the calendar can't read. */
const withoutTime = (day?: string | null): string | undefined => day?.slice(0, 10);

/** Lets the user choose a day from a calendar: "YYYY-MM-DD", or nothing when they leave it. */
export function pickDay({ label, day, min, max }: DayQuestion): Promise<string | undefined> {
  const shown = { day: withoutTime(day), min: withoutTime(min), max: withoutTime(max) };
  return openModal(() => import('./DaySheet.vue'), shown, { name: label, cssClass: 'day-sheet' });
}
