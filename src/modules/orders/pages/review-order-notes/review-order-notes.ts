import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { Field } from '@/components/form/field';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { ListedLine } from '@/modules/orders/model/listed-order';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';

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
  private readonly editor = new Editor();

  readonly item = input.required<ListedLine>();

  protected readonly starsQuantity = signal(0);
  protected readonly review = new FormControl('', { nonNullable: true });

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      if (await this.editor.send(() => this.send())) await this.editor.closeSoon();
    });
  }

  private send(): Promise<unknown> {
    return this.products.addProductRecommendation({
      article: this.item().productCode,
      date: Date.now(),
      stars: this.starsQuantity() || null,
      detail: this.review.value,
    });
  }
}
