/*
 * Pairs three fixed cases with delivered orders from the list that it gets, for as many as there
 * are. Each refund points to the caller's own order and line objects, not to copies.
 */
import { DAY } from '../clock';
import type { Order, OrderLine } from './orders';

export interface Refund {
  id: number;
  order: Order;
  line: OrderLine;
  quantity: number;
  reason: number;
  comment: string;
  requested: number;
  status: string;
  /** As data URLs. */
  photos: string[];
}

const PAST = [
  { reason: 1, comment: 'La caja llegó golpeada.', status: 'En revisión' },
  { reason: 3, comment: 'Pedí otra presentación.', status: 'Aprobada, pendiente de recolección' },
  { reason: 2, comment: 'Falló desde el primer día.', status: 'Reembolsada' },
];

/** One unit of the last line of some delivered orders, the latest first. The latest delivery stays whole. */
export function seedRefunds(orders: readonly Order[]): Refund[] {
  const delivered = orders.filter(({ status }) => status === 'ENT').sort((a, b) => b.confirmed - a.confirmed);
  return PAST.flatMap((past, index) => {
    const order = delivered[index + 1];
    const line = order?.lines.at(-1);
    if (!order || !line) return [];
    // Changes the caller's order line, so that order and refund agree on the count; a count
    // already there is kept, and a second run adds nothing.
    line.returned ||= 1;
    const requested = Math.min(order.confirmed + 6 * DAY, Date.now());
    return [{ ...past, id: 7_340 - index * 17, order, line, quantity: line.returned, requested, photos: [] }];
  });
}
