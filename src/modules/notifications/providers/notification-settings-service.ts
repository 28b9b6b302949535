import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  NotificationSettings,
  NotificationSettingsMapper,
  NotificationType,
  NotificationTypeMapper,
} from '@/modules/notifications/model/notification-settings';
import { ShopClient } from '@/modules/session/providers/shop-client';

/** Which kinds of notices the customer wants. */
@Injectable({ providedIn: 'root' })
export class NotificationSettingsService {
  private readonly shop = inject(ShopClient);

  getNotificationsType(): Observable<NotificationType[]> {
    return this.shop
      .list(RESTConfig.WS_CONSULT_CONFIGURATION_TYPE, NotificationTypeMapper)
      .pipe(map((types) => types.filter(({ typeId }) => typeId !== null)));
  }

  /** A customer who has never saved any has blank settings. */
  getNotificationsConfig(): Observable<NotificationSettings> {
    return this.shop
      .find(RESTConfig.WS_CONSULT_CONFIGURATION, NotificationSettingsMapper)
      .pipe(map((settings) => settings ?? NotificationSettingsMapper.convertResponseToModel({})));
  }

  saveNotificationsConfig(settings: NotificationSettings): Promise<void> {
    return this.shop.send(RESTConfig.WS_MODIFY_NOTIFICATION_SETTINGS, NotificationSettingsMapper, settings);
  }
}
