/*
 * Keeps the player's line-ups, works out which heroes can fill which free slots, and requests
 * changes to them. Line-up requests leave the stored plans alone; the reply carries the new plan,
 * which replaces the old one before the messages go out. Skills differ: the requested choice is
 * shown at once through `wantedSkills` and dropped when the answer comes.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { RequestId } from '../../../net/protocol/messages';
import type { Attributes } from '../../../ui/values/attributes';
import {
  type CarriedSkill,
  carried,
  fitting,
  isPlanned,
  planOf,
  skillsOf,
  slotConditions,
  slotCount,
  slotOf,
} from './plans';
import { bondsOf, NOBODY, type Plan, planAttributes } from './rules';
import { ValhallaCards } from './ValhallaCards';

const NO_PLACE = 30036023; // 没有空着的阵位了
const NOBODY_FITS = 30036061; // 没有可以上阵的英灵了
const FIRST_PLAN = 0;
const tables = () => GameModules.Config;

/** Line-ups of heroes, with the skills that they bring into fights. */
export abstract class ValhallaPlans extends ValhallaCards {
  /** The last requested skills, until the reply arrives. Further changes are based on them. */
  protected wantedSkills: number[] | undefined;

  GetSlotUidList(): number[] {
    return Object.values(this.GetCurrentPlanData()?.equippedMap ?? {});
  }

  getAttrs = (): Attributes => this.getPlanDataAttr(this.GetCurrentPlanData());
  getPlanDataAttr = (plan: Plan | null | undefined): Attributes =>
    planAttributes(tables(), this.getValhallaList(), plan);

  /** Replaces the preset by a changed copy, so that references to the old one stay unchanged. */
  protected updatePlanData(plan: Plan): void {
    if (!this.info) return;
    // Also adds a plan whose id is new. With plans 0, 1, 2 and a changed 1, the filter leaves 0
    // and 2, and the sort puts 1 back between them.
    this.info.planInfo = [...this.info.planInfo.filter(({ id }) => id !== plan.id), plan].sort((a, b) => a.id - b.id);
  }

  // ---- presets and their slots

  GetCurrentPlanId = (): number => this.info?.curPlan ?? NOBODY;

  GetCurrentPlanData(): Plan | null {
    return this.planFor(NOBODY);
  }

  GetPlanById(id: number | undefined): Plan | null {
    return (this.info && id !== undefined && planOf(this.info, id)) || null;
  }

  /** −1 returns the current plan. */
  private planFor(id: number): Plan | null {
    // While no plan is selected, the current id is itself negative and is raised to 0, so the
    // first plan is used.
    return this.GetPlanById(id < 0 ? Math.max(FIRST_PLAN, this.GetCurrentPlanId()) : id);
  }

  /** A plan is there as soon as it is bought. */
  IsPlanUnlock = (id: number): boolean => !!this.GetPlanById(id);

  /** Selects another preset. Called when the player changes his complete set. */
  setValhallaPlan(id: number): void {
    if (!this.info || this.info.curPlan === id) return;
    this.info.curPlan = id;
    // A pending choice of skills was based on the previous plan and must not show up in the new
    // one.
    this.wantedSkills = undefined;
    dispatch(MessageDef.VALHALLA_CHANGE_PLAN);
    this.changed();
  }

  GetMaxSlotCount = (): number => slotCount(tables());
  IsSlotUnlock = (slot: number): boolean => GameModules.UnlockSystem.checkConditions(slotConditions(tables(), slot));

  IsSlotInNextUnlock(slot: number): boolean {
    // True for a locked slot directly after an open one. With slots 0 and 1 open and 2 and 3
    // locked, only 2 qualifies.
    return !this.IsSlotUnlock(slot) && (slot === 0 || this.IsSlotUnlock(slot - 1));
  }

  GetSlotIdxToHero(slot: number): number {
    return this.GetCurrentPlanData()?.equippedMap[slot] ?? NOBODY;
  }

  GetHeroToSlotIdx = (uid: number): number => slotOf(this.GetCurrentPlanData(), uid);

  /** Uids of all cards used in plans. */
  getEquippedUids(): Set<number> {
    // Before the data has arrived this is an empty set, since a Set built from undefined has no
    // entries.
    return new Set(this.info?.planInfo.flatMap(({ equippedMap }) => Object.values(equippedMap)));
  }

  /** Used in any plan. Consuming such a card needs a confirmation. */
  IsHeroEquiped(uid: number): boolean {
    return !!this.info && isPlanned(this.info, uid);
  }

  IsEuqipFull(): boolean {
    // Locked slots do not count as empty, so a line-up can be full with fewer heroes than the
    // maximum.
    return !!this.info && !this.GetEmptyLostIds().length;
  }

  /** Unlocked slots without a hero. */
  GetEmptyLostIds(planId = NOBODY): number[] {
    const taken = this.planFor(planId)?.equippedMap ?? {};
    // If slots 0 to 2 are unlocked and 1 is taken, the result is 0 and 2.
    return Array.from({ length: this.GetMaxSlotCount() }, (_, slot) => slot).filter(
      (slot) => taken[slot] === undefined && this.IsSlotUnlock(slot),
    );
  }

  GetIdleHeroUids(element: number, planId = NOBODY): number[] {
    const taken = new Set(Object.values(this.planFor(planId)?.equippedMap ?? {}));
    // Heroes of other plans stay available; only those in this plan are left out. The order,
    // strongest first, is kept.
    return this.GetSiftUidList(element).filter((uid) => !taken.has(uid));
  }

