import { signal } from '@angular/core';
import { Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { PurchaseOrder } from './purchase-order';
import { PurchaseOrderDetail } from './purchase-order-detail';

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [AppConfig.order.SELECTED_ORDER]: ListedOrder;
  }
}

export type ListedLine = PurchaseOrderDetail & { productCode: string };

/** A placed order with its lines. They arrive later, and then on every screen that has been given the order. */
export class ListedOrder {
  private readonly lines = signal<readonly ListedLine[] | undefined>(undefined);
  private readonly hasFailed = signal(false);

  readonly details = this.lines.asReadonly();
  readonly failed = this.hasFailed.asReadonly();

  constructor(
    readonly order: PurchaseOrder,
    private readonly request: Observable<PurchaseOrderDetail[]>,
  ) {
    this.loadDetails();
  }

  loadDetails(): void {
    this.hasFailed.set(false);
    this.request.subscribe({
      next: (rows) => this.lines.set(rows.filter((row): row is ListedLine => !!row.productCode)),
      error: () => this.hasFailed.set(true),
    });
  }
}
