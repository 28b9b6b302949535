import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import {
  ConsultRewards,
  ConsultRewardsMapper,
  RewardsConfiguration,
  RewardsConfigurationMapper,
} from '@/modules/unopened/model/rewards-configuration';
import { RewardBanners } from './reward-banners';

const { REWARDS_CONFIGURATION, REWARDS_LOADED } = AppConfig.session;

/** The shop's rewards programme. No screen uses it yet: those of the rewards show samples. */
@Injectable({ providedIn: 'root' })
export class RewardsService {
  private readonly banners = inject(RewardBanners);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly shop = inject(ShopClient);

  /** Keeps the promotions in the session and starts the downloads of their banners. It never rejects. */
  async performRewardsInit(): Promise<void> {
    const isCurrent = this.sessionManager.getSession().watch();
    const configuration = await firstValueFrom(this.getActivationPromotions()).catch(() => null);
    if (!isCurrent()) return;
    this.sessionManager.set(REWARDS_CONFIGURATION, configuration);
    if (!configuration) return this.sessionManager.set(REWARDS_LOADED, false);
    void this.banners.loadRewardConfiguration('promoCarrusel', true, () =>
      this.sessionManager.set(REWARDS_LOADED, true),
    );
  }

  getActivationPromotions(): Observable<RewardsConfiguration> {
    return this.shop.record(RESTConfig.WS_CONSULT_ACTIVATION_PROMOTIONS, RewardsConfigurationMapper);
  }

  getPointsAccumulated(): Observable<ConsultRewards> {
    return this.shop.record(RESTConfig.WS_CONSULT_POINTS_ACCUMULATED, ConsultRewardsMapper);
  }

  /** Only the first coupon. */
  getDiscountCoupons(): Observable<ConsultRewards> {
    return this.shop.record(RESTConfig.WS_CONSULT_DISCOUNT_COUPONS, ConsultRewardsMapper);
  }
}
