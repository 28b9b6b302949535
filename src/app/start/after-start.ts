import { inject, Injectable } from '@angular/core';
import { RatingPrompt } from './rating-prompt';
import { UnsentOrders } from './unsent-orders';
import { UpdatePrompt } from './update-prompt';

/** What the app does by itself seconds after a start. Its code is loaded then: no first screen waits for it. */
@Injectable({ providedIn: 'root' })
export class AfterStart {
  private readonly rating = inject(RatingPrompt);
  private readonly unsentOrders = inject(UnsentOrders);
  private readonly update = inject(UpdatePrompt);

  begin(isCustomer: boolean): void {
    this.update.checkSoon();
    if (!isCustomer) return;
    void this.rating.checkSoon();
    this.unsentOrders.sendSoon();
  }
}
