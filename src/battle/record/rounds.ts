import { cast, change, death, hit, revival, round } from './events';
import { type Effect, FightSide, RATE } from './FightSide';
import {
  Attr,
  BuffEffectKind,
  BuffStateKind,
  type Changes,
  type EventRecord,
  EventType,
  HitKind,
  UseSkillKind,
} from './types';

/** Debuff on the opponent for some of his turns. `share` is the fraction of his health lost per turn. */
export interface Debuff {
  buff: number;
  kind: BuffStateKind;
  rounds: number;
  chance: number;
  share?: number;
}

/**
 * Effect of a skill. Strengths and probabilities are fractions. Complete fighters are stored for months, so add only optional members here
 * and in `Contender`.
 */
export interface FightSkill {
  id: number;
  /** Ids of the behaviours that display it. */
  actions?: number[];
  /** Total strength relative to a basic attack, and number of hits. */
  strength?: number;
  hits?: number;
  leaves?: Debuff;
  /** Another debuff with its own chance, such as that of an artifact's element. */
  alsoLeaves?: Debuff;
  /** All hits are critical and cannot be evaded. */
  isSure?: boolean;
  /** Increase of an attribute for the fighter's next `rounds` turns: a fraction of the strength, or a probability. */
  raises?: { buff: number; attribute: Attr; by: number; rounds: number };
  /** Fraction of the fighter's own health that is restored, or added as a shield. */
  heals?: number;
  shields?: number;
  /** The owner is revived with this fraction of his health when he falls for the first time. */
  revives?: number;
}

/** A helper of a fighter: pet, artifact or elf. */
export interface Helper {
  pos: number;
  skill: FightSkill;
  /** Number of rounds between its actions. */
  every: number;
  /** The first round in which the helper acts; otherwise it acts in the last round of each of its cycles. */
  first?: number;
}

export interface Contender {
  pos: number;
  attrs: Changes;
  /** Health at the start, if the fighter is wounded. `attrs` contains his full health. */
  hp?: number;
  /** Skills, used in turn. */
  skills: readonly FightSkill[];
  /** The skill for combos and counters; by default the first one. */
  plain?: FightSkill;
  helpers?: readonly Helper[];
}

export interface Rounds {
  events: EventRecord[];
  win: boolean;
  /** Position → damage dealt. */
  damage: Changes;
  /** Remaining values of both fighters. */
  left: Changes;
}

/** Options for the length of a fight. */
export interface Pace {
  /** Factor for the damage of all attacks in a round. */
  force?(round: number): number;
  /**
   * Maximum number of helpers that act at the same time. A helper that defeats the opponent acts alone, so that no other one hits a dead
   * fighter.
   */
  atOnce?: number;
}

export const MOST_ROUNDS = 20;
const MOST_COMBOS = 2;
/** Buff of the attribute `Stun`. */
const STUN = { buff: 3002, kind: BuffStateKind.Stun };

/**
 * Calculates a fight round by round. The faster side starts; if both are equally fast, chance decides. If no side wins, the left one loses.
 * The same random numbers give the same fight.
 */
