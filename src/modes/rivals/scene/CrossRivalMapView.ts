import { Camera } from '../../../battle/map/Camera';
import { MapEntityView, sortF } from '../../../battle/map/MapEntityView';
import { TiledGround } from '../../../battle/map/TiledGround';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { Container, TouchEvent } from '../../../engine';
import { RivalStage } from '../constants';
import type { CrossRivalGameMap } from './CrossRivalGameMap';

/** Tint of the map during the flag stage. */
const DUSK = 0xffcdac;

/** Background picture of the map. Receives the taps. */
class CrossRivalMapViewBg extends TiledGround {
  override touchEnabled = true;
  protected override readonly spare = 1;

  constructor(private readonly map: CrossRivalGameMap) {
    super();
    this.showMap(map.mapFileName, map.width, map.height, map.chunkw, map.scalechunk);
  }

  protected override onThumbnail(): void {
    super.onThumbnail();
    this.updateHDMap({ x: -this.lastUpdateX, y: -this.lastUpdateY }, true);
  }

  updateHDMap({ x, y }: XY, force = false): void {
    this.showTiles(-x, -y, this.map.viewPortWidth, this.map.viewPortHeight, force);
  }
}

/** Layer of all characters. Heads with open buttons are in front. */
export class CrossRivalMapEntityView extends MapEntityView {
  override sortEntity(): void {
    this.entityLayer.sortChildren((a, b) => a.zIndex - b.zIndex || sortF(a, b));
  }
}

/** Displays the map and everything on it. The view follows the player. */
export class CrossRivalMapView extends Container {
  readonly ground: CrossRivalMapViewBg;
  /** Boxes, cores and the flag. */
  readonly mMapBottomEntityView = new Container();
  readonly mMapEntityView = new CrossRivalMapEntityView('map');
  private readonly camera: Camera;

  constructor(readonly gameMapData: CrossRivalGameMap) {
    super();
    this.ground = new CrossRivalMapViewBg(gameMapData);
    this.camera = new Camera(this, gameMapData);
    if (GameModules.CrossRivalModel.getCrossRivalStage() === RivalStage.Flag) this.ground.tint = DUSK;
    const { mMapBottomEntityView: things, mMapEntityView: people } = this;
    for (const part of [this.ground, things, people]) this.addChild(part);
    for (const layer of [things, people.entityLayer, people.topLayer]) layer.culling = true;
    this.ground.addEventListener(TouchEvent.BEGIN, this.onGridClick, this);
  }

  private onGridClick({ stageX, stageY }: TouchEvent): void {
    const { x, y } = this.globalToLocal(stageX, stageY);
    GameModules.RaidMgr.mCrossRivalRaid?.OnMapClick(Math.floor(x), Math.floor(y));
  }

  /** Moves the view to a target: smoothly, or immediately without `elapsed`. */
  LookAt(target: XY | undefined, elapsed: number): void {
    if (target) this.UpdatePos(target.x, target.y, elapsed);
  }

  UpdatePos(x: number, y: number, elapsed: number): void {
    if (this.camera.follow(x, y, elapsed, !elapsed)) this.ground.updateHDMap(this, !elapsed);
  }
}
