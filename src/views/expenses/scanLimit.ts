import dayjs from 'dayjs';
import { trackAppExpenseDocumentLimitSeen } from '@/core/analytics';
import { presentAlert } from '@/core/dialogs';
import { storage } from '@/core/storage';
import { label } from '@/i18n';

const key = 'count_expenses_ocr_documents';
const maxScansPerDay = 20;

const today = (): string => dayjs().format('YYYY-MM-DD');

/** Whether the user can scan another receipt today. If not, shows an alert. */
export function canScanToday(): boolean {
  const saved = storage.read(key);
  if (!saved || saved.count < maxScansPerDay) return true;
  if (saved.date !== today()) {
    storage.write(key, { ...saved, count: 0 });
    return true;
  }
  void presentAlert(
    label(
      'youHaveReachedTheLimitOf20DocumentScansPerDayInThisBetaVersionOfTheFunctionalityPleaseRegisterYourPaymentsManually',
    ),
  );
  trackAppExpenseDocumentLimitSeen();
  return false;
}

/** Called after a scanned expense is saved. Other scans don't count. */
export function countScan(): void {
  const saved = storage.read(key);
  const date = today();
  storage.write(key, { count: saved?.date === date ? saved.count + 1 : 1, date });
}
