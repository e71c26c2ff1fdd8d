/*
 * Holds the Mexican code sets, each a map from a code to its Spanish label that is passed through
 * `codes` once, when the module loads. The payment methods are an export of their own. The kinds
 * of third parties and the tax regimes are grouped in one object, under names ending in MEX.
 */
import { codes } from '@/codes/labelOf';

/**
 * The keys are the codes themselves and the values their labels, so rewording a label leaves the
 * code alone, while renaming a key changes the code. Codes with a hyphen need quotes to be valid
 * keys.
 */
export const paymentMethodListMEX = codes({
  cash: 'Efectivo',
  'debit-card': 'Tarjeta débito',
  'credit-card': 'Tarjeta de crédito',
  'service-card': 'Tarjeta de servicio',
  transfer: 'Transferencia electrónica de fondos',
  check: 'Cheque nominativo',
  'electronic-waller': 'Monedero electrónico',
  'electronic-money': 'Dinero electrónico',
  'grocery-voucher': 'Vale de despensa',
  'subrogation-payment': 'Pago por subrogación',
  'allocation-payment': ' Pago por consignación',
  forgiveness: 'Condonación',
  compensation: 'Compensación',
  novation: 'Novación',
  misunderstanding: 'Confusión',
  'debt-remission': 'Remisión de deuda',
  'prescription-or-expiration': 'Prescripción o caducidad',
  'creditor-satisfaction': 'A satisfacción del acreedor',
  'dation-payment': 'Intermediario pagos',
  other: 'Por definir',
});

/**
 * The suffix keeps a set's name apart from similar ones of other countries, as with
 * `identificationTypesPER` and `identificationTypesSPA`.
 */
export const mexico = {
  thirdTypeMEX: codes({
    FOREIGN: 'Extranjero',
    NATIONAL: 'Nacional',
  }),
  taxRegimeMEX: codes({
    NO_REGIME: 'Sin régimen',
    BUSINESS_ACTIVITIES_REGIME: 'Personas Físicas con Actividades Empresariales y Profesionales',
    FISCAL_INCORPORATION_REGIME: 'Incorporación Fiscal',
    LEASEHOLD_REGIME: 'Arrendamiento',
    REGIME_OF_THE_TECHNOLOGICAL_PLATFORMS_INCOME_ACTIVITIES:
      'Régimen de las Actividades Empresariales con ingresos a través de Plataformas Tecnológicas',
    SALARIED_REGIME: 'Sueldos y Salarios e Ingresos Asimilados a Salarios',
    GENERAL_REGIME_OF_MORAL_PEOPLE_LAW: 'General de Ley Personas Morales',
    REGIME_OF_MORAL_PEOPLE_NOT_PROFIT: 'Personas Morales con Fines no Lucrativos',
    PRIMARY_SECTOR_REGIME: 'Actividades Agrícolas, Ganaderas, Silvícolas y Pesqueras (AGAPES)',
    REGIME_OF_THE_COORDINATED: 'Coordinados',
    REGIME_OF_TRUST: 'Regimen simplificado de confianza (RESICO)',
    SIMPLIFIED_REGIME: 'Sin obligaciones fiscales',
    SOCIETIES_OPTIONAL_REGIME: 'Opcional para Grupos de Sociedades',
    DIVIDEND_INCOME: 'Ingresos por Dividendos (socios y accionistas)',
    REGIME_OF_COOPERATIVE_PRODUCTION_SOCIETIES:
      'Sociedades Cooperativas de Producción que optan por diferir sus ingresos',
  }),
};
