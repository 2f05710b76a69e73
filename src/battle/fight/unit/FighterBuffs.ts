/*
 * Keeps a fighter's active buffs in a map keyed by group and passes each change on to his icons
 * and to the effect manager. AddBuff and RemoveBuff change the map, while isFrozen and status are
 * worked out from it on every read, so there is no second flag to keep in step.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { BuffStateKind } from '../../record/types';
import type { BattleRaid } from '../BattleRaid';
import { buffRow } from '../buffRows';
import type { Fighter } from '../Fighter';

interface Buff {
  id: number;
  count: number;
  kind?: BuffStateKind;
  /** Animation that the buff forces on the fighter. */
  status?: string;
}

/** Active buffs of a fighter, at most one per group. */
export class FighterBuffs {
  private readonly mBuffIds = new Map<number, Buff>();

  constructor(readonly fighter: Fighter) {}

  AddBuff(id: number, isStacked: boolean, count: number, kind?: BuffStateKind): void {
    const row = buffRow(id);
    const known = row && this.mBuffIds.get(row.group);
    // Without isStacked, a buff whose group is already present is dropped here, before its word
    // art or effect can show.
    if (!row || (known && !isStacked)) return;
    const { blood } = (this.fighter.mRaid as BattleRaid | null) ?? {};
    if (row.wordArt) blood?.ShowImageTween(row.wordArt, this.fighter);
    if (known) {
      // The count replaces the old one instead of adding to it: a buff at 2 that gets 3 ends at 3,
      // not 5.
      known.count = count;
      this.fighter.buffs.setCount(row.group, count);
    } else {
      this.mBuffIds.set(row.group, { id, count, kind, status: row.status });
      if (row.icon) this.fighter.buffs.addIcon(row.group, row.icon, count, !!row.iconAnim);
    }
    GameModules.EntityEffMgr.addBuffEff(this.fighter, id, !known);
  }

  /** Reduces the buff to `count`; 0 removes it. */
  RemoveBuff(id: number, count: number): void {
    const row = buffRow(id);
    const buff = row && this.mBuffIds.get(row.group);
    if (!row || !buff) return;
    if (count > 0) {
      buff.count = count;
      this.fighter.buffs.setCount(row.group, count);
      return;
    }
    this.mBuffIds.delete(row.group);
    this.fighter.buffs.remove(row.group);
    GameModules.EntityEffMgr.PlayRemoveBuffEff(this.fighter, id);
  }

  get isFrozen(): boolean {
    return [...this.mBuffIds.values()].some(({ kind }) => kind === BuffStateKind.Freeze);
  }

  /** Animation that the current buffs force on the fighter. */
  get status(): string | undefined {
    // A Map keeps insertion order, so the earliest added group with a status wins; a new count
    // does not move it.
    return [...this.mBuffIds.values()].find(({ status }) => status)?.status;
  }
}
