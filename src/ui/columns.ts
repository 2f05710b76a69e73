import { ArrayCollection, type List, type TileLayout } from '../engine';

/** Fills a list whose tiles lie in the middle: no more columns than there are records. */
export function showInColumns(list: List, records: readonly unknown[], most: number): void {
  (list.layout as TileLayout).requestedColumnCount = Math.max(1, Math.min(records.length, most));
  list.dataProvider = new ArrayCollection([...records]);
}

/** So many columns that all rows are about as long. */
export const evenColumns = (count: number, most: number): number => Math.ceil(count / Math.ceil(count / most)) || 1;
