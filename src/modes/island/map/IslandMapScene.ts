import { TileScene } from '../../../battle/map/tiles/TileScene';
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { text } from '../../../core/text/words';
import { frame, type Image } from '../../../engine';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { BuildingAreaType } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { IslandMapPanel } from '../screen/IslandMapPanel';
import type { IslandBuildingCell } from './IslandBuildingCell';
import { IslandBuildingMgr } from './IslandBuildingMgr';
import { IslandHeadMgr } from './IslandHeadMgr';
import { IslandTileHandlerMgr } from './IslandTileHandler';

const SLOW = 30036956; // 画面有些吃力，要隐藏其他修士吗？
/** The warning needs this many frames at less than a part of the usual rate. Longer gaps are pauses. */
const [FRAMES, PART, RATE, PAUSE] = [300, 0.7, 60, 500];
/** Frames until the first tiles are made. */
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
  /** Durations of the latest frames, in ms. */
  private readonly dtQueue: number[] = [];
  private dtTotal = 0;
  private lastTimeStamp = -1;
  private isWarnFrame = false;

  get isHideTeam(): boolean {
    return this._isHideTeam;
  }

  protected override onEnterS(_view: IslandMapPanel, width: number, height: number): void {
    this.setSceneSize(width, height);
    this.tileHandlerMgr.init(this);
    this.buildingMgr.init(this);
    this.headMgr.init(this);
    this.observe(IslandMessageDef.UPDATE_BUILDING_RENDER_LAYER, this.updateBuildingRenderLayer);
    this.observe(IslandMessageDef.UPDATE_TILE_RENDER_LAYER, this.updateTileRenderLayer);
    this.AddTimer(START * 17, 1, () => void this.asynCreateGameObjects());
    frame.start(this.onUpdate, this);
    this.lastTimeStamp = -1;
  }

  protected override onLeaveS(): void {
    frame.stop(this.onUpdate, this);
    this.headMgr.clear();
    this.buildingMgr.clear();
    this.tileHandlerMgr.clear();
    this.selected = null;
  }

  async asynCreateGameObjects(): Promise<void> {
    await this.tileHandlerMgr.asynCreateHandlers();
    await this.buildingMgr.loadBuildingRes();
    await this.buildingMgr.asynCreateBuildings();
    await this.headMgr.asynCreateHeads();
    if (!this._uiView) return;
    dispatch(IslandMessageDef.UPDATE_MAP_SCENE_GAMEOBJECT_VISIBLE);
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.SCENE_OBJECTS_CREATE_COMPLETE);
  }

  private onUpdate(): void {
    const now = frame.now();
    this.updateCloud();
    this.headMgr.onUpdate();
    this.tileHandlerMgr.onUpdate(now);
    this.updateCheckFrame(now);
  }

  updateBuildingRenderLayer(): void {
    IslandUtil.updateContainerChildrenRenderLayer(this.buildingGroup);
  }

  updateTileRenderLayer(): void {
    IslandUtil.updateContainerChildrenRenderLayer(this.tileGroup);
  }

  // ---- selection

  selectBuildingTile(building: IslandBuildingCell): void {
    this.clearSelectTile();
    this.selected = building;
    for (const { tile } of building.tileHandlers) tile.showSelectSignImg(building.areaType || BuildingAreaType.OneGrid);
  }

  clearSelectTile(): void {
    for (const { tile } of this.selected?.tileHandlers ?? []) tile.hideSelectSignImg();
    this.selected = null;
  }

  // ---- weather and speed

  updateCloud(): void {
    const { width, height } = this.bgGroup;
    for (const cloud of this.cloudGroup.children) {
      cloud.x -= between(0.4, 0.8);
      if (cloud.x < -cloud.width) cloud.setPosition({ x: width + between(0, 100), y: cloud.y + between(-20, 20) });
    }
    for (const cloud of this.cloudGroup2.children as Image[]) {
      cloud.x -= between(0.4, 1.2);
      cloud.y += between(0.4, 1.2);
      if (cloud.x < -cloud.width || cloud.y > height)
        cloud.setPosition({ x: width + between(-300, 300), y: between(-500, height / 2) });
    }
  }

  /** Offers to hide the marching troops when the device is too slow. */
  updateCheckFrame(now: number): void {
    const passed = now - this.lastTimeStamp;
    const isFirst = this.lastTimeStamp < 0;
    this.lastTimeStamp = now;
    if (this._uiView?.covered || this.isWarnFrame || isFirst || this._isHideTeam || passed >= PAUSE) return;
    if (this.dtQueue.length > FRAMES) this.dtTotal -= this.dtQueue.shift()!;
    this.dtQueue.push(passed);
    this.dtTotal += passed;
    if (this.dtQueue.length <= FRAMES || (this.dtQueue.length / this.dtTotal) * 1000 >= PART * RATE) return;
    this.isWarnFrame = true;
    askInTurn([{ text: text(SLOW), options: { notClickMask: true } }], () => this.setHideTeam(true));
  }

  setHideTeam(isHidden: boolean): void {
    this._isHideTeam = isHidden;
    this.headMgr.setHideTeam(isHidden);
  }
}