export function fightOut(
  left: Contender,
  right: Contender,
  random: () => number,
  { force = () => 1, atOnce = 1 }: Pace = {},
): Rounds {
  const [a, b] = [new FightSide(left), new FightSide(right)];
  const lead = a.value(Attr.Speed) - b.value(Attr.Speed) || 0.5 - random();
  const order = lead < 0 ? [b, a] : [a, b];
  const damage: Changes = { [a.pos]: 0, [b.pos]: 0 };
  const events = [round(0)];
  const goesOn = () => a.hp > 0 && b.hp > 0;

  /** Takes health from a fighter. Returns the events of his death and revival. */
  const lose = (side: FightSide, by: number, value: number): EventRecord[][] => {
    side.hp -= value;
    damage[by] = (damage[by] ?? 0) + value;
    if (side.hp > 0) return [];
    side.falls++;
    const revived = side.revive();
    return [[death(side.pos)], ...(revived ? [[revival(side.pos, revived)]] : [])];
  };

  /** One hit of a skill with the `left - 1` following ones, each nested in the previous one. */
  const strike = (from: FightSide, to: FightSide, by: number, skill: FightSkill, left: number): EventRecord => {
    const { strength = 1, hits = 1, isSure } = skill;
    const next = () => (left > 1 && to.hp > 0 ? [[strike(from, to, by, skill, left - 1)]] : []);
    if (!isSure && random() < to.chance(Attr.Evade, from)) return hit(by, to.pos, HitKind.Dodge, {}, next());
    const isCrit = isSure || random() < from.chance(Attr.Critical, to);
    const factor = isCrit ? 2 + from.value(Attr.CriticalDamage) / RATE : 1;
    const attack = from.value(Attr.Attack) * (0.9 + random() * 0.2) * strength * factor;
    const more = 1 + (from.value(Attr.MoreDamage) - to.value(Attr.LessDamage)) / RATE;
    const all = Math.max(attack * 0.2, attack - to.value(Attr.Defence) * 0.5) * more * force(events.length);
    const value = Math.max(1, Math.round(all / hits));
    const held = Math.min(to.shield, value);
    to.shield -= held;
    const fallen = lose(to, by, value - held);
    const vs: Changes = { [Attr.Hp]: held - value, ...(held && { [Attr.Shield]: -held }) };
    return hit(by, to.pos, isCrit ? HitKind.Critical : HitKind.Normal, vs, [...fallen, ...next()]);
  };

  const leave = (from: FightSide, to: FightSide, effect: Effect): EventRecord => {
    to.add(effect);
    return { typ: EventType.AddBuff, i: effect.buff, c: from.pos, t: to.pos, as: [effect.kind, 1] };
  };

  const use = (
    skill: FightSkill,
    from: FightSide,
    to: FightSide,
    by = from.pos,
    kind = UseSkillKind.Normal,
  ): EventRecord => {
    const { hits = 1, leaves, alsoLeaves, raises, heals = 0, shields = 0 } = skill;
    const before = damage[by] ?? 0;
    const es = [[strike(from, to, by, skill, hits)]];
    const stolen = ((damage[by] ?? 0) - before) * Math.max(0, from.chance(Attr.LifeSteal, to));
    const gain = Math.min(from.most - from.hp, Math.round(stolen) + Math.round(heals * from.most));
    if (gain > 0) {
      from.hp += gain;
      es.push([change(from.pos, from.pos, { [Attr.Hp]: gain })]);
    }
    if (shields) {
      const shield = Math.round(shields * from.most);
      from.shield += shield;
      es.push([change(from.pos, from.pos, { [Attr.Shield]: shield })]);
    }
    if (raises) {
      const { buff, rounds } = raises;
      es.push([leave(from, from, { buff, kind: BuffStateKind.None, left: rounds, raises, source: raises })]);
    }
    for (const source of [leaves, alsoLeaves]) {
      if (!source || to.hp <= 0 || random() >= source.chance) continue;
      const { buff, kind: state, rounds, share = 0 } = source;
      es.push([leave(from, to, { buff, kind: state, left: rounds, takes: Math.round(share * to.most), source })]);
    }
    if (to.hp > 0 && !to.isHeld && random() < from.chance(Attr.Stun, to))
      es.push([leave(from, to, { ...STUN, left: 1, source: STUN })]);
    return cast(skill.id, skill.actions?.[0] ?? skill.id * 10, by, to.pos, es, kind);
  };

  /** Lets burns and similar debuffs take health. */
  const suffer = (side: FightSide, effects: readonly Effect[], by: number): EventRecord[][] =>
    effects.flatMap(({ buff, kind, takes }) => {
      if (!takes || !goesOn()) return [];
      const es = lose(side, by, takes);
      const as = [BuffEffectKind.State, kind];
      return [[{ typ: EventType.BuffEffect, i: buff, c: by, t: side.pos, as, vs: { [Attr.Hp]: -takes }, es }]];
    });

  const act = (from: FightSide, to: FightSide): EventRecord[][] => {
    const es = [[use(from.nextSkill(), from, to)]];
    for (let i = 0; i < MOST_COMBOS && goesOn() && random() < from.chance(Attr.Combo, to); i++)
      es.push([use(from.plain, from, to, from.pos, UseSkillKind.Combo)]);
    if (goesOn() && !to.isHeld && random() < to.chance(Attr.Counter, from))
      es.push([use(to.plain, to, from, to.pos, UseSkillKind.Counter)]);
    return es;
  };

  /** The actions of the helpers whose turn it is. Those in the same group act at the same time. */
  const help = (from: FightSide, to: FightSide, round: number): EventRecord[][] => {
    const groups: EventRecord[][] = [];
    let startsGroup = true;
    for (const { pos, skill, every, first = 0 } of from.contender.helpers ?? []) {
      if (!goesOn() || round % every !== first % every) continue;
      const { falls } = to;
      const event = use(skill, from, to, pos);
      const isDeadly = to.falls > falls;
      if (startsGroup || isDeadly || groups.at(-1)!.length >= atOnce) groups.push([]);
      groups.at(-1)!.push(event);
      startsGroup = isDeadly;
    }
    return groups;
  };

  for (let i = 1; i <= MOST_ROUNDS && goesOn(); i++) {
    const es: EventRecord[][] = [];
    for (const [at, from] of order.entries()) {
      const to = order[1 - at];
      const { effects, isHeld } = from;
      es.push(...suffer(from, effects, to.pos));
      if (goesOn() && !isHeld) es.push(...act(from, to));
      es.push(...help(from, to, i));
      if (!goesOn()) break;
      for (const { buff, kind } of from.endTurn(effects))
        es.push([{ typ: EventType.RemoveBuff, i: buff, t: from.pos, as: [kind, 0] }]);
    }
    events.push(round(i, es));
  }
  const healths = { [a.pos]: Math.max(0, a.hp), [b.pos]: Math.max(0, b.hp) };
  return { events, win: b.hp <= 0 && a.hp > 0, damage, left: healths };
}
