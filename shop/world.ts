import type { Product } from './catalogue';
import { Books, type GatewayOrder } from './payments/books';
import { CustomersBank } from './payments/customers-bank';
import { seeded } from './random';
import { type Account, seedAccounts } from './state/accounts';
import { seedCodes } from './state/codes';
import { type Order, ORDER_STATES, STEP_TIME, seedOrders, unitsHeld } from './state/orders';
import { seedRefunds } from './state/refunds';
import type { Review } from './state/reviews';
import type { Search } from './state/searches';
import type { Suggestions } from './state/suggestions';
import { Steering } from './steering';
import type { Stranger } from './stranger';

/** How long a request that was sent before a sign-out may take to arrive. */
const UNDER_WAY_MS = 5000;

/** Everything that changes while the shop runs. The catalogue is shared and never changes. */
export class World {
  readonly random = seeded('world');
  readonly accounts = seedAccounts();
  readonly orders = seedOrders();
  /** The latest first. */
  readonly refunds = seedRefunds(this.orders);
  readonly codes = seedCodes();
  /** Units of each product that customers have bought, by code. */
  readonly sold = new Map<string, number>();
  /** Units that distributors have sold from their own stock, by code. */
  readonly distributed = new Map<string, number>();
  /** Written since the start, the latest first. */
  readonly reviews: Review[] = [];
  /** What each customer is offered on the home, by account. */
  readonly suggestions = new Map<Account['id'], Suggestions>();
  readonly searches = new Map<Search['id'], Search>();
  readonly books = new Books(this.orders);
  /** Orders at the card gateway, by the session that the gateway has opened for each. */
  readonly gatewayOrders = new Map<string, GatewayOrder>();
  /** The last four digits of each card that the gateway has tokenized, by its token. */
  readonly cardTokens = new Map<string, string>();
  readonly customersBank = new CustomersBank();
  /** Access tokens that the SINPE Móvil integration service has given out. */
  readonly integrationTokens = new Set<string>();
  /** Ids of the registered phones. Customers can buy only from these. */
  readonly phones = new Set<string>();
  readonly steering = new Steering();
  /** Set by tests that want answers as another maker's back end might give them. */
  stranger?: Stranger;
  /** The customer who last asked for their orders. */
  shopper?: Account;
  health: 'up' | 'down' = 'up';
  private lastId = 900_000;
  /** When sessions were closed, by their tokens. */
  private readonly closedAt = new Map<number, number>();

  /** A number for something new: an account, an order, an address. */
  nextId(): number {
    return ++this.lastId;
  }

  closeSession(account: Account, token: number): void {
    account.sessions.delete(token);
    this.closedAt.set(token, Date.now());
  }

  hasJustClosed(token: number): boolean {
    return Date.now() - (this.closedAt.get(token) ?? -Infinity) < UNDER_WAY_MS;
  }

  /** Those that nobody has bought or holds reserved. */
  unitsLeft(product: Product): number {
    const held = this.orders.reduce((sum, order) => sum + unitsHeld(order, product), 0);
    return product.stock - (this.sold.get(product.code) ?? 0) - held;
  }

  /** Those that an order can have, with the ones that it holds already. */
  unitsFor(order: Order, product: Product): number {
    return this.unitsLeft(product) + unitsHeld(order, product);
  }

  /** As if the time of every reservation had run out. */
  expireReservations(): void {
    for (const order of this.orders) order.reservedUntil &&= Date.now();
  }

  /** As if every travelling order had been placed long enough ago to have arrived. */
  deliverOrders(): void {
    for (const order of this.orders.filter(({ moving }) => moving))
      order.confirmed -= ORDER_STATES.length * STEP_TIME;
  }
}

const worlds = new Map<string, World>();

/** The caller's world by the cookie `shop-world`, so that tests run side by side unseen. */
export function worldName(cookies = ''): string {
  return /(?:^|;\s*)shop-world=([^;]*)/.exec(cookies)?.[1] ?? '';
}

export function worldOf(name: string): World {
  const world = worlds.get(name) ?? new World();
  worlds.set(name, world);
  return world;
}

export const resetWorld = (name: string): boolean => worlds.delete(name);
