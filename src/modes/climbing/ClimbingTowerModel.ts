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

/** The tower that is climbed anew every day, with skills that the player chooses on his way. */
export class ClimbingTowerModel extends BaseSystem {
  towerInfo = unclimbed();
  /** What the server has of it. */
  private keptPriority = this.towerInfo.autoPriority;

  constructor() {
    super();
    this.regNetMsg(PushId.climbingTower, this.initData);
    this.regNetMsg(PushId.climbingTowerChange, this.updateData);
    MessageCenter.ins().addListener(MessageDef.CLIMBING_TOWER_CONTINUE_FIGHTING, this.continueFighting, this);
  }

  private initData(info: TowerInfo): void {
    this.towerInfo = info;
    this.keptPriority = info.autoPriority;
    for (const event of [CLIMBING_TOWER_INFO_UPDATE, CLIMBING_TOWER_SKILL_SELECT, CLIMBING_TOWER_AUTO_SKILL_SELECT])
      dispatch(event);
  }

  private updateData(change: Partial<TowerInfo>): void {
    this.updateTowerInfo(change);
    dispatch(CLIMBING_TOWER_INFO_UPDATE);
    if (change.offers || change.slots) dispatch(CLIMBING_TOWER_SKILL_SELECT);
    if (change.autoSelect !== undefined || change.autoPriority) dispatch(CLIMBING_TOWER_AUTO_SKILL_SELECT);
  }

  /** A fight that was still shown at midnight tells of a climb that is over. */
  updateTowerInfo(change: Partial<TowerInfo> = {}): void {
    if ((change.day ?? Infinity) >= this.towerInfo.day) this.towerInfo = { ...this.towerInfo, ...change };
  }

  // ---- the climb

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

  /** The player has won and goes on, unless he has left or has to choose. */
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

  /** So often he can still choose. */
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
    return skill && { ...skill, level: slot.level };
  }

  sendSelectSkill(index: number, slot: number): void {
    this.askOnce(RequestId.towerSkill, { index, slot });
  }

  // ---- the automatic choice

  getAutoPriority(): number[] {
    return this.towerInfo.autoPriority;
  }

  /** The player sees his choice at once; a refused one gives way to what the server knows. */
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
