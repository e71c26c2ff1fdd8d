import { costaRicanIdProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { filters } from '@/core/filters';
import { codeChoices } from '@/forms/fields';
import { useTranslations } from '@/i18n';
import type { ContactCheck, ContactContext, ContactField, ContactCountry } from '../contact';
import { type CountryDetail, row } from '../contactDetails';
import {
  addressField,
  identificationAsRecord,
  levelField,
  needsNumber,
  needsType,
  numberField,
  numberOf,
  parts,
  typeField,
  typeOf,
  typeRow,
} from './shared';

const { label, t } = useTranslations();

const hasType = (context: ContactContext): boolean => typeOf(context) !== '';

/** Only passports have letters. */
const hasDigits = (context: ContactContext): boolean => !['', 'PE'].includes(typeOf(context));

const identification: ContactField[] = [
  typeField({ options: () => codeChoices(codeSets.identificationTypesCRI) }),
  numberField({ kind: 'digits', when: hasDigits }),
  numberField({ when: (context) => !hasDigits(context) }),
];

const address: ContactField[] = [
  levelField('address.departmentTemp', 'department', 0),
  levelField('address.cityTemp', 'city', 1),
  levelField('address.districtTemp', 'district', 2),
  levelField('address.neighborhoodTemp', 'neighborhood', 3),
  addressField('address.address', 'address'),
];

/** An address has all of these or none. */
const addressParts: ContactCheck[] = [
  {
    needs: 'address.departmentTemp',
    says: () => `Recuerda que debes seleccionar una ${t('department')}`,
  },
  { needs: 'address.cityTemp', says: () => `Recuerda que debes seleccionar un ${t('city')}` },
  { needs: 'address.districtTemp', says: () => `Recuerda que debes seleccionar un ${t('district')}` },
  { needs: 'address.address', says: () => `Recuerda que el campo ${t('address')} es obligatorio` },
];

const hasAddress = ({ record: { address } }: ContactContext): boolean =>
  Boolean(address?.departmentTemp || address?.cityTemp || address?.districtTemp || address?.address);

const checks: ContactCheck[] = [
  { ...needsNumber, when: hasType },
  {
    when: hasType,
    at: 'identificationObjectTemp.number',
    says: (context) => costaRicanIdProblem(typeOf(context), numberOf(context)),
  },
  { ...needsType, when: (context) => numberOf(context) !== '' },
  ...addressParts.map((check) => ({ ...check, when: hasAddress })),
];

const detail: CountryDetail = {
  identity: ({ identificationObject: { type, number } = {} }) => [
    ...typeRow(filters.identificationTypesCRI(type)),
    ...row(label('identification'), number),
  ],
  address: (address) =>
    row('Dirección', address.address, ...parts(address, 'department', 'city', 'district', 'neighborhood')),
};

export default {
  fields: { identification, address },
  checks,
  body(context) {
    const { record, stored } = context;
    return {
      ...identificationAsRecord(context),
      ...(!stored && { ignoreRepeated: false }),
      address: record.address && {
        ...record.address,
        neighborhoodTemp: record.address.neighborhoodTemp?.value,
      },
    };
  },
  detail,
} satisfies ContactCountry as ContactCountry;
