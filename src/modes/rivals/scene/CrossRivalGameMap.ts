import { GameMap } from '../../../battle/map/GameMap';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { type Barrier, isWalkable, type Land, Ways } from './ways';

const TILE = 512;

/** The map of a camp: size, pictures and walkable areas. */
export class CrossRivalGameMap implements Land {
  mapName = '';
  miniMap = '';
  mapFileName = '';
  width = 0;
  height = 0;
  moveRadius = 0;
  chunkw = TILE;
  scalechunk = TILE;
  /** Size of its visible part. */
  viewPortWidth = 0;
  viewPortHeight = 0;
  private ways = new Ways([]);

  get MAX_WIDTH(): number {
    return this.width;
  }

  get MAX_HEIGHT(): number {
    return this.height;
  }

  get barriers(): readonly Barrier[] {
    return this.ways.barriers;
  }

  /** Finds paths around the blocked circles. */
  get pf(): Ways {
    return this.ways;
  }

  setBarrier(barriers: readonly Barrier[]): void {
    this.ways = new Ways(barriers);
  }

  checkWalkable(x: number, y: number): boolean {
    return isWalkable(this, x, y);
  }
}

export const CrossRivalHelp = {
  /** Reads the map from the tables, with the blocked circles of the current stage. */
  createPathPart(mapId: number): CrossRivalGameMap {
    const { MapConfig, SceneConfig, CrossRivalBaseConfig } = GameModules.Config;
    const scene = SceneConfig?.[MapConfig?.[mapId]?.sceneId ?? mapId];
    const map = new CrossRivalGameMap();
    if (!scene) return map;
    const { width, height, chunkw = TILE, scalechunk = TILE } = GameMap.GetMapConfig(scene.mapfilename) ?? map;
    map.setBarrier(GameModules.CrossRivalRoomModel.getCurMoveBarrierData());
    return Object.assign(map, {
      mapName: text(scene.mapName ?? ''),
      miniMap: scene.miniMap,
      mapFileName: scene.mapfilename,
      moveRadius: CrossRivalBaseConfig?.moveRadius ?? 0,
      width,
      height,
      chunkw,
      scalechunk,
    });
  },
};
