/*
 * Gives battlefield entities a life cycle, a circular physics body and the conversion between px
 * and world units. `$EntityCreate` marks an entity as waiting, and `$entityInit` places it, builds
 * its body, runs `init` and starts its tick. While it is alive, the tick reaches `onUpdate`.
 * `dead` leads through Dying to Dead and asks the battle manager for removal, and `destroyEntity`
 * then stops the tick, drops the body and returns the object to the pool.
 */
import type { XY } from '../../../core/random/MathUtils';
import { Container, Shape } from '../../../engine';
import type { SurviveCircleBody } from '../physics/SurvivePhysicsBody';
import type { SurvivePhysicsWorld } from '../physics/SurvivePhysicsWorld';
import { SurviveBattleManager } from '../SurviveBattleManager';
import { Bits, SURVIVE_DEBUG_BODIES, SURVIVE_PIXELS_PER_UNIT as UNIT } from '../SurviveConst';
import { SurviveObjectPool } from '../SurviveObjectPool';

export enum EntityType {
  None,
  Player,
  Enemy,
  Bullet,
  Prop,
}

/**
 * The order of the values matters: `alive` compares with Dying, so Init, Idle and Active count as
 * alive and the values from Dying upwards do not.
 */
export enum EntityState {
  Init = -1,
  Idle = 0,
  Active = 1,
  Dying = 3,
  /** Waits until the entity layer removes it. */
  Dead = 4,
  Destroyed = 5,
}

/**
 * Base class of everything on the battlefield. The entity layer takes entities from a pool, starts them with
 * `$entityInit` and returns them after their death, so `init` must reset all state.
 */
export class SurviveEntityBase extends Container {
  body: SurviveCircleBody<SurviveEntityBase> | null = null;
  state = EntityState.Idle;
  protected _bodyRadius = 40;
  protected nearestEnemy: SurviveEntityBase | null = null;
  private bodySprite: Shape | undefined;

  constructor(public world: SurvivePhysicsWorld) {
    super();
    this.touchEnabled = this.touchChildren = false;
  }

  get entityType(): EntityType {
    return EntityType.None;
  }
  /** In world units. */
  get bodyRadius(): number {
    return this._bodyRadius / UNIT;
  }
  get bodySpriteColor(): number {
    return 0xaa0000;
  }
  get physics_catagory(): number {
    return Bits.None;
  }
  get physics_mask(): number {
    return Bits.None;
  }
  get physics_senser_catagory(): number {
    return this.physics_catagory;
  }
  get physics_senser_mask(): number {
    return Bits.None;
  }
  get alive(): boolean {
    return this.state < EntityState.Dying;
  }
  get NearestEnemy(): SurviveEntityBase | null {
    return this.nearestEnemy;
  }
  setNearestEnemy(entity: SurviveEntityBase | null): void {
    this.nearestEnemy = entity;
  }

  // ---- life

  $EntityCreate(): void {
    this.state = EntityState.Init;
    this.onEntityCreate();
  }
  protected onEntityCreate(): void {}

  /**
   * The position comes first because `createBody` reads x and y while there is no body yet. The
   * body exists before `init` runs, so overrides of `init` may already use it.
   */
  $entityInit({ x, y }: XY, ...params: unknown[]): void {
    this.x = x;
    this.y = y;
    this.createBody();
    this.init({ x, y }, ...params);
    SurviveBattleManager.ins().startTick(this.$onEntityUpdate, this);
  }

  init(_position: XY, ..._params: unknown[]): void {
    // `changeState` ignores a change to the same state. Setting Init directly makes the step to
    // Idle a real change, also for overrides of `changeState`.
    this.state = EntityState.Init;
    this.changeState(EntityState.Idle);
  }

  $onEntityUpdate(ms: number): void {
    if (this.alive) this.onUpdate(ms);
  }
  protected onUpdate(_ms: number): boolean {
    return true;
  }

  changeState(state: EntityState): boolean {
    if (this.state === state) return false;
    this.state = state;
    return true;
  }

  dead(): void {
    // Only a living entity can die, so a second hit during the death animation starts nothing.
    if (!this.alive) return;
    this.changeState(EntityState.Dying);
    this.playDeadAnimation();
  }
  /**
   * An override that plays an animation must call `readyToDestroy` at its end. Otherwise the
   * entity stays Dying, and `destroyEntity` refuses it.
   */
  protected playDeadAnimation(): void {
    this.readyToDestroy();
  }
  protected readyToDestroy(): void {
    this.changeState(EntityState.Dead);
    SurviveBattleManager.ins().destroyEntity(this);
  }

  destroyEntity(): void {
    // Only Dead passes, so a repeated call cannot return the same object to the pool twice.
    if (this.state !== EntityState.Dead) return;
    this.changeState(EntityState.Destroyed);
    SurviveBattleManager.ins().stopTick(this.$onEntityUpdate, this);
    this.destroyBody();
    this.nearestEnemy = null;
    this.returnEntityToPool();
  }
  protected returnEntityToPool(): void {
    SurviveObjectPool.ins().returnObject(this);
  }

  // ---- contacts with other entities

  onContactBegin(_other: SurviveEntityBase): void {}
  onContactStay(_other: SurviveEntityBase): void {}
  onContactEnd(_other: SurviveEntityBase): void {}

  // ---- body

  createBody(): void {
    if (this.body) return;
    this.body = this.world.CreateCircleBody(this.getBodyPosition(), this.bodyRadius, this);
    this.setPhysics(this.physics_catagory, this.physics_mask);
    if (SURVIVE_DEBUG_BODIES) this.drawBody();
  }

  protected setPhysics(catagory: number, mask: number): void {
    this.body?.SetCatagory(catagory);
    this.body?.SetMask(mask);
    this.body?.SetSenserCatagory(this.physics_senser_catagory);
    this.body?.SetSenserMask(this.physics_senser_mask);
  }

  private drawBody(): void {
    this.bodySprite ??= this.addChild(new Shape());
    this.bodySprite.alpha = 0.5;
    this.bodySprite.graphics.clear().beginFill(this.bodySpriteColor).drawCircle(0, 0, this._bodyRadius).endFill();
  }

  destroyBody(): void {
    if (this.body) this.world.DestroyBody(this.body);
    // With null here, `createBody` builds a new body at the next start instead of stopping at its
    // first check.
    this.body = null;
  }

  setBodyRadius(px: number): void {
    this._bodyRadius = px;
    // The body takes the radius in world units, while the debug circle uses px.
    this.body?.setRadius(this.bodyRadius);
    if (this.bodySprite) this.drawBody();
  }

  /** In world units. */
  getBodyPosition(): XY {
    return this.body?.GetPosition() ?? { x: this.x / UNIT, y: this.y / UNIT };
  }
  setBodyPosition(x: number, y: number): void {
    this.body?.SetPosition({ x: x / UNIT, y: y / UNIT });
  }
  getEntityPosition(): XY {
    return { x: this.x, y: this.y };
  }
  setEntityPosition(x: number, y: number): void {
    // The body leads and the sprite follows, so without a body this call changes nothing.
    this.setBodyPosition(x, y);
    this.followBody();
  }
  protected followBody(): void {
    if (!this.body) return;
    this.x = this.body.m_x * UNIT;
    this.y = this.body.m_y * UNIT;
  }
}
