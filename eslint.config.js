import prettier from 'eslint-config-prettier/flat';
import vue from 'eslint-plugin-vue';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

/** The folders of src/ from top to bottom: each imports from those below it. The last ones may use one another. */
const floors =
  'shell views documents lists parties forms components services core|device|i18n|codes|theme'.split(' ');

/** What the floors below may use all the same: what the shell hands out, a family's service and its pickers. */
const waysUp = String.raw`shell/(router|menu|MenuRows\.vue|openSearch|push)|views/[^/]+/(\w+Service|pickers)|components/pickRow`;

const downwards = floors.slice(1).map((floor, index) => {
  // A family, and documents like one, names what is its own from where it stands.
  const above = floors.slice(0, /views|documents/.test(floor) ? index + 2 : index + 1).join('|');
  const patterns = [
    {
      regex: `^@/(?!(${waysUp})$)(${above})/`,
      message: 'Imports point down. From above, and from other families, take only services and pickers.',
    },
    { regex: String.raw`^(\.\./)+[^./]+/`, message: 'Name another folder from the root: "@/...".' },
    { regex: String.raw`^\./(form|detail)/`, message: 'What documents share knows neither form nor detail.' },
  ];
  // The same for code that is fetched when it is needed. A selector's pattern can't hold a slash.
  const fetched = patterns.map(({ regex, message }) => ({
    selector: `ImportExpression[source.value=/${regex.replaceAll('/', String.raw`\x2F`)}/]`,
    message,
  }));
  return {
    files: floor.split('|').map((folder) => `src/${folder}/**`),
    ignores: ['**/*.test.ts', '**/testContext.ts'],
    rules: {
      'no-restricted-imports': ['error', { patterns }],
      'no-restricted-syntax': ['error', ...fetched],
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
      // TypeScript tells what may be left out.
      'vue/require-default-prop': 'off',
    },
  },
  // The commands are plain JavaScript: they run before TypeScript is installed.
  { files: ['scripts/*.js'], extends: [tseslint.configs.disableTypeChecked] },
  downwards,
  prettier,
);
