import { Clipboard } from '@capacitor/clipboard';

/** Copies a text; false where the phone doesn't let us. */
export const copyText = (text: string): Promise<boolean> =>
  Clipboard.write({ string: text }).then(
    () => true,
    () => false,
  );

/** The copied text; empty when something else was copied or the phone doesn't tell. */
export const copiedText = (): Promise<string> =>
  Clipboard.read().then(
    ({ type, value }) => (type === 'text/plain' ? value : ''),
    () => '',
  );
