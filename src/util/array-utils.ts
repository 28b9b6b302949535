export const ArrayUtils = {
  /** Orders records by a field, texts without regard to case; a record without the field equals every other. */
  compareValues<T extends object>(field: keyof T, order = 'asc'): (a: T, b: T) => number {
    const sign = order === 'desc' ? -1 : 1;
    const valueOf = (record: T) => {
      const value: unknown = record[field];
      return (typeof value === 'string' ? value.toUpperCase() : value) as string | number;
    };
    return (a, b) => {
      if (!Object.hasOwn(a, field) || !Object.hasOwn(b, field)) return 0;
      if (valueOf(a) > valueOf(b)) return sign;
      return valueOf(a) < valueOf(b) ? -sign : 0;
    };
  },
};
