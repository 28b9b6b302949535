import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom } from 'rxjs';
import { Editor } from '@/components/form/editor';
import { Field } from '@/components/form/field';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { ProductRecommendation } from '@/modules/catalogue/model/product-recommendation';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { ListedLine } from '@/modules/orders/model/listed-order';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { SessionService } from '@/modules/session/providers/session-service';
import { DAY_MS } from '@/util/date-utils';
import { StringUtils } from '@/util/string-utils';

type Review = Pick<ProductRecommendation, 'date' | 'stars' | 'detail' | 'name'>;

/** The customer's stars and words for a product that they have received. Either may be left out. */
@Component({
  selector: 'page-review-order-notes',
  imports: [Field, Icon, IonContent, Picture, ProfileHeader],
  templateUrl: './review-order-notes.html',
  styleUrl: './review-order-notes.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewOrderNotesPage {
  private readonly products = inject(ProductService);
  private readonly session = inject(SessionService);
  private readonly editor = new Editor();

  readonly item = input.required<ListedLine>();

  protected readonly starsQuantity = signal(0);
  protected readonly review = new FormControl('', { nonNullable: true });

  private hasSent = false;

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      if (await this.editor.send(() => this.send())) await this.editor.closeSoon();
    });
  }

  private async send(): Promise<void> {
    const article = this.item().productCode;
    const review = { date: Date.now(), stars: this.starsQuantity() || null, detail: this.review.value };
    // The shop may have it although its save has failed, when only the response was lost.
    if (this.hasSent) {
      const stored = await firstValueFrom(this.products.getProductRecommendations({ article }));
      const name = this.session.getPrincipal()?.name ?? null;
      if (stored.some((one) => isSame(one, { ...review, name }))) return;
    }
    this.hasSent = true;
    await this.products.addProductRecommendation({ article, ...review });
  }
}

/**
 * Whether a stored review is the one that this screen has sent. The times may differ by up to a day, because the shop
 * may store only the day or use its own clock. Everything else has to match.
 */
const isSame = (one: Review, other: Review): boolean =>
  StringUtils.isSame(one.name, other.name) &&
  (one.stars ?? 0) === (other.stars ?? 0) &&
  (one.detail ?? '').trim() === (other.detail ?? '').trim() &&
  Math.abs((one.date ?? 0) - (other.date ?? 0)) < DAY_MS;
