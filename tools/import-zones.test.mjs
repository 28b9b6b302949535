import { fileURLToPath } from 'node:url';
import { ESLint } from 'eslint';
import { expect, it } from 'vitest';

const RULE = 'import-x/no-restricted-paths';
const root = fileURLToPath(new URL('..', import.meta.url));
const eslint = new ESLint({
  cwd: root,
  ruleFilter: ({ ruleId }) => ruleId === RULE,
  // The probes are no files, so they belong to no TypeScript project.
  overrideConfig: { languageOptions: { parserOptions: { project: null } } },
});

const page = 'modules/home/pages/probe/probe.ts';
const productPage = 'modules/product/pages/product-reviews/product-reviews';
const cartService = 'modules/cart/providers/cart-lines';

/** One import by alias, by relative path, on demand and as a re-export. */
const spellings = (file, target) => {
  const relative = '../'.repeat(file.split('/').length - 1) + target;
  return [
    `import { x } from '@/${target}';`,
    `import { x } from '${relative}';`,
    `void import('@/${target}');`,
    `void import('${relative}');`,
    `export * from '@/${target}';`,
  ];
};

it.each([
  [page, 'modules/home/providers/home-utils', 'allowed'],
  [page, cartService, 'allowed'],
  [page, 'components/icon/icon', 'allowed'],
  [page, productPage, 'refused'],
  [page, 'modules/product/screens', 'refused'],
  [page, 'app/app.config', 'refused'],
  [page, 'modules/unopened/providers/recent-terms', 'refused'],
  ['app/probe.ts', 'modules/unopened/providers/recent-terms', 'refused'],
  ['modules/product/pages/probe/probe.ts', productPage, 'allowed'],
  ['modules/catalogue/pages/probe/probe.ts', cartService, 'refused'],
  ['modules/catalogue/components/probe/probe.ts', cartService, 'refused'],
  ['modules/catalogue/providers/probe.ts', cartService, 'refused'],
  ['modules/catalogue/model/probe.ts', 'modules/catalogue/providers/product-service', 'refused'],
  ['modules/datasets/probe.ts', cartService, 'refused'],
  ['modules/product/providers/probe.ts', productPage, 'refused'],
  ['modules/product/providers/probe.ts', 'modules/product/components/review/review', 'refused'],
  ['components/probe/probe.ts', 'modules/core/providers/view-utils', 'allowed'],
  ['components/probe/probe.ts', cartService, 'refused'],
  ['components/probe/probe.ts', 'modules/catalogue/model/product', 'refused'],
  ['components/probe/probe.ts', productPage, 'refused'],
  ['platform/probe.ts', 'modules/session/model/user', 'refused'],
  ['util/probe.ts', 'platform/storage/store', 'refused'],
])('%s importing %s is %s', { timeout: 60_000 }, async (file, target, verdict) => {
  for (const code of spellings(file, target)) {
    const [{ messages }] = await eslint.lintText(code, { filePath: `${root}src/${file}` });
    expect([...new Set(messages.map(({ ruleId }) => ruleId))], code).toEqual(
      verdict === 'refused' ? [RULE] : [],
    );
  }
});
