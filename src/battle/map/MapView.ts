import { GameModules } from '../../core/modules/GameModules';
import { type DisplayObject, Group, TouchEvent } from '../../engine';
import type { MapEntity } from '../entity/MapEntity';
import { CloudView } from './CloudView';
import { GameMap } from './GameMap';
import { MapEntityView, sortF } from './MapEntityView';
import { MapViewBg } from './MapViewBg';

/** The figure stands a little below the middle. */
const BELOW_MIDDLE = 50;
/** So near the view comes, and then rests. */
const REST_X = 10;
const REST_Y = 40;

/** The ground with everybody on it. It follows the player's figure. */
export class MapView extends Group {
  static readonly sortF = sortF;
  /** The scene that is shown. */
  mapId = 0;
  /** From below. */
  readonly _mapImage = new MapViewBg();
  readonly mMapEntityView = new MapEntityView('map');
  readonly mCityEntityView = new MapEntityView('city');
  readonly mCloudLayer = new CloudView();
  /** What shows taps, to be used again. */
  readonly mClickEff: DisplayObject[] = [];
  private m_PreX: number | undefined;
  private m_PreY: number | undefined;
  private followingX = false;
  private followingY = false;

  constructor() {
    super();
    this.layout = null;
    for (const part of [this._mapImage, this.mMapEntityView, this.mCityEntityView, this.mCloudLayer])
      this.addChild(part);
    this._mapImage.addEventListener(TouchEvent.BEGIN, this.onGridClick, this);
  }

  private onGridClick({ stageX, stageY }: TouchEvent): void {
    const { x, y } = this.globalToLocal(stageX, stageY);
    GameModules.RaidMgr.OnMapClick(x, y);
  }

  OnEffComp(effect: DisplayObject): void {
    effect.removeFromParent();
    this.mClickEff.push(effect);
  }

  ChangeMap(sceneId: number, file: string): void {
    if (this.mapId === sceneId) return;
    this.mapId = sceneId;
    this.m_PreX = this.m_PreY = undefined;
    const { mapX, mapY, MAX_WIDTH, MAX_HEIGHT, viewPortWidth } = GameMap;
    this._UpdatePos(mapX, mapY, 0);
    this._mapImage.scaleX = Math.max(1, viewPortWidth / MAX_WIDTH);
    this._mapImage.initThumbnail(MAX_WIDTH, MAX_HEIGHT, file);
    this._mapImage.updateHDMap(this, true);
    this.mCloudLayer.startPlayEff(GameMap.mapCloud);
  }

  updateTime(elapsed: number): void {
    this.mCloudLayer.updateTime(elapsed);
  }

  LookAt({ x, y }: MapEntity, elapsed: number, force = false): void {
    this.UpdatePos(x, y, elapsed, force);
  }

  /** Follows somebody. Without time the view is there at once. */
  UpdatePos(x: number, y: number, elapsed: number, force = false): void {
    if (x !== this.m_PreX) this.followingX = true;
    if (y !== this.m_PreY) this.followingY = true;
    this.m_PreX = x;
    this.m_PreY = y;
    if (!this.followingX && !this.followingY && !force) return;
    this._UpdatePos(x, y, elapsed);
    this._mapImage.updateHDMap(this);
  }

  private _UpdatePos(x: number, y: number, elapsed: number): void {
    const { viewPortWidth: w, viewPortHeight: h, MAX_WIDTH: width, MAX_HEIGHT: height } = GameMap;
    const toX = width < w ? 0 : -Math.min(Math.max(x - Math.floor(w / 2), 0), width - w);
    const toY =
      height < h
        ? Math.floor((h - height) / 2)
        : -Math.min(Math.max(y - BELOW_MIDDLE - Math.floor(h / 2), 0), height - h);
    if (elapsed <= 0) {
      this.followingX = this.followingY = false;
      this.x = toX;
      this.y = toY;
      return;
    }
    const [wayX, wayY] = [toX - this.x, toY - this.y];
    const step = (way: number) => way * Math.min(1, (elapsed / 1000) * Math.max(0.9, Math.abs(way) / 40));
    this.followingX &&= Math.abs(wayX) > REST_X;
    this.followingY &&= Math.abs(wayY) > REST_Y;
    if (this.followingX) this.x += step(wayX);
    if (this.followingY) this.y += step(wayY);
  }
}
