import dayjs from 'dayjs';
import { choose } from '@/core/dialogs';
import { settings } from '@/core/settings';
import { openOutsidePage } from '@/device/outsidePages';
import { label, sentence, t } from '@/i18n';

/** Peru's tax authority accepts an electronic invoice only on the day of the sale and on the next day. */
export const isStampPeriodOpen = (date: string, today = dayjs()): boolean =>
  [today, today.subtract(1, 'day')].some((day) => day.format('YYYY-MM-DD') === date);

/** Also opens the official resolution if the user wants to read it. */
export async function explainStampDeadline(): Promise<void> {
  const seeDocumentLabel = sentence(t('see'), t('document'));
  const answer = await choose({
    header: label('changeTheSaleDateOfYourInvoice'),
    message: `${sentence(t('accordingTo'), t('SUNATRS2012021'))}, ${t('youHaveDayToIssueItAfterTheSaleDate')}`,
    answers: [seeDocumentLabel, 'OK'],
  });
  if (answer === seeDocumentLabel) await openOutsidePage(settings.issueDateRuleUrl);
}
