import { beforeAll, expect, test, vi } from 'vitest';
import { tables } from '../../../content/battle/tables';
import { skillRule } from '../../../sandbox/fights/skills';
import { GameModules } from '../../core/modules/GameModules';
import { RandomSure } from '../../core/random/SeededRandom';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi } from '../../ui/testStage';
import { EntityType } from '../entity/BattleEntityData';
import { BattleTurnDataParse } from '../record/BattleTurnDataParse';
import { faceTheOwnWay } from '../record/mirror';
import { fightOut } from '../record/rounds';
import { Attr, type EventRecord, EventType, type FightRecord, HitKind } from '../record/types';
import { BattleView } from '../show/BattleView';
import type { BattleRaid } from './BattleRaid';

beforeAll(() => {
  startUi(features, tables);
});

const attrs = { [Attr.Hp]: 400, [Attr.Attack]: 40, [Attr.Defence]: 6 };

function dice(seed: number): () => number {
  const random = new RandomSure();
  random.setSeed(seed);
  return () => random.random(0, 10_000) / 10_000;
}

const contenders = [
  { pos: 1, attrs, skills: [5010, 5013].map((id) => skillRule(id)) },
  { pos: -1, attrs, skills: [2001, 2002].map((id) => skillRule(id)) },
];

/** Shows a fight to its end, in steps of a frame, and answers how often it has ended. */
async function watch(events: EventRecord[], most = 400): Promise<{ ends: number; raid: BattleRaid }> {
  let ends = 0;
  const raid = GameModules.RaidMgr.EnterBattleRaid(
    [1, -1].map((posIndex) => ({
      handle: String(posIndex),
      posIndex,
      type: EntityType.Actor,
      id: 1,
      x: 0,
      y: 0,
      figure: '',
      values: { ...attrs, [Attr.MaxHp]: 400 },
      side: posIndex > 0 ? 1 : 2,
    })),
    1,
  );
  raid.TurnAll(BattleTurnDataParse.Parse({ type: 1, win: 1, entitys: [], events }));
  raid.SetFinishAction(() => ends++);
  raid.show(new BattleView(''));
  raid.StartTurn();
  for (let second = 0; second < most && !ends; second++) {
    for (let i = 0; i < 25; i++) {
      raid.DoUpdate(40);
      frame.advance(40, 40);
    }
  }
  for (let i = 0; i < 50; i++) raid.DoUpdate(40);
  return { ends, raid };
}

test('the same dice make the same fight, and what it tells adds up', () => {
  const [one, two] = [7, 7].map((seed) => fightOut(contenders[0], contenders[1], dice(seed)));
  expect(one).toEqual(two);
  const lost = { '1': 0, '-1': 0 };
  const add = (event: EventRecord): void => {
    const hp = event.vs?.[Attr.Hp] ?? 0;
    if (event.t) lost[String(event.t) as '1'] -= hp;
    for (const child of event.es?.flat() ?? []) add(child);
  };
  one.events.forEach(add);
  expect(one.damage).toEqual({ '1': lost['-1'], '-1': lost['1'] });
  expect(one.win).toBe(lost['-1'] >= 400 && lost['1'] < 400);
});

test('a fight ends once, with the health that the record says', async () => {
  const { events, damage } = fightOut(contenders[0], contenders[1], dice(3));
  const { ends, raid } = await watch(events);
  expect(ends).toBe(1);
  expect(raid.fighter(-1)!.unit.values[Attr.Hp]).toBe(400 - damage['1']);
  expect(raid.fighter(1)!.unit.values[Attr.Hp]).toBe(400 - damage['-1']);
});

test('a dodged blow takes nothing', async () => {
  const blow = { typ: EventType.ChangeHp, c: 1, t: -1, as: [HitKind.Dodge], vs: { [Attr.Hp]: -50 } };
  const { raid } = await watch([{ typ: EventType.Round, i: 1, es: [[blow]] }]);
  expect(raid.fighter(-1)!.unit.values[Attr.Hp]).toBe(400);
});

test('whatever is damaged in a record, the fight ends once', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const junk = [undefined, null, -1, 0, 99, 1e9, 'x', [], [[]], {}, [null], Number.NaN];
  for (let seed = 1; seed <= 120; seed++) {
    const roll = dice(seed);
    const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length) % list.length];
    const events: EventRecord[] = structuredClone(fightOut(contenders[0], contenders[1], roll).events.slice(0, 4));
    const all: Record<string, unknown>[] = [];
    const gather = (event: EventRecord): void => {
      all.push(event as never);
      for (const child of event.es?.flat() ?? []) gather(child);
    };
    events.forEach(gather);
    for (let i = 0; i < 4; i++) pick(all)[pick(['typ', 'i', 'c', 't', 'as', 'vs', 'es'])] = pick(junk);
    const { ends } = await watch(events);
    expect(ends, `seed ${seed}: ${JSON.stringify(events)}`).toBe(1);
  }
  vi.restoreAllMocks();
});

test('the player sees himself on the left, unless the fight says otherwise', () => {
  const record = (): FightRecord => ({
    type: 2,
    win: 1,
    entitys: [
      { pos: 1, id: 1 },
      { pos: -1, id: 2, showInfo: { dbid: 'me' }, parts: { '-10100': 501 }, partValues: { '-10100': 1 } },
    ],
    events: [{ typ: 0, i: 1, es: [[{ typ: 3, c: -1, t: 1 }]] }],
    atkAttr: { 2: 10 },
    defAttr: { 2: 20 },
  });
  const turned = record();
  faceTheOwnWay(turned, 'me');
  expect(turned.entitys[0]).toMatchObject({ pos: 1, id: 2, parts: { 10100: 501 }, partValues: { 10100: 1 } });
  expect(turned.events[0].es![0][0]).toMatchObject({ c: 1, t: -1 });
  expect(turned.atkAttr).toEqual({ 2: 20 });
  for (const more of [{ type: 8 }, { notChangeTurn: true }]) {
    const same = { ...record(), ...more };
    faceTheOwnWay(same, 'me');
    expect(same).toEqual({ ...record(), ...more });
  }
});
