import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslateService } from '@ngx-translate/core';
import { Field } from '@/components/form/field';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { OrderLine } from '@/modules/orders/model/listed-order';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { wait } from '@/util/wait';

const CLOSE_AFTER_MS = 500;

/** The customer's stars and words for a product that they have received. Either may be left out. */
@Component({
  selector: 'page-review-order-notes',
  imports: [Field, Header, Icon, IonContent, Picture],
  templateUrl: './review-order-notes.html',
  styleUrl: './review-order-notes.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewOrderNotesPage {
  private readonly navigation = inject(Navigation);
  private readonly products = inject(ProductService);
  private readonly texts = inject(TranslateService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly screen = useScreen();
  /** Holds until the screen has closed. */
  private readonly guard = new PressGuard();

  readonly item = input.required<OrderLine>();

  protected readonly starsQuantity = signal(0);
  protected readonly review = new FormControl('', { nonNullable: true });

  protected save(): Promise<void> {
    return this.guard.run(async () => {
      try {
        await this.viewUtils.whileLoading(() => this.send(), '');
      } catch {
        void this.viewUtils.presentToast(this.texts.instant('messages.dataNotSaved'));
        return;
      }
      await wait(CLOSE_AFTER_MS);
      if (this.screen.isShown()) await this.navigation.pop();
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
