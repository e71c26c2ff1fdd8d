import { Hono } from 'hono';
import { HttpError } from '../httpError';

const accessKey = 'sandbox-lookup-key';

/** People and companies by country and identification. */
const registers: Record<string, Record<string, object>> = {
  colombia: {
    '901234567': { socialReason: 'Tienda Altamira del Norte S.A.S.' },
    '900123456': { socialReason: 'Panadería La Espiga S.A.S.' },
    '1020304050': {
      firstName: 'Mariana',
      secondName: 'Isabel',
      firstLastname: 'Cárdenas',
      secondLastname: 'Rojas',
    },
  },
  peru: {
    '20512345671': {
      identification: '20512345671',
      name: 'BODEGA SANTA ROSA S.A.C.',
      address: {
        address: 'Av. Arequipa 1520',
        department: 'Lima',
        province: 'Lima',
        city: 'Lince',
        ubigeo: '150116',
      },
    },
    '45678912': { identification: '45678912', name: 'TERESA FLORES CONDORI', address: {} },
  },
};

/** A separate service, which needs the app's key but no session. */
export const contactsLookup = new Hono().get('/search-by-id-number', (c) => {
  if (c.req.header('x-access-key') !== accessKey) throw new HttpError(401, 401, 'Llave de acceso inválida');
  const { version = '', identification = '' } = c.req.query();
  const found = registers[version]?.[identification.trim()];
  if (!found) throw new HttpError(404, 404, 'No se encontró la identificación');
  return c.json(found);
});
