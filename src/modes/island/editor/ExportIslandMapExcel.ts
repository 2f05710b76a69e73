/*
 * Turns the editor's board into rows for `IslandMapConfig` and hands them to the spreadsheet
 * export. `rowsOf` walks the tiles column by column and yields one row per existing tile;
 * `downloadExcel` adds the header, in which the column keys double as labels.
 */
import { SheetExportUtil } from '../../../core/text/SheetExportUtil';
import type { TileHandlers } from '../map/BuildingBoard';

const COLUMNS = ['x', 'y', 'tileResType', 'buildingId', 'name'] as const;

/** Cells for `IslandMapConfig`. A building is only assigned to its anchor. */
export function rowsOf(tileHandlers: TileHandlers): Record<(typeof COLUMNS)[number], number | ''>[] {
  const handlers = Object.values(tileHandlers).flatMap((column) => Object.values(column ?? {}));
  return handlers.flatMap((handler) => {
    if (!handler) return [];
    const { tile, building } = handler;
    const { col: x, row: y } = tile.oddqCoordinate;
    // The first tile handler of a building is its anchor. The other cells get empty strings, so a
    // building on four cells is exported once and not four times.
    const isAnchor = building?.tileHandlers[0] === handler;
    const [buildingId, name] = isAnchor ? ([building.id, building.nameId] as const) : (['', ''] as const);
    return { x, y, tileResType: tile.resType, buildingId, name };
  });
}

/** Saves the map of the editor as a spreadsheet. */
export class ExportIslandMapExcel {
  private static readonly _util = new SheetExportUtil();
  private static readonly _tableName = 'IslandMapConfig';

  static downloadExcel(tileHandlers: TileHandlers): void {
    const headInfo = COLUMNS.map((key) => ({ key, label: key }));
    ExportIslandMapExcel._util.export({
      headInfo,
      data: rowsOf(tileHandlers),
      tableName: ExportIslandMapExcel._tableName,
    });
  }
}
