import angular from 'angular-eslint';
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript';
import importX from 'eslint-plugin-import-x';
import tseslint from 'typescript-eslint';

/** An import goes down this list, lowest first. What is no folder of `src/` is an area in `src/modules/`. */
const layers =
  `config util platform session core components datasets catalogue security profile wish-lists orders ledger cart
  payments rewards checkout product listings search notifications support home app`.split(/\s+/);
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
  forbid(['src/app/**', 'src/modules/*/components/**'], 'src/modules/*/pages/**', BY_NAME),
  forbid(
    'src/modules/*/{model,providers}/**',
    'src/modules/*/{components,pages}/**',
    'A service knows no view.',
  ),
  forbid('src/modules/*/model/**', 'src/modules/*/providers/**', 'A model knows no service.'),
];

export default tseslint.config(
  { ignores: ['dist', 'node_modules', 'android', 'ios', 'tools', 'test-results'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    languageOptions: {
      parserOptions: { project: ['tsconfig.spec.json', 'shop/tsconfig.json', 'e2e/tsconfig.json'] },
    },
    plugins: { 'import-x': importX },
    settings: {
      'import-x/extensions': ['.ts'],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'] },
      'import-x/resolver-next': [createTypeScriptImportResolver()],
    },
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': 'error',
      '@typescript-eslint/no-non-null-assertion': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/only-throw-error': 'error',
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          name: '@ionic/angular',
          allowTypeImports: true,
          message: 'It brings every dialog with it: import from "@ionic/angular/ion-content" and the like.',
        },
      ],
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
    files: ['src/**/*.ts'],
    ignores: ['**/*.test.ts'],
    rules: { 'import-x/no-restricted-paths': ['error', { zones }] },
  },
  { files: ['src/**/*.html'], extends: [...angular.configs.templateRecommended] },
);
