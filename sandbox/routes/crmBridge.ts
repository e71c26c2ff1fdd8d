import { randomUUID } from 'node:crypto';
import dayjs from 'dayjs';
import { Hono } from 'hono';
import { bodyOf, type JsonObject, textOf } from '../fields';
import { HttpError } from '../httpError';

/** The bridge needs this token of the app, not a user's session. */
const accessToken = 'sandbox-crm-token';

const receivedProperties: JsonObject[] = [];

export const crmBridge = new Hono()
  .post('/send-properties', async (c) => {
    if (c.req.header('Authorization') !== `Bearer ${accessToken}`)
      throw new HttpError(401, 401, 'Token inválido');
    receivedProperties.push(await bodyOf(c.req));
    return c.json({});
  })
  .post('/visitor-token', async (c) => {
    const { email } = await bodyOf(c.req);
    if (!textOf(email)) throw new HttpError(400, 400, 'El correo es obligatorio');
    return c.json({ token: randomUUID(), tokenExpiration: dayjs().add(12, 'hour').toISOString() });
  })
  // For tests: the properties that were sent for a user.
  .get('/send-properties', (c) =>
    c.json(receivedProperties.filter(({ email }) => email === c.req.query('email'))),
  );
