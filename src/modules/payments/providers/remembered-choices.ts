import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { Freight } from '@/modules/orders/model/freight';
import { FreightService } from '@/modules/orders/providers/freight-service';
import { tokenizedCard } from '@/modules/payments/model/card-data';
import { GreenPayTokenInfo } from '@/modules/payments/model/gateway';
import { Card } from '@/modules/profile/model/card';
import { CardService } from '@/modules/profile/providers/card-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { clean } from '@/util/clean';
import { Attempt } from './attempt';
import { PaymentOptions } from './payment-options';

/**
 * What a paid order leaves for the next one: the saved card and the usual choices. No failure reaches the payment,
 * and nothing is saved once the customer has signed out.
 */
@Injectable({ providedIn: 'root' })
export class RememberedChoices {
  private readonly cards = inject(CardService);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly freights = inject(FreightService);
  private readonly options = inject(PaymentOptions);
  private readonly sessionManager = inject(SessionManagerService);

  /** The step-by-step checkout only saves a new card that the customer wants kept. */
  async performCardLocalSave(attempt: Attempt): Promise<void> {
    const isCurrent = this.sessionManager.getSession().watch();
    const tokenized = await attempt.tokenized;
    if (!isCurrent()) return;
    if (tokenized) this.facebook.log('fb_mobile_add_payment_info', { fb_success: '1' });
    await this.saveCard(attempt, tokenized);
  }

  /**
   * The one-screen checkout saves that card too, and makes the card and the delivery of the order the customer's
   * defaults. The first failure ends it.
   */
  async performCardLocalSave2(attempt: Attempt, freight?: Freight | null): Promise<void> {
    const isCurrent = this.sessionManager.getSession().watch();
    try {
      const tokenized = await attempt.tokenized;
      if (!isCurrent()) return;
      const { cardId } = (await this.saveCard(attempt, tokenized)) ?? attempt.card;
      if (cardId && !attempt.financing && isCurrent()) {
        await this.cards.changeCardDefault(cardId);
        await this.sessionManager.reloadDataSet(AppConfig.session.PAYMENT_OPTION);
      }
      // No delivery by post becomes the usual one. For a pickup, the branch is chosen anew for each order.
      if (
        isCurrent() &&
        freight?.freightId &&
        freight.deliveryCompany !== 'CCR' &&
        freight.deliverySubsidiary !== 'SUCURSAL'
      ) {
        await this.freights.saveDefaultFreight(freight.freightId);
      }
    } catch (failure) {
      console.warn('Usual choices', clean(failure));
    }
  }

  /** Only with the token of this very attempt. */
  private async saveCard(
    { card, financing }: Attempt,
    tokenized?: GreenPayTokenInfo,
  ): Promise<Card | undefined> {
    if (!card.saveFlag || !tokenized || financing) return undefined;
    return this.options.keep(tokenizedCard(card, tokenized));
  }
}
