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
import { Editor } from '@/components/form/editor';
import { Toggle } from '@/components/form/toggle';
import { Header } from '@/components/header/header';
import { AppConfig } from '@/config/config';
import { NO_CARD } from '@/modules/cart/providers/default-payment-options';
import { CardEntry } from '@/modules/payments/components/card-form/card-entry';
import { CardForm } from '@/modules/payments/components/card-form/card-form';
import { PaymentKind } from '@/modules/payments/model/payment-options';
import { Card } from '@/modules/profile/model/card';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { MessageKey, textOf } from '@/util/texts';

const { defaultNO, defaultYES } = AppConfig.app;

/**
 * Takes a card, cash or SINPE Móvil as a way to pay, or shows a saved option. What becomes of the option is its
 * opener's matter: the profile keeps it, a checkout pays with it.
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
  private readonly editor = new Editor();

  /** What can be entered; a card alone unless given. */
  readonly methods = input<readonly PaymentKind[]>();
  readonly selectedCard = input<Card>();
  /** For the profile, where keeping the card is all that is done with it. */
  readonly fromPerfil = input(false);
  /**
   * Gets the option, with the card's whole number. It resolves to the message that tells why it was not taken, or
   * to false when it has opened the next screen: this one then stays below, with what was typed.
   */
  readonly accept = input<(option: Card) => Promise<MessageKey | false | void>>();
  readonly overlay = this.editor.overlay;

  protected readonly labels = { card: 'Tarjeta', cash: 'Efectivo', sinpe: 'Sinpe Movil' };
  protected readonly entry = new CardEntry({
    anyBrand: true,
    shortestName: 5,
    codeLength: 3,
    shortYear: true,
  });
  protected readonly flags = inject(NonNullableFormBuilder).group({ save: false, cash: false, sinpe: false });

  protected readonly offered = computed<readonly PaymentKind[]>(() => {
    const saved = this.selectedCard();
    if (!saved) return this.methods() ?? ['card'];
    const way = wayToPay(saved);
    return [way === 'installment' ? 'card' : way];
  });
  protected readonly selectedMethod = linkedSignal(() => this.offered()[0]);

  ngOnInit(): void {
    const saved = this.selectedCard();
    if (saved) {
      this.entry.lock(saved);
      this.flags.patchValue({ cash: saved.default === defaultYES, sinpe: saved.default === defaultYES });
    }
    if (this.fromPerfil()) this.flags.controls.save.reset({ value: true, disabled: true });
  }

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      const method = this.selectedMethod();
      const option = method === 'card' ? this.readCard() : method && this.readOther(method);
      if (!option) return;
      const accept = this.accept();
      if (!accept) return this.editor.close();
      const problem = await accept(option);
      if (problem) this.editor.tell(problem);
      else if (problem !== false) await this.editor.closeSoon();
    });
  }

  protected cancel(): Promise<void> {
    return this.editor.close();
  }

  private readCard(): Card | undefined {
    const saved = this.selectedCard();
    if (saved) return saved;
    const card = this.entry.verify();
    return card && { ...card, default: defaultNO, saveFlag: this.flags.controls.save.value };
  }

  private readOther(issuer: 'cash' | 'sinpe'): Card {
    const name = textOf(`paymentMethod.${issuer}`);
    return {
      ...this.selectedCard(),
      ...NO_CARD,
      issuer,
      cardName: name,
      cardNumberMask: name,
      description: textOf(`paymentMethod.${issuer}Label`),
      default: this.flags.controls[issuer].value ? defaultYES : defaultNO,
    };
  }
}
