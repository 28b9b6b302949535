import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SINPE_INACTIVE } from '@/modules/payments/model/payment-messages';
import { SinpeService } from './sinpe-service';

/** Whether the shop takes SINPE Móvil now. Nobody may be asked for a transfer otherwise: it cannot be returned from here. */
@Injectable({ providedIn: 'root' })
export class SinpeStatus {
  private readonly sinpe = inject(SinpeService);
  private readonly viewUtils = inject(ViewUtils);

  /** The customer is told when it does not. */
  async isActive(): Promise<boolean> {
    const status = await this.viewUtils
      .whileLoading(() => firstValueFrom(this.sinpe.verifySinpeServiceStatus()), '')
      .catch(() => undefined);
    if (status?.estado === 'A') return true;
    if (status?.estado === 'I') await this.viewUtils.showAlert(SINPE_INACTIVE);
    else this.viewUtils.tell('messages.sinpeErrorGettingInfo');
    return false;
  }
}
