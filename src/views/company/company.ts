import type { PhonePrefix } from '@/codes/phonePrefixes';
import { type CompanyDetails, type CountryVersion, getUser } from '@/core/company';
import type { RemoteConfig } from '@/core/remoteConfig';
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
import { taxNumberBody, taxNumberOf } from '@/parties/taxNumber';
import type { AddressLevels } from '@/parties/useAddressLevels';
import { companyBody, type CompanyUpdate } from '@/services/company';
import type { IdentificationType, TaxRegime } from '@/services/lookups';

/**
 * The company in the form. In every country, the identification is in `identificationObjectTemp`,
 * separate first and last names are in `nameObject`, any other name is in `name`, and the phone is split.
 */
export interface CompanyDraft extends Omit<CompanyDetails, 'address' | 'nameObject'> {
  nameObject: NameParts;
  identificationObjectTemp: Identification & { nationalityKindOfPerson?: string };
  address?: PartyAddress;
  prefix: PhonePrefix;
  phoneTemp: string;
}

/** The options of the selects. A list that failed to load is `undefined`. */
export interface CompanyLists {
  types?: IdentificationType[];
  regimes?: TaxRegime[];
}

export interface CompanyContext {
  record: CompanyDraft;
  stored: CompanyDetails;
  /** The same as `stored`. Shared checks read the settings here. */
  company: CompanyDetails;
  /** The logo's URL. Outside `record`, because a new logo is uploaded at once: it is never an unsaved change. */
  logo?: string;
  country: CountryVersion;
  countryRules: CompanyCountryRules;
  /** Only loaded if the form depends on its feature flags. */
  remoteConfig?: RemoteConfig;
  lists: CompanyLists;
  levels: AddressLevels;
  /** Colombia: the type of identification before a tap on "company", which changes it to NIT. */
  previousType?: string;
}

export type CompanyField = Field<CompanyContext>;
export type CompanyCheck = Check<CompanyContext>;

/** Includes the form's temporary fields. Fields that aren't sent keep their stored values. */
export type SentCompany = CompanyUpdate & Record<string, unknown>;

interface CountryFields {
  /** Name, identification and regime. */
  identity: CompanyField[];
  taxes?: CompanyField[];
  address: CompanyField[];
}

export interface CompanyCountryRules extends CountryForm<CompanyContext, CountryFields, SentCompany> {
  loadRemoteConfig?: () => Promise<RemoteConfig>;
  /** The heading above the address, if no field is labelled "Address". */
  addressHeading?: MessageKey;
  /** Shows an asterisk at the decimal precision, although no check requires it. */
  showsDecimalPrecisionAsRequired?: (context: CompanyContext) => boolean;
}

/** The name is left empty if the stored one is only the owner's email address. */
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

/** The stored phone, unless the user has changed it. */
function phoneOf({ record, stored, country }: CompanyContext): string | undefined {
  const { prefix, number } = splitPhone(stored.phone, country);
  const isUntouched = prefix.prefix === record.prefix.prefix && number === record.phoneTemp;
  return isUntouched ? stored.phone : (joinPhone(record.prefix, record.phoneTemp) ?? '');
}

export function bodyOf(context: CompanyContext): SentCompany {
  const { record, stored, logo, countryRules } = context;
  const { identification, identificationObject } = taxNumberBody(
    'company',
    context,
    identificationNumber(context),
  );
  const body = companyBody({
    ...record,
    logo,
    profile: record.profile || undefined,
    name: hasNameParts(context) ? record.nameObject : record.name,
    identificationObject,
    identificationObjectTemp: undefined,
    // Without the empty text, the service would keep a regime that the user has cleared.
    regime: record.regime || (stored.regime ? '' : undefined),
    prefix: undefined,
    phone: phoneOf(context),
    ...countryRules.body?.(context),
    // Sent even if the number is in `identificationObject`: otherwise the service would keep the old number.
    identification,
  } as SentCompany);
  return { ...body, decimalPrecision: body.decimalPrecision ?? null } as SentCompany;
}
