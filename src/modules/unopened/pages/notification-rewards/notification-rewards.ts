/*
 * Requests the points on each visit and shows the latest list that arrived. The resource does the
 * loading, and a linked signal on top of it remembers the list, so the page does not go blank in
 * between. Pulling down reloads the same resource after a short wait.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import type { RefresherCustomEvent } from '@ionic/core/components';
import { arrowDown } from 'ionicons/icons';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Skeleton } from '@/components/skeleton/skeleton';
import { Notification } from '@/modules/notifications/model/notification';
import { NotificationService } from '@/modules/notifications/providers/notification-service';
import { useScreen } from '@/platform/navigation/use-screen';
import { wait } from '@/util/wait';

/** The points that the customer has earned this month. Not in use. */
@Component({
  selector: 'page-notification-rewards',
  imports: [DatePipe, Header, IonContent, IonRefresher, IonRefresherContent, ListState, Picture, Skeleton],
  templateUrl: './notification-rewards.html',
  styleUrl: './notification-rewards.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationRewardsPage {
  private readonly destroyRef = inject(DestroyRef);
  private readonly service = inject(NotificationService);
  private readonly screen = useScreen();

  protected readonly arrowDown = arrowDown;
  /**
   * Undefined params keep a resource idle, so a count of 0 requests nothing. When the count goes
   * from 1 to 2 the params differ, and the points load again.
   */
  protected readonly points = rxResource({
    params: () => this.screen.visits() || undefined,
    stream: () => this.service.getNotificationPoints(),
  });
  /** The last list stays while the next one loads, and when that fails. */
  protected readonly notifications = linkedSignal<Notification[] | undefined, Notification[] | undefined>({
    // Tested first because reading the value of a resource that has failed throws.
    source: () => (this.points.hasValue() ? this.points.value() : undefined),
    // Only undefined falls back to the earlier list. An empty list is a result like any other and
    // replaces it.
    computation: (list, previous) => list ?? previous?.value,
  });

  /**
   * The refresher is released as soon as the reload has begun, so its closing does not mean that
   * the new list is there.
   */
  protected async doRefresh({ detail: refresher }: RefresherCustomEvent): Promise<void> {
    await wait(2000);
    // The customer may have left for good during the two seconds; then neither the resource nor
    // the refresher is touched.
    if (this.destroyRef.destroyed) return;
    this.points.reload();
    refresher.complete();
  }
}
