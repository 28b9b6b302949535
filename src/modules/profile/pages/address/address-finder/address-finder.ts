/*
 * Loads the zones of one level, sorts them by name and narrows them by what is typed. `load` turns
 * the service's rows into one shape, so that `shown` need not know the level's own column names. A
 * new level starts a new load; the codes of the divisions above are merely read when a load
 * begins.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map, Observable, switchMap } from 'rxjs';
import { FinderSearch } from '@/components/finder-search/finder-search';
import { ListState } from '@/components/list-state/list-state';
import { Sheet } from '@/components/sheet/sheet';
import { OTHER_WARD, Zone, ZoneLevel } from '@/modules/profile/model/geozones';
import { GeoZoneService } from '@/modules/profile/providers/geo-zone-service';
import { Overlay } from '@/platform/navigation/overlay';
import { Phone } from '@/platform/phone';
import { ArrayUtils } from '@/util/array-utils';
import { StringUtils } from '@/util/string-utils';

const OTHER: Zone = { zoneCode: OTHER_WARD.wardCode, zoneName: OTHER_WARD.wardName };

/** The provinces, or the cantons, districts or wards within the division above. It closes with the one tapped. */
@Component({
  selector: 'page-address-finder',
  imports: [FinderSearch, ListState, Sheet],
  templateUrl: './address-finder.html',
  styleUrl: './address-finder.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressFinderPage {
  private readonly geoZones = inject(GeoZoneService);
  protected readonly isIOS = inject(Phone).isIOS;

  readonly title = input<string>();
  readonly geoZoneType = input.required<ZoneLevel>();
  readonly provinceFilterCode = input<string>();
  readonly cantonFilterCode = input<string>();
  readonly districtFilterCode = input<string>();
  readonly overlay = new Overlay<Zone>();

  protected readonly search = signal('');
  protected readonly zones = rxResource({
    params: this.geoZoneType,
    // `sort` changes its array in place, which here is the new one from `asZones`, not the
    // service's own rows.
    stream: ({ params }) =>
      this.load(params).pipe(map((zones) => zones.sort(ArrayUtils.compareValues('zoneName')))),
  });

  protected readonly shown = computed(() => {
    const zones = this.zones.value() ?? [];
    // The entry for an unlisted ward is added after the sorting, so it stays last, and a search
    // leaves it out.
    if (StringUtils.isEmpty(this.search())) return this.geoZoneType() === 'ward' ? [...zones, OTHER] : zones;
    // One matching spelling is enough: "AMÓN" finds "AMON", though the name has no accent.
    const matchers = StringUtils.spellings(this.search()).map(matcher);
    return zones.filter(({ zoneName }) => {
      const name = zoneName.toLowerCase();
      // Phones put a blank behind a suggested word, which may be the name's last.
      return matchers.some((matches) => matches(name) || matches(`${name} `));
    });
  });

  private load(level: ZoneLevel): Observable<Zone[]> {
    const zones = this.geoZones;
    const [province, canton, district] = [
      this.provinceFilterCode(),
      this.cantonFilterCode(),
      this.districtFilterCode(),
    ];
    switch (level) {
      case 'province':
        return zones.loadProvinces().pipe(asZones('provinceCode', 'provinceName'));
      case 'canton':
        // The list is fetched once the zones have been loaded, and what the loading emits is not
        // used. Each lower level passes one more code, from the province down.
        return zones.loadCantons().pipe(
          switchMap(() => zones.fetchCantonList(province)),
          asZones('cantonCode', 'cantonName'),
        );
      case 'district':
        return zones.loadDistricts().pipe(
          switchMap(() => zones.fetchDistrictList(province, canton)),
          asZones('districtCode', 'districtName'),
        );
      case 'ward':
        return zones.loadWards().pipe(
          switchMap(() => zones.fetchWardList(province, canton, district)),
          asZones('wardCode', 'wardName'),
        );
    }
  }
}

/**
 * Both names must be columns of the rows, or the call does not compile.
 */
const asZones = <Key extends string>(code: Key, name: Key) =>
  map((rows: readonly Record<Key, string>[]) =>
    rows.map((row): Zone => ({ zoneCode: row[code], zoneName: row[name] })),
  );

/** The search is a pattern, or plain text where it is no valid one. */
function matcher(search: string): (name: string) => boolean {
  try {
    // Half-typed input such as "(" makes this throw.
    const pattern = new RegExp(search);
    // Without the flag "g" the pattern keeps no position between two names, so one can serve the
    // whole list.
    return (name) => pattern.test(name);
  } catch {
    return (name) => name.includes(search);
  }
}
