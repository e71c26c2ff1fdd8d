import dayjs from 'dayjs';
import { choose } from '@/core/dialogs';
import { settings } from '@/core/settings';
import { openOutsidePage } from '@/device/outsidePages';
import { label, sentence, t } from '@/i18n';

/** Peru's tax office takes an electronic invoice on the day of the sale and on the next one. */
export const mayIssue = (date: string, today = dayjs()): boolean =>
  [today, today.subtract(1, 'day')].some((day) => day.format('YYYY-MM-DD') === date);

/** Says so, and shows the resolution to whoever wants to read it. */
export async function tellIssueDate(): Promise<void> {
  const reads = sentence(t('see'), t('document'));
  const answer = await choose({
    header: label('changeTheSaleDateOfYourInvoice'),
    message: `${sentence(t('accordingTo'), t('SUNATRS2012021'))}, ${t('youHaveDayToIssueItAfterTheSaleDate')}`,
    answers: [reads, 'OK'],
  });
  if (answer === reads) await openOutsidePage(settings.issueDateRuleUrl);
}
