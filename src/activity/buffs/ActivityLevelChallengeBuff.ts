import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Attributes } from '../../ui/values/attributes';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { BUFFS, type BuffRow, BuffStep, buffAttributes, chosenBuff, helpEnd, MONTH_CARD } from './rules';

/** Source id of the attribute bonus. */
export const BUFF_SOURCE = 4;
/** Storage key: the player has seen which groups are inactive. */
export const SEEN = 'LevelChallengeBuff';

type Done = (() => void) | null;

/**
 * Talismans that increase the player's attributes. One per group, active for a limited time. `records` contains the chosen one of each group,
 * `buyRecords` the end of its time in s.
 */
export class ActivityLevelChallengeBuff extends BaseActivityData {
  override activityType = BUFFS;
  /** By group, in table order. */
  groupMap: Record<number, BuffRow[]> = {};
  private nextEnd = Number.POSITIVE_INFINITY;

  override initActvityData(): void {
    // Updates the red dot when a card is bought, a level unlocks the event, or the server time changes.
    for (const event of ['Recharge_Info_Update', 'PLAYER_LEVEL_UPDATE', 'GAME_SERVER_UPDATE_DAY'])
      MessageCenter.ins().addListener(event, this.activationCountdown, this);
  }

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    super.updateActvityData(record, message);
    this.parseConfig();
    this.activationCountdown();
  }

  override getConfig() {
    return GameModules.Config.Activity15Config?.[this.id];
  }

  private parseConfig(): void {
    this.groupMap = {};
    for (const row of records(this.getConfig())) {
      this.groupMap[row.group] ??= [];
      this.groupMap[row.group].push(row);
    }
  }

  // ---- active bonuses

  get hasCard(): boolean {
    return !!GameModules.RechargeModel.checkMonthCard(MONTH_CARD);
  }

  getSelectedIdByGroupId(group: number): number {
    return this.checkActivityAvailable() ? chosenBuff(GameModules.Config, this, group) : 0;
  }

  /** In seconds. */
  getEndTimeByGroupId(group: number): number {
    return this.checkActivityAvailable() ? this.getBuyRecordCount(group) : 0;
  }

  /** End of a group's bonus in ms; a past time if it is inactive. */
  helpsUntil(group: number): number {
    return this.checkActivityAvailable() ? helpEnd(this, group, this.hasCard) : 0;
  }

  hasRestingGroup(): boolean {
    const now = GameModules.GameServer.serverTimeMilli;
    return Object.keys(this.records).some((group) => this.helpsUntil(Number(group)) <= now);
  }

  getAttrs(): Attributes {
    if (!this.checkActivityAvailable()) return {};
    return buffAttributes(GameModules.Config, this.id, this, this.hasCard, GameModules.GameServer.serverTimeMilli);
  }

  /** Waits until the next bonus ends, then updates the attributes. */
  private activationCountdown(): void {
    const now = GameModules.GameServer.serverTimeMilli;
    const hasEnded = this.nextEnd <= now;
    const cardEnd = this.hasCard ? GameModules.RechargeModel.getMonthCardExpireTime(MONTH_CARD) : 0;
    const ends = Object.keys(this.groupMap).map((group) => this.helpsUntil(Number(group)));
    this.nextEnd = Math.min(...[...ends, cardEnd].filter((end) => end > now));
    TimerManager.ins().remove(this.activationCountdown, this);
    if (Number.isFinite(this.nextEnd))
      TimerManager.ins().doTimer(this.nextEnd - now, 1, this.activationCountdown, this);
    dispatch(MessageDef.ATTR_CHANGE, BUFF_SOURCE);
    if (!hasEnded) return;
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN, false);
    dispatch(MessageDef.RED_POINT_UPDATE);
    dispatch(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${BUFFS}`);
  }

  // ---- requests

  sendModuleSelect(group: number, buff: number, done: Done = null): void {
    if (this.checkActivityAvailable())
      GameModules.ActivityModel.sendActivityOperate(this.id, BuffStep.Select, buff, group, done);
  }

  sendFreeActivation(group: number, done: Done = null, failed?: () => void): void {
    if (this.checkActivityAvailable())
      GameModules.ActivityModel.sendActivityOperate(this.id, BuffStep.Activate, group, 0, done, failed);
    else failed?.();
  }
}
BaseActivityData.Type(BUFFS)(ActivityLevelChallengeBuff);
