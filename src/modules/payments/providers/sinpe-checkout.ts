import { DestroyRef, inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SINPE_FAILURES, SinpeFailure, SinpeResponse } from '@/modules/payments/model/sinpe';
import { Navigation } from '@/platform/navigation/navigation';
import { Payer, SinpeMovil, SinpeNotice, SinpeSale } from './methods/sinpe-movil';
import { SinpeService } from './sinpe-service';

/** What a SINPE Móvil screen knows and tells. Each screen provides its own, so the credentials end with it. */
@Injectable()
export class SinpeCheckout {
  private readonly injector = inject(Injector);
  private readonly navigation = inject(Navigation);
  private readonly screen = inject(DestroyRef);
  private readonly sinpe = inject(SinpeService);
  private readonly texts = inject(TranslateService);
  private readonly viewUtils = inject(ViewUtils);

  private sinpeInfo?: SinpeResponse;

  readonly sinpePhoneNumber = signal('');
  /** What is still owed once too little has been received; 0 until then. */
  readonly totalToPay = signal(0);

  /** Reads the shop's number and its settings. It resolves to what has failed, for `tell`. */
  async getSinpeInfo(): Promise<SinpeNotice> {
    const phone = await firstValueFrom(this.sinpe.getSinpePhone()).catch(() => undefined);
    if (!phone?.telefonoSinpe) return { failure: 'ERR01' };
    this.sinpePhoneNumber.set(phone.telefonoSinpe);
    return this.loadSettings().then(
      () => ({}),
      () => ({ failure: 'ERR02' }),
    );
  }

  method(sale: SinpeSale, payer: Payer): SinpeMovil {
    const settings = async () => this.sinpeInfo ?? this.loadSettings();
    return runInInjectionContext(this.injector, () => new SinpeMovil(sale, payer, settings));
  }

  /** Shows the part of a notice that is about SINPE Móvil, and resolves once that has closed. */
  async tell({ failure, modal }: SinpeNotice): Promise<void> {
    if (this.screen.destroyed) return;
    if (failure) await this.alert(failure);
    if (modal?.owedTotal) this.totalToPay.set(modal.owedTotal);
    if (modal) await this.navigation.openModal('PaymentSinpeModalPage', { data: modal });
  }

  /** Whether the transfers exceed the total by more than the shop takes for exact. */
  isOverPaid(total: number, paid: number): boolean {
    return paid > total + Math.max(0, this.sinpeInfo?.toleranciaMas ?? 0);
  }

  async showOverPayment(total: number, paid: number): Promise<void> {
    const data = { orderTotal: total, paymentsTotal: paid, overPayment: paid - total };
    await this.navigation.openModal('PaymentSinpeModalPage', { data });
  }

  private async loadSettings(): Promise<SinpeResponse> {
    const info = await firstValueFrom(this.sinpe.getSinpeInfo());
    if (!info.username || !info.password) throw new Error('The shop has no SINPE Móvil settings');
    return (this.sinpeInfo = info);
  }

  private alert(failure: SinpeFailure): Promise<void> {
    return this.viewUtils.showAlert(`${this.texts.instant(SINPE_FAILURES[failure])}(${failure})`);
  }
}
