import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { rolldown } from 'rolldown';

/**
 * With this first line, Chromium compiles a large script in the background while it loads, and not function by
 * function on the main thread.
 */
const HINT = '//# allFunctionsCalledOnLoad\n';

/**
 * Angular leaves hundreds of small scripts. Of those that a start needs, this makes two that load side by side: the
 * entry, which runs as soon as it is there, and the app that it imports. Every screen keeps its own.
 */
export async function joinScripts(folder) {
  const scripts = readdirSync(folder).filter((file) => file.endsWith('.js'));
  const main = scripts.find((file) => file.startsWith('main-'));
  const bootstrap = scripts.find((file) => file.startsWith('bootstrap-'));
  const entry = withImports(folder, main);
  const app = bootstrap ? withImports(folder, bootstrap) : entry;

  const bundle = await rolldown({ input: join(folder, main), preserveEntrySignatures: 'allow-extension' });
  const { output } = await bundle.generate({
    minify: { mangle: false, compress: false },
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ name }) => `${name === 'app' ? 'app-' : ''}[hash].js`,
    codeSplitting: {
      includeDependenciesRecursively: false,
      groups: [{ name: 'app', test: (path) => app.has(basename(path)) && !entry.has(basename(path)) }],
    },
  });
  const large = output.find(({ name }) => name === 'app') ?? output[0];
  for (const file of scripts) rmSync(join(folder, file));
  for (const chunk of output)
    writeFileSync(join(folder, chunk.fileName), (chunk === large ? HINT : '') + chunk.code);

  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8').replace(/<link rel="modulepreload"[^>]*>/g, '');
  const tags =
    `<script src="${output.find(({ isEntry }) => isEntry).fileName}" type="module" async></script>` +
    `<link rel="modulepreload" href="${large.fileName}">`;
  writeFileSync(page, html.replace(/<script src="main-[^>]*><\/script>/, tags));
}

/** The script with all that it cannot run without. */
function withImports(folder, file, found = new Set()) {
  if (found.has(file)) return found;
  found.add(file);
  const code = readFileSync(join(folder, file), 'utf8');
  for (const [, other] of code.matchAll(/(?:from|import)"\.\/([^"]+)"/g)) withImports(folder, other, found);
  return found;
}
