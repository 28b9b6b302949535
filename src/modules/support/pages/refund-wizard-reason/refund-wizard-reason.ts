import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { Choice } from '@/components/form/choice';
import { check, FormChecks } from '@/components/form/form-checks';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { RefundReason } from '@/modules/support/model/refund';
import { RefundItem } from '@/modules/support/model/refund-item';
import { RefundService } from '@/modules/support/providers/refund-service';
import { Navigation } from '@/platform/navigation/navigation';
import { StringUtils } from '@/util/string-utils';

/** The second step of a refund: why the product goes back. */
@Component({
  selector: 'page-refund-wizard-reason',
  imports: [Choice, Header, IonContent, ListState],
  templateUrl: './refund-wizard-reason.html',
  styles: '.skeleton { height: 52px; border-radius: var(--radius-m); }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefundWizardReasonPage {
  private readonly navigation = inject(Navigation);
  private readonly refunds = inject(RefundService);
  private readonly checks = new FormChecks();

  readonly item = input.required<RefundItem>();

  protected readonly reasons = rxResource({
    stream: () =>
      this.refunds
        .getRefundReasons()
        .pipe(map((reasons) => reasons.filter((reason) => !StringUtils.areEmpty(Object.values(reason))))),
  });
  protected readonly selected = signal<RefundReason | undefined>(undefined);
  /** A customer who comes back after a failed photo can no longer change the reason. */
  protected readonly isCreated = signal(false);

  ionViewWillEnter(): void {
    this.isCreated.set(!!this.item().refundOrderId);
  }

  protected next(): void {
    const reason = this.selected();
    if (!this.checks.pass(check.that(!!reason && reason.reasonId !== '0', 'messages.chooseValidValues')))
      return;
    const item = this.item();
    item.refundReason = reason;
    void this.navigation.push('RefundWizardPicturePage', { item });
  }
}
