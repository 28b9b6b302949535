/** A row of the list of the world's countries. */
export interface Country {
  countryName: string;
  countryCode: string;
}

/**
 * Costa Rica's divisions. A code counts only together with the codes above it; a key holds them all,
 * from the province down, joined with ".".
 */
export interface Province {
  provinceCode: string;
  provinceName: string;
}

export interface Canton {
  provinceCode: string;
  cantonCode: string;
  cantonName: string;
  cantonKey: string;
}

export interface District {
  cantonKey: string;
  districtCode: string;
  districtName: string;
  districtKey: string;
}

export interface Ward extends Province, Canton, District {
  wardCode: string;
  wardName: string;
  wardKey: string;
}

/** The names that belong to the codes of an address. */
export interface AddressZone {
  province: Province;
  canton: Omit<Canton, 'provinceCode'>;
  district: Omit<District, 'cantonKey'>;
  ward: Ward | typeof OTHER_WARD;
}

/** Stands for a ward that the list does not have. */
export const OTHER_WARD = { wardCode: '00', wardName: '(Otro)' };

/** The levels of an address, from the top down. */
export type ZoneLevel = 'province' | 'canton' | 'district' | 'ward';

/** A division of any level. */
export interface Zone {
  zoneCode: string;
  zoneName: string;
}
