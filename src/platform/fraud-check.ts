import { Injectable } from '@angular/core';
import { settings } from '@/config/settings';
import { within } from '@/util/within';
import { loadScript } from './script';

const TIME_LIMIT_MS = 15_000;

interface Collector {
  setupCallback(callbacks: Record<string, (params: { sessionId: string }) => void>): void;
  collectData(): void;
}

declare global {
  interface Window {
    /** Set by the card gateway's library. */
    deviceDataCollector?: { init(mode: 'prod'): Promise<Collector> };
  }
}

/** The card gateway's fingerprint of the device that pays. */
@Injectable({ providedIn: 'root' })
export class FraudCheck {
  private library?: Promise<void>;

  /** Resolves to the id under which the gateway knows what was collected. */
  cargarKountSession(): Promise<string> {
    return within(TIME_LIMIT_MS, this.collect());
  }

  private async collect(): Promise<string> {
    await this.load();
    const collector = await window.deviceDataCollector?.init('prod');
    if (!collector) throw new Error('The device-data collector is not there');
    return new Promise((resolve) => {
      collector.setupCallback({
        'collect-begin': () => console.debug('collection has started'),
        'collect-end': ({ sessionId }) => resolve(sessionId),
      });
      collector.collectData();
    });
  }

  private load(): Promise<void> {
    return (this.library ??= loadScript(settings.fraudCheckUrl, settings.fraudCheckIntegrity).catch(
      (error) => {
        this.library = undefined;
        throw error;
      },
    ));
  }
}
