import { countries } from '@/codes/countries';
import { dominicanNumberNames } from '@/codes/identityRules';
import type { DetailRow } from '@/components/details';
import type { CompanyAddress, CountryVersion } from '@/core/company';
import { filters } from '@/core/filters';
import { callNumber, writeTo } from '@/device/links';
import { type MessageKey, useTranslations } from '@/i18n';
import type { Contact, InternalContact } from './contactsService';

const { label } = useTranslations();

type Line = string | false | null | undefined;

/** A heading over the lines that there are; without any there is no row. */
function row(heading: string, ...lines: Line[]): DetailRow[] {
  const shown = lines.filter((line) => typeof line === 'string' && line !== '') as string[];
  return shown.length ? [{ heading, lines: shown }] : [];
}

const named = (name: string, value: Line): Line => value && `${name}: ${value}`;

/** The parts of an address under their names. */
const parts = (address: CompanyAddress, ...names: (keyof CompanyAddress & MessageKey)[]): Line[] =>
  names.map((name) => named(label(name), address[name]));

interface Country {
  /** How the contact is registered. */
  identity?: (contact: Contact) => DetailRow[];
  /** What follows the observations. */
  taxes?: (contact: Contact) => DetailRow[];
  address?: (address: CompanyAddress) => DetailRow[];
  /** What stands above the payment term, and below it. */
  aboveTerm?: (contact: Contact) => DetailRow[];
  belowTerm?: (contact: Contact, numbering: string) => DetailRow[];
}

const type = (text: (code?: string) => string) => (contact: Contact) =>
  row(label('identificationType'), text(contact.identificationObject?.type));

const plainNumber = ({ identification }: Contact) => row(label('identification'), identification);

function numberWithDigit({ identificationObject: { number, dv } = {} }: Contact): DetailRow[] {
  return row(label('identification'), number && [number, dv].filter(Boolean).join(' - '));
}

const plainAddress = (address: CompanyAddress): DetailRow[] =>
  address.address || address.city
    ? row(label('address'), address.address, address.city, address.province, address.country, address.zipCode)
    : [];

const byVersion: Partial<Record<CountryVersion, Country>> = {
  argentina: {
    identity: (contact) => [
      ...type(filters.identificationTypesARG)(contact),
      // Some old records hold this in place of a number.
      ...(contact.identificationObject?.number === 'Array' ? [] : numberWithDigit(contact)),
    ],
    taxes: ({ ivaCondition }) => row('Condición de IVA', filters.ivaConditions(ivaCondition)),
    address: (address) =>
      row(
        label('address'),
        named('Provincia', address.province),
        ...parts(address, 'city'),
        named('Domicilio', address.address),
        ...parts(address, 'postalCode'),
      ),
  },
  chile: {
    address: (address) =>
      row(label('address'), address.description, ...parts(address, 'region', 'commune', 'city')),
  },
  colombia: {
    identity: (contact) => [
      ...type(filters.identificationTypesCOL)(contact),
      ...numberWithDigit(contact),
      ...row(label('kindOfPerson'), filters.kindsOfPersonCOL(contact.kindOfPerson)),
      ...row(label('regime'), filters.regimesCOL(contact.regime)),
      ...row(
        label('responsabilities'),
        ...(contact.fiscalResponsabilities ?? []).map(({ value }) => ` - ${value}`),
      ),
    ],
    address: (address) =>
      row(label('address'), address.address, ...parts(address, 'country', 'department', 'city', 'zipCode')),
  },
  costaRica: {
    identity: (contact) => [
      ...type(filters.identificationTypesCRI)(contact),
      ...row(label('identification'), contact.identificationObject?.number),
    ],
    address: (address) =>
      row('Dirección', address.address, ...parts(address, 'department', 'city', 'district', 'neighborhood')),
  },
  mexico: {
    address: (address) =>
      address.country
        ? row(
            label('address'),
            named('Calle', address.street),
            named('No. exterior', address.exteriorNumber),
            named('No. interior', address.interiorNumber),
            named('Colonia', address.colony),
            named('Municipio', address.municipality),
            named('Localidad', address.locality),
            named('Estado', address.state),
            named('Código postal', address.zipCode),
            named('País', countries.find(({ id }) => id === address.country)?.value ?? address.country),
          )
        : [],
    aboveTerm: ({ thirdType, regime }) => [
      ...row('Tipo de tercero', filters.thirdTypeMEX(thirdType)),
      ...row(label('taxRegime'), filters.taxRegimeMEX(regime)),
    ],
    belowTerm: ({ cfdiUse }) => row('Uso de CFDI', filters.cfdiUseName(cfdiUse)),
  },
  panama: {
    identity: ({ thirdsType, identificationObject: { kindOfPerson, number, dv } = {} }) => [
      ...row('Tipo de receptor', filters.receptorsPAN(thirdsType)),
      ...row('Tipo contribuyente', filters.kindsOfPersonCOL(kindOfPerson)),
      ...row(label('identification'), number && `${number}${dv ? ` DV: ${dv}` : ''}`),
    ],
    address: (address) => [
      ...plainAddress(address),
      ...row(
        label('address'),
        address.township && 'Corregimiento / Distrito / Provincia:',
        address.township && [address.township, address.district, address.province].filter(Boolean).join(', '),
        named('País', address.country),
      ),
    ],
  },
  peru: {
    identity: (contact) => [
      ...type(filters.identificationTypesPER)(contact),
      ...row(label('identification'), contact.identificationObject?.number),
    ],
    address: (address) =>
      row(
        label('address'),
        address.address,
        ...parts(address, 'city', 'district', 'state'),
        named('Código ubigeo', address.ubigeoCode),
        ...parts(address, 'urbanization'),
      ),
  },
  republicaDominicana: {
    identity: (contact) => [
      ...type(filters.identificationTypesDOM)(contact),
      ...row(
        dominicanNumberNames[contact.identificationObject?.type ?? ''] ?? '',
        contact.identificationObject?.number,
      ),
    ],
    address: (address) =>
      row(
        label('address'),
        named(label('address'), address.description),
        named('Provincia', address.province),
        named('Municipio', address.municipality),
      ),
    belowTerm: ({ defaultInvoiceResolution }, numbering) =>
      defaultInvoiceResolution ? [{ heading: 'Tipo de NCF', lines: [numbering] }] : [],
  },
  spain: {
    identity: (contact) => [
      ...type((code) => (code ? `${filters.identificationTypesSPA(code)} / ${code}` : ''))(contact),
      ...plainNumber(contact),
    ],
  },
};

