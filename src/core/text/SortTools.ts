type Row = Record<string, number>;

/** Sorts lists of records by numeric fields, in place. */
export class SortTools {
  static sortMap<T>(list: T[] | null | undefined, field: keyof T, ascending = true): void {
    const sign = ascending ? 1 : -1;
    list?.sort((a, b) => (Number(a[field]) - Number(b[field])) * sign);
  }

  /** Sorts by several fields. Order 1 is ascending. */
  static MoreKeysSorter<T>(list: T[], fields: readonly (keyof T)[], orders: readonly number[]): void {
    list.sort((a, b) => {
      for (const [i, field] of fields.entries()) {
        const difference = (a as Row)[field as string] - (b as Row)[field as string];
        if (difference) return orders[i] === 1 ? difference : -difference;
      }
      return 0;
    });
  }
}
