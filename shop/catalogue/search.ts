import { type Category, type Product, attributes as allAttributes, productByCode, products } from '.';

/** Attributes offered as filters. In the older search, each costs the app a request for its values. */
const FILTERS = 12;
const NO_FILTERS = ['Código de barras', 'Modelo'];

const STOP_WORDS = new Set(wordsOf('a al con de del el en la las los o para por un una y'));

interface Entry {
  product: Product;
  /** What the departments in which it lies are called, each name as its words. */
  departments: string[][];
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
    departments: [...namesOf(category), family.name, subfamily.name].map(meaningful),
    name: wordsOf(name),
    about: wordsOf([...about, ...attributes.map(({ value }) => value)].join(' ')),
  };
});

/**
 * What a customer means who types this, the best first. The name of a department finds all that lies in it. A product's
 * reference finds that product.
 */
export function search(text: string): Product[] {
  const referenced = productByCode(text.trim());
  if (referenced) return [referenced];

  const words = meaningful(text).length > 0 ? meaningful(text) : wordsOf(text);
  if (words.length === 0) return [];

  // Words that name no department have to be in the product's name, in any order and perhaps only begun.
  const byName = ranked(words, ({ name }) => name);
  // "Muebles de oficina" also finds the desks, although "oficina" is not in their name. If no product has the words in
  // its name, they may stand elsewhere in any department.
  const elsewhere = ranked(words, ({ name, about }, isNamed) =>
    isNamed || byName.length === 0 ? [...name, ...about] : [],
  );
  return [...new Set([...byName, ...elsewhere])];
}

/** Products that hold only some of the words, then what lies on the shelves of those found. */
export function related(text: string): Product[] {
  const found = search(text);
  const known = new Set(found.map(({ model }) => model));
  const partly = meaningful(text).flatMap(search);
  const shelves = new Set(found.slice(0, 50).map(({ subfamily }) => subfamily));
  const beside = products.filter(({ subfamily }) => shelves.has(subfamily));
  return [...new Set([...partly, ...beside])].filter(({ model }) => !known.has(model));
}

/** Of a group of variants only the one found first. */
export function onePerGroup(found: readonly Product[]): Product[] {
  const seen = new Set<unknown>();
  return found.filter((product) => {
    const group = product.variants ?? product;
    return !seen.has(group) && seen.add(group);
  });
}

/** The attributes in which the products found differ, with the counts of their values; those of most products first. */
export const filtersFor = (found: readonly Product[]) =>
  countsOf(found, ({ attributes }) => attributes.map(({ name }) => name))
    .filter(({ key }) => !NO_FILTERS.includes(key))
    .map(({ key: name }) => ({
      id: allAttributes.find((attribute) => attribute.name === name)?.id,
      name,
      items: countsOf(found, ({ attributes }) =>
        attributes.filter((attribute) => attribute.name === name).map(({ value }) => value),
      ),
    }))
    .filter(({ items }) => items.length > 1)
    .slice(0, FILTERS);

/** Every value with the number of products that have it, the most frequent first. A group of variants counts once. */
export function countsOf(found: readonly Product[], valuesOf: (product: Product) => readonly string[]) {
  const owners = new Map<string, Set<unknown>>();
  for (const product of found)
    for (const value of valuesOf(product))
      owners.set(value, (owners.get(value) ?? new Set()).add(product.variants ?? product));
  return [...owners].map(([key, { size }]) => ({ key, value: size })).sort((a, b) => b.value - a.value);
}

/** Without accents, capitals and signs. */
function wordsOf(text: string): string[] {
  const plain = text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
  return plain.match(/[a-z0-9]+/g) ?? [];
}

function meaningful(text: string): string[] {
  return wordsOf(text).filter((word) => !STOP_WORDS.has(word));
}

/** "Ropa y calzado" is also called "Ropa", but not "Calzado": that is one of its families. */
function namesOf({ name, families }: Category): string[] {
  const others = families.map((family) => family.name.toLowerCase());
  return [name, ...name.split(/, | y /).filter((part) => !others.includes(part.toLowerCase()))];
}

/** `isNamed` tells whether the words name a department in which the entry lies. */
function ranked(
  words: readonly string[],
  textOf: (entry: Entry, isNamed: boolean) => readonly string[],
): Product[] {
  return index
    .map((entry) => {
      // "Juegos de mesa" is named only by both words.
      const named = entry.departments
        .filter((name) =>
          name.every((part) => words.some((word) => isSame(word, part) || isBegun(word, part))),
        )
        .flat();
      const text = textOf(entry, named.length > 0);
      const marks = words.map((word) => {
        const inText = Math.max(0, ...text.map((other, place) => mark(word, other, place)));
        if (named.some((part) => isSame(word, part))) return IN_DEPARTMENT + inText;
        return named.some((part) => isBegun(word, part)) ? Math.max(DEPARTMENT_BEGUN, inText) : inText;
      });
      return { product: entry.product, marks };
    })
    .filter(({ marks }) => marks.every((mark) => mark > 0))
    .map(({ product, marks }) => ({ product, sum: marks.reduce((sum, mark) => sum + mark) }))
    .sort((a, b) => b.sum - a.sum)
    .map(({ product }) => product);
}

/** More than `mark` ever gives. */
const IN_DEPARTMENT = 5;
/** While a customer still types the name: less than a product that begins with the word, and more than any other. */
const DEPARTMENT_BEGUN = 3.5;

/** A whole word counts more than a begun one, and most as the first of the text. */
function mark(word: string, other: string, place: number): number {
  const whole = isSame(word, other);
  if (!whole && !other.startsWith(word)) return 0;
  return (whole ? 2 : 1) + (place === 0 ? 2 : 0);
}

/** Perhaps one in the plural. */
const isSame = (a: string, b: string): boolean =>
  a === b || singulars(a).includes(b) || singulars(b).includes(a);

const isBegun = (word: string, other: string): boolean => word.length > 3 && other.startsWith(word);

const singulars = (word: string): string[] =>
  word.length > 3 ? [word.replace(/s$/, ''), word.replace(/es$/, '')] : [];
