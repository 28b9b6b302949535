/*
 * Checks that completion ignores accents and capitals, that preparing a list leaves room for other
 * work, and that only the last word of a text is replaced.
 */
import { expect, it } from 'vitest';
import { lastWord, replaceLastWord, WordList } from './word-list';

it.each([
  ['sil', 7, ['sil', 'Silla', 'sillón', 'silicona']],
  ['SILLO', 7, ['sillón']],
  ['cancion', 7, ['Canción']],
  ['illa', 7, []],
  ['', 3, ['sil', 'Silla', 'árbol']],
])('completes "%s" with the %i shortest entries', async (piece, limit, expected) => {
  const list = await WordList.prepare('Silla\nsillón\nsil\nsilicona\nárbol\nCanción');
  expect(list.suggestionsContains(piece, limit)).toEqual(expected);
});

it('lets other work run while a long list is prepared', async () => {
  let hasRun = false;
  setTimeout(() => (hasRun = true));
  // The line break at the end makes 5001 entries, so the preparation pauses twelve times, at index
  // 399, 799 and so on up to 4799. A list of fewer than 400 entries would never pause.
  await WordList.prepare('mesa\n'.repeat(5000));
  expect(hasRun).toBe(true);
});

it.each([
  ['mesa sil', 'sil', 'mesa silla'],
  ['  mesa  sil', 'sil', 'mesa  silla'],
  ['mesa ', '', 'mesa silla'],
  ['si', 'si', 'silla'],
])('replaces the last word of "%s"', (text, word, expected) => {
  expect([lastWord(text), replaceLastWord(text, 'silla')]).toEqual([word, expected]);
});
