import prettier from 'eslint-config-prettier/flat';
import vue from 'eslint-plugin-vue';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

/** The folders of src/, highest first. Each imports only from lower ones; those joined by "|" also from each other. */
const layers =
  'shell views documents lists parties forms components services core|device|i18n|codes|theme'.split(' ');

/** Exceptions that every folder may import: what the shell provides, and the services and pickers of views/. */
const exceptions = String.raw`shell/(router|menu|MenuRows\.vue|openSearch|push)|views/[^/]+/(\w+Service|pickers)|components/pickRow`;

const importRules = layers.slice(1).map((layer, index) => {
  // Within views/, "@/views/..." leads to another subfolder, so it is forbidden, too; likewise in documents/.
  const forbiddenFolders = layers.slice(0, /views|documents/.test(layer) ? index + 2 : index + 1).join('|');
  const patterns = [
    {
      regex: `^@/(?!(${exceptions})$)(${forbiddenFolders})/`,
      message:
        'Imports point down. From folders above and other folders in views/, import only services and pickers.',
    },
    { regex: String.raw`^(\.\./)+[^./]+/`, message: 'Import from another folder by "@/...".' },
    {
      regex: String.raw`^\./(form|detail)/`,
      message: 'Shared modules must not import from form/ or detail/.',
    },
  ];
  // The same rules for dynamic imports. A selector's pattern can't contain a slash.
  const dynamicImports = patterns.map(({ regex, message }) => ({
    selector: `ImportExpression[source.value=/${regex.replaceAll('/', String.raw`\x2F`)}/]`,
    message,
  }));
  return {
    files: layer.split('|').map((folder) => `src/${folder}/**`),
    ignores: ['**/*.test.ts', '**/testContext.ts'],
    rules: {
      'no-restricted-imports': ['error', { patterns }],
      'no-restricted-syntax': ['error', ...dynamicImports],
    },
  };
});

export default defineConfig(
  { ignores: ['dist/', '.cache/', 'android/', 'ios/'] },
  tseslint.configs.recommendedTypeChecked,
  vue.configs['flat/recommended'],
  {
    languageOptions: {
      parserOptions: { parser: tseslint.parser, projectService: true, extraFileExtensions: ['.vue'] },
    },
    rules: {
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      'vue/no-undef-components': 'error',
      'vue/no-deprecated-slot-attribute': 'off',
      'vue/component-api-style': ['error', ['script-setup']],
      'vue/block-lang': ['error', { script: { lang: 'ts' } }],
      'vue/no-v-html': 'error',
      // TypeScript checks which props are optional.
      'vue/require-default-prop': 'off',
    },
  },
  // The commands are plain JavaScript: they run before TypeScript is installed.
  { files: ['scripts/*.js'], extends: [tseslint.configs.disableTypeChecked] },
  importRules,
  prettier,
);
