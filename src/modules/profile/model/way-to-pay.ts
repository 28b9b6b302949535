const WITHOUT_CARD = ['cash', 'sinpe', 'installment'] as const;

export type WayToPay = 'card' | (typeof WITHOUT_CARD)[number];

/** The issuer of a bank card is its brand, whichever that may be, and a typed card has none yet. */
export function wayToPay(option: { issuer?: string | null } | null | undefined): WayToPay {
  const issuer = option?.issuer?.trim().toLowerCase();
  return WITHOUT_CARD.find((way) => way === issuer) ?? 'card';
}
