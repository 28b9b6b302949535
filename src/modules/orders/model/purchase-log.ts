import { Card, summaryOf } from '@/modules/profile/model/card';
import { clean } from '@/util/clean';

/** "CARRITO 812 - LOBBY": how the steps of a purchase are named in the shop's log. */
export const cartStep = (orderId: number | null | undefined, step: string): string =>
  `CARRITO ${orderId} - ${step}`;

/** The record as JSON without secrets, and of a payment option only what tells it from the others. */
export function logText(record: unknown): string {
  return JSON.stringify(clean(record) ?? null, (name, member: unknown) =>
    name === 'card' && member ? summaryOf(member as Card) : member,
  );
}
