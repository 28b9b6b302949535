import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { TitledCard } from '@/components/titled-card/titled-card';
import { Unavailable } from '@/components/unavailable/unavailable';
import { VariantGroup, VariantOption } from '@/modules/product/model/variants';

/** The product's other colours, sizes and the like. */
@Component({
  selector: 'product-variants-card',
  imports: [Picture, TitledCard, Unavailable],
  template: `
    <app-titled-card [heading]="group().attribute.toUpperCase()">
      <div [class.pictured]="pictured()">
        @for (option of group().options; track $index) {
          <button
            type="button"
            [attr.aria-pressed]="option.active"
            [unavailable]="group().outdated"
            (click)="chosen.emit(option)"
          >
            @if (pictured()) {
              <img alt="" [appPicture]="option.image" />
            }
            {{ option.label }}
          </button>
        }
      </div>
    </app-titled-card>
  `,
  styleUrl: './variants-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VariantsCard {
  readonly group = input.required<VariantGroup>();
  readonly chosen = output<VariantOption>();

  protected readonly pictured = computed(() => this.group().options.some(({ image }) => image));
}
