import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { activePromotions } from '@/modules/unopened/model/rewards-configuration';
import { ifPossible } from '@/platform/plugin';
import { ImageCachingService } from './image-caching-service';

export type RewardBanner = Pick<
  CarruselImage,
  'imageId' | 'image' | 'showProductCode' | 'showCategoryId' | 'showFamilyId' | 'showSubFamilyId'
>;

/** Keeps the banners of the active promotions as files on the phone. */
@Injectable({ providedIn: 'root' })
export class RewardBanners {
  private readonly images = inject(ImageCachingService);
  private readonly sessionManager = inject(SessionManagerService);

  /** Each time a banner is ready, `callback` gets all that are. One that cannot be downloaded is left out. */
  async loadRewardConfiguration(
    cacheId: string,
    forceDownload: boolean,
    callback?: (banners: RewardBanner[]) => void,
  ): Promise<void> {
    const current = () => this.sessionManager.get(AppConfig.session.REWARDS_CONFIGURATION);
    const configuration = current();
    if (!configuration) return;
    const ready: RewardBanner[] = [];
    await Promise.all(
      activePromotions(configuration).map(async (promotion) => {
        const imageId = `${promotion}Banner` as const;
        const url = configuration[imageId];
        const image =
          url && (await ifPossible(() => this.store(url, `${cacheId}${imageId}.jpg`, forceDownload)));
        if (!image || current() !== configuration) return;
        ready.push({
          imageId,
          image,
          showProductCode: configuration[`${promotion}ShowProductCode`],
          showCategoryId: configuration[`${promotion}ShowCategoryId`],
          showFamilyId: configuration[`${promotion}ShowFamilyId`],
          showSubFamilyId: configuration[`${promotion}ShowSubFamilyId`],
        });
        callback?.([...ready]);
      }),
    );
  }

  /** Resolves to the file's address. An earlier file that cannot be removed is used as it is. */
  private async store(url: string, name: string, replace: boolean): Promise<string | undefined> {
    let exists = await firstValueFrom(this.images.checkIfFileIsDownloaded(name));
    if (exists && replace) exists = !(await this.images.clearFile(name));
    exists ||= await this.images.downloadFile(url, name);
    return exists ? firstValueFrom(this.images.getFilePath(name)) : undefined;
  }
}
