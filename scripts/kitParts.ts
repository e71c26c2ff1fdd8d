import type { Plugin } from 'vite';

/** What a statement defines. The mark says that it does nothing but for whoever uses it. */
const definition = /^(?:const|var|function) ([\w$]+)( = \/\*@__PURE__\*\/)?/;

const isNode = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** Every name in a parsed piece of code. */
const namesIn = (node: object): string[] =>
  'name' in node && typeof node.name === 'string'
    ? [node.name]
    : Object.values(node).filter(isNode).flatMap(namesIn);

/**
 * Ionic's components stand in one module, so whatever a single screen uses would load with the first page.
 * Here each becomes a module of its own, which loads with the screens that use it. Ionic's own passes them on.
 */
export function kitParts(): Plugin {
  const modules = new Map<string, string>();
  return {
    name: 'kit-parts',
    apply: 'build',
    async buildStart() {
      modules.clear();
      const ionic = (await this.resolve('@ionic/vue'))!.id;
      const code = await this.fs.readFile(ionic, { encoding: 'utf8' });
      const statements = this.parse(code).body.map((node) => {
        const text = code.slice(node.start, node.end);
        const [, name, mark] = definition.exec(text) ?? [];
        return { node, text, name, mark };
      });
      // What its functions name stays with them: modules that need each other start in the wrong order.
      const kept = new Set(
        statements.flatMap(({ node, name, mark }) => (name && !mark ? namesIn(node) : [])),
      );
      const imports = new Map<string, string>();
      for (const { node, text, name, mark } of statements) {
        if (node.type === 'ImportDeclaration') {
          for (const { start, end, local } of node.specifiers)
            imports.set(local.name, `import { ${code.slice(start, end)} } from ${node.source.raw};`);
          continue;
        }
        const part = name && mark && !kept.has(name) ? name : 'rest';
        const home = text.startsWith('export') ? ionic : `${ionic}?${part}`;
        if (name) imports.set(name, `import { ${name} } from '${home}';`);
        modules.set(home, `${modules.get(home) ?? ''}${name ? 'export ' : ''}${text}\n`);
      }
      for (const [home, text] of modules) {
        const names = new Set(namesIn(this.parse(text)));
        const lines = [...names].map((name) => imports.get(name) ?? '');
        modules.set(home, lines.filter((line) => !line.includes(`'${home}'`)).join('') + text);
      }
      // One of each kind.
      if (!['IonInput', 'IonModal', 'modalController'].every((name) => modules.has(`${ionic}?${name}`)))
        this.error('@ionic/vue is built in a new way, which scripts/kitParts.ts has to learn.');
    },
    load: (id) => modules.get(id),
  };
}
