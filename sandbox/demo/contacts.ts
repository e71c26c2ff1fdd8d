/*
 * Produces the contacts of a demo account. Normally each contact starts as a party: first a few
 * that show the identification types of the account's country, then that country's customers. The
 * country's template turns the identification into country-specific fields, and `contactRecord`
 * makes a record from these and the common fields. Accounts whose `records` trait asks for many
 * records get a plain list made from `manyNames` instead. Positions matter throughout, since ids,
 * phone numbers and the special roles of two companies come from the index.
 */
import type { CountryVersion } from '@/core/company';
import { normalizeForSearch } from '@/i18n/text';
import type { ContactBody } from '@/views/contacts/contactsService';
import type { Account } from '../accounts';
import { contactRecord, type StoredContact } from '../records/contactRecord';
import { collection } from '../store';
import { countries } from './countries';
import { customersOf, type Party } from './customers';
import { numberTemplates } from './numberTemplates';
import { manyNames } from './sellers';
import { translatorFor } from './wording';

/**
 * Sample identifications and a field builder for one country. An entry is a type and a number with
 * a space between them, or just a number. Entries are separated by a comma and one space, which is
 * what `identificationsIn` splits on.
 */
interface ContactTemplates {
  /** The contacts' identifications, one of each type that the country has. */
  people: string;
  /**
   * Needs two or three entries: `demoContacts` gives special roles to the first two, and
   * `partiesOfEachType` has names for three companies.
   */
  companies: string;
  /** The country's fields of a contact with this identification. */
  fields: (type: string, number: string, isCompany: boolean, account: Account) => ContactBody;
}

/**
 * Serves the countries that have no entry in `templatesByCountry`, such as Kenya and the USA.
 * These identifications have no type, so the builder ignores its first argument.
 */
const defaultTemplates: ContactTemplates = {
  people: '00-4512876',
  companies: '47-1120987, 47-0098123',
  fields: (_, identification) => ({
    identification,
    address: { address: '18 Station Road', city: 'Springfield', province: 'Central', zipCode: '00450' },
  }),
};

/**
 * The builders run for the country's customers as well as for the samples listed here, so a change
 * to one affects both groups of contacts.
 */
