import type { Product } from './types';

export const toCents = (colones: number): number => Math.round(colones * 100) / 100;

/** A unit's amounts in colones: what is paid is the net price and its tax, to the cent. */
export function pricesOf({ listPrice, discount, taxPercent }: Product) {
  const price = toCents(listPrice * (1 - discount / 100));
  const net = toCents(price / (1 + taxPercent / 100));
  return { price, net, tax: toCents(price - net), listPrice };
}
