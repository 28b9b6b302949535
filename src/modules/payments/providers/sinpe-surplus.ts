import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Navigation } from '@/platform/navigation/navigation';
import { SinpeService } from './sinpe-service';

/** Transfers that exceed what was bought. The shop has the purchase, and the customer learns what they are owed. */
@Injectable({ providedIn: 'root' })
export class SinpeSurplus {
  private readonly navigation = inject(Navigation);
  private readonly sinpe = inject(SinpeService);
  private readonly viewUtils = inject(ViewUtils);

  /** Resolves, once the notice has closed, to whether there was one. A small surplus counts as exact. */
  async tell(orderTotal: number, paymentsTotal: number): Promise<boolean> {
    const overPayment = Math.floor(paymentsTotal - orderTotal);
    if (overPayment <= 0) return false;
    // The screen beneath still belongs to a purchase that is over.
    if (overPayment <= (await this.viewUtils.whileLoading(() => this.tolerance()))) return false;
    await this.navigation.openModal('PaymentSinpeModalPage', {
      data: { orderTotal, paymentsTotal, overPayment },
    });
    return true;
  }

  private tolerance(): Promise<number> {
    return firstValueFrom(this.sinpe.getSinpeInfo()).then(
      ({ toleranciaMas }) => toleranciaMas ?? 0,
      () => 0,
    );
  }
}
