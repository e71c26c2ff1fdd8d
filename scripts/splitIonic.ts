import type { Plugin } from 'vite';

/** The name that a statement defines. With `@__PURE__`, the statement has no side effects, so it can be moved. */
const definition = /^(?:const|var|function) ([\w$]+)( = \/\*@__PURE__\*\/)?/;

const isNode = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** Every name in a parsed piece of code. */
const namesIn = (node: object): string[] =>
  'name' in node && typeof node.name === 'string'
    ? [node.name]
    : Object.values(node).filter(isNode).flatMap(namesIn);

/**
 * Ionic has all its components in one module, so the first page would also load those that only other screens use. This
 * plugin makes each component a module, which loads with the screens that use it. Ionic's module re-exports them.
 */
export function splitIonic(): Plugin {
  const modules = new Map<string, string>();
  return {
    name: 'split-ionic',
    apply: 'build',
    async buildStart() {
      modules.clear();
      const ionic = (await this.resolve('@ionic/vue'))!.id;
      const code = await this.fs.readFile(ionic, { encoding: 'utf8' });
      const statements = this.parse(code).body.map((node) => {
        const text = code.slice(node.start, node.end);
        const [, name, pureMark] = definition.exec(text) ?? [];
        return { node, text, name, isMovable: Boolean(name && pureMark) };
      });
      // Everything that Ionic's functions use stays in their module, because modules that import each other would run
      // in the wrong order.
      const usedByFunctions = new Set(
        statements.flatMap(({ node, name, isMovable }) => (name && !isMovable ? namesIn(node) : [])),
      );
      const imports = new Map<string, string>();
      for (const { node, text, name, isMovable } of statements) {
        if (node.type === 'ImportDeclaration') {
          for (const { start, end, local } of node.specifiers)
            imports.set(local.name, `import { ${code.slice(start, end)} } from ${node.source.raw};`);
          continue;
        }
        const part = name && isMovable && !usedByFunctions.has(name) ? name : 'rest';
        const moduleId = text.startsWith('export') ? ionic : `${ionic}?${part}`;
        if (name) imports.set(name, `import { ${name} } from '${moduleId}';`);
        modules.set(moduleId, `${modules.get(moduleId) ?? ''}${name ? 'export ' : ''}${text}\n`);
      }
      for (const [moduleId, text] of modules) {
        const names = new Set(namesIn(this.parse(text)));
        const lines = [...names].map((name) => imports.get(name) ?? '');
        modules.set(moduleId, lines.filter((line) => !line.includes(`'${moduleId}'`)).join('') + text);
      }
      // Checks one module of each kind.
      if (!['IonInput', 'IonModal', 'modalController'].every((name) => modules.has(`${ionic}?${name}`)))
        this.error('The code of @ionic/vue has changed: scripts/splitIonic.ts has to be adapted.');
    },
    load: (id) => modules.get(id),
  };
}
