import {
  Attr,
  BuffStateKind,
  type EventRecord,
  EventType,
  type FightRecord,
  UseSkillKind,
} from '../../../src/battle/record/types';
import type { Tables } from '../../../src/core/config/rows';
import type { Battle } from '../../../src/modes/doubleTower/battle/step';
import { UNDECIDED, WON } from '../../../src/modes/doubleTower/constants';
import { type LineUp, Result } from '../../../src/modes/teamfight/fight/records';
import { simulate } from '../../../src/modes/teamfight/fight/simulate';
import { RunwayKind, type Step } from '../../../src/modes/teamfight/fight/steps';
import { Value } from '../../../src/modes/teamfight/fight/values';
import { Referee } from './Referee';

/** Chinese numerals in the texts of skills. */
const NUMERALS = '零一二三四五六七八九十';
const valueOf = (digits: string): number =>
  /\d/.test(digits) ? Number(digits) : NUMERALS.indexOf(digits.replace('两', '二'));

/** The number that a text states at the place of the first group of `pattern`. */
export function numberIn(words: string, pattern: RegExp): number | undefined {
  const found = pattern
    .exec(words)
    ?.slice(1)
    .find((group) => group);
  return found === undefined ? undefined : valueOf(found);
}

/** The description of a skill, without marks. */
export function describe({ SkillConfig, LanguageConfig }: Tables, skill: number): string {
  const { desc = 0 } = SkillConfig?.[skill] ?? {};
  return (LanguageConfig?.[desc]?.cn ?? '').replace(/<\/?\w+>/g, '');
}

/**
 * How texts state the duration of an effect, and its duration if it comes from elsewhere: a chance to stun, a quenched artifact, an awakened
 * elf or a further skill of an ancestor.
 */
const ROUNDS: Partial<Record<BuffStateKind, [stated: RegExp, otherwise: number]>> = {
  [BuffStateKind.Stun]: [/晕眩(.)回合/, 1],
  [BuffStateKind.Freeze]: [/冰冻(?:对手)?(.)回合/, 1],
  [BuffStateKind.Burn]: [/灼烧(.)回合/, 3],
  [BuffStateKind.None]: [/持续(.)回合|此后(.)回合/, 2],
};
const HOLDS = [BuffStateKind.Stun, BuffStateKind.Freeze];
const HEALS = /恢复\D*([\d.]+)%生命/;
const SHIELDS = /([\d.]+)%生命的护盾/;

/** Follows an ordinary fight. */
export function judgeRounds(tables: Tables, { entitys, events, win, left = {} }: FightRecord): string[] {
  const referee = new Referee(
    entitys.map(({ pos, maxHp = 0, vars }) => ({ who: pos, side: pos, full: maxHp, health: vars?.[Attr.Hp] })),
  );
  /** Whose turn it is, and whether he still has to act. */
  let now = { who: 0, isWaiting: false };
  let met: number[] = [];

  /** Begins the turn of a fighter with his first event in a round. */
  const next = (who: number): void => {
    if (met.includes(who)) return;
    if (now.isWaiting) referee.rest(now.who);
    now = { who, isWaiting: who !== 0 && !referee.isHeld(who) };
    met.push(who);
    if (who) referee.turn(who);
  };

  const follow = (
    { typ, i = 0, c = 0, t = 0, as: [kind = 0] = [], vs = {}, es = [] }: EventRecord,
    skill = 0,
  ): void => {
    const isFighter = Math.abs(c) === 1;
    if (typ === EventType.UseSkill && kind === UseSkillKind.Normal) next(Math.sign(c));
    if (typ === EventType.UseSkill && isFighter) {
      referee.act(c);
      if (c === now.who) now.isWaiting = false;
    }
    if (typ === EventType.BuffEffect || typ === EventType.RemoveBuff) next(t);
    if (typ !== EventType.Relive && (vs[Attr.Hp] || vs[Attr.Shield]))
      referee.change(t, vs[Attr.Hp] ?? 0, vs[Attr.Shield]);
    const words = describe(tables, skill);
    if (typ === EventType.ChangeVar) {
      if (vs[Attr.Hp]) referee.checkGain(t, vs[Attr.Hp], numberIn(words, HEALS), true);
      if (vs[Attr.Shield]) referee.checkGain(t, vs[Attr.Shield], numberIn(words, SHIELDS));
    }
    if (typ === EventType.AddBuff) {
      const [stated, otherwise] = ROUNDS[kind as BuffStateKind]!;
      const turns = numberIn(words, stated) ?? otherwise;
      referee.begin(t, `${i}`, turns, HOLDS.includes(kind));
    }
    if (typ === EventType.RemoveBuff) referee.end(t, `${i}`);
    if (typ === EventType.Dead) referee.die(t);
    if (typ === EventType.Relive) referee.revive(t, vs[Attr.Hp]);
    for (const event of es.flat()) follow(event, typ === EventType.UseSkill ? i : skill);
  };

  for (const { es = [] } of events.slice(1)) {
    met = [];
    for (const event of es.flat()) follow(event);
    // A held fighter may have no event.
    for (const who of [1, -1, 0]) next(who);
  }
  return referee.finish(win === 1, left);
}

