import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { Container } from '../../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { SurviveIceBuff } from '../entities/buffs';
import { EntityState, EntityType, type SurviveEntityBase } from '../entities/SurviveEntityBase';
import { SurviveMovableEntityBase } from '../entities/SurviveMovableEntityBase';
import type { SurviveUnitEntityBase } from '../entities/SurviveUnitEntityBase';
import { Bits, SurviveAttributeType } from '../SurviveConst';
import { SurviveUtils } from '../SurviveUtils';
import type { BulletRecord } from './SurviveSkill';

/** Bullets farther than this from their owner in px disappear. */
const FAR = 2000;
/** Damage factor of critical hits, before upgrades. */
const CRITICAL = 1.5;
const SLOWED = { id: 1, timer: 1500, type: SurviveAttributeType.MoveSpeed, valType: 2, value: -45 } as const;

/** Properties of a class of bullets. */
export interface BulletKind {
  /** Fired by enemies at the player. */
  isEnemy?: boolean;
  /**
   * When the bullet causes damage. `spend`: on contact, until its hits are used up. `touch`: on contact, and again after each interval.
   * `pulse`: only after each interval. `wait`: like `touch`, but only after `arm` was called.
   */
  hurts: 'spend' | 'touch' | 'pulse' | 'wait';
  /** Whether the bullet slows down the entities that it hits. */
  slows?: boolean;
  /** The bullet stops after its first hit. */
  stops?: boolean;
  /** Sets direction and animation. `extra` comes from the skill. */
  start?(bullet: SurviveBulletEntityBase, extra: unknown): void;
  /** Moves the bullet in each frame. Without this function, it flies straight. */
  move?(bullet: SurviveBulletEntityBase, ms: number): void;
}

/** A bullet of a skill: flies, hits, and ends after its time or its last hit. */
export class SurviveBulletEntityBase extends SurviveMovableEntityBase {
  owner!: SurviveUnitEntityBase;
  readonly kind: BulletKind = { hurts: 'spend' };
  private _data!: BulletRecord;
  private readonly spGr = this.addChild(new Container());
  sp: SkeletonAnimation | null = null;
  _aliveTime = 0;
  /** Current phase of movements with several phases. */
  phase = 0;
  phaseTime = 0;
  angle = 0;
  private isArmed = true;
  private _canDurhit = false;
  private _currentDurhitCdTime = 0;
  private unheard = 0;

  override get entityType(): EntityType {
    return EntityType.Bullet;
  }
  override get physics_catagory(): number {
    return this.isArmed ? (this.kind.isEnemy ? Bits.EnemyBullet : Bits.PlayerBullet) : Bits.None;
  }
  override get physics_mask(): number {
    return this.isArmed ? (this.kind.isEnemy ? Bits.Player : Bits.Enemy) : Bits.None;
  }
  override get physics_senser_mask(): number {
    return Bits.Enemy | Bits.Player;
  }
  getBulletData(): BulletRecord {
    return this._data;
  }

  // ---- begin

  protected override onEntityCreate(): void {
    this.angle = 0;
    this.isArmed = this.kind.hurts !== 'wait';
  }

  override init(position: XY, owner: SurviveUnitEntityBase, record: BulletRecord, extra?: unknown): void {
    this.owner = owner;
    Object.assign(this, { phase: 0, phaseTime: 0, rotation: 0, _aliveTime: 0, unheard: 0 });
    this.showEffect(GameModules.Config.SurviveSkillConfig![record.skillId]!.specialEffect);
    this.initAttr(record);
    super.init(position);
    this.play('a_1');
    this.kind.start?.(this, extra);
  }

  /** Reuses the animation if its file is the same. */
  private showEffect(name: string): void {
    this.spGr.setPosition({ x: 0, y: 0 });
    if (this.sp?.spineFileName !== name) {
      this.spGr.removeChildren();
      this.sp = SpineHelper.createAsyncSpine(name);
      if (this.sp) this.spGr.addChild(this.sp);
    }
    if (!this.sp) return;
    this.sp.posesPerSecond = 30;
    Object.assign(this.sp, { x: 0, y: 0, rotation: 0, visible: true });
  }

  play(animation: string, loops = true): void {
    this.sp?.setAnimation(0, animation, loops);
  }

  /** Applies the skill's values: at the start, and after an upgrade of the skill. */
  initAttr(record: BulletRecord): void {
    this._data = record;
    this._speed = record.speed;
    this._canDurhit = false;
    this._currentDurhitCdTime = 0;
    this.setBodyRadiusAddition(record.hitRange);
  }

