import type { XY } from '../../core/random/MathUtils';
import { heroTypes } from './board';

/** Enemies and obstacles of the lane. */
export const enemyTypes = [101, 102, 103, 104] as const;

/** The lane from the board to its far end. */
export const lanePath: readonly XY[] = [
  { x: 360, y: 664 },
  { x: 360, y: 588 },
  { x: 530, y: 536 },
  { x: 556, y: 446 },
  { x: 400, y: 402 },
  { x: 200, y: 372 },
  { x: 172, y: 286 },
  { x: 330, y: 244 },
  { x: 540, y: 196 },
];

export const LIVES = 10;
const SPEED = 120;
/** Speed factor of heroes on their way to the lane. */
const HURRY = 3;
const REACH = 40;
const BOSS_SIZE = 1.5;
const SHARE = 10_000;

/** Scale at a vertical position. Distant objects are smaller. */
export const scaleAt = (y: number): number => 0.8 + (0.2 * y) / 1200;

export interface DefenseBase {
  /** Seconds between two enemies. */
  enemyInterval: number;
  /** Total number of enemies at the end of each wave. */
  enemyExp: number[];
  enemyBaseRange: [least: number, most: number];
  /** Strength of the enemies by wave, in 1/10000. */
  enemyLevelParam: number[];
  bossBonus: number;
  /** Total number of stones required for each level of a hero, and the strength at each level in 1/10000. */
  heroExp: number[];
  heroLevelParam: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/soldierDefense': {
      SoldierDefenseBaseConfig: DefenseBase;
      SoldierDefenseChapterConfig: Rows<{ id: number; victoryScore: number }>;
    };
  }
}

/** Value of a list at a level. Beyond the end it continues to rise by the last difference. */
export function valueAt(list: readonly number[], level: number): number {
  const last = list.length - 1;
  return level <= last ? list[level] : list[last] + (level - last - 1) * (list[last] - list[last - 1]);
}

export interface Walker {
  isEnemy: boolean;
  type: number;
  level: number;
  size: number;
  x: number;
  y: number;
  path: readonly XY[];
  next: number;
  isDead: boolean;
}

interface Growth {
  exp: number;
  level: number;
  power: number;
}

/** Events of the lane, for the screen. */
export interface LaneEvents {
  born?(walker: Walker): void;
  /** A fight has changed the level. */
  hit?(walker: Walker): void;
  died?(walker: Walker): void;
  hurt?(): void;
  spawnedBoss?(): void;
}

/** The lane on which heroes and enemies meet. In a fight each side loses the level of the other. */
export class Lane {
  hp = LIVES;
  heroes: Walker[] = [];
  enemies: Walker[] = [];
  readonly growth: Record<number, Growth> = Object.fromEntries(
    heroTypes.map((type) => [type, { exp: 0, level: 0, power: 1 }]),
  );
  private timer = 0;
  private spawned = 0;
  private wave = 0;
  private rate = 1;

  constructor(
    private readonly base: DefenseBase,
    private readonly random: () => number = Math.random,
    private readonly events: LaneEvents = {},
  ) {}

  get waveNumber(): number {
    return this.wave + 1;
  }

  /** Sends a hero from a removed stone up the lane. `count`: stones of its type in the same pass. Returns his level. */
  addHero(type: number, { x, y }: XY, entryX: number, count: number): number {
    const level = Math.floor(10 * (count - 1) * this.growth[type].power);
    const path = [{ x: entryX, y: lanePath[0].y }, ...lanePath.slice(1)];
    this.add(this.heroes, { isEnemy: false, type, level, size: 1, x, y, path, next: 0, isDead: false });
    return level;
  }

  /** Counts removed stones for the level of their heroes. Returns whether it has risen. */
  addExp(type: number, count: number): boolean {
    const hero = this.growth[type];
    hero.exp += count;
    if (hero.exp < valueAt(this.base.heroExp, hero.level)) return false;
    hero.level++;
    hero.power = valueAt(this.base.heroLevelParam, hero.level) / SHARE;
    return true;
  }

  /** Restores half of the lives and removes all enemies. */
  revive(): void {
    this.hp = LIVES / 2;
    for (const enemy of this.enemies) enemy.isDead = true;
  }

  step(seconds: number): void {
    for (const enemy of this.enemies) this.walk(enemy, seconds);
    for (const hero of this.heroes) this.walk(hero, seconds);
    this.collide();
    this.spawn(seconds);
  }

  private add(list: Walker[], walker: Walker): void {
    list.push(walker);
    this.events.born?.(walker);
  }

  private walk(walker: Walker, seconds: number): void {
    if (walker.isDead) return;
    const to = walker.path[walker.next];
    const hurry = !walker.isEnemy && walker.next === 0 ? HURRY : 1;
    const step = SPEED * hurry * seconds;
    const way = Math.hypot(to.x - walker.x, to.y - walker.y);
    if (way > step) {
      walker.x += ((to.x - walker.x) / way) * step;
      walker.y += ((to.y - walker.y) / way) * step;
    } else if (++walker.next === walker.path.length) {
      walker.isDead = true;
      if (!walker.isEnemy) return;
      this.hp--;
      this.events.hurt?.();
    }
  }

  private collide(): void {
    // A walker without levels left has fallen. He would raise the level of the next opponent.
    const fights = ({ isDead, level }: Walker) => !isDead && level > 0;
    for (const enemy of this.enemies) {
      for (const hero of this.heroes) {
        if (!fights(enemy)) break;
        if (!fights(hero) || Math.hypot(hero.x - enemy.x, hero.y - enemy.y) > REACH) continue;
        [enemy.level, hero.level] = [enemy.level - hero.level, hero.level - enemy.level];
        this.events.hit?.(enemy);
        this.events.hit?.(hero);
      }
    }
    this.enemies = this.enemies.filter(this.lives);
    this.heroes = this.heroes.filter(this.lives);
  }

  private readonly lives = (walker: Walker): boolean => {
    if (!walker.isDead && walker.level > 0) return true;
    walker.isDead = true;
    this.events.died?.(walker);
    return false;
  };

  private spawn(seconds: number): void {
    const { enemyInterval, enemyExp, enemyBaseRange, enemyLevelParam, bossBonus } = this.base;
    this.timer += seconds;
    if (this.timer <= enemyInterval) return;
    this.timer -= enemyInterval;
    const waveEnd = valueAt(enemyExp, this.wave);
    const isBoss = ++this.spawned === waveEnd;
    const [least, most] = enemyBaseRange;
    const strength = least + Math.floor(this.random() * (most - least + 1));
    const level = Math.floor(10 * strength * this.rate) * (isBoss ? bossBonus : 1);
    const path = [...lanePath].reverse();
    this.add(this.enemies, {
      isEnemy: true,
      type: enemyTypes[Math.floor(this.random() * enemyTypes.length)],
      level,
      size: isBoss ? BOSS_SIZE : 1,
      ...path[0],
      path,
      next: 1,
      isDead: false,
    });
    if (isBoss) this.events.spawnedBoss?.();
    if (this.spawned < waveEnd) return;
    this.wave++;
    this.rate = valueAt(enemyLevelParam, this.wave) / SHARE;
  }
}
