/**
 * Gives the business sectors as a list with ids, in Spanish or English, where the order of the
 * entries decides the ids, so an entry added in the middle renumbers those after it.
 */
const names: Record<string, [spanish: string, english: string]> = {
  retail: ['Comercio al por menor', 'Retail'],
  wholesale: ['Comercio al por mayor', 'Wholesale'],
  food: ['Restaurantes y alimentos', 'Restaurants and food'],
  health: ['Salud y bienestar', 'Health and wellbeing'],
  education: ['Educación', 'Education'],
  technology: ['Tecnología', 'Technology'],
  construction: ['Construcción', 'Construction'],
  transport: ['Transporte y logística', 'Transport and logistics'],
  professionalServices: ['Servicios profesionales', 'Professional services'],
  accounting: ['Contabilidad y finanzas', 'Accounting and finance'],
  agriculture: ['Agricultura y ganadería', 'Farming'],
  other: ['Otro', 'Other'],
};

/**
 * Ids count from 1: `retail` is "1" and `other` is "12". The comparison is exact, so "en_US" gets
 * the Spanish names.
 */
export const sectors = (language: string) =>
  Object.entries(names).map(([key, [spanish, english]], index) => ({
    id: String(index + 1),
    key,
    value: language === 'en' ? english : spanish,
  }));
