import { type Context, Hono } from 'hono';
import type { CompanyDetails } from '@/core/company';
import { regimesOf } from '../demo/regimes';
import { bodyOf, deepMerge, isJsonObject, pickRequested } from '../fields';
import { HttpError } from '../httpError';
import { requirePermission, type Session } from '../session';
import { storeFile } from './files';

/** A name that is sent in parts is stored as a text, too. */
function nameFields(company: CompanyDetails): Pick<CompanyDetails, 'name' | 'nameObject'> {
  const name: unknown = company.name;
  if (!isJsonObject(name)) return { name: company.name, nameObject: company.nameObject };
  const { firstName, secondName, lastName } = name as NonNullable<CompanyDetails['nameObject']>;
  return {
    name: [firstName, secondName, lastName].filter(Boolean).join(' '),
    nameObject: { firstName, secondName, lastName },
  };
}

/** The identification of another company, for testing the error. */
const takenNumber = '999999999';

/** In Colombia, the regime is sent by its key and returned by its name. */
const regimeOf = ({ applicationVersion, regime }: CompanyDetails): string | undefined =>
  (applicationVersion === 'colombia' && regimesOf('colombia').find(({ key }) => key === regime)?.value) ||
  regime;

function updateCompany(before: CompanyDetails, sent: Partial<CompanyDetails>): CompanyDetails {
  const company = deepMerge(before, sent);
  const { name, nameObject } = nameFields(company);
  if (!name?.trim()) throw new HttpError(400, 6003, 'El nombre de la empresa es obligatorio');
  if ([company.identification, company.identificationObject?.number].includes(takenNumber))
    throw new HttpError(409, 6025, 'La identificación ya existe');
  return {
    ...company,
    name,
    nameObject,
    regime: regimeOf(company),
    decimalPrecision: String(company.decimalPrecision ?? before.decimalPrecision),
    id: before.id,
    uuid: before.uuid,
    applicationVersion: before.applicationVersion,
  };
}

/** A fake check digit. Like the real one, it depends on the number and the kind of person. */
function checkDigit(ruc: string, type: string): string {
  const values = [...ruc].map((letter, index) => letter.charCodeAt(0) * (index + 2));
  const sum = values.reduce((total, value) => total + value, Number(type) * 7);
  return String(sum % 100).padStart(2, '0');
}

/** Returns the company, and some fields only if the request names them. */
function respond(c: Context<Session>) {
  const { interfaceSettings, sector, employeesNumber, ...company } = c.get('account').company;
  return c.json({
    ...company,
    ...pickRequested(c.req.query('fields'), { interfaceSettings, sector, employeesNumber }),
  });
}

export const company = new Hono<Session>()
  .get('/', respond)
  .put('/', requirePermission('company', 'edit'), async (c) => {
    const account = c.get('account');
    account.company = updateCompany(account.company, await bodyOf<CompanyDetails>(c.req));
    return respond(c);
  })
  .get('/check-digit', (c) => {
    const { ruc = '', type = '0' } = c.req.query();
    return c.json({ data: { body: { checkDigit: checkDigit(ruc, type) } } });
  })
  .post('/attachment/type/logo', requirePermission('company', 'edit'), async (c) => {
    const { image } = await c.req.parseBody();
    if (!(image instanceof File) || !image.type.startsWith('image/')) {
      throw new HttpError(400, 1712, 'El archivo no es una imagen');
    }
    const account = c.get('account');
    const url = storeFile(c, account, image);
    account.company.logo = url;
    return c.json({ url });
  });
