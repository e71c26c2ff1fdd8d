import { openModal } from '@/components/openModal';

interface DayQuestion {
  label: string;
  day?: string | null;
  min?: string;
  max?: string;
}

/** Lets the user choose a day from a calendar: "YYYY-MM-DD", or nothing when they leave it. */
export const pickDay = ({ label, ...limits }: DayQuestion): Promise<string | undefined> =>
  openModal(() => import('./DaySheet.vue'), limits, { name: label, cssClass: 'day-sheet' });
