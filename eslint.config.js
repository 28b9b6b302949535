import angular from 'angular-eslint';
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript';
import importX from 'eslint-plugin-import-x';
import tseslint from 'typescript-eslint';

/** Lowest first. An area's model and providers import only from the areas before it. */
const areas =
  `session core datasets catalogue security profile wish-lists orders cart payments checkout rewards
  listings search product notifications support home`.split(/\s+/);

const area = (name) => `src/modules/${name}`;
const views = (name) => [`${area(name)}/pages/**`, `${area(name)}/screens.*`];
const services = (name) => [`${area(name)}/!(screens).ts`, `${area(name)}/!(pages)/**`];
const forbid = (target, from, message) => ({ target, from, message });

const zones = [
  forbid('src/config/**', 'src/!(config)/**', 'The configuration imports nothing of the app.'),
  forbid('src/{util,platform}/**', 'src/{modules,components}/**', 'Helpers and the platform know no area.'),
  forbid('src/!(app|testing)/**', 'src/app/**', 'Nothing imports the root.'),
  forbid('src/components/**', areas.flatMap(views), 'A shared component knows no screen.'),
  forbid('src/app/**', 'src/modules/*/pages/**', 'Screens are opened by name.'),
  forbid('src/modules/*/model/**', 'src/modules/*/providers/**', 'A model knows no service.'),
  ...areas.flatMap((name, index) => [
    forbid(
      `${area(name)}/**`,
      areas.filter((other) => other !== name).flatMap(views),
      'Screens are opened by name.',
    ),
    forbid(
      services(name),
      [...views(name), 'src/components/**', ...areas.slice(index + 1).map((higher) => `${area(higher)}/**`)],
      `Models and services of "${name}" import only from the areas before it.`,
    ),
  ]),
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
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.test.ts'],
    rules: { 'import-x/no-restricted-paths': ['error', { zones }] },
  },
  { files: ['src/**/*.html'], extends: [...angular.configs.templateRecommended] },
);
