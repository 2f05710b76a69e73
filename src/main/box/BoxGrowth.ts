import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { CardPrivilege } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import { TTReport } from '../../launcher/host/TTReport';
import { GameServer } from '../../net/clock/GameServer';
import { RequestId } from '../../net/protocol/messages';
import { OpenBoxAutoSettingModel } from './automation/OpenBoxAutoSettingModel';
import type { BoxRow } from './tables';

/** The player's treasure box. Times are the server's, in seconds; 0 when nothing runs. */
export interface BoxInfo {
  level: number;
  /** Paid steps towards the next level. */
  exp: number;
  upgradeFinishTime: number;
  /** Determines how many boxes can be opened at once. */
  tier: number;
  tierExp: number;
  tierUpTime: number;
  summonCount: number;
  /** Opened boxes towards the next boss. */
  summonExp: number;
  summonFreeCount: number;
}

type Change = Partial<BoxInfo>;

const NEW_BOX: BoxInfo = {
  level: 1,
  exp: 0,
  upgradeFinishTime: 0,
  tier: 1,
  tierExp: 0,
  tierUpTime: 0,
  summonCount: 0,
  summonExp: 0,
  summonFreeCount: 0,
};

const MONTH_CARD = 11_000_002;
const BOX_LEVEL = 4;
const HELP_WITH_BOX = 1;
/** The id of the advert that shortens the upgrade. */
export const SKIP_ADVERT = 3;
/** Maximum delay in seconds before a refused check is repeated. */
const LONGEST_REST = 60;

/** The treasure box: its upgrades and the options that it gives to the player. */
export class BoxGrowth extends BaseSystem {
  protected boxInfo: BoxInfo = { ...NEW_BOX };
  /** Checks whether an upgrade has ended. `end` and `next` are server times in seconds, `refused` counts refusals in a row. */
  private readonly checks = { level: { end: 0, refused: 0, next: 0 }, tier: { end: 0, refused: 0, next: 0 } };

  protected override Init(): void {
    TimerManager.ins().doTimer(1000, 0, this.checkTimes, this);
    MessageCenter.ins().addListener(MessageDef.MOUTH_CARD_UPDATE, this.checkCards, this);
  }

  setBoxInofo(info: BoxInfo): void {
    this.boxInfo = info;
    dispatch(MessageDef.BOX_INFO_UPDATE);
  }

  getBoxInfo = (): BoxInfo => this.boxInfo;
  getBoxLevel = (): number => this.boxInfo.level;

  get row(): BoxRow | undefined {
    return GameModules.Config.BoxConfig?.[this.boxInfo.level];
  }

  /** Appearance of the boss that the player can summon. Event maps have their own. */
  get bossLook(): number {
    const { mapId, bossShow = 0 } = GameModules.Config.ActivityBaseConfig ?? {};
    const isEvent = mapId !== undefined && GameModules.RaidMgr.mMapRaid?.mMapId === mapId;
    return isEvent ? bossShow : (this.row?.mapBossShow ?? 0);
  }

  // ---- permissions

  get hasMonthCard(): boolean {
    return !!GameModules.RechargeModel?.checkMonthCard(MONTH_CARD);
  }

  /** Boxes that the month card adds to each opening. */
  get extraBoxes(): number {
    return this.hasMonthCard ? (registry.get('ShopModel')?.getPrivilegeAddMaxNum(CardPrivilege.BoxesAtOnce) ?? 0) : 0;
  }

  /** Maximum number of boxes opened at once. */
  getAutoNum(): number {
    return (GameModules.Config.BoxTierConfig?.[this.boxInfo.tier]?.count ?? 1) + this.extraBoxes;
  }

  /** The chosen number of boxes, limited to the current maximum. */
  get boxesAtOnce(): number {
    const { multipleData, autoConfig } = OpenBoxAutoSettingModel;
    return Math.min(Math.max(1, multipleData[autoConfig.multipleSelect] ?? 1), this.getAutoNum());
  }

  /** Selects the new maximum number after a new privilege card, or if the chosen one has ended with a card. */
  private checkCards(): void {
    const { length: before } = OpenBoxAutoSettingModel.multipleData;
    OpenBoxAutoSettingModel.UpdateMultipleData();
    const { multipleData, autoConfig } = OpenBoxAutoSettingModel;
    const isAllowed = multipleData[autoConfig.multipleSelect] <= this.getAutoNum();
    if (multipleData.length > before || !isAllowed) OpenBoxAutoSettingModel.ChangeMaxMultCount();
  }

