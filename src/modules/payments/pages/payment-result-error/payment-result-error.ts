import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Animation } from '@/components/animation/animation';
import { Header } from '@/components/header/header';

/** The payment or the placing has failed; going back leads to the checkout as it was left. */
@Component({
  selector: 'page-payment-result-error',
  imports: [Animation, Header],
  template: `
    <app-header heading="Resultado" />
    <main>
      <app-animation class="wide" src="assets/lottie/payment_failed.json" />
      <h2>Tu compra no se completó satisfactoriamente.</h2>
      @if (message()) {
        <p>{{ message() }}</p>
      }
    </main>
  `,
  styleUrl: '../payment-result/payment-result.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentResultErrorPage {
  readonly message = input<string>();
}
