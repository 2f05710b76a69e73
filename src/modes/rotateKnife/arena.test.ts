/*
 * Tests the rules of the arena on several levels: the arrangement of knives, the shapes, single
 * steps with hand-placed fighters, and whole games. Random numbers come from a constant or a seed,
 * so each run gives the same result. Fighters are moved directly between steps, and the next step
 * then places their knives.
 */
import { expect, test } from 'vitest';
import { type KnifeTables, plans, playKnives, wanders } from '../../../bench/hub/knives';
import { tables } from '../../../content/rotateKnife/tables';
import { SeededRandom } from '../../core/random/SeededRandom';
import { Arena, bodyFor } from './arena';
import { ringSlots } from './rings';
import { RotateKnifeUtils as meets } from './shapes';

const real = tables as unknown as KnifeTables;

test('knives fill rings from the inside, and every second ring is rotated by half a step', () => {
  const rings = { knifeLevelCount: [6, 12], knifeLevelRadius: [80, 50] };
  // Six of the nine knives fill the first ring. The other three are 120 degrees apart in the
  // second, start at 60, and have the radius 80 + 50 = 130.
  expect(ringSlots(rings, 9).slice(6)).toEqual([60, 180, 300].map((rotate) => ({ rotate, radius: 130 })));
  expect(ringSlots(rings, 20).slice(18)).toEqual([0, 180].map((rotate) => ({ rotate, radius: 180 })));
  // Level 4 uses the bound 6; level 9 is above both bounds and uses the first entry.
  expect([bodyFor({ 3: 7, 6: 8 }, 4), bodyFor({ 3: 7, 6: 8 }, 9)]).toEqual([8, 7]);
});

test('collisions use the rotated shapes instead of their bounding boxes', () => {
  // Turned by 45 degrees, the blade runs from the upper right to the lower left. Both circles are
  // in its bounding box, but only the lower left one touches it.
  const blade = { x: 0, y: 0, width: 10, height: 100, rotate: 45 };
  expect(meets.checkRectCircleCollision(blade, { x: -30, y: 30, radius: 5 })).toBe(true);
  expect(meets.checkRectCircleCollision(blade, { x: 30, y: 30, radius: 5 })).toBe(false);
  expect(meets.checkRectRectCollision(blade, { ...blade, x: 30, y: -30, rotate: -45 })).toBe(true);
  expect(meets.checkRectRectCollision(blade, { ...blade, x: 40, y: 40 })).toBe(false);
});

test('colliding knives fall except unbreakable ones, and a hit player loses unless he is invulnerable', () => {
  const ends: boolean[] = [];
  const level = { id: 1, monsters: [11], knifeCount: {}, gateCount: 0 };
  const arena = new Arena(
    real.RotateKnifeBaseConfig,
    level,
    (id) => ({ ...real.RotateKnifeMonsterConfig[id], knifeCount: id === 11 ? 2 : 5 }),
    1,
    () => 0.5,
    { over: (isWon) => ends.push(isWon) },
  );
  const { player } = arena;
  const [enemy] = arena.enemies;
  const meet = (gap: number): void => {
    // Puts the enemy straight above the player, whose first knife then points up at him.
    Object.assign(enemy, { x: player.x, y: player.y - gap });
    player.knives[0].angle = 0;
  };
  arena.strengthen();
  meet(200);
  arena.step(1);
  expect([player.knives.length, enemy.knives.length, arena.finds.length]).toEqual([5, 1, 1]);
  player.knives = [];
  // At 180 degrees the knife points down, towards the player.
  enemy.knives[0].angle = 180;
  Object.assign(enemy, { x: player.x, y: player.y - 100 });
  arena.revive();
  arena.step(1);
  expect(ends).toEqual([]);
  // Uses up the rest of the protection.
  arena.step(real.RotateKnifeBaseConfig.replayItemTime);
  enemy.knives[0].angle = 180;
  Object.assign(enemy, { x: player.x, y: player.y - 100 });
  arena.step(1);
  expect(ends.at(-1)).toBe(false);
});

test('after a revival, enemies far from their place walk back without turning at every step', () => {
  const luck = new SeededRandom(1);
  const level = { id: 1, monsters: [11], knifeCount: {}, gateCount: 0 };
  const arena = new Arena(
    real.RotateKnifeBaseConfig,
    level,
    (id) => real.RotateKnifeMonsterConfig[id],
    1,
    () => luck.nextVal(),
  );
  const [enemy] = arena.enemies;
  Object.assign(enemy, { start: { x: 0, y: -800 }, x: 0, y: 300, isAttacking: true });
  arena.revive();
  const directions = new Set<unknown>();
  for (let i = 0; i < 120; i++) {
    arena.step(1000 / 60);
    // The set compares objects by identity, and a patrolling enemy gets a new object only when he
    // turns. Its size is therefore the number of turns.
    directions.add(enemy.direction);
  }
  expect(directions.size).toBeLessThan(4);
  expect(enemy.y).toBeLessThan(300);
});

test('the first level can be won with random moves, the third requires a strategy', () => {
  const wins = (level: number, thumb: typeof plans): number =>
    [1, 2, 3].filter((seed) => {
      const luck = new SeededRandom(seed);
      return playKnives(real, level, thumb, () => luck.nextVal()).won;
    }).length;
  expect(wins(1, plans)).toBe(3);
  expect(wins(3, plans)).toBeGreaterThan(1);
  expect(wins(3, wanders)).toBeLessThan(2);
});
