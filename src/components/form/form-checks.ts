import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';
import { AbstractControl, FormControl } from '@angular/forms';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { identificationTypes } from '@/util/identification';
import { digitsOf, isTooLong, withoutSeparators } from '@/util/masks';
import { passwordRule, StringUtils } from '@/util/string-utils';
import { MessageKey, textOf } from '@/util/texts';

/** Why a form cannot be sent. */
export interface Problem {
  /** What the customer reads. */
  message: string;
  /** Outlined in red until they are changed or the form is checked again. */
  fields?: readonly AbstractControl[];
  /** Of the toast, where it is not the usual one. */
  duration?: number;
  /** The toast stays until the customer closes it. */
  closable?: boolean;
}

type Text = FormControl<string>;

/** Each returns its problem, or undefined when there is none. */
export const check = {
  that: (holds: boolean, message: MessageKey, ...fields: AbstractControl[]): Problem | undefined =>
    holds ? undefined : { message: textOf(message), fields },

  /** Blanks alone count as empty. */
  filled(fields: readonly Text[], message: MessageKey = 'messages.enterValidValues'): Problem | undefined {
    const empty = fields.filter((field) => StringUtils.isEmpty(field.value));
    return check.that(!empty.length, message, ...empty);
  },

  /** An empty field passes. */
  email: (field: Text) => check.that(StringUtils.isValidEmail(field.value), 'messages.enterEmail', field),

  password(field: Text, toast?: Pick<Problem, 'duration' | 'closable'>): Problem | undefined {
    if (StringUtils.isValidPassword(field.value)) return undefined;
    const { length, characters } = passwordRule;
    const values = { 'length.text': length.text, 'characters.text': characters.text };
    return { message: textOf('messages.passwordRestrictions', values), fields: [field], ...toast };
  },

  /** The two fields in which a password is changed. */
  newPassword(field: Text, repeated: Text): Problem | undefined {
    return (
      check.filled([field, repeated]) ??
      check.that(field.value === repeated.value, 'messages.passwordDoesNotMatch', repeated) ??
      check.password(field, { closable: true })
    );
  },

  /** Eight digits. A longer number, of another country, passes as it was stored. */
  phone(field: Text): Problem | undefined {
    const digits = digitsOf(field.value);
    const isValid = AppConfig.app.phoneRegEx.test(digits) && (field.pristine || digits.length === 8);
    return check.that(isValid, 'messages.enterValidPhone', field);
  },

  /** An empty number passes, and so does a longer one as it was stored. `types` are those that the form offers. */
  identification(type: Text, number: Text, types = identificationTypes): Problem | undefined {
    const { mask, format } = types.find(({ code }) => code === type.value) ?? {};
    if (!mask || !format || StringUtils.isEmpty(number.value)) return undefined;
    const isValid =
      format.accepts(withoutSeparators(number.value)) && (number.pristine || !isTooLong(number.value, mask));
    return check.that(isValid, format.message, number);
  },
};

/**
 * Forms are checked when they are sent, in a fixed order. The first problem is told in a toast, and its field shown.
 *
 * ```ts
 * private readonly checks = new FormChecks();
 * protected readonly form = inject(NonNullableFormBuilder).group({ name: '', email: '' });
 *
 * protected async save(): Promise<void> {
 *   const { name, email } = this.form.controls;
 *   if (!this.checks.pass(check.filled([name, email]), check.email(email))) return;
 * }
 * ```
 */
export class FormChecks {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly viewUtils = inject(ViewUtils);
  private marked: readonly AbstractControl[] = [];

  pass(...problems: (Problem | undefined)[]): boolean {
    const problem = problems.find(Boolean);
    for (const field of this.marked) field.setErrors(null);
    this.marked = problem?.fields ?? [];
    for (const field of this.marked) {
      field.markAsTouched();
      field.setErrors({ refused: true });
    }
    if (problem) void this.tell(problem);
    if (this.marked.length) afterNextRender(() => this.showFirstMark(), { injector: this.injector });
    return !problem;
  }

  /** Without the focus: a keyboard that opens would cover the message. */
  private showFirstMark(): void {
    this.host.querySelector('.box.invalid')?.scrollIntoView?.({ block: 'nearest' });
  }

  private tell({ message, duration, closable }: Problem): Promise<void> {
    return closable
      ? this.viewUtils.presentClosableToast(message)
      : this.viewUtils.presentToast(message, duration);
  }
}
