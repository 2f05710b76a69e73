/*
 * Handles a drop from its first hop to its pickup. `init` starts the optional hopping, and while
 * it runs `onUpdate` places the drop on computed curves instead of moving it by velocity. A
 * contact ends the hopping and switches to Active, after which the inherited movement steers the
 * drop towards `picker` with rising speed. Once it is close enough, `dead` grants the experience
 * and starts the removal.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils, type XY } from '../../../core/random/MathUtils';
import { Image } from '../../../engine';
import { Bits, SURVIVE_PIXELS_PER_UNIT as UNIT } from '../SurviveConst';
import { EntityState, EntityType, type SurviveEntityBase } from './SurviveEntityBase';
import { SurviveMovableEntityBase } from './SurviveMovableEntityBase';
import type { SurvivePickRange } from './SurvivePickRange';
import { SurvivePlayerEntity } from './SurvivePlayerEntity';

/** Distance in px at which the drop is collected. */
const minDist = 10;
const FIRST_SPEED = 10;
const LIFT = 33;
const HOPS = [600, 300, 150];

/** Experience dropped by a dead enemy. It hops on the ground and flies to the player when he is near. */
export class SurviveFallProp extends SurviveMovableEntityBase {
  protected override _bodyRadius = 12;
  id = 0;
  baseVal = 0;
  addVal = 0;
  private readonly icon = this.addChild(new Image());
  private picker: SurviveEntityBase | null = null;
  private hop: { start: XY; width: number; height: number; time: number } | null = null;

  override get entityType(): EntityType {
    return EntityType.Prop;
  }
  override get physics_catagory(): number {
    return Bits.Prop;
  }
  override get physics_mask(): number {
    return Bits.PickRange;
  }
  get jumpAnimPlaying(): boolean {
    return !!this.hop;
  }

  override init(position: XY, animaId: number, baseValue: number, addValue = 0, jump = true): void {
    super.init(position);
    Object.assign(this, { id: animaId, baseVal: baseValue, addVal: addValue, picker: null, _speed: FIRST_SPEED });
    const { icon } = this;
    icon.source = GameModules.Config.SurviveAnimaConfig?.[animaId]?.res ?? null;
    icon.y = -LIFT;
    icon.x = -icon.width / 2;
    this.hop = jump
      ? {
          start: position,
          width: MathUtils.limitInteger(-30, 30),
          height: MathUtils.limitInteger(140, 180),
          time: 0,
        }
      : null;
  }

  /** Three hops, each half as wide and high as the one before. */
  private jump(hop: NonNullable<typeof this.hop>, ms: number): void {
    hop.time += ms;
    let { x } = hop.start;
    let { time } = hop;
    for (const [i, length] of HOPS.entries()) {
      const size = 1 / 2 ** i;
      if (time < length) {
        const t = time / length;
        // At 750 ms, the first hop has used up 600 ms and shifted x by its full width, and the
        // second is halfway through its 300 ms. With width 20 and height 160, the drop is then 25
        // px to the side and 40 px up. The factor t * (1 - t) is at most 1/4, so the first peak is
        // half of `height`.
        this.setEntityPosition(x + hop.width * size * t, hop.start.y - 2 * hop.height * size * t * (1 - t));
        return;
      }
      time -= length;
      x += hop.width * size;
    }
    this.setEntityPosition(x, hop.start.y);
    this.hop = null;
  }

  override onContactBegin(other: SurviveEntityBase): void {
    if (!this.alive) return;
    this.hop = null;
    // A pick range stands for its owner, so the drop flies to the owner.
    this.picker = (other as SurvivePickRange).owner ?? other;
    this.changeState(EntityState.Active);
  }

  protected override onUpdate(ms: number): boolean {
    if (this.hop) {
      this.jump(this.hop, ms);
      return true;
    }
    // Added per update and not per ms: 60 updates raise the speed from 10 to 13.
    if (this.state === EntityState.Active) this._speed += 0.05;
    return super.onUpdate(ms);
  }

  protected override calculateDirection(ms: number): void {
    if (!this.picker || this.state !== EntityState.Active) return;
    const [dx, dy] = [this.picker.x - this.x, this.picker.y - this.y];
    // The division below is reached only with a distance of at least 10, so it cannot be by zero.
    const distance = Math.sqrt(dx * dx + dy * dy);
    // On a slow device, a step may be longer than this distance.
    if (distance < Math.max(minDist, (this.speed * UNIT * ms) / 1000)) this.dead();
    else this.direction = { x: dx / distance, y: dy / distance };
  }

  override dead(): void {
    if (!this.alive) return;
    // Comes before `super.dead` ends the life of the drop, and the check above keeps the
    // experience from being granted twice.
    if (this.picker instanceof SurvivePlayerEntity) this.picker.AddExp(this.baseVal);
    super.dead();
  }
}
