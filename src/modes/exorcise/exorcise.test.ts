/*
 * Checks the rules of the street game without a view: the geometry of the track, the board, the
 * chain of monsters and the difficulty of whole chapters. Tests of the board and the chain pass
 * constant functions as `random`, which fixes layout and draws, and call `step` by hand. The last
 * test plays the real tables with seeded luck.
 */
import { expect, test } from 'vitest';
import { anything, best, type ExorcismTables, playExorcism } from '../../../bench/hub/exorcism';
import { tables } from '../../../content/exorcise/tables';
import { SeededRandom } from '../../core/random/SeededRandom';
import { Chain, Weapons } from './rules';
import { ExorciseUtils, meetingPoint, track } from './track';

const real = tables as unknown as ExorcismTables;

test('a ray hits the track in front of it', () => {
  const meet = (x: number, y: number) =>
    ExorciseUtils.GetRayIntersectSegmentPoint({ x: 0, y: 0 }, { x: 0, y: 10 }, { x: 5, y: 4 }, { x, y });
  // The segment runs from (0, 0) to (0, 10) and the ray starts at (5, 4). To the left it hits at
  // share 0.4. To the right that point lies behind it, (0, 1) is parallel, and (-1, 2) gives share
  // 1.4, past the end.
  expect([meet(-1, 0), meet(1, 0), meet(0, 1), meet(-1, 2)]).toEqual([{ x: 0, y: 4 }, null, null, null]);
  expect(meetingPoint({ x: 300, y: 500 }, { x: 0, y: 1 })).toEqual({ point: { x: 300, y: 1130 }, leg: 1 });
  // The bottom section at y 1130 is now behind the weapon, so the end of the track is returned as
  // the fallback.
  expect(meetingPoint({ x: 300, y: 1200 }, { x: 0, y: 1 })).toEqual({ point: track[4], leg: 3 });
});

test('a weapon can leave only if its path is free, and then flies to the start of the track', () => {
  const row = { atk: 1, res: '', tail: [0, 0, 0] as [number, number, number] };
  // With 0, weapons point down and cover their cell and the one above. The first takes rows 0 and
  // 1, the second rows 2 and 3, where it blocks the first.
  const weapons = new Weapons([[1], [1], [1], [1]], [row], () => 0);
  const [above, below] = weapons.lying;
  expect([weapons.lying.length, weapons.release(above), weapons.release(below), weapons.release(above)]).toEqual([
    2,
    false,
    true,
    true,
  ]);
  let arrived = 0;
  for (let step = 0; step < 600; step++) {
    const there = weapons.step(1 / 30);
    arrived += there.length;
    weapons.recycle(there);
  }
  expect([arrived, weapons.flying]).toEqual([2, []]);
});

test('monsters in front of a gap are pulled back, and the death of the last boss kills all', () => {
  const rows = [9, 1, 1, 9].map((HP, i) => ({ HP, res: '', scale: 1, isBoss: i % 3 ? 0 : 1 }));
  const chain = new Chain({ 1: rows[0], 2: rows[1], 3: rows[2], 4: rows[3] }, { 1: 1 }, () => 0);
  for (let step = 0; step < 90; step++) chain.step(1 / 30);
  const [boss, second] = chain.monsters;
  const before = boss.y;
  chain.strike(second, 1, 5);
  expect(chain.takeDamages()).toBe(false);
  // Zero seconds close the gap without any walking, so the boss drops back by the spacing of 100
  // px.
  chain.step(0);
  expect([chain.monsters[0] === boss, boss.y < before - 90]).toEqual([true, true]);
  chain.strike(boss, 2, 9);
  expect([chain.takeDamages(), chain.monsters.every(({ isDead }) => isDead)]).toEqual([true, true]);
});

test('an empty board is refilled', () => {
  const weapons = new Weapons([[1, 1]], [{ atk: 1, res: '', tail: [0, 0, 0] }], () => 0.9);
  const [first] = weapons.lying;
  weapons.release(first);
  expect(weapons.lying).toEqual([]);
  weapons.step(0.1);
  // The refill happens in `step`, not in `release`, and uids continue across boards.
  expect(weapons.lying.map(({ uid }) => uid)).toEqual([first.uid + 1]);
});

test('after a revival the leading monsters are moved back from the end of the track', () => {
  const row = (isBoss: number) => ({ HP: 9, res: '', scale: 1, isBoss });
  const chain = new Chain({ 1: row(1), 2: row(0), 3: row(1) }, { 1: 1 }, () => 0);
  for (let step = 0; step < 2000 && !chain.step(1 / 30); step++);
  const [boss] = chain.monsters;
  expect(boss).toMatchObject(track[4]);
  chain.repel();
  // The four survivors are within about 400 px of the start. The boss takes the place just ahead
  // of them, still on the first section of 980 px.
  expect([chain.step(1 / 30), chain.monsters[0] === boss, boss.next]).toEqual([false, true, 1]);
});

test('the first chapter can be won with random taps, the third requires strong weapons on long paths', () => {
  const wins = (chapter: number, tap: typeof best, pause: number): number =>
    [1, 2, 3, 4, 5, 6].filter((seed) => {
      const luck = new SeededRandom(seed);
      return playExorcism(real, chapter, tap, () => luck.nextVal(), pause).won;
    }).length;
  expect(wins(1, anything, 1.5)).toBeGreaterThan(4);
  expect(wins(3, anything, 1.5)).toBeLessThan(3);
  expect(wins(3, best, 0.8)).toBeGreaterThan(4);
});
