import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The money is in and only the save is missing: nobody should pay again. */
@Component({
  selector: 'app-payment-received',
  template: `
    Ya recibimos su pago, no lo realice de nuevo. Presione <b>{{ button() }}</b> para finalizar la compra.
  `,
  host: { role: 'status' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentReceived {
  /** The text of the button that repeats the save. */
  readonly button = input.required<string>();
}
