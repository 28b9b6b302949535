import { seeded, shuffle } from '../random';
import { byTurns } from './by-turns';
import type { SubfamilyTable, Traits } from './tables';

/** A kind of product, from one line of a table. */
interface Item {
  icon: string;
  price: number;
  name: string;
}

/** An item of one brand in one size: a product, or a group of its variants. */
export interface Model {
  item: Item;
  brand: string;
  line: string;
  size: string;
  /** What the size does to the price. */
  factor: number;
}

const PRODUCTS_PER_SUBFAMILY = 20;

export const values = (list = ''): string[] => (list === '' ? [] : list.split(', '));

export function itemsOf(table: SubfamilyTable): Item[] {
  return [...table.items.matchAll(/^\s*(\S+) (\d+) (.+)$/gm)].map(([, icon, price, name]) => ({
    icon: String(icon),
    price: Number(price),
    name: String(name),
  }));
}

/** The items by turns, each time with another brand and size, until there are enough. */
export function modelsOf(table: SubfamilyTable, traits: Traits): Model[] {
  const random = seeded(table.name);
  const items = itemsOf(table);
  const brands = values(traits.brands);
  const lines = values(traits.lines);
  const sizes = (values(traits.sizes).length ? values(traits.sizes) : ['']).map((text) => {
    const [size = '', factor = '1'] = text.split(' x');
    return { size, factor: Number(factor) };
  });

  const turns = items.map((item, index) => {
    const makes = lines.length
      ? lines
          .map((line, place) => ({ line, brand: brands[place % brands.length] ?? '', place }))
          .filter(({ place }) => place % items.length === index)
      : brands.map((brand) => ({ line: '', brand }));
    return shuffle(
      random,
      makes.flatMap(({ line, brand }) => sizes.map((size) => ({ item, line, brand, ...size }))),
    );
  });

  return byTurns(turns).slice(0, traits.count ?? PRODUCTS_PER_SUBFAMILY);
}

/** The brand stands before a measure or a count: "Leche Turrubal de 1 L". */
export function nameOf({ item, brand, line, size }: Model): string {
  const [, what = '', measure = ''] = /^(.*?)((?: de \d|, ).*)?$/.exec(item.name) ?? [];
  const separator = /^\d/.test(size) ? ' ' : ', ';
  return `${what} ${`${brand} ${line}`.trim()}${measure}${size && separator + size}`;
}

/** ₡1.250, ₡12.990, ₡219.900: as prices are written on a shelf. */
export function shopPrice(colones: number): number {
  if (colones < 10_000) return Math.round(colones / 50) * 50;
  if (colones < 100_000) return Math.round(colones / 1000) * 1000 - 10;
  return Math.round(colones / 1000) * 1000 - 100;
}
