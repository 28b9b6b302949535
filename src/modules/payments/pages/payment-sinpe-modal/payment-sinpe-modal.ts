import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Animation } from '@/components/animation/animation';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { helpContacts } from '@/config/help-contacts';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SinpeModalData, TRANSFER_NOT_FOUND } from '@/modules/payments/model/sinpe';
import { useMoney } from '@/modules/session/providers/use-money';
import { Clipboard } from '@/platform/clipboard';
import { Overlay } from '@/platform/navigation/overlay';

/** Tells the payer that their transfers were too little or too much, or could not be found or paired. */
@Component({
  selector: 'page-payment-sinpe-modal',
  imports: [Animation, Header, Icon, NgTemplateOutlet],
  templateUrl: './payment-sinpe-modal.html',
  styleUrl: './payment-sinpe-modal.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentSinpeModalPage {
  private readonly clipboard = inject(Clipboard);
  private readonly viewUtils = inject(ViewUtils);
  protected readonly money = useMoney();

  readonly data = input.required<SinpeModalData>();
  readonly overlay = new Overlay();

  protected readonly help = helpContacts;
  protected readonly notFound = TRANSFER_NOT_FOUND.code;

  protected async copyAmount(amount: number): Promise<void> {
    if (await this.clipboard.copy(String(amount))) this.viewUtils.tell('messages.copiedToClipboard');
  }
}
