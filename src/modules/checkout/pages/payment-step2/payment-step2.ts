/*
 * Offers the deliveries available for the order and its address, and stores the chosen freight in
 * the checkout state. The order is saved in the background from the moment the page is created,
 * and "next" waits for that save before it goes on. The freight decides the way: a pickup at a
 * branch leads to the branch screen, any other delivery straight to the payment step.
 */
import { ChangeDetectionStrategy, Component, inject, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { from } from 'rxjs';
import { Choice } from '@/components/form/choice';
import { ListState } from '@/components/list-state/list-state';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { FreightPrice } from '@/modules/checkout/components/freight-price/freight-price';
import { Step } from '@/modules/checkout/components/step/step';
import { StepFrame } from '@/modules/checkout/components/step/step-frame';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { isBranchPickup } from '@/modules/orders/model/delivery';
import { FreightService } from '@/modules/orders/providers/freight-service';
import { Navigation } from '@/platform/navigation/navigation';

/** How the order reaches the chosen address. */
@Component({
  selector: 'page-payment-step2',
  imports: [Choice, FreightPrice, ListState, StepFrame],
  templateUrl: './payment-step2.html',
  styleUrl: '../../components/step/option-texts.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentStep2Page {
  private readonly cart = inject(OpenOrder);
  private readonly freights = inject(FreightService);
  private readonly navigation = inject(Navigation);
  private readonly state = inject(CheckoutState);
  private readonly step = new Step();

  protected readonly isBranchPickup = isBranchPickup;

  /**
   * Asks again on each visit, so an address changed on the step before gets its own freights.
   */
  protected readonly options = rxResource({
    params: () => this.step.screen.visits() || undefined,
    stream: () =>
      this.freights.consultFreight({
        orderId: this.cart.order().orderId,
        addressId: this.state.address()?.directionId,
      }),
  });
  /** Saves the order with its address and without a promotion code, while the customer reads the options. */
  private readonly draft = rxResource({ stream: () => from(this.state.saveDraft()) });
  /**
   * Starts with the freight chosen earlier, takes the customer's new choice, and starts over when
   * the freight in the state gets another id.
   */
  protected readonly selectedId = linkedSignal(() => this.state.freight()?.freightId);

  constructor() {
    // Only the options cover the screen; the save of the draft does not keep the customer from
    // reading them.
    this.step.coverWhile(this.options.isLoading);
  }

  ionViewDidEnter(): void {
    this.step.isOnline();
  }

  protected saveCartAndGoNext(): Promise<void> {
    return this.step.presses.run(async () => {
      if (!this.step.isOnline()) return;
      const options = this.options.hasValue() ? this.options.value() : null;
      // The test for a truthy freightId matters when nothing is chosen: otherwise an option
      // without an id would equal the undefined selectedId.
      const freight = options?.find(({ freightId }) => freightId && freightId === this.selectedId());
      if (!freight) return this.step.tell('messages.cartDeliveryMethod');
      // A save still under way has no value yet. Without this wait it would look like a failed one
      // and be sent twice.
      await this.step.whileLoading(this.draft.isLoading);
      // Repeats a failed save once. After a second failure the customer goes on all the same, because the payment saves
      // the order again.
      if (!this.draft.value()) {
        this.draft.reload();
        await this.step.whileLoading(this.draft.isLoading);
      }
      // The customer may have left during the waits, and a push now would open a step over another
      // screen.
      if (!this.step.screen.isShown()) return;
      // Stored before the push, because the payment step reads the freight to decide which ways to
      // pay it takes.
      this.state.chooseFreight(freight);
      this.step.log('PASO2');
      const next = isBranchPickup(freight) ? 'PaymentStep2SubsidiaryPage' : 'PaymentStep3Page';
      await this.navigation.push(next, { title: 'Paso 3' });
    });
  }
}
