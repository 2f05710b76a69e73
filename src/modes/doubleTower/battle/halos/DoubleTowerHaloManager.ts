import { type Camp, DoubleTowerSkillConst, FRAMES } from '../../constants';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import { DoubleTowerHalo } from './DoubleTowerHalo';

const { PlayerOccupationCount } = DoubleTowerSkillConst.HaloConditionType;
const CAMPS: readonly Camp[] = [1, 2];

/** Manages the halos of both sides by id. */
export class DoubleTowerHaloManager extends DoubleTowerBaseManager {
  private readonly _haloDic: Record<Camp, Map<number, DoubleTowerHalo>> = { 1: new Map(), 2: new Map() };
  /** Reduction of the number of heroes that a side's halos require. */
  private readonly _triggerConditionOff: Record<Camp, number> = { 1: 0, 2: 0 };
  private countdown = FRAMES;

  override init(): void {
    const { events } = this.battle;
    events.on('DOUBLETOWER_ADD_HERO', this.refresh, this);
    events.on('DOUBLETOWER_HEROREMOVEFROMLIST', this.refresh, this);
  }

  override clear(): void {
    for (const camp of CAMPS) this._haloDic[camp].clear();
  }

  /**
   * Adds a halo, permanently or for a limited time. Of halos that exclude each other, a side has only one: a permanent one replaces a
   * temporary one, and a temporary one only renews the existing one.
   */
  AddHalo(camp: Camp, id: number, caster: number, tempTime = 0): DoubleTowerHalo | undefined {
    const halos = this._haloDic[camp];
    const row = this.battle.tables.DoubleTowerHaloConfig?.[id];
    if (!halos || !row) return undefined;
    for (const member of [id, ...(row.sameHalo ?? [])]) {
      const held = halos.get(member);
      if (!held) continue;
      if (tempTime > 0) {
        held.UnBan();
        if (held.IsTemp()) held.SetTempTime(tempTime);
        return undefined;
      }
      if (!held.IsTemp()) return undefined;
      this.RemoveHalo(camp, member);
    }
    const halo = new DoubleTowerHalo(this.battle, camp, row, caster);
    halos.set(id, halo);
    if (tempTime > 0) halo.SetTempTime(tempTime);
    this.refresh(camp);
    this.battle.events.post('DOUBLETOWER_HALO_CHECK_TRIGGER');
    return halo;
  }

  RemoveHalo(camp: Camp, id: number): void {
    const halo = this._haloDic[camp]?.get(id);
    if (!halo) return;
    this._haloDic[camp].delete(id);
    halo.dispose();
    this.battle.events.post('DOUBLETOWER_HALO_CHECK_TRIGGER');
  }

  getHaloByCamp(camp: Camp): ReadonlyMap<number, DoubleTowerHalo> {
    return this._haloDic[camp];
  }
  countHalo(camp: Camp): number {
    return this._haloDic[camp].size;
  }
  IsHaveHalo(camp: Camp, id: number): boolean {
    return this._haloDic[camp].has(id);
  }
  IsActivateHalo(camp: Camp, id: number): boolean {
    return this._haloDic[camp].get(id)?.isActivate ?? false;
  }

  GetTriggerConditionOff(camp: Camp): number {
    return this._triggerConditionOff[camp];
  }
  ChangeTriggerConditionOff(camp: Camp, delta: number): void {
    this._triggerConditionOff[camp] += delta;
    this.refresh(camp);
  }

  /** Whether a halo for heroes of the same occupation is active. */
  IsActivateHeroPassiveHaloEffect(camp: Camp): boolean {
    for (const halo of this._haloDic[camp].values())
      if (
        halo.isActivate &&
        this.battle.tables.DoubleTowerHaloConfig?.[halo.GetId()]?.conditionType === PlayerOccupationCount
      )
        return true;
    return false;
  }

  Update(frames: number, _ms: number): void {
    for (const camp of CAMPS)
      for (const [id, halo] of this._haloDic[camp])
        if (halo.update(frames)) {
          this.RemoveHalo(camp, id);
          this.battle.events.post('DOUBLETOWER_REMOVE_TEMP_HALO', camp, id);
        }
    this.countdown -= frames;
    if (this.countdown > 0) return;
    this.countdown = FRAMES;
    for (const camp of CAMPS) this.refresh(camp);
  }

  /** Checks the conditions of a side's halos. */
  private refresh(camp: Camp): void {
    for (const halo of this._haloDic[camp].values()) halo.refresh();
  }
}
