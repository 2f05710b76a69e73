/*
 * A collision body without a movement of its own: each accepted move copies the position of the
 * owner's body, so the area stays centred on that unit.
 */
import type { XY } from '../../../core/random/MathUtils';
import { Bits } from '../SurviveConst';
import type { SurviveEntityBase } from './SurviveEntityBase';
import { SurviveMovableEntityBase } from './SurviveMovableEntityBase';

/** The area around the player in which drops are collected. */
export class SurvivePickRange extends SurviveMovableEntityBase {
  owner: SurviveEntityBase | null = null;

  override get physics_catagory(): number {
    return Bits.PickRange;
  }
  override get physics_mask(): number {
    return Bits.Prop;
  }
  override get physics_senser_mask(): number {
    return Bits.Prop;
  }

  override init(position: XY, owner: SurviveEntityBase): void {
    super.init(position);
    this.owner = owner;
  }

  /**
   * An unchanged radius is dropped here, because the player passes its pick distance on every
   * recalculation of attributes.
   */
  override setBodyRadius(px: number): void {
    if (px !== this._bodyRadius) super.setBodyRadius(px);
  }

  protected override acceptMove(): void {
    if (this.owner) this.body?.SetPosition(this.owner.getBodyPosition());
  }
}
