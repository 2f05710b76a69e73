/*
 * Checks the board and the lane of a stone-matching defence game on small fixed inputs, then plays
 * whole games with the real tables. The lane tests share one config and a random source that
 * returns 0, so levels can be stated as exact numbers. They place units on top of each other by
 * hand and step the lane briefly to force a fight. The last test counts wins over fixed seeds.
 */
import { expect, test } from 'vitest';
import { atRandom, oneAhead, playSoldiers } from '../../../bench/hub/soldiers';
import { tables } from '../../../content/soldierDefense/tables';
import { SeededRandom } from '../../core/random/SeededRandom';
import { findMove, type Grid, lines, refill } from './board';
import { type DefenseBase, Lane, lanePath, valueAt, type Walker } from './lane';

const grid: Grid = [
  [1, 1, 1, 1, 1],
  [2, 3, 1, 3, 2],
  [3, 2, 1, 2, 3],
  [2, 3, 4, 3, 2],
  [3, 2, 4, 2, 3],
];

test('crossing lines share a stone, and the others move towards the lane', () => {
  // Row 0 gives five stones and column 2 gives three; the crossing counts once, so 5 + 3 - 1 = 7.
  expect(lines(grid)).toHaveLength(7);
  const copy = grid.map((row) => [...row]);
  for (const { row, col } of lines(grid)) copy[row][col] = 0;
  const falls = refill(copy, Math.random);
  expect(falls.filter(({ isNew }) => isNew)).toHaveLength(7);
  // These cells receive old stones, so Math.random cannot change them: the two 4s of column 2 move
  // from rows 3 and 4 to rows 0 and 1.
  expect([copy[0][2], copy[1][2], copy[0][0]]).toEqual([4, 4, 2]);
  expect(falls.filter(({ to }) => to.col === 2).map(({ place }) => place)).toEqual([1, 2, 3, 4, 5]);
  expect(
    findMove([...Array(5)].map((_, row) => [...Array(5)].map((_, col) => 1 + ((row + 2 * col) % 4)))),
  ).toBeUndefined();
});

const base: DefenseBase = {
  enemyInterval: 1,
  enemyExp: [2, 4],
  enemyBaseRange: [2, 2],
  enemyLevelParam: [10_000, 20_000],
  bossBonus: 3,
  heroExp: [5, 9],
  heroLevelParam: [10_000, 15_000],
};

test("fighting units reduce each other's level, each wave ends with a boss, and an enemy reaching the board costs a life", () => {
  const seen: Walker[] = [];
  const lane = new Lane(base, () => 0, { born: (walker) => seen.push(walker) });
  // 5.5 time units at an interval of 1 bring five enemies. The second and fourth are bosses with
  // three times the level before them: 20 * 3 = 60 and 40 * 3 = 120.
  for (let i = 0; i < 55; i++) lane.step(0.1);
  expect(seen.map(({ level, size }) => [level, size])).toEqual([
    [20, 1],
    [60, 1.5],
    [40, 1],
    [120, 1.5],
    [40, 1],
  ]);
  // Past the end of the list the last difference is repeated: 12 + (12 - 5) = 19.
  expect([valueAt([5, 12], 2), valueAt([5, 12], 3)]).toEqual([12, 19]);
  const [first, second] = lane.enemies;
  lane.addHero(1, first, first.x, 4);
  lane.step(0.01);
  expect([first.isDead, lane.heroes[0].level]).toEqual([true, 10]);
  // Equal levels remove both units, so the hero's remaining 10 must meet exactly 10.
  second.level = 10;
  Object.assign(lane.heroes[0], { x: second.x, y: second.y });
  lane.step(0.01);
  expect([second.isDead, lane.heroes]).toEqual([true, []]);
  expect([lane.addExp(1, 5), lane.growth[1].power]).toEqual([true, 1.5]);
  for (let i = 0; i < 400 && lane.hp === 10; i++) lane.step(0.1);
  expect([lane.hp, lanePath.length > 2]).toEqual([9, true]);
});

test('a fallen hero does not strengthen the next enemy', () => {
  const lane = new Lane(base, () => 0);
  for (let i = 0; i < 21; i++) lane.step(0.1);
  const [first, second] = lane.enemies;
  Object.assign(second, { x: first.x, y: first.y, level: 30 });
  first.level = 30;
  lane.addHero(1, first, first.x, 3);
  // Both enemies stand on the hero's spot. The first drops from 30 to 10 and uses the hero up, so
  // the second must keep its 30.
  lane.step(0.001);
  expect(lane.enemies.map(({ level }) => level)).toEqual([10, 30]);
});

test('the first chapter can be won with random moves, the third requires planning', () => {
  const { SoldierDefenseBaseConfig: real, SoldierDefenseChapterConfig: chapters } = tables;
  const wins = (choose: typeof atRandom, chapter: number): number => {
    const seeds = [1, 2, 3, 4, 5, 6, 7, 8];
    return seeds.filter((seed) => {
      const luck = new SeededRandom(seed);
      return playSoldiers(real as unknown as DefenseBase, chapters[chapter].victoryScore, choose, () => luck.nextVal())
        .won;
    }).length;
  };
  // Out of eight seeds, random moves must win at least six games in chapter 1 and at most two in
  // chapter 3.
  expect(wins(atRandom, 1)).toBeGreaterThan(5);
  expect(wins(atRandom, 3)).toBeLessThan(3);
  expect(wins(oneAhead, 3)).toBeGreaterThan(6);
});
