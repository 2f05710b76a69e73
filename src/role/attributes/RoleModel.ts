import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { MathUtils } from '../../core/random/MathUtils';
import { UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { AppInfo } from '../../launcher/app/AppInfo';
import { PushId, RequestId } from '../../net/protocol/messages';
import { afterGame } from '../../ui/interruptions';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';
import { isOpen } from '../../ui/windows';
import { AttributeTotals, raised } from './AttributeTotals';

/** The player's progress in one kung-fu type. */
export interface KungfuInfo {
  /** By skill. The basic attack is the first. */
  skillLevel: number[];
  /** Order of the skills. */
  sequence: number[];
}

/** The player's role data from the server. */
export interface RoleInfo {
  /** Stage of the character. */
  stage: number;
  /** Number of failed attempts at the next stage. */
  stageFailedTime: number;
  rewardedStage: number;
  /** Kung-fu type; 0 before the character is created. */
  kungfuId: number;
  subJob: number;
  kungfus?: Record<number, KungfuInfo>;
}

const CURIOS = 15;
/** Equipment, the looks of new pieces, and curios that grow with the player's level. These change when boxes open by themselves. */
const FROM_BOXES = [1, 7, CURIOS];
const STAGE = 9;
const JOBS = [1, 2, 3, 4];

/** The player's character: kung-fu, stage, attributes and combat power. */
export class RoleModel extends BaseSystem {
  roleInfo: RoleInfo | undefined;
  private readonly totals = new AttributeTotals();
  /** Last displayed combat power; undefined at the start. */
  private _oldPower: number | undefined;
  /** True while the new combat power would tell the result of a summon that is not visible yet. */
  isPowerHidden = false;
  /** Growth systems that have changed since the last message about combat power. */
  private changedSlots: number[] = [];

  constructor() {
    super();
    this.regNetMsg(PushId.kungfuSequence, this.updateKungfuSequence);
    MessageCenter.ins().addListener(MessageDef.ATTR_CHANGE, this.changeAttr, this);
    MessageCenter.ins().addListener(MessageDef.ROLE_INFO_UPDATE, this.roleChangeName, this);
  }

  initData(info: RoleInfo): void {
    this.roleInfo = info;
  }

  get kungfuId(): number {
    return this.roleInfo?.kungfuId ?? 0;
  }

  get subJob(): number {
    return this.roleInfo?.subJob ?? 0;
  }

  private roleChangeName(): void {
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  // ---- attributes

  /** Recalculates the given growth systems, or all. */
  changeAttr(...slots: number[]): void {
    this.totals.refresh(slots);
    if (!slots.length || slots.includes(CURIOS)) GameModules.CuriosModel?.calPrivilegeMap();
    this.onPowerChange(slots);
    dispatch(MessageDef.ROLE_ATTR_UPDATE);
  }

  /** Returns a copy of the attributes: the final ones, or their plain sum. */
  getAllAttr(modified = true): Attributes {
    return { ...(modified ? this.totals.modified : this.totals.raw) };
  }

  getAttrByType(id: number): number {
    return this.totals.modified[id] ?? 0;
  }

  /** Attributes by growth system. */
  getModelAttr(): Record<number, Attributes> {
    return this.totals.copyOfSources();
  }

  getEmptyAttrList(): Attributes {
    return {};
  }

  attrModify(attributes: Attributes): Attributes {
    return raised(attributes);
  }

  /** Effect of some attributes for this player, with rates applied to all his attributes. */
  getPartModifyAttr(part: Attributes): Attributes {
    const linked: Attributes = {};
    for (const id of Object.keys(part))
      for (const raisedId of GameModules.Config.AttrConfig?.[id]?.linkId ?? [])
        linked[raisedId] = this.totals.raw[raisedId] ?? 0;
    return addAttributes(raised(addAttributes({ ...part }, linked)), linked, -1);
  }

  calcCorrectedAttr(_id: number, value: number): number {
    return value;
  }

  // ---- power

  calAllPower(): number {
    return GameUtil.calPowerByAttr(this.totals.modified);
  }

  /** Enables the messages about changes of combat power. Changes that are not yet calculated, such as the first clothes, belong to the start. */
  initPower(): void {
    this.totals.refresh([]);
    this._oldPower = this.calAllPower();
    this.isPowerHidden = false;
  }

  /** Keeps the new combat power back. The caller must ensure that `revealPower` follows, also without a reply of the server. */
  hidePower(): void {
    this.isPowerHidden = true;
  }

  revealPower(): void {
    if (!this.isPowerHidden) return;
    this.isPowerHidden = false;
    this.onPowerChange();
  }

  /** `slots` are the growth systems that have changed. */
  onPowerChange(slots: readonly number[] = []): void {
    dispatch(MessageDef.MAINPANEL_POWER_REFRESH, this.calAllPower());
    if (this._oldPower === undefined) return;
    this.changedSlots.push(...slots);
    TimerManager.ins().doNext(this.powerChanged, this);
  }

  /** During a breakthrough, the message would tell the result before the scene does. */
  private powerChanged(): void {
    if (!this.isPowerHidden) afterGame(this.announcePower);
  }

  /** Several systems can change at once, for example with the preset. The player sees one message with the whole difference. */
  private readonly announcePower = (): void => {
    const power = this.calAllPower();
    const slots = this.changedSlots;
    this.changedSlots = [];
    if (this._oldPower === undefined || this._oldPower === power) return;
    // Changes from automatic opening are not announced above a window. What the player does in that window is.
    const isFromBoxes =
      registry.get('OpenBoxAutoSettingModel')?.isOpen && slots.every((slot) => FROM_BOXES.includes(slot));
    const isUnrelated = isFromBoxes && GameModules.ViewManager.currOpenNumByLayer() > 0;
    // Among rewards, the message would look like one of them.
    if (!isUnrelated && !isOpen('GetRewardView')) GameModules.UserTips?.showPowerTip(this._oldPower, power);
    this._oldPower = power;
  };

  // ---- stages

  getStageAttr(): Attributes {
    return { ...GameModules.Config.RoleStageConfig?.[this.roleInfo?.stage ?? 1]?.attr };
  }

  getNameByStage(stage: number): string {
    const name = GameModules.Config.RoleStageConfig?.[stage]?.name;
    return name ? text(name) : '';
  }

  /** Stage for a level, for players of whom only the level is known. */
  getStageByLevel(level: number): number {
    const stages = Object.entries(GameModules.Config.RoleStageConfig ?? {});
    const found = stages.find(([, row]) => level <= row!.levelMax) ?? stages.at(-1);
    return Number(found?.[0] ?? 1);
  }

  getStageNameByLevel(level: number): string {
    return this.getNameByStage(this.getStageByLevel(level));
  }

  isHaveLastStage(stage: number): boolean {
    return !!GameModules.Config.RoleStageConfig?.[stage - 1];
  }

  /** Attempts the next stage. `done` is called with the old stage, the success and the rewards. */
  sendStageUpgrade(
    items: readonly Stack[],
    done: (before: number, won: boolean, rewards: RewardInfo) => void,
    failed?: () => void,
  ): void {
    const info = this.roleInfo;
    if (!info) return;
    this.ask(
      RequestId.stageUpgrade,
      { stage: info.stage + 1, items },
      null,
      ({ result, stage, stageFailedTime, rewardInfo }) => {
        // Not an attempt, but a refusal.
        if (!stage) {
          failed?.();
          return;
        }
        const before = info.stage;
        Object.assign(info, { stage, stageFailedTime });
        if (result === 0) info.rewardedStage = stage;
        dispatch(MessageDef.STAGE_UPDATE);
        GameModules.UnlockSystem?.sendConditionSystems(STAGE);
        done(before, result === 0, rewardInfo);
      },
      failed,
    );
  }

  // ---- the role

  getSelfSex(): number {
    return GameModules.Config.RoleGenderConfig?.[this.kungfuId]?.[this.subJob]?.gender ?? 0;
  }

  getRandomJob(): number {
    return MathUtils.randomArray(JOBS)!;
  }

  getRandomGender(): number {
    return MathUtils.limitInteger(0, 1);
  }

  /** Whether this player skips the character creation, as part of a test group. */
  checkCloseRoleViewAB(): boolean {
    const { state, startId, endId } = AppInfo.params.roleCreateAB;
    const { UserID: user, ServerID: server } = UserInfo;
    const chosen = state === 1 || (state === 0 && user % 2 === 1);
    return startId !== 0 && server >= startId && (endId === 0 || server <= endId) && chosen;
  }

  // ---- kung-fu

  getKungfuInfoById(id: number): KungfuInfo | undefined {
    return this.roleInfo?.kungfus?.[id];
  }

  private setKungfu(id: number, info: KungfuInfo, event: string): void {
    if (this.roleInfo) this.roleInfo.kungfus = { ...this.roleInfo.kungfus, [id]: info };
    dispatch(event);
  }

  private updateKungfuSequence({ id, sequence }: { id: number; sequence: number[] }): void {
    const info = this.getKungfuInfoById(id);
    if (info) this.setKungfu(id, { ...info, sequence }, MessageDef.ROLE_INFO_PANEL_CHANGESKILL);
  }

  /** Moves a skill to another position. The new order arrives as a push. */
  sendKungfuSkillSequenceChange(skill: number, place: number): void {
    this.Rpc(RequestId.kungfuSkillSequence, { id: this.kungfuId, skill, place });
  }

  sendKungfuSkillUpgrade(skill: number): void {
    const id = this.kungfuId;
    this.askOnce(RequestId.kungfuSkillUpgrade, { id, skill }, null, (info) =>
      this.setKungfu(id, info, MessageDef.ROLE_INFO_PANEL_UPDATE),
    );
  }

  /** Resets the skills and refunds their costs. */
  sendResetKungfuSkill(id: number): void {
    this.askOnce(RequestId.resetKungfuSkill, { id }, null, (info) =>
      this.setKungfu(id, info, MessageDef.ROLE_INFO_PANEL_UPDATE),
    );
  }

  sendKungfuSwitch(kungfuId: number, gender: number, done?: () => void, failed?: () => void, price?: number): void {
    const switched = (reply: Pick<RoleInfo, 'subJob' | 'kungfus'>): void => {
      if (this.roleInfo) Object.assign(this.roleInfo, { kungfuId, ...reply });
      dispatch(MessageDef.ROLE_INFO_PANEL_CHANGEKUNGFU);
      done?.();
    };
    this.askOnce(RequestId.kungfuSwitch, { kungfuId, gender, price }, {}, switched, failed);
  }
}
