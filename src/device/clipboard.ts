import { Clipboard } from '@capacitor/clipboard';

export const copyText = (text: string): Promise<void> => Clipboard.write({ string: text });

/** The copied text. Empty if something else was copied or the phone doesn't allow reading it. */
export const copiedText = (): Promise<string> =>
  Clipboard.read().then(
    ({ type, value }) => (type === 'text/plain' ? value : ''),
    () => '',
  );
