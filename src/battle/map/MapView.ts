import { GameModules } from '../../core/modules/GameModules';
import { Group, Image, TouchEvent } from '../../engine';
import type { MapEntity } from '../entity/MapEntity';
import { CloudView, type MapClouds } from './CloudView';
import { GameMap, type MapFile } from './GameMap';

const SORT_PERIOD = 500;
/** The figure stands a little below the middle. */
const BELOW_MIDDLE = 50;

/** The ground with everybody on it. It follows the player's figure. */
export class MapView extends Group {
  private readonly ground = new Image();
  /** From below: dropped things, figures, and what flies above them. */
  readonly drops = new Group();
  readonly entities = new Group();
  readonly effects = new Group();
  private readonly clouds = new CloudView();
  private sortedAt = 0;

  constructor() {
    super();
    this.ground.touchEnabled = true;
    this.ground.addEventListener(TouchEvent.TAP, this.onGridClick, this);
    for (const layer of [this.ground, this.drops, this.entities, this.effects, this.clouds]) this.addChild(layer);
    for (const layer of [this.drops, this.entities, this.effects]) layer.touchChildren = layer.touchEnabled = false;
  }

  private onGridClick({ stageX, stageY }: TouchEvent): void {
    const { x, y } = this.globalToLocal(stageX, stageY);
    GameModules.RaidMgr.OnMapClick(x, y);
  }

  ChangeMap(file: string, { width, height }: MapFile, x: number, y: number, clouds?: MapClouds): void {
    this.ground.width = width;
    this.ground.height = height;
    this.ground.source = `${file}/pk_preview`;
    this.UpdatePos(x, y, 0);
    this.clouds.startPlayEff(clouds);
  }

  updateTime(elapsed: number): void {
    this.clouds.updateTime(elapsed);
  }

  LookAt(entity: MapEntity, elapsed: number): void {
    this.UpdatePos(entity.x, entity.y, elapsed);
  }

  /** Moves the view towards a place, at once without time. */
  UpdatePos(x: number, y: number, elapsed: number): void {
    const { viewPortWidth: w, viewPortHeight: h, MAX_WIDTH: width, MAX_HEIGHT: height } = GameMap;
    const toX = width < w ? 0 : -Math.min(Math.max(x - Math.floor(w / 2), 0), width - w);
    const toY =
      height < h
        ? Math.floor((h - height) / 2)
        : -Math.min(Math.max(y - BELOW_MIDDLE - Math.floor(h / 2), 0), height - h);
    const step = (way: number): number =>
      elapsed ? way * Math.min(1, (elapsed / 1000) * Math.max(0.9, Math.abs(way) / 40)) : way;
    this.x += step(toX - this.x);
    this.y += step(toY - this.y);
  }

  /** Who stands lower is nearer. */
  sortEntity(now: number): void {
    if (now - this.sortedAt < SORT_PERIOD) return;
    this.sortedAt = now;
    const order = [...this.entities.children].sort((a, b) => a.y - b.y || a.hashCode - b.hashCode);
    for (const [i, entity] of order.entries())
      if (this.entities.children[i] !== entity) this.entities.setChildIndex(entity, i);
  }
}
