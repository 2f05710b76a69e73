/*
 * Tests the rules of the dungeon with its real tables and maps: the decrease of guilt, guilt
 * levels, monster places, reel order and the news of the soul boss. The last test checks the
 * content itself, so a changed map or a moved spawn place can make it fail without a change in the
 * code.
 */
import { expect, test } from 'vitest';
import { maps } from '../../../content/dungeon/maps';
import { isOpenWay } from '../../../content/dungeon/places';
import { tables } from '../../../content/dungeon/tables';
import type { XY } from '../../core/random/MathUtils';
import { nextReel, placeOf, uidOf } from './floor';
import { newsOf, SoulBoss } from './hud/soulBoss';
import { forgiven, levelOf } from './pk';
import type { DungeonTables } from './tables';

const config = tables as unknown as DungeonTables;
const base = config.DungeonBaseConfig;

test.each([
  ['without guilt, nothing changes', 0, 0, [0, 0]],
  ['at the limit, it stays the same', 150, 0, [150, 0]],
  ['the first reduction is scheduled', 100, 0, [100, 60_000]],
  ['a scheduled reduction takes place', 100, 1, [95, 60_001]],
  ['it does not fall below the limit', 152, 1, [150, 0]],
  ['several reductions at once', 12, -119_999, [0, 0]],
])('guilt decreases over time: %s', (_, pkValue, next, [value, at]) => {
  // A negative `next` marks the row with several reductions: the first is due at 1 and the clock
  // stands at 240,000. Guilt then falls from 12 to 7, 2 and 0, at 1, 60,001 and 120,001. In the
  // other rows the clock equals `next`, so a scheduled reduction is due exactly now.
  const now = next < 0 ? 60_001 : next;
  const state = forgiven({ pkValue, nextPkValueReduceTime: next < 0 ? 1 : next }, next < 0 ? 240_000 : now, base);
  expect([state.pkValue, state.nextPkValueReduceTime]).toEqual([value, at]);
});

test('guilt levels, monster positions and reel order are computed correctly', () => {
  // The pairs 59 and 60, and 299 and 300, check both sides of a border between levels.
  expect([0, 59, 60, 299, 300, 5000].map((value) => levelOf(config, value))).toEqual([1, 1, 2, 3, 4, 5]);
  expect(placeOf(config, 1, { uid: uidOf(20_102, 1) })).toMatchObject({ monsterId: 20_102, x: 1700, y: 1480 });
  expect(placeOf(config, 1, { uid: uidOf(20_102, 99) })).toMatchObject({ x: 0, y: 0 });
  // A reel with the digit 0 counts as drawn, so `{ 1: 0 }` leads to reel 2. After reel 3 comes 99,
  // and 0 means that none is left.
  const rounds: Record<number, number>[] = [{}, { 1: 0 }, { 1: 5, 2: 0, 3: 9 }, { 1: 5, 2: 0, 3: 9, 99: 1 }];
  expect(rounds.map((digits) => nextReel(config, digits))).toEqual([1, 2, 99, 0]);
});

test.each([
  ['not beaten yet', { refreshTime: 900, noticeTime: 600, recordTime: 0 }, [2, SoulBoss.Here, 0]],
  ['appears soon', { refreshTime: 1200, noticeTime: 900, recordTime: 0 }, [2, SoulBoss.Soon, 200]],
  ['just beaten', { refreshTime: 3000, noticeTime: 2700, recordTime: 800 }, [1, SoulBoss.Beaten, 300]],
  ['appears later', { refreshTime: 3000, noticeTime: 2700, recordTime: 400 }, [2, SoulBoss.Later, 1700]],
  [
    'delayed, without a time for the next change',
    { refreshTime: 900, noticeTime: 600, recordTime: 100 },
    [2, SoulBoss.Later, 0],
  ],
])('the soul boss: %s', (_, times, expected) => {
  // The clock is 1000, and a beaten boss stays in the news for 500: beaten at 800, it changes in
  // 800 + 500 - 1000 = 300. When beaten at 400 this time is over, and the change comes with the
  // notice, in 2700 - 1000 = 1700.
  const { soul, state, changes } = newsOf({ curPetSoulId: 2, lastPetSoulId: 1, ...times }, 1000, 500);
  expect([soul, state, changes]).toEqual(expected);
});

test.each([1, 2])('on floor %i nothing stands or walks on obstacles', (floor) => {
  const map = maps[floor - 1];
  const { boxPosition, bossPosition } = config.DungeonFloorConfig[floor]!;
  const homes = Object.values(config.DungeonMonsterTypeConfig[floor]!).flatMap((kind) => kind!.position);
  for (const place of [...boxPosition, bossPosition, ...homes])
    expect(isOpenWay(map, place, place), JSON.stringify(place)).toBe(true);
  // Robots walk in a loop, so the remainder also checks the way from the last corner back to the
  // first.
  for (const { movePoint } of Object.values(config.DungeonRobotMoveConfig[floor]!) as { movePoint: XY[] }[])
    for (const [i, corner] of movePoint.entries())
      expect(isOpenWay(map, corner, movePoint[(i + 1) % movePoint.length]), JSON.stringify(corner)).toBe(true);
});
