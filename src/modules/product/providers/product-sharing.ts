import { inject, Injectable } from '@angular/core';
import { logoFacebook, logoWhatsapp, mail } from 'ionicons/icons';
import { catchError, firstValueFrom, map, of } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { ParamService } from '@/modules/core/providers/param-service';
import { MenuEntry, ViewUtils } from '@/modules/core/providers/view-utils';
import { imageAddresses } from '@/modules/product/model/gallery';
import { emailBody, facebookText, ShareContent, whatsAppText } from '@/modules/product/model/share-texts';
import { ifPossible } from '@/platform/plugin';
import { Share } from '@/platform/share';
import { KeyedPressGuard, PressGuard } from '@/util/press-guard';
import { RequestError } from '@/util/request-error';
import { textOf } from '@/util/texts';

const SUBJECT = 'Producto de Quobi que te puede interesar.';

export interface SharedProduct extends Omit<ShareContent, 'link'> {
  productCode: string;
  /** Reads the addresses of the pictures that a mail takes along: the shop may not have named them yet. */
  pictures: () => Promise<readonly string[]>;
}

/** Sends a product to someone by WhatsApp, Facebook or e-mail. */
@Injectable({ providedIn: 'root' })
export class ProductSharing {
  private readonly apps = inject(Share);
  private readonly params = inject(ParamService);
  private readonly products = inject(ProductService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly presses = new PressGuard();
  /** Until its app has opened, a channel ignores further presses for the same product. */
  private readonly openings = new KeyedPressGuard();

  /** For the product of a tile, whose pictures are read first; when that fails it goes without them. */
  async share({ productCode, description, price }: Product): Promise<void> {
    const request = this.products.getProductMedia(productCode).pipe(
      map(imageAddresses),
      catchError(() => of([])),
    );
    const pictures = await this.viewUtils.whileLoading(() => firstValueFrom(request), '');
    await this.performShare({
      productCode,
      description,
      price: String(Math.round(price)),
      pictures: async () => pictures,
    });
  }

  /** Lets the customer choose the channel. */
  performShare(product: SharedProduct): Promise<void> {
    const by = (channel: string, icon: string, share: () => Promise<void>): MenuEntry => ({
      text: `Compartir por ${channel}`,
      icon,
      run: () => this.openings.run(`${channel} ${product.productCode}`, share),
    });
    return this.presses.run(() =>
      this.viewUtils.showMenu([
        by('WhatsApp', logoWhatsapp, () => this.whatsAppShare(product)),
        by('Facebook', logoFacebook, () => this.facebookShare(product)),
        by('Email', mail, () => this.emailShare(product)),
      ]),
    );
  }

  private async whatsAppShare(product: SharedProduct): Promise<void> {
    const content = await this.prepare(product).catch(() => this.viewUtils.tell('messages.shareErr'));
    if (!content) return;
    await this.apps
      .viaWhatsApp(whatsAppText(content), content.link)
      .catch(() => this.viewUtils.tell('messages.appNotAvailable'));
  }

  private async facebookShare(product: SharedProduct): Promise<void> {
    const content = await this.prepare(product).catch((failure: unknown) => {
      const cause = failure instanceof RequestError ? failure.message : '';
      void this.viewUtils.presentToast(textOf('messages.shareErr') + cause);
    });
    if (!content) return;
    const hint = textOf('messages.pasteIntoPost');
    await ifPossible(() => this.apps.viaFacebook(facebookText(content), content.link, hint));
  }

  private async emailShare(product: SharedProduct): Promise<void> {
    const content = await this.prepare(product).catch(() => this.viewUtils.tell('messages.shareErr'));
    if (!content) return;
    await this.apps
      .viaEmail({ subject: SUBJECT, html: emailBody(content), pictures: await product.pictures() })
      .catch(() => this.viewUtils.tell('messages.appNotAvailable'));
  }

  private async prepare({ productCode, description, price }: SharedProduct): Promise<ShareContent> {
    this.viewUtils.tell('messages.appOpening');
    const base = await firstValueFrom(this.params.getShareUrl());
    return { description, price, link: base + productCode };
  }
}
