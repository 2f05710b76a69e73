import type { XY } from '../../../core/random/MathUtils';
import { Container, Image } from '../../../engine';
import { Relation } from '../constants';

const [WIDTH, HEIGHT] = [33, 45];
/** Speed of the arrows compared with the head. */
const SPEED_BASE_MULTIPLE = 4;
const pictures: Record<Relation, string> = {
  [Relation.None]: 'wdbh_route_enemy_png',
  [Relation.Enemy]: 'wdbh_route_enemy_png',
  [Relation.Friend]: 'wdbh_route_friend_png',
  [Relation.Myself]: 'wdbh_route_self_png',
};

/** Moving arrows from a head to its target. */
export class IslandRouteLine extends Container {
  private readonly arrows = this.addChild(new Image());

  constructor(relation: Relation) {
    super();
    this.touchEnabled = this.visible = false;
    Object.assign(this.arrows, { fillMode: 'repeat', width: 0, height: HEIGHT, y: -HEIGHT / 2 });
    this.arrows.source = pictures[relation];
  }

  /** `gone`: distance that the head has covered. Only complete arrows are shown, and none beyond the target. */
  onHeadMoving(head: XY, target: XY, gone: number): void {
    const way = Math.hypot(target.x - head.x, target.y - head.y);
    const start = (gone * (SPEED_BASE_MULTIPLE - 1)) % WIDTH;
    const count = Math.floor((way - start) / WIDTH);
    this.visible = count > 0;
    if (count <= 0) return;
    this.setPosition(head);
    this.rotation = (Math.atan2(target.y - head.y, target.x - head.x) * 180) / Math.PI;
    this.arrows.x = start;
    this.arrows.width = count * WIDTH;
  }
}
