import { expect, test } from 'vitest';
import { tables } from '../../../content/dungeon/tables';
import { nextReel, placeOf, uidOf } from './floor';
import { forgiven, levelOf } from './pk';
import type { DungeonTables } from './tables';

const config = tables as unknown as DungeonTables;
const base = config.DungeonBaseConfig;

test.each([
  ['nothing to forgive', 0, 0, [0, 0]],
  ['it rests at its limit', 150, 0, [150, 0]],
  ['the first step is planned', 100, 0, [100, 60_000]],
  ['a step is due', 100, 1, [95, 60_001]],
  ['it never falls below its limit from above', 152, 1, [150, 0]],
  ['several steps at once', 12, -119_999, [0, 0]],
])('guilt: %s', (_, pkValue, next, [value, at]) => {
  const now = next < 0 ? 60_001 : next;
  const state = forgiven({ pkValue, nextPkValueReduceTime: next < 0 ? 1 : next }, next < 0 ? 240_000 : now, base);
  expect([state.pkValue, state.nextPkValueReduceTime]).toEqual([value, at]);
});

test('levels of guilt, places of monsters, reels in turn', () => {
  expect([0, 59, 60, 299, 300, 5000].map((value) => levelOf(config, value)?.id)).toEqual([1, 1, 2, 3, 4, 5]);
  expect(placeOf(config, 1, { uid: uidOf(20_102, 1) })).toMatchObject({ monsterId: 20_102, x: 1700, y: 1480 });
  expect(placeOf(config, 1, { uid: uidOf(20_102, 99) })).toMatchObject({ x: 0, y: 0 });
  expect([[], [1], [1, 2, 3], [1, 2, 3, 99]].map((turned) => nextReel(config, turned))).toEqual([1, 2, 99, 0]);
});
