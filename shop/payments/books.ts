import type { Order } from '../state/orders';

/** Money that a gateway, a lender or a bank has taken. */
export interface Booking {
  via: 'gateway' | 'credix' | 'bac' | 'sinpe';
  /** The order or gift card that it pays for. */
  reference: string;
  amount: number;
  /** -1 for a payment without installments. */
  months: number;
  /** What a return names it by. */
  id: string;
  returned: boolean;
}

/** An order at the gateway, from its creation until it is paid. */
export interface GatewayOrder {
  token: string;
  reference: string;
  amount: number;
  months: number;
  /** How far 3-D Secure has come. */
  step: 'opened' | 'collected' | 'challenged' | 'authenticated' | 'failed' | 'paid';
}

/** Something that the shop has accepted as paid. */
export interface Sale {
  reference: string;
  /** 0 for cash on delivery. */
  prepaid: number;
}

/** What was charged, returned and sold. */
export class Books {
  readonly bookings: Booking[] = [];
  /** Sales other than orders, such as gift cards. */
  readonly sales: Sale[] = [];
  private readonly earlier: Set<number>;

  /** Orders that were placed before the shop started are not in these books. */
  constructor(private readonly orders: readonly Order[]) {
    this.earlier = new Set(orders.filter(({ status }) => status !== 'REC').map(({ id }) => id));
  }

  charge(booking: Omit<Booking, 'returned'>): void {
    this.bookings.push({ ...booking, returned: false });
  }

  /** The charge of that name, while its money is kept. */
  kept(via: Booking['via'], id: unknown): Booking | undefined {
    return this.bookings.find((booking) => booking.via === via && booking.id === id && !booking.returned);
  }

  /** Every sale that its charges do not cover exactly, and all money that is kept without a sale. */
  audit(): string[] {
    const sales = [...this.sales, ...this.placedOrders()];
    const kept = this.bookings.filter(({ returned }) => !returned);
    const references = new Set([...sales, ...kept].map(({ reference }) => reference));
    return [...references].flatMap((reference) => {
      const own = kept.filter((booking) => booking.reference === reference);
      const paid = own.reduce((sum, { amount }) => sum + amount, 0);
      const sale = sales.find((sale) => sale.reference === reference);
      if (!sale) return [`purchase ${reference}: ${paid} charged and not returned, but nothing sold`];
      // A transfer cannot be split, so transfers may exceed the total.
      const covered =
        own.length > 0 && own.every(({ via }) => via === 'sinpe')
          ? paid >= sale.prepaid
          : paid === sale.prepaid;
      return covered
        ? []
        : [`purchase ${reference}: ${paid} charged and not returned, but its price is ${sale.prepaid}`];
    });
  }

  private placedOrders(): Sale[] {
    return this.orders
      .filter(({ id, status }) => status !== 'REC' && !this.earlier.has(id))
      .map(({ id, details, placedTotal }) => ({
        reference: String(id),
        prepaid: details['metodopago'] === 'efectivo' ? 0 : Number(placedTotal),
      }));
  }
}