  /** The effect grows with the radius. */
  setBodyRadiusAddition(px: number): void {
    const { baseHitRange, skillId } = this._data;
    this._data.hitRange = px;
    this.setBodyRadius(baseHitRange + px);
    const scale = GameModules.Config.SurviveSkillConfig![skillId]!.scale / 100;
    this.spGr.scaleX = this.spGr.scaleY = (scale * (baseHitRange + px)) / (baseHitRange || 1);
  }

  /** Activates a bullet with `hurts: 'wait'`. */
  arm(): void {
    this.isArmed = true;
    this.setPhysics(this.physics_catagory, this.physics_mask);
  }

  // ---- flight

  fly(direction: XY): void {
    this.changeState(EntityState.Active);
    this.direction = direction;
  }
  /** Turns the bullet into its direction. */
  turn(): void {
    this.rotation = SurviveUtils.GetTrunAngle(SurviveUtils.DirRight, this.direction);
  }
  ahead(px: number): void {
    this.setEntityPosition(this.x + this.direction.x * px, this.y + this.direction.y * px);
  }
  nextPhase(): void {
    this.phase++;
    this.phaseTime = 0;
  }

  override changeState(state: EntityState): boolean {
    super.changeState(state);
    if (state === EntityState.Idle) this.stand();
    return true;
  }

  protected override onUpdate(ms: number): boolean {
    this.phaseTime += ms;
    this.kind.move?.(this, ms);
    if (!this.alive) return true;
    super.onUpdate(ms);
    this.aliveDuration(ms);
    // Contacts are only reported in every second frame; a pulse between two reports would be lost.
    this.unheard += ms;
    if (this.world.frame_count % 2 === 0) {
      this.isDurhit(this.unheard);
      this.unheard = 0;
    }
    this.ClearOutOfBullet();
    return true;
  }

  private aliveDuration(ms: number): void {
    this._aliveTime += ms;
    if (this._data.duration && this._aliveTime > this._data.duration) this.dead();
  }

  /** The bullet may hit again for one report after each interval. */
  private isDurhit(ms: number): void {
    this._currentDurhitCdTime -= ms;
    if (this._canDurhit) {
      this._currentDurhitCdTime = this._data.durhitcd;
      this._canDurhit = false;
    }
    if (this._currentDurhitCdTime <= 0) this._canDurhit = true;
  }

  private ClearOutOfBullet(): void {
    const [dx, dy] = [this.x - this.owner.x, this.y - this.owner.y];
    if (dx * dx + dy * dy > FAR * FAR) this.dead();
  }

  // ---- hits

  protected hitTarget(target: SurviveUnitEntityBase): number {
    const { atk, criHit, criHitDamage, floatDamage, repelSpeed, repelTime } = this._data;
    const isCritical = Math.random() * 100 < criHit;
    const luck = 1 + ((Math.random() * 2 - 1) * floatDamage) / 100;
    const damage = target.takeDamage(atk * luck * (isCritical ? CRITICAL + criHitDamage / 100 : 1), isCritical);
    if (damage <= 0 || !target.alive) return damage;
    if (repelTime) {
      const away = SurviveUtils.XYNormalize({ x: target.x - this.owner.x, y: target.y - this.owner.y });
      target.repel(away, repelSpeed, repelTime);
    }
    if (this.kind.slows) SurviveIceBuff.give(target, SLOWED);
    return damage;
  }

  /** Applies a hit to a target. */
  hitTargetWithHp(target: SurviveUnitEntityBase): number {
    if (!this.alive) return -1;
    const damage = this.hitTarget(target);
    if (--this._data.hp <= 0) this.dead();
    return damage;
  }

  override onContactBegin(other: SurviveEntityBase): void {
    const { hurts, stops } = this.kind;
    if (!this.alive || !other.alive || hurts === 'pulse') return;
    const target = other as SurviveUnitEntityBase;
    if (hurts !== 'spend') this.hitTarget(target);
    else if (this.state === EntityState.Active) {
      if (stops) this.changeState(EntityState.Idle);
      this.hitTargetWithHp(target);
    }
  }

  override onContactStay(other: SurviveEntityBase): void {
    if (!this.alive || !other.alive || !this._canDurhit || this.kind.hurts === 'spend') return;
    this.hitTarget(other as SurviveUnitEntityBase);
  }
}