const templatesByCountry: Partial<Record<CountryVersion, ContactTemplates>> = {
  colombia: {
    people:
      'CC 1032456781, TI 1001234567, NIT 52100347, DIE 00AB1234, PP 0045128, CE 0387721, TE 0099812, ' +
      'RC 0120345678, FOREIGN_NIT 00-771234, PEP 0912345678901, NUIP 1098765432',
    companies: 'NIT 900345672, NIT 811007123',
    // `kindOfPerson` sits beside `identificationObject` here, not inside it. The check on that
    // object in `demoContacts` therefore doesn't see it, and Colombia is tested by name there.
    fields: (type, number, isCompany) => ({
      identificationObject: { type, number },
      kindOfPerson: isCompany ? 'LEGAL_ENTITY' : 'PERSON_ENTITY',
      regime: isCompany ? 'COMMON_REGIME' : 'SIMPLIFIED_REGIME',
      fiscalResponsabilities: isCompany ? ['5', '7'] : [],
      fiscalResidence: 'RESIDENT',
      address: {
        address: 'Carrera 70 # 44-12',
        department: 'Antioquia',
        city: 'Medellín',
        zipCode: '050031',
        country: 'Colombia',
      },
    }),
  },
  peru: {
    people:
      'DNI 04567891, CE 000987654, PP 00123456, CDI 00451278, DIP 00998877, TIN 0045-77, ' +
      'NOT_DOMICILIED_WITHOUT_RUC 00124578',
    companies: 'RUC 20456789123, RUC 20601234567, IN 0099-12',
    // Here `identification` is an object that includes the type, so `demoContacts` adds no
    // `identificationObject` of its own for the companies.
    fields: (type, number) => ({
      identification: { type, number },
      address: {
        address: 'Jr. de la Unión 518',
        state: 'Lima',
        city: 'Lima',
        district: 'Miraflores',
        urbanization: 'San Antonio',
        ubigeoCode: '150122',
      },
    }),
  },
  mexico: {
    people: 'DUMA850312AB1, XEXX010101000, CASI880704QX2',
    companies: 'HPA990101AB2, DCE010203CD4',
    // The start of the identification selects the variant. DUMA850312AB1 gives a national contact
    // with a postal code, XEXX010101000 a foreign one with a `fiscalId` and the country USA, and
    // CASI880704QX2 one whose `thirdType` and `zipCode` are undefined.
    fields(_, identification, isCompany) {
      const isForeign = identification.startsWith('XEXX');
      // Some data for an electronic invoice is missing.
      const isIncomplete = identification.startsWith('CASI');
      return {
        identification,
        thirdType: isForeign ? 'FOREIGN' : isIncomplete ? undefined : 'NATIONAL',
        fiscalId: isForeign ? '0098-4455' : undefined,
        regime: isCompany ? 'GENERAL_REGIME_OF_MORAL_PEOPLE_LAW' : 'BUSINESS_ACTIVITIES_REGIME',
        cfdiUse: 'G03',
        address: {
          street: 'Av. Insurgentes Sur',
          exteriorNumber: '602',
          interiorNumber: '4',
          colony: 'Del Valle',
          municipality: 'Benito Juárez',
          locality: 'Ciudad de México',
          state: 'Ciudad de México',
          zipCode: isIncomplete ? undefined : '03100',
          country: isForeign ? 'USA' : 'MEX',
        },
      };
    },
  },
  costaRica: {
    people: 'CF 109870654, PE 00A123456, DIMEX 155812345678',
    companies: 'CJ 3101456789, CJ 3102123456, NITE 3120001234',
    fields: (type, number) => ({
      identificationObject: { type, number },
      address: {
        department: 'San josé',
        city: 'Escazú',
        district: 'San antonio',
        neighborhood: 'Centro',
        address: '50 metros al norte del parque',
      },
    }),
  },
  argentina: {
    people: 'DNI 08123456, CI 00456789, PP 00AB1234, OTRO 00071, CDI 20-08123456-3',
    companies: 'CUIT 30-70987654-1, CUIT 30-71122334-8',
    fields: (type, number, isCompany) => ({
      identification: { type, number },
      ivaCondition: isCompany ? 'IVA_RESPONSABLE' : 'FINAL_CONSUMER',
      address: { address: 'Calle 7 1220', province: 'Buenos Aires', city: 'La Plata', postalCode: '1900' },
    }),
  },
  chile: {
    people: '08765432-1',
    companies: '76543210-3, 77889900-K',
    // The identification stays a plain string, so `demoContacts` also gives a company such as
    // 76543210-3 an `identificationObject` with that number.
    fields: (_, identification) => ({
      identification,
      address: {
        description: 'Av. Providencia 1450',
        region: 'Metropolitana',
        commune: 'Providencia',
        city: 'Santiago',
      },
    }),
  },
  republicaDominicana: {
    people: 'CED 00112345678, IE 00X98765',
    companies: 'RNC 131456782, RNC 001234567',
    // Looks among the account's own number templates, which is why `fields` receives the account.
    // A company gets the id of the template with the prefix E31 and a person that of E32. If there
    // is no such template, the field is undefined.
    fields: (type, number, isCompany, account) => ({
      identificationObject: { type, number },
      defaultInvoiceResolution: numberTemplates(account).rows.find(
        ({ prefix }) => prefix === (isCompany ? 'E31' : 'E32'),
      )?.id,
      address: {
        description: 'Av. Duarte 87',
        province: 'Santo Domingo',
        municipality: 'Santo Domingo Este',
      },
    }),
  },
  // Panama has types of recipients, not of identifications.
  panama: {
    people: 'FINAL_CONSUMER 8-0123-456, TAXPAYER 4-0765-321, FOREIGN 00PA98765',
    companies: 'TAXPAYER 155601234-2-2018, GOVERNMENT 8-NT-1-13654, FOREIGN_COMPANY 00-4455667',
    fields(thirdsType, number, isCompany) {
      // Matches both FOREIGN and FOREIGN_COMPANY. Their identification has no `kindOfPerson`, so
      // `demoContacts` sends a foreign person's name as one string but a local person's name in
      // parts.
      const isForeign = thirdsType.startsWith('FOREIGN');
      return {
        thirdsType,
        identificationObject: isForeign
          ? { number }
          : { number, dv: '05', kindOfPerson: isCompany ? 'LEGAL_ENTITY' : 'PERSON_ENTITY' },
        address: isForeign
          ? { address: 'Rua Augusta 1500', country: 'BRA' }
          : { address: 'Calle 50', township: 'Bella Vista', district: 'Panamá', province: 'Panamá' },
      };
    },
  },
  spain: {
    people: 'DNI 01234567L, NIE X0123456L, EXT 00-778899',
    companies: 'NIF B01234567, NIF A98765432',
    // Only the type EXT gets the address abroad. People with a DNI or NIE and the companies share
    // the one in Madrid.
    fields: (type, number) => ({
      identificationObject: { type, number },
      address:
        type === 'EXT'
          ? { address: '12 rue des Écoles', city: 'Lyon', country: 'Francia' }
          : { address: 'Calle Mayor 31', city: 'Madrid', province: 'Madrid', country: 'España' },
    }),
  },
};

