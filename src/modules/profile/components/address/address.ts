import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { GeoZoneService } from '@/modules/profile/providers/geo-zone-service';

/** A delivery address as customers read it: its text, its place and its phone. */
@Component({
  selector: 'app-address',
  template: `
    <strong>{{ address().direction }}</strong>
    @if (place.hasValue() && place.value()) {
      <span>{{ place.value() }}</span>
    }
    @if (address().phone) {
      <span>TELEFONO: {{ address().phone }}</span>
    }
  `,
  styleUrl: './address.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Address {
  private readonly zones = inject(GeoZoneService);

  readonly address = input.required<ShippingAddress>();

  protected readonly place = rxResource({
    params: this.address,
    stream: ({ params }) =>
      this.zones.loadPlaceNames(params).pipe(map((names) => names.reverse().join(', '))),
  });
}
