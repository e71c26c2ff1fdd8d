import type { PhonePrefix } from '@/codes/phonePrefixes';
import { type CompanyDetails, type CountryVersion, getUser } from '@/core/company';
import type { ReleaseSettings } from '@/core/release';
import type { Check } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import type { Field } from '@/forms/fields';
import type { MessageKey } from '@/i18n';
import {
  hasNameParts,
  type Identification,
  identificationNumber,
  type NameParts,
  type PartyAddress,
} from '@/parties/party';
import { joinPhone, splitPhone } from '@/parties/phone';
import { numberFields, taxNumberOf } from '@/parties/taxNumber';
import type { AddressLevels } from '@/parties/useAddressLevels';
import { companyBody, type CompanyUpdate } from '@/services/company';
import type { IdentificationType, TaxRegime } from '@/services/lookups';

/**
 * The company as the form holds it, in every country: the identification in one place and its number as text,
 * a single name in `name` and a person's in `nameObject`, the phone apart from its prefix.
 */
export interface CompanyDraft extends Omit<CompanyDetails, 'address' | 'nameObject'> {
  nameObject: NameParts;
  identificationObjectTemp: Identification & { nationalityKindOfPerson?: string };
  address?: PartyAddress;
  prefix: PhonePrefix;
  phoneTemp: string;
}

/** What the selects offer; a list that couldn't be read is missing. */
export interface CompanyLists {
  types?: IdentificationType[];
  regimes?: TaxRegime[];
}

export interface CompanyContext {
  record: CompanyDraft;
  /** As the service gave it. */
  stored: CompanyDetails;
  /** The company whose rules count: the same one. */
  company: CompanyDetails;
  /** Apart from the record: a new one is on the service at once, whether or not the form is saved. */
  logo?: string;
  country: CountryVersion;
  countryRules: CompanyCountryRules;
  /** Only where the country asks for it, and if it could be read. */
  release?: ReleaseSettings;
  lists: CompanyLists;
  levels: AddressLevels;
  /** Colombia: the type of identification that gave way to a NIT when "company" was tapped. */
  formerType?: string;
}

export type CompanyField = Field<CompanyContext>;
export type CompanyCheck = Check<CompanyContext>;

/** The working fields are sent, too. What is left out keeps its stored value. */
export type SentCompany = CompanyUpdate & Record<string, unknown>;

interface CountryFields {
  /** Who it is, its regime included. */
  identity: CompanyField[];
  taxes?: CompanyField[];
  address: CompanyField[];
}

/** What is a country's own about its companies. */
export interface CompanyCountryRules extends CountryForm<CompanyContext, CountryFields, SentCompany> {
  /** Where switches set from afar decide what is asked. */
  release?: () => Promise<ReleaseSettings>;
  /** Stands above the address where no field is called so. */
  addressHeading?: MessageKey;
  /** Where the precision has a mark, but no check. */
  marksPrecision?: (context: CompanyContext) => boolean;
}

/** The loaded company as the form holds it. One that was never filled in goes by its owner's address. */
export function draftOf(stored: CompanyDetails): CompanyDraft {
  const company = structuredClone(stored);
  const { identificationObject, name, phone, applicationVersion } = company;
  const email = company.email || getUser()?.email;
  const { prefix, number } = splitPhone(phone, applicationVersion);
  return {
    ...company,
    logo: undefined,
    email,
    name: name === email ? '' : name,
    nameObject: company.nameObject ?? { firstName: '', secondName: '', lastName: '' },
    identificationObjectTemp: {
      ...identificationObject,
      number: taxNumberOf('company', company, applicationVersion),
    },
    prefix,
    phoneTemp: number,
  };
}

/** As it was stored, unless it was changed. */
function phoneOf({ record, stored, country }: CompanyContext): string | undefined {
  const { prefix, number } = splitPhone(stored.phone, country);
  const isUntouched = prefix.prefix === record.prefix.prefix && number === record.phoneTemp;
  return isUntouched ? stored.phone : (joinPhone(record.prefix, record.phoneTemp) ?? '');
}

export function bodyOf(context: CompanyContext): SentCompany {
  const { record, stored, logo, countryRules } = context;
  const { identification, identificationObject } = numberFields(
    'company',
    context,
    identificationNumber(context),
  );
  const sent = companyBody({
    ...record,
    logo,
    profile: record.profile || undefined,
    name: hasNameParts(context) ? record.nameObject : record.name,
    identificationObject,
    identificationObjectTemp: undefined,
    // Without the empty text, the service would keep one that was taken back.
    regime: record.regime || (stored.regime ? '' : undefined),
    prefix: undefined,
    phone: phoneOf(context),
    ...countryRules.body?.(context),
    // Also where the number has a record of its own: the text beside it would stay the old one.
    identification,
  } as SentCompany);
  return { ...sent, decimalPrecision: sent.decimalPrecision ?? null } as SentCompany;
}
