import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { IdentificationField } from '@/components/form/identification-field';
import { Picker } from '@/components/form/picker';
import { Select } from '@/components/form/select';
import { AppConfig } from '@/config/config';
import { fillUntouched, ProfileEditor } from '@/modules/profile/components/profile-editor/profile-editor';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { User } from '@/modules/session/model/user';
import { Navigation } from '@/platform/navigation/navigation';
import { DateUtils } from '@/util/date-utils';
import { usualType } from '@/util/identification';
import { withoutCountryCode } from '@/util/phone-number';
import { birthDateText, birthDayChoice } from './birth-day';

const { defaultGender } = AppConfig.app;

/** The customer's name, identification, birthday, gender and phone. */
@Component({
  selector: 'page-edit-profile',
  imports: [Field, IdentificationField, IonContent, Picker, ProfileHeader, ReactiveFormsModule, Select],
  templateUrl: './edit-profile.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditProfilePage {
  private readonly profile = inject(ProfileService);
  private readonly navigation = inject(Navigation);
  private readonly editor = new ProfileEditor((user) => this.fill(user));
  private readonly checks = new FormChecks();
  private isBirthDateChosen = false;
  private readonly birthDate = signal<User['birthDate']>(null);

  protected readonly birthday = computed(() => birthDateText(this.birthDate()));
  protected readonly genders = [
    { value: 'M', label: 'HOMBRE' },
    { value: 'F', label: 'MUJER' },
    { value: 'O', label: 'NO ESPECIFICADO' },
  ];
  protected readonly form = inject(NonNullableFormBuilder).group({
    name: '',
    firstSurname: '',
    secondSurname: '',
    identificationType: usualType,
    identification: '',
    gender: '',
    phone: '',
  });

  ionViewWillEnter(): Promise<void> {
    return this.editor.read();
  }

  protected async chooseBirthDate(): Promise<void> {
    const chosen = await this.navigation.openModal('DayPickerPage', {
      heading: 'CUMPLEAÑOS',
      ...birthDayChoice(this.birthDate()),
    });
    if (chosen === undefined) return;
    this.birthDate.set(DateUtils.costaRicaMidnight(new Date(chosen)));
    this.isBirthDateChosen = true;
  }

  protected async save(): Promise<void> {
    const { name, firstSurname, identificationType: type, identification, phone } = this.form.controls;
    const isValid = this.checks.pass(
      check.filled([name, firstSurname], 'messages.enterNameAndSurename'),
      check.filled([identification], 'messages.enterIdentification'),
      check.filled([phone], 'messages.enterValidPhone'),
      check.identification(type, identification),
      check.phone(phone),
    );
    if (!isValid) return;
    await this.editor.save(() => {
      // The fields show capitals, also for stored names in small letters. When one part of the name was changed, all
      // three are saved in capitals.
      const names = [name, firstSurname, this.form.controls.secondSurname];
      if (names.some(({ dirty }) => dirty))
        for (const part of names) part.setValue(part.value.toLocaleUpperCase());
      return this.profile.saveWithDefaults({
        ...this.form.getRawValue(),
        ...(this.isBirthDateChosen && { birthDate: this.birthDate() }),
      });
    });
  }

  private fill(user: User): void {
    if (!this.isBirthDateChosen) this.birthDate.set(user.birthDate);
    fillUntouched(this.form, {
      name: user.name ?? '',
      firstSurname: user.firstSurname ?? '',
      secondSurname: user.secondSurname ?? '',
      identificationType: user.identificationType?.trim() || usualType,
      identification: user.identification ?? '',
      gender: user.gender?.trim() || defaultGender,
      phone: withoutCountryCode(user.phone),
    });
  }
}
