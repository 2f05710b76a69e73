/*
 * Simulates fights of several kinds and checks them in two ways: judges replay a record and return
 * a list of faults that has to be empty, or totals over many fights are compared with the expected
 * value. The bots of one server supply the fighters, and each is built once for the left and once
 * for the right side. Nearly all chance comes from the one `random` created here, so the draws of
 * one test shift those of the tests after it. Adding, removing or reordering tests therefore
 * changes which fights the later ones see.
 */
import { expect, test, vi } from 'vitest';
import { heroes } from '../../content/doubleTower/heroes';
import { FightType } from '../../src/battle/fight/fightKinds';
import { type Contender, fightOut } from '../../src/battle/record/rounds';
import { Attr, type EventRecord, EventType, type FightRecord, HitKind } from '../../src/battle/record/types';
import { records, type Tables } from '../../src/core/config/rows';
import { DoubleTowerPvpAIManager } from '../../src/modes/doubleTower/battle/opponents/DoubleTowerPvpAIManager';
import { sideWith } from '../../src/modes/doubleTower/battle/sampleBattle';
import { Battle } from '../../src/modes/doubleTower/battle/step';
import { builtTables } from '../../tools/build/tables';
import { type Person, peopleOf } from '../bots/people';
import { chanceFrom } from '../chance';
import { Context } from '../core/Context';
import { Server } from '../core/Server';
import { startFight } from '../dungeon/fights';
import { features } from '../features';
import { learn } from '../role/kungfu';
import { judgeRounds, judgeTeams, judgeTower, numberIn, describe as textOf } from '../testing/referee/engines';
import { fightBetween } from '.';
import { playerSide, type Side } from './contenders';
import { skillRule } from './skills';

const tables = builtTables() as Tables;
const random = chanceFrom(1);
const server = new Server({ features, tables, random });
const people = peopleOf(server, server.newestWorld);

/**
 * Each pass moves one random element out of the copy `rest`, so no element comes twice and the
 * passed list keeps its order.
 */
const shuffled = <Value>(list: readonly Value[]): Value[] => {
  const rest = [...list];
  return list.map(() => rest.splice(Math.floor(random() * rest.length), 1)[0]);
};

/** A bot with everything he owns, and all skills of his kung-fu. */
function sideOf({ record }: Person, pos: number): Side {
  const context = new Context(server, record, new Map());
  // The skills must be learned before the next line, which builds the side from the same context.
  learn(context, record.role.kungfuId);
  return playerSide(context, pos);
}
/** Every bot on the left and on the right side. */
const fighters = people.map((person) => [sideOf(person, 1), sideOf(person, -1)]);

/** The same fighter with much more health, so that fights last long enough for all effects to end. */
function hardy({ contender, entity }: Side): Side {
  // Health is kept in three places, the fighter's attributes and the entity's `maxHp` and `vars`,
  // and all three must get the same number. The spreads copy, so the entries of `fighters` keep
  // their normal health for other tests.
  const hp = 8 * contender.attrs[Attr.Hp];
  const attrs = { ...contender.attrs, [Attr.Hp]: hp };
  return { contender: { ...contender, attrs }, entity: { ...entity, maxHp: hp, vars: { [Attr.Hp]: hp } } };
}

test('fights between bots add up, effects end in time, and only who is held or dead does nothing', () => {
  const faults = fighters.flatMap(([own], i) => {
    // The rival is chosen by a fixed formula instead of by chance: of 20 bots, number 0 meets
    // number 3, and number 5 meets 38 % 20 = 18.
    const sides = [own, fighters[(7 * i + 3) % fighters.length][1]];
    // Each pair fights twice, once with normal health and once with eightfold health.
    return [sides, sides.map(hardy)].flatMap(([left, right]) =>
      judgeRounds(tables, fightBetween({ random }, FightType.Duel, left, right)),
    );
  });
  // The set merges equal faults, so that one broken rule does not fill the output with
  // repetitions.
  expect([...new Set(faults)]).toEqual([]);
});

test('several helpers act at once, also in fights whose window soon closes', () => {
  // Sorting loses the positions, so each level carries its index `i`, which then finds the same
  // bot in `fighters`. He fights against himself here.
  const [strongest] = people.map(({ level }, i) => ({ level, i })).sort((a, b) => b.level - a.level);
  const [left, right] = fighters[strongest.i].map(hardy);
  for (const isShort of [false, true]) {
    const { events } = fightBetween({ random }, FightType.Duel, left, right, isShort);
    // `es` is a list of groups, and a group with more than one event stands for helpers acting
    // together. One such group per fight is enough.
    const sizes = events.flatMap(({ es = [] }) => es.map((group) => group.length));
    expect(Math.max(...sizes), `${isShort}`).toBeGreaterThan(1);
  }
});

