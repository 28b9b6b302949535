import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { summaryOf } from '@/modules/profile/model/card';
import { SessionService } from '@/modules/session/providers/session-service';
import { Device } from '@/platform/device';
import { NativeRESTClient } from '@/platform/http/native-rest-client';
import { clean } from '@/util/clean';

/** "CARRITO 812 - LOBBY": how the steps of a purchase are named in the shop's log. */
export const cartStep = (orderId: number | null | undefined, step: string): string =>
  `CARRITO ${orderId} - ${step}`;

/** The record as JSON without secrets, and of a payment option only what tells it from the others. */
export function logText(record: unknown): string {
  return JSON.stringify(clean(record) ?? null, (name, member: unknown) =>
    name === 'card' && member ? summaryOf(member) : member,
  );
}

/** The shop's log, by which failed purchases are traced. Nothing waits for it, and secrets are left out. */
@Injectable({ providedIn: 'root' })
export class PurchaseLog {
  private readonly device = inject(Device);
  private readonly nativeRest = inject(NativeRESTClient);
  private readonly session = inject(SessionService);

  addSimpleLog(step: string, message: string): void {
    this.postLog(step, message).catch((error: unknown) => console.warn('Purchase log', clean(error)));
  }

  addPurchaseLog(step: string, record: unknown): void {
    this.addSimpleLog(step, logText(record));
  }

  private async postLog(step: string, message: string): Promise<void> {
    const { userId, token } = this.session.toModel();
    if (!userId) throw new Error('Nobody is signed in');
    const time = Date.now();
    const { platform, version } = await this.device.info();
    const entry = {
      id_usuario: userId,
      token,
      fecha: time,
      dispositivo: platform === 'ios' ? 'ios' : 'android',
      dispositivoVersion: version,
      appVersion: AppConfig.app.version,
      funcionalidad: clean(step),
      trama: clean(message),
    };
    await firstValueFrom(this.nativeRest.post(RESTConfig.WS_ADD_PURCHASE_LOG, entry));
  }
}
