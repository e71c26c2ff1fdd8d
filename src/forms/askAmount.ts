/*
 * Asks for a number in a text dialog whose field is masked while the user types. The amount goes
 * in as formatted text and comes back through `parseNumber`.
 */
import { Maskito } from '@maskito/core';
import { getCompanyDetails } from '@/core/company';
import { askText } from '@/core/dialogs';
import { amountInputMode } from '@/device/platform';
import { decimalsFor, formatNumber, type NumberKind, numberMask, parseNumber } from './numberMask';

interface AmountQuestion {
  kind: NumberKind;
  header: string;
  message?: string;
  label: string;
  amount?: number | null;
}

/** Resolves with `null` if the field is empty, and `undefined` if the user cancels. */
export async function askAmount({
  kind,
  amount,
  ...question
}: AmountQuestion): Promise<number | null | undefined> {
  let inputMask: Maskito | undefined;
  const mask = numberMask(decimalsFor(kind, getCompanyDetails()), { kind });
  const text = await askText({
    ...question,
    text: formatNumber(amount),
    inputmode: amountInputMode,
    // The mask can only be attached once the dialog has its input element, and is kept so that it
    // can be removed after the dialog closes.
    prepareInput: (input) => (inputMask = new Maskito(input, mask)),
  });
  inputMask?.destroy();
  return text === undefined ? undefined : parseNumber(text);
}
