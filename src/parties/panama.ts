import { reportOnly, tryLoad } from '@/core/failures';
import { getCheckDigit } from '@/services/lookups';
import type { PartyContext } from './party';

/** How the service's check digits tell the kinds apart. */
const kindNumbers: Record<string, 1 | 2> = { LEGAL_ENTITY: 1, PERSON_ENTITY: 2 };

/** Panama: keeps the check digit that of the RUC. Where `rucOf` gives nothing, there is none. */
export function rucDigit<C extends PartyContext>(rucOf: (context: C) => string) {
  async function askCheckDigit(context: C): Promise<void> {
    const identity = context.record.identificationObjectTemp;
    const [ruc, kind] = [rucOf(context), identity.kindOfPerson];
    if (!ruc) {
      identity.dv = '';
      return;
    }
    const answer = await tryLoad(getCheckDigit(ruc, kindNumbers[kind ?? '']), reportOnly);
    if (answer && rucOf(context) === ruc && identity.kindOfPerson === kind)
      identity.dv = answer.data.body.checkDigit;
  }

  /** The digit of another number must not be sent, even if the service has none for this one. */
  function numberTyped(context: C): Promise<void> {
    context.record.identificationObjectTemp.dv = '';
    return askCheckDigit(context);
  }

  return { askCheckDigit, numberTyped };
}
