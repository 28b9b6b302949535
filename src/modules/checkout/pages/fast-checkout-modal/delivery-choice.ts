/*
 * Keeps a date select and a branch picker in step with the freight held in the shared checkout
 * state. That freight is matched against the other dates on offer, and the match decides both the
 * options of the select and the value an effect writes into its form control. The same freight
 * decides whether a pickup entry exists.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { Choice } from '@/components/form/choice';
import { Select, SelectOption } from '@/components/form/select';
import { TextPipe } from '@/components/text/text';
import { BranchPicker } from '@/modules/checkout/components/branch-picker/branch-picker';
import { FreightPrice } from '@/modules/checkout/components/freight-price/freight-price';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { isBranchPickup } from '@/modules/orders/model/delivery';
import { Freight } from '@/modules/orders/model/freight';
import { formatAmount } from '@/util/amount';
import { FastDelivery } from './fast-delivery';

/**
 * An amount of 0 gives the date label followed by "(GRATIS)"; a positive one shows the formatted
 * price instead.
 */
const dateOption = (freight: Freight): SelectOption<Freight | null> => {
  const { deliveryDateLabel, amount, currencySymbol } = freight;
  return {
    value: freight,
    label: `${deliveryDateLabel} ${amount > 0 ? formatAmount(amount, currencySymbol) : '(GRATIS)'}`,
  };
};

/** The delivery options of the one-screen checkout, with the postal branch of a pickup. */
@Component({
  selector: 'delivery-choice',
  imports: [BranchPicker, Choice, FreightPrice, Select, TextPipe],
  templateUrl: './delivery-choice.html',
  styleUrl: './choice.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeliveryChoice {
  protected readonly delivery = inject(FastDelivery);
  protected readonly state = inject(CheckoutState);

  protected readonly date = new FormControl<Freight | null>(null);
  /**
   * Matched by identity: an equal freight in a newly built object would not count as chosen.
   */
  private readonly chosenDate = computed(() =>
    this.delivery.otherDates().find((one) => one === this.state.freight()),
  );

  /**
   * An empty list also gives 'Envío Correos CR', since only 'S' on the first freight asks for a
   * date.
   */
  protected readonly textholder = computed(() =>
    this.delivery.list().at(0)?.quobiAvailable === 'S' ? 'Seleccionar Fecha' : 'Envío Correos CR',
  );
  /**
   * The null entry exists only while none of these dates is chosen, so two dates give three
   * options before a choice and two after.
   */
  protected readonly dates = computed(() => [
    ...(this.chosenDate() ? [] : [{ value: null, label: this.textholder() }]),
    ...this.delivery.otherDates().map(dateOption),
  ]);
  /** A list of one at most, so that each pickup option starts with an empty picker of its own. */
  protected readonly pickup = computed(() => [this.state.freight()].filter(isBranchPickup));

  constructor() {
    // Null selects the placeholder entry, so choosing a freight outside these dates resets the
    // select.
    effect(() => this.date.setValue(this.chosenDate() ?? null));
  }
}
