import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { NoneYet } from '@/components/list-state/none-yet';
import { PaymentOption } from '@/modules/payments/components/payment-option/payment-option';
import { paysGiftCard } from '@/modules/payments/model/payment-options';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { SinpeStatus } from '@/modules/payments/providers/sinpe-status';
import { EntryChoice } from '@/modules/profile/components/saved-entry/entry-choice';
import { Card } from '@/modules/profile/model/card';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { Navigation } from '@/platform/navigation/navigation';

/** Chooses the saved option that pays a gift card, and hands it to `chosen`. */
@Component({
  selector: 'page-payment-option-selection',
  imports: [EntryChoice, Header, Icon, IonContent, ListState, NoneYet, PaymentOption],
  templateUrl: './payment-option-selection.html',
  styleUrl: '../../../profile/components/saved-entry/entries.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentOptionSelectionPage {
  private readonly navigation = inject(Navigation);
  private readonly paymentOptions = inject(PaymentOptions);
  private readonly sinpeStatus = inject(SinpeStatus);
  private readonly editor = new Editor();

  /** "credit-card" leaves out what cannot pay a gift card. */
  readonly filtering = input<string>();
  readonly chosen = input<(option: Card) => void>();

  protected readonly options = rxResource({
    params: () => this.editor.screen.visits() || undefined,
    stream: () => this.paymentOptions.list(),
  });
  protected readonly cardList = computed(() =>
    this.options.hasValue()
      ? this.options.value().filter((option) => this.filtering() !== 'credit-card' || paysGiftCard(option))
      : null,
  );
  protected readonly selectedCard = linkedSignal<unknown, Card | null>({
    source: this.cardList,
    computation: () => null,
  });

  protected async add(): Promise<void> {
    await this.navigation.push('EditPaymentOptionPage', {
      accept: (card) => this.paymentOptions.add(card),
      fromPerfil: true,
    });
  }

  protected choose(): Promise<void> {
    return this.editor.presses.run(async () => {
      const option = this.selectedCard();
      if (!option) return this.editor.tell('messages.chooseAnItem');
      if (wayToPay(option) === 'sinpe' && !(await this.sinpeStatus.isActive())) return;
      if (this.editor.screen.isShown()) this.chosen()?.(option);
      await this.editor.close();
    });
  }
}
