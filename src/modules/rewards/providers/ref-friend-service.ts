import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  ReferralAmountMapper,
  ReferralCode,
  ReferralCodeMapper,
  ReferralCoupon,
  ReferralCouponMapper,
  ReferralTerms,
  ReferralTermsMapper,
  ReferralUpdateMapper,
} from '@/modules/rewards/model/referral';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { StringUtils } from '@/util/string-utils';

/** The customer's referral code, and what it has earned. */
@Injectable({ providedIn: 'root' })
export class RefFriendService {
  private readonly shop = inject(ShopClient);

  getCodigo(): Observable<ReferralCode> {
    return this.shop.record(RESTConfig.WS_CODIGO_RA, ReferralCodeMapper);
  }

  /** The friend's discount, as the shop writes it. */
  getMonto(): Observable<string | null> {
    return this.shop.record(RESTConfig.WS_MONTO_RA, ReferralAmountMapper).pipe(map(({ amount }) => amount));
  }

  getTyC(): Observable<ReferralTerms> {
    return this.shop.record(RESTConfig.WS_TYC, ReferralTermsMapper);
  }

  getCupones(): Observable<ReferralCoupon[]> {
    return this.shop
      .list(RESTConfig.WS_CUPONES_RA, ReferralCouponMapper)
      .pipe(map((coupons) => coupons.filter(({ code }) => StringUtils.isNotEmpty(code))));
  }

  /** Tells the shop that the code is being shared. Rejects unless the shop accepts that. */
  async updateCupones(code: string): Promise<void> {
    const { status } = await this.shop.write(RESTConfig.WS_UPDATE_CUPON_RA, ReferralUpdateMapper, { code });
    if (status !== 0) throw new Error('The shop has refused the referral code');
  }
}
