import { randomUUID } from 'node:crypto';
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { type Account, findByGlobalId } from '../accounts';
import { estimates } from '../demo/billable';
import { invoices } from '../demo/invoices';
import { transportationReceipts } from '../demo/transportationReceipts';
import { badRequest, HttpError } from '../httpError';
import { pdf } from '../outside/pdf';
import { picture } from '../outside/picture';
import type { Session } from '../session';
import { perAccount } from '../store';

/** Files can be downloaded without a session. */

const uploads = perAccount(() => new Map<string, File>());

/** Stores an uploaded file and returns its URL. */
export function storeFile(c: Context, account: Account, file: File): string {
  const name = randomUUID();
  uploads(account).set(name, file);
  return new URL(`/sandbox/files/${account.user.idGlobal}/${name}`, c.req.url).href;
}

const attachableTypes = ['image/png', 'image/jpeg', 'application/pdf'];

/** The image or PDF in a field of the request's form. */
export async function uploadedFile(
  c: Context<Session>,
  field: string,
): Promise<{ name: string; url: string }> {
  const file = (await c.req.parseBody())[field];
  if (!(file instanceof File) || !attachableTypes.includes(file.type)) {
    return badRequest('El archivo no es una imagen ni un PDF', 1712);
  }
  return { name: file.name, url: storeFile(c, c.get('account'), file) };
}

const documentsByKind = { invoices, estimates };

export const documentFileUrl = (c: Context<Session>, kind: string, name: string): string =>
  new URL(`/sandbox/files/${c.get('account').user.idGlobal}/${kind}/${name}`, c.req.url).href;

const xml = (lines: string[]) =>
  html`<?xml version="1.0" encoding="UTF-8"?>
    <document>${lines.map((line) => html`<line>${line}</line>`)}</document>`;

const fileResponse = async (c: Context, type: string, lines: string[]) =>
  type === 'pdf'
    ? c.body(pdf(lines), 200, { 'Content-Type': 'application/pdf' })
    : c.body((await xml(lines)).toString(), 200, { 'Content-Type': 'application/xml' });

export const files = new Hono()
  // Sample files, such as the attachments of demo records.
  .get('/sample/:name{.+\\.(pdf|xml)}', (c) => {
    const name = c.req.param('name');
    return fileResponse(c, name.slice(-3), ['Documento de prueba', name]);
  })
  .get('/pictures/:name{.+\\.png}', (c) => {
    const file = picture(c.req.param('name').slice(0, -4));
    if (!file) throw new HttpError(404, 404, 'El archivo no existe');
    return c.body(file, 200, { 'Content-Type': 'image/png' });
  })
  .get('/:user/:kind{invoices|estimates}/:name{[0-9]+\\.(pdf|xml)}', (c) => {
    const { user, kind, name } = c.req.param();
    const account = findByGlobalId(user);
    if (!account) throw new HttpError(404, 404, 'El archivo no existe');
    const [id, type = ''] = name.split('.');
    const { numberTemplate, client, items, total, date } =
      documentsByKind[kind as keyof typeof documentsByKind](account).find(id);
    return fileResponse(c, type, [
      account.company.name ?? '',
      `${numberTemplate.fullNumber}, ${date}`,
      client.name,
      ...items.map(({ quantity, name, total }) => `${quantity} x ${name}: ${total}`),
      `Total: ${total}`,
    ]);
  })
  .get('/:user/transportation-receipts/:name{[0-9]+\\.pdf}', (c) => {
    const account = findByGlobalId(c.req.param('user'));
    if (!account) throw new HttpError(404, 404, 'El archivo no existe');
    const id = c.req.param('name').slice(0, -4);
    const { numberTemplate, client, items, date } = transportationReceipts(account).find(id);
    return fileResponse(c, 'pdf', [
      account.company.name ?? '',
      `${numberTemplate.fullNumber}, ${date}`,
      client.name,
      ...items.map(({ quantity, name }) => `${quantity} x ${name}`),
    ]);
  })
  .get('/:user/:name', async (c) => {
    const account = findByGlobalId(c.req.param('user'));
    const file = account && uploads(account).get(c.req.param('name'));
    if (!file) throw new HttpError(404, 404, 'El archivo no existe');
    return c.body(await file.arrayBuffer(), 200, { 'Content-Type': file.type });
  });
