/*
 * Describes the company form for Mexico, where a company can have several stored regimes but the
 * form edits just one. `adaptStoredRecord` puts the first stored regime into the form, and `body`
 * merges the chosen one back into the list through `regimesToSend`. The regimes on offer come from
 * a lookup, filtered to those open to companies.
 */
import type { CompanyDetails } from '@/core/company';
import { filters } from '@/core/filters';
import { addressField, identificationNumberField } from '@/parties/party';
import { getTaxRegimes } from '@/services/lookups';
import type { CompanyCheck, CompanyContext, CompanyCountryRules, CompanyField } from '../company';
import { identificationRequired, nameField, regimeField } from '../companyFields';

const address: CompanyField[] = [
  addressField('address.street', () => 'Calle'),
  addressField('address.exteriorNumber', () => 'Exterior'),
  addressField('address.interiorNumber', () => 'Interior'),
  addressField('address.colony', () => 'Colonia'),
  addressField('address.locality', () => 'Localidad'),
  addressField('address.municipality', () => 'Municipio/Delegación'),
  addressField('address.zipCode', () => 'Código postal', { kind: 'digits', maxLength: 5 }),
  addressField('address.state', () => 'Estado'),
  addressField('address.country', () => 'País'),
];

/**
 * `as const` keeps the literal names, so each `address.${part}` is typed as an exact path and not
 * as any string. The interior number and the locality are left out and may stay empty.
 */
const addressRequired = (
  ['street', 'municipality', 'exteriorNumber', 'colony', 'zipCode', 'state', 'country'] as const
).map((part): CompanyCheck => ({
  required: `address.${part}`,
  message: () => 'Los campos de domicilio fiscal en tu compañía son obligatorios para editarla.',
}));

/** Companies can choose these, too, although the service doesn't mark them as "LEGAL_ENTITY". */
const otherCompanyRegimes = ['REGIME_OF_TRUST', 'SIMPLIFIED_REGIME'];

/** The company's regimes: first the one in the form, then the other stored ones. */
function regimesToSend({ record: { regime = '', regimes } }: CompanyContext): CompanyDetails['regimes'] {
  // The form may hold a regime's key while the list holds its text, so a stored regime matches in
  // either form.
  const isSelected = (storedRegime: unknown) =>
    [regime, filters.taxRegimeMEX(regime)].includes(String(storedRegime));
  // An absent or empty list is returned as it is, and so is a list whose first regime is already
  // the chosen one.
  if (!regimes?.length || isSelected(regimes[0])) return regimes;
  // With stored regimes A, B, C and C chosen, this sends C, A, B: the choice moves to the front
  // without a duplicate. If the field was cleared, only the first regime is dropped, which gives
  // B, C.
  return regime ? [regime, ...regimes.filter((storedRegime) => !isSelected(storedRegime))] : regimes.slice(1);
}

export default {
  lists: {
    regimes: async () =>
      (await getTaxRegimes('mexico')).filter(
        ({ key, kindOfPerson }) => kindOfPerson === 'LEGAL_ENTITY' || otherCompanyRegimes.includes(key),
      ),
  },
  // This must run before the loaded regime is matched with the options, because that step reads
  // `record.regime`.
  adaptStoredRecord({ record }) {
    if (record.regimes?.length) record.regime = String(record.regimes[0]);
  },
  fields: {
    identity: [
      nameField({ kind: 'capitals' }),
      identificationNumberField(),
      regimeField({ fallbackText: ({ record: { regime } }) => filters.taxRegimeMEX(regime) || regime }),
    ],
    address,
  },
  addressHeading: 'address',
  checks: [identificationRequired, ...addressRequired],
  body: (context) => ({ name: context.record.name?.toUpperCase(), regimes: regimesToSend(context) }),
} satisfies CompanyCountryRules as CompanyCountryRules;
