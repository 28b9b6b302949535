import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { firstValueFrom } from 'rxjs';
import { Editor } from '@/components/form/editor';
import { Field } from '@/components/form/field';
import { check, FormChecks, Problem } from '@/components/form/form-checks';
import { IdentificationField } from '@/components/form/identification-field';
import { Submit } from '@/components/form/submit';
import { Heard } from '@/components/heard/heard';
import { Icon } from '@/components/icon/icon';
import { Sheet } from '@/components/sheet/sheet';
import { AppConfig } from '@/config/config';
import { hasTypedName, Receiver } from '@/modules/profile/model/invoice-receiver';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { Phone } from '@/platform/phone';
import { Events } from '@/util/events';
import { registeredNumber } from '@/util/identification';
import { StringUtils } from '@/util/string-utils';
import { textOf } from '@/util/texts';

const { app, event } = AppConfig;

/** Whom the electronic invoice names. It saves nothing: the checkout that opened it gets the receiver. */
@Component({
  selector: 'page-edit-profile-fe',
  imports: [Field, Heard, Icon, IdentificationField, ReactiveFormsModule, Sheet, Submit],
  templateUrl: './edit-profile-fe.html',
  styleUrl: '../../components/profile-editor/sheet-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditProfileFEPage implements OnInit {
  private readonly users = inject(UserService);
  private readonly checks = new FormChecks();
  protected readonly editor = new Editor<{ result: User }>();
  protected readonly isIOS = inject(Phone).isIOS;

  readonly user = input.required<User>();
  readonly overlay = this.editor.overlay;

  protected readonly form = inject(NonNullableFormBuilder).group({
    type: '',
    number: '',
    name: '',
    email: '',
  });
  private readonly type = toSignal(this.form.controls.type.valueChanges, { initialValue: '' });
  protected readonly name = toSignal(this.form.controls.name.valueChanges, { initialValue: '' });
  protected readonly isNameEditable = computed(() => hasTypedName(this.type()));

  constructor() {
    const { number, name } = this.form.controls;
    number.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => name.setValue(''));
    inject(Events)
      .on(event.SHOPPING_CART_PURCHASE_TIMER_EXPIRED_ACTION_TIMEOUT)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.overlay.close());
  }

  ngOnInit(): void {
    const { feIdentificationType, feIdentification, feFullName, feEmail } = this.user();
    const type = feIdentificationType?.trim();
    this.form.setValue({
      type: type || app.idTypePerson,
      // A stored number without a type is left out: it could be of any type.
      number: (type && feIdentification) || '',
      // `name` has to come after `number`: each change of the number empties the name.
      name: (type && feFullName) || '',
      email: feEmail ?? '',
    });
  }

  /**
   * Looks up a missing name when the customer leaves the number's field or presses Enter in it. Shows no loading
   * indicator, and does not complain about an empty number.
   */
  protected async searchQuietly(): Promise<void> {
    if (!this.name() && this.editor.screen.isShown() && !this.editor.presses.isBusy() && this.startSearch())
      await this.lookUp();
  }

  protected search(): Promise<void> {
    return this.editor.presses.run(async () => {
      if (this.startSearch(this.missingNumber())) await this.editor.cover(() => this.lookUp());
    });
  }

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      const { type, number, name, email } = this.form.controls;
      const isValid = this.checks.pass(
        this.missingNumber(),
        check.identification(type, number),
        check.filled(this.isNameEditable() ? [name] : [], 'messages.enterFullName'),
        check.filled([email], 'messages.enterEmail'),
        check.email(email),
      );
      if (!isValid) return;
      const receiver = this.isNameEditable() ? this.receiver() : await this.editor.cover(() => this.lookUp());
      const result = { ...this.user(), ...receiver };
      if (receiver) await this.editor.closeSoon(() => this.editor.close({ result }));
    });
  }

  private missingNumber() {
    return check.filled([this.form.controls.number], 'messages.enterIdentification');
  }

  /** Empties a registered name, and returns whether the form holds a number for which one can be looked up. */
  private startSearch(problem?: Problem): boolean {
    const { type, number, name } = this.form.controls;
    if (this.isNameEditable()) return false;
    name.setValue('');
    return (
      this.checks.pass(problem, check.identification(type, number)) && StringUtils.isNotEmpty(number.value)
    );
  }

  /**
   * Resolves to the receiver with the registered name, or with the stored one where the register gives none; to
   * undefined when there is neither, or the form names someone else by now.
   */
  private async lookUp(): Promise<Receiver | undefined> {
    const { type, number, name } = this.form.controls;
    const asked = this.form.getRawValue();
    const answer = await firstValueFrom(this.users.searchPersonNameById(asked.number)).catch(() => undefined);
    if (!this.editor.screen.isShown() || type.value !== asked.type || number.value !== asked.number)
      return undefined;
    const found = answer ?? this.storedName();
    if (!found) {
      const unknown = { message: textOf('messages.idNotFound'), fields: [number] };
      this.checks.pass(answer === undefined ? { message: textOf('messages.noAnswer') } : unknown);
      return undefined;
    }
    name.setValue(found);
    return this.receiver();
  }

  /** The name that the opener already has for the number in the form. */
  private storedName(): string | null | undefined {
    const { type, number } = this.form.getRawValue();
    const { feIdentificationType, feIdentification, feFullName } = this.user();
    const isStored =
      type === feIdentificationType?.trim() &&
      registeredNumber(number) === registeredNumber(feIdentification);
    return isStored ? feFullName : null;
  }

  private receiver(): Receiver {
    const { type, number, name, email } = this.form.getRawValue();
    return { feIdentificationType: type, feIdentification: number, feFullName: name, feEmail: email };
  }
}
