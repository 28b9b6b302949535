const WITHOUT_CARD = ['cash', 'sinpe', 'installment'] as const;

export type WayToPay = 'card' | (typeof WITHOUT_CARD)[number];

/** Returns "card" for every issuer outside `WITHOUT_CARD`, also for a missing one: a bank card's issuer is its brand. */
export function wayToPay(option: { issuer?: string | null } | null | undefined): WayToPay {
  const issuer = option?.issuer?.trim().toLowerCase();
  return WITHOUT_CARD.find((way) => way === issuer) ?? 'card';
}
