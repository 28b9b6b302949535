import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  OnInit,
} from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslateService } from '@ngx-translate/core';
import { CardEntry } from '@/modules/payments/components/card-form/card-entry';
import { CardForm } from '@/modules/payments/components/card-form/card-form';
import { Editor } from '@/modules/profile/components/editor/editor';
import { Toggle } from '@/components/form/toggle';
import { Header } from '@/components/header/header';
import { AppConfig } from '@/config/config';
import { NO_CARD } from '@/modules/cart/providers/default-payment-options';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { Card } from '@/modules/profile/model/card';
import { FacebookAnalytics } from '@/platform/facebook-analytics';
import { StringUtils } from '@/util/string-utils';

const { defaultNO, defaultYES } = AppConfig.app;

type Method = 'card' | 'cash' | 'sinpe';

/**
 * Takes a card, cash or SINPE Móvil as a way to pay, or shows a saved option. From the profile it saves the card.
 * A checkout gets the option, with the card's whole number: the one-screen checkout as the modal's result,
 * the step-by-step checkout through `chosen`.
 */
@Component({
  selector: 'page-edit-payment-option',
  imports: [CardForm, Header, IonContent, Toggle],
  templateUrl: './edit-payment-option.html',
  styleUrl: './edit-payment-option.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPaymentOptionPage implements OnInit {
  private readonly facebook = inject(FacebookAnalytics);
  private readonly paymentOptions = inject(PaymentOptions);
  private readonly texts = inject(TranslateService);
  private readonly editor = new Editor<Card>();

  /** The options that the opener has; cash and SINPE Móvil are offered only where they are missing. */
  readonly cardList = input.required<readonly Card[]>();
  readonly selectedCard = input<Card>();
  readonly forceCashSectionHiding = input(false);
  /** Leaves out the first button of the header. */
  readonly newCart = input(false);
  readonly newCheckout = input(false);
  readonly fromPerfil = input(false);
  /** Opens the next step; this screen stays below it with what was typed. */
  readonly chosen = input<(option: Card) => unknown>();
  readonly overlay = this.editor.overlay;

  protected readonly labels = { card: 'Tarjeta', cash: 'Efectivo', sinpe: 'Sinpe Movil' };
  protected readonly entry = new CardEntry({
    anyBrand: true,
    shortestName: 5,
    codeLength: 3,
    shortYear: true,
  });
  protected readonly flags = inject(NonNullableFormBuilder).group({ save: false, cash: false, sinpe: false });

  protected readonly methods = computed<Method[]>(() => {
    const saved = this.selectedCard();
    if (saved) return [saved.issuer === 'cash' || saved.issuer === 'sinpe' ? saved.issuer : 'card'];
    const missing = (['cash', 'sinpe'] as const)
      .filter((method) => !this.cardList().some(({ issuer }) => issuer === method))
      .filter((method) => method !== 'cash' || !this.forceCashSectionHiding());
    return ['card', ...missing];
  });
  protected readonly selectedMethod = linkedSignal(() => this.methods()[0]);

  ngOnInit(): void {
    const saved = this.selectedCard();
    if (saved) {
      this.entry.lock(saved);
      this.flags.patchValue({ cash: saved.default === defaultYES, sinpe: saved.default === defaultYES });
    }
    // Keeping the card is all that the profile does with it.
    if (this.fromPerfil()) this.flags.controls.save.reset({ value: true, disabled: true });
  }

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      const method = this.selectedMethod();
      const option = method === 'card' ? this.readCard() : this.readOther(method);
      if (!option) return;
      if (this.newCheckout()) await this.performSave(option);
      else if (!this.fromPerfil()) await this.chosen()?.(option);
      else if (method === 'card' && !this.selectedCard()) await this.addCard(option);
      else await this.editor.close();
    });
  }

  protected cancel(): Promise<void> {
    return this.editor.close();
  }

  private readCard(): Card | undefined {
    const saved = this.selectedCard();
    if (!saved) {
      const card = this.entry.verify();
      return card && { ...card, default: defaultNO, saveFlag: this.flags.controls.save.value };
    }
    if (!StringUtils.areEmpty([saved.cardName, saved.cardNumber, saved.ccvCode])) return saved;
    this.editor.tell('messages.enterValidValues');
    return undefined;
  }

  private readOther(issuer: 'cash' | 'sinpe'): Card {
    const name: string = this.texts.instant(`paymentMethod.${issuer}`);
    return {
      ...this.selectedCard(),
      ...NO_CARD,
      issuer,
      cardName: name,
      cardNumberMask: name,
      description: this.texts.instant(`paymentMethod.${issuer}Label`),
      default: this.flags.controls[issuer].value ? defaultYES : defaultNO,
    };
  }

  private async performSave(entered: Card): Promise<void> {
    const option = entered.saveFlag ? { ...entered, default: defaultYES } : entered;
    this.facebook.log('fb_mobile_add_payment_info', { fb_success: '1' });
    if (await this.editor.send(() => this.paymentOptions.performSave(option, this.cardList())))
      await this.editor.closeSoon(option);
  }

  private async addCard(card: Card): Promise<void> {
    const failure = await this.editor.cover(() => this.paymentOptions.add(card));
    if (failure) this.editor.tell(failure);
    else await this.editor.close();
  }
}