  CheckEquipSameId(uids: readonly number[], planId = NOBODY): number[] {
    return fitting(tables(), this.getValhallaList(), this.planFor(planId) ?? undefined, uids);
  }

  /** Fills free slots with the best remaining heroes. */
  private autoEquip(element: number, planId: number): { slots: number[]; uids: number[] } {
    // The two lists can differ in length, so a caller must cut both to the shorter one before
    // sending them.
    return {
      slots: this.GetEmptyLostIds(planId),
      uids: this.CheckEquipSameId(this.GetIdleHeroUids(element, planId), planId),
    };
  }

  CheckCanAutoPick(element: number, planId = NOBODY): boolean {
    const { slots, uids } = this.autoEquip(element, planId);
    return slots.length > 0 && uids.length > 0;
  }

  // ---- additional skills

  getEquipSkillHeroIds(): number[] {
    // A pending choice takes precedence over the stored plan. The copy lets callers edit the list
    // without changing either.
    return [...(this.wantedSkills ?? this.GetCurrentPlanData()?.skillHeroIds ?? [])];
  }

  getOptionalSkills(element = 0): CarriedSkill[] {
    return skillsOf(tables(), this.getValhallaList(), this.GetCurrentPlanData(), element);
  }

  /** Skills used in fights. Skips those whose hero is no longer in the line-up. */
  getCarriedSkills(): CarriedSkill[] {
    return carried(tables(), this.getValhallaList(), this.GetCurrentPlanData());
  }

  getSkillBondMap = (): Record<number, number> => bondsOf(tables(), this.getEquipSkillHeroIds());

  // ---- requests: line-up

  private tookPlan({ data }: { data: Plan }): void {
    // Must be read before the update, because afterwards the same lookup returns the new plan.
    const before = this.GetPlanById(data.id);
    this.updatePlanData(data);
    const slots = Array.from({ length: this.GetMaxSlotCount() }, (_, slot) => slot);
    this.changed(MessageDef.VALHALLA_DETAIL_UPDATE);
    // Names only the slots whose hero differs. From {0: 5, 1: 7} to {0: 5, 1: 9, 2: 3} these are 1
    // and 2; for a plan not known before, all slots.
    dispatch(
      MessageDef.VALHALLA_SLOT_UPDATE,
      slots.filter((slot) => !before || before.equippedMap[slot] !== data.equippedMap[slot]),
    );
    // The carried skills depend on who is in the line-up, so they are announced as well.
    dispatch(MessageDef.VALHALLA_SKILL_EQUIP);
  }

  /** `failed` is called if nothing has changed, so that the window can restore its display. */
  sendValhallaEquip(uids: number[], slots: number[], plan: number, failed?: () => void): void {
    // Here a negative plan means the first one, not the current one as in the lookups above.
    // Callers who mean the current plan must pass its id.
    this.ask(RequestId.valhallaEquip, { uids, slots, plan: Math.max(FIRST_PLAN, plan) }, {}, this.tookPlan, failed);
  }

  sendHeroEquip(uid: number, slot: number, plan = this.GetCurrentPlanId(), failed?: () => void): void {
    this.sendValhallaEquip([uid], [slot], plan, failed);
  }

  sendAutoEquip(element: number, planId = NOBODY): void {
    const { slots, uids } = this.autoEquip(element, planId);
    // With 3 free slots and 2 fitting heroes, 2 of each are sent and one slot stays empty.
    const count = Math.min(slots.length, uids.length);
    // Tested first, so a full line-up gives this message even if no hero would fit either.
    if (!slots.length) tip(NO_PLACE);
    else if (!count) tip(NOBODY_FITS);
    else
      this.sendValhallaEquip(
        uids.slice(0, count),
        slots.slice(0, count),
        planId < 0 ? this.GetCurrentPlanId() : planId,
      );
  }

  sendAllTakeOff(): void {
    this.askOnce(RequestId.valhallaTakeOff, { plan: Math.max(FIRST_PLAN, this.GetCurrentPlanId()) }, {}, this.tookPlan);
  }

  sendChangePlan(plan: number): void {
    this.askOnce(RequestId.valhallaPlan, { plan }, {}, ({ curPlan }) => {
      // Set before the switch, so that the preset is up to date when the change of plan is
      // announced.
      GameModules.PresetModel?.SetPresetValhalla(curPlan);
      this.setValhallaPlan(curPlan);
    });
  }

  sendValhallaSkillEquip(heroIds: number[]): void {
    const answered = (): void => {
      // Compares the array itself, not its contents: if a later request has replaced the choice,
      // the answer to the earlier one must not discard it. Each request therefore needs its own
      // array.
      if (this.wantedSkills === heroIds) this.wantedSkills = undefined;
      this.changed(MessageDef.VALHALLA_SKILL_EQUIP);
    };
    // Stored and announced before the request is sent, so the windows show the choice without
    // waiting for the reply.
    this.wantedSkills = heroIds;
    dispatch(MessageDef.VALHALLA_SKILL_EQUIP);
    const done = ({ data }: { data: Plan }): void => {
      this.updatePlanData(data);
      answered();
    };
    // On failure only `answered` runs: the choice is dropped without touching the plan, and the
    // windows return to the stored skills.
    this.ask(RequestId.valhallaSkills, { heroIds }, {}, done, answered);
  }
}
