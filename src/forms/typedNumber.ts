/**
 * Reads a number key by key. Only later keys tell what a "." or "," means, so each key at the end can change how the
 * earlier ones are read. For example, in a price:
 *
 *     12.5         12.5
 *     12.500       12500      Three digits follow: the point separates thousands.
 *     12.500,50    12500.5    The comma starts the decimals.
 */
export function createTypedNumber(
  /** Decides about the only separator of a number, if three or more digits follow it, as in 12.500. */
  isThousandsSeparator: (separator: string, digits: string) => boolean,
  /** Formats a number as the field shows it. */
  format: (number: string) => string,
) {
  /** The number as it was typed. Separators that certainly separate thousands are left out. */
  let typed = '';
  /** The last separator that was removed from `typed`. */
  let thousandsSeparator = '';

  /** Returns the separator in `typed` if it is a thousands separator. */
  function findThousandsSeparator(isFollowedByAnother = false): string {
    const [, whole = '', separator = '', digits = ''] = /^-?0*([1-9]\d*)([.,])(\d{3,})$/.exec(typed) ?? [];
    // "1500.120" has decimals. "1.500.120" looks the same here, but its first point has separated thousands.
    if (whole.length > 3) return separator === thousandsSeparator ? separator : '';
    return isFollowedByAnother || isThousandsSeparator(separator, digits) ? separator : '';
  }

  /** Returns the digits with a decimal point. */
  const currentNumber = (): string => typed.replace(/[.,;]/, findThousandsSeparator() ? '' : '.');

  function removeThousandsSeparator(separator: string): void {
    thousandsSeparator = separator || thousandsSeparator;
    typed = typed.replace(separator, '');
  }

  /**
   * Continues from a text that differs from `typed`: a stored number, or what a deletion has left. A decimal point that
   * `typed` lacks becomes ";", which never separates thousands: a stored 1.5 and the keys "00" make 1.500, not 1,500.
   */
  function continueFrom(text: string): void {
    removeThousandsSeparator(findThousandsSeparator());
    const [point = ';'] = /[.,]/.exec(typed) ?? [];
    typed = text.replaceAll(',', '').replace('.', point);
  }

  function addKey(key: string): void {
    if (/[.,]/.test(key) && /[.,;]/.test(typed)) {
      const separator = findThousandsSeparator(true);
      if (!separator) return;
      removeThousandsSeparator(separator);
    }
    typed += key;
  }

  function reset(): void {
    typed = '';
    thousandsSeparator = '';
  }

  return {
    reset,

    /** Adds keys to the end of the field's text, and returns the number. After a deletion, `keys` is empty. */
    addKeys(text: string, keys: string): string {
      if (!text) reset();
      if (text !== format(currentNumber())) continueFrom(text);
      for (const key of keys.replace(/[^-\d.,]/g, '')) addKey(key);
      return currentNumber();
    },
  };
}
