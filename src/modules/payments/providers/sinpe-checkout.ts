import {
  computed,
  DestroyRef,
  inject,
  Injectable,
  Injector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { arrived, Charge, restOf, sumOf } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import {
  SINPE_FAILURES,
  SinpeFailure,
  SinpeModalData,
  SinpeResponse,
  TRANSFER_NOT_FOUND,
} from '@/modules/payments/model/sinpe';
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
  /** What the purchase has in the ledger; null until that is known. */
  readonly charges = signal<readonly Charge[] | null>(null);
  private readonly total = signal(0);
  private readonly arrived = computed(() => arrived(this.charges() ?? [], 'sinpe'));
  /** What is still to be transferred. No screen shows céntimos, so a missing one asks for a colón. */
  readonly totalToPay = computed(() => this.charges() && Math.ceil(restOf(this.total(), this.arrived())));
  /**
   * The amounts received, by payer. The last entry is the payer who has to send the rest, because the waiting
   * transfers of two payers are not added up.
   */
  readonly received = computed(() => {
    const payers = new Set(this.arrived().map(({ receipt }) => receipt['payer']));
    const from = (payer: unknown) => this.arrived().filter(({ receipt }) => receipt['payer'] === payer);
    return [...payers].map((payer) => ({ payer, amount: Math.floor(sumOf(from(payer))) })).reverse();
  });
  /** The money is in and only the save is missing. */
  readonly isPaid = signal(false);

  /**
   * Reads the purchase's charges from the ledger, for the amounts on the screen. Call it at the start and after each
   * attempt.
   */
  async review(id: string | number, total: number): Promise<void> {
    const entry = await this.ledger.read(id).catch(() => null);
    this.isPaid.set(!!entry?.authorization);
    this.total.set(total);
    this.charges.set(entry?.charges ?? []);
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
  async tell({ failure, modal, isShort }: SinpeNotice): Promise<void> {
    if (this.screen.destroyed) return;
    if (failure) await this.alert(failure);
    const data = isShort ? this.shortfall() : modal;
    if (data) await this.navigation.openModal('PaymentSinpeModalPage', { data });
  }

  /**
   * Returns the amounts that the screen shows. They may come from another payer than the one who was just looked up.
   */
  private shortfall(): SinpeModalData {
    const [orderTotal, owedTotal] = [this.total(), this.totalToPay()];
    // The transfers of another payer cover the total. Those of the payer who was just looked up do not.
    if (!owedTotal) return { error: TRANSFER_NOT_FOUND };
    return { orderTotal, paymentsTotal: restOf(orderTotal, [{ amount: owedTotal }]), owedTotal };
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
