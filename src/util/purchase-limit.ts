/** Whether one customer may buy that many: a limit of 0 allows none, no limit or one below 0 any number. */
export function mayBuy(quantity: number, limit: number | null | undefined): boolean {
  return limit == null || limit < 0 || quantity <= limit;
}
