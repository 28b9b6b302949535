// Before the others, or Node.js up to 20.19.4 and 22.14 refuses a package that they share with it.
// eslint-disable-next-line import-x/order
import importX from 'eslint-plugin-import-x';
import angular from 'angular-eslint';
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript';
import tseslint from 'typescript-eslint';

/** An import goes down this list, lowest first. What is no folder of `src/` is an area in `src/modules/`. */
const layers =
  `config util platform session core components datasets catalogue security profile wish-lists orders ledger cart
  payments rewards checkout product listings search notifications support home unopened app`.split(/\s+/);
const areas = layers.filter((layer) => !/^(config|util|platform|components|app)$/.test(layer));
const filesOf = (layer) => (areas.includes(layer) ? `src/modules/${layer}/**` : `src/${layer}/**`);

const forbid = (target, from, message) => ({ target, from, message });
const BY_NAME = 'Screens are opened by name.';

const zones = [
  ...layers
    .slice(0, -1)
    .map((layer, index) =>
      forbid(
        filesOf(layer),
        layers.slice(index + 1).map(filesOf),
        `"${layer}" imports only from layers below it.`,
      ),
    ),
  ...areas.map((area) =>
    forbid(
      `src/modules/!(${area})/**`,
      [`src/modules/${area}/pages/**`, `src/modules/${area}/screens.*`],
      BY_NAME,
    ),
  ),
  forbid(
    ['src/app/**', 'src/modules/*/components/**'],
    ['src/modules/*/pages/**', 'src/modules/unopened/*/**'],
    BY_NAME,
  ),
  forbid(
    'src/modules/*/{model,providers}/**',
    'src/modules/*/{components,pages}/**',
    'A service knows no view.',
  ),
  forbid('src/modules/*/model/**', 'src/modules/*/providers/**', 'A model knows no service.'),
];

export default tseslint.config(
  { ignores: ['dist', 'node_modules', 'android', 'ios', 'test-results'] },
  {
    files: ['**/*.{ts,js,mjs}'],
    extends: tseslint.configs.recommended,
    languageOptions: {
      parserOptions: {
        project: [
          'tsconfig.spec.json',
          ...['shop', 'e2e', 'tools', 'tools/bench'].map((folder) => `${folder}/tsconfig.json`),
        ],
      },
    },
    plugins: { 'import-x': importX },
    settings: {
      'import-x/extensions': ['.ts', '.mjs'],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts', '.mjs'] },
      'import-x/resolver-next': [createTypeScriptImportResolver()],
    },
    rules: {
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': 'error',
      '@typescript-eslint/no-non-null-assertion': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/only-throw-error': 'error',
      'import-x/no-cycle': ['error', { ignoreExternal: true }],
      'import-x/order': [
        'error',
        {
          groups: ['builtin', 'external', 'internal', 'parent', 'sibling', 'index'],
          pathGroups: [{ pattern: '@/**', group: 'internal' }],
          alphabetize: { order: 'asc', caseInsensitive: true },
        },
      ],
    },
  },
  {
    files: ['**/*.ts'],
    extends: angular.configs.tsRecommended,
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.test.ts', 'src/testing/**'],
    extends: tseslint.configs.recommendedTypeCheckedOnly,
    rules: {
      '@typescript-eslint/require-await': 'off',
      '@typescript-eslint/unbound-method': 'off',
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.test.ts'],
    rules: {
      'import-x/no-restricted-paths': ['error', { zones }],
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
  {
    files: ['**/*.test.{ts,mjs}'],
    rules: {
      'no-restricted-properties': [
        'error',
        { property: 'only', message: 'Forgotten, it leaves out every other test.' },
      ],
    },
  },
  { files: ['src/**/*.html'], extends: [...angular.configs.templateRecommended] },
);
