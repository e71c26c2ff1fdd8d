/*
 * Assembles one Hono app from the route modules and decides which of them answers first. Hono runs
 * matching handlers in the order they were registered, so a route placed before a `use` call can
 * answer without passing through that middleware. That is how the account routes work without a
 * session, and how the accounts, faults, mailbox and page routes stay clear of the `faults`
 * middleware that runs ahead of the services. Neither inner app sets its own error handler, so
 * what their handlers throw ends up in the one at the bottom.
 */
import { Hono } from 'hono';
import { faults, faultsPage } from './faults';
import { HttpError } from './httpError';
import { filterResponse } from './responseFields';
import { account } from './routes/account';
import { estimates, remissions } from './routes/billable';
import { bills } from './routes/bills';
import { company } from './routes/company';
import { configuration, configurationV2 } from './routes/configuration';
import { contacts } from './routes/contacts';
import { contactsLookup } from './routes/contactsLookup';
import { crmBridge } from './routes/crmBridge';
import { files } from './routes/files';
import { invoices } from './routes/invoices';
import { items } from './routes/items';
import { lists } from './routes/lists';
import { magicLinks, mailbox } from './routes/mailbox';
import { notificationCenter } from './routes/notificationCenter';
import { numberTemplates } from './routes/numberTemplates';
import { outsidePages, overview, webPages } from './routes/outsidePages';
import { createDemoPayments, payments } from './routes/payments';
import { receiptReader } from './routes/receiptReader';
import { reports } from './routes/reports';
import { search } from './routes/search';
import { sellers } from './routes/sellers';
import { testAccounts } from './routes/testAccounts';
import { transportationReceipts } from './routes/transportationReceipts';
import { twoStep } from './routes/twoStep';
import { users } from './routes/users';
import { session } from './session';

/** The main API: sign-in and sign-up, then everything that needs a session. */
const main = new Hono()
  .route('/', account)
  .use(filterResponse, session, createDemoPayments)
  .route('/company', company)
  .route('/users', users)
  .route('/number-templates', numberTemplates)
  .route('/contacts', contacts)
  .route('/items', items)
  .route('/sellers', sellers)
  .route('/estimates', estimates)
  .route('/remissions', remissions)
  .route('/invoices', invoices)
  .route('/bills', bills)
  .route('/payments', payments)
  .route('/transportation-receipts', transportationReceipts)
  .route('/', lists)
  .route('/', search);

/** All services that the app uses. To make requests to them fail, open /sandbox/faults. */
const services = new Hono()
  .use(faults)
  .route('/main/api/v1', main)
  .route('/web/api/v1/reports', reports)
  .route('/eco/v1/auth', magicLinks)
  .route('/eco/v1/a2f', twoStep)
  .route('/config/api/v1', configuration)
  .route('/config/api/v2', configurationV2)
  .route('/notifications/v1', notificationCenter)
  .route('/crm/v1', crmBridge)
  .route('/lookup/api', contactsLookup)
  .route('/files', files)
  .route('/receipts', receiptReader);

/** A small fake of the accounting service, for development and tests. */
export const sandbox = new Hono()
  .get('/sandbox/', overview)
  .basePath('/sandbox')
  .route('/accounts', testAccounts)
  .route('/faults', faultsPage)
  .route('/mailbox', mailbox)
  .route('/pages', outsidePages)
  .route('/web', webPages)
  .route('/', services)
  .notFound((c) => c.json({ code: 404, message: 'El recurso no existe' }, 404))
  .onError((error, c) => {
    // Route code can throw an HttpError at any depth to end the request with a chosen status and
    // body.
    if (error instanceof HttpError) {
      // An empty message becomes undefined, which JSON leaves out of the body. `otherFields` is
      // spread last, so a `code` or `message` in it replaces the one set before it.
      return c.json(
        { code: error.code, message: error.message || undefined, ...error.otherFields },
        error.status,
      );
    }
    // The response below carries only a general text, so the console is where the cause can be
    // found.
    console.error(error);
    return c.json({ code: 500, message: 'Error interno del servicio' }, 500);
  });
