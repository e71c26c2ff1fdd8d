/*
 * Builds an account's notifications, newest first and 9 days apart, of which only the first is
 * unread. Accounts with many records get nine more reminders of a due invoice in front of the
 * three usual messages, so their list has 12 rows and goes back 99 days.
 */
import dayjs from 'dayjs';
import { collection, type Row } from '../store';
import { translatorFor } from './wording';

interface Notification extends Row {
  read: 0 | 1;
  date: string;
  message: { id: string; title: string; text: string };
}

export const notifications = collection<Notification>((account) => {
  const translate = translatorFor(account);
  const due = {
    title: translate('Tienes una factura por vencer', 'An invoice is about to fall due'),
    text: translate('Recuérdale a tu cliente la fecha de pago.', 'Remind your client of the day.'),
  };
  const defaults = [
    due,
    {
      title: translate('Tu resumen del mes está listo', 'Your monthly summary is ready'),
      text: translate('Mira cómo van tus ingresos y gastos.', 'See how income and expenses are going.'),
    },
    {
      title: translate('Te damos la bienvenida', 'Welcome'),
      text: translate('Empieza por registrar tu primer contacto.', 'Start with your first contact.'),
    },
  ];
  // `fill` puts the same object in all nine places. That does no harm, because the mapping below
  // copies it into a new message for each row.
  const extra = account.traits.records === 'many' ? Array<typeof due>(9).fill(due) : [];
  return [...extra, ...defaults].map((message, index) => ({
    // Contains the user's id, because requests that mark or delete a notification don't name the user.
    id: `${account.user.idGlobal}-${index + 1}`,
    read: index ? 1 : 0,
    date: dayjs()
      .subtract(index * 9, 'day')
      .format('YYYY-MM-DD HH:mm:ss'),
    message: { id: String(index + 1), ...message },
  }));
});
