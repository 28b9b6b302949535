/*
 * Takes the composed gift card to payment, with the payment option held in the shared
 * `GiftCardPayment`. On entry it looks for the customer's usual option unless one is set already,
 * and the selection page can replace it through a callback. The buy button waits for that lookup,
 * then either pays by card here or opens the SINPE page with the same gift card.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom } from 'rxjs';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { PaymentOption } from '@/modules/payments/components/payment-option/payment-option';
import { PaymentProgress } from '@/modules/payments/components/payment-progress/payment-progress';
import { paysGiftCard } from '@/modules/payments/model/payment-options';
import { SinpeStatus } from '@/modules/payments/providers/sinpe-status';
import { isDefault } from '@/modules/profile/model/is-default';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { ComposedGiftCard } from '@/modules/rewards/model/gift-card';
import { GiftCardPayment } from '@/modules/rewards/providers/gift-card-payment';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';

const { session } = AppConfig;

/** Pays a gift card with a saved card, or leads on to SINPE Móvil. */
@Component({
  selector: 'page-gift-card-checkout',
  imports: [Header, Icon, IonContent, PaymentOption, PaymentProgress],
  template: `
    <app-header />
    <h1 class="title-bar">COMPRAR TARJETA DE REGALO</h1>
    <ion-content>
      <div class="screen-body">
        <div class="list">
          @if (payment.option(); as option) {
            <app-payment-option [option]="option" />
            @if (isDefault(option)) {
              <p class="default">Predeterminada</p>
            }
          }
          <button class="list-row" type="button" (click)="chooseOption()">
            <span>{{ payment.option() ? 'Utilizar otro medio de pago' : 'Escoger un medio de pago' }}</span>
            <app-icon name="forward" />
          </button>
        </div>
        <button class="button" type="button" (click)="checkout()">Comprar ahora</button>
      </div>
    </ion-content>
    <app-payment-progress />
  `,
  styleUrl: './gift-card-checkout.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftCardCheckoutPage {
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly sinpeStatus = inject(SinpeStatus);
  private readonly viewUtils = inject(ViewUtils);
  private readonly screen = useScreen();
  private readonly presses = new PressGuard();

  readonly selectedGifCard = input.required<ComposedGiftCard>();

  protected readonly payment = inject(GiftCardPayment);
  protected readonly isDefault = isDefault;

  /**
   * The lookup of the usual option that is under way, or a settled promise if none was needed.
   * `checkout` awaits it, so a quick press does not pay before the option is known.
   */
  private loading = Promise.resolve();

  ionViewWillEnter(): void {
    // Ionic calls this at each entry, also on the way back from the selection page. An option that
    // is already set must stay, so the lookup is skipped then.
    if (!this.payment.option()) this.loading = this.loadUsualOption();
  }

  protected chooseOption(): Promise<void> {
    return this.presses.run(() =>
      this.navigation.push('PaymentOptionSelectionPage', {
        filtering: 'credit-card',
        // Writes straight into the shared state, which the template and `checkout` both read.
        chosen: (option) => this.payment.option.set(option),
      }),
    );
  }

  protected checkout(): Promise<void> {
    return this.presses.run(async () => {
      await this.loading;
      // Read only after the wait above, because the lookup may have just filled in the option.
      if (wayToPay(this.payment.option()) === 'sinpe') await this.goToSinpe();
      else await this.payment.payByCard(this.selectedGifCard());
    });
  }

  private async loadUsualOption(): Promise<void> {
    // A failed lookup counts as an empty list. The customer can still choose an option by hand,
    // and `loading` does not reject inside `checkout`.
    const options = await this.viewUtils
      .whileLoading(() => firstValueFrom(this.sessionManager.getDataSet(session.PAYMENT_OPTION)))
      .catch(() => []);
    const usual = options.find((option) => isDefault(option) && paysGiftCard(option));
    // An option chosen while the lookup ran wins over the usual one. Nothing is written once the
    // screen is no longer shown, since the state is shared with other gift card pages.
    if (this.screen.isShown()) this.payment.option.update((chosen) => chosen ?? usual ?? null);
  }

  private async goToSinpe(): Promise<void> {
    // The status is asked for first, which takes time, so the page checks that it is still shown
    // before it opens the next one.
    if ((await this.sinpeStatus.isActive()) && this.screen.isShown())
      await this.navigation.push('GiftcardSinpePage', { selectedGifCard: this.selectedGifCard() });
  }
}