/**
 * Rows follow the order of `Party.names`. The empty string keeps the place of a missing second
 * name, so that the surname isn't taken for one. Colombia's eleven identifications use all eleven
 * rows. A country with more of them needs more rows here, because reading `names[0]` of a missing
 * row throws.
 */
const personNames = [
  ['Marina', '', 'Duarte'],
  ['Tomás', 'Andrés', 'Aguilar', 'Pinto'],
  ['Inés', '', 'Cabrera', 'Solís'],
  ['Óscar', '', 'Naranjo'],
  ['Elena', 'María', 'Ríos', 'Vidal'],
  ['Samuel', '', 'Ochoa'],
  ['Paula', '', 'Zamora', 'León'],
  ['Ramiro', '', 'Barrera'],
  ['Clara', 'Inés', 'Montes'],
  ['Ignacio', '', 'Valdés', 'Cano'],
  ['Úrsula', '', 'Beltrán'],
];

const identificationsIn = (text: string) =>
  text.split(', ').map((entry) => {
    // Reversing puts the number first whether or not there is a type: 'NIT 900345672' gives the
    // type NIT, and '08765432-1' gives an empty type.
    const [identificationNumber = '', identificationType = ''] = entry.split(' ').reverse();
    return { identificationType, identificationNumber };
  });

/** One contact for each identification: Marina, the companies, then the other people. */
function partiesOfEachType({ people, companies }: ContactTemplates, account: Account): Party[] {
  const translate = translatorFor(account);
  const companyNames = [
    [translate('Hotel Las Palmas', 'Palms Hotel'), 'compras@palmas.example'],
    [translate('Distribuidora Central', 'Central Distributors'), 'ventas@central.example'],
    [translate('Aserradero del Norte', 'Northern Timber'), 'pagos@aserradero.example'],
  ];
  // Names are matched by position before the first person is split off, so Marina gets the first
  // identification in `people`.
  const [marina, ...others] = identificationsIn(people).map((identification, index) => {
    const names = personNames[index]!;
    return {
      ...identification,
      names,
      email: `${normalizeForSearch(names[0]!)}@cliente.example`,
      isCompany: false,
    };
  });
  const firms = identificationsIn(companies).map((identification, index) => {
    const [name = '', email = ''] = companyNames[index]!;
    return { ...identification, names: [name], email, isCompany: true };
  });
  // The firms come right after Marina, so the hotel has index 1 and the distributor index 2, as
  // `demoContacts` expects. Colombia has 13 parties here: Marina, two firms and ten other people.
  return [marina!, ...firms, ...others];
}

