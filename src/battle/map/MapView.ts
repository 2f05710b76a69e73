import { GameModules } from '../../core/modules/GameModules';
import { type DisplayObject, Group, TouchEvent } from '../../engine';
import type { MapEntity } from '../entity/MapEntity';
import { Camera } from './Camera';
import { CloudView } from './CloudView';
import { GameMap } from './GameMap';
import { MapEntityView, sortF } from './MapEntityView';
import { MapViewBg } from './MapViewBg';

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
  private readonly camera = new Camera(this, GameMap);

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
    const { mapX, mapY, MAX_WIDTH, MAX_HEIGHT, viewPortWidth } = GameMap;
    this.camera.jump(mapX, mapY);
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
    if (this.camera.follow(x, y, elapsed, force)) this._mapImage.updateHDMap(this);
  }
}
