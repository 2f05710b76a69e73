import { Attribute } from '../base/Attribute';

/** Attributes of units and skills. Operators' tables use these numbers. */
export enum SurviveAttributeType {
  MaxHealth = 1,
  Damage = 2,
  /** World units per second. */
  MoveSpeed = 3,
  /** Radius of bullets in px. */
  HitRange = 4,
  BulletCount = 5,
  /** Lifetime of bullets in ms; 0 is unlimited. */
  SkillDuration = 6,
  SkillCd = 7,
  /** Experience that an enemy drops; for the player a bonus in percent. */
  AnimaDrop = 8,
  /** Chance in percent. */
  CriticalHit = 10,
  /** Additional damage of critical hits in percent. */
  CriticalHitDamage = 11,
  /** Chance in percent. */
  Dodge = 12,
  /** In percent. */
  DamageReduction = 14,
  BulletMoveSpeed = 19,
  DamageCd = 20,
  LastDamage = 33,
  /** Range of random deviations from the damage in percent. */
  FloatingDamage = 36,
  PickDistance = 37,
  MaxHpPer = 38,
  CollideCd = 40,
  FollowCd = 41,
  SkillCdSpeed = 43,
  RepelSpeed = 44,
  RepelTime = 45,
  SkillPenetrate = 125,
}

const T = SurviveAttributeType;

export const SurviveConst = {
  SurviveAttributeType,
  SurviveAttribute: Attribute,
  /** Attributes of every skill. */
  SkillAttributes: [
    T.Damage,
    T.HitRange,
    T.BulletCount,
    T.SkillDuration,
    T.SkillCd,
    T.AnimaDrop,
    T.CriticalHit,
    T.CriticalHitDamage,
    T.BulletMoveSpeed,
    T.DamageCd,
    T.LastDamage,
    T.FloatingDamage,
    T.SkillCdSpeed,
    T.RepelSpeed,
    T.RepelTime,
  ],
};

export const SURVIVE_PIXELS_PER_UNIT = 50;
/** Draws the bodies of all entities. */
export const SURVIVE_DEBUG_BODIES = false;

/** Collision categories. */
export const Bits = {
  None: 0,
  Player: 1,
  Enemy: 2,
  PlayerBullet: 4,
  EnemyBullet: 8,
  Prop: 16,
  PickRange: 32,
};
