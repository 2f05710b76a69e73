import { cast, change, death, hit, round } from './events';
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

/** Effect of a skill. Strengths and probabilities are fractions. */
export interface FightSkill {
  id: number;
  /** Ids of the behaviours that display it. */
  actions?: number[];
  /** Total strength relative to a basic attack, and number of hits. */
  strength?: number;
  hits?: number;
  /** Debuff on the opponent. `share` is the fraction of his health lost per round. */
  leaves?: { buff: number; kind: BuffStateKind; rounds: number; chance: number; share?: number };
  /** Always critical. */
  isSure?: boolean;
  /** Temporary increase of an attribute: a fraction of the strength, or a probability. */
  raises?: { buff: number; attribute: Attr; by: number; rounds: number };
  /** Fraction of the fighter's own health that is restored, or added as a shield. */
  heals?: number;
  shields?: number;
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
  /** Skills, used in turn. The first one is also used for combos and counters. */
  skills: readonly FightSkill[];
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

export const MOST_ROUNDS = 20;
const BASE: Changes = { [Attr.Critical]: 0.15, [Attr.Combo]: 0.12, [Attr.Evade]: 0.05, [Attr.Counter]: 0.1 };
const MOST_COMBOS = 2;
const STUN_BUFF = 3002;
/** Offset from the id of a chance to the id of the attribute that reduces it. */
const AGAINST = 50;
const RATE = 10_000;

interface State {
  buff: number;
  kind: BuffStateKind;
  /** Remaining rounds. */
  left: number;
  raises?: { attribute: Attr; by: number };
  /** Health that the effect removes in every round. */
  takes: number;
  by: number;
}

class Side {
  readonly pos: number;
  readonly most: number;
  hp: number;
  shield = 0;
  states: State[] = [];

  constructor(readonly contender: Contender) {
    this.pos = contender.pos;
    this.hp = this.most = this.value(Attr.Hp) || 1;
  }

  value(attribute: Attr): number {
    const own = this.contender.attrs[attribute] ?? 0;
    const more = this.states.reduce((sum, { raises }) => (raises?.attribute === attribute ? sum + raises.by : sum), 0);
    return attribute === Attr.Attack ? own * (1 + more) : own + more;
  }

  /** Probability of an effect on the opponent. */
  chance(attribute: Attr, other: Side): number {
    return (BASE[attribute] ?? 0) + (this.value(attribute) - other.value(attribute + AGAINST)) / RATE;
  }

