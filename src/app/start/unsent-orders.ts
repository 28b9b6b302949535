import { inject, Injectable, Injector } from '@angular/core';
import { AppConfig } from '@/config/config';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { Events } from '@/util/events';
import { succeeds } from '@/util/succeeds';

/** The first screen comes first. */
const DELAY_MS = 5000;

/**
 * Sends paid orders to the distributors that did not answer after the purchase. Tries again at each start and at each
 * return to the app, but sends no order twice.
 */
@Injectable({ providedIn: 'root' })
export class UnsentOrders {
  private readonly injector = inject(Injector);
  private readonly ledger = inject(Ledger);

  constructor() {
    inject(Events)
      .on(AppConfig.event.APP_PLATFORM_RESUME)
      .subscribe(() => this.sendSoon());
  }

  sendSoon(): void {
    setTimeout(() => void succeeds(this.send()), DELAY_MS);
  }

  private async send(): Promise<void> {
    const entries = await this.ledger.entries();
    if (!entries.some(({ stage }) => stage === 'placed')) return;
    // Hardly any start needs the code of the payments.
    const { UnfinishedPurchases } = await import('@/modules/checkout/providers/unfinished-purchases');
    await this.injector.get(UnfinishedPurchases).followUp();
  }
}
