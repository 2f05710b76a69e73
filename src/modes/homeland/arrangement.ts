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
  /** Position in the saved layout; null for a new building. */
  stored: HomelandBuildingPos | null;
  /** True while the player is moving it. It does not cover any tiles then. */
  isLifted: boolean;
}

/** Result of an undo: buildings to remove, to move and to add again. */
export interface Undone {
  gone: number[];
  moved: { uid: number; pos: HomelandBuildingPos }[];
  back: { id: number; pos: HomelandBuildingPos }[];
}

export const isSamePos = (a: HomelandBuildingPos, b: HomelandBuildingPos): boolean =>
  a.x === b.x && a.y === b.y && a.dir === b.dir;

/** The buildings of a home, and the changes since the layout was saved. */
export class Arrangement {
  private readonly standing = new Map<number, Standing>();
  /** By building. Removed buildings are included. */
  readonly changes = new Map<number, Change>();

  constructor(private readonly ground: Ground) {}

  posOf = (uid: number): HomelandBuildingPos | undefined => this.standing.get(uid)?.pos;

  private tilesOf = ({ row, pos }: Pick<Standing, 'row' | 'pos'>): Tile[] => footprint(row, pos);

  /** Adds a building of the saved layout. */
  add(uid: number, row: HomeBuildingRow, pos: HomelandBuildingPos): void {
    this.standing.set(uid, { id: row.id, row, pos, stored: pos, isLifted: false });
    this.ground.cover(footprint(row, pos));
  }

  /** Adds a building from the drawer. It covers no tiles until the player puts it down. */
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

  /** Moves a building to the drawer. */
  takeAway(uid: number): void {
    const one = this.standing.get(uid);
    if (!one) return;
    if (!one.isLifted) this.ground.free(this.tilesOf(one));
    this.standing.delete(uid);
    if (one.stored) this.changes.set(uid, { type: BuildingChangeType.DELETE, id: one.id, pos: one.stored });
    else this.changes.delete(uid);
  }

  /** Restores the saved layout. The caller must display the removed buildings again. */
  undo(): Undone {
    const undone: Undone = { gone: [], moved: [], back: [] };
    // Free all tiles first, because a building may return to the place of another one.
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

  /** Marks the current layout as saved. */
  save(): void {
    for (const one of this.standing.values()) one.stored = one.pos;
    this.changes.clear();
  }
}
