/*
 * Reads, marks and deletes the notifications of the bell and registers a phone for push messages.
 * The requests share the base URL and headers in `notificationCenter`, and add their own query and
 * body to them.
 */
import { request, requestHeaders } from '@/core/api';
import type { Id } from '@/core/company';
import { settings } from '@/core/settings';

export interface BellNotification {
  id: Id;
  /** 0 while unread. */
  read: number;
  date: string;
  message: { id: Id; title: string; text: string };
}

/** A separate service, which knows users by their global id and needs no session. */
const notificationCenter = {
  base: `${settings.notificationCenterUrl}/v1`,
  headers: requestHeaders.contentType,
};

/**
 * Asks for the first page only, so at most ten notifications are requested. The list is inside
 * `data`, not at the top level.
 */
export const getNotifications = (idGlobal: string): Promise<{ data: BellNotification[] }> =>
  request('GET', ['notifications', 'web', 'application', 'ledmor-web', 'user', idGlobal], {
    ...notificationCenter,
    loggableQuery: { page: 1, limit: 10, section: 'mobile-bell', type: 'bell' },
  });

/**
 * `id` goes in the path and `messageId` in the query: (5, 7) requests
 * `mark-as-read/5?messageId=7`. Both have the type `Id`, so the compiler doesn't notice swapped
 * arguments.
 */
export const markNotificationAsRead = (id: Id, messageId: Id): Promise<unknown> =>
  request('POST', ['notifications', 'mark-as-read', id], {
    ...notificationCenter,
    loggableQuery: { messageId },
    body: {},
  });

export const deleteNotification = (id: Id, messageId: Id): Promise<unknown> =>
  request('DELETE', ['notifications', id], { ...notificationCenter, loggableQuery: { messageId } });

/** Subscribes this phone to push messages. */
export const subscribeDevice = (
  companyId: Id,
  token: string,
  device: 'iOS' | 'Android',
  userId: string | undefined,
): Promise<unknown> =>
  request('POST', 'subscribe_device', {
    ...notificationCenter,
    loggableQuery: { companyId },
    body: { token, device, userId },
  });
