/*
 * Holds the formulas for hits, damage and healing, and the weighted draw of hero cards.
 * CalculateDamage takes the attacker from a snapshot and the victim from the running battle, then
 * applies hit chance, critical chance, defence, buffs and the critical factor in this order.
 * drawOffer filters the pool through heroesToDraw and picks from it with
 * GetRandomIndexByIdAndWeight. All random numbers come from the battle data, so one more or one
 * fewer draw changes everything that follows for the same seed.
 */
import { Attr, FRAMES, HEAL, MAGIC, PERCENT, PHYSICAL, PURE, DoubleTowerSkillConst as Skill } from '../constants';
import type { Battle } from './step';
import type { DoubleTowerBaseEntity } from './units/DoubleTowerBaseEntity';
import type { DoubleTowerBaseEntitySnapshotData } from './units/snapshot';

/** Results of a hit. */
export const [MISS, NORMAL, CRITICAL] = [0, 1, 2];

export interface DamageResult {
  resType: number;
  damage: number;
}

const [LEAST_SHARE, CRITICAL_FACTOR] = [0.1, 1.5];
/** Types of buffs that increase damage; see `skills/effects`. */
const [BY_VICTIM_HP, ON_SUFFERING, BURNING, POISONED] = [32, 57, 101, 102];

const chance = (value: number): number => Math.min(Math.max(value, 0), 1);

/**
 * Equal hit and dodge give 1, a certain hit. Only dodge beyond the hit value lowers the chance.
 */
export const GetHitRate = (hit: number, dodge: number): number => chance(1 + (hit - dodge) / PERCENT);
export const GetCritRate = (rate: number, resistance: number): number => chance((rate - resistance) / PERCENT);
/**
 * The lower limit of 1 ensures that a critical hit never does less than a normal one, however high
 * the resistance is.
 */
export const GetCritExDamage = (damage: number, resistance: number): number =>
  Math.max(1, CRITICAL_FACTOR + (damage - resistance) / PERCENT);

/**
 * Penetration can cancel defence but not turn it into a bonus. Each bracket keeps at least a
 * tenth, so both together leave at least 1% of the base. If the remaining defence is a quarter of
 * PERCENT and the increase half of it, a base of 100 gives 100 * 0.75 * 1.5 = 112.5.
 */
const damageOf = (
  base: number,
  factor: number,
  defence: number,
  penetration: number,
  increase: number,
  reduction: number,
): number =>
  base *
  factor *
  Math.max(LEAST_SHARE, 1 - Math.max(0, defence - penetration) / PERCENT) *
  Math.max(LEAST_SHARE, 1 + (increase - reduction) / PERCENT);
export const GetPhyDamage = damageOf;
export const GetMagDamage = damageOf;
export const GetPureDamage = damageOf;
/**
 * Unlike damage, healing has no minimum share: strong enough reductions bring it to 0.
 */
export const GetHealNum = (base: number, factor: number, power: number, received: number): number =>
  base * factor * Math.max(0, 1 + (power + received) / PERCENT);

/** Damage type → the victim's defence and the attacker's penetration. */
const DEFENCES: Record<number, [defence: Attr, penetration: Attr]> = {
  [PHYSICAL]: [Attr.Armor, Attr.ArmorPenetration],
  [MAGIC]: [Attr.MagicDefence, Attr.MagicPenetration],
  [PURE]: [Attr.PureDefence, Attr.PurePenetration],
};

/** Buffs of the attacker against burning and poisoned victims. */
function EnhanceDamageByAttackDebuff1(damage: number, attacker: DoubleTowerBaseEntity, victim: DoubleTowerBaseEntity) {
  const buffs = attacker.GetBuffListByEffectType(ON_SUFFERING);
  if (!damage || !buffs.length) return damage;
  if (!victim.IsExistBuffByEffectType(BURNING) && !victim.IsExistBuffByEffectType(POISONED)) return damage;
  // The buffs are added up before they multiply: two of 10% each give 1.2, not 1.21.
  return damage * (1 + buffs.reduce((sum, buff) => sum + buff.GetAttrValueWithLayer(), 0) / PERCENT);
}

/** Additional damage from the victim's maximum HP, for each hero of an occupation on the attacker's side. */
function GetEnhanceDamageByVictimHpPer(battle: Battle, attacker: DoubleTowerBaseEntity, victim: DoubleTowerBaseEntity) {
  let extra = 0;
  for (const buff of attacker.GetBuffListByEffectType(BY_VICTIM_HP)) {
    const heroes = battle.entities.GetCampOccupationNum(attacker.GetCamp(), buff.Data.GetParam ?? 0);
    // With 1000 maximum HP, a buff of 1% and three heroes of the occupation, this adds 30.
    extra += (victim.GetFinalAttr(Attr.MaxHp) * buff.GetAttrValueWithLayer() * heroes) / PERCENT;
  }
  return extra;
}

