export const NumberUtils = {
  /** Rounds half up; a missing number counts as 0. */
  roundWithPrecision(value: number | null | undefined, decimals = 0): number {
    if (!value) return 0;
    const shift = 10 ** decimals;
    // 1.005 * 100 gives 100.49999999999999, which would be rounded down. With 15 digits it is 100.5.
    return Math.round(Number((value * shift).toPrecision(15))) / shift;
  },

  randomIntFromInterval(lowest: number, highest: number): number {
    return lowest + Math.floor(Math.random() * (highest - lowest + 1));
  },
};
