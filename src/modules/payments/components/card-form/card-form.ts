import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { MaskitoOptions } from '@maskito/core';
import { controlState } from '@/components/form/control-state';
import { Field } from '@/components/form/field';
import { Select } from '@/components/form/select';
import { masks, patternOf } from '@/util/masks';
import { StringUtils } from '@/util/string-utils';
import { CardEntry } from './card-entry';

const YEARS_AHEAD = 20;

/** A number whose field was left. */
const HIDDEN = /^X/;
const ANY_TEXT = /^/;

const option = (value: number) => ({ value, label: String(value).padStart(2, '0') });

/** The fields of a bank card. `CardEntry` keeps and checks what is typed. */
@Component({
  selector: 'app-card-form',
  imports: [Field, ReactiveFormsModule, Select],
  templateUrl: './card-form.html',
  styleUrl: './card-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardForm {
  readonly entry = input.required<CardEntry>();

  /** Emits for Enter in one of the fields. */
  readonly submitted = output();

  protected readonly controls = computed(() => this.entry().form.controls);
  protected readonly year = controlState(computed(() => this.controls().year));

  protected readonly isLocked = computed(() => this.year().disabled);
  protected readonly numberMask: MaskitoOptions = {
    mask: ({ value }) => {
      // A lender's saved entry has a name in the place of a number.
      if (this.isLocked() || HIDDEN.test(value)) return ANY_TEXT;
      const isAmex = StringUtils.getCardType(value) === 'Amex' && !this.entry().rules.anyBrand;
      return patternOf(isAmex ? masks.amexNumber : masks.cardNumber);
    },
  };

  protected readonly months = Array.from({ length: 12 }, (_, index) => option(index + 1));
  /** A saved card may have expired in a year that is no longer offered. */
  protected readonly years = computed(() => {
    const { value } = this.year();
    if (this.isLocked() && value) return [option(value)];
    return Array.from({ length: YEARS_AHEAD + 1 }, (_, index) => option(new Date().getFullYear() + index));
  });
}
