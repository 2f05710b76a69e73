import { TimerManager } from '../../core/timers/TimerManager';
import { type DisplayObject, Group, type Point } from '../../engine';
import { clearNames } from '../entity/names';

/** Interval in ms for updating the drawing order and the overlapping names. */
const SORT_PERIOD = 250;
/** Difference in y, in px, up to which characters count as being side by side. */
const BESIDE = 1;

/** Sorts by y, so that nearer characters are drawn in front. */
export const sortF = (a: DisplayObject, b: DisplayObject): number =>
  Math.abs(a.y - b.y) > BESIDE ? a.y - b.y : a.hashCode - b.hashCode;

const layer = (name: string): Group => Object.assign(new Group(), { name, layout: null });

/** Contains all characters of a map, and the layers of effects around them. */
export class MapEntityView extends Group {
  /** Layers from bottom to top. */
  readonly drop = layer('drop');
  readonly entityLayer = layer('entityLayer');
  readonly entityLayerTop = layer('entityLayerTop');
  readonly topLayer = layer('topLayer');

  constructor(name: string) {
    super();
    this.name = name;
    this.layout = null;
    for (const each of [this.drop, this.entityLayer, this.entityLayerTop, this.topLayer]) this.addChild(each);
  }

  AddDrop(object: DisplayObject): void {
    this.drop.addChild(object);
  }

  AddEntity(object: DisplayObject): void {
    this.entityLayer.addChild(object);
  }

  AddEntityToTop(object: DisplayObject): void {
    this.entityLayerTop.addChild(object);
  }

  AddToTopLayer(object: DisplayObject): void {
    this.topLayer.addChild(object);
  }

  RemoveDropLayer(): void {
    this.drop.removeChildren();
  }

  LocalToGlobal(x: number, y: number, out?: Point): Point {
    return this.entityLayer.localToGlobal(x, y, out);
  }

  override onEnter(): void {
    super.onEnter();
    this.AddEntityLayer();
  }

  override onExit(): void {
    super.onExit();
    this.RemoveEntityLayer();
  }

  /** Starts updating the drawing order and the names. */
  AddEntityLayer(): void {
    TimerManager.ins().doTimer(SORT_PERIOD, 0, this.sortEntity, this);
  }

  RemoveEntityLayer(): void {
    TimerManager.ins().remove(this.sortEntity, this);
  }

  sortEntity(): void {
    this.entityLayer.sortChildren(sortF);
    clearNames(this.entityLayer.children);
  }
}
