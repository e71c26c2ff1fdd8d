import { ubigeoProblem } from '@/codes/identityRules';
import { t } from '@/i18n';
import { addressField, numberField, numberOf } from '@/parties/party';
import type { CompanyCheck, CompanyCountry, CompanyField } from '../company';
import { nameField, needsIdentification, regimeField } from '../companyFields';

const address: CompanyField[] = [
  addressField('address.address', 'address'),
  addressField('address.state', 'department'),
  addressField('address.city', 'city'),
  addressField('address.district', 'district'),
  addressField('address.urbanization', 'urbanization'),
  addressField('address.ubigeoCode', () => 'Código ubigeo', { kind: 'digits' }),
];

const checks: CompanyCheck[] = [
  needsIdentification,
  {
    at: 'identificationObjectTemp.number',
    fails: (context) => numberOf(context).length > 11,
    says: () => `${t('identification')} inválida, recuerda que debe tener menos de 12 caracteres`,
  },
  {
    at: 'identificationObjectTemp.number',
    fails: (context) => Number.isNaN(Number(numberOf(context))),
    says: () => `${t('identification')} inválida, recuerda que debe ser numérica`,
  },
  {
    when: ({ record }) => Boolean(record.address?.ubigeoCode),
    at: 'address.ubigeoCode',
    says: ({ record }) => ubigeoProblem(record.address!.ubigeoCode!),
  },
];

export default {
  fields: { identity: [nameField(), numberField({ kind: 'digits' }), regimeField()], address },
  checks,
} satisfies CompanyCountry as CompanyCountry;
