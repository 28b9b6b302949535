/*
 * Shows a menu of three rows and opens the screen that belongs to the tapped one. The template
 * draws a button for each element of `entries`, and a tap hands its `screen` to `open`, which
 * pushes that name on the navigation. Choices in the quick-access bar take another way and go
 * straight to `ViewUtils`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Navigation } from '@/platform/navigation/navigation';

/** Leads to the refund policies, to a new refund and to those under way. */
@Component({
  selector: 'page-refund',
  imports: [Header, Icon, IonContent, QuickAccess],
  template: `
    <app-header />
    <h1 class="title-bar">Devoluciones</h1>
    <ion-content>
      <div class="screen-body">
        <div class="list">
          @for (entry of entries; track entry.screen) {
            <button class="list-row" type="button" (click)="open(entry.screen)">
              <app-icon [name]="entry.icon" />
              <span>{{ entry.label }}</span>
              <app-icon name="forward" />
            </button>
          }
        </div>
      </div>
    </ion-content>
    <app-quick-access (chosen)="viewUtils.handleNavigation($event)" />
  `,
  styles: 'span { font-size: var(--text-s); font-weight: 600; }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefundPage {
  private readonly navigation = inject(Navigation);
  protected readonly viewUtils = inject(ViewUtils);

  /**
   * `as const` keeps each `screen` as a literal type, which `open` requires: as a plain string it
   * would not fit the parameter. The name also serves as the key of the loop, so it must be
   * unique.
   */
  protected readonly entries = [
    { icon: 'list', label: 'POLÍTICAS DE DEVOLUCIONES', screen: 'RefundPoliciesPage' },
    { icon: 'sync', label: 'DEVOLUCIÓN DE UN PRODUCTO', screen: 'RefundWizardPage' },
    { icon: 'search', label: 'SEGUIMIENTO DE DEVOLUCIONES', screen: 'RefundListPage' },
  ] as const;

  protected open(screen: 'RefundPoliciesPage' | 'RefundWizardPage' | 'RefundListPage'): void {
    // `void` drops the result, as nothing here depends on when the screen has opened.
    void this.navigation.push(screen);
  }
}
