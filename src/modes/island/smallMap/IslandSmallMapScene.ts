/*
 * Builds the small map from the map configuration and keeps it current while it is entered.
 * Entering starts two independent jobs: tiles are created in slices, followed by the buildings,
 * while the player's marker is placed at once from the model. After that, messages drive the
 * changes: camp changes recolour the tiles, building records go to the matching cell, and news
 * about the player places the marker afresh. Leaving stops the marker and empties the layers and
 * both maps.
 */
import { inSlices } from '../../../battle/map/tiles/inSlices';
import { TileScene } from '../../../battle/map/tiles/TileScene';
import { dispatch } from '../../../core/bus/MessageCenter';
import type { Events } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Event, Image, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { BuildingType, IslandPlayerState } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { MoveInfo } from '../messages';
import type { IslandBuildingRow, MapCell } from '../tables';
import { cellId } from '../territory';
import { IslandSmallMapBuildingCell } from './IslandSmallMapBuildingCell';
import { IslandSmallMapTileCell } from './IslandSmallMapTileCell';

const SLICE = { count: 300, pause: 33 };
/** Distance in px of a building's border below its ground. */
const BORDER = 3;

export interface IslandSmallMapScene extends IslandSmallMapSceneSkin {}
/** The small map: colours of the camps, buildings, and the player's position. */
export class IslandSmallMapScene extends TileScene<BaseEuiView> {
  private readonly _tileCells = new Map<number, IslandSmallMapTileCell>();
  /**
   * Keyed by the cell's `uid`, which is the `cellId` of its tile, so both maps share the same
   * keys.
   */
  private readonly _buildingCells = new Map<number, IslandSmallMapBuildingCell>();
  private _isShowBuildingUI = false;

  protected override onEnterS(_view: BaseEuiView, isShowBuildingUI: boolean, width: number, height: number): void {
    this.setSceneSize(width, height);
    this._isShowBuildingUI = isShowBuildingUI;
    // Not awaited, so messages can arrive while the maps are still being filled. The handlers
    // therefore work on whatever cells exist by then.
    void this.createMapObjects();
    this.initMyselfObject();
    const Def = IslandMessageDef;
    this.observe(Def.BUILDING_CAMP_CHANGE, this.updateTileCells);
    this.observe(Def.BUILDING_INFO_UPDATE, this.updateBuilding);
    // Marches in the tutorial cause this event too, so use the model's data instead of the arguments.
    this.observe(Def.MYSELF_MOVE_INFO_UPDATE, this.initMyselfObject);
    this.observe(Def.CAMP_LOSE, this.onCampClose);
    this.observe(Def.MYSELF_ARRIVE_BUILDING, this.initMyselfObject);
  }

  protected override onLeaveS(): void {
    // The marker isn't in the layers emptied below, so its tween has to be stopped separately.
    Tween.removeTweens(this.myselfObject);
    for (const layer of [this.tileGroup, this.buildingAreaGroup, this.buildingGroup]) layer.removeChildren();
    this._tileCells.clear();
    this._buildingCells.clear();
  }

  // ---- ground and buildings

  private async createMapObjects(): Promise<void> {
    const cells: MapCell[] = [];
    IslandUtil.traverseMapConfig((cell) => cells.push(cell));
    // The tiles must be complete before the loop below, which looks up each building's tile
    // without checking for a missing one.
    await inSlices(cells, { ...SLICE, owner: this }, ({ x, y }) => {
      const tile = this.tileGroup.addChild(new IslandSmallMapTileCell());
      tile.init(x, y);
      this._tileCells.set(cellId(x, y), tile);
    });
    // From front to back, so that no label is covered.
    for (const { x, y, buildingId = 0 } of cells.sort((a, b) => b.y - a.y)) {
      const row = GameModules.Config.IslandBuildingConfig?.[buildingId];
      // Cells without a configured building are skipped, and obstacles get neither an area image
      // nor a building cell.
      if (row && row.type !== BuildingType.Obstacle) this.createBuilding(row, this._tileCells.get(cellId(x, y))!);
    }
    // The scroller was bound before these objects existed. Its users register this message right
    // after `enter`, and the await above ensures that it is sent later than that.
    dispatch(IslandMessageDef.UPDATE_SMALL_MAP_GAMEOBJECT_VISIBLE);
  }

