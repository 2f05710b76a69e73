import type { List, TileLayout } from '../engine';

/** Fills a centred tile list. Uses at most `most` columns, and fewer for fewer records. */
export function showInColumns(list: List, records: readonly unknown[], most: number): void {
  (list.layout as TileLayout).requestedColumnCount = Math.max(1, Math.min(records.length, most));
  list.updateData(records);
}

/** Number of columns that makes all rows about equally long. */
export const evenColumns = (count: number, most: number): number => Math.ceil(count / Math.ceil(count / most)) || 1;
