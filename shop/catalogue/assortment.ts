import { seeded, shuffle } from '../random';
import { byTurns } from './by-turns';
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