/** Who the contact is and how to reach it. */
export function detailRows(contact: Contact, version: CountryVersion): DetailRow[] {
  const { identity = plainNumber, taxes, address = plainAddress } = byVersion[version] ?? {};
  return [
    ...identity(contact),
    ...row(label('Email'), contact.email),
    ...row(label('mobilePhone'), contact.mobile),
    ...row(label('phone'), contact.phonePrimary),
    ...row(label('phone'), contact.phoneSecondary),
    ...row(label('observations'), contact.observations),
    ...(taxes?.(contact) ?? []),
    ...(contact.address ? address(contact.address) : []),
  ];
}

export const personRow = ({ name, lastName, email, phone, mobile }: InternalContact): DetailRow => ({
  heading: [name, lastName].filter(Boolean).join(' '),
  lines: [
    ...(email ? [{ text: `${label('Email')}: ${email}`, open: () => writeTo(email) }] : []),
    ...(phone ? [{ text: `${label('phone')}: ${phone}`, open: () => callNumber(phone) }] : []),
    ...(mobile ? [{ text: `${label('mobilePhone')}: ${mobile}`, open: () => callNumber(mobile) }] : []),
  ],
});

/** How the company deals with the contact; also shown while there is none yet. */
export function commercialRows(
  contact: Partial<Contact>,
  version: CountryVersion,
  numbering: string,
): DetailRow[] {
  const { aboveTerm, belowTerm } = byVersion[version] ?? {};
  const yesOrNo = (is: boolean | undefined): string => label(is ? 'yes' : 'no');
  const { term, priceList, seller, type, accounting, fiscalResidence, statementAttached } = contact;
  return [
    ...(aboveTerm?.(contact as Contact) ?? []),
    ...row(label('Terms'), term?.name ?? label('noneM')),
    ...(belowTerm?.(contact as Contact, numbering) ?? []),
    ...row(label('priceList'), priceList?.name ?? label('anyF')),
    ...row(label('seller'), seller?.name),
    ...row(label('clientA'), yesOrNo(type?.includes('client'))),
    ...row(label('supplier'), yesOrNo(type?.includes('provider'))),
    ...row(label('fiscalResidence'), filters.fiscalResidenceCOL(fiscalResidence)),
    ...row(label('accountsReceivable'), accounting?.accountReceivable?.name),
    ...row(label('accountsPayable'), accounting?.debtToPay?.name),
    ...row(label('includeAccountStatement'), yesOrNo(statementAttached)),
  ];
}

/** The numbers to call, as the phone's button offers them. */
export const numbersOf = ({ mobile, phonePrimary, phoneSecondary }: Contact) =>
  [
    { name: 'mobilePhone', number: mobile } as const,
    { name: 'phone', number: phonePrimary } as const,
    { name: 'phone', number: phoneSecondary } as const,
  ].flatMap(({ name, number }) =>
    number ? [{ text: `${label(name)}: ${number}`, open: () => callNumber(number) }] : [],
  );
