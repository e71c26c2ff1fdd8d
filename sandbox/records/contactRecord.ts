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
import { filled, idOf, isFields, meant, textOf, tidy } from '../fields';
import { Refusal } from '../refusal';

export type StoredContact = Contact & { id: string };

/** What is answered as it was sent. */
const plainFields = [
  ...([
    'email',
    'phonePrimary',
    'phoneSecondary',
    'mobile',
    'observations',
    'kindOfPerson',
    'regime',
  ] as const),
  ...(['fiscalResidence', 'thirdType', 'fiscalId', 'cfdiUse', 'ivaCondition', 'thirdsType'] as const),
  'defaultInvoiceResolution',
] as const;

/** The versions that send the identification in a record of its own; the others send a text, or that record in its place. */
const withOwnRecord: CountryVersion[] = ['costaRica', 'colombia', 'republicaDominicana', 'panama', 'spain'];

function identificationOf(version: CountryVersion, sent: ContactBody): Identification | undefined {
  const { identification, identificationObject } = sent;
  const record: Identification = withOwnRecord.includes(version)
    ? { ...identificationObject }
    : isFields(identification)
      ? identification
      : { number: identification };
  const number = String(record.number ?? '').trim();
  const abbreviated = version === 'argentina' && identificationTypeListARG;
  const type =
    (abbreviated && abbreviated.find((row) => row.abbreviature === record.type)?.key) || record.type;
  const ownDigit = type === 'NIT' && number ? nitCheckDigit(number) : undefined;
  return filled({ ...record, type, number, dv: version === 'colombia' ? ownDigit : record.dv });
}

function addressOf(version: CountryVersion, address: CompanyAddress | undefined): CompanyAddress | undefined {
  const country = version === 'panama' && countries.find(({ id }) => id === address?.country)?.value;
  return filled(country ? { ...address, country } : address);
}

/** What the service makes of a contact that was sent: other records in place of ids, one shape for all countries. */
export function contactRecord(account: Account, body: ContactBody): Omit<StoredContact, 'id'> {
  const country = account.company.applicationVersion;
  const sent = tidy(body);
  const parts = isFields(sent.name) ? filled(sent.name as NameParts) : undefined;
  const { firstName, secondName, lastName, secondLastName } = parts ?? {};
  const name = parts
    ? [firstName, secondName, lastName, secondLastName].filter(Boolean).join(' ')
    : textOf(sent.name);
  if (!name) throw new Refusal(400, undefined, 'El nombre del contacto es obligatorio');

  const identification = identificationOf(country, sent);
  const { receivableAccounts, debtsToPayProviders } = contactAccounts(account);
  const record: Omit<StoredContact, 'id'> = {
    ...Object.fromEntries(plainFields.map((field) => [field, sent[field]])),
    name,
    nameObject: parts,
    identification: identification?.number,
    identificationObject: identification,
    address: addressOf(country, sent.address),
    priceList: meant(priceLists(account).rows as NonNullable<Contact['priceList']>[], sent.priceList),
    term: meant(terms(account).rows, sent.term),
    seller: meant(sellers(account).rows, sent.seller),
    accounting: filled({
      accountReceivable: meant(receivableAccounts, sent.accounting?.accountReceivable),
      debtToPay: meant(debtsToPayProviders, sent.accounting?.debtToPay),
    }),
    fiscalResponsabilities: sent.fiscalResponsabilities?.length
      ? sent.fiscalResponsabilities.map((code) => {
          const id = String(idOf(code));
          return { id, value: labelOf(fiscalResponsabilityListCOL, id) };
        })
      : undefined,
  };
  return {
    ...(filled(record) as typeof record),
    type: (sent.type ?? []).filter((type) => type === 'client' || type === 'provider'),
    statementAttached: [true, 'yes'].includes(sent.statementAttached as boolean | string),
  };
}
