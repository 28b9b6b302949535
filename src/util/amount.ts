/** "₡12,500": the symbol and the whole amount, with a comma between thousands. */
export function formatAmount(amount: number | null | undefined, symbol = '₡'): string {
  return symbol + String(Math.round(amount ?? 0)).replace(/\B(?=(\d{3})+$)/g, ',');
}

/** "33%"; empty where nothing is left of the number. */
export function formatPercentage(percentage: number | null | undefined, decimals = 0): string {
  const rounded = Number((percentage ?? 0).toFixed(decimals));
  return rounded > 0 ? `${rounded}%` : '';
}

/**
 * A typed amount: "10.000", "10,000" and "10000,00" are ten thousand, whichever signs the customer is used to.
 * Anything else is 0.
 */
export function readAmount(typed: string): number {
  const [, whole = '', cents = ''] =
    /^(\d{1,3}(?:[.,]\d{3})+|\d+)(?:[.,](\d\d?))?$/.exec(typed.replace(/[₡¢\s]/g, '')) ?? [];
  return Number(`${whole.replace(/\D/g, '')}.${cents || 0}`);
}
