import { Hono } from 'hono';
import { normalizeForSearch } from '@/i18n/text';
import { citiesOf } from '../demo/cities';
import { identificationTypesOf } from '../demo/identificationTypes';
import { productKeys } from '../demo/productKeys';
import { regimesOf } from '../demo/regimes';
import { remoteConfig } from '../demo/remoteConfig';
import { sectors } from '../demo/sectors';
import { unitsOf } from '../demo/units';
import { deepMerge } from '../fields';
import { accountOf } from '../session';

/** The remote config and the tables that the app also loads without a session. */
export const configuration = new Hono()
  .get('/releases-app-mobile', async (c) => {
    const account = await accountOf(c.req.header('Authorization'));
    return c.json(deepMerge(remoteConfig(new URL(c.req.url).origin), account?.traits.remoteConfig ?? {}));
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
  })
  .get('/products-keys', (c) => {
    const text = normalizeForSearch(c.req.query('name_contains') ?? '');
    const found = productKeys.filter(({ key, name }) => normalizeForSearch(`${key} ${name}`).includes(text));
    return c.json(found.slice(0, Number(c.req.query('limit')) || 20));
  });

/** The tables that the app loads from version 2 of this service. */
export const configurationV2 = new Hono().get('/units', (c) => {
  const { application_version = '', lang = 'es', most_used: mostUsed, query = '' } = c.req.query();
  const rows = unitsOf(application_version, lang);
  if (mostUsed === 'true') return c.json(rows.slice(0, 10));
  return c.json(
    rows.filter(({ key, value }) =>
      normalizeForSearch(`${key} ${value}`).includes(normalizeForSearch(query)),
    ),
  );
});
