import { footprint, type Ground, type HomelandBuildingPos, type Tile } from './ground';
import { BuildingChangeType } from './HomelandConst';
import type { HomeBuildingRow } from './tables';

export interface Change {
  type: BuildingChangeType;
  id: number;
  pos: HomelandBuildingPos;
}

interface Standing {
  id: number;
  row: HomeBuildingRow;
  pos: HomelandBuildingPos;
  /** Its place in the saved layout; null if it is new. */
  stored: HomelandBuildingPos | null;
  /** True while the player moves it. It covers no tiles then. */
  isLifted: boolean;
}

/** Changes of an undo: buildings to remove, to move and to put back. */
export interface Undone {
  gone: number[];
  moved: { uid: number; pos: HomelandBuildingPos }[];
  back: { id: number; pos: HomelandBuildingPos }[];
}

export const isSamePos = (a: HomelandBuildingPos, b: HomelandBuildingPos): boolean =>
  a.x === b.x && a.y === b.y && a.dir === b.dir;

/** Buildings on the ground of a home, and what has been changed since the layout was saved. */
export class Arrangement {
  private readonly standing = new Map<number, Standing>();
  /** By building; those that were taken away are in it too. */
  readonly changes = new Map<number, Change>();

  constructor(private readonly ground: Ground) {}

  posOf = (uid: number): HomelandBuildingPos | undefined => this.standing.get(uid)?.pos;

  private tilesOf = ({ row, pos }: Pick<Standing, 'row' | 'pos'>): Tile[] => footprint(row, pos);

  /** A building of the saved layout. */
  add(uid: number, row: HomeBuildingRow, pos: HomelandBuildingPos): void {
    this.standing.set(uid, { id: row.id, row, pos, stored: pos, isLifted: false });
    this.ground.cover(footprint(row, pos));
  }

  /** A building from the drawer, which covers nothing until it is put down. */
  bring(uid: number, row: HomeBuildingRow, pos: HomelandBuildingPos): void {
    this.standing.set(uid, { id: row.id, row, pos, stored: null, isLifted: true });
  }

  lift(uid: number): void {
    const one = this.standing.get(uid);
    if (!one || one.isLifted) return;
    one.isLifted = true;
    this.ground.free(this.tilesOf(one));
  }

  put(uid: number, pos: HomelandBuildingPos): void {
    const one = this.standing.get(uid);
    if (!one) return;
    if (!one.isLifted) this.ground.free(this.tilesOf(one));
    Object.assign(one, { pos, isLifted: false });
    this.ground.cover(this.tilesOf(one));
    if (!one.stored) this.changes.set(uid, { type: BuildingChangeType.NEW, id: one.id, pos });
    else if (isSamePos(one.stored, pos)) this.changes.delete(uid);
    else this.changes.set(uid, { type: BuildingChangeType.CHANGE, id: one.id, pos });
  }

  /** Into the drawer. */
  takeAway(uid: number): void {
    const one = this.standing.get(uid);
    if (!one) return;
    if (!one.isLifted) this.ground.free(this.tilesOf(one));
    this.standing.delete(uid);
    if (one.stored) this.changes.set(uid, { type: BuildingChangeType.DELETE, id: one.id, pos: one.stored });
    else this.changes.delete(uid);
  }

  /** Back to the saved layout. Buildings that were taken away have to be added again. */
  undo(): Undone {
    const undone: Undone = { gone: [], moved: [], back: [] };
    // Free everything first: a building may return to a place that another one leaves.
    for (const [uid, one] of this.standing) {
      const isChanged = !one.stored || !isSamePos(one.stored, one.pos);
      if (!isChanged && !one.isLifted) continue;
      if (!one.isLifted) this.ground.free(this.tilesOf(one));
      if (one.stored) undone.moved.push({ uid, pos: one.stored });
      else {
        undone.gone.push(uid);
        this.standing.delete(uid);
      }
    }
    for (const { uid, pos } of undone.moved) {
      const one = this.standing.get(uid)!;
      Object.assign(one, { pos, isLifted: false });
      this.ground.cover(this.tilesOf(one));
    }
    for (const { type, id, pos } of this.changes.values())
      if (type === BuildingChangeType.DELETE) undone.back.push({ id, pos });
    this.changes.clear();
    return undone;
  }

  /** The layout has been saved as it is. */
  save(): void {
    for (const one of this.standing.values()) one.stored = one.pos;
    this.changes.clear();
  }

  forget(uid: number): void {
    this.standing.delete(uid);
  }
}
