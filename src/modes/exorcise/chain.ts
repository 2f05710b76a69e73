import type { XY } from '../../core/random/MathUtils';
import { towards, track } from './track';

export interface EnemyRow {
  HP: number;
  res: string;
  scale: number;
  isBoss: number;
}
export interface Monster extends XY {
  row: EnemyRow;
  hp: number;
  isDead: boolean;
  /** Index of the track point to which the monster walks. */
  next: number;
  direction: XY;
  /** Ids of the weapons that have already hit the monster. */
  hits: Set<number>;
}

/** Width of a monster in px, which is also the distance between two monsters. */
export const WIDTH = 100;
const [SPEED, NEAR] = [100, 5];
const MOST_DRAWS = 100;
/** Number of ordinary monsters that remain after a revival of the player. */
const FOLLOWERS = 4;

interface ChainEvents {
  born?(monster: Monster): void;
  hurt?(monster: Monster): void;
  died?(monster: Monster): void;
}

/** The monsters on the track, the front one first. When one dies, those in front of it move back to close the gap. */
export class Chain {
  monsters: Monster[] = [];
  bosses = 0;
  private damages: { monster: Monster; damage: number }[] = [];

  constructor(
    private readonly rows: Readonly<Record<number, EnemyRow | undefined>>,
    bosses: Readonly<Record<number, number>>,
    private readonly random: () => number,
    private readonly events: ChainEvents = {},
    /** Factor for the hit points of ordinary monsters. */
    private readonly strength = 1,
  ) {
    for (const [id, count] of Object.entries(bosses)) {
      this.bosses += count;
      for (let i = 0; i < count; i++) this.add(rows[Number(id)]!);
    }
  }

  private add(row: EnemyRow): void {
    const last = this.monsters.at(-1);
    const monster: Monster = {
      x: track[0].x,
      y: last ? last.y - WIDTH : track[0].y,
      row,
      hp: row.isBoss ? row.HP : Math.round(row.HP * this.strength),
      isDead: false,
      next: 1,
      direction: { x: 0, y: 1 },
      hits: new Set(),
    };
    this.monsters.push(monster);
    this.events.born?.(monster);
  }

  /** Returns true when a monster has reached the end of the track. */
  step(seconds: number): boolean {
    this.closeGaps();
    const isThere = this.monsters.filter((monster) => this.walk(monster, seconds)).length > 0;
    const last = this.monsters.at(-1);
    if (last && last.y - track[0].y > WIDTH) this.add(this.draw());
    else if (last && last.next > 1) this.add(this.draw());
    return isThere;
  }

  private closeGaps(): void {
    const { monsters } = this;
    for (let i = monsters.length - 1; i >= 0; i--) {
      const dead = monsters[i];
      const before = dead.isDead ? monsters.slice(0, i).findLastIndex(({ isDead }) => !isDead) : -1;
      if (before < 0) continue;
      const living = monsters[before];
      const place = ({ x, y, next, direction }: Monster) => ({ x, y, next, direction });
      const [here, there] = [place(dead), place(living)];
      Object.assign(living, here);
      Object.assign(dead, there);
      living.direction = towards(living, track[living.next]);
      monsters[i] = living;
      monsters[before] = dead;
    }
    while (monsters[0]?.isDead) monsters.shift();
  }

  private walk(monster: Monster, seconds: number): boolean {
    monster.x += SPEED * monster.direction.x * seconds;
    monster.y += SPEED * monster.direction.y * seconds;
    const target = track[monster.next];
    if (Math.hypot(target.x - monster.x, target.y - monster.y) > NEAR) return false;
    Object.assign(monster, { x: target.x, y: target.y });
    if (monster.next === track.length - 1) return !monster.isDead;
    monster.direction = towards(monster, track[++monster.next]);
    return false;
  }

  /** Draws a random ordinary monster. The first and the last row of the table are never used. */
  private draw(): EnemyRow {
    const ids = Object.keys(this.rows).map(Number);
    for (let draws = 0; draws < MOST_DRAWS; draws++) {
      const row = this.rows[ids[1 + Math.floor(this.random() * Math.max(1, ids.length - 2))]];
      if (row && !row.isBoss) return row;
    }
    return this.rows[ids[0]]!;
  }

  strike(monster: Monster, uid: number, damage: number): void {
    monster.hits.add(uid);
    this.damages.push({ monster, damage });
  }

  /** Applies the damage of the current step. Returns true when the last boss was defeated. */
  takeDamages(): boolean {
    let isWon = false;
    for (const { monster, damage } of this.damages.splice(0)) {
      if (monster.isDead || isWon) continue;
      monster.hp = Math.max(0, monster.hp - damage);
      this.events.hurt?.(monster);
      if (monster.hp) continue;
      this.die(monster);
      if (monster.row.isBoss && !--this.bosses) isWon = true;
    }
    if (isWon) for (const monster of this.monsters) if (!monster.isDead) this.die(monster);
    return isWon;
  }

  /** Defeats most of the monsters behind the first one, so that the leading ones are pulled back. */
  repel(): void {
    const others = this.monsters.filter(({ isDead, row }) => !isDead && !row.isBoss);
    for (const monster of others.slice(0, -FOLLOWERS)) this.die(monster);
  }

  private die(monster: Monster): void {
    monster.isDead = true;
    this.events.died?.(monster);
  }
}
