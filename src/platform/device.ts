import { Injectable } from '@angular/core';

export interface DeviceInfo {
  model: string;
  /** "ios", "android" or "web". */
  platform: string;
  /** The version of the operating system. */
  version: string;
  uuid: string;
}

@Injectable({ providedIn: 'root' })
export class Device {
  async info(): Promise<DeviceInfo> {
    const { Device: phone } = await import('@capacitor/device');
    const [{ model, platform, osVersion }, { identifier }] = await Promise.all([
      phone.getInfo(),
      phone.getId(),
    ]);
    return { model, platform, version: osVersion, uuid: identifier };
  }
}
