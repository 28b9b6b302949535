import { Notice } from '@/modules/payments/model/notice';
import { Group, Outcome, Send } from '@/modules/payments/model/payment';
import { GatewayCard } from './gateway-card';
import { NewCard } from './new-card';
import { SavedCard } from './saved-card';

/** Banco Nacional's installments go through the card gateway: 3-D Secure once, then the token that it has left. */
export class BancoNacional extends GatewayCard {
  private readonly typed = new NewCard(this.attempt);
  private readonly byToken = new SavedCard(this.attempt);

  readonly name = 'banco nacional';

  charge(group: Group, send: Send): Promise<Outcome<Notice>> {
    if (this.attempt.tokenized) return this.byToken.charge(group, send);
    this.attempt.log('bnStarted');
    return this.typed.charge(group, send);
  }
}
