import { Injectable } from '@angular/core';

/** What the cart has to know of payments before it gives stock back or ends a purchase. */
export interface PaymentStatus {
  isRunning(): boolean;
  /** Resolves once no payment runs. */
  idle(): Promise<void>;
  /** Whether charges stored on this phone pay for the whole order. */
  isCovered(orderId: number): Promise<boolean>;
}

/** The payments register here, as the cart cannot import them. */
@Injectable({ providedIn: 'root' })
export class CartPayments {
  private status?: PaymentStatus;

  register(status: PaymentStatus): void {
    this.status = status;
  }

  /** Waits for a running payment. Charges that cannot be looked up may exist, and count as paid. */
  async isPaid(orderId: number | null | undefined): Promise<boolean> {
    if (!this.status || !orderId) return false;
    if (this.status.isRunning()) await this.status.idle();
    return this.status.isCovered(orderId).catch(() => true);
  }

  /** Whether the order is known to be paid. It is placed as it was paid, so nothing of it may change. */
  async isFrozen(orderId: number | null | undefined): Promise<boolean> {
    return !!orderId && !!(await this.status?.isCovered(orderId).catch(() => false));
  }
}
