/*
 * Turns direction and speed into a velocity for the physics body and copies the body's position
 * back to the sprite. Subclasses can choose state and direction in the two hooks that run before
 * `acceptMove`.
 */
import type { XY } from '../../../core/random/MathUtils';
import { EntityState, SurviveEntityBase } from './SurviveEntityBase';

/** An entity that moves along its direction while it is active. */
export class SurviveMovableEntityBase extends SurviveEntityBase {
  direction: XY = { x: 0, y: 0 };
  /** In world units per second. */
  protected _speed = 0;

  get speed(): number {
    return this._speed;
  }
  get speedVec(): XY {
    return { x: this.direction.x * this.speed, y: this.direction.y * this.speed };
  }
  SetDirection(direction: XY): void {
    this.direction = direction;
  }

  protected override onUpdate(ms: number): boolean {
    super.onUpdate(ms);
    this.checkState(ms);
    this.calculateDirection(ms);
    this.acceptMove(ms);
    return true;
  }
  protected checkState(_ms: number): void {}
  protected calculateDirection(_ms: number): void {}
  protected acceptMove(_ms: number): void {
    // The hooks may have ended the active state by now, so it is checked here.
    if (this.state === EntityState.Active) this.body?.SetLinearVelocity(this.speedVec);
    this.followBody();
  }

  /**
   * `acceptMove` sets the velocity only while Active, so an entity leaving that state needs this
   * call to stop its body.
   */
  protected stand(): void {
    this.direction = { x: 0, y: 0 };
    this.body?.SetLinearVelocity(this.direction);
  }
}
