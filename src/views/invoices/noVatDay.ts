import type { DocumentLine } from '@/documents/line';
import { label } from '@/i18n';
import type { Contact } from '@/views/contacts/contactsService';

/** Categories of products. A client can buy at most three products of each without VAT. */
const categories = [
  'COSTUME_ACCESSORIES',
  'HOME_APPLIANCES_COMPUTERS_AND_COMMUNICATIONS_EQUIPMENT',
  'SPORTING_ITEMS',
  'TOYS_AND_GAMES',
  'LOCKER_ROOM',
  'SCHOOL_SUPPLIES',
  'GOODS_AND_SUPPLIES_FOR_THE_AGRICULTURAL_SECTOR',
];
const categoryErrors = [
  'errorCategrory1NoIvaDays',
  'errorCategrory2NoIvaDays',
  'errorCategrory3NoIvaDays',
  'errorCategrory4NoIvaDays',
  'errorCategrory5NoIvaDays',
  'errorCategrory6NoIvaDays',
  'errorCategrory7NoIvaDays',
] as const;

/** Only persons with an identification number can buy without VAT. */
function clientProblem({ identificationObject }: Contact): string | undefined {
  if (!identificationObject) return 'El cliente seleccionado no cuenta con tipo ni número de documento';
  const { type, number } = identificationObject;
  if (!type) return 'El cliente seleccionado no cuenta con tipo de documento';
  if (!number) return 'El cliente seleccionado no cuenta con número de documento';
  if (type === 'NIT') return 'El cliente seleccionado no puede tener tipo de documento NIT';
  // The number of an anonymous client.
  if (type === 'CC' && number === '222222222222') {
    return 'El cliente no es válido para facturar en días sin IVA';
  }
  return undefined;
}

/** Why the client can't buy these lines on a day without VAT. Only products marked for such days count. */
export function noVatDayProblem(client: Contact, lines: readonly DocumentLine[]): string | undefined {
  const marked = lines.filter(({ hasNoIvaDays }) => hasNoIvaDays);
  if (!marked.length) return undefined;
  // A quantity below 1 counts as 1.
  const countUnits = (category?: string) =>
    marked
      .filter(({ noIvaDaysCategory }) => noIvaDaysCategory === category)
      .reduce((sum, { quantity }) => sum + Math.max(quantity, 1), 0);
  const categoryError = categoryErrors.find((_, index) => countUnits(categories[index]) > 3);
  return clientProblem(client) ?? (categoryError && label(categoryError));
}
