import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom } from 'rxjs';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { ShopHtml } from '@/components/shop-html/shop-html';
import { settings } from '@/config/settings';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { RefFriendService } from '@/modules/rewards/providers/ref-friend-service';
import { Clipboard } from '@/platform/clipboard';
import { useScreen } from '@/platform/navigation/use-screen';
import { Share, SharedMessage } from '@/platform/share';
import { SystemBrowser } from '@/platform/system-browser';
import { DAY_MS } from '@/util/date-utils';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';

const MINIMUM = '¢25.000';
const TERMS = `${settings.shopWebBase}/#/invite-friend`;

/** The customer's referral code to copy or share, and the coupons that it has earned. */
@Component({
  selector: 'page-ref-friend',
  imports: [Header, Icon, IonContent, ListState, ShopHtml],
  templateUrl: './ref-friend.html',
  styleUrl: './ref-friend.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefFriendPage {
  private readonly browser = inject(SystemBrowser);
  private readonly clipboard = inject(Clipboard);
  private readonly service = inject(RefFriendService);
  private readonly share = inject(Share);
  private readonly viewUtils = inject(ViewUtils);
  private readonly screen = useScreen();
  private readonly presses = new PressGuard();
  private readonly openedAt = Date.now();

  protected readonly referral = rxResource({ stream: () => this.service.getCodigo() });
  private readonly amount = rxResource({ stream: () => this.service.getMonto() });
  /** Requested with the rest, though the link leads to the terms on the web site. */
  protected readonly terms = rxResource({ stream: () => this.service.getTyC() });
  protected readonly coupons = rxResource({ stream: () => this.service.getCupones() });

  protected readonly code = computed(() => {
    const referral = this.referral.hasValue() ? this.referral.value() : undefined;
    return referral?.codigo?.trim() ? { ...referral, codigo: referral.codigo } : undefined;
  });

  protected retry(): void {
    this.referral.reload();
    if (this.amount.error()) this.amount.reload();
    if (this.coupons.error()) this.coupons.reload();
  }

  protected daysLeft(expiry: number): number {
    return Math.ceil((expiry - this.openedAt) / DAY_MS);
  }

  protected showPopup(): void {
    void this.browser.open(TERMS);
  }

  protected copiarAlPortapapeles(code: string): Promise<void> {
    return this.presses.run(async () => {
      const isCopied = await this.clipboard.copy(code);
      await this.viewUtils.showAlert(
        textOf(isCopied ? 'messages.copiedToClipboard' : 'messages.codeNotCopied'),
      );
    });
  }

  protected compartir(code: string): Promise<void> {
    return this.presses.run(async () => {
      try {
        await this.service.updateCupones(code);
        if (this.screen.isShown() && (await this.share.open(this.invitation(code)))) await this.renewCode();
      } catch {
        if (!this.screen.isShown()) return;
        const header = textOf('messages.warning');
        await this.viewUtils.ask({ header, message: textOf('messages.notShared'), accept: 'OK' });
      }
    });
  }

  /** The shop may issue a new code once one has been shared. */
  private async renewCode(): Promise<void> {
    try {
      this.referral.set(
        await this.viewUtils.whileLoading(() => firstValueFrom(this.service.getCodigo()), ''),
      );
    } catch {
      this.viewUtils.tell('messages.noAnswer');
    }
  }

  private invitation(code: string): SharedMessage {
    const amount = this.amount.hasValue() ? this.amount.value() : null;
    const site = settings.shopWebBase;
    return {
      subject: `Obtenga ${amount ? `¢${amount}` : ''} de descuento en Quobi`,
      text: [
        `¡Hola! Yo realizo mis compras en QUOBI y quiero compartirle un cupón de descuento aplicable en su primer pedido de ${MINIMUM} o más.`,
        `Ver términos y condiciones: ${TERMS}`,
        `Código Descuento:  ${code}`,
        `Para aplicar este descuento regístrese en QUOBI ingresando a ${site.replace(/^https?:\/\//, '')} o descargando la app aquí: ${site}/download-app`,
      ].join('\n\n'),
    };
  }
}