/** Calculates the actual damage or healing. Uses the attacker's attributes at the time of the attack, and the victim's current ones. */
export function CalculateDamage(
  battle: Battle,
  attacker: DoubleTowerBaseEntitySnapshotData | null | undefined,
  victimId: number,
  base: number,
  noCritical = false,
  canMiss = true,
): DamageResult {
  // A victim that no longer exists, a missing snapshot and an unknown damage type all end as a
  // miss with 0 damage, so callers get a valid result.
  const victim = battle.entities.GetEntityById(victimId);
  if (!victim || !attacker) return { resType: MISS, damage: 0 };
  const type = attacker.GetAttr(Attr.DamageType);
  // Healing returns before the rolls: it can't miss or be critical, and it uses up no random
  // number.
  if (type === HEAL) {
    const heal = GetHealNum(base, 1, attacker.GetAttr(Attr.HealPower), victim.GetFinalAttr(Attr.HealReceived));
    return { resType: NORMAL, damage: whole(heal) };
  }
  const defences = DEFENCES[type];
  if (!defences) return { resType: MISS, damage: 0 };
  const { data } = battle;
  const hits = GetHitRate(attacker.GetAttr(Attr.Hit), victim.GetFinalAttr(Attr.Dodge));
  // The number drawn is at most PERCENT - 1, so a rate of 1 always hits and a rate of 0 always
  // misses. Without canMiss, nothing is drawn.
  if (canMiss && hits * PERCENT <= data.Random(0, PERCENT)) return { resType: MISS, damage: 0 };
  let resType = NORMAL;
  if (!noCritical) {
    let rate = attacker.GetAttr(Attr.Crit);
    // A bonus counts only if the attacker has the attribute and the victim currently carries a
    // buff of the matching type.
    for (const [kind, attribute] of CRIT_BONUSES)
      if (attacker.GetAttr(attribute) && victim.IsExistBuffByEffectType(kind)) rate += attacker.GetAttr(attribute);
    if (victim.GetFinalAttr(Attr.MoveSpeedPercent) < 0) rate += attacker.GetAttr(Attr.CritOnSlowed);
    const critical = GetCritRate(rate, victim.GetFinalAttr(Attr.CritResistance));
    if (data.Random(0, PERCENT) < critical * PERCENT) resType = CRITICAL;
  }
  let damage = damageOf(
    base,
    1,
    victim.GetFinalAttr(defences[0]),
    attacker.GetAttr(defences[1]),
    attacker.GetAttr(Attr.DamageIncrease),
    victim.GetFinalAttr(Attr.DamageReduction),
  );
  // The attacker may be gone by the time of the hit. His snapshot still counts then, but the buffs
  // that need the living entity are left out.
  const entity = battle.entities.GetEntityById(attacker.Id);
  if (entity) {
    damage = EnhanceDamageByAttackDebuff1(damage, entity, victim);
    // Added after damageOf, so the victim's defence and reduction don't lower this part.
    damage += GetEnhanceDamageByVictimHpPer(battle, entity, victim);
  }
  // Multiplying last makes a critical hit raise the additional damage too.
  if (resType === CRITICAL)
    damage *= GetCritExDamage(attacker.GetAttr(Attr.CritDamage), victim.GetFinalAttr(Attr.CritDamageResistance));
  return { resType, damage: whole(damage) };
}
/**
 * Object keys are strings, while the buff types are compared as numbers, hence the conversion.
 */
const CRIT_BONUSES = Object.entries(Skill.BuffCritAttrMap).map(([kind, attribute]) => [Number(kind), attribute]);

/** Rounds down, but tolerates rounding errors just below a whole number. */
const whole = (value: number): number => Math.floor(value + 1e-7);

/** Returns the index of a random entry by weight; -1 if all weights are 0. */
export function GetRandomIndexByIdAndWeight(battle: Battle, list: readonly { weight: number }[]): number {
  const total = list.reduce((sum, { weight }) => sum + Math.max(weight, 0), 0);
  if (!total) return -1;
  let left = battle.data.Random(0, total);
  // With the weights 60 and 40, the numbers 0 to 59 select index 0 and 60 to 99 index 1. The
  // comparison must stay strict, or an entry with the weight 0 could be selected.
  return list.findIndex(({ weight }) => {
    left -= Math.max(weight, 0);
    return left < 0;
  });
}

/** The heroes whose cards can be drawn. Heroes with the maximum number of stars have the weight 0. */
export function heroesToDraw(battle: Battle, pool: readonly number[], camp: 1 | 2): { id: number; weight: number }[] {
  const rows = battle.tables.DoubleTowerHeroConfig;
  return pool.flatMap((id) => {
    // The index is the current number of stars, 0 for a hero not yet seated. Heroes without a row
    // are left out as well.
    const weight = rows?.[id]?.weight[battle.data.GetHeroStarByHeroId(id, camp)] ?? 0;
    return weight > 0 ? [{ id, weight }] : [];
  });
}

/** Draws up to three different heroes. */
export function drawOffer(battle: Battle, pool: readonly number[], camp: 1 | 2, count = 3): number[] {
  const left = heroesToDraw(battle, pool, camp);
  const offer: number[] = [];
  while (offer.length < count && left.length) {
    // Removing the drawn hero prevents duplicates, and a small pool gives a shorter offer.
    // heroesToDraw must have dropped the weights of 0: for an index of -1, splice would remove the
    // last hero.
    const [drawn] = left.splice(GetRandomIndexByIdAndWeight(battle, left), 1);
    offer.push(drawn.id);
  }
  return offer;
}

/**
 * Rounds up, so the display reaches 0 only when no frame is left.
 */
export const seconds = (frames: number): number => Math.ceil(frames / FRAMES);
