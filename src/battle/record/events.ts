import { Attr, type Changes, type EventRecord, EventType, UseSkillKind } from './types';

/** Functions that create the entries of a fight record. */
export const round = (i: number, es: EventRecord[][] = [], c?: number): EventRecord => ({
  typ: EventType.Round,
  i,
  c,
  t: 0,
  es,
});

/** Creates a skill use with one behaviour and its effects on the target. */
export const cast = (
  skill: number,
  behaviour: number,
  caster: number,
  target: number,
  es: EventRecord[][],
  kind = UseSkillKind.Normal,
): EventRecord => ({
  typ: EventType.UseSkill,
  i: skill,
  c: caster,
  t: 0,
  as: [kind],
  es: [[{ typ: EventType.SkillBehavior, i: behaviour, c: caster, t: target, es }]],
});

export const hit = (c: number, t: number, kind: number, vs: Changes, es?: EventRecord[][]): EventRecord => ({
  typ: EventType.ChangeHp,
  c,
  t,
  as: [kind],
  vs,
  es,
});

export const change = (c: number, t: number, vs: Changes): EventRecord => ({ typ: EventType.ChangeVar, c, t, vs });
export const death = (t: number): EventRecord => ({ typ: EventType.Dead, t });
export const revival = (t: number, hp: number): EventRecord => ({ typ: EventType.Relive, t, vs: { [Attr.Hp]: hp } });
