import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/** Imports point one way: page -> component -> provider -> model -> util, platform -> config. */
const layer = (files, forbidden) => ({
  files,
  rules: {
    'no-restricted-imports': [
      'error',
      { patterns: [{ group: forbidden, message: 'Imports point one way; see the README.' }] },
    ],
  },
});
const pages = ['@/app/*', '@/modules/*/pages/*', '**/pages/**'];
const components = [...pages, '@/components/*'];
const providers = [...components, '@/modules/*/providers/*', '**/providers/**', '@/modules/datasets/*'];

export default tseslint.config(
  { ignores: ['dist', 'node_modules', 'android', 'ios', 'tools'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/prefer-on-push-component-change-detection': 'off',
      '@typescript-eslint/no-non-null-assertion': 'error',
      'no-console': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          name: '@ionic/angular',
          allowTypeImports: true,
          message: 'It brings every dialog with it: import from "@ionic/angular/ion-content" and the like.',
        },
      ],
    },
  },
  { files: ['src/**/*.html'], extends: [...angular.configs.templateRecommended] },
  layer(['src/components/**/*.ts'], pages),
  layer(['src/modules/*/providers/**/*.ts', 'src/modules/datasets/**/*.ts'], components),
  layer(['src/modules/*/model/**/*.ts'], providers),
  layer(['src/util/**/*.ts', 'src/platform/**/*.ts'], [...providers, '@/modules/*', '@/modules/**']),
  layer(['src/config/**/*.ts'], [...providers, '@/modules/**', '@/util/*', '@/platform/*']),
);
