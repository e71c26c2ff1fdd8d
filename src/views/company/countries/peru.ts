/*
 * Describes the company form for Peru, with address parts that are typed as text instead of chosen
 * from lists. The checks cover the presence, length and digits of the identification number, and
 * the ubigeo code if there is one. There is no `body` of its own.
 */
import { ubigeoProblem } from '@/codes/identityRules';
import { t } from '@/i18n';
import { addressField, identificationNumber, identificationNumberField } from '@/parties/party';
import type { CompanyCheck, CompanyCountryRules, CompanyField } from '../company';
import { identificationRequired, nameField, regimeField } from '../companyFields';

const address: CompanyField[] = [
  addressField('address.address', 'address'),
  addressField('address.state', 'department'),
  addressField('address.city', 'city'),
  addressField('address.district', 'district'),
  addressField('address.urbanization', 'urbanization'),
  addressField('address.ubigeoCode', () => 'Código ubigeo', { kind: 'digits' }),
];

const checks: CompanyCheck[] = [
  identificationRequired,
  {
    path: 'identificationObjectTemp.number',
    // Eleven characters pass and twelve fail, in line with the message's "menos de 12".
    isInvalid: (context) => identificationNumber(context).length > 11,
    message: () => `${t('identification')} inválida, recuerda que debe tener menos de 12 caracteres`,
  },
  {
    path: 'identificationObjectTemp.number',
    // `Number('')` is 0, so an empty number passes here and is left to `identificationRequired`. A
    // value such as "20A" gives `NaN` and fails.
    isInvalid: (context) => Number.isNaN(Number(identificationNumber(context))),
    message: () => `${t('identification')} inválida, recuerda que debe ser numérica`,
  },
  {
    when: ({ record }) => Boolean(record.address?.ubigeoCode),
    path: 'address.ubigeoCode',
    // The non-null assertions rely on the `when` above, which requires a code; without it, a
    // missing address would throw here.
    message: ({ record }) => ubigeoProblem(record.address!.ubigeoCode!),
  },
];

export default {
  fields: { identity: [nameField(), identificationNumberField({ kind: 'digits' }), regimeField()], address },
  checks,
} satisfies CompanyCountryRules as CompanyCountryRules;
