import { inject } from '@angular/core';
import { Charge, sumOf } from '@/modules/ledger/model/charge';
import { Notice } from '@/modules/payments/model/notice';
import { Group, Outcome, Send } from '@/modules/payments/model/payment';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { GatewayCard } from './gateway-card';
import { NewCard } from './new-card';
import { SavedCard } from './saved-card';

/** A charge as the gateway has described it; `orderId` is the gateway's own. */
type GatewayCharge = Record<'bin' | 'last4' | 'authorization' | 'orderId', string>;

/** Banco Nacional's installments go through the card gateway: 3-D Secure once, then the token that it has left. */
export class BancoNacional extends GatewayCard {
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly typed = new NewCard(this.attempt);
  private readonly byToken = new SavedCard(this.attempt);

  readonly name = 'banco nacional';

  async charge(group: Group, send: Send, held: readonly Charge[] = []): Promise<Outcome<Notice>> {
    const { attempt } = this;
    if (held.length === 0) attempt.log('bnStarted');
    const outcome = await ((await attempt.tokenized) ? this.byToken : this.typed).charge(group, send);
    if (outcome.kind !== 'accepted') {
      if (held.length > 0) attempt.log('bnPartlyPaid', outcome);
    } else if (sumOf([...held, group]) === attempt.order.total) attempt.log('bnPaid');
    return outcome;
  }

  /** Nothing calls it. The bank's own void: a payment that fails returns its charges through the gateway instead. */
  async cancelOrderBancoNacional(charges: readonly GatewayCharge[]): Promise<void> {
    const orderReference = this.attempt.order.orderId;
    for (const { bin, last4, authorization, orderId: orderGreenpay } of charges) {
      const request = { bin, last4, authorization, orderGreenpay, orderReference, sources: 'quobi' };
      await this.installments.cancelBancoNacionalVoid(request).then(
        ({ body }) => this.attempt.log('bnVoided', body),
        (failure: unknown) => this.attempt.log('bnVoidFailed', failure),
      );
    }
  }
}
