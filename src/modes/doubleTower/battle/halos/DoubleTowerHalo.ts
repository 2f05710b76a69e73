/*
 * Keeps the set of entities that hold a halo's buffs in line with its condition. A refresh checks
 * the condition, looks up the entities that should have the buffs, and then gives or removes buffs
 * only where this differs from the current targets. Bans and limited durations are counted down by
 * update, which reports the end of the halo but leaves the removal to the caller. Whoever removes
 * a halo has to call dispose, or its targets keep the buffs.
 */
import { type Camp, DoubleTowerSkillConst } from '../../constants';
import type { HaloRow } from '../../tables';
import type { Battle } from '../step';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerBaseEntitySnapshotData } from '../units/snapshot';

const { None, PlayerOccupationCount, CantTriggerOccupationPassive } = DoubleTowerSkillConst.HaloConditionType;

/** Gives buffs to entities of its side while its condition is met. */
export class DoubleTowerHalo {
  private readonly targets = new Set<DoubleTowerBaseEntity>();
  private readonly snapshot?: DoubleTowerBaseEntitySnapshotData;
  private isActive = false;
  private banTime = 0;
  private tempTime = 0;
  /** Id of the skill that created the original of a stolen halo; 0 if the halo is not stolen. */
  sourceSkillId = 0;

  constructor(
    private readonly battle: Battle,
    private readonly camp: Camp,
    private readonly row: HaloRow,
    /** Id of the hero; -1 for halos of the formation and of equipment. */
    readonly casterId: number,
  ) {
    // Taken once, at creation. It stays undefined if no entity has the caster's id, and refresh
    // then uses the snapshot of each target instead.
    this.snapshot = battle.entities.GetEntityById(casterId)?.GetSnapshotData();
  }

  GetId(): number {
    return this.row.id;
  }
  getSnapshotData(): DoubleTowerBaseEntitySnapshotData | undefined {
    return this.snapshot;
  }
  getSourceSkillId(): number {
    return this.sourceSkillId;
  }
  /** Number of affected entities. */
  getHaloCount(): number {
    return this.targets.size;
  }
  get isActivate(): boolean {
    return this.isActive;
  }
  IsTemp(): boolean {
    return this.tempTime > 0;
  }
  SetTempTime(frames: number): void {
    this.tempTime = frames;
  }

  /**
   * A new ban replaces the remaining time of an earlier one. The refresh takes the buffs away at
   * once.
   */
  Ban(frames: number): void {
    this.banTime = frames;
    this.refresh();
  }
  UnBan(): void {
    this.banTime = 0;
    this.refresh();
  }

  IsCanActivate(): boolean {
    if (this.banTime > 0) return false;
    const { halos, entities } = this.battle;
    const [count = 0, occupation = 0] = this.row.conditionValues ?? [];
    switch (this.row.conditionType) {
      case None:
        return true;
      case PlayerOccupationCount:
        // With condition values [3, 2] and a reduction of 1, two heroes of occupation 2 are
        // enough, since 3 - 1 <= 2.
        return count - halos.GetTriggerConditionOff(this.camp) <= entities.GetCampOccupationNum(this.camp, occupation);
      case CantTriggerOccupationPassive:
        // Reads the state that the other halos got at their last refresh, so a change there
        // reaches this halo at its own next refresh.
        return !halos.IsActivateHeroPassiveHaloEffect(this.camp);
      default:
        return false;
    }
  }

  /** Updates the remaining time. Returns whether the halo has ended. */
  update(frames: number): boolean {
    if (this.banTime > 0) {
      this.banTime -= frames;
      if (this.banTime <= 0) this.refresh();
    }
    // A time of 0 means a permanent halo. A temporary one with 10 frames left and updates of 4
    // goes to 6, 2 and -2, and ends at the third update.
    if (!this.tempTime) return false;
    this.tempTime -= frames;
    return this.tempTime <= 0;
  }

  /** Gives its buffs to new targets, and removes them from entities that are no longer targets. */
  refresh(): void {
    const before = this.isActive;
    this.isActive = this.IsCanActivate();
    const wanted = new Set(this.isActive ? this.find() : []);
    // Old targets are released before new ones are added. Deleting the current entry of a Set
    // while iterating over it does not disturb the loop.
    for (const entity of this.targets) if (!wanted.has(entity)) this.release(entity);
    for (const entity of wanted) {
      if (this.targets.has(entity)) continue;
      this.targets.add(entity);
      for (const buff of this.row.buffList) entity.AcceptBuff(buff, this.snapshot ?? entity.GetSnapshotData());
    }
    // Posted only when the halo turns on or off, not when just its targets change.
    if (before !== this.isActive) this.battle.events.post('DOUBLETOWER_HALO_CHECK_TRIGGER');
  }

  dispose(): void {
    this.isActive = false;
    for (const entity of this.targets) this.release(entity);
  }

  private find(): readonly DoubleTowerBaseEntity[] {
    const { entities, search } = this.battle;
    if (!this.row.target) return entities.GetCampHeroes(this.camp);
    // Ids without an entity are dropped.
    return search
      .GetSearchTargetIds(this.row.target, { camp: this.camp, searchId: this.casterId })
      .flatMap((id) => entities.GetEntityById(id) ?? []);
  }

  private release(entity: DoubleTowerBaseEntity): void {
    this.targets.delete(entity);
    // A dead entity is only forgotten; its buffs are not removed here.
    if (!entity.IsDie) for (const buff of this.row.buffList) entity.RemoveBuff(buff);
  }
}
