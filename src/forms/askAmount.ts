import { Maskito } from '@maskito/core';
import { askText } from '@/core/dialogs';
import { amountInputMode } from '@/device/platform';
import { decimalsFor, formatNumber, numberMask, parseNumber } from './numberMask';

interface AmountQuestion {
  header: string;
  message?: string;
  label: string;
  amount?: number | null;
}

/** Asks for an amount of money. Resolves with `null` if the field is empty, and `undefined` if the user cancels. */
export async function askAmount({ amount, ...question }: AmountQuestion): Promise<number | null | undefined> {
  let inputMask: Maskito | undefined;
  // Takes six decimals, like the prices of items.
  const mask = numberMask(decimalsFor('itemPrice', null), { money: true });
  const text = await askText({
    ...question,
    text: formatNumber(amount),
    inputmode: amountInputMode,
    prepareInput: (input) => (inputMask = new Maskito(input, mask)),
  });
  inputMask?.destroy();
  return text === undefined ? undefined : parseNumber(text);
}
