import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';

/** A mock-up of a bonus for daily visits: none is counted, and the tags are the same for every customer. Not in use. */
@Component({
  selector: 'page-daily-bonus',
  imports: [Header, IonContent],
  templateUrl: './daily-bonus.html',
  styleUrl: './daily-bonus.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DailyBonusPage {
  protected readonly tags = [true, true, true, true, false, false];
}
