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

/** An isometric map in the format of its editor. */
export interface TileMapConfig extends Partial<MapFile> {
  /** Type of each tile, by column, then by row. */
  gridData?: number[][][];
  col?: number;
  row?: number;
  tileTotalCount?: number;
  /** Positions of area signs by level, and of the standard buildings. */
  billboards?: Record<number, XY>;
  spBuildings?: Record<number, XY>;
}

/** The terrains of all maps that consist of tiles. */
export class TileMapManager {
  static readonly mapConfig = new Map<string, TileMapConfig>();

  static loadTileMapConfig(): Promise<void> {
    const { TileSceneConfig } = GameModules.Config;
    return loadMapFiles(TileSceneConfig, TileMapManager.mapConfig);
  }
}
