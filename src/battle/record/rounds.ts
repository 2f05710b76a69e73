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

/** Somebody who takes part in a fight that is worked out here. */
export interface Contender {
  pos: number;
  attrs: Changes;
  skills: readonly number[];
  /** A skill effect that its blows leave behind, and how often, from 0 to 1. */
  burns?: { buff: number; chance: number };
}

export interface Rounds {
  events: EventRecord[];
  win: boolean;
  /** Position → damage that it has done. */
  damage: Record<string, number>;
}

const MOST_ROUNDS = 20;
const CRITICAL = 0.2;
const COMBO = 0.15;
const COUNTER = 0.1;
const BURN_ROUNDS = 3;
const BURN_SHARE = 0.04;

interface State extends Contender {
  hp: number;
  burning: number;
}

/**
 * Works out a fight round by round. The faster one begins; blows can be critical, miss, be answered or repeated. A fight without
 * an end is lost by the left side.
 */
export function fightOut(left: Contender, right: Contender, random: () => number): Rounds {
  const [a, b] = [left, right].map((one): State => ({ ...one, hp: one.attrs[Attr.MaxHp] ?? 1, burning: 0 }));
  const damage: Record<string, number> = { [a.pos]: 0, [b.pos]: 0 };
  const speed = (one: State) => one.attrs[Attr.Speed] ?? 0;
  const order = speed(b) > speed(a) ? [b, a] : [a, b];
  const events: EventRecord[] = [{ typ: EventType.Round, i: 0, es: [] }];

  const hurt = (by: number, target: State, value: number): void => {
    target.hp -= value;
    damage[by] += value;
  };
  const fallen = (target: State): EventRecord[][] => (target.hp <= 0 ? [[{ typ: EventType.Dead, t: target.pos }]] : []);

  const blow = (from: State, to: State): EventRecord => {
    const event = { typ: EventType.ChangeHp, c: from.pos, t: to.pos };
    const dodges = random() < Math.min(0.25, 0.03 + Math.max(0, speed(to) - speed(from)) / 1000);
    if (dodges) return { ...event, as: [HitKind.Dodge] };
    const critical = random() < CRITICAL;
    const strength = (from.attrs[Attr.Attack] ?? 1) * (0.9 + random() * 0.2) * (critical ? 1.8 : 1);
    const value = Math.max(1, Math.round(strength - (to.attrs[Attr.Defence] ?? 0) * 0.5));
    hurt(from.pos, to, value);
    return { ...event, as: [critical ? HitKind.Critical : HitKind.Normal], vs: { [Attr.Hp]: -value } };
  };

  const cast = (from: State, to: State, kind: UseSkillKind): EventRecord => {
    const skill = from.skills[Math.floor(random() * from.skills.length)];
    const es: EventRecord[][] = [[blow(from, to)]];
    if (from.burns && to.hp > 0 && !to.burning && random() < from.burns.chance) {
      to.burning = BURN_ROUNDS;
      es.push([{ typ: EventType.AddBuff, i: from.burns.buff, c: from.pos, t: to.pos, as: [BuffStateKind.Burn, 1] }]);
    }
    const behaviour = { typ: EventType.SkillBehavior, i: skill, c: from.pos, t: to.pos, es };
    return { typ: EventType.UseSkill, i: skill, c: from.pos, as: [kind], es: [[behaviour]] };
  };

  /** Fire goes on by itself, and goes out. */
  const burn = (one: State, other: State): EventRecord[][] => {
    if (!one.burning || !other.burns) return [];
    const value = Math.max(1, Math.round((one.attrs[Attr.MaxHp] ?? 1) * BURN_SHARE));
    const { buff } = other.burns;
    hurt(other.pos, one, value);
    const kind = [BuffEffectKind.State, BuffStateKind.Burn];
    const pain = { typ: EventType.BuffEffect, i: buff, c: other.pos, t: one.pos, as: kind, vs: { [Attr.Hp]: -value } };
    const ends = --one.burning === 0 && one.hp > 0;
    const out = { typ: EventType.RemoveBuff, i: buff, t: one.pos, as: [BuffStateKind.Burn, 0] };
    return [[pain], ...(ends ? [[out]] : []), ...fallen(one)];
  };

  const goOn = () => a.hp > 0 && b.hp > 0;
  for (let round = 1; round <= MOST_ROUNDS && goOn(); round++) {
    const es: EventRecord[][] = [];
    for (const [i, from] of order.entries()) {
      const to = order[1 - i];
      if (!goOn()) break;
      es.push(...burn(from, to));
      if (!goOn()) break;
      es.push([cast(from, to, UseSkillKind.Normal)]);
      if (goOn() && random() < COMBO) es.push([cast(from, to, UseSkillKind.Combo)]);
      if (goOn() && random() < COUNTER) es.push([cast(to, from, UseSkillKind.Counter)]);
      es.push(...fallen(to), ...fallen(from));
    }
    events.push({ typ: EventType.Round, i: round, es });
  }
  return { events, win: b.hp <= 0 && a.hp > 0, damage };
}