  get isHeld(): boolean {
    return this.states.some(({ kind }) => kind === BuffStateKind.Stun || kind === BuffStateKind.Freeze);
  }
}

/**
 * Calculates a fight round by round. The faster side starts. If no side wins, the left one loses. The same random numbers give the same
 * fight.
 */
export function fightOut(left: Contender, right: Contender, random: () => number): Rounds {
  const [a, b] = [new Side(left), new Side(right)];
  const order = b.value(Attr.Speed) > a.value(Attr.Speed) ? [b, a] : [a, b];
  const damage: Changes = { [a.pos]: 0, [b.pos]: 0 };
  const events = [round(0)];
  const goesOn = () => a.hp > 0 && b.hp > 0;

  const lose = (side: Side, by: number, value: number): void => {
    side.hp -= value;
    damage[by] = (damage[by] ?? 0) + value;
  };

  /** Adds the death of a fighter without health. */
  const fallen = (side: Side): EventRecord[][] | undefined => (side.hp <= 0 ? [[death(side.pos)]] : undefined);

  /** An attack with its follow-up attacks, each nested in the previous one. */
  const strike = (from: Side, to: Side, by: number, strength: number, hits: number, isSure = false): EventRecord => {
    if (!isSure && random() < to.chance(Attr.Evade, from)) return hit(by, to.pos, HitKind.Dodge, {});
    const isCrit = isSure || random() < from.chance(Attr.Critical, to);
    const force = isCrit ? 2 + from.value(Attr.CriticalDamage) / RATE : 1;
    const attack = from.value(Attr.Attack) * (0.9 + random() * 0.2) * strength * force;
    const more = 1 + (from.value(Attr.MoreDamage) - to.value(Attr.LessDamage)) / RATE;
    const value = Math.max(1, Math.round(Math.max(attack * 0.2, attack - to.value(Attr.Defence) * 0.5) * more));
    const held = Math.min(to.shield, value);
    to.shield -= held;
    lose(to, by, value - held);
    const vs: Changes = { [Attr.Hp]: held - value, ...(held && { [Attr.Shield]: -held }) };
    const next = hits > 1 && to.hp > 0 ? [[strike(from, to, by, strength, hits - 1)]] : fallen(to);
    return hit(by, to.pos, isCrit ? HitKind.Critical : HitKind.Normal, vs, next);
  };

  const leave = (from: Side, to: Side, state: Omit<State, 'by'>): EventRecord => {
    to.states = [...to.states.filter(({ buff }) => buff !== state.buff), { ...state, by: from.pos }];
    return { typ: EventType.AddBuff, i: state.buff, c: from.pos, t: to.pos, as: [state.kind, 1] };
  };

  const use = (skill: FightSkill, from: Side, to: Side, by = from.pos, kind = UseSkillKind.Normal): EventRecord => {
    const { strength = 1, hits = 1, isSure, leaves, raises, heals = 0, shields = 0 } = skill;
    const before = to.hp;
    const es = [[strike(from, to, by, strength / hits, hits, isSure)]];
    const stolen = Math.round(((before - to.hp) * Math.max(0, from.chance(Attr.LifeSteal, to))) / 2);
    const gain = Math.min(from.most - from.hp, stolen + Math.round(heals * from.most));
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
      const { buff, rounds, ...raised } = raises;
      es.push([leave(from, from, { buff, kind: BuffStateKind.None, left: rounds + 1, takes: 0, raises: raised })]);
    }
    if (to.hp > 0 && leaves && random() < leaves.chance) {
      const { buff, kind: state, rounds, share = 0 } = leaves;
      es.push([leave(from, to, { buff, kind: state, left: rounds, takes: Math.round(share * to.most) })]);
    }
    if (to.hp > 0 && !to.isHeld && random() < from.chance(Attr.Stun, to))
      es.push([leave(from, to, { buff: STUN_BUFF, kind: BuffStateKind.Stun, left: 1, takes: 0 })]);
    return cast(skill.id, skill.actions?.[0] ?? skill.id * 10, by, to.pos, es, kind);
  };

  /** Applies buffs and debuffs for a round and removes expired ones. */
  const suffer = (side: Side): EventRecord[][] =>
    side.states.flatMap((state) => {
      const { buff, kind, takes, by } = state;
      const es: EventRecord[][] = [];
      if (takes && side.hp > 0) {
        lose(side, by, takes);
        const as = [BuffEffectKind.State, kind];
        const vs = { [Attr.Hp]: -takes };
        es.push([{ typ: EventType.BuffEffect, i: buff, c: by, t: side.pos, as, vs, es: fallen(side) }]);
      }
      if (--state.left <= 0) es.push([{ typ: EventType.RemoveBuff, i: buff, t: side.pos, as: [kind, 0] }]);
      return es;
    });

  const act = (from: Side, to: Side, turn: number): EventRecord[][] => {
    const { skills } = from.contender;
    const [plain] = skills;
    const es = [[use(skills[turn % skills.length], from, to)]];
    for (let i = 0; i < MOST_COMBOS && goesOn() && random() < from.chance(Attr.Combo, to); i++)
      es.push([use(plain, from, to, from.pos, UseSkillKind.Combo)]);
    if (goesOn() && !to.isHeld && random() < to.chance(Attr.Counter, from))
      es.push([use(to.contender.skills[0], to, from, to.pos, UseSkillKind.Counter)]);
    return es;
  };

  for (let i = 1; i <= MOST_ROUNDS && goesOn(); i++) {
    const es: EventRecord[][] = [];
    for (const [at, from] of order.entries()) {
      const to = order[1 - at];
      const isHeld = from.isHeld;
      if (goesOn()) es.push(...suffer(from));
      if (goesOn() && !isHeld) es.push(...act(from, to, i - 1));
      for (const { pos, skill, every, first = 0 } of from.contender.helpers ?? [])
        if (goesOn() && i % every === first % every) es.push([use(skill, from, to, pos)]);
      if (!goesOn()) break;
    }
    events.push(round(i, es));
  }
  const healths = { [a.pos]: Math.max(0, a.hp), [b.pos]: Math.max(0, b.hp) };
  return { events, win: b.hp <= 0 && a.hp > 0, damage, left: healths };
}
