import type { XY } from '../../core/random/MathUtils';
import { boardAt, CELL, meetingPoint, towards, track } from './track';

export enum ExorciseEquipMoveState {
  none = 0,
  findLine = 1,
  inLine = 2,
}
export interface WeaponRow {
  atk: number;
  res: string;
  /** Red, green and blue of the weapon's trail, from 0 to 255. */
  tail: [number, number, number];
}
export interface Weapon extends XY {
  uid: number;
  id: number;
  atk: number;
  /** True if the weapon points to the left, false if it points down. */
  isLeft: boolean;
  row: number;
  col: number;
  state: ExorciseEquipMoveState;
  direction: XY;
  target: XY;
  /** Index of the track point to which the weapon flies. */
  leg: number;
}

const [SPEED, NEAR] = [300, 10];
const DOWN = { x: 0, y: 1 };
const LEFT = { x: -1, y: 0 };

/**
 * The weapons on the board and in flight. Each weapon covers two cells and can leave when the cells in front of it are
 * empty. When all have left, the board is filled again.
 */
export class Weapons {
  lying: Weapon[] = [];
  flying: Weapon[] = [];
  private taken: boolean[][] = [];
  private laid = 0;

  constructor(
    private readonly grids: readonly (readonly number[])[],
    private readonly rows: readonly WeaponRow[],
    private readonly random: () => number,
  ) {
    this.fill();
  }

  private fill(): void {
    const { grids, random, rows } = this;
    this.taken = grids.map((row) => row.map(() => false));
    for (const [row, line] of grids.entries())
      for (const [col, cell] of line.entries()) {
        if (!cell || this.taken[row][col]) continue;
        const isFreeAbove = row > 0 && !this.taken[row - 1][col];
        const isLeft = random() >= 0.5;
        if (!isLeft && !isFreeAbove) continue;
        this.lay(row, col, isLeft && !isFreeAbove, Math.floor(random() * rows.length));
      }
  }

  private lay(row: number, col: number, isLeft: boolean, which: number): void {
    const at = isLeft ? { x: CELL * col + CELL, y: CELL * row + 15 } : { x: CELL * col + 25, y: CELL * row - 10 };
    const weapon: Weapon = {
      x: boardAt.x + at.x,
      y: boardAt.y + at.y,
      uid: ++this.laid,
      id: which + 1,
      atk: this.rows[which].atk,
      isLeft,
      row,
      col,
      state: ExorciseEquipMoveState.none,
      direction: isLeft ? LEFT : DOWN,
      target: at,
      leg: 0,
    };
    this.lying.push(weapon);
    this.take(weapon, true);
  }

  private take({ row, col, isLeft }: Weapon, isTaken: boolean): void {
    this.taken[row][col] = isTaken;
    const [besideRow, besideCol] = isLeft ? [row, col + 1] : [row - 1, col];
    if (this.taken[besideRow]?.[besideCol] !== undefined) this.taken[besideRow][besideCol] = isTaken;
  }

  canLeave({ row, col, isLeft }: Weapon): boolean {
    const way = isLeft ? this.taken[row].slice(0, col) : this.taken.slice(row + 1).map((line) => line[col]);
    return !way.some(Boolean);
  }

  /** Sends a weapon to the track. Returns false if others lie in its way. */
  release(weapon: Weapon): boolean {
    if (!this.lying.includes(weapon) || !this.canLeave(weapon)) return false;
    this.lying = this.lying.filter((one) => one !== weapon);
    this.flying.push(weapon);
    this.take(weapon, false);
    const { point, leg } = meetingPoint(weapon, weapon.direction);
    Object.assign(weapon, { target: point, leg, state: ExorciseEquipMoveState.findLine });
    weapon.direction = towards(weapon, point);
    return true;
  }

  /**
   * Moves the flying weapons along the track towards the monsters and on to its start. Returns the weapons that have
   * arrived there.
   */
  step(seconds: number): Weapon[] {
    if (!this.lying.length) this.fill();
    return this.flying.filter((weapon) => {
      weapon.x += SPEED * weapon.direction.x * seconds;
      weapon.y += SPEED * weapon.direction.y * seconds;
      if (Math.hypot(weapon.target.x - weapon.x, weapon.target.y - weapon.y) > NEAR) return false;
      Object.assign(weapon, { x: weapon.target.x, y: weapon.target.y });
      if (weapon.state === ExorciseEquipMoveState.findLine) weapon.state = ExorciseEquipMoveState.inLine;
      else if (--weapon.leg < 0) return true;
      weapon.target = track[weapon.leg];
      weapon.direction = towards(weapon, weapon.target);
      return false;
    });
  }

  recycle(arrived: readonly Weapon[]): void {
    if (arrived.length) this.flying = this.flying.filter((weapon) => !arrived.includes(weapon));
  }

  /**
   * Returns a weapon that can leave. Searches from the middle of the list to its end, then from the middle back to its
   * start.
   */
  suggestion(): Weapon | undefined {
    const middle = Math.floor(this.lying.length / 2);
    return [...this.lying.slice(middle), ...this.lying.slice(0, middle).reverse()].find((one) => this.canLeave(one));
  }
}
