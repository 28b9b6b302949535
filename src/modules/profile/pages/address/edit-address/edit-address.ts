import { ChangeDetectionStrategy, Component, inject, input, signal, OnInit } from '@angular/core';
import { FormControl, NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom } from 'rxjs';
import { controlState } from '@/components/form/control-state';
import { Editor } from '@/components/form/editor';
import { Field } from '@/components/form/field';
import { check, FormChecks, Problem } from '@/components/form/form-checks';
import { Picker } from '@/components/form/picker';
import { Toggle } from '@/components/form/toggle';
import { AppConfig } from '@/config/config';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { OTHER_WARD, Zone } from '@/modules/profile/model/geozones';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { AddressBook } from '@/modules/profile/providers/address-book';
import { GeoZoneService } from '@/modules/profile/providers/geo-zone-service';
import { Navigation } from '@/platform/navigation/navigation';
import { withoutCountryCode } from '@/util/phone-number';
import { textOf } from '@/util/texts';

const { defaultCountry, defaultNO, defaultYES } = AppConfig.app;

const levels = [
  { type: 'province', title: 'Provincia', missing: 'messages.chooseProvince' },
  { type: 'canton', title: 'Cantón', missing: 'messages.chooseCanton' },
  { type: 'district', title: 'Distrito', missing: 'messages.chooseDistrict' },
  { type: 'ward', title: 'Barrio', missing: 'messages.chooseWard' },
] as const;

/** Adds a delivery address or changes one. */
@Component({
  selector: 'page-edit-address',
  imports: [Field, IonContent, Picker, ProfileHeader, ReactiveFormsModule, Toggle],
  templateUrl: './edit-address.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditAddressPage implements OnInit {
  private readonly book = inject(AddressBook);
  private readonly geoZones = inject(GeoZoneService);
  private readonly navigation = inject(Navigation);
  private readonly editor = new Editor();
  private readonly checks = new FormChecks();

  /**
   * The addresses that existed before. The shop may have saved a new address although the request failed. An equal
   * address that is not among these is then the new one.
   */
  readonly addressList = input<readonly ShippingAddress[]>();
  /** Without one, a new address is added. */
  readonly selectedAddress = input<ShippingAddress>();

  protected readonly levels = levels;
  /** What has been chosen, from the province down. */
  private readonly zones = new FormControl<Zone[]>([], { nonNullable: true });
  protected readonly zoneState = controlState(signal(this.zones));
  protected readonly asksForWard = signal(false);
  protected readonly form = inject(NonNullableFormBuilder).group({
    otherWard: '',
    direction: '',
    phone: '',
    isDefault: false,
  });

  private zonesShown?: Promise<void>;
  /** The direction may begin with this name: the ward of the stored address, or of the last attempt to save. */
  private wardInFront = '';
  /** The edited address, or a new one as an earlier attempt to save has sent it. */
  private sent?: ShippingAddress;

  ngOnInit(): void {
    const address = this.selectedAddress();
    this.sent = address;
    if (!address) return;
    this.form.patchValue({
      direction: address.direction ?? '',
      phone: withoutCountryCode(address.phone),
      isDefault: address.default === defaultYES,
    });
    this.zonesShown = this.showZones(address);
  }

  protected select({ type, title }: (typeof levels)[number], level: number): Promise<void> {
    return this.editor.presses.run(async () => {
      await this.zonesShown;
      if (!this.checks.pass(this.missingZone(level))) return;
      const above = this.zones.value.slice(0, level);
      const [provinceFilterCode, cantonFilterCode, districtFilterCode] = above.map(
        ({ zoneCode }) => zoneCode,
      );
      const zone = await this.navigation.openModal('AddressFinderPage', {
        title,
        geoZoneType: type,
        provinceFilterCode,
        cantonFilterCode,
        districtFilterCode,
      });
      if (!zone) return;
      this.zones.setValue([...above, zone]);
      if (type === 'ward') this.asksForWard.set(zone.zoneCode === OTHER_WARD.wardCode);
    });
  }

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      await this.zonesShown;
      const { otherWard, direction, phone, isDefault } = this.form.controls;
      const isValid = this.checks.pass(
        this.missingZone(levels.length),
        check.filled([phone], 'messages.choosePhone'),
        check.phone(phone),
        check.filled(this.asksForWard() ? [otherWard] : [], 'messages.chooseOtherWard'),
        check.filled([direction], 'messages.chooseAddress'),
      );
      if (!isValid) return;

      direction.setValue(this.withWard());
      const [province, canton, district, ward] = this.zones.value.map(({ zoneCode }) => zoneCode);
      const address: ShippingAddress = {
        ...this.selectedAddress(),
        country: defaultCountry,
        province,
        canton,
        district,
        ward,
        direction: direction.value,
        phone: phone.value,
        default: isDefault.value ? defaultYES : defaultNO,
      };
      if (await this.editor.send(() => this.send(address))) await this.editor.closeSoon();
    });
  }

  private async send(address: ShippingAddress): Promise<void> {
    const directionId = this.sent && (await this.book.idOf(this.sent, this.addressList()));
    this.sent = { ...address, directionId };
    await this.book.save(this.sent);
  }

  private async showZones(address: ShippingAddress): Promise<void> {
    const zone = await firstValueFrom(this.geoZones.loadZone(address));
    if (!zone) return;
    const { province, canton, district, ward } = zone;
    this.zones.setValue([
      { zoneCode: province.provinceCode, zoneName: province.provinceName },
      { zoneCode: canton.cantonCode, zoneName: canton.cantonName },
      { zoneCode: district.districtCode, zoneName: district.districtName },
      { zoneCode: ward.wardCode, zoneName: ward.wardName },
    ]);
    this.wardInFront = ward.wardName;
  }

  /** Names the first of the upper `count` levels that has not been chosen. */
  private missingZone(count: number): Problem | undefined {
    const level = levels.slice(0, count).at(this.zones.value.length);
    return level && { message: textOf(level.missing), fields: [this.zones] };
  }

  /** Returns what follows `wardInFront` in the direction, or undefined if the direction does not begin with it. */
  private afterWard(): string | undefined {
    const { value } = this.form.controls.direction;
    const { length } = this.wardInFront;
    const isInFront = !!length && value.slice(0, length).toUpperCase() === this.wardInFront.toUpperCase();
    return isInFront && !/^[\p{L}\d]/u.test(value.slice(length)) ? value.slice(length) : undefined;
  }

  /**
   * Returns the direction with the ward's name, as couriers look for the ward there. The name goes to the front, where
   * it replaces that of the former ward.
   */
  private withWard(): string {
    const { value } = this.form.controls.direction;
    const ward = this.zones.value.at(levels.length - 1);
    const listed = ward?.zoneCode === OTHER_WARD.wardCode ? '' : (ward?.zoneName ?? '');
    const name = this.asksForWard() ? this.form.controls.otherWard.value.trim() : listed;
    const rest = this.afterWard();
    // The direction of a stored address may name the ward elsewhere than in front.
    const isNamed = !!this.selectedAddress() && value.toUpperCase().includes(name.toUpperCase());
    const stays = rest === undefined ? isNamed : name === this.wardInFront;
    this.wardInFront = name;
    return stays ? value : name + (rest ?? ` ${value}`);
  }
}
