import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Header } from '@/components/header/header';
import { Tab, TabPager } from '@/components/tab-pager/tab-pager';

/**
 * Sample points and coupons, and how they would be earned. Not in use: `RefFriendPage` shows the coupons that a
 * customer has.
 */
@Component({
  selector: 'page-reward',
  imports: [Header, TabPager],
  template: `
    <app-header heading="Recompensas" />
    <app-tab-pager [tabs]="tabs" />
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RewardPage {
  protected readonly tabs: readonly Tab[] = [
    { title: 'MIS PUNTOS', screen: 'RewardDashboardPage' },
    { title: 'Información', screen: 'RewardInfoPage' },
  ];
}
