import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  GiftCard,
  GiftCardMapper,
  GiftCardType,
  GiftCardTypeMapper,
} from '@/modules/rewards/model/gift-card';
import { ShopClient } from '@/modules/session/providers/shop-client';

@Injectable({ providedIn: 'root' })
export class GiftCardService {
  private readonly shop = inject(ShopClient);

  /** The amounts on offer. */
  getGiftCardTypes(): Observable<GiftCardType[]> {
    return this.shop.list(RESTConfig.WS_GIFT_CARD_TYPE, GiftCardTypeMapper);
  }

  /** The designs on offer. */
  getGiftCards(): Observable<GiftCard[]> {
    return this.shop.list(RESTConfig.WS_GIFT_CARD, GiftCardMapper);
  }

  getUserGiftCard(): Observable<GiftCard[]> {
    return this.shop.list(RESTConfig.WS_USER_GIFT_CARDS, GiftCardMapper);
  }

  saveGiftCard(paid: GiftCard): Promise<GiftCard> {
    return this.shop.write(RESTConfig.WS_ADD_GIFT_CARD, GiftCardMapper, paid);
  }

  /** Nothing calls it. */
  sendGiftCard(card: GiftCard): Promise<GiftCard> {
    return this.shop.write(RESTConfig.WS_SEND_GIFT_CARD, GiftCardMapper, card);
  }
}
