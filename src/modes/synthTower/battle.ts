import type { SeededRandom } from '../../core/random/SeededRandom';
import { type Board, type Defender, isTower } from './board';
import { BOSS_ROUND, DefenderType, SeekType } from './consts';
import { BOARD, CITY, centerOf, DOOR_ROW, mapCellAt, type Point, TILE } from './geometry';
import {
  attackOf,
  type BulletRow,
  type DefenderRow,
  type EnemyRow,
  type RoundRow,
  roundRow,
  type TowerTables,
} from './tables';

// A battle without pictures. It runs in equal steps and with a seed, so the server gets the same result from the same board.

export interface Monster extends Point {
  uid: number;
  id: number;
  isBoss: boolean;
  res: string;
  hp: number;
  maxHp: number;
  speed: number;
  baseSpeed: number;
  atk: number;
  isDead: boolean;
  /** Monsters that appear at a boss's death. */
  summons: number;
  /** Remaining distance to the monster's place after it was summoned. */
  drift?: Point & { left: number };
}

export interface Shot {
  uid: number;
  bullet: BulletRow;
  from: Point;
  to: Point;
  /** Seconds since the start, and of the whole flight. */
  flown: number;
  time: number;
  monster: Monster;
  type: DefenderType;
  atk: number;
}

export interface Fighter {
  defender: Defender;
  row: DefenderRow;
  center: Point;
  /** Seconds before the next attack. */
  attackCD: number;
  /** Seconds until the bullet is fired, during the attack animation. */
  strike?: { left: number; monster: Monster };
  /** Whether the defender has found a target recently. The screen darkens the others. */
  isAwake: boolean;
}

/** Events of a battle, for the screen and the run. */
export interface Witness {
  escaped?(monster: Monster): void;
  born?(monster: Monster): void;
  /** `lost`: hit points that the monster had and lost. */
  hurt?(monster: Monster, damage: number, type: DefenderType, lost: number): void;
  died?(monster: Monster): void;
  attacked?(fighter: Fighter, monster: Monster): void;
  landed?(shot: Shot): void;
}

export enum Outcome {
  Running = 0,
  Won = 1,
  Lost = 2,
}

const STEP = 1 / 30;
/** Seconds without monsters after which a battle is won. */
const QUIET = 1.5;
/** Seconds from the start of an attack to the bullet, and for each pixel of its flight. */
const [WIND_UP, PER_PIXEL] = [0.25, 0.0015];
const SUMMONED = 40_001;
const SUMMONS = 10;
const [SPREAD, SPREAD_TIME] = [50, 0.3];
const PER_ROW = 6;
/** The cells of the map in which monsters can be attacked. */
const RANGE = { left: 2, right: 8, top: 3, bottom: 12 };

type Cells = ReadonlyMap<number, Monster[]>;
const keyOf = (x: number, y: number): number => 100 * x + y;
const rowsInRange = Array.from({ length: RANGE.bottom - RANGE.top + 1 }, (_, i) => RANGE.top + i);
const columnsInRange = Array.from({ length: RANGE.right - RANGE.left + 1 }, (_, i) => RANGE.left + i);

function around({ x, y }: Point, radius: number): number[] {
  const keys = [keyOf(x, y)];
  for (let column = x - radius; column <= x + radius; column++)
    for (let row = y - radius; row <= y + radius; row++) keys.push(keyOf(column, row));
  return keys;
}

/** The cells that each type of search checks, in this order. */
const searches: Record<SeekType, (cell: Point, radius: number) => number[]> = {
  [SeekType.None]: () => [],
  [SeekType.Self_Cell]: ({ x, y }) => [keyOf(x, y)],
  [SeekType.Vertical]: ({ x }) => rowsInRange.map((y) => keyOf(x, y)),
  [SeekType.Horizontal]: ({ y }) => columnsInRange.map((x) => keyOf(x, y)),
  [SeekType.Around_Cell]: around,
};

/** The first living monster that a search finds. */
export function seek(cells: Cells, type: SeekType, cell: Point, radius = 0): Monster | undefined {
  for (const key of searches[type](cell, radius))
    for (const monster of cells.get(key) ?? []) if (!monster.isDead) return monster;
  return undefined;
}

