import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';

/** A mock-up of a wheel of fortune, which does not turn. Not in use. */
@Component({
  selector: 'page-reward-redeem',
  imports: [Header, IonContent],
  templateUrl: './reward-redeem.html',
  styleUrl: './reward-redeem.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RewardRedeemPage {}
