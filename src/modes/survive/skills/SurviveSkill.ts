import type { XY } from '../../../core/random/MathUtils';
import { Attribute } from '../../base/Attribute';
import type { SurviveUnitEntityBase } from '../entities/SurviveUnitEntityBase';
import type { SurvivePhysicsWorld } from '../physics/SurvivePhysicsWorld';
import { SurviveBattleManager } from '../SurviveBattleManager';
import { SurviveConst, SurviveAttributeType as Type } from '../SurviveConst';
import type { SurviveSkillRow } from '../tables';
import type { SurviveBulletEntityBase } from './SurviveBulletEntityBase';

/** Values that a skill passes to each bullet. */
export interface BulletRecord {
  skillId: number;
  atk: number;
  /** Number of targets that it may still hit. */
  hp: number;
  speed: number;
  /** Time in ms between two hits of the same bullet. */
  durhitcd: number;
  /** Lifetime in ms; 0 is unlimited. */
  duration: number;
  /** Radius in px: base and what upgrades add to it. */
  baseHitRange: number;
  hitRange: number;
  criHit: number;
  criHitDamage: number;
  floatDamage: number;
  repelSpeed: number;
  repelTime: number;
}

export type BulletClass = new (world: SurvivePhysicsWorld) => SurviveBulletEntityBase;

/**
 * A skill of a unit. Active skills count down and then shoot a burst of bullets; passive ones only change attributes. This class shoots
 * nothing: how bullets are placed is up to the classes in `skills.ts`.
 */
export class SurviveSkill {
  readonly attributes = new Map<Type, Attribute>();
  attributeDirty = false;
  alive = true;
  /** Rest of the cooldown in ms. */
  timer = 0;
  isActivated = false;
  shooting = false;
  shootCount = 0;
  shootTimer = 0;

  constructor(
    readonly owner: SurviveUnitEntityBase,
    readonly skillConfig: SurviveSkillRow,
    public lv: number,
  ) {
    const row = skillConfig;
    for (const type of SurviveConst.SkillAttributes) this.attributes.set(type, new Attribute(type, 0));
    const values: Partial<Record<Type, number>> = {
      [Type.Damage]: row.atk,
      [Type.SkillCd]: row.cd,
      [Type.SkillDuration]: row.duration,
      [Type.DamageCd]: row.durhitcd,
      [Type.BulletCount]: row.bulletCount,
      [Type.HitRange]: row.hitRange,
      [Type.BulletMoveSpeed]: row.bulletSpeed,
      [Type.RepelSpeed]: row.repelSpeed,
      [Type.RepelTime]: row.repelTime,
    };
    for (const [type, value] of Object.entries(values)) {
      const attribute = this.attributes.get(Number(type))!;
      attribute.baseValue = value;
      attribute.updateCurrentValue();
    }
    this.startSkill();
  }

  // ---- attributes

  protected attributeOf(type: Type): number {
    return this.attributes.get(type)?.currentValue ?? 0;
  }
  addAddition(type: Type, percent: number, value: number): void {
    this.attributes.get(type)?.addAddition(percent, value);
    this.attributeDirty = true;
  }
  setAddition(type: Type, percent: number, value: number): void {
    this.attributes.get(type)?.setAddition(percent, value);
    this.attributeDirty = true;
  }
  getRealAtk(): number {
    return Math.floor(this.attributeOf(Type.Damage) * (1 + this.attributeOf(Type.LastDamage) / 100));
  }
  getRealHitCd(): number {
    return this.attributeOf(Type.DamageCd);
  }
  getRealSkillCd(): number {
    return this.attributeOf(Type.SkillCd) / (1 + this.attributeOf(Type.SkillCdSpeed) / 100);
  }
  getAddHitRange(): number {
    const range = this.attributes.get(Type.HitRange)!;
    return range.currentValue - range.baseValue;
  }

  GetBulletAttr(): BulletRecord {
    return {
      skillId: this.skillConfig.id,
      atk: this.getRealAtk(),
      hp: this.owner.skillPenetrate + 1,
      speed: this.attributeOf(Type.BulletMoveSpeed),
      durhitcd: this.getRealHitCd(),
      duration: this.attributeOf(Type.SkillDuration),
      baseHitRange: this.attributes.get(Type.HitRange)!.baseValue,
      hitRange: this.getAddHitRange(),
      criHit: this.attributeOf(Type.CriticalHit),
      criHitDamage: this.attributeOf(Type.CriticalHitDamage),
      floatDamage: this.attributeOf(Type.FloatingDamage),
      repelSpeed: this.attributeOf(Type.RepelSpeed),
      repelTime: this.attributeOf(Type.RepelTime),
    };
  }

  // ---- frames

  onUpdate(ms: number): void {
    if (!this.alive || this.skillConfig.castType === 2) return;
    if (this.attributeDirty) {
      this.attributeDirty = false;
      this.onChangeAddition();
    }
    this.timer -= ms;
    if (this.timer <= 0) {
      this.isActivated = true;
      this.timer = this.getRealSkillCd();
      this.skillActive();
    }
    if (!this.shooting) return;
    this.shootTimer -= ms;
    if (this.shootTimer <= 0) this.shootBullet();
  }

  /** Begins a burst. */
  protected skillActive(): void {
    this.shooting = true;
    this.shootCount = Math.floor(this.attributeOf(Type.BulletCount));
    this.shootTimer = 0;
  }

  /** Counts one shot of the burst. */
  protected shootBullet(): void {
    this.playSound();
    this.shootTimer = this.getRealHitCd();
    if (--this.shootCount <= 0) this.shooting = false;
  }

  protected playSound(): void {
    SurviveBattleManager.ins().playSound(this.skillConfig.useSoundName);
  }

  /** Creates a bullet, by default at the place of the owner. */
  fire(Bullet: BulletClass, position: XY | null = null, ...extra: unknown[]): SurviveBulletEntityBase {
    const { entityLayer } = SurviveBattleManager.ins();
    const { id } = this.skillConfig;
    return entityLayer.createBulletWithInfo(id, Bullet, this.owner, 1, position, this.GetBulletAttr(), ...extra)[0];
  }

  stopSkill(): void {
    this.alive = false;
  }

  protected startSkill(): void {}
  /** Called when a new level has changed the skill. */
  upgradeSkill(): void {}
  protected onChangeAddition(): void {}
}
