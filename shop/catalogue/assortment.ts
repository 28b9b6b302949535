import { seeded, shuffle } from '../random';
import { categories, listed } from '.';

/** Of everything a bit: the categories take turns, and what is sold out comes last in each. */
export const assortment = byTurns(
  categories.map((category) =>
    shuffle(
      seeded(category.name),
      listed.filter((product) => product.category === category),
    ).sort((a, b) => Number(a.stock === 0) - Number(b.stock === 0)),
  ),
);

export function byTurns<T>(lists: readonly T[][]): T[] {
  const longest = Math.max(...lists.map(({ length }) => length));
  return Array.from({ length: longest }, (_, turn) =>
    lists.flatMap((list) => list.slice(turn, turn + 1)),
  ).flat();
}
