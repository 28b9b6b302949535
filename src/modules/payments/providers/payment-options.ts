import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { LenderRegistry } from '@/modules/cart/providers/lender-registry';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { tokenizedCard } from '@/modules/payments/model/card-data';
import { InvalidCardError } from '@/modules/payments/model/gateway';
import { Card } from '@/modules/profile/model/card';
import { CardService } from '@/modules/profile/providers/card-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { isUnreachable } from '@/util/request-error';
import { succeeds } from '@/util/succeeds';
import { MessageKey } from '@/util/texts';
import { GreenPayTokenizerService } from './gateway/green-pay-tokenizer-service';

const { defaultNO, defaultYES } = AppConfig.app;
const OPTIONS = AppConfig.session.PAYMENT_OPTION;

/** Changes the customer's payment options at the shop and keeps the list on the phone in step. */
@Injectable({ providedIn: 'root' })
export class PaymentOptions {
  private readonly cards = inject(CardService);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly lenderRegistry = inject(LenderRegistry);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly tokenizer = inject(GreenPayTokenizerService);
  private readonly viewUtils = inject(ViewUtils);

  list({ reload = false } = {}): Observable<Card[]> {
    return this.sessionManager.getDataSet(OPTIONS, reload);
  }

  /** A typed card has its brand as its description. */
  private async tokenizePaymentOption(card: Card): Promise<Card> {
    const isCurrent = this.sessionManager.getSession().watch();
    const info = await this.tokenizer.tokenize(card);
    if (!isCurrent()) throw new Error('The session has ended');
    return tokenizedCard({ ...card, issuer: card.description }, info);
  }

  /** Saves a typed card. Resolves to the message that tells why not. */
  add(card: Card): Promise<MessageKey | undefined> {
    return this.viewUtils.whileLoading(() => this.performAdd(card), '');
  }

  /**
   * Tells the shop of an option that was entered at the one-screen checkout. Resolves to the message that tells why
   * it was not taken.
   */
  async enter(entered: Card, others: readonly Card[]): Promise<MessageKey | undefined> {
    const option = entered.saveFlag ? { ...entered, default: defaultYES } : entered;
    this.facebook.log('fb_mobile_add_payment_info', { fb_success: '1' });
    return this.viewUtils
      .whileLoading(() => this.performSave(option, others), '')
      .then(
        () => undefined,
        () => 'messages.dataNotSaved' as const,
      );
  }

  private async performAdd(card: Card): Promise<MessageKey | undefined> {
    let tokenized: Card;
    try {
      tokenized = await this.tokenizePaymentOption(card);
    } catch (failure) {
      if (failure instanceof InvalidCardError) return 'messages.cardTokenNotGenerated';
      return isUnreachable(failure) ? 'messages.connectionError' : 'messages.serviceError';
    }
    const isConfirmed = await succeeds(this.cards.addCard(tokenized));
    const options = await this.sessionManager.reloadDataSet(OPTIONS, () => []);
    // When only the response was lost, another press would save the card twice.
    const isSaved = isConfirmed || options?.some(({ cardToken }) => cardToken === tokenized.cardToken);
    return isSaved ? undefined : 'messages.dataNotSaved';
  }

  /** One that is to be kept becomes the default. */
  private async performSave(option: Card, others: readonly Card[]): Promise<void> {
    const isCurrent = this.sessionManager.getSession().watch();
    const former = others.find(
      (other) =>
        option.saveFlag && other.default === defaultYES && other.cardId && other.cardId !== option.cardId,
    );
    if (former) await this.cards.modifyCard({ ...former, default: defaultNO }).catch(() => undefined);
    if (!isCurrent()) throw new Error('The session has ended');
    await this.cards.modifyCard(option);
    await this.sessionManager.reloadDataSet(OPTIONS, (list) => list);
  }

  /** Resolves to the options that remain of `shown`, or to the shop's own list where it can be read. */
  async remove(option: Card, shown: Card[]): Promise<Card[]> {
    const without = (list: Card[]) => list.filter(({ cardId }) => cardId !== option.cardId);
    await this.cards.removeCard(option);
    if (option.cardNumberMask) this.lenderRegistry.unregister(option.cardNumberMask);
    return (await this.sessionManager.reloadDataSet(OPTIONS, without)) ?? without(shown);
  }
}
