import { FightType } from '../../battle/fight/fightKinds';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { PushId, RequestId } from '../../net/protocol/messages';
import { isOpen } from '../../ui/windows';
import type { TowerInfo, TowerRanking } from './messages';
import { openSlots, placeFor, stateOf, TowerState, topOf, unclimbed } from './rules';
import type { TowerSkill } from './tables';

const { CLIMBING_TOWER_INFO_UPDATE, CLIMBING_TOWER_SKILL_SELECT, CLIMBING_TOWER_AUTO_SKILL_SELECT } = MessageDef;

/** Climbing tower, which restarts every day. The player chooses skills on the way up. */
export class ClimbingTowerModel extends BaseSystem {
  towerInfo = unclimbed();
  /** The offer that the player has answered. The reply contains another one. */
  private answered: readonly number[] | undefined;
  /** Priorities as stored on the server. */
  private keptPriority = this.towerInfo.autoPriority;

  constructor() {
    super();
    this.regNetMsg(PushId.climbingTower, this.initData);
    this.regNetMsg(PushId.climbingTowerChange, this.updateData);
    MessageCenter.ins().addListener(MessageDef.CLIMBING_TOWER_CONTINUE_FIGHTING, this.continueFighting, this);
  }

  private initData(info: Partial<TowerInfo>): void {
    this.towerInfo = { ...unclimbed(), ...info };
    this.keptPriority = this.towerInfo.autoPriority;
    this.tellAll();
  }

  private tellAll(): void {
    for (const event of [CLIMBING_TOWER_INFO_UPDATE, CLIMBING_TOWER_SKILL_SELECT, CLIMBING_TOWER_AUTO_SKILL_SELECT])
      dispatch(event);
  }

  private updateData(change: Partial<TowerInfo>): void {
    this.updateTowerInfo(change);
    this.tellAll();
  }

  /**
   * Updates the climb. A record with its day is complete, although empty members may be missing. All others contain only changes. Ignores
   * data of a previous day, which a fight shown at midnight can still deliver.
   */
  updateTowerInfo(change: Partial<TowerInfo> = {}): void {
    if ((change.day ?? Infinity) < this.towerInfo.day) return;
    this.towerInfo = { ...(change.day ? unclimbed() : this.towerInfo), ...change };
  }

  // ---- climbing

  getCurTowerLevel(): number {
    return Math.min(this.towerInfo.level, this.getCfgMaxLevel());
  }

  getMaxTowerLevel(): number {
    return this.towerInfo.maxLevel;
  }

  getCfgMaxLevel(): number {
    return topOf(GameModules.Config);
  }

  getCurTowerState(): TowerState {
    return stateOf(GameModules.Config, this.towerInfo);
  }

  onFighting(state: TowerState): void {
    GameModules.RaidInfoModel.sendStartFight(FightType.Tower, '', state);
  }

  /** Starts the next fight after a victory, unless the player has left or must choose a skill. */
  private continueFighting(): void {
    const state = this.getCurTowerState();
    if (isOpen('ClimbingTowerMain') && state < TowerState.Choose) this.onFighting(state);
  }

  sendGetRankInfo(done: (ranking: TowerRanking) => void): void {
    this.askOnce(RequestId.towerRank, {}, {}, done);
  }

  // ---- skills

  getOptionalSkillList(): readonly number[] {
    return this.towerInfo.offers;
  }

  getSkillAttrData(id: number): TowerSkill | undefined {
    return GameModules.Config.TowerSkillConfig?.[id];
  }

  getIndexById(id: number): number {
    return this.towerInfo.slots.findIndex((slot) => slot.id === id);
  }

  checkHaveSkill(id: number): boolean {
    return this.getIndexById(id) >= 0;
  }

  checkEmptySlot(): boolean {
    return placeFor(GameModules.Config, this.towerInfo, 0) >= 0;
  }

  getSkillSlotCount(): number {
    return this.towerInfo.slots.length;
  }

  /** Number of remaining skill choices. */
  getSkillCount(): number {
    return this.towerInfo.choices;
  }

  getSkillSoltState(index: number): 'normal' | 'lock' | 'empty' {
    if (this.towerInfo.slots[index]) return 'normal';
    return index < openSlots(GameModules.Config, this.towerInfo.maxLevel) ? 'empty' : 'lock';
  }

  getSkillSoltAttrData(index: number): (TowerSkill & { level: number }) | undefined {
    const slot = this.towerInfo.slots[index];
    const skill = slot && this.getSkillAttrData(slot.id);
    // Each level adds the full value of the skill.
    const attrs = skill?.attrs.map(({ id, value }) => ({ id, value: value * slot.level }));
    return skill && { ...skill, attrs: attrs ?? [], level: slot.level };
  }

  sendSelectSkill(index: number, slot: number): void {
    const { offers } = this.towerInfo;
    if (offers === this.answered) return;
    this.answered = offers;
    const failed = () => {
      this.answered = undefined;
    };
    this.ask(RequestId.towerSkill, { index, slot }, {}, undefined, failed);
  }

  // ---- automatic choice

  getAutoPriority(): number[] {
    return this.towerInfo.autoPriority;
  }

  /** Changes the priorities immediately, and restores the server's version if it refuses. */
  sendSetAutoPriority(autoPriority: number[]): void {
    this.updateTowerInfo({ autoPriority });
    dispatch(CLIMBING_TOWER_AUTO_SKILL_SELECT);
    const accepted = () => (this.keptPriority = autoPriority);
    const failed = () => this.updateData({ autoPriority: this.keptPriority });
    this.ask(RequestId.towerPriority, { list: autoPriority }, {}, accepted, failed);
  }

  sendSetAutoSelect(auto: number): void {
    this.askOnce(RequestId.towerAuto, { auto });
  }
}
