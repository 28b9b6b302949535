import { wait } from '@/util/wait';

/** As many entries as a slow phone normalises within a fraction of a frame. */
const SLICE = 1000;

interface Entry {
  word: string;
  plain: string;
}

const withoutAccentsAndCapitals = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();

/** The words that complete what a customer is typing. */
export class WordList {
  private constructor(private readonly byLength: ReadonlyMap<number, Entry[]>) {}

  /** Reads a text of one entry per line, in slices, so that keystrokes are handled in between. */
  static async prepare(text: string): Promise<WordList> {
    const byLength = new Map<number, Entry[]>();
    for (const [index, word] of text.split('\n').entries()) {
      if (index % SLICE === SLICE - 1) await wait(0);
      const entries = byLength.get(word.length) ?? [];
      entries.push({ word, plain: withoutAccentsAndCapitals(word) });
      byLength.set(word.length, entries);
    }
    return new WordList(new Map([...byLength].sort(([a], [b]) => a - b)));
  }

  /** The shortest entries that begin with the piece; those of equal length in the order of the list. */
  suggestionsContains(piece: string, limit: number): string[] {
    const beginning = withoutAccentsAndCapitals(piece);
    const found: string[] = [];
    for (const entries of this.byLength.values()) {
      for (const { word, plain } of entries) {
        if (plain.startsWith(beginning) && found.push(word) >= limit) return found;
      }
    }
    return found;
  }
}

/** The word being typed; empty after a blank. */
export const lastWord = (text: string): string => text.slice(text.lastIndexOf(' ') + 1);

export function replaceLastWord(text: string, word: string): string {
  return text.slice(0, text.lastIndexOf(' ') + 1).replace(/^ +/, '') + word;
}
