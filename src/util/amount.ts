/** "₡12,500": the symbol and the whole amount, with a comma between thousands. */
export function formatAmount(amount: number | null | undefined, symbol = '₡'): string {
  return symbol + String(Math.round(amount ?? 0)).replace(/\B(?=(\d{3})+$)/g, ',');
}