export class Battle {
  readonly monsters = new Map<number, Monster>();
  readonly shots = new Set<Shot>();
  readonly fighters: Fighter[];
  outcome = Outcome.Running;
  private readonly round: RoundRow;
  private cells = new Map<number, Monster[]>();
  private newest = 0;
  private quiet = 0;
  private rest = 0;

  constructor(
    private readonly tables: TowerTables,
    round: number,
    board: Board,
    private readonly random: SeededRandom,
    private readonly player: { playerHp: number },
    private readonly witness: Witness,
    bossColumn: number,
  ) {
    this.round = roundRow(tables, round)!;
    this.fighters = [...board.keys()]
      .sort((a, b) => orderOf(a) - orderOf(b))
      .flatMap((index) => {
        const defender = board.get(index)!;
        const row = tables.SynthTowerDefenderConfig?.[defender.type]?.[defender.lv];
        return row ? { defender, row, center: centerOf(defender), attackCD: 0, isAwake: false } : [];
      });
    if (this.round.type === BOSS_ROUND)
      this.create(this.round.monsters.id, centerOf({ x: bossColumn, y: DOOR_ROW }), true);
    else this.createAll();
  }

  private whole(least: number, most: number): number {
    return Math.min(most, this.random.nextVal(least, most + 1));
  }

  // ---- monsters

  private createAll(): void {
    const { monsters, lineRefreshCount = 0 } = this.round;
    const rows = Math.floor(monsters.count / (lineRefreshCount > 0 ? lineRefreshCount : PER_ROW));
    for (let i = 0; i < monsters.count; i++) {
      const center = centerOf({ x: this.whole(0, BOARD.columns - 1), y: this.whole(DOOR_ROW, DOOR_ROW + rows) });
      const [dx, dy] = [TILE.width / 4, TILE.height / 4].map((most) => this.whole(-Math.floor(most), Math.floor(most)));
      this.create(monsters.id, { x: center.x + dx, y: center.y + dy });
    }
  }

  /** Returns undefined for a monster that is not in the tables. */
  private create(id: number, { x, y }: Point, isBoss = false): Monster | undefined {
    const enemy: EnemyRow | undefined = this.tables.SynthTowerEnemyConfig?.[id];
    if (!enemy) return undefined;
    const { hpcoefficient, atkcoefficient, bosshpcoefficient, bossatkcoefficient } = this.round;
    const hp = enemy.basichp * (isBoss ? bosshpcoefficient : hpcoefficient);
    const atk = enemy.basicAtk * (isBoss ? bossatkcoefficient : atkcoefficient);
    const { speed, res, param } = enemy;
    const uid = ++this.newest;
    const summons = isBoss ? param || SUMMONS : 0;
    const monster: Monster = {
      uid,
      id,
      isBoss,
      res,
      x,
      y,
      hp,
      maxHp: hp,
      speed,
      baseSpeed: speed,
      atk,
      isDead: false,
      summons,
    };
    this.monsters.set(uid, monster);
    this.witness.born?.(monster);
    return monster;
  }

  private kill(monster: Monster): void {
    for (let i = 0; i < monster.summons; i++) {
      const summoned = this.create(SUMMONED, monster);
      const [x, y] = [this.whole(-SPREAD, SPREAD), this.whole(-SPREAD, SPREAD)];
      if (summoned) summoned.drift = { x, y, left: SPREAD_TIME };
    }
    monster.isDead = true;
    this.monsters.delete(monster.uid);
    this.witness.died?.(monster);
  }

  private move(monster: Monster, seconds: number): void {
    const { drift } = monster;
    if (drift) {
      const share = Math.min(seconds, drift.left) / SPREAD_TIME;
      monster.x += drift.x * share;
      monster.y += drift.y * share;
      drift.left -= seconds;
      if (drift.left <= 0) monster.drift = undefined;
    }
    monster.y = Math.max(CITY.middle, monster.y - seconds * monster.speed);
    if (monster.isBoss) {
      // A boss causes no damage in the city, but the monsters that he summons do.
      if (monster.y < CITY.bottom + TILE.height / 2) this.kill(monster);
    } else if (monster.y <= CITY.middle) {
      this.player.playerHp -= monster.atk;
      this.witness.escaped?.(monster);
      this.kill(monster);
    }
  }

