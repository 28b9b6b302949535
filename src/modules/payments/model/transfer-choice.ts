/** Whole numbers add up exactly, whatever their order. */
const cents = (colones: number) => Math.round(colones * 100);

/**
 * The transfers with the smallest sum that is not below `amount`, in the order of the list; none when all of
 * them together fall short. Of two choices with the same sum, the one with the earlier transfer wins.
 */
export function getPayments<T extends { monto: number }>(transfers: readonly T[], amount: number): T[] {
  const amounts = transfers.map(({ monto }) => cents(monto));
  let missing = smallestCover(amounts, cents(amount));
  if (missing === Infinity) return [];

  const chosen: T[] = [];
  for (const [index, transfer] of transfers.entries()) {
    const rest = missing - cents(transfer.monto);
    if (rest < 0 || smallestCover(amounts.slice(index + 1), rest) !== rest) continue;
    chosen.push(transfer);
    missing = rest;
  }
  return chosen;
}

/** Pairs the sums of the two halves, so that 40 amounts take a million steps and not a million million. */
function smallestCover(amounts: readonly number[], target: number): number {
  const half = amounts.length >> 1;
  const others = sumsOf(amounts.slice(half), target).reverse().values();
  let best = Infinity;
  let other = others.next();
  for (const sum of sumsOf(amounts.slice(0, half), target)) {
    for (; !other.done && sum + other.value >= target; other = others.next())
      best = Math.min(best, sum + other.value);
  }
  return best;
}

/** Each sum that some of the amounts make, once and ascending, up to the first one that reaches the target. */
function sumsOf(amounts: readonly number[], target: number): Float64Array {
  let sums = new Float64Array(1);
  for (const amount of amounts) {
    const merged = new Float64Array(2 * sums.length);
    let [count, without, including] = [0, 0, 0];
    while (including < sums.length) {
      const plain = sums[without] ?? Infinity;
      const raised = (sums[including] ?? Infinity) + amount;
      const next = (merged[count++] = Math.min(plain, raised));
      if (next >= target) break;
      if (next === plain) without++;
      if (next === raised) including++;
    }
    sums = merged.subarray(0, count);
  }
  return sums;
}
