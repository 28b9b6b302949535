export const NumberUtils = {
  /** Rounds half up; a missing number counts as 0. */
  roundWithPrecision(value: number | null | undefined, decimals = 0): number {
    if (!value) return 0;
    const shift = 10 ** decimals;
    // 1.005 times 100 is a hair below its half; the decimals that were meant are within fifteen digits.
    return Math.round(Number((value * shift).toPrecision(15))) / shift;
  },

  randomIntFromInterval(lowest: number, highest: number): number {
    return lowest + Math.floor(Math.random() * (highest - lowest + 1));
  },
};
