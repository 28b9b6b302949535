import { computed, effect, inject, Injectable, Injector, signal } from '@angular/core';
import {
  catchError,
  EMPTY,
  filter,
  finalize,
  firstValueFrom,
  map,
  mergeAll,
  Subscription,
  switchMap,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { InstallmentMethod, InstallmentQuotaOption, isOffered } from '@/modules/orders/model/installments';
import { lineAmount } from '@/modules/orders/model/line-amounts';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { lenderOf } from '@/modules/payments/model/payment-options';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { Card } from '@/modules/profile/model/card';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { clean } from '@/util/clean';
import { until } from '@/util/until';
import { PATIENCE_MS, waitAtMost } from '@/util/wait';
import { timeLimit } from '@/util/within';
import { CheckoutState } from './checkout-state';

/** How many requests run at the same time: one for each lender, as the shop mostly has three. */
const AT_ONCE = 3;
/**
 * How long the list of payment options waits for the lenders. A lender that is found later is added at the end of the
 * list, and not in its usual place.
 */
const SETTLE_MS = 2000;

const allowsInstallments = ({ installment }: PurchaseOrderDetail) => installment === AppConfig.app.defaultYES;

const logFailure = (step: string) => (error: unknown) => console.error(step, clean(error));

/** How far the search for lenders is. */
type LookUp =
  /** Not begun in this purchase. */
  | 'due'
  /** Has just begun: the list of payment options waits for the lenders. */
  | 'prompt'
  /** Goes on, but the list no longer waits. */
  | 'slow'
  /** Over, but at least one response is missing. */
  | 'failed'
  /** Over, and all responses have come. */
  | 'ended';

/** Which lenders finance the open order, and in how many months each of its lines is paid. */
@Injectable({ providedIn: 'root' })
export class InstallmentPlans {
  private readonly cartLines = inject(CartLines);
  private readonly cart = inject(OpenOrder);
  private readonly injector = inject(Injector);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly state = inject(CheckoutState);
  private readonly viewUtils = inject(ViewUtils);

  private readonly lookUp = signal<LookUp>('due');
  private readonly isLookingUp = computed(() => ['prompt', 'slow'].includes(this.lookUp()));
  private search = Subscription.EMPTY;

  /** The lines that can be paid in installments. */
  readonly installmentProducts = computed(() =>
    this.state.lines().filter((line) => allowsInstallments(line) && line.quantity),
  );

  /** The lenders that the customer can choose. */
  readonly lenders = computed(() => (this.cartLines.checkCartInstallment() ? this.state.lenders() : []));

  /** Whether more lenders may still be found. */
  readonly awaitsLenders = computed(() => this.isLookingUp() && this.cartLines.checkCartInstallment());
  /** Whether the list of payment options has to wait for the lenders. */
  readonly isSettling = computed(() => this.awaitsLenders() && this.lookUp() === 'prompt');

  constructor() {
    const session = inject(SessionManagerService);
    effect((onCleanup) => {
      if (!session.isCheckoutProcessStarted()) return;
      onCleanup(() => {
        this.search.unsubscribe();
        this.lookUp.set('due');
      });
    });
  }

  /**
   * Finds the lenders that have an active plan for some line of the cart. Each lender is offered as soon as it is found.
   * Call it when the checkout opens, so that most lenders are known when the customer reaches the list of payment
   * options. Further calls only repeat a search that has failed.
   */
  findLenders(): void {
    const last = this.lookUp();
    if (last !== 'due' && last !== 'failed') return;
    let outcome: 'ended' | 'failed' = 'ended';
    // A failed request does not stop the others, but the next call of `findLenders` then repeats the whole search.
    const without = (step: string) => (error: unknown) => {
      outcome = 'failed';
      logFailure(step)(error);
      return EMPTY;
    };
    // The lines that allow installments come first: for a long cart, the search may run out of time.
    const lines = [...this.cart.lines()].sort(
      (one, other) => Number(allowsInstallments(other)) - Number(allowsInstallments(one)),
    );
    const finances = (lender: InstallmentMethod, line: PurchaseOrderDetail) =>
      this.read(lender, line).pipe(
        catchError(without('Error al obtener detalles de pagos a plazos')),
        // Each lender also lists the single payment, with the id 0.
        filter((plans) => plans.some(({ id_det_config }) => id_det_config)),
        map(() => lender),
      );
    // The list has already waited for the first search, so a repeated one starts as 'slow'.
    this.lookUp.set(last === 'due' ? 'prompt' : 'slow');
    const patience = setTimeout(() => this.lookUp.set('slow'), SETTLE_MS);
    this.search = this.installments
      .getInstallmentPayments()
      .pipe(
        catchError(without('Error getInstallmentPayments')),
        map((lenders) => lenders.filter(({ descripcion }) => descripcion)),
        switchMap((lenders) => lines.flatMap((line) => lenders.map((lender) => finances(lender, line)))),
        mergeAll(AT_ONCE),
        timeLimit(AppConfig.app.timeout),
        catchError(without('Error al obtener pagos a plazos')),
        finalize(() => {
          clearTimeout(patience);
          this.lookUp.set(outcome);
        }),
      )
      .subscribe((found) =>
        this.state.lenders.update((known) => [
          ...known.filter(({ id_config }) => id_config !== found.id_config),
          found,
        ]),
      );
  }

  /**
   * Resolves to the lender of an installment option. Waits for it up to ten seconds if the search is still running.
   * Undefined if the lender is not found, and for any other way to pay.
   */
  async lenderFor(option: Card): Promise<InstallmentMethod | undefined> {
    const known = () => lenderOf(option, this.lenders());
    if (wayToPay(option) === 'installment' && !known() && this.isLookingUp()) {
      const ended = () => !!known() || !this.isLookingUp();
      const found = () => waitAtMost(PATIENCE_MS, until(ended, this.injector));
      await this.viewUtils.whileLoading(found, '');
    }
    return known();
  }

  /**
   * Reads the chosen lender's plans for the lines that have none yet. Resolves to whether all lines have them, after ten
   * seconds at the latest. A response that comes later is still used.
   */
  async load(): Promise<boolean> {
    const lender = this.state.lender();
    if (!lender) return false;
    const reading = this.unread().map((line) => this.getInstallmentPaymentDetails(lender, line));
    if (reading.length > 0) await waitAtMost(PATIENCE_MS, Promise.all(reading));
    return this.unread().length === 0;
  }

  /**
   * Resolves to whether all lines have their plans, without which they cannot be charged. Reads missing ones again, and
   * tells the customer if that fails.
   */
  async require(): Promise<boolean> {
    if (this.unread().length === 0 || (await this.viewUtils.whileLoading(() => this.load(), ''))) return true;
    this.viewUtils.tell('messages.serviceError');
    return false;
  }

  /** Undefined until the plans have been read. */
  plansOf({ key }: PurchaseOrderDetail): readonly InstallmentQuotaOption[] | undefined {
    return this.state.plans()[key ?? ''];
  }

  /** In how many months the line is paid; 0 if it is paid at once. */
  monthsOf({ key }: PurchaseOrderDetail): number {
    return (this.state.lender() && this.state.months()[key ?? '']) ?? 0;
  }

  chosenPlan(line: PurchaseOrderDetail): InstallmentQuotaOption | undefined {
    return this.plansOf(line)?.find(({ cuota }) => cuota === this.monthsOf(line));
  }

  /**
   * The amount per month, after the discount that a code may give the line. For the single payment, which has 0 months,
   * it is the whole amount. 0 without a chosen plan.
   */
  calculateMonthlyInstallment(line: PurchaseOrderDetail): number {
    const payments = this.monthsOf(line) || (this.chosenPlan(line) ? 1 : 0);
    return payments > 0 ? Math.max(0, lineAmount(line) - (line.discount ?? 0)) / payments : 0;
  }

  updateInstallmentMonths({ key }: PurchaseOrderDetail, months: number): void {
    this.state.months.update((chosen) => ({ ...chosen, [key ?? '']: months }));
  }

  clearCuotaMonthProductsInstallment(): void {
    this.state.plans.set({});
    this.state.months.set({});
  }

  private unread(): PurchaseOrderDetail[] {
    return this.installmentProducts().filter((line) => !this.plansOf(line));
  }

  /** Reads the lender's plans for the line, and selects one of them. */
  private async getInstallmentPaymentDetails(lender: InstallmentMethod, line: PurchaseOrderDetail) {
    const plans = await firstValueFrom(this.read(lender, line)).catch(
      logFailure('Error getInstallmentPaymentDetails'),
    );
    // The line may have its plans from an earlier request. The customer may have chosen one of them since.
    if (!plans || this.plansOf(line) || lender.id_config !== this.state.lender()?.id_config) return;
    const key = line.key ?? '';
    // If the lender offers the months that are already chosen, they stay. A single payment (0) does not count as chosen:
    // it may be selected only because the former lender had no other plan.
    const kept = plans.find(({ cuota }) => cuota && cuota === this.state.months()[key]);
    this.state.plans.update((all) => ({ ...all, [key]: plans }));
    // The first plan is the single payment, so the second one is the default.
    this.updateInstallmentMonths(line, (kept ?? plans.at(1) ?? plans.at(0))?.cuota ?? 0);
  }

  private read({ id_config }: InstallmentMethod, { productCode }: PurchaseOrderDetail) {
    return this.installments
      .getInstallmentPaymentsDetails({ idConfig: id_config, codarticulo: productCode ?? '' })
      .pipe(map((plans) => plans.filter((plan) => plan.cuota !== null && isOffered(plan))));
  }
}
