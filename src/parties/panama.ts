import { reportOnly, tryLoad } from '@/core/failures';
import { getCheckDigit } from '@/services/lookups';
import type { PartyContext } from './party';

/** The service's numbers for the kinds of person, to request a check digit. */
const kindNumbers: Record<string, 1 | 2> = { LEGAL_ENTITY: 1, PERSON_ENTITY: 2 };

/** Panama: updates the check digit when the tax number (RUC) changes. Without a number, there is none. */
export function createCheckDigitHandlers<C extends PartyContext>(rucOf: (context: C) => string) {
  async function loadCheckDigit(context: C): Promise<void> {
    const identity = context.record.identificationObjectTemp;
    const [ruc, kind] = [rucOf(context), identity.kindOfPerson];
    if (!ruc) {
      identity.dv = '';
      return;
    }
    const response = await tryLoad(getCheckDigit(ruc, kindNumbers[kind ?? '']), reportOnly);
    if (response && rucOf(context) === ruc && identity.kindOfPerson === kind)
      identity.dv = response.data.body.checkDigit;
  }

  /** Clears the digit first, because the service may have none for the new number. */
  function onNumberChange(context: C): Promise<void> {
    context.record.identificationObjectTemp.dv = '';
    return loadCheckDigit(context);
  }

  return { loadCheckDigit, onNumberChange };
}