test('equal fighters win equally often on both sides', () => {
  // For n even fights the standard deviation of the wins is half the root of n, so four of them
  // are 2 * sqrt(n). With 30 bots that is 600 fights, and about 49 wins more or less than 300 are
  // accepted.
  const fights = 20 * fighters.length;
  let wins = 0;
  for (let i = 0; i < fights; i++) {
    const [left, right] = fighters[i % fighters.length];
    wins += fightBetween({ random }, FightType.Duel, left, right).win;
  }
  // Four standard deviations.
  expect(Math.abs(wins - fights / 2), `the left side has won ${wins} of ${fights}`).toBeLessThan(2 * Math.sqrt(fights));
});

// ---- single skills against a wall that never falls

const ATTACK = 10_000;
/**
 * Its health is far beyond what an attack of 10,000 can remove in these fights, so they are not
 * cut short. Since it can evade, the tests must expect dodged blows too.
 */
const WALL: Contender = {
  pos: -1,
  attrs: { [Attr.Hp]: 1e12, [Attr.Attack]: 1, [Attr.Evade]: 3000 },
  skills: [{ id: 1 }],
};

interface Use {
  skill: number;
  round: number;
  hits: { kind: number; damage: number }[];
}

/** All uses of skills by the left fighter, with their hits. */
function usesIn(skills: Contender['skills'], fights: number): Use[] {
  const uses: Use[] = [];
  // Walks down the tree of events and passes on the use of a skill that encloses them. A hit
  // belongs to the nearest use above it, however deep it is nested, and a hit outside of any use
  // is dropped.
  const follow = (event: EventRecord, round: number, use?: Use): void => {
    const own = event.typ === EventType.UseSkill && event.c === 1 ? { skill: event.i!, round, hits: [] } : use;
    // Only a use that was opened by this very event is added; an inherited one is already in the
    // list.
    if (own && own !== use) uses.push(own);
    if (event.typ === EventType.ChangeHp && event.c === 1)
      own?.hits.push({ kind: event.as![0], damage: -(event.vs?.[Attr.Hp] ?? 0) });
    for (const next of event.es?.flat() ?? []) follow(next, round, own);
  };
  // The fighter is as durable as the wall, and the round of a use is the index of its event in
  // `events`.
  const fighter = { pos: 1, attrs: { [Attr.Hp]: 1e12, [Attr.Attack]: ATTACK }, skills };
  for (let i = 0; i < fights; i++)
    for (const [round, event] of fightOut(fighter, WALL, random).events.entries()) follow(event, round);
  return uses;
}

/**
 * An empty list gives NaN, which fails the comparison, so a round without a normal hit does not
 * pass unnoticed.
 */
const mean = (values: number[]): number => values.reduce((sum, value) => sum + value, 0) / values.length;

/** Number of blows in a description: 连斩三剑, 连落五次… */
const BLOWS = /连[射斩落击拍](.)[次剑箭]/;
const SHARE = /造成(\d+)%伤害/;

test('each blow of a skill counts: together they cause the described damage', () => {
  for (const { id } of records(tables.SkillConfig) as { id: number }[]) {
    const words = textOf(tables, id);
    const share = numberIn(words, SHARE);
    // The next test follows skills that strengthen later attacks.
    if (!share || words.includes('提高')) continue;
    const blows = numberIn(words, BLOWS) ?? 1;
    // With 每 the description names the share of a single blow, otherwise that of the whole skill.
    // Three blows of 40% each make 120, while three blows with 120% in total stay at 120.
    const all = share * (words.includes('每') ? blows : 1);
    const uses = usesIn([skillRule(id)], 5);
    const hits = uses.flatMap((use) => use.hits);
    // Dodged blows are counted here as well, since they also leave an event, only without damage.
    expect(hits, `${words}: blows`).toHaveLength(blows * uses.length);
    const kinds = new Set(hits.map(({ kind }) => kind));
    // Such a skill may still be dodged, so only normal hits are ruled out.
    if (words.includes('必定暴击')) expect(kinds, words).not.toContain(HitKind.Normal);
    // Critical hits count twice, dodged ones not at all.
    const worth = hits.reduce(
      (sum, { kind }) => sum + { [HitKind.Normal]: 1, [HitKind.Critical]: 2, [HitKind.Dodge]: 0 }[kind]!,
      0,
    );
    const damage = hits.reduce((sum, hit) => sum + hit.damage, 0);
    // `worth / blows` is the number of full uses. One normal, one critical and one dodged blow of
    // three are worth 1 + 2 + 0 = 3, thus one full use, and at 120% should cause 12,000 damage.
    // The ratio may differ from 1 by less than 0.05.
    expect(damage / ((worth / blows) * (all / 100) * ATTACK), words).toBeCloseTo(1, 1);
  }
});

