import { DamageKind } from '../../../src/modes/teamfight/fight/steps';
import type { BuffEffectRow, BuffRow, Conditions, SkillEntry } from '../../../src/modes/teamfight/fight/tables';
import { Trigger } from '../../../src/modes/teamfight/fight/triggers';
import { Value } from '../../../src/modes/teamfight/fight/values';
import { effectOf, type Movement } from '../show/effects';

// Helpers to define skills, items and races, and to convert them to the tables of the fight.

/** A number in a skill's text, at each of the three levels. */
export interface Amount {
  levels: readonly number[];
  /** Shown as a percentage. */
  isShare: boolean;
}
export const share = (...levels: number[]): Amount => ({ levels, isShare: true });
export const count = (...levels: number[]): Amount => ({ levels, isShare: false });

/** The effect on a target. */
export interface Deed extends Partial<Omit<BuffEffectRow, 'type'>> {
  type: number;
  /** The target, if it differs from that of the rule. */
  to?: number;
}

/** A rule: the trigger, the targets and the effects. */
export interface Rule extends Partial<Omit<BuffRow, 'effect' | 'exEffect' | 'trigger' | 'target' | 'eff' | 'hitEff'>> {
  on: Trigger;
  who: number;
  does: Deed[];
  /** The number of targets. */
  many?: number;
  /** The duration in actions of the target. Undefined: applied once, and its changes are permanent. */
  lasts?: number;
  /** The visual effects at the start and at the hit, in the style of the fighter's race. */
  eff?: Movement;
  hitEff?: Movement;
  /** Another rule that replaces ordinary attacks while this one is active. */
  blows?: Rule[];
}

export interface Ability {
  name: string;
  /** {0}, {1} … are its amounts. */
  says: string;
  amounts: Amount[];
  rules(...amounts: number[]): Rule[];
}

/** The possible targets of a rule. */
export const Who = {
  Self: 1,
  Focus: 2,
  EnemyNear: 3,
  AllyNear: 4,
  EnemiesNear: 5,
  AlliesNear: 6,
  AroundFocus: 9,
  AllEnemies: 12,
  AllAllies: 13,
  OfPeople: 14,
  OfCalling: 15,
  Most: 17,
  Crowd: 101,
  Line: 102,
  OfOtherPeople: 105,
  Hit: 301,
} as const;

// ---- effects

const ofAttack = (percent: number) => ({ valType: 4, valParam: [[1, percent * 100, Value.Attack]] });
const ofHealth = (percent: number) => ({ valType: 4, valParam: [[1, percent * 100, Value.Hp]] });
const plain = (type: number, ...param: number[]): Deed => ({ type, param });

/** Damage as a percentage of the owner's attack or health. */
export const hit = (percent: number, kind = DamageKind.Magic): Deed => ({
  type: 2,
  ...ofAttack(percent),
  param: [kind],
});
export const heal = (percent: number): Deed => ({ type: 6, ...ofAttack(percent) });
/** Healing beyond the full health becomes a shield. */
export const brim = (percent: number): Deed => ({ type: 14, ...ofAttack(percent) });
export const brimByHealth = (percent: number): Deed => ({ type: 14, ...ofHealth(percent) });
export const shield = (percent: number): Deed => ({ type: 1, ...ofAttack(percent) });
export const shieldByHealth = (percent: number): Deed => ({ type: 1, ...ofHealth(percent) });
export const dash = (percent: number, length: number): Deed => ({
  type: 8,
  ...ofAttack(percent),
  param: [length, DamageKind.Blow],
});
export const ambush = (percent: number, range: number): Deed => ({
  type: 19,
  ...ofAttack(percent),
  param: [1, DamageKind.Magic, range],
});

export const push = (tiles: number): Deed => plain(3, tiles);
export const stun = (times = 1): Deed => plain(4, times);
export const raise = (attribute: Value, value: number): Deed => plain(5, value, attribute, 1);
export const raiseBy = (attribute: Value, percent: number): Deed => plain(5, percent * 100, attribute, 2);
/** Reduces the received damage: always, or while the health is below the given percentage. */
export const soften = (percent: number, below = 101): Deed =>
  plain(7, percent * 100, Value.Reductions, 1, 2, below * 100);
