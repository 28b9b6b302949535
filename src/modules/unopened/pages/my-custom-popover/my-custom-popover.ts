/*
 * Offers freights as buttons in a sheet, each with its date label and price, and gives the choice
 * to the opener as the result of the overlay. The tapped entry itself is passed on, wrapped in an
 * object under `item`.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Sheet } from '@/components/sheet/sheet';
import { FreightPrice } from '@/modules/checkout/components/freight-price/freight-price';
import { Freight } from '@/modules/orders/model/freight';
import { Overlay } from '@/platform/navigation/overlay';

/** Lists delivery dates, and closes with the tapped one. Not in use: `FastCheckoutModalPage` lists them itself. */
@Component({
  selector: 'page-my-custom-popover',
  imports: [FreightPrice, Sheet],
  template: `
    <app-sheet heading="Necesito otra fecha">
      @for (item of lista(); track item) {
        <button class="list-row" type="button" (click)="overlay.close({ item })">
          <span>{{ item.deliveryDateLabel }}</span>
          <app-freight-price [freight]="item" />
        </button>
      }
    </app-sheet>
  `,
  styles: 'app-sheet { --sheet-height: auto; --sheet-padding: 0px; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MyCustomPopoverPage {
  /**
   * Required, so the opener has to supply a list; an empty one leaves the sheet with its heading
   * alone.
   */
  readonly lista = input.required<readonly Freight[]>();
  readonly overlay = new Overlay<{ item: Freight }>();
}
