import type { Plugin } from 'vite';

const kit = '@ionic/vue/dist/index.js';
const component = /^const (Ion\w+) = \/\*@__PURE__\*\/ defineContainer\('([\w-]+)', [^]*?\);$/gm;

/**
 * The UI kit's components stand in one module and define themselves as soon as it loads, so that whatever a
 * single screen uses would delay the first page. Here each gets a module of its own, which loads with its screens.
 */
export function kitParts(): Plugin {
  return {
    name: 'kit-parts',
    apply: 'build',
    transform(code, id) {
      const [file = '', part] = id.split('?part=');
      if (!file.endsWith(kit)) return;
      if (part === 'rest') return `${code}\nexport { defineContainer };`;
      const components = [...code.matchAll(component)];
      if (!part) {
        const names = components.map(([, name]) => `export { ${name} } from '${file}?part=${name}';`);
        return [`export * from '${file}?part=rest';`, ...names].join('\n');
      }
      const [statement = '', , element] = components.find(([, name]) => name === part) ?? [];
      return [
        `import { defineContainer } from '${file}?part=rest';`,
        `import { defineCustomElement } from '@ionic/core/components/${element}.js';`,
        `export ${statement.replace(/defineCustomElement\$\w+/, 'defineCustomElement')}`,
      ].join('\n');
    },
  };
}
