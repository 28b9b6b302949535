/*
 * Shows the composed gift card for a last look and passes it on unchanged to the checkout page.
 * The card arrives as a required input, and the template and the derived amount both read it from
 * there. Nothing is saved or paid here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Picture } from '@/components/picture/picture';
import { ComposedGiftCard } from '@/modules/rewards/model/gift-card';
import { useMoney } from '@/modules/session/providers/use-money';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';

/** The gift card as its recipient will see it, but for the code. */
@Component({
  selector: 'page-gift-card-confirm',
  imports: [Header, IonContent, Picture],
  template: `
    @let card = selectedGifCard();
    <app-header />
    <h1 class="title-bar">TARJETA DE REGALO</h1>
    <ion-content>
      <div class="screen-body">
        <h2 class="group-title">PARA: {{ card.email.toUpperCase() }}</h2>
        <section class="panel centred">
          <img alt="" [appPicture]="card.image" />
          @if (card.description) {
            <p class="message">{{ card.description }}</p>
            <hr />
          }
          <strong>{{ amount() }}</strong>
          <small>Código de canje: XXXXXX</small>
        </section>
        <button class="button" type="button" (click)="goOn()">Continuar</button>
      </div>
    </ion-content>
  `,
  styleUrl: './gift-card-confirm.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftCardConfirmPage {
  private readonly navigation = inject(Navigation);
  private readonly money = useMoney();

  /**
   * The name of this input has to match the key in the parameters of `push`, both where the
   * composer opens this page and where `goOn` opens the next.
   */
  readonly selectedGifCard = input.required<ComposedGiftCard>();

  /**
   * Formatted again if the input changes. The template shows a fixed mask in place of
   * `cardPublicCode`, so the real code stays off the screen.
   */
  protected readonly amount = computed(() => this.money(this.selectedGifCard().amount));

  constructor() {
    useScreen();
  }

  protected async goOn(): Promise<void> {
    // Hands over the same object, redemption code included, so the card that is paid is the one
    // shown here.
    await this.navigation.push('GiftCardCheckoutPage', { selectedGifCard: this.selectedGifCard() });
  }
}
