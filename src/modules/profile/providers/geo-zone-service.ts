import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, forkJoin, map, Observable, of, share, tap, throwError } from 'rxjs';
import {
  AddressZone,
  Canton,
  Country,
  District,
  OTHER_WARD,
  Province,
  Ward,
} from '@/modules/profile/model/geozones';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { ArrayUtils } from '@/util/array-utils';

type Code = string | null | undefined;

/** The geozones that are shipped with the app. Look-ups find nothing until the list they need is loaded. */
@Injectable({ providedIn: 'root' })
export class GeoZoneService {
  private readonly countries = new ZoneList<Country>('countries');
  private readonly provinces = new ZoneList<Province>('provinces', { sortedBy: 'provinceName' });
  private readonly cantons = new ZoneList<Canton>('cantons', { parent: 'provinceCode' });
  private readonly districts = new ZoneList<District>('districts', { parent: 'cantonKey' });
  private readonly wards = new ZoneList<Ward>('wards', { parent: 'districtKey' });

  loadCountries(): Observable<readonly Country[]> {
    return this.countries.load;
  }

  loadProvinces(): Observable<readonly Province[]> {
    return this.provinces.load;
  }

  loadCantons(): Observable<readonly Canton[]> {
    return this.cantons.load;
  }

  loadDistricts(): Observable<readonly District[]> {
    return this.districts.load;
  }

  loadWards(): Observable<readonly Ward[]> {
    return this.wards.load;
  }

  fetchCantonList(province: Code): Observable<readonly Canton[]> {
    return of(this.cantons.under(province));
  }

  fetchDistrictList(province: Code, canton: Code): Observable<readonly District[]> {
    return of(this.districts.under(province, canton));
  }

  fetchWardList(province: Code, canton: Code, district: Code): Observable<readonly Ward[]> {
    return of(this.wards.under(province, canton, district));
  }

  /** Province, canton and district, without the large file of wards; none for codes that name no district. */
  loadPlaceNames({ province, canton, district }: ShippingAddress): Observable<string[]> {
    return forkJoin([this.loadProvinces(), this.loadCantons(), this.loadDistricts()]).pipe(
      map(([provinces]) => {
        const names = [
          provinces.find((row) => row.provinceCode === province)?.provinceName,
          this.cantons.under(province).find((row) => row.cantonCode === canton)?.cantonName,
          this.districts.under(province, canton).find((row) => row.districtCode === district)?.districtName,
        ];
        return names.every((name) => name !== undefined) ? names : [];
      }),
    );
  }

  /** The zone of an address, down to its ward; null as well when the wards cannot be read. */
  loadZone({ zone, province, canton, district, ward }: ShippingAddress): Observable<AddressZone | null> {
    if (zone) return of(zone);
    return this.loadWards().pipe(
      map(() => this.getZone(province, canton, district, ward)),
      catchError(() => of(null)),
    );
  }

  /** Returns the names that belong to the codes of an address, or null for an unknown code. */
  getZone(province: Code, canton: Code, district: Code, ward: Code): AddressZone | null {
    const wards = this.wards.under(province, canton, district);
    const listed = !!ward && ward !== OTHER_WARD.wardCode;
    // An address whose ward is not listed has the code "00" or none. Its other names stand in any row of the district.
    const row = listed ? wards.find((candidate) => candidate.wardCode === ward) : wards[0];
    if (!row) return null;

    const { provinceCode, provinceName, cantonCode, cantonName, cantonKey } = row;
    const { districtCode, districtName, districtKey } = row;
    return {
      province: { provinceCode, provinceName },
      canton: { cantonCode, cantonName, cantonKey },
      district: { districtCode, districtName, districtKey },
      ward: listed ? row : OTHER_WARD,
    };
  }
}

/** One file: read when it is first asked for, and again only after a failure. */
class ZoneList<T extends object> {
  private rows?: readonly T[];
  private readonly byParent = new Map<unknown, T[]>();
  private readonly read: Observable<readonly T[]>;

  /** Emits the whole list once. */
  readonly load = defer(() => (this.rows ? of(this.rows) : this.read));

  constructor(name: string, { parent, sortedBy }: { parent?: keyof T; sortedBy?: keyof T } = {}) {
    this.read = inject(HttpClient)
      .get<T[]>(`assets/geozone/${name}.json`)
      .pipe(
        tap((rows) => {
          if (sortedBy) rows.sort(ArrayUtils.compareValues(sortedBy));
          if (parent) this.index(rows, parent);
          this.rows = rows;
        }),
        catchError((error: unknown) => {
          const message = describe(error);
          console.error(message);
          return throwError(() => new Error(message, { cause: error }));
        }),
        share(),
      );
  }

  /** The rows below the division that the codes name, from the province down, in the order of the file. */
  under(...codes: Code[]): readonly T[] {
    return this.byParent.get(codes.join('.')) ?? [];
  }

  private index(rows: T[], parent: keyof T): void {
    for (const row of rows) {
      const siblings = this.byParent.get(row[parent]);
      if (siblings) siblings.push(row);
      else this.byParent.set(row[parent], [row]);
    }
  }
}

function describe(error: unknown): string {
  const message = (error as Error | null)?.message || String(error);
  if (!(error instanceof HttpErrorResponse)) return message;
  return `${error.status} - ${error.statusText} ${typeof error.error === 'string' ? error.error : message}`;
}
