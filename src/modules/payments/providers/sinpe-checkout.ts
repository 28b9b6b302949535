import { DestroyRef, inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { isOld, sumOf } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { SINPE_FAILURES, SinpeFailure, SinpeResponse } from '@/modules/payments/model/sinpe';
import { Navigation } from '@/platform/navigation/navigation';
import { textOf } from '@/util/texts';
import { Payer, SinpeMovil, SinpeNotice, SinpeSale } from './methods/sinpe-movil';
import { SinpeService } from './sinpe-service';

/** What a SINPE Móvil screen knows and tells. Each screen provides its own, so the credentials end with it. */
@Injectable()
export class SinpeCheckout {
  private readonly injector = inject(Injector);
  private readonly ledger = inject(Ledger);
  private readonly navigation = inject(Navigation);
  private readonly screen = inject(DestroyRef);
  private readonly sinpe = inject(SinpeService);
  private readonly viewUtils = inject(ViewUtils);

  private sinpeInfo?: SinpeResponse;
  readonly sinpePhoneNumber = signal('');
  /** What is still to be transferred. */
  readonly totalToPay = signal<number | null>(null);
  /** The money is in and only the save is missing. */
  readonly isPaid = signal(false);

  /** At the start and after each attempt: what has been received stays with the purchase. */
  async review(id: string | number, total: number): Promise<void> {
    const entry = await this.ledger.read(id).catch(() => null);
    this.isPaid.set(!!entry?.authorization);
    const sent = (entry?.charges ?? []).filter(
      (charge) => charge.method === 'sinpe' && charge.state !== 'waived' && !isOld(charge),
    );
    // Without an answer, a transfer is paired or still waits: nobody has to send it again.
    const paired = sent.filter(({ state }) => state !== 'waiting');
    // What waits can pay the rest only together with more from the same payer.
    const waiting = sent.filter(({ state }) => state === 'waiting').map(({ amount }) => amount);
    this.totalToPay.set(Math.max(0, total - sumOf(paired) - Math.max(0, ...waiting)));
  }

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
    if (modal) await this.navigation.openModal('PaymentSinpeModalPage', { data: modal });
  }

  private async loadSettings(): Promise<SinpeResponse> {
    const info = await firstValueFrom(this.sinpe.getSinpeInfo());
    if (!info.username || !info.password) throw new Error('The shop has no SINPE Móvil settings');
    return (this.sinpeInfo = info);
  }

  private alert(failure: SinpeFailure): Promise<void> {
    return this.viewUtils.showAlert(`${textOf(SINPE_FAILURES[failure])}(${failure})`);
  }
}
