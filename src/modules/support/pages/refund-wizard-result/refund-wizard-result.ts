import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Picture } from '@/components/picture/picture';
import { SessionService } from '@/modules/session/providers/session-service';
import { RefundItem } from '@/modules/support/model/refund-item';
import { Overlay } from '@/platform/navigation/overlay';

/** Confirms a refund that the shop has received. */
@Component({
  selector: 'page-refund-wizard-result',
  imports: [Header, IonContent, Picture],
  templateUrl: './refund-wizard-result.html',
  styleUrl: './refund-wizard-result.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefundWizardResultPage {
  protected readonly email = inject(SessionService).getPrincipal()?.email;

  readonly item = input.required<RefundItem>();
  readonly overlay = new Overlay();
}
