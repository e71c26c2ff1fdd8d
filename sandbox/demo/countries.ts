/*
 * Holds the fixed facts about the demo company of each country version, one row per version.
 * `demoCompany` combines a row with its general defaults: `electronic` goes into the settings, and
 * `overrides` is applied after the other defaults. `demoContacts` takes the phone number from the
 * same row as the base for its contacts' numbers. The rows are shared by all accounts, so code
 * that reads them must not change them in place.
 */
import type { CompanyAddress, CompanyDetails, CompanySettings, CountryVersion } from '@/core/company';
import type { CurrencyCode } from './money';

/**
 * An optional key means something when it is absent, so leave it out instead of giving it an empty
 * value. In particular, `electronic: {}` turns electronic invoicing on, while a row without
 * `electronic` leaves it off.
 */
interface DemoCountry {
  /** The region of the users' locale. Without one, the locale is only the language. */
  region: string;
  /** The language of the users and of the demo records. The default is Spanish. */
  language?: 'en';
  /**
   * Has to be a key of `currencies`, where `demoCompany` finds the symbol. Rows may share a
   * currency, as `usa` and `other` do with USD.
   */
  currency: CurrencyCode;
  /**
   * `lastName` holds all the surnames in one string, unlike `names` in a `Party`. `demoCompany`
   * joins both fields with a space for the legal representative, as in 'Laura Restrepo Mejía'.
   */
  owner: { name: string; lastName: string };
  company: string;
  /**
   * Must end in at least two digits, because `demoContacts` cuts off the last two characters and
   * adds digits of its own. '+34 612345678' is cut to '+34 6123456', and the first contact's
   * mobile becomes '+34 612345610'.
   */
  phone: string;
  /**
   * Required, so a row without a regime has an empty string, as in `panama`. Mexico's value is a
   * code, the same one that its company contacts have, and it is also the single entry of the
   * company's `regimes`.
   */
  regime: string;
  /**
   * Goes into the company twice: the whole object as `identificationObject`, and its `number`
   * alone as `identification`. Colombia and Panama keep `dv` apart from `number`, so
   * `identification` doesn't include it. Rows such as `usa` and `kenya` have no `type`.
   */
  identification: NonNullable<CompanyDetails['identificationObject']>;
  /**
   * The keys depend on the country: Mexico splits the street from its numbers, Chile and the
   * Dominican Republic use `description`, and the others use `address`. Code that shows an address
   * can't count on a single key for the street.
   */
  address: CompanyAddress;
  /** Only for countries with electronic documents. */
  electronic?: CompanySettings;
  /** Fields of the company that replace the defaults. */
  overrides?: Partial<CompanyDetails>;
}

/**
 * The `Record` type requires a row for each `CountryVersion`, so a new version doesn't pass the
 * type check until it has one. In Mexico's row, `electronic` turns on invoicing and stamping,
 * makes the provider status ACTIVE and replaces the blank `stampVersion` with 3.3, and `overrides`
 * changes `calculationScale` from 2 to 6. Chile has no `electronic`, so both switches are false
 * and the status is empty. An override replaces a whole field: Colombia's `setTest` isn't merged
 * with the default one.
 */
