/*
 * Lets the customer choose a country from one select and stores it in the profile. The record and
 * the list of countries are loaded separately: the editor's callback puts the record's country
 * into the control, while the options follow the resource. Saving goes back through the same
 * editor and sends the country alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Select } from '@/components/form/select';
import { AppConfig } from '@/config/config';
import { ProfileEditor } from '@/modules/profile/components/profile-editor/profile-editor';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { GeoZoneService } from '@/modules/profile/providers/geo-zone-service';
import { ProfileService } from '@/modules/profile/providers/profile-service';

const { defaultCountry } = AppConfig.app;

/** The country of the account. */
@Component({
  selector: 'page-edit-region',
  imports: [IonContent, ProfileHeader, Select],
  template: `
    <profile-header heading="MI REGIÓN" action="Guardar" (pressed)="save()" />
    <ion-content>
      <div class="form">
        <h2 class="group-title">Información</h2>
        <app-select label="Pais/Región" autocomplete="country" [control]="country" [options]="options()" />
      </div>
    </ion-content>
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditRegionPage {
  private readonly profile = inject(ProfileService);
  private readonly zones = inject(GeoZoneService);
  private readonly editor = new ProfileEditor(({ country }) => {
    // A dirty control keeps its value, so a record that arrives late does not undo a choice.
    // `reset` leaves the control pristine, and the next record can fill it again. A missing or
    // blank country, such as '  ', becomes `defaultCountry`.
    if (this.country.pristine) this.country.reset(country?.trim() || defaultCountry);
  });
  private readonly countries = rxResource({ stream: () => this.zones.loadCountries() });

  protected readonly country = new FormControl('', { nonNullable: true });
  /**
   * Empty until the countries are there, and after a failed load: `value()` throws for a resource
   * in error, so `hasValue()` has to come first.
   */
  protected readonly options = computed(() =>
    (this.countries.hasValue() ? this.countries.value() : []).map(({ countryCode, countryName }) => ({
      value: countryCode,
      label: countryName,
    })),
  );

  ionViewWillEnter(): Promise<void> {
    return this.editor.read();
  }

  protected save(): Promise<void> {
    return this.editor.save(() => this.profile.save({ country: this.country.value }));
  }
}