  private sortIntoCells(): void {
    this.cells = new Map();
    for (const monster of this.monsters.values()) {
      const { x, y } = mapCellAt(monster);
      if (x < RANGE.left || x > RANGE.right || y < RANGE.top || y > RANGE.bottom) continue;
      const cell = this.cells.get(keyOf(x, y));
      if (cell) cell.push(monster);
      else this.cells.set(keyOf(x, y), [monster]);
    }
  }

  private hurt(monster: Monster, damage: number, type: DefenderType): void {
    if (monster.isDead) return;
    const before = monster.hp;
    monster.hp = Math.max(0, before - damage);
    this.witness.hurt?.(monster, damage, type, before - monster.hp);
    if (!monster.hp) this.kill(monster);
  }

  // ---- defenders

  private targetOf({ defender: { type, x, y }, row }: Fighter): Monster | undefined {
    // An archer in a tower watches the three nearest columns.
    if (type === DefenderType.ZGL && isTower(x, y)) {
      const watched = { x: (x ? BOARD.columns - 2 : 1) + BOARD.startX, y: BOARD.startY };
      return seek(this.cells, SeekType.Around_Cell, watched, 1);
    }
    return seek(this.cells, row.atkType, { x: x + BOARD.startX, y: y + BOARD.startY }, row.shootRange);
  }

  private act(fighter: Fighter, seconds: number): void {
    const { defender, row } = fighter;
    const own = this.cells.get(keyOf(defender.x + BOARD.startX, defender.y + BOARD.startY)) ?? [];
    for (const monster of own) monster.speed = monster.baseSpeed * (row.speedRate || 1);
    if (!row.atkType) return;
    if (defender.type === DefenderType.JST) {
      fighter.isAwake = own.some(({ isDead }) => !isDead);
      return;
    }
    const { strike } = fighter;
    if (strike) {
      strike.left -= seconds;
      if (strike.left <= 0) this.shoot(fighter);
    }
    fighter.attackCD -= seconds;
    if (fighter.attackCD > 0) return;
    const monster = this.targetOf(fighter);
    fighter.isAwake = !!monster;
    if (!monster) return;
    fighter.attackCD = row.atkInterval;
    // Defenders that attack more than once a second also play a faster attack animation.
    fighter.strike = { left: WIND_UP * Math.min(1, row.atkInterval), monster };
    this.witness.attacked?.(fighter, monster);
  }

  private shoot(fighter: Fighter): void {
    const { strike, row, center } = fighter;
    fighter.strike = undefined;
    const monster = strike!.monster.isDead ? this.targetOf(fighter) : strike!.monster;
    const bullet = this.tables.SynthTowerBulletConfig?.[row.bulletId];
    if (!monster || !bullet) return;
    const to = { x: monster.x, y: monster.y };
    const distance = Math.sqrt((to.x - center.x) ** 2 + (to.y - center.y) ** 2);
    const { type } = fighter.defender;
    this.shots.add({
      uid: ++this.newest,
      bullet,
      from: center,
      to,
      flown: 0,
      time: distance * PER_PIXEL,
      monster,
      type,
      atk: attackOf(row),
    });
  }

  // ---- time

  /** Advances the battle in steps of equal length. */
  advance(seconds: number): Outcome {
    for (this.rest += seconds; this.rest >= STEP && !this.outcome; this.rest -= STEP) this.step(STEP);
    return this.outcome;
  }

  private step(seconds: number): void {
    this.sortIntoCells();
    for (const monster of [...this.monsters.values()]) this.move(monster, seconds);
    for (const fighter of this.fighters) this.act(fighter, seconds);
    for (const shot of this.shots) {
      shot.flown += seconds;
      if (shot.flown < shot.time) continue;
      this.shots.delete(shot);
      this.hurt(shot.monster, shot.atk, shot.type);
      this.witness.landed?.(shot);
    }
    if (this.player.playerHp <= 0) this.outcome = Outcome.Lost;
    else if (this.monsters.size) this.quiet = 0;
    else {
      this.quiet += seconds;
      if (this.quiet >= QUIET) this.outcome = Outcome.Won;
    }
  }
}

/** The defenders of the towers come last. */
const orderOf = (index: number): number => (index < 0 ? 1000 + index : index);