test('a strengthened attack returns to its value', () => {
  const [strengthening, plain] = [5014, 5010].map((id) => skillRule(id));
  const words = textOf(tables, strengthening.id);
  const rounds = numberIn(words, /此后(.)回合/)!;
  const share = numberIn(words, /提高(\d+)%/)! / 100;
  // The skills are used in list order, one per round, so the strengthening one comes in round 2
  // and plain attacks fill rounds 3 to 10.
  const uses = usesIn([plain, strengthening, ...Array(8).fill(plain)], 100);
  for (let round = 3; round <= 10; round++) {
    const hits = uses.filter((use) => use.round === round).flatMap((use) => use.hits);
    // Critical and dodged hits would distort the mean, so only normal ones are compared.
    const damage = mean(hits.filter(({ kind }) => kind === HitKind.Normal).map((hit) => hit.damage));
    // If the description promises 30% for 3 rounds, rounds 3 to 5 must reach 1.3 and the rounds
    // from 6 on 1 again.
    expect(damage / ATTACK, `round ${round}`).toBeCloseTo(round <= 2 + rounds ? 1 + share : 1, 1);
  }
});

test('wounded players are healed by shares of their full health', () => {
  const strong = people.filter(({ level }) => level > 60);
  const faults = strong.flatMap(({ record }, i) => {
    const rival = strong[(i + 1) % strong.length];
    // Everyone takes part twice, as attacker and as the rival of his predecessor. Place, health
    // and waiting times are therefore set again before each fight, so that an earlier one has no
    // influence.
    for (const one of [record, rival.record]) {
      Object.assign(one.map, { mapId: 20_001, x: 1152, y: 1200 });
      Object.assign(one.dungeon, { hp: 4000, rebornTime: 0, jailFreeTime: 0 });
      one.underground.fightsUntil = 0;
    }
    const context = new Context(server, record, new Map());
    // `startFight` returns only a code. The record of the fight is read from the message that it
    // pushes to the player; the spy still lets the call through.
    const push = vi.spyOn(context, 'push');
    expect(startFight(context, FightType.DungeonPlayer, rival.id)).toBe(0);
    const [, told] = push.mock.calls.find(([name]) => name === 'dungeonFight')!;
    return judgeRounds(tables, (told as { fightInfo: { fightResult: FightRecord } }).fightInfo.fightResult);
  });
  expect([...new Set(faults)]).toEqual([]);
});

// Equal teams do not win equally often: of heroes with the same speed, the player's own act first.
test('team fights add up, effects end in time, and only who is held or dead does nothing', () => {
  const ids = Object.keys(tables.TeamFightHeroConfig!).map(Number);
  const cells = [1, 2, 3, 4, 5].flatMap((row) => [0, 1, 2, 3].map((col) => ({ row, col })));
  const team = (level: number) => {
    // Heroes take the first five of the shuffled cells, so no two of a team share one.
    const places = shuffled(cells);
    return {
      elves: shuffled(ids)
        .slice(0, 5)
        .map((id, i) => ({ id, level, star: 1, coord: places[i] })),
    };
  };
  // Both teams of a fight have the same level, which runs through 1, 2 and 3 in turn.
  const faults = Array.from({ length: 200 }, (_, i) => judgeTeams(tables, i + 1, team(1 + (i % 3)), team(1 + (i % 3))));
  expect([...new Set(faults.flat())]).toEqual([]);
});

test('the health of both ships of the double tower adds up, and the ship that is left wins', () => {
  const ids = heroes.map(({ id }) => id);
  // A function, since each side needs its own draw of ten different heroes.
  const side = () => sideWith({ heroes: shuffled(ids).slice(0, 10), chariotHp: 12_000 });
  const faults = [1, 2, 3, 4].map((seed) => {
    const battle = new Battle({
      tables,
      type: 1,
      seed,
      sides: { 1: side(), 2: side() },
      // Both sides are played by the same kind of manager, so the battle needs no input.
      player: (it) => new DoubleTowerPvpAIManager(it, 1, 1),
      opponent: (it) => new DoubleTowerPvpAIManager(it, 1, 2),
    });
    battle.start();
    return judgeTower(battle);
  });
  expect([...new Set(faults.flat())]).toEqual([]);
});
