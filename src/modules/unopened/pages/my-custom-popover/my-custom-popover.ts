import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FreightPrice } from '@/modules/checkout/components/freight-price/freight-price';
import { Freight } from '@/modules/orders/model/freight';
import { Overlay } from '@/platform/navigation/overlay';

/**
 * A popover of delivery dates. It closes with the one tapped. Instead, `FastCheckoutModalPage` lists the dates itself.
 */
@Component({
  selector: 'page-my-custom-popover',
  imports: [FreightPrice],
  template: `
    <div class="list">
      @for (item of lista(); track item) {
        <button class="list-row" type="button" (click)="overlay.close({ item })">
          <span>{{ item.deliveryDateLabel }}</span>
          <app-freight-price [freight]="item" />
        </button>
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MyCustomPopoverPage {
  readonly lista = input.required<readonly Freight[]>();
  readonly overlay = new Overlay<{ item: Freight }>();
}
