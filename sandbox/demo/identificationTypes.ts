import { type CodeRow, codes } from '@/codes/labelOf';
import { codeSets } from '@/codes/sets';

/** The types that the app loads. Those of other countries are part of the app. */
const types: Record<string, CodeRow[]> = {
  peru: codeSets.identificationTypesPER,
  colombia: codeSets.identificationTypesCOL,
  spain: codeSets.identificationTypesSPA,
  republicaDominicana: codes({
    RNC: 'Registro nacional del contribuyente',
    CED: 'Cédula de identidad',
    IE: 'Identificación extranjera',
  }),
};

export const identificationTypesOf = (country: string) =>
  (types[country] ?? []).map(({ code, label }, index) => ({
    id: String(index + 1),
    key: code,
    value: label,
    abbreviature: code === 'NOT_DOMICILIED_WITHOUT_RUC' ? 'ND' : code,
  }));
