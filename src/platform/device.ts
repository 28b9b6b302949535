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
  private asked?: Promise<DeviceInfo>;

  /** What the phone says about itself. It is asked once. */
  info(): Promise<DeviceInfo> {
    return (this.asked ??= this.ask());
  }

  private async ask(): Promise<DeviceInfo> {
    const { Device: phone } = await import('@capacitor/device');
    const [{ model, platform, osVersion }, { identifier }] = await Promise.all([
      phone.getInfo(),
      phone.getId(),
    ]);
    return { model, platform, version: osVersion, uuid: identifier };
  }
}