export const hide = (): Deed => plain(13, 1);
export const taunt = (): Deed => plain(15);
export const chill = (): Deed => plain(16, 1);
export const join = (people: number): Deed => plain(20, people);
export const burn = (percent: number): Deed => plain(22, percent * 100, 1);
export const swell = (energy: number): Deed => plain(23, energy);
export const again = (percent: number): Deed => plain(24, percent * 100, 1);
export const energy = (amount: number): Deed => plain(25, amount);
export const wound = (): Deed => plain(26, 1);
export const fly = (): Deed => plain(12, 1);
export const improve = (things: number): Deed => plain(30, things);
export const steadfast = (): Deed => plain(32, 1);
export const sharpen = (): Deed => plain(33, 1);
export const finish = (percent: number): Deed => ({
  ...plain(34),
  triggerCond: [[{ id: 11, param: [percent * 100] }]],
});
export const toOthers = (to: number, deed: Deed): Deed => ({ ...deed, to });

// ---- when

const when = (...conditions: [id: number, ...param: number[]][]): Conditions =>
  conditions.map(([id, ...param]) => [{ id, param }]);
/** Condition: an enemy is in range. */
export const IN_REACH = when([1]);
export const CAN_DASH = (length: number): Conditions => when([3, length]);
export const EVERY = (actions: number): Conditions => when([6, actions]);

/** Applied once at the start of the fight. Its changes are permanent. */
export const atStart = (who: number, ...does: Deed[]): Rule => ({ on: Trigger.Start, who, does, triggerTotalCnt: 1 });
/** Applied once at the start of the fight, after all `atStart` rules. Used for items and races. */
export const atOpening = (...does: Deed[]): Rule => ({
  on: Trigger.Opening,
  who: Who.Self,
  does,
  triggerTotalCnt: 1,
});
export const cast = (who: number, ...does: Deed[]): Rule => ({
  on: Trigger.Skill,
  who,
  does,
  triggerCond: IN_REACH,
  aniTime: 1,
});

// ---- the tables

export interface FightRows {
  skills: Record<number, { buff: SkillEntry[] }>;
  buffs: Record<number, BuffRow>;
  effects: Record<number, BuffEffectRow>;
}
export const rows: FightRows = { skills: {}, buffs: {}, effects: {} };

const NONE = {
  triggerTotalCnt: 0,
  targetRange: 0,
  targetCountType: 0,
  targetCountParam: [],
  targetSame: 0,
  duration: 0,
};

/** Adds the rows of a rule. Nine further ids below its own are reserved. */
function addRule(
  id: number,
  race: number,
  { on, who, does, many, lasts, blows = [], eff, hitEff, ...rest }: Rule,
): void {
  const replaced = blows.map((blow, i) => {
    const buff = id + 100 * (i + 1);
    addRule(buff, race, blow);
    return buff;
  });
  const deeds = replaced.length ? [...does, plain(9, ...replaced)] : does;
  const numbered = deeds.map(({ to, ...deed }, i) => {
    const effect = id * 10 + i;
    rows.effects[effect] = { valType: 0, valParam: [], param: [], ...deed };
    return { id: effect, target: to };
  });
  rows.buffs[id] = {
    ...NONE,
    trigger: [on],
    target: who,
    ...(many && { targetCountType: 1, targetCountParam: [[many]] }),
    ...(lasts && { duration: lasts }),
    durType: 1,
    effect: numbered.flatMap(({ id: effect, target }) => (target ? [] : effect)),
    exEffect: numbered.flatMap(({ id: effect, target }) => (target ? { id: effect, target } : [])),
    ...(eff && { eff: effectOf(race, eff) }),
    ...(hitEff && { hitEff: effectOf(race, hitEff) }),
    ...rest,
  };
}

/**
 * Adds an ability and returns its ids at the three levels: first + 1, 2 and 3. `race` determines its colours, `given` when and to whom it
 * is added.
 */
export function addAbility(
  first: number,
  { amounts, rules }: Ability,
  race = 1,
  given: (level: number) => Omit<SkillEntry, 'id'> = () => ({ active: 1, getTarget: Who.Self }),
): number[] {
  return [1, 2, 3].map((level) => {
    const skill = first + level;
    const ids = rules(...amounts.map(({ levels }) => levels[level - 1] ?? levels.at(-1)!)).map((rule, i) => {
      const id = skill * 1000 + i;
      addRule(id, race, rule);
      return id;
    });
    rows.skills[skill] = { buff: [{ ...given(level), id: ids }] };
    return skill;
  });
}
