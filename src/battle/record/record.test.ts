/*
 * Follows a fight record through the steps that prepare it for showing: cleaning, turning it for
 * the player, deriving the data of the fighters and parsing the events into turns. The last test
 * sums up the damage in fights computed on the client. Several tests put their own models and
 * configs into the shared `GameModules`, so a test has to set what it needs before it calls the
 * code.
 */
import { expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { ShowDataKey } from '../../ui/spine';
import { getEntityData } from '../fight/fighterData';
import { LocalBattleHelp } from '../fight/local/LocalBattleHelp';
import { logData } from '../fight/local/sampleRecord';
import { RecordedFight } from '../fight/RecordedFight';
import { BattleTurnDataParse } from './BattleTurnDataParse';
import { cleaned } from './clean';
import { mirrorForPlayer } from './mirror';
import { Attr, type EventRecord, type FightRecord } from './types';

/**
 * Returns a new object on each call, because `mirrorForPlayer` changes the record it gets. The
 * player 'me' stands at -1, so this record has to be turned.
 */
const record = (): FightRecord => ({
  type: 2,
  win: 1,
  entitys: [
    { pos: 1, id: 2001, parts: { 10100: 501 } },
    {
      pos: -1,
      id: 2002,
      showInfo: { dbid: 'me' },
      parts: { '-10301': 701, '-10901': 801 },
      partValues: { '-10901': 1 },
    },
  ],
  events: [{ typ: 0, i: 1, es: [[{ typ: 3, c: -10901, t: 1 }]] }],
  damage: { 1: 300, '-1': 500 },
  atkAttr: { 2: 10 },
  defAttr: { 2: 20 },
  bloodlineOffset: 2,
});

test('the player and his helpers are shown on the left, unless the fight says otherwise', () => {
  const turned = cleaned(record());
  mirrorForPlayer(turned, 'me');
  // The pet comes from `parts` of the other fighter: its key 10100 was turned to -10100 together
  // with him.
  const [own, other, pet] = getEntityData(turned.entitys);
  expect([own, other, pet].map(({ posIndex, id }) => [posIndex, id])).toEqual([
    [1, 2002],
    [-1, 2001],
    [-10100, 501],
  ]);
  expect(own).toMatchObject({ artifactId: 701, ElfId: { 10901: { awake: true } } });
  expect(turned.events[0].es![0][0]).toMatchObject({ c: 10901, t: -1 });
  expect([turned.atkAttr, turned.defAttr, turned.bloodlineOffset]).toEqual([{ 2: 20 }, { 2: 10 }, -2]);
  // Turning leaves `damage` as it is, so the totals still follow the recorded keys: 300 for 1 and
  // 500 for -1.
  const shown = new RecordedFight();
  shown.parseBattleData(turned);
  expect([shown.selfAllDamage, shown.enemyAllDamage]).toEqual([300, 500]);
  // Type 8 is never considered to have the player on the right, and `notChangeTurn` returns before
  // that question. Both records must stay exactly as they were.
  for (const more of [{ type: 8 }, { notChangeTurn: true }]) {
    const same = { ...record(), ...more };
    mirrorForPlayer(same, 'me');
    expect(same).toEqual({ ...record(), ...more });
  }
});

test('a fighter with the helmet of the turned outfit stands turned, also in other clothes', () => {
  // The suit data below names fashion 5, whose only appearance is 77. Helmet 77 therefore gives
  // the turned stance and 78 does not, while the suit id gives it without any helmet.
  GameModules.Config = { FashionConfig: { 5: { appearIds: [77] } } } as never;
  for (const [look, standClip] of [
    [{ [ShowDataKey.toukui]: 77 }, 107],
    [{ [ShowDataKey.toukui]: 78 }, undefined],
    [{ [ShowDataKey.suitId]: 28990 }, 107],
  ] as const) {
    const looks = {
      CreteShowDataByInfo: () => look,
      CreateSuitFashionData: () => ({ 302: 5 }),
      getPetSoulIdByShowInfo: () => -1,
    };
    Object.assign(GameModules, { FashionModel: looks });
    expect(getEntityData([{ pos: 1, id: 1, showInfo: {} } as never])[0].standClip).toBe(standClip);
  }
});

test('unknown events are skipped with one warning each, and the last event ends the fight', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Some servers leave out zeros, such as the type of a round.
  const event = (typ: number, es?: EventRecord[][]) => ({ ...(typ && { typ }), es }) as EventRecord;
  // A type of 0 is left out by `event`, and `cleaned` has to put it back before parsing.
  const { events } = cleaned({
    ...record(),
    events: [event(0), event(0, [[event(3), event(11), event(6)], []]), event(0, [[event(1)], [event(1), event(9)]])],
  });
  const turns = BattleTurnDataParse.Parse({ ...record(), events });
  expect(warn).toHaveBeenCalledTimes(1);
  // One event of the group of three is unknown, which leaves 2. The empty group stays as a group
  // of 0, so the groups keep their places.
  expect(turns.map(({ actions }) => actions.map((group) => group.length))).toEqual([[], [2, 0], [1, 2]]);
  const last = turns.flatMap(({ actions }) => actions.flat()).filter(({ isLastRound }) => isLastRound);
  // The mark belongs to the last action of the last group in the last turn, and to no other.
  expect(last).toEqual([turns[2].actions[1][1]]);
  warn.mockRestore();
});

test('fights computed on the client have the same format as those of the server', () => {
  Object.assign(GameModules, {
    RoleModel: { kungfuId: 1 },
    FashionModel: { GetShowServerData: () => ({}), CreateEmptyShowInfo: () => ({}) },
    Config: { RoleKungFuConfig: { 1: { atkId: 5010 }, 4: { atkId: 5040 } } },
  });
  // Sums the damage over all levels of nested events, for one attacker if `by` is given. Lost
  // health is recorded as a negative change, hence the minus.
  const damageOf = (events: EventRecord[], by?: number): number =>
    events.reduce((sum, { c, vs, es }) => {
      const own = by === undefined || c === by ? -(vs?.[Attr.Hp] ?? 0) : 0;
      return sum + own + damageOf(es?.flat() ?? [], by);
    }, 0);

  const show = LocalBattleHelp.getFashionBattleData({});
  expect([show.events.length, damageOf(show.events), show.win]).toEqual([50, 274_950, 1]);

  const demo = LocalBattleHelp.getTTFeedNewFakeBattleData();
  expect([damageOf(demo.events, 1), damageOf(demo.events, -1), demo.win]).toEqual([7775, 12_685, 0]);

  // Chance decides these fights, so the conditions are tried on many of them instead of comparing
  // exact numbers.
  for (let i = 0; i < 50; i++) {
    const { events, entitys, win } = LocalBattleHelp.getEditorBattleDataByHero(2001, 2, [2002]);
    const loser = win ? -1 : 1;
    expect(events.length).toBeLessThan(101);
    // The winner must have dealt at least the loser's full health. It can be more, as the last
    // blow may exceed what was left.
    expect(damageOf(events, -loser)).toBeGreaterThanOrEqual(entitys.find(({ pos }) => pos === loser)!.maxHp!);
  }

  const sample = BattleTurnDataParse.Parse(logData());
  expect(sample.map(({ actions }) => actions.map((group) => group.length))).toEqual([[], [1, 1], [1, 1], [1]]);
});