/** How texts of team fights state durations, by the kind of step that reports the effect. */
const ACTIONS: Partial<Record<Step['kind'], RegExp>> = {
  Burn: /灼烧(\d)次行动/,
  IceCold: /迟缓(\d)次行动/,
  Lurk: /隐身(\d)次行动/,
  HeroModifyAttr: /防御提高.*?，持续(\d)次行动/,
};

/** Calculates a team fight and follows it. */
export function judgeTeams(tables: Tables, seed: number, own: LineUp, enemy: LineUp): string[] {
  const { show, result } = simulate(tables, seed, own, enemy);
  const rows = [...own.elves, ...enemy.elves].map(({ id, level }) => tables.TeamFightHeroConfig![id]![level]!);
  const referee = new Referee(
    rows.map((row, i) => ({
      who: i + 1,
      side: i < own.elves.length ? 1 : -1,
      full: (row as unknown as { hp: number }).hp,
    })),
  );
  const counts: Record<string, number> = {};
  let acting = 0;
  const textOf = (uid: number): string => {
    const skills = rows[uid - 1].skill.map((skill) => Math.floor(skill / 10) * 10 + 1);
    return skills.map((skill) => tables.LanguageConfig![tables.TeamFightDataShowConfig![skill]!.text]!.cn).join();
  };
  /** Counts an effect that several casters can give at the same time. */
  const count = (who: number, effect: Step['kind'], by: number): void => {
    const key = `${who} ${effect}`;
    const isHolding = effect === 'Vertigo';
    const turns = isHolding ? 0 : numberIn(textOf(acting || who), ACTIONS[effect]!);
    counts[key] = (counts[key] ?? 0) + by;
    // The action in which a hero helps himself does not count.
    if (by > 0 && turns !== undefined) referee.begin(who, effect, turns + (who === acting ? 1 : 0), isHolding);
    else if (by < 0 && !counts[key]) referee.end(who, effect);
  };

  const follow = (step: Step): void => {
    if (step.kind === 'Sequence' || step.kind === 'Parallel') for (const one of step.steps) follow(one);
    if (step.kind === 'Runway' && [RunwayKind.Advance, RunwayKind.Skill].includes(step.type)) acting = step.uid;
    if (step.kind === 'Function' && step.call === 'turn') referee.turn(acting);
    if (step.kind === 'HeroAttack') referee.act(step.hero.uid);
    if (step.kind === 'MaxEnergy') referee.act(step.uid);
    if (step.kind === 'HeroChangeHp') referee.change(step.uid, step.real);
    if (step.kind === 'HeroDie') referee.die(step.uid);
    if (step.kind === 'Vertigo' || step.kind === 'Burn' || step.kind === 'IceCold' || step.kind === 'Lurk')
      count(step.uid, step.kind, step.change);
    if (step.kind === 'HeroModifyAttr' && step.attribute === Value.Defence) count(step.uid, step.kind, step.value);
  };
  for (const step of show.flat()) follow(step);
  return referee.finish(result === Result.Won, {});
}

/** Runs a battle of the double tower and follows the health of both ships. */
export function judgeTower(battle: Battle): string[] {
  const ships = battle.entities.GetAllChariotEntity();
  const full = (camp: number): number => ships[camp - 1].GetMaxHp();
  const referee = new Referee([1, 2].map((who) => ({ who, side: who === 1 ? 1 : -1, full: full(who) })));
  const known = [0, full(1), full(2)];
  battle.events.on(
    'DOUBLETOWER_CHARIOT_HP_UPDATE',
    (camp) => {
      if (full(camp) !== known[camp]) referee.resize(camp, full(camp), ships[camp - 1].GetNowHp());
      known[camp] = full(camp);
    },
    referee,
  );
  battle.events.on('DOUBLETOWER_CHARIOT_GET_HURT', (camp, damage) => referee.change(camp, -damage), referee);
  battle.events.on('DOUBLETOWER_CHARIOT_GET_HEAL', (camp, amount) => referee.heal(camp, amount), referee);
  let result = UNDECIDED;
  while (result === UNDECIDED) result = battle.step(2);
  for (const ship of ships) if (ship.IsDie) referee.die(ship.GetCamp());
  const faults = referee.finish(result === WON, { 1: ships[0].GetNowHp(), 2: ships[1].GetNowHp() });
  battle.clear();
  return faults;
}
