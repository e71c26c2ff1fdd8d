import { filters } from '@/core/filters';
import { addressField, numberField } from '@/parties/party';
import { getTaxRegimes } from '@/services/lookups';
import type { CompanyCheck, CompanyCountry, CompanyField } from '../company';
import { nameField, needsIdentification, regimeField } from '../companyFields';

const address: CompanyField[] = [
  addressField('address.street', () => 'Calle'),
  addressField('address.exteriorNumber', () => 'Exterior'),
  addressField('address.interiorNumber', () => 'Interior'),
  addressField('address.colony', () => 'Colonia'),
  addressField('address.locality', () => 'Localidad'),
  addressField('address.municipality', () => 'Municipio/Delegación'),
  addressField('address.zipCode', () => 'Código postal', { kind: 'digits', max: 5 }),
  addressField('address.state', () => 'Estado'),
  addressField('address.country', () => 'País'),
];

const needsAddress = (
  ['street', 'municipality', 'exteriorNumber', 'colony', 'zipCode', 'state', 'country'] as const
).map((part): CompanyCheck => ({
  needs: `address.${part}`,
  says: () => 'Los campos de domicilio fiscal en tu compañia son obligatorios para editarla.',
}));

/** Open to companies, whatever the service says of them. */
const anyone = ['REGIME_OF_TRUST', 'SIMPLIFIED_REGIME'];

export default {
  lists: {
    regimes: async () =>
      (await getTaxRegimes('mexico')).filter(
        ({ key, kindOfPerson }) => kindOfPerson === 'LEGAL_ENTITY' || anyone.includes(key),
      ),
  },
  open({ record }) {
    if (record.regimes?.length) record.regime = String(record.regimes[0]);
  },
  fields: {
    identity: [
      nameField({ kind: 'capitals' }),
      numberField(),
      regimeField({ kept: ({ record: { regime } }) => filters.taxRegimeMEX(regime) || regime }),
    ],
    address,
  },
  addressHeading: 'address',
  checks: [needsIdentification, ...needsAddress],
  body: ({ record }) => ({ name: record.name?.toUpperCase() }),
} satisfies CompanyCountry as CompanyCountry;
