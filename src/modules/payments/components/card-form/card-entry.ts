import { inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { check, FormChecks } from '@/components/form/form-checks';
import { Card } from '@/modules/profile/model/card';
import { maskedCardNumber } from '@/util/masks';
import { StringUtils } from '@/util/string-utils';
import { MessageKey } from '@/util/texts';

const CARD_LEN = 16;
/** A shorter number is dropped when its field is left; one from here to `CARD_LEN` stays, to be called invalid. */
const SHORTEST_KEPT = 13;
const CREDIX_PREFIX = '44176500';

/** Where the forms of the screens differ. The defaults are those of a card that pays installments. */
export interface CardRules {
  /** Told when a field is empty, instead of the usual text. */
  missing?: MessageKey;
  /** Takes a number of any brand, always in groups of four. */
  anyBrand?: boolean;
  shortestName?: number;
  /** The most digits of the security code. */
  codeLength?: number;
  /** Writes the expiry as "MM-YY" instead of "MM-YYYY". */
  shortYear?: boolean;
}

/**
 * What is typed into an `app-card-form`. It lives as long as the screen that creates it, and only in memory.
 *
 * ```ts
 * protected readonly entry = new CardEntry();    // <app-card-form [entry]="entry" (submitted)="next()" />
 *
 * const card = this.entry.verify(lender.descripcion);
 * if (card) …
 * ```
 */
export class CardEntry {
  private readonly checks = new FormChecks();
  private digits = '';

  readonly form = inject(NonNullableFormBuilder).group({
    /** The number while it is typed; all but its last digits are hidden once the field is left. */
    number: '',
    name: '',
    month: new Date().getMonth() + 1,
    year: new Date().getFullYear(),
    code: '',
  });

  constructor(readonly rules: CardRules = {}) {}

  /** Shows a saved card, which cannot be changed and has no security code. A lender's entry has no expiry either. */
  lock({ cardNumberMask, cardName, expirationDate }: Card): void {
    const [month = 0, year = 0] = (expirationDate ?? '').split('-').map(Number);
    this.form.setValue({
      number: cardNumberMask ?? '',
      name: cardName ?? '',
      month,
      year: year && 2000 + (year % 100),
      code: '',
    });
    this.form.disable();
  }

  /** A hidden number cannot be edited, so it is typed anew. */
  clearNumber(): void {
    const { number } = this.form.controls;
    if (number.value === this.hidden()) number.setValue('');
  }

  /** Where nothing was typed, the former number comes back. */
  hideNumber(): void {
    const { number } = this.form.controls;
    if (number.value && number.value !== this.hidden()) {
      const digits = number.value.replace(/\D/g, '');
      this.digits = digits.length < SHORTEST_KEPT ? '' : digits;
    }
    number.setValue(this.hidden());
  }

  /** The typed card, or nothing once the customer has been told what is wrong. Credix takes only its own cards. */
  verify(lender?: string | null): Card | undefined {
    this.hideNumber();
    const { number, name, month, year, code } = this.form.controls;
    const { missing, shortestName = 0, shortYear } = this.rules;
    const isOfLender = lender?.toLowerCase() !== 'credix' || this.digits.startsWith(CREDIX_PREFIX);
    const isValid = this.checks.pass(
      check.filled([number, name, code], missing),
      check.that(name.value.length >= shortestName, 'messages.nameTooShort', name),
      check.that(this.digits.length === CARD_LEN, 'messages.cardIsNotValid', number),
      check.that(isOfLender, 'messages.credixCardIsNotValid', number),
    );
    if (!isValid) return undefined;
    return {
      cardNumber: this.digits,
      cardNumberMask: number.value,
      cardName: name.value,
      ccvCode: code.value,
      expirationDate: `${String(month.value).padStart(2, '0')}-${String(year.value).slice(shortYear ? -2 : 0)}`,
      description: StringUtils.getCardType(this.digits),
    };
  }

  /** Empty for a brand that the form does not take. */
  private hidden(): string {
    const last = this.digits.slice(-4);
    if (!last) return '';
    // The brand is known before the last digits are there.
    const brand = StringUtils.getCardType(this.digits.padEnd(CARD_LEN, '0'));
    if (this.rules.anyBrand || ['Visa', 'MasterCard'].includes(brand)) return maskedCardNumber(last);
    return brand === 'Amex' ? `XXXX-XXXXXX-X${last}` : '';
  }
}