function demoContacts(account: Account): StoredContact[] {
  const country = account.company.applicationVersion;
  const translate = translatorFor(account);
  const templates = templatesByCountry[country] ?? defaultTemplates;
  // Customers go at the end so that they don't move the hotel and the distributor. In Colombia the
  // ids 1 to 13 belong to the samples and 14 to 18 to the customers.
  const parties = [...partiesOfEachType(templates, account), ...customersOf(country)];
  return parties.map((party, index): StoredContact => {
    const { identificationType, identificationNumber, isCompany, names, email } = party;
    const fields = templates.fields(identificationType, identificationNumber, isCompany, account);
    const [firstName, secondName, lastName, secondLastName] = names;
    const parts = { firstName, secondName, lastName, secondLastName };
    // Outside Colombia, name parts need an identification object whose `kindOfPerson` is
    // PERSON_ENTITY. Among these templates, only Panama's local people have one.
    const sendsNameParts =
      country === 'colombia' || fields.identificationObject?.kindOfPerson === 'PERSON_ENTITY';
    // Empty parts are dropped to avoid a double space: ['Marina', '', 'Duarte'] becomes 'Marina
    // Duarte'.
    const fullName = names.filter(Boolean).join(' ');
    // The last two digits make room for a number per contact. '+57 3104567890' is cut to '+57
    // 31045678', so the contact at index 1 has the mobile '+57 3104567811' and the primary phone
    // '+57 3104567841'. The starting values 10, 40 and 70 keep the numbers apart up to index 29.
    // At index 30 a mobile would equal the first contact's primary phone.
    const phone = countries[country].phone.slice(0, -2);
    const isHotel = index === 1;
    const isDistributor = index === 2;
    // `...fields` comes last, so a key that the country's builder returns replaces the general
    // one, even if its value is undefined. Colombia's `identificationObject` replaces the
    // undefined one above it in this way.
    const record = contactRecord(account, {
      // The Mexican tax authority writes names in capitals.
      name: !isCompany && sendsNameParts ? parts : country === 'mexico' ? fullName.toUpperCase() : fullName,
      email,
      mobile: `${phone}${10 + index}`,
      phonePrimary: `${phone}${40 + index}`,
      phoneSecondary: isCompany ? `${phone}${70 + index}` : '',
      observations: isDistributor ? translate('Entrega los martes', 'Delivers on Tuesdays') : '',
      type: isDistributor ? ['provider'] : isHotel ? ['client', 'provider'] : ['client'],
      term: isCompany ? { id: '4' } : undefined,
      // The distributor's price list is inactive.
      priceList: isCompany ? { id: isDistributor ? '4' : '2' } : undefined,
      seller: isHotel ? '1' : undefined,
      accounting: { accountReceivable: '1305', debtToPay: '2205' },
      statementAttached: isDistributor ? 'no' : 'yes',
      // Some records have the number both here and in `identification`.
      identificationObject:
        typeof fields.identification === 'string' && isCompany ? { number: identificationNumber } : undefined,
      ...fields,
    });
    // These keys follow the spread, so they win over the same keys in the record. Ids count from 1
    // in the order of the parties.
    return {
      ...record,
      id: String(index + 1),
      status: 'active',
      internalContacts: isHotel
        ? [
            {
              id: '1',
              name: 'Lorena',
              lastName: 'Prieto',
              email: 'lorena@palmas.example',
              mobile: `${phone}91`,
            },
            { id: '2', name: translate('Recepción', 'Front desk'), phone: `${phone}92` },
          ]
        : [],
    };
  });
}

export const contacts = collection<StoredContact>((account) => {
  const { records } = account.traits;
  if (records !== 'many' && records !== 'mostlyInactive') return demoContacts(account);
  // The index decides the variety: contacts at 0, 3, 6 and so on are providers, the others
  // clients. With 'mostlyInactive', only those at 0, 12, 24 and so on stay active, one in twelve.
  // Identification numbers count up from 1032456700.
  return manyNames.map((name, index) => ({
    ...contactRecord(account, {
      name,
      // One contact has no identification, so its invoices can't be sent to the tax authority.
      identificationObject: index === 4 ? {} : { type: 'CC', number: String(1_032_456_700 + index) },
      mobile: `55501${100 + index}`,
      type: [index % 3 ? 'client' : 'provider'],
    }),
    id: String(index + 1),
    status: records === 'mostlyInactive' && index % 12 ? 'inactive' : 'active',
  }));
});
