import { Hono } from 'hono';
import { citiesOf } from '../demo/cities';
import { identificationTypesOf } from '../demo/identificationTypes';
import { regimesOf } from '../demo/regimes';
import { releaseSettings } from '../demo/release';
import { sectors } from '../demo/sectors';
import { merged } from '../records';
import { accountOf } from '../session';

/** What the app asks before anyone is signed in, too. */
export const configuration = new Hono()
  .get('/releases-app-mobile', async (c) => {
    const account = await accountOf(c.req.header('Authorization'));
    return c.json(merged(releaseSettings(new URL(c.req.url).origin), account?.traits.release ?? {}));
  })
  .get('/identification-types', (c) =>
    c.json(identificationTypesOf(c.req.query('application_version') ?? '')),
  )
  .get('/sectors', (c) => c.json(sectors(c.req.query('lang') ?? 'es')))
  .get('/company/regimes', (c) => c.json(regimesOf(c.req.query('application_version') ?? '')))
  .get('/cities', (c) => {
    const { application_version = '', ...parents } = c.req.query();
    const parentId = parents.department_id ?? parents.province_id ?? parents.district_id ?? parents.region_id;
    return c.json(citiesOf(application_version, parentId));
  });
