/*
 * Stacks the ground picture, two character views and the clouds, and keeps the ground tiles in
 * step with the scroll position. ChangeMap sets up a scene once, after which LookAt passes a
 * character's position through UpdatePos to the camera. Taps on the ground go the other way, to
 * RaidMgr in map coordinates.
 */
import { GameModules } from '../../core/modules/GameModules';
import { type DisplayObject, Group, TouchEvent } from '../../engine';
import type { MapEntity } from '../entity/MapEntity';
import { Camera } from './Camera';
import { CloudView } from './CloudView';
import { GameMap } from './GameMap';
import { MapEntityView, sortF } from './MapEntityView';
import { MapViewBg } from './MapViewBg';

/** The map picture with all characters. Follows the player. */
export class MapView extends Group {
  static readonly sortF = sortF;
  /** Id of the displayed scene. */
  mapId = 0;
  /** Layers from bottom to top. */
  readonly _mapImage = new MapViewBg();
  readonly mMapEntityView = new MapEntityView('map');
  readonly mCityEntityView = new MapEntityView('city');
  readonly mCloudLayer = new CloudView();
  /** Pool of tap effects. */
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
    // Stage coordinates ignore scrolling: with the map at x −300 and nothing scaled, a tap at
    // stage x 100 is map x 400.
    const { x, y } = this.globalToLocal(stageX, stageY);
    GameModules.RaidMgr.OnMapClick(x, y);
  }

  OnEffComp(effect: DisplayObject): void {
    effect.removeFromParent();
    this.mClickEff.push(effect);
  }

  /**
   * GameMap must already describe the new scene, because its sizes and position are read here. A
   * repeated scene id changes nothing.
   */
  ChangeMap(sceneId: number, file: string): void {
    if (this.mapId === sceneId) return;
    this.mapId = sceneId;
    const { mapX, mapY, MAX_WIDTH, MAX_HEIGHT, viewPortWidth } = GameMap;
    this.camera.jump(mapX, mapY);
    // Widens a picture narrower than the window: 600 px in a 750 px view gives 1.25. Wider ones
    // keep 1.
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

  /** Follows a position smoothly, or moves there immediately without `elapsed`. */
  UpdatePos(x: number, y: number, elapsed: number, force = false): void {
    // Tiles are refreshed only when the camera reports a change.
    if (this.camera.follow(x, y, elapsed, force)) this._mapImage.updateHDMap(this);
  }
}
