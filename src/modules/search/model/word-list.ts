import { wait } from '@/util/wait';

/** As many entries as a slow phone normalises within a fraction of a frame. */
const SLICE = 400;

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
  /** By their first letter, and all under the empty text; within each, at the index of their length. */
  private readonly byInitial = new Map<string, (Entry[] | undefined)[]>();

  /** Reads a text of one entry per line, in slices, so that keystrokes are handled in between. */
  static async prepare(text: string): Promise<WordList> {
    const list = new WordList();
    for (const [index, word] of text.split('\n').entries()) {
      if (index % SLICE === SLICE - 1) await wait(0);
      const entry = { word, plain: withoutAccentsAndCapitals(word) };
      list.add('', entry);
      if (entry.plain) list.add(entry.plain.charAt(0), entry);
    }
    return list;
  }

  /** The shortest entries that begin with the piece; those of equal length in the order of the list. */
  suggestionsContains(piece: string, limit: number): string[] {
    const beginning = withoutAccentsAndCapitals(piece);
    const found: string[] = [];
    for (const entries of this.byInitial.get(beginning.charAt(0)) ?? []) {
      for (const { word, plain } of entries ?? []) {
        if (plain.startsWith(beginning) && found.push(word) >= limit) return found;
      }
    }
    return found;
  }

  private add(initial: string, entry: Entry): void {
    const byLength = this.byInitial.get(initial) ?? [];
    (byLength[entry.word.length] ??= []).push(entry);
    this.byInitial.set(initial, byLength);
  }
}

/** The word being typed; empty after a blank. */
export const lastWord = (text: string): string => text.slice(text.lastIndexOf(' ') + 1);

export function replaceLastWord(text: string, word: string): string {
  return text.slice(0, text.lastIndexOf(' ') + 1).replace(/^ +/, '') + word;
}
