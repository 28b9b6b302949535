import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { CheckoutVariant } from '@/modules/payments/model/checkout-variant';
import { PaymentFlow } from '@/modules/payments/providers/payment-flow';
import { BackButton } from '@/platform/navigation/back-button';
import { restoreFocus } from '@/platform/navigation/screen-focus';
import { textOf } from '@/util/texts';

/**
 * Blocks the rest of the screen and the back button while a payment runs, and shows how the payment proceeds. Place
 * this component directly in the screen's element, because it makes its siblings `inert`.
 */
@Component({
  selector: 'app-payment-progress',
  imports: [IonSpinner],
  template: `
    @if (isPaying()) {
      <div role="status">
        <ion-spinner name="crescent" aria-hidden="true" />
        @if (texts().at(index() % texts().length); as text) {
          <p>
            @if (text.warning) {
              ⚠️ <b>ALERTA:</b>
            }
            {{ text.message }}
          </p>
        }
      </div>
    }
  `,
  styleUrl: './payment-progress.scss',
  host: { '[hidden]': '!isRunning()', '[class.paying]': 'isPaying()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentProgress {
  private readonly flow = inject(PaymentFlow);
  protected readonly isRunning = computed(() => this.flow.progress() !== 'idle');

  /** The checkout whose texts take turns; without one, a single text stays. */
  readonly variant = input<CheckoutVariant>();

  protected readonly isPaying = computed(() => this.flow.progress() === 'paying');
  protected readonly texts = computed<CheckoutVariant['progress']['texts']>(
    () => this.variant()?.progress.texts ?? [{ message: textOf('messages.pleaseWait') }],
  );
  protected readonly index = signal(0);

  constructor() {
    const backButton = inject(BackButton);
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      if (this.isRunning()) onCleanup(backButton.handle(() => undefined));
    });
    effect((onCleanup) => {
      if (!this.isRunning()) return;
      const covered = [...(host.parentElement?.children ?? [])].filter((part) => part !== host);
      for (const part of covered) part.setAttribute('inert', '');
      restoreFocus();
      onCleanup(() => {
        for (const part of covered) part.removeAttribute('inert');
        // While the rest was inert, `restoreFocus` made the screen's element focusable and gave it the focus. If the
        // `tabindex` stayed, VoiceOver would move the focus to that element at every text in it.
        host.parentElement?.removeAttribute('tabindex');
        restoreFocus();
      });
    });
    effect((onCleanup) => {
      const period = this.variant()?.progress.periodMs;
      if (!this.isPaying() || !period) return;
      this.index.set(0);
      const rotation = setInterval(() => this.index.update((index) => index + 1), period);
      onCleanup(() => clearInterval(rotation));
    });
  }
}
