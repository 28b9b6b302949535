/*
 * Draws one order of a list from the ListedOrder it is given, and leaves the reaction to its
 * button to the parent through an output. Its values are computed from that order, so the pictures
 * appear by themselves once the lines have loaded.
 */
import { DatePipe, UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { AppConfig } from '@/config/config';
import { ListedOrder } from '@/modules/orders/model/listed-order';
import { useMoney } from '@/modules/session/providers/use-money';

/** An order in a list, with the pictures of its first products. */
@Component({
  selector: 'order-card',
  imports: [DatePipe, Picture, UpperCasePipe],
  templateUrl: './order-card.html',
  styleUrl: './order-card.scss',
  host: { role: 'article', '[attr.aria-label]': '"Pedido " + order().orderId' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderCard {
  private readonly money = useMoney();

  readonly listed = input.required<ListedOrder>();
  /** The text of its button. */
  readonly action = input.required<string>();
  readonly withDeliveryDate = input(false);

  readonly opened = output();

  protected readonly order = computed(() => this.listed().order);
  protected readonly total = computed(() => this.money(this.order().total));
  protected readonly isDelivered = computed(() => this.order().orderStatus === AppConfig.order.DELIVERED);
  protected readonly thumbnailDetails = computed(() => {
    const lines = this.listed().details();
    // Up to four lines are shown in full; from five on, only the first three are. So 4 lines give
    // 4 pictures and 5 lines give 3. Lines that have not loaded stay undefined, which differs from
    // an order with an empty list.
    return lines && lines.length > 4 ? lines.slice(0, 3) : lines;
  });
}
