/*
 * Answers a GET with the daily amounts of an account's income or expenses. The query's type and
 * dates are checked first, then the range is expanded into days, and dailyAmount gives the value
 * of each.
 */
import dayjs from 'dayjs';
import { Hono } from 'hono';
import { dailyAmount, isReportType } from '../demo/reports';
import { HttpError } from '../httpError';
import { requirePermission, session, type Session } from '../session';

/**
 * Day.js rolls impossible dates over, so the parsed day must format back to the same text:
 * 2023-02-30 becomes 2023-03-01 and is refused.
 */
const dayFrom = (text = ''): dayjs.Dayjs | undefined => {
  const day = dayjs(text);
  return day.format('YYYY-MM-DD') === text ? day : undefined;
};

/** The company's income or expenses: one row for each day, the newest first. */
export const reports = new Hono<Session>().get(
  '/',
  session,
  requirePermission('reports', 'view-dashboard-info', 901),
  (c) => {
    const { type = '', from, to } = c.req.query();
    const first = dayFrom(from);
    const last = dayFrom(to);
    if (!isReportType(type)) throw new HttpError(400, 400, 'El tipo de reporte no existe');
    if (!first || !last || first.isAfter(last)) throw new HttpError(400, 400, 'Las fechas no son válidas');
    // Both ends count, hence the + 1: from 1 to 3 March the difference is 2, which gives three
    // rows, for 3, 2 and 1 March.
    const days = Array.from({ length: last.diff(first, 'day') + 1 }, (_, daysBack) =>
      last.subtract(daysBack, 'day'),
    );
    return c.json(
      days.map((day) => ({
        date: day.format('YYYY-MM-DD'),
        value: dailyAmount(c.get('account'), type, day),
      })),
    );
  },
);
