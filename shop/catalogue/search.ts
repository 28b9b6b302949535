import { type Product, productByCode, products } from '.';

const STOP_WORDS = new Set(wordsOf('a al con de del el en la las los o para por un una y'));

interface Entry {
  product: Product;
  /** Its name, which holds brand and variant too. */
  name: string[];
  /** Everything else that is known of it. */
  about: string[];
}

const index: Entry[] = products.map((product) => {
  const { name, category, family, subfamily, season, attributes } = product;
  const about = [category.name, family.name, subfamily.name, season?.name ?? ''];
  return {
    product,
    name: wordsOf(name),
    about: wordsOf([...about, ...attributes.map(({ value }) => value)].join(' ')),
  };
});

/**
 * What a customer means who types this, the best first: products with all the words in their name,
 * in any order and each perhaps only begun; if there are none, words from elsewhere count as well.
 * A product's reference finds that product.
 */
export function search(text: string): Product[] {
  const referenced = productByCode(text.trim());
  if (referenced) return [referenced];

  const typed = wordsOf(text);
  const meaningful = typed.filter((word) => !STOP_WORDS.has(word));
  const words = meaningful.length > 0 ? meaningful : typed;
  if (words.length === 0) return [];

  const byName = ranked(words, ({ name }) => name);
  return byName.length > 0 ? byName : ranked(words, ({ name, about }) => [...name, ...about]);
}

/** Products that hold only some of the words, then what lies on the shelves of those found. */
export function related(text: string): Product[] {
  const found = search(text);
  const known = new Set(found);
  const partly = wordsOf(text)
    .filter((word) => !STOP_WORDS.has(word))
    .flatMap(search);
  const shelves = new Set(found.slice(0, 50).map(({ subfamily }) => subfamily));
  const beside = products.filter(({ subfamily }) => shelves.has(subfamily));
  return [...new Set([...partly, ...beside])].filter((product) => !known.has(product));
}

/** Of a group of variants only the one found first. */
export function onePerGroup(found: readonly Product[]): Product[] {
  const seen = new Set<unknown>();
  return found.filter((product) => {
    const group = product.variants ?? product;
    return !seen.has(group) && seen.add(group);
  });
}

/** Without accents, capitals and signs. */
function wordsOf(text: string): string[] {
  const plain = text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
  return plain.match(/[a-z0-9]+/g) ?? [];
}

function ranked(words: readonly string[], textOf: (entry: Entry) => readonly string[]): Product[] {
  return index
    .map((entry) => {
      const text = textOf(entry);
      const marks = words.map((word) => Math.max(0, ...text.map((other, place) => mark(word, other, place))));
      return { product: entry.product, marks };
    })
    .filter(({ marks }) => marks.every((mark) => mark > 0))
    .map(({ product, marks }) => ({ product, sum: marks.reduce((sum, mark) => sum + mark) }))
    .sort((a, b) => b.sum - a.sum)
    .map(({ product }) => product);
}

/** A whole word counts more than a begun one, and most as the first of the text. */
function mark(word: string, other: string, place: number): number {
  const whole = other === word || singulars(word).includes(other);
  if (!whole && !other.startsWith(word)) return 0;
  return (whole ? 2 : 1) + (place === 0 ? 2 : 0);
}

const singulars = (word: string): string[] =>
  word.length > 3 ? [word.replace(/s$/, ''), word.replace(/es$/, '')] : [];
