import { copyFileSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { root } from '../machine.mjs';

/** Makes each `[pattern, text]` replacement, and fails if a pattern is not found. */
export function edit(file, ...replacements) {
  let content = readFileSync(file, 'utf8');
  for (const [pattern, text] of replacements) {
    if (content.search(pattern) < 0)
      throw new Error(
        `${pattern} was not found in ${file}. Either a new version of Capacitor writes this file differently, and the ` +
          'pattern in tools/phone/ has to follow, or the file was edited by hand.',
      );
    content = content.replace(pattern, () => text);
  }
  writeFileSync(file, content);
}

/** Copies the file that a setting names; when it names none, an earlier copy goes. */
export function mirror(setting, target) {
  if (setting) copyFileSync(resolve(root, setting), target);
  else rmSync(target, { force: true });
}
