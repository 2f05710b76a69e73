/*
 * Keeps the state of the player's season in `matchInfo` and `playersRankInfo`, and answers
 * questions about time, pass and stake from them and the config tables. Replies and settlements
 * change the fields first and then dispatch an event, so that views can read the new state when
 * they redraw. Without a match the getters fall back to neutral values, and updates of `matchInfo`
 * are skipped.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { DateUtils } from '../../../core/dates/DateUtils';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { LocalStorageUtil } from '../../../launcher/app/LocalStorageUtil';
import { GameServer } from '../../../net/clock/GameServer';
import { RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups';
import { StageType } from '../consts';
import { HorseRaceMessageDef } from '../events';
import type { MatchInfo, RankInfo, SettleResult } from '../messages';

const base = () => GameModules.Config.HorseRaceBaseConfig;
const now = (): number => GameServer.serverTimeMilli;
/**
 * User and server are part of the key, so accounts on one device keep separate values.
 */
const keyOf = (name: string): string => `HorseRace_${name}_${UserInfo.UserID}_${UserInfo.ServerID}`;

/** The season: the player's rank, his rewards and his pass. */
export abstract class HorseRaceSeason extends BaseSystem {
  matchInfo: MatchInfo | null = null;
  playersRankInfo: RankInfo | null = null;

  get isVIP(): boolean {
    return this.matchInfo?.pass === 1;
  }

  get canReceivedVIPReward(): boolean {
    const { pass, passRecord = 0 } = this.matchInfo ?? {};
    // The reward returns with a new day, not 24 hours after the last claim. A missing record
    // counts as time 0.
    return !!pass && passRecord < now() && !DateUtils.isSameDay(passRecord, now());
  }

  private get season() {
    return GameModules.Config.HorseRaceOpenConfig?.[this.matchInfo?.matchId ?? 0];
  }

  get StartRankTime(): number {
    return this.season?.startRankTime ?? 0;
  }

  get EndRankTime(): number {
    return this.season?.endRankTime ?? 0;
  }

  /** True after the ranked races, until the next season begins. */
  get isSeasonOver(): boolean {
    // An unknown season has the end time 0 and does not count as over. With an end of 1000, the
    // season still runs at 999 and is over at 1000.
    return this.EndRankTime > 0 && now() >= this.EndRankTime;
  }

  isRankingStage = (): boolean => this.matchInfo?.stage === StageType.STAGE_RACE_START;

  checkServerOpen(): boolean {
    const ranges = this.season?.serverId ?? [];
    // Both ends of a range are included. A range without a second number matches nothing, and
    // neither does an empty list.
    return ranges.some(
      ([first, last]) => last !== undefined && UserInfo.ServerID >= first && UserInfo.ServerID <= last,
    );
  }

  get selectedMulti(): number {
    // A missing, zero or non-numeric entry gives a stake of 1.
    return Number(LocalStorageUtil.getItem(keyOf('SelectedMulti'))) || 1;
  }

  set selectedMulti(multi: number) {
    LocalStorageUtil.setItem(keyOf('SelectedMulti'), String(multi));
  }

  protected applySettlement({ grade, score, record }: SettleResult): void {
    const info = this.matchInfo;
    if (!info) return;
    record.multi ||= 1;
    const maxGrade = Math.max(info.maxGrade, grade);
    // Changes the object in place. The best grade never falls here: with `maxGrade` 5 and a new
    // grade 4 it stays 5.
    Object.assign(info, { grade, score, maxGrade, keepScore: info.keepScore + record.keep });
    info.records.push(record);
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_RANK_INFO_UPDATE);
  }

  protected onRecharge(payId = 0): void {
    this.RefreshVIP(payId);
    this.UpdateMulti();
  }

  RefreshVIP(payId: number): void {
    // Recharges of other products leave the pass alone. For the pass itself the purchase count
    // decides between 1 and 0.
    if (!this.matchInfo || payId !== base()?.payId) return;
    this.matchInfo.pass = GameModules.RechargeModel?.getBuyCount(payId) ? 1 : 0;
    if (this.matchInfo.pass) dispatch(HorseRaceMessageDef.HORSE_RACE_ON_VIP_ACTIVE);
  }

  /** Purchases can raise the maximum stake. */
  UpdateMulti(): void {
    if (!this.matchInfo) return;
    const bought = Object.entries(base()?.multiPrivilege ?? {}).filter(([id]) =>
      GameModules.RechargeModel?.getBuyCount(Number(id)),
    );
    // The present stake is the lower bound: a `multi` of 2 with unlocked stakes 3 and 5 becomes 5,
    // and without purchases it stays 2.
    this.matchInfo.multi = Math.max(this.matchInfo.multi, ...bought.map(([, multi]) => multi));
  }

  sendGetVIPDailyReward(): void {
    this.askOnce(RequestId.horseRaceVipReward, {}, {}, ({ passRecord, rewardInfo }) => {
      // Stored before the event, because `canReceivedVIPReward` depends on it.
      if (this.matchInfo) this.matchInfo.passRecord = passRecord;
      GetRewardView.Open(rewardInfo);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_RECEIVE_VIP_REWARD);
    });
  }

  sendGetGradeReward(): void {
    this.askOnce(RequestId.horseRaceGradeReward, {}, null, ({ rewardGrade, rewardInfo }) => {
      // Tests the type, as a grade of 0 would fail a plain truth test.
      if (this.matchInfo && typeof rewardGrade === 'number') this.matchInfo.rewardGrade = rewardGrade;
      if (rewardInfo) GetRewardView.Open(rewardInfo);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_RECEIVE_GRADE_REWARD);
    });
  }

  sendGetPlayersRankInfo(): void {
    this.ask(RequestId.horseRaceRank, {}, null, (reply) => {
      this.playersRankInfo = reply;
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_RECEIVE_RANK_INFO);
    });
  }
}
