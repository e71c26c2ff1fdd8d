/*
 * Lists a user's notifications, marks them as read and deletes them. With no session to name the
 * account, it is found by the global id in the path or at the start of the notification's id. An
 * unknown user gets an empty list when reading, but a 404 when changing a notification.
 */
import { Hono } from 'hono';
import { findByGlobalId } from '../accounts';
import { notifications } from '../demo/notifications';
import { HttpError } from '../httpError';

const notificationsOf = (idGlobal = '') => {
  const account = findByGlobalId(idGlobal);
  return account && notifications(account);
};

/**
 * For the id "42-7", the account with the global id "42" is looked up.
 */
const findListWith = (id: string) => {
  // A notification's id begins with the user's.
  const list = notificationsOf(id.split('-')[0]);
  if (!list) throw new HttpError(404, 404, 'La notificación no existe');
  return list;
};

/** A separate service that needs no session. */
export const notificationCenter = new Hono()
  .get('/notifications/web/application/:application/user/:user', (c) => {
    const { page = '1', limit = '10' } = c.req.query();
    // Pages start at 1: page 2 with a limit of 10 starts at index 10 and ends before 20.
    const start = (Number(page) - 1) * Number(limit);
    const rows = notificationsOf(c.req.param('user'))?.rows ?? [];
    return c.json({ data: rows.slice(start, start + Number(limit)) });
  })
  .post('/notifications/mark-as-read/:id', (c) => {
    const id = c.req.param('id');
    findListWith(id).find(id).read = 1;
    return c.json({});
  })
  .delete('/notifications/:id', (c) => {
    const id = c.req.param('id');
    findListWith(id).remove(id);
    return c.json({});
  })
  .post('/subscribe_device', (c) => c.json({}));
