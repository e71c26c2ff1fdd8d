import { argentineNumberProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { identificationTypeListARG } from '@/codes/sets/argentina';
import { choices, codeChoices } from '@/forms/fields';
import { useTranslations } from '@/i18n';
import {
  type ContactCheck,
  type ContactContext,
  type ContactField,
  type ContactCountry,
  invoicesElectronically,
} from '../contact';
import {
  addressField,
  identificationAsRecord,
  levelField,
  needsToInvoice,
  numberField,
  numberOf,
  typeField,
  typeOf,
} from './shared';

const { t } = useTranslations();

const hasCuit = (context: ContactContext): boolean => typeOf(context) === 'CUIT';

const identification: ContactField[] = [
  typeField({ options: () => choices(identificationTypeListARG, 'value', 'abbreviature') }),
  numberField(),
];

const taxes: ContactField[] = [
  {
    kind: 'select',
    path: 'ivaCondition',
    label: () => 'Condición de IVA',
    options: () => codeChoices(codeSets.ivaConditions),
  },
];

const address: ContactField[] = [
  levelField('address.provinceTemp', 'province', 0),
  levelField('address.cityTemp', 'city', 1),
  addressField('address.address', 'address'),
  addressField('address.postalCode', 'postalCode'),
];

const checks: ContactCheck[] = [
  needsToInvoice('identificationObjectTemp.type', 'Recuerda que el tipo de identificación es obligatorio'),
  {
    needs: 'identificationObjectTemp.number',
    when: (context) => invoicesElectronically(context) || hasCuit(context),
    says: () => 'Recuerda que el número de identificación es obligatorio',
  },
  {
    when: hasCuit,
    at: 'identificationObjectTemp.number',
    says: (context) => argentineNumberProblem(numberOf(context), invoicesElectronically(context)),
  },
  { needs: 'ivaCondition', says: () => `Recuerda que la ${t('regime')} es obligatoria` },
  needsToInvoice('address.province', 'Recuerda que la provincia es obligatoria', 'address.provinceTemp'),
  needsToInvoice('address.city', 'Recuerda que la localidad es obligatoria', 'address.cityTemp'),
  needsToInvoice('address.address', 'Recuerda que el domicilio es obligatorio'),
];

export default {
  open({ record: { identificationObjectTemp: identity } }) {
    const type = identificationTypeListARG.find(({ key }) => key === identity.type);
    if (type) identity.type = type.abbreviature;
    // Some old records hold this in place of a number.
    if (identity.number === 'Array') identity.number = '';
  },
  fields: { identification, taxes, address },
  checks,
  body: (context) => ({
    identification: identificationAsRecord(context).identificationObject ?? {},
    identificationObjectTemp: undefined,
  }),
} satisfies ContactCountry as ContactCountry;
