import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Subscription } from 'rxjs';
import { Unavailable } from '@/components/unavailable/unavailable';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Network, NetworkChange } from '@/platform/network';
import { Events } from '@/util/events';
import { textOf } from '@/util/texts';

/** The shop is out of reach. The way back is a press or the return of the network. */
@Component({
  selector: 'page-offline',
  imports: [IonContent, IonSpinner, Unavailable],
  templateUrl: './offline.html',
  styleUrl: './offline.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfflinePage {
  readonly cause = input<string | undefined>('C03');

  private readonly events = inject(Events);
  private readonly network = inject(Network);
  private readonly viewUtils = inject(ViewUtils);
  private changes?: Subscription;

  protected readonly retrying = signal(false);

  ionViewDidEnter(): void {
    this.changes = this.network.changes.subscribe({
      next: (change) => this.displayNetworkUpdate(change),
      error: (error) => console.error(error),
    });
  }

  ionViewWillLeave(): void {
    this.changes?.unsubscribe();
  }

  protected checkConnection(): void {
    this.retrying.set(true);
    this.restart(1000);
  }

  private displayNetworkUpdate({ kind, connectionType }: NetworkChange): void {
    const message = textOf('messages.networkChanged', { kind, connectionType });
    void this.viewUtils.presentToast(message, 3000);
    if (kind === 'online') this.restart(2000);
  }

  /** Leads to a new start-up screen, unless one has already replaced this screen. */
  private restart(delay: number): void {
    setTimeout(() => {
      if (!this.changes?.closed) this.events.publish(AppConfig.event.CONNECTION_ESTABLISHED);
    }, delay);
  }
}
