import { type DisplayObject, Group, Image } from '../../engine';
import { BloodView } from './BloodView';

const SORT_PERIOD = 500;

/** The scene of a fight, from the ground up to the numbers. */
export class BattleView extends Group {
  override touchEnabled = false;
  override touchChildren = false;
  private readonly ground: Image;
  readonly entityLayer = new Group();
  readonly flyEffLayer = new Group();
  readonly blood: BloodView;
  private sortedFor = 0;

  constructor(ground: string, speed: () => number) {
    super();
    this.ground = new Image(ground);
    this.ground.horizontalCenter = 0;
    this.ground.verticalCenter = 0;
    this.blood = new BloodView(speed);
    Object.assign(this, { left: 0, right: 0, top: 0, bottom: 0 });
    for (const layer of [this.ground, this.entityLayer, this.flyEffLayer, this.blood]) this.addChild(layer);
  }

  add(object: DisplayObject): void {
    this.entityLayer.addChild(object);
  }

  /** The lower one is nearer. */
  sort(elapsed: number): void {
    this.sortedFor += elapsed;
    if (this.sortedFor < SORT_PERIOD) return;
    this.sortedFor = 0;
    const order = [...this.entityLayer.children].sort((a, b) => a.y - b.y || a.hashCode - b.hashCode);
    for (const [i, object] of order.entries())
      if (this.entityLayer.children[i] !== object) this.entityLayer.setChildIndex(object, i);
  }

  Clear(): void {
    this.blood.Clear();
    this.flyEffLayer.removeChildren();
    this.removeFromParent();
  }
}
