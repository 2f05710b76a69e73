/*
 * Works out a hit between two heroes and describes it for the display. The two attack functions
 * choose the base value and whether a critical hit is possible; `strike` then computes the amount,
 * `heroGetDamage` takes it from shield and health, and stolen health goes back through
 * `heroRestoreHp`. Health, shield, energy and records change at once, while the step functions
 * only turn the finished `Hit` into steps afterwards.
 */
import type { Battle } from './battle';
import type { TeamFightHeroSetData } from './hero';
import { step } from './script';
import { DamageKind, type Step } from './steps';
import { FULL, Value } from './values';

type Hero = TeamFightHeroSetData;

/** Result of a hit. */
export interface Hit {
  isCri: boolean;
  /** Total damage, the part taken from health, and the part absorbed by the shield. */
  lastDamage: number;
  /**
   * Together with `shield` this can be less than `lastDamage`, because damage beyond the remaining
   * health is cut off.
   */
  realDamage: number;
  shield: number;
  defEnergy: number;
  /** Health stolen by the attacker, and the part he could use. */
  suck: number;
  sucked: number;
}

/**
 * Keeps the divisor `guard + 100` in `strike` at 1 or more. At this limit the factor is 1 + 99 /
 * 1, so the damage is multiplied by 100.
 */
const LEAST_DEFENCE = -99;

/** The damage reduces the shield first, then the health. */
export function heroGetDamage(battle: Battle, hero: Hero, damage: number): { realDamage: number; shield: number } {
  const shield = Math.min(damage, hero.getTmpValAttr(Value.Shield));
  const realDamage = Math.min(damage - shield, hero.getTmpValAttr(Value.Hp));
  if (shield) hero.addTmpValAttr(Value.Shield, -shield);
  hero.addTmpValAttr(Value.Hp, -realDamage);
  battle.recordOf(hero).getDamage += damage;
  // The buffs run after shield and health have changed, so they already see the new state.
  for (const buff of hero.everyBuff()) buff.onOwnerGetDamage(damage);
  return { realDamage, shield };
}

/** Energy that a hero gains from being hit. */
export const getHitEnergy = (hero: Hero, damage: number): number =>
  Math.max(1, Math.floor(((10 * damage) / Math.max(1, hero.getAttrCurVal(Value.Hp))) * 10));

export interface Healing {
  /** Total healing, including the part above full health; undefined if the hero cannot be healed. */
  restored: number;
  /** Actual increase of health. */
  rise: number;
}

export function heroRestoreHp(battle: Battle, hero: Hero, amount: number): Healing {
  if (hero.forbidHealingCount > 0 || hero.isDie) return { restored: 0, rise: 0 };
  const before = hero.getTmpValAttr(Value.Hp);
  // The outer maximum keeps healing from lowering health that is above the current limit. With 950
  // of 1000, healing 100 gives 1000: `restored` is 100, `rise` 50.
  const after = Math.max(before, Math.min(hero.getAttrCurVal(Value.Hp), before + amount));
  hero.setTmpValAttr(Value.Hp, after);
  battle.recordOf(hero).restore += after - before;
  return { restored: amount, rise: after - before };
}

