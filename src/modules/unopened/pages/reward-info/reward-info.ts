import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

/** A tab of `RewardPage`. */
@Component({
  selector: 'page-reward-info',
  imports: [IonContent],
  templateUrl: './reward-info.html',
  styleUrl: './reward-info.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RewardInfoPage {}
