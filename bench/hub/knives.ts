/*
 * Plays levels of the knife game without a screen, with a simulated thumb that steers the player.
 * `playKnives` steps the arena frame by frame and now and then replaces the player's direction
 * with the one the thumb returns. One thumb moves at random; the other reads the positions and
 * knife counts in the arena to choose between flight, finds and prey.
 */
import {
  Arena,
  type Fighter,
  type KnifeBase,
  type KnifeLevel,
  type KnifeMonster,
} from '../../src/modes/rotateKnife/arena';

const STEP = 1000 / 60;
const far = (a: { x: number; y: number }, b: { x: number; y: number }): number => Math.hypot(a.x - b.x, a.y - b.y);

export interface KnifeTables {
  RotateKnifeBaseConfig: KnifeBase;
  RotateKnifeLevelConfig: Record<number, KnifeLevel>;
  RotateKnifeMonsterConfig: Record<number, KnifeMonster>;
}
/** Chooses the player's direction for the next quarter of a second. */
export type Thumb = (arena: Arena, random: () => number) => { x: number; y: number };

const unit = (x: number, y: number) => {
  // Without the 1, a vector of length 0 would be divided by 0 and give NaN.
  const length = Math.hypot(x, y) || 1;
  return { x: x / length, y: y / length };
};

export const wanders: Thumb = (_arena, random) => {
  const angle = random() * 2 * Math.PI;
  return { x: Math.cos(angle), y: Math.sin(angle) };
};

/** Collects knives, avoids strong enemies and attacks weak ones. */
export const plans: Thumb = ({ player, enemies, finds }) => {
  // An enemy is weak if the player has at least three knives more: against 8 knives, 5 are weak
  // and 6 are not.
  const isWeak = (enemy: Fighter) => enemy.knives.length + 3 <= player.knives.length;
  const danger = enemies.filter((enemy) => !isWeak(enemy) && far(enemy, player) < 420);
  if (danger.length) {
    // Adds up the directions away from all dangers. The share of the own position pulls back
    // towards the point 0, 0, and at a distance of 900 it is as strong as one enemy.
    const away = danger.map((enemy) => unit(player.x - enemy.x, player.y - enemy.y));
    const [x, y] = [away.reduce((sum, one) => sum + one.x, 0), away.reduce((sum, one) => sum + one.y, 0)];
    return unit(x - player.x / 900, y - player.y / 900);
  }
  const nearest = (list: { x: number; y: number }[]) => list.toSorted((a, b) => far(a, player) - far(b, player))[0];
  // Finds come first, then weak enemies, then any enemy. `nearest` returns undefined for an empty
  // list, which leads on to the next choice.
  const target = nearest(finds) ?? nearest(enemies.filter(isWeak)) ?? nearest(enemies);
  const prey = nearest(enemies.filter(isWeak));
  // Prey wins if it is less than 1.5 times as far away as the target. With a find at 200, prey at
  // 290 is chased, but at 310 the find is collected.
  const goal = prey && far(prey, player) < far(target, player) * 1.5 ? prey : target;
  return goal ? unit(goal.x - player.x, goal.y - player.y) : { x: 0, y: 0 };
};

/** Plays a level. `hold` is the time in ms for which a direction is kept. */
export function playKnives(tables: KnifeTables, level: number, thumb: Thumb, random: () => number) {
  // Stays undefined while the level runs, and `??=` keeps the first result. After 400 seconds
  // without one, the level counts as lost.
  let won: boolean | undefined;
  const arena = new Arena(
    tables.RotateKnifeBaseConfig,
    tables.RotateKnifeLevelConfig[level],
    (id) => tables.RotateKnifeMonsterConfig[id],
    level,
    random,
    { over: (isWon) => (won ??= isWon) },
  );
  let time = 0;
  for (let frame = 0; won === undefined && time < 400_000; frame++, time += STEP) {
    // The random thumb changes direction once a second, the other every 15 frames, a quarter of a
    // second.
    if (frame % (thumb === wanders ? 60 : 15) === 0) arena.player.direction = thumb(arena, random);
    arena.step(STEP);
  }
  return { won: !!won, time: time / 1000, knives: arena.player.knives.length, left: arena.enemies.length };
}
