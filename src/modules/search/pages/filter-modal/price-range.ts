/*
 * Lets the customer narrow the prices between the bounds of a section. The slider runs over a
 * scale of whole steps that may reach a little beyond those bounds, and `priceAt` brings a
 * position back within them, both for the pin and for the stored choice. A movement is written
 * into the section object itself, which is also what the request is later built from.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonRange } from '@ionic/angular/ion-range';
import type { RangeValue } from '@ionic/core';
import { Icon } from '@/components/icon/icon';
import { PriceSection } from '@/modules/search/model/filter-sections';
import { formatAmount } from '@/util/amount';

const STEP = 1000;

/** The slider with two knobs. It writes their prices into its section. */
@Component({
  selector: 'search-price-range',
  imports: [Icon, IonRange],
  template: `
    <p>
      <span>MIN: {{ amount(section().selectedLower) }}</span>
      <span>MAX: {{ amount(section().selectedUpper) }}</span>
    </p>
    <ion-range
      [attr.aria-label]="section().label"
      [dualKnobs]="true"
      [pin]="true"
      [pinFormatter]="pin"
      [step]="step"
      [min]="min()"
      [max]="max()"
      [value]="knobs()"
      [disabled]="section().lower === section().upper"
      (ionInput)="onPriceRangeChange($event.detail.value)"
    >
      <app-icon slot="start" name="cash" />
      <app-icon slot="end" name="cash" />
    </ion-range>
  `,
  styles: `
    :host {
      display: block;
      padding: 0 var(--space-l) var(--space-s);
    }

    p {
      display: flex;
      justify-content: space-between;
      font-size: var(--text-s);
      font-weight: 600;
    }

    ion-range {
      --knob-size: 28px;
    }

    /* Ionic's round pin is too small for an amount. */
    ion-range::part(pin) {
      position: relative;
      left: 50%;
      width: max-content;
      height: 24px;
      aspect-ratio: auto;
      translate: -50%;
      padding: 2px var(--space-xs);
      border-radius: var(--radius-s);
      background: var(--color-navy);
    }

    ion-range::part(pin)::before {
      display: none;
    }

    app-icon {
      color: var(--color-text-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceRange {
  readonly section = input.required<PriceSection>();

  protected readonly step = STEP;
  protected readonly amount = formatAmount;
  /**
   * An arrow function, because the slider calls it without this component as `this`.
   */
  protected readonly pin = (position: number) => formatAmount(this.priceAt(position));

  /**
   * A lowest price of 1250.5 starts the scale at 1250. With 9400 as the highest, the stops are
   * 1250, 2250 and so on up to 10250.
   */
  protected readonly min = computed(() => Math.floor(this.section().lower));
  /** A whole number of steps: otherwise the slider would round a knob that nobody has moved off its end. */
  protected readonly max = computed(
    () => this.min() + STEP * Math.max(1, Math.ceil((this.section().upper - this.min()) / STEP)),
  );
  /** Where the knobs start; from then on the slider keeps them. */
  protected readonly knobs = computed(() => {
    // An unmoved upper knob goes to the end of the scale, as 9400 is no stop; a moved one returns
    // to its stored price.
    const { upper, selectedLower, selectedUpper } = this.section();
    return { lower: Math.floor(selectedLower), upper: selectedUpper === upper ? this.max() : selectedUpper };
  });

  protected onPriceRangeChange(knobs: RangeValue): void {
    // A single number belongs to a slider with one knob; the check narrows the type to the pair.
    if (typeof knobs === 'number') return;
    // Writing in place notifies no signal, so `knobs` is not computed anew during a drag. The
    // event itself has the view checked, which updates the two amounts.
    this.section().selectedLower = this.priceAt(knobs.lower);
    this.section().selectedUpper = this.priceAt(knobs.upper);
  }

  private priceAt(position: number): number {
    // With bounds of 1250.5 and 9400, position 1250 gives 1250.5, 2250 stays, and 10250 gives
    // 9400. Knobs at the ends thus equal the bounds exactly, which `buildFiltersFromFacets` takes
    // as any price.
    const { lower, upper } = this.section();
    return Math.min(Math.max(position, lower), upper);
  }
}
