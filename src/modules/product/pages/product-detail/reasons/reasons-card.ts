import { ChangeDetectionStrategy, Component, inject, input, model } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { TitledCard } from '@/components/titled-card/titled-card';
import { DetArtBanner } from '@/modules/catalogue/model/det-art-banner';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { InformationGroup } from '@/modules/product/model/attributes';
import { Navigation } from '@/platform/navigation/navigation';
import { textOf } from '@/util/texts';
import { ProductHistory } from '../record/product-history';
import { ProductRecord } from '../record/product-record';

/** What the picture of each kind of tile shows, and the attribute that holds its information. */
const kinds = new Map([
  ['envio', { topic: 'envío', id: 161 }],
  ['pago', { topic: 'pago', id: 162 }],
  ['garantia', { topic: 'garantía', id: 163 }],
  ['satisfaccion', { topic: 'satisfacción', id: 164 }],
]);

const satisfaction: InformationGroup = {
  attributeId: 164,
  attribute: 'Satisfacción Garantizada',
  details: [
    {
      characteristicDescription:
        '<ul><li>Nuestro interés es que usted esté satisfecho con su compra, si al llegar el producto el mismo ' +
        'no cumple con sus expectativas puede devolver el artículo según nuestras políticas de devolución y/o ' +
        'reembolso.</li></ul>',
    },
  ],
};

/** Why to buy here; each tile opens the details of delivery, payment, warranty or return. */
@Component({
  selector: 'product-reasons-card',
  imports: [Icon, Picture, TitledCard],
  template: `
    @if (record().reasons.value(); as tiles) {
      @if (tiles.length) {
        <app-titled-card heading="¿PORQUE COMPRAR EN QUOBI?" [(folded)]="folded">
          <div>
            @for (tile of tiles; track $index) {
              <button type="button" [attr.aria-label]="label(tile)" (click)="open(tile)">
                <img class="banner" alt="" [appPicture]="tile.Imagen" />
                <span>Más información <app-icon name="forward" /></span>
              </button>
            }
          </div>
        </app-titled-card>
      }
    }
  `,
  styleUrl: './reasons-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReasonsCard {
  private readonly history = inject(ProductHistory);
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);

  readonly record = input.required<ProductRecord>();
  readonly folded = model(false);

  /** Only the pictures tell the tiles apart. */
  protected label({ Descripcion }: DetArtBanner): string {
    const topic = kinds.get(Descripcion ?? '')?.topic;
    return topic ? `Más información: ${topic}` : 'Más información';
  }

  protected async open({ Descripcion }: DetArtBanner): Promise<void> {
    const id = kinds.get(Descripcion ?? '')?.id;
    if (!id) return;
    const record = this.record();
    const { information } = record;
    if (!information.value()) await this.viewUtils.whileLoading(() => information.load(), '');
    if (!this.history.isInFront(record)) return;
    const groups = [...(information.value() ?? []), satisfaction];
    const bannerData = groups.find(({ attributeId }) => attributeId === id);
    if (bannerData || information.value()) {
      await this.navigation.openModal('ProductDetailBannerModalPage', { bannerData });
    } else {
      await this.viewUtils.presentToast(textOf('messages.noAnswer'));
    }
  }
}
