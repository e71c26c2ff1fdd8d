import { dirname, join } from 'node:path';
import type { Plugin } from 'vite';

/**
 * Merges the text files of a language into one, because the first page waits for them: a phone parses one JSON text four
 * times as fast as it merges five.
 */
export const mergeCatalogs = (): Plugin => ({
  name: 'merge-catalogs',
  apply: 'build',
  async load(id) {
    if (!/\/i18n\/e[ns]\/index\.ts$/.test(id)) return undefined;
    const read = (file: string): Promise<string> => this.fs.readFile(file, { encoding: 'utf8' });
    const files = [...(await read(id)).matchAll(/from '(.+\.json)'/g)].map(async ([, name = '']) => {
      const file = join(dirname(id), name);
      this.addWatchFile(file);
      return JSON.parse(await read(file)) as object;
    });
    const texts = Object.assign({}, ...(await Promise.all(files))) as object;
    return `export default JSON.parse(${JSON.stringify(JSON.stringify(texts))});`;
  },
});
