/*
 * Checks the look-up of provinces, cantons, districts and wards against files that a fake HTTP
 * backend delivers. A test subscribes to a load, answers the pending request with flush, and only
 * then queries the service, since look-ups work on rows already in memory. The tests cover the
 * matching of codes, the order of the lists, and how often a file is requested.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import cantons from '@/assets/geozone/cantons.json';
import { Ward } from '@/modules/profile/model/geozones';
import { setUpApp } from '@/testing/app';
import { GeoZoneService } from './geo-zone-service';

const ward = (key: string, wardName: string): Ward => {
  const [provinceCode = '', cantonCode = '', districtCode = '', wardCode = ''] = key.split('.');
  const cantonKey = `${provinceCode}.${cantonCode}`;
  return {
    ...{ provinceCode, provinceName: `P${provinceCode}` },
    ...{ cantonCode, cantonName: `C${cantonCode}`, cantonKey },
    ...{ districtCode, districtName: `D${districtCode}`, districtKey: `${cantonKey}.${districtCode}` },
    ...{ wardCode, wardName, wardKey: key },
  };
};

/** What the stream emits at once. */
function emitted<T>(stream: Observable<readonly T[]>): readonly T[] {
  // The subscriber runs during subscribe when the stream is synchronous. A stream that emits later
  // would leave the list empty here.
  let list: readonly T[] = [];
  stream.subscribe((rows) => (list = rows));
  return list;
}

describe('GeoZoneService', () => {
  let zones: GeoZoneService;
  let http: HttpTestingController;

  beforeEach(() => {
    setUpApp(provideHttpClientTesting());
    zones = TestBed.inject(GeoZoneService);
    http = TestBed.inject(HttpTestingController);
  });

  it('finds the names of an address, whatever the order of the rows', () => {
    zones.loadWards().subscribe();
    // The two rows of district 01.12.01 are not adjacent. The last row has the codes 01, 1 and
    // 201, which without the dots would read 011201, just like 01, 12 and 01.
    const rows = [
      ward('01.12.01.02', 'B'),
      ward('01.01.01.01', 'X'),
      ward('01.12.01.01', 'A'),
      ward('01.1.201.01', 'Y'),
    ];
    http.expectOne('assets/geozone/wards.json').flush(rows);

    expect(zones.getZone('01', '12', '01', '01')).toEqual({
      province: { provinceCode: '01', provinceName: 'P01' },
      canton: { cantonCode: '12', cantonName: 'C12', cantonKey: '01.12' },
      district: { districtCode: '01', districtName: 'D01', districtKey: '01.12.01' },
      ward: rows[2],
    });
    // A ward that is not listed still needs the other names, which come from the first row of the
    // district.
    for (const other of ['00', '', null])
      expect(zones.getZone('01', '12', '01', other)).toMatchObject({
        district: { districtKey: '01.12.01' },
        ward: { wardCode: '00', wardName: '(Otro)' },
      });
    // An unknown ward code gives null, and so does a district without rows, since no row can
    // supply the names.
    expect(zones.getZone('01', '12', '01', '99')).toBeNull();
    expect(zones.getZone('01', '12', '02', '00')).toBeNull();
    // B stands before A because wards keep the order of the file.
    expect(emitted(zones.fetchWardList('01', '12', '01')).map((row) => row.wardName)).toEqual(['B', 'A']);
  });

  it('finds no cantons before their file has loaded, and all of them afterwards', () => {
    expect(emitted(zones.fetchCantonList('01'))).toEqual([]);

    zones.loadCantons().subscribe();
    http.expectOne('assets/geozone/cantons.json').flush(cantons);

    expect(emitted(zones.fetchCantonList('01')).map((row) => row.cantonCode)).toEqual(
      '01 02 03 04 05 06 07 08 09 11 112 116 117 13 14 15 16 18 19 20'.split(' '),
    );
    // Codes are compared as text, so "1" does not find province "01".
    expect(emitted(zones.fetchCantonList('1'))).toEqual([]);
  });

  it('reads a file once for all who ask, and again only after a failure', () => {
    // Silences the error that the service logs, and records it for the check below.
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const file = 'assets/geozone/provinces.json';
    const failed = vi.fn();
    zones.loadProvinces().subscribe({ error: failed });
    http.expectOne(file).flush('gone', { status: 404, statusText: 'Not Found' });
    expect(failed).toHaveBeenCalledWith(expect.objectContaining({ message: '404 - Not Found gone' }));
    expect(log).toHaveBeenCalledWith('404 - Not Found gone');

    const lists: string[][] = [];
    const keep = () =>
      zones.loadProvinces().subscribe((rows) => lists.push(rows.map((row) => row.provinceName)));
    // Both calls come before the answer and must share one request: expectOne would throw on a
    // second. The third call, after the flush, is served from memory.
    keep();
    keep();
    // San José comes first here, but the provinces are expected sorted by name.
    http.expectOne(file).flush([
      { provinceName: 'SAN JOSE', provinceCode: '01' },
      { provinceName: 'ALAJUELA', provinceCode: '02' },
    ]);
    keep();
    http.expectNone(file);
    expect(lists).toEqual(Array(3).fill(['ALAJUELA', 'SAN JOSE']));
  });
});
