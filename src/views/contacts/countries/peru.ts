/*
 * Defines how contacts in Peru are edited, checked, displayed and sent, including a lookup that
 * fills in the form from a RUC or DNI. The number decides the lookup type and whether the button
 * is locked, while the checks go by the type the user chose. A successful lookup writes type,
 * number, name and address into the same record that the fields edit. On saving, `body` gives new
 * and stored contacts different shapes.
 */
import { ubigeoProblem } from '@/codes/identityRules';
import { namedValue, optionalRow } from '@/components/details';
import { tryLoad } from '@/core/failures';
import { filters } from '@/core/filters';
import { withLoading } from '@/core/loading';
import { choices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { label } from '@/i18n';
import {
  addressField,
  identificationBody,
  identificationNumber,
  identificationNumberField,
  identificationNumberRequired,
  identificationType,
  identificationTypeField,
  identificationTypeRequired,
} from '@/parties/party';
import { lookupContactByIdentification } from '@/services/contactLookup';
import { getIdentificationTypes } from '@/services/lookups';
import type { ContactCheck, ContactContext, ContactCountryRules, ContactField } from '../contact';
import type { CountryDetailRows } from '../contactDetails';
import { addressLines, typeRow } from './shared';

/** Companies and persons with a business have a RUC, other Peruvians a DNI. */
const isRuc = (number: string): boolean => /^(10|15|17|20)/.test(number) && number.length === 11;
/**
 * Every length other than 8 counts as RUC, even an empty number. The type is thus reliable just
 * for numbers that the button's `locked` condition lets through.
 */
const numberTypeOf = (number: string): 'RUC' | 'DNI' => (number.length === 8 ? 'DNI' : 'RUC');

/**
 * Fills in the record from the service. After a failed lookup the record stays as it was, so the
 * user can go on by hand.
 */
async function lookUp(context: ContactContext): Promise<void> {
  // Kept from before the request, to be compared with the field when the answer arrives.
  const number = identificationNumber(context);
  const type = numberTypeOf(number);
  const found = await tryLoad(
    withLoading('loading', () => lookupContactByIdentification(number, type, 'peru')),
    {
      on401: 'keepSession',
      // The service answers 401 for an unknown number as well, hence `keepSession` above: the user
      // gets this text and stays logged in.
      otherwise: () =>
        'El RUC o DNI ingresado no existe o contiene datos inválidos, verifica la información y realiza la consulta de nuevo o continúa agregando los datos de forma manual',
    },
  );
  // Drops the answer if the number was edited in the meantime; otherwise the data of one person
  // would be stored under the number of another.
  if (!found || identificationNumber(context) !== number) return;
  const { record } = context;
  // An answer without an address still empties the old one, since all parts are then undefined.
  const { address, department, province, city, ubigeo } = found.address ?? {};
  record.identificationObjectTemp.type = type;
  // Falls back to the number searched for if the answer has none, and makes sure that the record
  // holds a string.
  record.identificationObjectTemp.number = String(found.identification || number);
  record.name = found.name || record.name;
  // Replaces the whole address, because parts of two addresses don't fit together.
  // A contact's `city` holds the province.
  record.address = { address, state: department, city: province, district: city, ubigeoCode: ubigeo };
}

/**
 * No type yet counts as numeric. The two number fields below use this condition and its opposite,
 * so exactly one of them is shown, and types such as CE may contain letters.
 */
const isNumericType = (context: ContactContext): boolean =>
  ['', 'RUC', 'DNI'].includes(identificationType(context));

const identification: ContactField[] = [
  identificationTypeField({
    // If there are no choices because the list is not available, the select gets a function that
    // requests the list again.
    options: (context) =>
      choices(context.lists.types, ({ abbreviature, value }) => `${abbreviature} - ${value}`, 'key') ??
      (() => retryList(context, 'types')),
  }),
  identificationNumberField({ kind: 'digits', when: isNumericType }),
  identificationNumberField({ when: (context) => !isNumericType(context) }),
  {
    kind: 'button',
    label: (context) => `${label('searchAction')} ${numberTypeOf(identificationNumber(context))}`,
    // Open for a valid RUC or 8 characters. "30456789123" stays locked despite its 11 digits,
    // because of how it begins.
    locked: (context) => !isRuc(identificationNumber(context)) && identificationNumber(context).length !== 8,
    press: lookUp,
  },
];

const address: ContactField[] = [
  addressField('address.address', 'address'),
  addressField('address.state', 'department'),
  addressField('address.city', 'province'),
  addressField('address.district', 'district'),
  addressField('address.urbanization', 'urbanization'),
  addressField('address.ubigeoCode', () => 'Código ubigeo', { kind: 'digits' }),
];

/**
 * Upper limits, not exact lengths. RUC is absent because `numberProblem` handles it apart; types
 * not listed here may have up to 15 characters.
 */
const maxLengths: Record<string, number> = { DNI: 8, CE: 12, PP: 12 };

/**
 * Returns the message for a number that does not fit its type, or undefined. An empty number has
 * already been reported by the required check that comes before it.
 */
function numberProblem(context: ContactContext): string | undefined {
  const [type, number] = [identificationType(context), identificationNumber(context)];
  const reminder = `Recuerda que si el tipo de documento es ${type} el número de identificación debe`;
  if (type === 'RUC') {
    if (number.length !== 11) return `${reminder} tener 11 dígitos`;
    // The length is known to be 11 here, so `isRuc` can fail just because of the first two digits.
    return isRuc(number) ? undefined : `${reminder} comenzar con 10 o 15 o 17 o 20`;
  }
  const limit = maxLengths[type];
  // The limit itself is allowed: 12 characters pass for CE, 13 do not.
  if (number.length <= (limit ?? 15)) return undefined;
  return limit
    ? `${reminder} tener ${limit} dígitos`
    : 'La longitud de la identificación debe ser menor o igual a 15 para el tipo de identificación asociado';
}

const checks: ContactCheck[] = [
  identificationTypeRequired,
  identificationNumberRequired,
  { path: 'identificationObjectTemp.number', message: numberProblem },
  {
    // The code is optional and is checked once something is typed. This condition also justifies
    // the non-null assertions in the message.
    when: ({ record }) => Boolean(record.address?.ubigeoCode),
    path: 'address.ubigeoCode',
    message: ({ record }) => ubigeoProblem(record.address!.ubigeoCode!),
  },
];

const detail: CountryDetailRows = {
  identity: ({ identificationObject: { type, number } = {} }) => [
    ...typeRow(filters.identificationTypesPER(type)),
    ...optionalRow(label('identification'), number),
  ],
  // The province is read from `city`, as in the form, so the lines run from `city` over `district`
  // to `state`.
  address: (address) =>
    optionalRow(
      label('address'),
      address.address,
      ...addressLines(address, 'city', 'district', 'state'),
      namedValue('Código ubigeo', address.ubigeoCode),
      ...addressLines(address, 'urbanization'),
    ),
};

export default {
  lists: { types: () => getIdentificationTypes('peru') },
  fields: { identification, address },
  checks,
  body(context) {
    const { record, stored } = context;
    const identificationFields = identificationBody(context, { withNumberTemp: true });
    // A new contact sends the temporary object a second time as `identification`; a stored one
    // sends `identificationObject` there instead.
    if (!stored)
      return { ...identificationFields, identification: identificationFields.identificationObjectTemp! };
    // An emptied ubigeo code is sent as an empty string, so that the stored code is overwritten. A
    // contact without an address stays without one.
    return {
      ...identificationFields,
      identification: identificationFields.identificationObject,
      address: record.address && { ...record.address, ubigeoCode: record.address.ubigeoCode || '' },
    };
  },
  detail,
} satisfies ContactCountryRules as ContactCountryRules;