  /** Free bosses per day for players with the month card. */
  getMonthFreeCount(): number {
    return registry.get('ShopModel')?.getPrivilegeParam(CardPrivilege.FreeBosses, MONTH_CARD) ?? 0;
  }

  getMaxSummonFreeCount(): number {
    const usual = GameModules.Config.ConstConfig?.mapBossFreeNum ?? 0;
    const curios = GameModules.CuriosModel?.curiosPilMapBossCount ?? 0;
    return usual + curios + (this.hasMonthCard ? this.getMonthFreeCount() : 0);
  }

  setSummonFreeCount(count: number): void {
    this.boxInfo.summonFreeCount = count;
    dispatch(MessageDef.SUMMON_MAP_BOSS_VIEW_UPDATE);
  }

  // ---- level and stage upgrades

  /** Pays for a step towards the next level. */
  onBoxUpgrade(change: Change): void {
    if (this.boxInfo.level === 1) registry.get('GuideTTSideIconRule')?.checkPop();
    this.apply(change);
    GameModules.AllianceModel?.checkAssistFinish?.(HELP_WITH_BOX, this.boxInfo.level);
  }

  /** Applies changes from the server. A new level can unlock another map and other systems. */
  private apply(change: Change): void {
    const before = { ...this.boxInfo };
    const { level, tier } = Object.assign(this.boxInfo, change);
    const bus = MessageCenter.ins();
    GameModules.CuriosModel?.taskCheck();
    bus.dispatch(MessageDef.BOX_INFO_UPDATE);
    if (tier !== before.tier) OpenBoxAutoSettingModel.ChangeMaxMultCount();
    if (level === before.level) return;
    GameModules.UnlockSystem.sendConditionSystems(BOX_LEVEL);
    TTReport.getInstance().report('update_level', { level, item_type: 1, item_id: GameModules.ActorModel.actorID });
    bus.dispatch(MessageDef.BOX_LEVEL_UPDATE);
    bus.dispatch(MessageDef.BOX_LEVEL_PLAY_EFF);
  }

  /** Asks whether an upgrade has finished until the server confirms it, at first every second. */
  private checkTimes(): void {
    const { upgradeFinishTime, tierUpTime } = this.boxInfo;
    if (upgradeFinishTime) dispatch(MessageDef.CHECK_BOX_LEVEL_UP);
    if (this.isCheckDue('level', upgradeFinishTime)) this.sendUpgradeCheck();
    if (this.isCheckDue('tier', tierUpTime)) this.sendTierUpCheck();
  }

  private isCheckDue(kind: 'level' | 'tier', end: number): boolean {
    const check = this.checks[kind];
    if (check.end !== end) Object.assign(check, { end, refused: 0, next: end });
    return end > 0 && check.next <= GameServer.serverTime;
  }

  private postponeCheck(kind: 'level' | 'tier'): void {
    const check = this.checks[kind];
    check.next = GameServer.serverTime + Math.min(++check.refused, LONGEST_REST);
  }

  sendUpgradeCheck(): void {
    this.askOnce(RequestId.boxUpgradeCheck, {}, {}, this.apply, () => this.postponeCheck('level'));
  }

  sendTierUpCheck(): void {
    this.askOnce(RequestId.boxStageCheck, {}, {}, this.apply, () => this.postponeCheck('tier'));
  }

  /** Pays a step towards the next level. The last step starts the upgrade. */
  requestBoxUpGrade(done?: () => void): void {
    this.askOnce(RequestId.boxLevelUp, {}, {}, (change) => {
      this.onBoxUpgrade(change);
      done?.();
    });
  }

  /** Pays for a step towards the next stage. */
  sendBoxTierUp(): void {
    this.askOnce(RequestId.boxStageUp, {}, {}, (change) => this.apply(change));
  }

  /** Shortens the waiting time with talismans or a watched advert. */
  sendBoxSkip(kind: 'level' | 'tier', by: { count: number } | { advert: true }): void {
    this.askOnce(RequestId.boxSkip, { kind, ...by }, {}, (change) => {
      if ('advert' in by) GameModules.AdModel.countAd(SKIP_ADVERT);
      this.apply(change);
    });
  }

  /** Asks the guild to help with the next level. */
  sendAskForHelp(): void {
    this.askOnce(RequestId.boxAskHelp, {});
  }
}
