/*
 * Renders one fixed product card with a picture, a name and two buttons under the app header. No
 * text or image is bound to data, and the class has no inputs or state. `ProductsPurchasedPage`
 * opens it without parameters, so each of the samples there leads to this same card.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { useScreen } from '@/platform/navigation/use-screen';

/**
 * A mock-up of rating a purchased product: its buttons do nothing. It opens only from `ProductsPurchasedPage`. Not in
 * use: customers rate in `ReviewOrderNotesPage`.
 */
@Component({
  selector: 'page-product-rating',
  imports: [Header, Icon, IonContent],
  template: `
    <app-header />
    <h1 class="title-bar">EVALUAR PRODUCTO</h1>
    <ion-content>
      <div class="screen-body">
        <article class="list">
          <img src="assets/img/products/image1.png" alt="" width="400" height="400" />
          <section>
            <h2>Sombrilla color naranja con gancho de repisa</h2>
            <p lang="en">A short description of the product goes here.</p>
          </section>
          <footer>
            <button class="text-button" type="button"><app-icon name="star" /> Calificar</button>
            <button class="text-button" type="button"><app-icon name="share" /> Compartir</button>
          </footer>
        </article>
      </div>
    </ion-content>
  `,
  styles: `
    img {
      display: block;
      width: 100%;
      height: auto;
    }

    section {
      padding: var(--space-l);
      color: var(--color-text-soft);
    }

    h2 {
      color: var(--color-navy);
      font-weight: 600;
    }

    footer,
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-s);
    }
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductRatingPage {
  /**
   * The result of `useScreen` is dropped because nothing here asks whether the screen is shown or
   * how often it was visited. Angular allows `inject` only while an instance is being built, so a
   * helper of this kind is called here and not in a later hook.
   */
  constructor() {
    useScreen();
  }
}
