/*
 * Checks placing links, washing knots and the boards of bots against one server built from the
 * game tables. The setup gives one player an open first board and a small stock of level 1 links,
 * and the tests share that player. Placing goes through the real request, while the washing tests
 * call the wash function directly, starting from a copy of the player's first knot.
 */
import { beforeAll, expect, test } from 'vitest';
import { GATHER, PULSE, SEAL } from '../../content/boards/things';
import { mostEntries, shareRange } from '../../src/modes/valhalla/boards/knots';
import { type Knot, Node, valuesOf } from '../../src/modes/valhalla/boards/rules';
import { builtTables } from '../../tools/build/tables';
import { peopleOf } from '../bots/people';
import { chanceFrom } from '../chance';
import type { Context } from '../core/Context';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';
import { washed } from './washing';

/** Two levels of the link with three sides. */
const [LOW, NEXT] = [38_113, 38_213];

let server: Server;
let me: TestPlayer;
const boards = () => me.player.boards;
const step = (change: (context: Context) => void) => server.step(me.player.id, change);

beforeAll(async () => {
  const tables = builtTables();
  server = new Server({ features, tables, random: chanceFrom(3) });
  me = await TestPlayer.enter(server);
  // Level and unlocks come before the command, which refuses when the conditions of the system do
  // not hold.
  step((context) => {
    context.player.level = 60;
    context.player.unlock.unlocked = systemsOpenTo(context);
    features.boards.gm!.boards(context, '1', '4');
  });
});

test('a link can be placed only once, only on a link node, and only if the player owns it', () => {
  const [first, second, ...others] = boards().knot.map(({ id }) => id);
  const skill = valuesOf(server.tables.ValhallaFormationKnotConfig![1]).find(({ type }) => type === Node.Skill)!.id;
  const lay =
    (knots: unknown, connects: unknown, formation = 1) =>
    () =>
      me.ask('boardSet', { formation, knots, connects });
  const owned = boards().connect.find(({ id }) => id === LOW)!.count;
  // One knot more than the links owned: with 4 owned, the first four placements pass and the fifth
  // exceeds the stock.
  const many = [first, second, ...others].slice(0, owned + 1);
  for (const refused of [
    lay([skill], [LOW]),
    lay([first], [NEXT]),
    lay([first], [LOW], 2),
    lay([first, second], [LOW]),
    lay(
      many,
      many.map(() => LOW),
    ),
  ])
    expect(refused).toThrow();
  // The oversized request fills several nodes before it throws, so an empty map also shows that a
  // refused request leaves no trace.
  expect(boards().formation[0].nodeMap).toEqual({});
  // Pairs apply in order: the first knot gets a link and loses it again through -1, so one link
  // remains, on the second knot.
  lay([first, first, second], [LOW, -1, LOW])();
  expect(boards().formation[0].nodeMap).toEqual({ [second]: LOW });
});

test('washing a knot produces only values allowed for its quality', () => {
  const tables = server.tables;
  const random = chanceFrom(5);
  let knot: Knot = { ...boards().knot[0], quality: 4 };
  const [seen, base] = [new Set<number>(), tables.ValhallaFormationBaseConfig!];
  // Each wash starts from the previous result, so the quality wanders and the limits must be read
  // again for the new quality.
  for (let i = 0; i < 20_000; i++) {
    knot = washed(tables, knot, random);
    seen.add(knot.quality);
    const [least, most] = shareRange(tables, knot.quality);
    const isRight =
      knot.add >= least &&
      knot.add <= most &&
      knot.entries.length <= mostEntries(tables, knot.quality) &&
      (!knot.extra || knot.quality >= base.extraQuality) &&
      knot.entries.every(
        ({ id }, at) => tables.ValhallaFormationKnotEntryConfig![id]!.must === (at < base.entryShow[0] ? 1 : 0),
      );
    expect(isRight, JSON.stringify(knot)).toBe(true);
  }
  // Without this the loop could pass while the quality never moved.
  expect(seen.size).toBeGreaterThan(2);
});

test('washing items always keep their promise', () => {
  const tables = server.tables;
  const random = chanceFrom(5);
  const knot: Knot = { ...boards().knot[0], quality: 4 };
  // Here every wash starts from the same knot, so the results compare with a fixed quality of 4.
  const all = (item: number, check: (found: Knot) => boolean): boolean =>
    Array.from({ length: 2000 }, () => washed(tables, knot, random, item)).every(check);
  expect([
    all(SEAL, ({ quality }) => quality >= knot.quality),
    all(PULSE, ({ extra }) => extra),
    all(GATHER, ({ entries }) => entries.length >= 2),
  ]).toEqual([true, true, true]);
});

test('bots own boards', () => {
  const high = peopleOf(server, server.worldOf(me.player)).filter(({ level }) => level >= 60);
  const { record } = high[0];
  expect(record.boards.formation.length).toBeGreaterThan(0);
  expect(Object.keys(record.boards.formation[0].nodeMap).length).toBeGreaterThan(3);
});
