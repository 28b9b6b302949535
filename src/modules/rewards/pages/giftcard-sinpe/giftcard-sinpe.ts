/*
 * Pays the composed gift card by SINPE and keeps track of the money received for it.
 * `SinpeCheckout` is provided here, so each page has its own, while `GiftCardPayment` is shared
 * with the other gift card pages. Entering the page and finishing a payment attempt both review
 * the charges for the card's code, and `cancel` relies on that result to decide whether leaving
 * needs a question.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { PaymentProgress } from '@/modules/payments/components/payment-progress/payment-progress';
import { SinpeForm } from '@/modules/payments/components/sinpe-form/sinpe-form';
import { receivedText } from '@/modules/payments/model/payment-messages';
import { SinpeCheckout } from '@/modules/payments/providers/sinpe-checkout';
import { ComposedGiftCard } from '@/modules/rewards/model/gift-card';
import { GiftCardPayment, giftCardQuestion, idOf } from '@/modules/rewards/providers/gift-card-payment';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';

/** Pays a gift card by SINPE Móvil. */
@Component({
  selector: 'page-giftcard-sinpe',
  imports: [Header, IonContent, PaymentProgress, SinpeForm],
  providers: [SinpeCheckout],
  template: `
    <app-header>
      <button class="text-button" type="button" (click)="cancel()">Cancelar</button>
    </app-header>
    <ion-content>
      <app-sinpe-form #form (completed)="sinpeCheckout(form)" />
    </ion-content>
    <app-payment-progress />
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftcardSinpePage {
  private readonly navigation = inject(Navigation);
  private readonly payment = inject(GiftCardPayment);
  private readonly sinpe = inject(SinpeCheckout);
  private readonly viewUtils = inject(ViewUtils);
  private readonly presses = new PressGuard();

  readonly selectedGifCard = input.required<ComposedGiftCard>();

  constructor() {
    useScreen();
  }

  async ionViewWillEnter(): Promise<void> {
    // Not awaited, so a slow review does not hold up the SINPE details that the next line fetches
    // and tells.
    void this.review();
    await this.sinpe.tell(await this.sinpe.getSinpeInfo());
  }

  protected sinpeCheckout(form: SinpeForm): Promise<void> {
    return this.presses.run(async () => {
      const card = this.selectedGifCard();
      // The customer is asked inside the callback, so `payBySinpe` decides when that happens.
      // Without a confirmed payer the callback returns that empty value and builds no payment
      // method.
      const result = await this.payment.payBySinpe(card, async () => {
        const payer = await form.confirm(giftCardQuestion(card));
        return payer && this.sinpe.method({ giftCardCode: card.cardPublicCode }, payer);
      });
      // Runs whatever the result was, and before a refusal is told, so the charges are up to date
      // when the customer reads the reason.
      await this.review();
      if (result.kind === 'refused') await this.sinpe.tell(result.reason);
    });
  }

  /**
   * The charges are looked up by an id derived from the redemption code and compared with the
   * card's amount, so the card must keep the same code on each visit.
   */
  private review(): Promise<void> {
    const { amount, cardPublicCode } = this.selectedGifCard();
    return this.sinpe.review(idOf(cardPublicCode), amount);
  }

  protected cancel(): Promise<void> {
    return this.presses.run(async () => {
      // Asks only if money has arrived that does not cover the card yet. A card that is fully paid is sent in any case.
      const received = this.sinpe.isPaid() ? '' : receivedText(this.sinpe.charges() ?? []);
      // An empty text skips the question. That is the case with no charges, with charges not
      // loaded yet, and with a card paid in full.
      if (!received || (await this.viewUtils.showConfirm(received + textOf('messages.cancelCart'))))
        await this.navigation.popToRoot();
    });
  }
}
