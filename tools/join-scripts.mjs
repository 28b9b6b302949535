import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { rolldown } from 'rolldown';

/**
 * With this first line, Chromium compiles a script in the background while it loads, and not function by function on
 * the main thread.
 */
const HINT = '//# allFunctionsCalledOnLoad\n';

/**
 * Angular's build leaves hundreds of small scripts, which a slow phone requests, reads and compiles one by one before it
 * shows anything. Of those that a start needs, this makes three that load and compile side by side, so that the first
 * products show sooner: the entry, which runs as soon as it is there, and the two halves of the app that it imports.
 * Every screen keeps its own.
 */
export async function joinScripts(folder) {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8').replace(/<link rel="modulepreload"[^>]*>/g, '');
  const [before, after] = html.split(/<script src="main-[^>]*><\/script>/);
  if (after === undefined)
    throw new Error(`${page} has no <script src="main-…">: Angular now writes it in another way`);

  const scripts = readdirSync(folder).filter((file) => file.endsWith('.js'));
  const main = scripts.find((file) => file.startsWith('main-'));
  const bootstrap = scripts.find((file) => file.startsWith('bootstrap-')) ?? main;
  const entry = withImports(folder, main);
  const halves = inHalves(new Map([...withImports(folder, bootstrap)].filter(([file]) => !entry.has(file))));

  const bundle = await rolldown({ input: join(folder, main), preserveEntrySignatures: 'allow-extension' });
  const { output } = await bundle.generate({
    minify: { mangle: false, compress: false },
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ name }) => `${isHalf(name) ? 'app-' : ''}[hash].js`,
    codeSplitting: {
      includeDependenciesRecursively: false,
      groups: [{ name: (path) => halves.get(basename(path)) ?? null }],
    },
  });
  for (const file of scripts) rmSync(join(folder, file));
  for (const { fileName, name, isEntry, code } of output)
    writeFileSync(join(folder, fileName), (isEntry || isHalf(name) ? HINT : '') + code);

  const tags = [
    `<script src="${output.find(({ isEntry }) => isEntry).fileName}" type="module" async></script>`,
    ...output
      .filter(({ name }) => isHalf(name))
      .map(({ fileName }) => `<link rel="modulepreload" href="${fileName}">`),
  ];
  writeFileSync(page, [before, ...tags, after].join(''));
}

const isHalf = (name) => /^half-\d$/.test(name);

/**
 * Returns the code of the script and of all scripts that it needs, in the order in which they run. Follows only
 * `from "./file.js"`: neither `import("./file.js")`, which loads a screen on demand, nor `import "./file.js"`, which
 * uses nothing of the other script.
 */
function withImports(folder, file, seen = new Set(), found = new Map()) {
  if (seen.has(file)) return found;
  seen.add(file);
  const code = readFileSync(join(folder, file), 'utf8');
  for (const [, other] of code.matchAll(/from"\.\/([^"]+)"/g)) withImports(folder, other, seen, found);
  return found.set(file, code);
}

/** Half of the code each, without changing the order: the second needs the first, and never the other way round. */
function inHalves(scripts) {
  const total = [...scripts.values()].join('').length;
  let length = 0;
  return new Map(
    [...scripts].map(([file, code]) => {
      length += code.length;
      return [file, length - code.length / 2 < total / 2 ? 'half-1' : 'half-2'];
    }),
  );
}
