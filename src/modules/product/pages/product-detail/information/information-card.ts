import { ChangeDetectionStrategy, Component, computed, inject, input, model } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { TitledCard } from '@/components/titled-card/titled-card';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductRecord } from '../record/product-record';

/** The product's data: its maker's content, or else the shop's attributes. */
@Component({
  selector: 'product-information-card',
  imports: [Icon, TitledCard],
  templateUrl: './information-card.html',
  styleUrl: './information-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InformationCard {
  protected readonly navigation = inject(Navigation);

  readonly record = input.required<ProductRecord>();
  readonly folded = model(false);

  protected readonly content = computed(
    () => this.record().product().external === 'S' && this.record().makerContent.value(),
  );
  protected readonly attributes = computed(() => this.record().attributes.value());
}
