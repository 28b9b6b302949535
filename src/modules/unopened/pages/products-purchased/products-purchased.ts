/*
 * Shows four sample products as rows, each a button that opens `ProductRatingPage`. The rows are
 * built from bare ids when the page is created, without a request. The pressed sample is not
 * passed on, so the page that opens cannot tell which one it was.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { TitledCard } from '@/components/titled-card/titled-card';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';

/**
 * A mock-up with sample products, which leads to `ProductRatingPage`. Not in use: `ReviewOrderDetailPage` lists the
 * products to rate.
 */
@Component({
  selector: 'page-products-purchased',
  imports: [Header, Icon, IonContent, TitledCard],
  template: `
    <app-header />
    <h1 class="title-bar">RECOMENDAR</h1>
    <ion-content>
      <app-titled-card heading="¿QUÉ TE HAN PARECIDO?">
        <p>Esta es tu opinión de los productos que haz comprado.</p>
        @for (sample of samples; track sample.id) {
          <button class="list-row" type="button" (click)="navigation.push('ProductRatingPage')">
            <img [src]="'assets/img/products/image' + sample.id + '.png'" alt="" width="64" height="64" />
            <span>{{ sample.name }} <small>Knitwear</small></span>
          </button>
        }
        <div class="list-row"><span>Ver más</span><app-icon name="forward" /></div>
      </app-titled-card>
    </ion-content>
  `,
  styles: `
    p {
      margin-bottom: var(--space-m);
      color: var(--color-text-soft);
    }

    .list-row {
      padding-inline: 0;
      border-top: 1px solid var(--color-line);
    }

    img {
      border-radius: var(--radius-s);
    }
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductsPurchasedPage {
  /**
   * Not private, because the template calls `push` on it directly.
   */
  protected readonly navigation = inject(Navigation);
  /**
   * The id chooses the name and the picture: 1 and 3 are odd and get the first name, 2 and 4 the
   * second, while the picture of id 3 is `image3.png`. A new id therefore needs an image file of
   * that number. The ids must also stay unique, as the template tracks the rows by them.
   */
  protected readonly samples = [1, 2, 3, 4].map((id) => ({
    id,
    name: id % 2 ? 'Sombrilla con gancho de repisa' : 'Suéter tejido de algodón',
  }));

  /**
   * No options are needed, as this page neither handles the back button itself nor reports a name
   * to analytics.
   */
  constructor() {
    useScreen();
  }
}
