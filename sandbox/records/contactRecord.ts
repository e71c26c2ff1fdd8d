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
import { findReferenced, idOf, isJsonObject, omitEmpty, omitFormFields, textOf, type Whole } from '../fields';
import { HttpError } from '../httpError';

/** Name and number as texts, for whatever mentions the contact. */
export interface StoredContact extends Contact {
  id: string;
  /** The fields that tell them, as they were sent: none follows another. */
  asSent: Partial<Record<'name' | 'nameObject' | 'identification' | 'identificationObject', unknown>>;
}

/** A contact as it is answered by itself. */
export const answerOf = ({ asSent, ...contact }: StoredContact) => ({ ...contact, ...asSent });

/** The versions that send the identification in a record of its own; the others send a text, or that record in its place. */
const withOwnRecord: CountryVersion[] = ['costaRica', 'colombia', 'republicaDominicana', 'panama', 'spain'];

function identificationOf(version: CountryVersion, sent: ContactBody): Identification | undefined {
  const { identification, identificationObject } = sent;
  const record: Identification = withOwnRecord.includes(version)
    ? { ...identificationObject }
    : isJsonObject(identification)
      ? identification
      : { number: identification };
  const number = String(record.number ?? '').trim();
  const abbreviated = version === 'argentina' && identificationTypeListARG;
  const type =
    (abbreviated && abbreviated.find((row) => row.abbreviature === record.type)?.key) || record.type;
  const ownDigit = type === 'NIT' && number ? nitCheckDigit(number) : undefined;
  return omitEmpty({ ...record, type, number, dv: version === 'colombia' ? ownDigit : record.dv });
}

function addressOf(version: CountryVersion, address: CompanyAddress | undefined): CompanyAddress | undefined {
  const country = version === 'panama' && countries.find(({ id }) => id === address?.country)?.value;
  return omitEmpty(country ? { ...address, country } : address);
}

type Settled = 'id' | 'status' | 'internalContacts' | 'type' | 'statementAttached';

/** What the service makes of a contact that was sent: other records in place of ids, one shape for all countries. */
export function contactRecord(account: Account, body: ContactBody): Omit<StoredContact, 'id'> {
  const country = account.company.applicationVersion;
  const sent = omitFormFields(body);
  const parts = isJsonObject(sent.name) ? omitEmpty(sent.name as NameParts) : undefined;
  const { firstName, secondName, lastName, secondLastName } = parts ?? {};
  const name = parts
    ? [firstName, secondName, lastName, secondLastName].filter(Boolean).join(' ')
    : textOf(sent.name);
  if (!name) throw new HttpError(400, undefined, 'El nombre del contacto es obligatorio');

  const identification = identificationOf(country, sent);
  const filledIn = (value: unknown) => (isJsonObject(value) ? omitEmpty(value) : value || undefined);
  const { receivableAccounts, debtsToPayProviders } = contactAccounts(account);
  const record: Whole<Omit<StoredContact, Settled>> = {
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
      nameObject: filledIn(sent.nameObject),
      identification: filledIn(sent.identification),
      // Colombia's check digit is the service's.
      identificationObject: country === 'colombia' ? identification : filledIn(sent.identificationObject),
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
          const id = String(idOf(code));
          return { id, value: labelOf(fiscalResponsabilityListCOL, id) };
        })
      : undefined,
  };
  return {
    ...(omitEmpty(record) as typeof record),
    type: (sent.type ?? []).filter((type) => type === 'client' || type === 'provider'),
    statementAttached: [true, 'yes'].includes(sent.statementAttached as boolean | string),
  };
}
