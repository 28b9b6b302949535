import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { ShopHtml } from '@/components/shop-html/shop-html';

/** Shows a formatted text of the shop: the terms, a refund policy, the answer to a question. */
@Component({
  selector: 'page-information',
  imports: [Header, IonContent, ShopHtml],
  template: `
    <app-header />
    @if (title()) {
      <h1 class="title-bar">{{ title() }}</h1>
    }
    <ion-content>
      <div class="screen-body" tabindex="0"><app-shop-html styles="drop" [html]="information()" /></div>
    </ion-content>
  `,
  styles: 'ion-content { --background: var(--color-surface); }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InformationPage {
  /** HTML. */
  readonly information = input<string | null>();
  readonly title = input<string | null>();
}
