import prettier from 'eslint-config-prettier/flat';
import vue from 'eslint-plugin-vue';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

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
  prettier,
);