  private createBuilding(row: IslandBuildingRow, tile: IslandSmallMapTileCell): void {
    this.createBuildingArea(row, tile);
    const cell = this.buildingGroup.addChild(new IslandSmallMapBuildingCell());
    cell.init(row, tile, this._isShowBuildingUI);
    this._buildingCells.set(cell.uid, cell);
  }

  createBuildingArea({ selectFrame }: IslandBuildingRow, tile: IslandSmallMapTileCell): void {
    const area = this.buildingAreaGroup.addChild(new Image());
    const { x, y } = tile.getBottomCenterPos();
    // The image's size is known only once it has loaded. With the bottom centre at (50, 90) and an
    // image of 60 by 40, it goes to (20, 53), so its lower edge is at 93.
    area.addEventListener(
      Event.COMPLETE,
      () => area.setPosition({ x: x - area.width / 2, y: y - area.height + BORDER }),
      area,
    );
    // Set after the listener is added, so that the COMPLETE event can't be missed.
    area.source = `wdbh_dt_diqu${selectFrame}_png`;
  }

  updateTileCells(): void {
    for (const tile of this._tileCells.values()) tile.updateUI();
  }

  updateBuilding({ newInfo, oldInfo }: Events['ISLAND_BUILDING_INFO_UPDATE'][0]): void {
    // Obstacles and buildings not created yet have no cell, and their updates are ignored. A cell
    // created later reads the camp from the model in its `init`.
    this._buildingCells.get(newInfo.id)?.onInfoUpdate(oldInfo, newInfo);
  }

  /**
   * Whichever camp has lost, the marker is checked again, since it must vanish if the player's own
   * state is now LoseCamp.
   */
  onCampClose(_camp: number): void {
    this.updateTileCells();
    this.initMyselfObject();
  }

  // ---- the player

  initMyselfObject(): void {
    const model = GameModules.IslandModel;
    const { OUTER_RADIUS, INNER_RADIUS } = IslandSmallMapTileCell;
    this.myselfObject.visible = model.state !== IslandPlayerState.LoseCamp;
    // Comes before the early return, so that a hidden marker doesn't keep moving.
    Tween.removeTweens(this.myselfObject);
    if (!this.myselfObject.visible) return;
    this.myselfObject.setPosition(IslandUtil.getPosByPlayerInfo(model, OUTER_RADIUS, INNER_RADIUS));
    // The position set above holds for a player at rest; during a march, the marker is placed
    // again and a tween takes over.
    if (model.state === IslandPlayerState.Move && model.moveInfo) this.myselfObjectMove(model.moveInfo);
  }

  /** Moves the marker to the end of the march. */
  myselfObjectMove(move: MoveInfo | null | undefined): void {
    if (!move) return;
    const { OUTER_RADIUS, INNER_RADIUS } = IslandSmallMapTileCell;
    const { myselfObject } = this;
    Tween.removeTweens(myselfObject);
    myselfObject.setPosition(IslandUtil.getPosByMovePlayerInfo(move, OUTER_RADIUS, INNER_RADIUS));
    // Remaining time in milliseconds by the server's clock: arrival at 10000 and a server time of
    // 7000 leave 3000. A march already due gives 0 instead of a negative duration.
    const rest = Math.max(0, move.arriveTime - GameServer.serverTimeMilli);
    Tween.get(myselfObject).to({ ...IslandUtil.getBuildingPoint(move.toBuilding, OUTER_RADIUS, INNER_RADIUS) }, rest);
  }
}
