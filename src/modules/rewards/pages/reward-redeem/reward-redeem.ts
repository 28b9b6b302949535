import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

@Component({
  selector: 'page-reward-redeem',
  imports: [IonContent],
  templateUrl: './reward-redeem.html',
  styleUrl: './reward-redeem.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RewardRedeemPage {}