function strike(battle: Battle, attacker: Hero, target: Hero, base: number, kind: DamageKind, canBeCritical: boolean) {
  const isMagic = kind === DamageKind.Magic;
  const steal =
    attacker.getAttrCurVal(Value.LifeSteal) + attacker.getAttrCurVal(isMagic ? Value.MagicSteal : Value.BlowSteal);
  const chance = attacker.getAttrCurVal(Value.Critical) - target.getAttrCurVal(Value.CriticalResistance);
  // The short circuit matters: a strike that cannot be critical draws no random number, so the
  // later draws of the fight stay the same.
  const isCri = canBeCritical && battle.random.hits(chance);
  const bonus = 1 + attacker.getAttrCurVal(Value.DamageBonus) / FULL;
  const critical = 1 + (isCri ? attacker.getAttrCurVal(Value.CriticalDamage) : 0) / FULL;
  const against = 1 + attacker.checkTargetStateDamageBuff(target) / FULL;
  const raw = Math.max(1, Math.floor(base * bonus * critical * against));

  // True for every kind except blow and magic, so it is wider than `DamageKind.Pure`: the other
  // such kinds skip defence but still meet the reductions below.
  const isPure = kind !== DamageKind.Blow && !isMagic;
  const defence = isPure ? 0 : target.getAttrCurVal(isMagic ? Value.MagicDefence : Value.Defence);
  const guard = Math.max(LEAST_DEFENCE, defence);
  // Defence 50 removes 50 / 150, a third. Each reduction then multiplies what is left, so two of
  // them do not simply add up.
  let left = raw * (1 - guard / (guard + 100));
  if (kind !== DamageKind.Pure)
    for (const reduction of target.getValListAttr(Value.Reductions)) left *= 1 - reduction / FULL;
  const lastDamage = Math.max(1, Math.floor(left));

  const { realDamage, shield } = heroGetDamage(battle, target, lastDamage);
  const defEnergy = getHitEnergy(target, lastDamage);
  target.addTmpValAttr(Value.Energy, defEnergy);
  // Based on the whole damage, including what the shield absorbed.
  const healing =
    steal > 0 ? heroRestoreHp(battle, attacker, Math.max(1, Math.floor((lastDamage * steal) / FULL))) : undefined;
  battle.recordOf(attacker).damage += lastDamage;
  target.addDmgRecord(attacker.uid, lastDamage);
  return { isCri, lastDamage, realDamage, shield, defEnergy, suck: healing?.restored ?? 0, sucked: healing?.rise ?? 0 };
}

export const heroAtkHero = (
  battle: Battle,
  attacker: Hero,
  target: Hero,
  base = attacker.getAttrCurVal(Value.Attack),
  kind = DamageKind.Blow,
): Hit => strike(battle, attacker, target, base, kind, true);

/**
 * Skill power 100 leaves `base` as it is. Unlike a blow, a skill can be critical only while
 * `skillCriCount` is above 0.
 */
export const heroSkillAtkHero = (battle: Battle, attacker: Hero, target: Hero, base: number, kind: DamageKind): Hit =>
  strike(
    battle,
    attacker,
    target,
    base * (attacker.getAttrCurVal(Value.SkillPower) / 100),
    kind,
    attacker.skillCriCount > 0,
  );

// ---- display steps

export const hpStep = (
  { uid }: Hero,
  shown: number,
  real = shown,
  damage = DamageKind.None,
  isCritical = false,
): Step => step('HeroChangeHp', { uid, shown, real, damage, isCritical });
export const shieldStep = ({ uid }: Hero, change: number): Step => step('HeroChangeShield', { uid, change });
export const energyStep = ({ uid }: Hero, change: number): Step => step('HeroChangeEnergy', { uid, change });

/** Display steps of the target: health, shield and energy. */
export const sufferSteps = (target: Hero, hit: Hit, kind: DamageKind): Step[] => [
  hpStep(target, -hit.lastDamage, -hit.realDamage, kind, hit.isCri),
  ...(hit.shield > 0 ? [shieldStep(target, -hit.shield)] : []),
  energyStep(target, hit.defEnergy),
];

/**
 * Goes by `suck`, so an attacker at full health still shows the healing, with a real change of 0.
 */
export const suckSteps = (attacker: Hero, { suck, sucked }: Hit): Step[] =>
  suck > 0 ? [hpStep(attacker, suck, sucked)] : [];

/** Whether a hit has destroyed the shield. */
export const isBroken = (target: Hero, { shield }: Pick<Hit, 'shield'>): boolean =>
  shield > 0 && target.getTmpValAttr(Value.Shield) <= 0;
