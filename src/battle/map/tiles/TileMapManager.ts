import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { loadMapFiles, type MapFile } from '../mapFile';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'battle/map/tiles/TileMapManager': {
      TileSceneConfig?: Record<number, { mapfilename: string }>;
    };
  }
}

/** A ground of diamonds, as its editor saves it. */
export interface TileMapConfig extends Partial<MapFile> {
  /** By column, then by row: what each tile is good for. */
  gridData?: number[][][];
  col?: number;
  row?: number;
  tileTotalCount?: number;
  /** Where the sign of an area stands, by its level, and where buildings stand that everybody has. */
  billboards?: Record<number, XY>;
  spBuildings?: Record<number, XY>;
}

/** The grounds of all maps that are made of tiles. */
export class TileMapManager {
  static readonly mapConfig = new Map<string, TileMapConfig>();

  static loadTileMapConfig(): Promise<void> {
    const { TileSceneConfig } = GameModules.Config;
    return loadMapFiles(TileSceneConfig, TileMapManager.mapConfig);
  }
}
