import type { Plugin } from 'vite';

/** A component or a dialog's controller, as Ionic's one module defines them. */
const definition =
  /^const (\w+) = \/\*@__PURE__\*\/ (?:define\w*Container\('ion-([\w-]+)'|createController\()[^]*?\);$/gm;
const exported = /^export \{([^}]+)\};$/m;
const elements = /^import \{ defineCustomElement(?: as (\S+))? \}.*$/gm;
const imports = /(import|export) \{([^}]+)\} from ['"]@ionic\/vue['"];?/g;
const tools = 'createController, defineContainer, defineOverlayContainer';

/** "actionSheetController" opens "ion-action-sheet". */
const elementOf = (controller: string): string =>
  controller.replace('Controller', '').replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** A module with one definition, which brings its element along. */
const partOf = (statement: string, element: string): string => `
  import { ${tools} } from '@ionic/vue';
  import * as core from '@ionic/core/components';
  import { defineCustomElement } from '@ionic/core/components/ion-${element}.js';
  export ${statement
    .replace(/defineCustomElement[$\w]*/, 'defineCustomElement')
    .replace(/(\w+Controller)\$\w+/, 'core.$1')}`;

/** Ionic's module without the definitions, and without the elements that only they need. */
function restOf(code: string, isPart: (name: string) => boolean): string {
  const rest = code.replace(definition, '').replace(exported, (_, names: string) => {
    const others = names.split(',').filter((name) => !isPart(name.trim()));
    return `export { ${[tools, ...others].join(',')} };`;
  });
  const words = rest.split(/[^\w$]+/);
  return rest.replace(elements, (line, name: string) =>
    words.indexOf(name) === words.lastIndexOf(name) ? '' : line,
  );
}

/**
 * Ionic's components stand in one module, so whatever a single screen uses would load with the first page.
 * Here the app's files import each from a module of its own, which loads with the screens that use it.
 */
export function kitParts(): Plugin {
  const parts = new Map<string, string>();
  const isPart = (name: string): boolean => parts.has(name);
  let ionic: string | undefined;
  return {
    name: 'kit-parts',
    apply: 'build',
    enforce: 'post',
    async buildStart() {
      ionic = (await this.resolve('@ionic/vue'))?.id;
      const code = ionic ? await this.fs.readFile(ionic, { encoding: 'utf8' }) : '';
      for (const [statement, name = '', element = elementOf(name)] of code.matchAll(definition))
        parts.set(name, partOf(statement, element));
      // One of each kind that is taken apart.
      const isKnown =
        ['IonInput', 'IonModal', 'modalController'].every(isPart) &&
        [exported, elements].every((line) => code.search(line) >= 0);
      if (!isKnown) this.error('@ionic/vue is built in a new way, which scripts/kitParts.ts has to learn.');
    },
    resolveId: (id) => (id.startsWith('kit:') ? `\0${id}` : undefined),
    load: (id) => (id.startsWith('\0kit:') ? parts.get(id.slice(5)) : undefined),
    transform(code, id) {
      if (id === ionic) return restOf(code, isPart);
      if (id.includes('/node_modules/') || id.startsWith('\0')) return undefined;
      return code.replace(imports, (_, word: string, list: string) => {
        const names = list.split(',').flatMap((name) => name.trim() || []);
        return names
          .map((name) => [name, name.split(' ')[0] ?? ''])
          .map(
            ([name, own = '']) => `${word} { ${name} } from '${isPart(own) ? `kit:${own}` : '@ionic/vue'}';`,
          )
          .join('');
      });
    },
  };
}
