import { inject, Injectable } from '@angular/core';
import { logoFacebook, logoWhatsapp, mail } from 'ionicons/icons';
import { catchError, firstValueFrom, map, of } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { ParamService } from '@/modules/core/providers/param-service';
import { MenuEntry, ViewUtils } from '@/modules/core/providers/view-utils';
import { imageAddresses } from '@/modules/product/model/gallery';
import { emailBody, facebookText, ShareContent, whatsAppText } from '@/modules/product/model/share-texts';
import { Navigation } from '@/platform/navigation/navigation';
import { ifPossible } from '@/platform/plugin';
import { Share } from '@/platform/share';
import { KeyedPressGuard, PressGuard } from '@/util/press-guard';
import { RequestError } from '@/util/request-error';
import { textOf } from '@/util/texts';
import { PATIENCE_MS } from '@/util/wait';
import { timeLimit } from '@/util/within';

const SUBJECT = 'Producto de Quobi que te puede interesar.';

export interface SharedProduct extends Omit<ShareContent, 'link'> {
  productCode: string;
  /** Reads the addresses of the pictures that a mail takes along: the shop may not have named them yet. */
  pictures: () => Promise<readonly string[]>;
  /** Whether the customer is still where they shared it: no app opens over another screen. */
  isWanted: () => boolean;
}

/** Sends a product to someone by WhatsApp, Facebook or e-mail. */
@Injectable({ providedIn: 'root' })
export class ProductSharing {
  private readonly apps = inject(Share);
  private readonly navigation = inject(Navigation);
  private readonly params = inject(ParamService);
  private readonly products = inject(ProductService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly presses = new PressGuard();
  /** Until its app has opened, a channel ignores further presses for the same product. */
  private readonly openings = new KeyedPressGuard();

  /** For the product of a tile. */
  async share({ productCode, description, price }: Product): Promise<void> {
    const hasLeft = await this.navigation.watchFront();
    const media = this.products.getProductMedia(productCode).pipe(
      timeLimit(PATIENCE_MS),
      map(imageAddresses),
      catchError(() => of([])),
    );
    await this.performShare({
      productCode,
      description,
      price: String(Math.round(price)),
      pictures: () => firstValueFrom(media),
      isWanted: () => !hasLeft(),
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
    const content = await this.prepare(product);
    if (!content) return;
    await this.apps
      .viaWhatsApp(whatsAppText(content), content.link)
      .catch(() => this.viewUtils.tell('messages.appNotAvailable'));
  }

  private async facebookShare(product: SharedProduct): Promise<void> {
    const causeOf = (failure: unknown) => (failure instanceof RequestError ? failure.message : '');
    const content = await this.prepare(product, causeOf);
    if (!content) return;
    const hint = textOf('messages.pasteIntoPost');
    const text = facebookText(content);
    await ifPossible(() => this.apps.viaFacebook(text, content.link, hint, product.isWanted));
  }

  private async emailShare(product: SharedProduct): Promise<void> {
    // The pictures are requested before the wait for the link, so that both load at the same time.
    const pictures = product.pictures();
    const content = await this.prepare(product);
    if (!content) return;
    await this.apps
      .viaEmail({ subject: SUBJECT, html: emailBody(content), pictures }, product.isWanted)
      .catch(() => this.viewUtils.tell('messages.appNotAvailable'));
  }

  /** Resolves to undefined after a failure, and once the customer has gone on. */
  private async prepare(
    { productCode, description, price, isWanted }: SharedProduct,
    causeOf = (_failure: unknown) => '',
  ): Promise<ShareContent | undefined> {
    this.viewUtils.tell('messages.appOpening');
    try {
      const base = await firstValueFrom(this.params.getShareUrl());
      return isWanted() ? { description, price, link: base + productCode } : undefined;
    } catch (failure) {
      if (isWanted()) void this.viewUtils.presentToast(textOf('messages.shareErr') + causeOf(failure));
      return undefined;
    }
  }
}