export const countries: Record<CountryVersion, DemoCountry> = {
  colombia: {
    region: 'CO',
    currency: 'COP',
    owner: { name: 'Laura', lastName: 'Restrepo Mejía' },
    company: 'Panadería La Espiga S.A.S.',
    phone: '+57 3104567890',
    electronic: { electronicInvoicingVersion: '2.1' },
    regime: 'Responsable del IVA',
    identification: { type: 'NIT', number: '900123456', dv: '8', kindOfPerson: 'LEGAL_ENTITY' },
    address: {
      address: 'Calle 52 # 43-18, local 2',
      department: 'Antioquia',
      city: 'Medellín',
      zipCode: '050012',
      country: 'Colombia',
    },
    overrides: {
      fiscalResponsabilities: ['7'],
      setTest: { id: '5f3c2a10-8b1d-4e6f-9a27-6c0d1e2f3a4b' },
    },
  },
  peru: {
    region: 'PE',
    currency: 'PEN',
    owner: { name: 'Rosa', lastName: 'Quispe Huamán' },
    company: 'Bodega Santa Rosa S.A.C.',
    phone: '+51 987654321',
    electronic: { ublVersion: '2.1' },
    regime: 'Régimen MYPE tributario',
    identification: { type: 'RUC', number: '20512345671' },
    address: {
      address: 'Av. Arequipa 1520',
      state: 'Lima',
      city: 'Lima',
      district: 'Lince',
      urbanization: 'Risso',
      ubigeoCode: '150116',
      country: 'Perú',
    },
  },
  mexico: {
    region: 'MX',
    currency: 'MXN',
    owner: { name: 'Jimena', lastName: 'Ortega Luna' },
    company: 'FERRETERÍA EL YUNQUE',
    phone: '+52 5512345678',
    electronic: { stampVersion: '3.3' },
    regime: 'GENERAL_REGIME_OF_MORAL_PEOPLE_LAW',
    identification: { type: 'RFC', number: 'FYU150312AB1', kindOfPerson: 'LEGAL_ENTITY' },
    address: {
      street: 'Calzada de Tlalpan',
      exteriorNumber: '1480',
      interiorNumber: 'B',
      colony: 'Portales Sur',
      locality: 'Ciudad de México',
      municipality: 'Benito Juárez',
      state: 'Ciudad de México',
      zipCode: '03300',
      country: 'México',
    },
    // This company calculates prices with six decimals.
    overrides: { calculationScale: '6' },
  },
  costaRica: {
    region: 'CR',
    currency: 'CRC',
    owner: { name: 'Marcela', lastName: 'Solano Vargas' },
    company: 'Café Tres Volcanes S.A.',
    phone: '+506 88123456',
    electronic: {},
    regime: 'Régimen tradicional',
    identification: { type: 'CJ', number: '3101234567' },
    address: {
      department: 'San josé',
      city: 'Escazú',
      district: 'San antonio',
      neighborhood: 'Centro',
      address: '200 metros al sur de la iglesia',
      country: 'Costa Rica',
    },
    overrides: {
      economicActivity: '552002',
    },
  },
  republicaDominicana: {
    region: 'DO',
    currency: 'DOP',
    owner: { name: 'Yolanda', lastName: 'Peralta Cruz' },
    company: 'Colmado La Esquina SRL',
    phone: '+1 8095551234',
    electronic: {},
    regime: 'Régimen general',
    identification: { type: 'RNC', number: '131234569' },
    address: {
      description: 'Calle El Conde 105',
      province: 'Santo Domingo',
      municipality: 'Santo Domingo Este',
      country: 'República Dominicana',
    },
    overrides: { tradeName: 'La Esquina' },
  },
  argentina: {
    region: 'AR',
    currency: 'ARS',
    owner: { name: 'Florencia', lastName: 'Molina' },
    company: 'Librería del Parque S.R.L.',
    phone: '+54 1145678901',
    electronic: {},
    regime: 'IVA responsable inscripto',
    identification: { type: 'CUIT', number: '30-71234567-1' },
    address: {
      address: 'Av. Corrientes 3450',
      province: 'Buenos Aires',
      city: 'La Plata',
      postalCode: '1900',
      country: 'Argentina',
    },
    overrides: {
      ivaCondition: 'IVA_RESPONSABLE',
      conditionIibb: 'LOCAL',
      numberIibb: '1234567',
      activityStartDate: '2018-03-01',
    },
  },
  panama: {
    region: 'PA',
    currency: 'PAB',
    owner: { name: 'Itzel', lastName: 'Batista' },
    company: 'Repuestos del Istmo, S.A.',
    phone: '+507 61234567',
    electronic: {},
    regime: '',
    identification: { type: 'RUC', number: '155612345-2-2016', dv: '98', kindOfPerson: 'LEGAL_ENTITY' },
    address: {
      address: 'Vía España, edificio 12',
      province: 'Panamá',
      district: 'Panamá',
      township: 'Bella Vista',
      geographicCoordinates: '+8.98,-79.52',
      country: 'Panamá',
    },
  },
  chile: {
    region: 'CL',
    currency: 'CLP',
    owner: { name: 'Antonia', lastName: 'Fuentes Rojas' },
    company: 'Viveros Aromo SpA',
    phone: '+56 912345678',
    regime: 'Pro pyme general',
    identification: { type: 'RUT', number: '76123456-0' },
    address: {
      description: 'Av. Matta 820',
      region: 'Metropolitana',
      commune: 'Santiago',
      city: 'Santiago',
      country: 'Chile',
    },
    // The peso has no cents.
    overrides: { decimalPrecision: '0' },
  },
  spain: {
    region: 'ES',
    currency: 'EUR',
    owner: { name: 'Nuria', lastName: 'Ferrer Sanz' },
    company: 'Taller Ferrer, S.L.',
    phone: '+34 612345678',
    regime: 'Régimen general',
    identification: { type: 'NIF', number: 'B12345674' },
    address: {
      address: 'Carrer de Sants 214',
      city: 'Barcelona',
      province: 'Barcelona',
      zipCode: '08028',
      country: 'España',
    },
    overrides: { logo: '/sandbox/files/pictures/garage.png' },
  },
  usa: {
    region: 'US',
    language: 'en',
    currency: 'USD',
    owner: { name: 'Grace', lastName: 'Miller' },
    company: 'Maple Street Hardware LLC',
    phone: '+1 3055550142',
    regime: '',
    identification: { number: '12-3456789' },
    address: {
      address: '420 Maple Street',
      city: 'Miami',
      state: 'Florida',
      zipCode: '33130',
      country: 'United States',
    },
  },
  kenya: {
    region: 'KE',
    language: 'en',
    currency: 'KES',
    owner: { name: 'Wanjiru', lastName: 'Kamau' },
    company: 'Jacaranda Traders Ltd',
    phone: '+254 712345678',
    regime: '',
    identification: { number: 'P051234567X' },
    address: { address: '14 Moi Avenue', city: 'Nairobi', country: 'Kenya' },
  },
  nigeria: {
    region: 'NG',
    language: 'en',
    currency: 'NGN',
    owner: { name: 'Adaeze', lastName: 'Okafor' },
    company: 'Palmgrove Supplies Ltd',
    phone: '+234 8012345678',
    regime: '',
    identification: { number: '12345678-0001' },
    address: { address: '9 Allen Avenue', city: 'Lagos', country: 'Nigeria' },
  },
  southAfrica: {
    region: 'ZA',
    language: 'en',
    currency: 'ZAR',
    owner: { name: 'Thandi', lastName: 'Nkosi' },
    company: 'Protea Garden Centre (Pty) Ltd',
    phone: '+27 821234567',
    regime: '',
    identification: { number: '4123456789' },
    address: { address: '27 Long Street', city: 'Cape Town', country: 'South Africa' },
  },
  other: {
    region: '',
    language: 'en',
    currency: 'USD',
    owner: { name: 'Coralie', lastName: 'Sawyer' },
    company: 'Sandpiper Trading Ltd',
    phone: '+1 2425550163',
    regime: '',
    identification: { number: '100725318' },
    address: { address: '16 Bay Street', city: 'Nassau', country: 'Bahamas' },
  },
};
