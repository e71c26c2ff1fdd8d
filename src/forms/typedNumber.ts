/**
 * Reads numbers key by key where people write "1.500,75", "1,500.75" and whatever lies between: what a sign means is
 * told by the keys behind it, so each key at the end has all of them read anew.
 */
export function typedNumber(
  /** Whether the only sign among the keys parts thousands, by the three digits or more behind it. */
  isThousandsSeparator: (sign: string, digits: string) => boolean,
  /** What the field makes of a number. */
  show: (number: string) => string,
) {
  /** The keys since the field was entered, without the signs that part thousands for good. */
  let typed = '';
  /** The last one of these signs. */
  let thousandsSeparator = '';

  /** The sign among the keys, if it parts thousands. A second one behind it says so, too. */
  function findThousandsSeparator(hasSecond = false): string {
    const [, whole = '', sign = '', digits = ''] = /^-?0*([1-9]\d*)([.,])(\d{3,})$/.exec(typed) ?? [];
    const parts =
      whole.length > 3 ? sign === thousandsSeparator : hasSecond || isThousandsSeparator(sign, digits);
    return parts ? sign : '';
  }

  /** In digits with a decimal point. */
  const number = (): string => typed.replace(/[.,;]/, findThousandsSeparator() ? '' : '.');

  /** Takes the sign out of the keys, if it parts thousands: from now on it always does. */
  function fixSeparator(sign: string): void {
    thousandsSeparator = sign || thousandsSeparator;
    typed = typed.replace(sign, '');
  }

  /** Goes on from a text that other keys have left. A point that wasn't typed is a ";" here, and stays one. */
  function continueFrom(text: string): void {
    fixSeparator(findThousandsSeparator());
    const [point = ';'] = /[.,]/.exec(typed) ?? [];
    typed = text.replaceAll(',', '').replace('.', point);
  }

  function add(key: string): void {
    if (/[.,]/.test(key) && /[.,;]/.test(typed)) {
      const first = findThousandsSeparator(true);
      if (!first) return;
      fixSeparator(first);
    }
    typed += key;
  }

  function forget(): void {
    typed = '';
    thousandsSeparator = '';
  }

  return {
    forget,

    /** The number that these keys make of the field's text; without any, after a deletion, what is left of it. */
    read(text: string, keys: string): string {
      if (!text) forget();
      if (text !== show(number())) continueFrom(text);
      for (const key of keys.replace(/[^-\d.,]/g, '')) add(key);
      return number();
    },
  };
}
