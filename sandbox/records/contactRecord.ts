/*
 * Converts a contact from the form that the app sends, which differs by country, to one stored
 * form. Names and identifications end up as plain texts for use in documents, with the structured
 * versions beside them. The values for responses are kept apart in `asSent`, and `toResponse` lays
 * them over the stored ones when the contact itself is returned. References to price lists, terms,
 * sellers and accounts are replaced with the records that they point to.
 */
import { countries } from '@/codes/countries';
import { nitCheckDigit } from '@/codes/identityRules';
import { labelOf } from '@/codes/labelOf';
import { identificationTypeListARG } from '@/codes/sets/argentina';
import { fiscalResponsabilityListCOL } from '@/codes/sets/colombia';
import type { CompanyAddress, CountryVersion } from '@/core/company';
import type { Identification, NameParts } from '@/parties/party';
import type { Contact, ContactBody } from '@/views/contacts/contactsService';
import type { Account } from '../accounts';
import { contactAccounts } from '../demo/categories';
import { priceLists, terms } from '../demo/lists';
import { sellers } from '../demo/sellers';
import {
  type AllFields,
  findReferenced,
  idOf,
  isJsonObject,
  omitEmpty,
  omitFormFields,
  textOf,
} from '../fields';
import { HttpError } from '../httpError';

/** `name` and `identification` are texts here, as documents show them. */
export interface StoredContact extends Contact {
  id: string;
  /** Name and identification as they were sent, for responses about the contact itself. */
  asSent: Partial<Record<'name' | 'nameObject' | 'identification' | 'identificationObject', unknown>>;
}

/**
 * `asSent` is spread last so that its fields win over the stored texts. A key that it holds as
 * undefined also wins, and JSON then leaves that field out of the response.
 */
export const toResponse = ({ asSent, ...contact }: StoredContact) => ({ ...contact, ...asSent });

/** In other countries, the app sends `identification`, as a text or a record. */
const identificationObjectCountries: CountryVersion[] = [
  'costaRica',
  'colombia',
  'republicaDominicana',
  'panama',
  'spain',
];

function identificationOf(country: CountryVersion, sent: ContactBody): Identification | undefined {
  const { identification, identificationObject } = sent;
  // Three forms come in: a separate record in the listed countries, a record in `identification`,
  // or a bare text, which becomes the number of a new record.
  const record: Identification = identificationObjectCountries.includes(country)
    ? { ...identificationObject }
    : isJsonObject(identification)
      ? identification
      : { number: identification };
  // Numbers may arrive as texts or as numeric values. Both become trimmed text, and a missing one
  // becomes an empty text.
  const number = String(record.number ?? '').trim();
  // In Argentina, the app sends the type's abbreviation.
  const argentineTypes = country === 'argentina' && identificationTypeListARG;
  // An abbreviation that isn't in the list is kept as it was sent.
  const type =
    (argentineTypes && argentineTypes.find((row) => row.abbreviature === record.type)?.key) || record.type;
  const checkDigit = type === 'NIT' && number ? nitCheckDigit(number) : undefined;
  // In Colombia, a sent `dv` is ignored: it is calculated for a NIT with a number and left out for
  // other types. Elsewhere, the sent value is kept.
  return omitEmpty({ ...record, type, number, dv: country === 'colombia' ? checkDigit : record.dv });
}

function addressOf(country: CountryVersion, address: CompanyAddress | undefined): CompanyAddress | undefined {
  // For Panama, the country arrives as an id and is stored by its name. An id that isn't found
  // leaves the address as it was sent.
  const countryName = country === 'panama' && countries.find(({ id }) => id === address?.country)?.value;
  return omitEmpty(countryName ? { ...address, country: countryName } : address);
}

/**
 * `type` and `statementAttached` are added when the record is returned. The others aren't set by
 * `contactRecord`, so its callers have to deal with them.
 */
type FieldsSetElsewhere = 'id' | 'status' | 'internalContacts' | 'type' | 'statementAttached';

/** The contact as the service stores it: with records instead of ids, and the same fields in all countries. */
export function contactRecord(account: Account, body: ContactBody): Omit<StoredContact, 'id'> {
  const country = account.company.applicationVersion;
  const sent = omitFormFields(body);
  const parts = isJsonObject(sent.name) ? omitEmpty(sent.name as NameParts) : undefined;
  const { firstName, secondName, lastName, secondLastName } = parts ?? {};
  // Absent parts are filtered out before joining, so a contact without a second name gets no
  // double space.
  const name = parts
    ? [firstName, secondName, lastName, secondLastName].filter(Boolean).join(' ')
    : textOf(sent.name);
  if (!name) throw new HttpError(400, undefined, 'El nombre del contacto es obligatorio');

  const identification = identificationOf(country, sent);
  // Records lose their empty fields. Other falsy values, such as an empty text or null, become
  // undefined.
  const omitIfEmpty = (value: unknown) => (isJsonObject(value) ? omitEmpty(value) : value || undefined);
  const { receivableAccounts, debtsToPayProviders } = contactAccounts(account);
  // The texts in `name` and `identification` serve documents, while the object fields hold the
  // same data in parts. Both are filled in whichever form the app has used.
  const record: AllFields<Omit<StoredContact, FieldsSetElsewhere>> = {
    email: sent.email,
    phonePrimary: sent.phonePrimary,
    phoneSecondary: sent.phoneSecondary,
    mobile: sent.mobile,
    observations: sent.observations,
    kindOfPerson: sent.kindOfPerson,
    regime: sent.regime,
    fiscalResidence: sent.fiscalResidence,
    thirdType: sent.thirdType,
    fiscalId: sent.fiscalId,
    cfdiUse: sent.cfdiUse,
    ivaCondition: sent.ivaCondition,
    thirdsType: sent.thirdsType,
    defaultInvoiceResolution: sent.defaultInvoiceResolution,
    name,
    nameObject: parts,
    identification: identification?.number,
    identificationObject: identification,
    asSent: {
      name: parts ?? name,
      nameObject: omitIfEmpty(sent.nameObject),
      identification: omitIfEmpty(sent.identification),
      // In Colombia, the service calculates the check digit.
      identificationObject: country === 'colombia' ? identification : omitIfEmpty(sent.identificationObject),
    },
    address: addressOf(country, sent.address),
    priceList: findReferenced(
      priceLists(account).rows as NonNullable<Contact['priceList']>[],
      sent.priceList,
    ),
    term: findReferenced(terms(account).rows, sent.term),
    seller: findReferenced(sellers(account).rows, sent.seller),
    accounting: omitEmpty({
      accountReceivable: findReferenced(receivableAccounts, sent.accounting?.accountReceivable),
      debtToPay: findReferenced(debtsToPayProviders, sent.accounting?.debtToPay),
    }),
    fiscalResponsabilities: sent.fiscalResponsabilities?.length
      ? sent.fiscalResponsabilities.map((code) => {
          // The app sends only a reference, so the label is looked up in the Colombian list.
          const id = String(idOf(code));
          return { id, value: labelOf(fiscalResponsabilityListCOL, id) };
        })
      : undefined,
  };
  // These two fields are added after `omitEmpty`, so an empty list of types and a false flag
  // remain in the record. Types other than client and provider are dropped. Only true and "yes"
  // count as an attached statement.
  return {
    ...(omitEmpty(record) as typeof record),
    type: (sent.type ?? []).filter((type) => type === 'client' || type === 'provider'),
    statementAttached: [true, 'yes'].includes(sent.statementAttached as boolean | string),
  };
}
