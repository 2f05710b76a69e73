import type { Contender, FightSkill } from './rounds';
import { Attr, BuffStateKind } from './types';

/** A buff or debuff on a fighter. */
export interface Effect {
  buff: number;
  kind: BuffStateKind;
  /** Remaining turns of the fighter. */
  left: number;
  raises?: { attribute: Attr; by: number };
  /** Health that the effect removes in every turn. */
  takes?: number;
  /** The part of a skill that causes it. Using this skill again renews the effect; effects of different skills add up. */
  source: object;
}

const BASE: Partial<Record<Attr, number>> = {
  [Attr.Critical]: 0.15,
  [Attr.Combo]: 0.12,
  [Attr.Evade]: 0.05,
  [Attr.Counter]: 0.1,
};
/** Offset from the id of a chance to the id of the attribute that reduces it. */
const AGAINST = 50;
export const RATE = 10_000;

/** A fighter during the calculation of a fight. */
export class FightSide {
  readonly pos: number;
  /** Full health. */
  readonly most: number;
  hp: number;
  shield = 0;
  /** Number of times that the fighter has lost all health. A skill can revive him. */
  falls = 0;
  /** Number of skills that the fighter has used in turn. */
  private used = 0;
  effects: readonly Effect[] = [];
  /** Share of the full health with which the fighter can still be revived. */
  private revival: number;

  constructor(readonly contender: Contender) {
    this.pos = contender.pos;
    this.most = this.value(Attr.Hp) || 1;
    this.hp = contender.hp ?? this.most;
    this.revival = Math.max(0, ...contender.skills.map(({ revives = 0 }) => revives));
  }

  value(attribute: Attr): number {
    const own = this.contender.attrs[attribute] ?? 0;
    const more = this.effects.reduce((sum, { raises }) => sum + (raises?.attribute === attribute ? raises.by : 0), 0);
    return attribute === Attr.Attack ? own * (1 + more) : own + more;
  }

  /** Probability of an effect on the opponent. */
  chance(attribute: Attr, other: FightSide): number {
    return (BASE[attribute] ?? 0) + (this.value(attribute) - other.value(attribute + AGAINST)) / RATE;
  }

  /** The skill for combos and counters. */
  get plain(): FightSkill {
    return this.contender.plain ?? this.contender.skills[0];
  }

  /** The skill whose turn it is. */
  nextSkill(): FightSkill {
    const { skills } = this.contender;
    return skills[this.used++ % skills.length];
  }

  get isHeld(): boolean {
    return this.effects.some(({ kind }) => kind === BuffStateKind.Stun || kind === BuffStateKind.Freeze);
  }

  add(effect: Effect): void {
    this.effects = [...this.effects.filter(({ source }) => source !== effect.source), effect];
  }

  /**
   * Counts a turn for the effects that existed at its start. Returns the buffs that have ended, without those that another skill keeps up.
   */
  endTurn(before: readonly Effect[]): Effect[] {
    for (const effect of before) effect.left--;
    const ended = this.effects.filter(({ left }) => left <= 0);
    this.effects = this.effects.filter(({ left }) => left > 0);
    return ended.filter(({ buff }, i) => ![...ended.slice(0, i), ...this.effects].some((other) => other.buff === buff));
  }

  /** Revives a fallen fighter, once. Returns his health, or 0 if no skill revives him. */
  revive(): number {
    const health = Math.round(this.revival * this.most);
    this.revival = 0;
    if (health) this.hp = health;
    return health;
  }
}
