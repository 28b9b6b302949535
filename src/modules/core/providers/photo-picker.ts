import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { Camera, PhotoOptions, PhotoSource } from '@/platform/camera';
import { ErrorService } from '@/platform/errors/error-service';
import { ViewUtils } from './view-utils';

/** Gets a photo from the customer, who is told when it cannot be had, unless they backed out. */
@Injectable({ providedIn: 'root' })
export class PhotoPicker {
  private readonly camera = inject(Camera);
  private readonly errors = inject(ErrorService);
  private readonly viewUtils = inject(ViewUtils);

  /** Resolves to a data URL. `screen` is named in the error log. */
  async pick(screen: string, source: PhotoSource, options: PhotoOptions): Promise<string | undefined> {
    try {
      return await this.camera.pick(source, options);
    } catch (error) {
      this.errors.handle(screen, AppConfig.err.AVATAR_LOADING_ERROR, error);
      // Each phone and browser has its own error text for a cancelled photo. Customers who have denied access get no
      // toast either. On an iPhone, the camera's plugin tells them how to allow it. On Android, nothing tells them.
      const hasBackedOut = error instanceof Error && /cancel|access/i.test(error.message);
      if (!hasBackedOut) this.viewUtils.tell('messages.noPhoto');
      return undefined;
    }
  }
}
