import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Animation } from '@/components/animation/animation';
import { Card } from '@/modules/profile/model/card';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { Overlay } from '@/platform/navigation/overlay';

/** The order has been placed. */
@Component({
  selector: 'page-payment-result',
  imports: [Animation],
  templateUrl: './payment-result.html',
  styleUrl: './payment-result.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentResultPage {
  readonly orderId = input.required<number>();
  readonly paymentOption = input<Pick<Card, 'issuer'>>();
  readonly authorization = input<string>();

  readonly overlay = new Overlay<{ result: 'close' | 'tracking' }>();

  protected readonly wayToPay = wayToPay;
}
