import { computed, signal } from '@angular/core';
import { Observable } from 'rxjs';
import { PurchaseOrder } from './purchase-order';
import { PurchaseOrderDetail } from './purchase-order-detail';

export type ListedLine = PurchaseOrderDetail & { productCode: string };

/** A placed order with its lines. They are read once needed, and then show on every screen that has the order. */
export class ListedOrder {
  private readonly lines = signal<readonly ListedLine[] | 'unread' | 'awaited' | 'failed'>('unread');

  readonly details = computed(() => {
    const lines = this.lines();
    return typeof lines === 'string' ? this.known : lines;
  });
  readonly failed = computed(() => this.lines() === 'failed');

  constructor(
    readonly order: PurchaseOrder,
    private readonly request: Observable<PurchaseOrderDetail[]>,
    /** From an earlier reading of the order, until its lines have been read again. */
    private readonly known?: readonly ListedLine[],
  ) {}

  /** Unless they are there or on their way. */
  loadDetails(): void {
    if (typeof this.lines() !== 'string' || this.lines() === 'awaited') return;
    this.lines.set('awaited');
    this.request.subscribe({
      next: (rows) => this.lines.set(rows.filter((row): row is ListedLine => !!row.productCode)),
      error: () => this.lines.set('failed'),
    });
  }
}
