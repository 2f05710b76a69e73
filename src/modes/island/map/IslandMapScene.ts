/*
 * Runs the island map from entry to exit. On entry it connects the managers for tiles, buildings
 * and heads, and a short timer then starts the creation of objects, one layer after the other.
 * Meanwhile a frame loop moves clouds, heads and spreading colours. Since loading takes time, the
 * code after a wait checks whether the scene is still open before it goes on. The scene also keeps
 * the selected building and the choice to hide troops.
 */
import { FrameRateWatch } from '../../../battle/map/FrameRateWatch';
import { TileScene } from '../../../battle/map/tiles/TileScene';
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { frame, type Image } from '../../../engine';
import { BuildingAreaType } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { IslandMapPanel } from '../screen/IslandMapPanel';
import type { IslandBuildingCell } from './IslandBuildingCell';
import { IslandBuildingMgr } from './IslandBuildingMgr';
import { IslandHeadMgr } from './IslandHeadMgr';
import { IslandTileHandlerMgr } from './IslandTileHandler';

/** Number of frames before the first tiles are created. */
const START = 2;
const between = (low: number, high: number): number => low + Math.random() * (high - low);

export interface IslandMapScene extends IslandMapSceneSkin {}
/** The map of the island war. */
export class IslandMapScene extends TileScene<IslandMapPanel> {
  readonly tileHandlerMgr = new IslandTileHandlerMgr();
  readonly buildingMgr = new IslandBuildingMgr();
  readonly headMgr = new IslandHeadMgr();
  private _isHideTeam = false;
  private selected: IslandBuildingCell | null = null;
  /** The round whose pictures are shown. */
  private round = 0;
  private readonly watch = new FrameRateWatch({
    counts: () => !this._isHideTeam && !this._uiView?.covered,
    // Goes through setHideTeam, so that the checkbox in the panel follows.
    hide: () => this.setHideTeam(true),
  });

  get isHideTeam(): boolean {
    return this._isHideTeam;
  }

  protected override onEnterS(_view: IslandMapPanel, width: number, height: number): void {
    this.setSceneSize(width, height);
    // Remembered before the listener is added, so that showRound reacts only to a later round.
    this.round = GameModules.IslandModel.round;
    this.observe(IslandMessageDef.STAGE_INFO_UPDATE, () => void this.showRound());
    this.tileHandlerMgr.init(this);
    this.buildingMgr.init(this);
    this.headMgr.init(this);
    this.observe(IslandMessageDef.UPDATE_BUILDING_RENDER_LAYER, this.updateBuildingRenderLayer);
    this.observe(IslandMessageDef.UPDATE_TILE_RENDER_LAYER, this.updateTileRenderLayer);
    // 34 ms, about two frames at 60 frames per second.
    this.AddTimer(START * 17, 1, () => void this.asynCreateGameObjects());
    frame.start(this.onUpdate, this);
    this.watch.begin();
  }

  protected override onLeaveS(): void {
    // The loop uses the managers, so it stops before they are emptied.
    frame.stop(this.onUpdate, this);
    this.watch.end();
    this.headMgr.clear();
    this.buildingMgr.clear();
    this.tileHandlerMgr.clear();
    this.selected = null;
  }

  async asynCreateGameObjects(): Promise<void> {
    // The order is needed: a building refers to the handlers of its tiles, and its pictures are
    // loaded before it is created. Heads come last.
    await this.tileHandlerMgr.asynCreateHandlers();
    await this.buildingMgr.loadBuildingRes();
    await this.buildingMgr.asynCreateBuildings();
    await this.headMgr.asynCreateHeads();
    // The scene may have been left during one of the waits; then nobody is told that the map is
    // complete.
    if (!this._uiView) return;
    dispatch(IslandMessageDef.UPDATE_MAP_SCENE_GAMEOBJECT_VISIBLE);
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.SCENE_OBJECTS_CREATE_COMPLETE);
  }

  /** The next round can begin while the map is open. */
  private async showRound(): Promise<void> {
    const { round } = GameModules.IslandModel;
    // The message also arrives when something other than the round has changed.
    if (round === this.round) return;
    // Stored before the wait, so that a repeated message does not load the same round twice. If
    // round 3 begins while round 2 is loading, the call for round 2 finds 3 here afterwards and
    // gives up.
    this.round = round;
    await this.buildingMgr.loadBuildingRes();
    if (!this._uiView || round !== this.round) return;
    this.tileHandlerMgr.changeRound();
    this.buildingMgr.changeRound();
  }

  private onUpdate(): void {
    this.updateCloud();
    this.headMgr.onUpdate();
    this.tileHandlerMgr.onUpdate(frame.now());
  }

  updateBuildingRenderLayer(): void {
    IslandUtil.updateContainerChildrenRenderLayer(this.buildingGroup);
  }

  updateTileRenderLayer(): void {
    IslandUtil.updateContainerChildrenRenderLayer(this.tileGroup);
  }

  // ---- selection

  selectBuildingTile(building: IslandBuildingCell): void {
    // Gives the tiles of the previous building their camp colour back before the reference to it
    // is lost.
    this.clearSelectTile();
    this.selected = building;
    // An area type of 0 would mean "no selection" to the tile, so it is replaced by OneGrid.
    for (const { tile } of building.tileHandlers) tile.showSelectSignImg(building.areaType || BuildingAreaType.OneGrid);
  }

  clearSelectTile(): void {
    for (const { tile } of this.selected?.tileHandlers ?? []) tile.hideSelectSignImg();
    this.selected = null;
  }

  // ---- weather

  updateCloud(): void {
    const { width, height } = this.bgGroup;
    for (const cloud of this.cloudGroup.children) {
      // A new random step for each cloud and frame, 0.6 px on average. The speed therefore depends
      // on the frame rate.
      cloud.x -= between(0.4, 0.8);
      // A cloud returns only when its whole width has left on the left side. It enters again up to
      // 100 px beyond the right edge, at a slightly different height.
      if (cloud.x < -cloud.width) cloud.setPosition({ x: width + between(0, 100), y: cloud.y + between(-20, 20) });
    }
    for (const cloud of this.cloudGroup2.children as Image[]) {
      cloud.x -= between(0.4, 1.2);
      cloud.y += between(0.4, 1.2);
      // These clouds also sink, so they can leave at the bottom as well.
      if (cloud.x < -cloud.width || cloud.y > height)
        cloud.setPosition({ x: width + between(-300, 300), y: between(-500, 500) });
    }
  }

  setHideTeam(isHidden: boolean): void {
    // Kept here too, because heads created later read it in addHead.
    this._isHideTeam = isHidden;
    if (this._uiView) this._uiView.hideTeamCheckBox.selected = isHidden;
    this.headMgr.setHideTeam(isHidden);
  }
}
