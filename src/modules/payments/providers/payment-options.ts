import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { LenderRegistry } from '@/modules/cart/providers/lender-registry';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { tokenizedCard } from '@/modules/payments/model/card-data';
import { InvalidCardError } from '@/modules/payments/model/gateway';
import { Card } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';
import { CardService } from '@/modules/profile/providers/card-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { isUnreachable } from '@/util/request-error';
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
   * it was not taken. The customer's default option stays the same: `RememberedChoices` may change it after the payment.
   */
  async enter(option: Card): Promise<MessageKey | undefined> {
    this.facebook.log('fb_mobile_add_payment_info', { fb_success: '1' });
    const save = async () => {
      await this.cards.modifyCard(option);
      await this.sessionManager.reloadDataSet(OPTIONS, (list) => list);
    };
    return this.viewUtils.whileLoading(save, '').then(
      () => undefined,
      () => 'messages.dataNotSaved' as const,
    );
  }

  /**
   * Keeps a card that the gateway knows. It becomes the default where the customer has none. Resolves to it as the shop
   * has it, also when only the response was lost; to undefined when it was not saved.
   */
  async keep(card: Card): Promise<Card | undefined> {
    const isCurrent = this.sessionManager.getSession().watch();
    const options = await firstValueFrom(this.list({ reload: true })).catch(() => undefined);
    if (!isCurrent()) return undefined;
    const isFirst = !!options && !options.some(isDefault);
    const kept = { ...card, default: isFirst ? defaultYES : defaultNO };
    const added = await this.cards.addCard(kept).catch(() => undefined);
    const saved = await this.sessionManager.reloadDataSet(OPTIONS, () => []);
    // The card is searched for by its token only if the response has no id: an earlier entry of the same card may have
    // the same token.
    return added?.cardId ? added : (saved?.find(({ cardToken }) => cardToken === card.cardToken) ?? added);
  }

  private async performAdd(card: Card): Promise<MessageKey | undefined> {
    try {
      const tokenized = await this.tokenizePaymentOption(card);
      return (await this.keep(tokenized)) ? undefined : 'messages.dataNotSaved';
    } catch (failure) {
      if (failure instanceof InvalidCardError) return 'messages.cardTokenNotGenerated';
      return isUnreachable(failure) ? 'messages.connectionError' : 'messages.serviceError';
    }
  }

  /** Resolves to the options that remain of `shown`, or to the shop's own list where it can be read. */
  async remove(option: Card, shown: Card[]): Promise<Card[]> {
    const without = (list: Card[]) => list.filter(({ cardId }) => cardId !== option.cardId);
    await this.cards.removeCard(option);
    if (option.cardNumberMask) this.lenderRegistry.unregister(option.cardNumberMask);
    return (await this.sessionManager.reloadDataSet(OPTIONS, without)) ?? without(shown);
  }
}
