import { DatePipe, UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { AppConfig } from '@/config/config';
import { ListedOrder } from '@/modules/orders/model/listed-order';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { formatAmount } from '@/util/amount';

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
  private readonly symbol = inject(SessionManagerService).getCurrencySymbol();

  readonly listed = input.required<ListedOrder>();
  /** The text of its button. */
  readonly action = input.required<string>();
  readonly withDeliveryDate = input(false);

  readonly opened = output();

  protected readonly order = computed(() => this.listed().order);
  protected readonly total = computed(() => formatAmount(this.order().total, this.symbol));
  protected readonly isDelivered = computed(() => this.order().orderStatus === AppConfig.order.DELIVERED);
  protected readonly thumbnailDetails = computed(() => {
    const lines = this.listed().details();
    return lines && lines.length > 4 ? lines.slice(0, 3) : lines;
  });
}
