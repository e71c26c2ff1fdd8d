/**
 * Holds the invoice uses and picks those that a receiver may declare, going only by the length of
 * the taxpayer number. With 12 characters, the ten D uses for natural persons drop out and 11 of
 * the 21 remain. With any other length, and with null, undefined or an empty string, the whole
 * table is offered. Either way the caller gets a new array and may sort it, but its rows are the
 * table's own objects, so a change to one would show everywhere.
 */
export interface CfdiUse {
  /**
   * Unique within the table. The tests check this together with the number of rows, so a new use
   * also needs new counts there.
   */
  code: string;
  name: string;
  /** Who may declare this use: anyone, or natural persons only. */
  personType: 'both' | 'physical';
}

/** The uses of a Mexican electronic invoice (CFDI) that its receiver can declare. */
export const cfdiUses: CfdiUse[] = [
  { code: 'G01', name: 'Adquisición de mercancías', personType: 'both' },
  { code: 'G03', name: 'Gastos en general', personType: 'both' },
  { code: 'I01', name: 'Construcciones', personType: 'both' },
  { code: 'I02', name: 'Mobiliario y equipo de oficina por inversiones', personType: 'both' },
  { code: 'I03', name: 'Equipo de transporte', personType: 'both' },
  { code: 'I04', name: 'Equipo de cómputo y accesorios', personType: 'both' },
  { code: 'I05', name: 'Dados, troqueles, moldes, matrices y herramental', personType: 'both' },
  { code: 'I06', name: 'Comunicaciones telefónicas', personType: 'both' },
  { code: 'I07', name: 'Comunicaciones satelitales', personType: 'both' },
  { code: 'I08', name: 'Otra maquinaria y equipo', personType: 'both' },
  { code: 'D01', name: 'Honorarios médicos, dentales y gastos hospitalarios.', personType: 'physical' },
  { code: 'D02', name: 'Gastos médicos por incapacidad o discapacidad', personType: 'physical' },
  { code: 'D03', name: 'Gastos funerales', personType: 'physical' },
  { code: 'D04', name: 'Donativos', personType: 'physical' },
  {
    code: 'D05',
    name: 'Intereses reales efectivamente pagados por créditos hipotecarios (casa habitación)',
    personType: 'physical',
  },
  { code: 'D06', name: 'Aportaciones voluntarias al SAR', personType: 'physical' },
  { code: 'D07', name: 'Primas por seguros de gastos médicos', personType: 'physical' },
  { code: 'D08', name: 'Gastos de transportación escolar obligatoria', personType: 'physical' },
  {
    code: 'D09',
    name: 'Depósitos en cuentas para el ahorro, primas que tengan como base planes de pensiones',
    personType: 'physical',
  },
  { code: 'D10', name: 'Pagos por servicios educativos (colegiaturas)', personType: 'physical' },
  { code: 'P01', name: 'Por definir', personType: 'both' },
];

/** The uses that a receiver may declare. A taxpayer number of 12 characters belongs to a legal entity. */
export const cfdiUsesFor = (identification: string | null | undefined): CfdiUse[] =>
  identification?.length === 12 ? cfdiUses.filter((use) => use.personType === 'both') : [...cfdiUses];
