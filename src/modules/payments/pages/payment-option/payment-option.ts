import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { ListState } from '@/components/list-state/list-state';
import { NoneYet } from '@/components/list-state/none-yet';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { PaymentOption } from '@/modules/payments/components/payment-option/payment-option';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { SavedEntry } from '@/modules/profile/components/saved-entry/saved-entry';
import { Card, isBankCard } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { Navigation } from '@/platform/navigation/navigation';

/** The default comes first, and only as the default is a lender's entry listed. */
function cardsOf(options: readonly Card[]): Card[] {
  const listed = options.filter((option) => isBankCard(option) || wayToPay(option) === 'installment');
  return [
    ...listed.filter(isDefault).slice(-1),
    ...listed.filter((option) => !isDefault(option) && isBankCard(option)),
  ];
}

/** The customer's saved cards, to look at and to remove. */
@Component({
  selector: 'page-payment-option',
  imports: [IonContent, ListState, NoneYet, PaymentOption, ProfileHeader, SavedEntry],
  templateUrl: './payment-option.html',
  styleUrl: '../../../profile/components/saved-entry/entries.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentOptionPage {
  private readonly navigation = inject(Navigation);
  private readonly paymentOptions = inject(PaymentOptions);
  private readonly viewUtils = inject(ViewUtils);
  private readonly editor = new Editor();

  protected readonly options = rxResource({
    params: () => this.editor.screen.visits() || undefined,
    stream: () => this.paymentOptions.list({ reload: true }),
  });
  protected readonly cardList = computed(() =>
    this.options.hasValue() ? cardsOf(this.options.value()) : null,
  );

  protected async edit(selectedCard?: Card): Promise<void> {
    const accept = selectedCard ? undefined : (card: Card) => this.paymentOptions.add(card);
    await this.navigation.push('EditPaymentOptionPage', { selectedCard, accept, fromPerfil: true });
  }

  protected removePaymentMethod(card: Card, shown: Card[]): Promise<void> {
    return this.editor.presses.run(async () => {
      if (!(await this.viewUtils.showConfirm())) return;
      await this.editor.send(async () => this.options.set(await this.paymentOptions.remove(card, shown)));
    });
  }
}
