/*
 * Shows the ways to pay and puts the chosen one, with its lender if it has one, in the checkout
 * state. Going on waits for the list, finds the selected option, and then checks its lender or the
 * state of SINPE Móvil before anything is stored. A financed order continues with the installment
 * step and any other with the confirmation. A new card is typed on a separate screen, which leads
 * to the confirmation too.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  input,
  linkedSignal,
} from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map, throwError } from 'rxjs';
import { Animation } from '@/components/animation/animation';
import { Choice } from '@/components/form/choice';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Step } from '@/modules/checkout/components/step/step';
import { StepFrame } from '@/modules/checkout/components/step/step-frame';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { ListedWays } from '@/modules/checkout/providers/listed-ways';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { allowsCashPayment } from '@/modules/orders/model/delivery';
import { PaymentOption } from '@/modules/payments/components/payment-option/payment-option';
import { SINPE_INACTIVE } from '@/modules/payments/model/payment-messages';
import { kindsToEnter } from '@/modules/payments/model/payment-options';
import { SinpeService } from '@/modules/payments/providers/sinpe-service';
import { Card } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { Navigation } from '@/platform/navigation/navigation';
import { NetUtils } from '@/util/net-utils';
import { textOf } from '@/util/texts';
import { until } from '@/util/until';

/**
 * Takes the place of a card id when the customer wants to type a new card, so it must differ from
 * the id of every saved option.
 */
const NEW_CARD = -99;

/** How the order is paid: with a saved option, or with a card that is typed on the next screen. */
@Component({
  selector: 'page-payment-step3',
  imports: [Animation, Choice, Icon, ListState, PaymentOption, StepFrame],
  templateUrl: './payment-step3.html',
  styleUrl: './payment-step3.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentStep3Page {
  private readonly injector = inject(Injector);
  private readonly navigation = inject(Navigation);
  protected readonly plans = inject(InstallmentPlans);
  private readonly sinpe = inject(SinpeService);
  private readonly state = inject(CheckoutState);
  private readonly viewUtils = inject(ViewUtils);
  private readonly step = new Step();

  readonly title = input.required<string>();

  protected readonly NEW_CARD = NEW_CARD;
  protected readonly wayToPay = wayToPay;
  protected readonly listed = new ListedWays({
    checkout: 'steps',
    visit: this.step.screen.visits,
    isOpen: this.step.screen.isShown,
  });

  /** Undefined until the customer chooses; null after a typed card, which is not listed. */
  protected readonly chosenId = linkedSignal({
    source: this.state.card,
    // Runs again when the card in the state changes. A card with the id 7 gives 7, a typed card
    // without an id gives null, and no card gives undefined.
    computation: (card) => (card ? (card.cardId ?? null) : undefined),
  });
  /**
   * Only undefined falls back to the default option. With null nothing in the list is selected, so
   * a typed card is not silently replaced by the default.
   */
  protected readonly selectedCardId = computed(() =>
    this.chosenId() === undefined ? this.listed.cards().find(isDefault)?.cardId : this.chosenId(),
  );

  private readonly isSinpeActive = rxResource({
    params: () => this.step.screen.visits() || undefined,
    // Being offline counts as an error and not as an inactive service, because acceptsSinpe
    // answers the two differently.
    stream: () =>
      NetUtils.isOffline()
        ? throwError(() => new Error('There is no network'))
        : this.sinpe.verifySinpeServiceStatus().pipe(map((status) => status.estado === 'A')),
  });

  constructor() {
    this.step.coverWhile(
      computed(() => !this.listed.isComplete()),
      textOf('messages.loadingPaymentMethods'),
    );
  }

  ionViewWillEnter(): void {
    void this.state.review();
    this.plans.findLenders();
    this.plans.clearCuotaMonthProductsInstallment();
  }

  ionViewDidEnter(): void {
    this.step.isOnline();
  }

  protected addNewPaymentMethod(): Promise<boolean> {
    return this.navigation.push('EditPaymentOptionPage', {
      methods: kindsToEnter(this.listed.cards(), this.state.freight()),
      // Runs when the entry screen hands over the typed option, which is stored without a lender
      // before the confirmation opens.
      accept: async (option) => {
        this.state.chooseCard(option);
        await this.navigation.push('PaymentConfirmPage');
        return false;
      },
    });
  }

  protected saveCartAndGoNext(): Promise<void> {
    return this.step.presses.run(async () => {
      if (!this.step.isOnline()) return;
      // Until the list is complete the default option may be missing, and a quick press would be
      // told to choose a card.
      await until(this.listed.isComplete, this.injector);
      // Asked again after each wait, because the customer may have left the screen meanwhile.
      if (!this.step.screen.isShown()) return;
      // Has to come before selectedOption(), which would find no saved option with this id and ask
      // the customer to choose a card.
      if (this.selectedCardId() === NEW_CARD) return void (await this.addNewPaymentMethod());

      const option = this.selectedOption();
      const lender = option && (await this.plans.lenderFor(option));
      if (!this.step.screen.isShown()) return;
      // An installment option that no lender finances is treated like no choice at all.
      if (!option || (wayToPay(option) === 'installment' && !lender))
        return this.step.tell('messages.cartChooseCard');
      // acceptsSinpe() tells the customer the reason itself, so a refusal just ends here with the
      // state unchanged.
      if (wayToPay(option) === 'sinpe' && !(await this.acceptsSinpe())) return;

      this.state.chooseCard(option, lender);
      if (lender) this.step.logInstallments('saveCartAndGoNext-step3');
      else this.step.log('PASO3');
      await this.navigation.push(lender ? 'PaymentStep4InstallmentCardPage' : 'PaymentConfirmPage');
    });
  }

  /** Without a list, the option of an earlier visit stands. */
  private selectedOption(): Card | undefined {
    const { saved, cards } = this.listed;
    // hasValue() guards value(), which throws after a failed load. In that case, or with an empty
    // list, the card in the state is the only candidate.
    const options = saved.hasValue() && saved.value().length > 0 ? cards() : [this.state.card()];
    // A typed card has no cardId and is never matched, not even when selectedCardId is undefined
    // as well.
    const option = options.find((one) => one?.cardId && one.cardId === this.selectedCardId()) ?? undefined;
    // The freight can rule out cash even if that is the saved default, so the option is dropped
    // here.
    return wayToPay(option) === 'cash' && !allowsCashPayment(this.state.freight()) ? undefined : option;
  }

  private async acceptsSinpe(): Promise<boolean> {
    // Transfers already received may cover the order. Nothing more has to be sent then, so the
    // state of the service does not matter.
    if (!this.state.needsTransfer()) return true;
    await this.step.whileLoading(this.isSinpeActive.isLoading);
    if (!this.step.screen.isShown()) return false;
    if (this.isSinpeActive.hasValue() && this.isSinpeActive.value()) return true;
    if (this.isSinpeActive.error()) {
      this.step.tell('messages.sinpeErrorGettingInfo');
      // Asks again after a failure, so that the next press finds a new answer and not the old
      // error.
      this.isSinpeActive.reload();
    } else await this.viewUtils.showAlert(SINPE_INACTIVE);
    return false;
  }
}
