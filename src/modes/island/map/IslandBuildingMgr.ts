import { inSlices } from '../../../battle/map/tiles/inSlices';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import type { Events } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { type Container, frame, resources, type Texture } from '../../../engine';
import { AltarEffectType, BuildingAreaType, BuildingType } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { IslandBuildingRow, MapCell } from '../tables';
import { cellId } from '../territory';
import { IslandBuildingCell } from './IslandBuildingCell';
import type { IslandMapScene } from './IslandMapScene';
import type { IslandTileHandler } from './IslandTileHandler';

/** Pictures of a building in the current round. Those of forts depend on the level of the ship. */
function picturesOf({ type, imgRes }: IslandBuildingRow): string[] {
  const picture = GameModules.IslandModel.getRoundResData(imgRes);
  if (!picture) return [];
  if (type !== BuildingType.Camp && type !== BuildingType.GuideCamp) return [picture];
  return (GameModules.Config.IslandBaseConfig?.shipShowLevel ?? []).map((_, i) => picture + (i + 1));
}

/** Manages the buildings of the island. */
export class IslandBuildingMgr {
  static readonly ASYNC_CREATE_BUILDING_COUNT_PER_FRAME = 30;
  private _scene: IslandMapScene | null = null;
  private readonly _buildings = new Map<number, IslandBuildingCell>();

  get buildings(): ReadonlyMap<number, IslandBuildingCell> {
    return this._buildings;
  }

  init(scene: IslandMapScene): void {
    this._scene = scene;
    const bus = MessageCenter.ins();
    const Def = IslandMessageDef;
    bus.addListener(Def.BUILDING_INFO_UPDATE, this.onBuildingInfoUpdate, this);
    bus.addListener(Def.ALTAR_EFFECT_CHANGE, this.onAltarEffectChange, this);
    bus.addListener(Def.STAGE_INFO_UPDATE, this.onBuildineStateChange, this);
    bus.addListener(Def.ISLAND_CAMP_TARGET, this.showTargets, this);
    bus.addListener(Def.CAMP_INFO_UPDATE, this.showTargets, this);
    for (const event of [
      Def.MYSELF_MOVE_INFO_UPDATE,
      Def.MYSELF_ARRIVE_BUILDING,
      Def.LOSE_MYSELF_CAMP,
      Def.ISLAND_INFO_UPDATE,
    ])
      bus.addListener(event, this.updateAllBuildingInteractionBtn, this);
  }

  clear(): void {
    MessageCenter.ins().removeAll(this);
    for (const uid of [...this._buildings.keys()]) this.destoryBuilding(uid);
    this._scene = null;
  }

  /** Loads the pictures of all buildings before they are displayed. */
  async loadBuildingRes(): Promise<void> {
    const sizes = IslandConst.BuildingImgInfos;
    const names = records(GameModules.Config.IslandBuildingConfig).flatMap(picturesOf);
    const missing = names.filter((name) => !sizes[name]);
    await Promise.all(
      missing.map(async (name) => {
        const picture: Texture | undefined = await resources.tryLoad(name);
        // A placeholder has another size.
        if (picture?.resourceInfo) sizes[name] = { width: picture.width, height: picture.height };
      }),
    );
  }

  /** Shows the pictures of another round, and the colours of its camps. */
  changeRound(): void {
    for (const building of this._buildings.values()) {
      building.updateBuildingShow();
      building.updateTopLayerUI();
    }
  }

  async asynCreateBuildings(): Promise<void> {
    const scene = this._scene;
    if (!scene) return;
    const places: MapCell[] = [];
    IslandUtil.traverseMapConfig((cell) => cell.buildingId && places.push(cell));
    places.sort((a, b) => a.y + (a.x % 2) / 2 - (b.y + (b.x % 2) / 2) || b.x - a.x);
    const count = IslandBuildingMgr.ASYNC_CREATE_BUILDING_COUNT_PER_FRAME;
    await inSlices(places, { count, pause: 33, owner: scene }, ({ x, y, buildingId = 0 }) =>
      this.tryCreateBuilding(x, y, buildingId, scene.buildingGroup, scene.buildingUIGroup),
    );
  }

  tryCreateBuilding(col: number, row: number, id: number, parent: Container, uiParent: Container | null): void {
    const config = GameModules.Config.IslandBuildingConfig?.[id];
    const tiles = config && this.getBuildingAreaTiles(col, row, config.selectFrame);
    if (!config || !tiles) return;
    this.destoryBuilding(cellId(col, row));
    const cell = IslandBuildingCell.create(config, parent, uiParent, tiles[0], tiles);
    this._buildings.set(cell.uid, cell);
  }

  /** The tiles of a building, starting with its anchor. Undefined if a tile is missing or covered. */
  private getBuildingAreaTiles(col: number, row: number, shape = BuildingAreaType.OneGrid) {
    const tiles: IslandTileHandler[] = [];
    for (const cell of IslandUtil.getBuildingAreaPos({ x: col, y: row }, shape, true)) {
      const handler = this._scene?.tileHandlerMgr.getHandler(cell.col, cell.row);
      if (!handler || (handler.building && handler.building.uid !== cellId(col, row))) return undefined;
      tiles.push(handler);
    }
    return tiles;
  }

  destoryBuilding(uid: number): void {
    this._buildings.get(uid)?.destory();
    this._buildings.delete(uid);
  }

  // ---- changes

  private onBuildingInfoUpdate({ newInfo, oldInfo }: Events['ISLAND_BUILDING_INFO_UPDATE'][0]): void {
    this._buildings.get(newInfo.id)?.onInfoUpdate(oldInfo, newInfo);
    if (newInfo.camp === oldInfo?.camp) return;
    this._scene?.tileHandlerMgr.spreadFrom(newInfo.id, frame.now());
    // The change may have opened or closed paths to other buildings.
    this.updateAllBuildingInteractionBtn();
  }

  private onAltarEffectChange(type: number): void {
    if (type !== AltarEffectType.AddMonsterMaxTroops) return;
    for (const building of this._buildings.values()) building.tryUpdateMonsterHp();
  }

  private updateAllBuildingInteractionBtn(): void {
    for (const { topLayerUI } of this._buildings.values()) topLayerUI?.updateInteractionUI();
  }

  private onBuildineStateChange(): void {
    for (const building of this._buildings.values()) building.updateFightVFX();
    this.updateAllBuildingInteractionBtn();
  }

  private showTargets(): void {
    for (const building of this._buildings.values()) building.onCampTargetUpdate();
  }
}
