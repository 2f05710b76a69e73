/*
 * Keeps the player's ladder state, takes in pushes and replies from the server, and tells the
 * windows about changes by messages. The state has two main parts: `info` with the log, the
 * claimed rewards and the best rank, and the match data with the current rank and the opponents.
 * Either part may be there without the other, so the getters have fallbacks and updateMaxRank
 * carries the current rank over into `info`. How far the player has read the log is kept in local
 * storage, separately from the server's data.
 */
import { type FightReply, sidesOf } from '../../battle/fight/courses';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';
import { isPlayer } from '../../ui/people/look';
import { GetRewardView } from '../../ui/popups';
import { isOpen, openWindow } from '../../ui/windows';
import type { ChallengeInfo, LadderLog, LadderModel } from '../base/ladder';
import { isPaused, robotAt } from '../base/rules';
import type { TopCombatInfo, TopCombatMatch, TopCombatRanking } from './messages';

const TICKET = 88;
const OPEN = 1;
const base = () => GameModules.Config.TopCombatConfig;
const lastPlace = (): number => base()?.initialRank ?? 0;
/**
 * A missing or empty entry gives `otherwise`. A stored "0" is a non-empty string and stays 0.
 */
const stored = (key: string, otherwise: number): number => Number(LocalStorageUtil.getItem(key) || otherwise);

/** Ladder in which the winner takes the loser's rank. Reset every week. */
export class TopCombatModel extends BaseSystem implements LadderModel {
  private info: TopCombatInfo | undefined;
  private challengeInfo: ChallengeInfo | undefined;
  private rankInfo: TopCombatRanking | undefined;
  private matchStatus = 0;
  private matchEndTime = -1;

  constructor() {
    super();
    this.regNetMsg(PushId.topCombat, this.onInfoUpdate);
    this.regNetMsg(PushId.topCombatLog, this.onLogAdd);
    this.regNetMsg(PushId.topCombatPlace, this.onRankUpdate);
    this.regNetMsg(PushId.topCombatList, this.onChallengeListUpdate);
  }

  // ---- pushes

  onInfoUpdate(info: TopCombatInfo): void {
    this.info = info;
    // The current rank may have arrived before this info, so it is merged into the new maxRank.
    // The fallback −1 changes no rank but still sends the achievement message.
    this.updateMaxRank(this.challengeInfo?.rank ?? -1);
    dispatch(MessageDef.TOP_COMBAT_LOG_VIEW_UPDATE);
  }

  onLogAdd({ loginfo }: { loginfo: LadderLog }): void {
    // An entry that arrives before the info is dropped, as there is no list yet to hold it.
    if (!this.info) return;
    this.info.loglist.push(loginfo);
    dispatch(MessageDef.TOP_COMBAT_LOG_VIEW_UPDATE);
  }

  /** Updates the open ladder if the player has lost his rank. After a victory, it waits for the climbing animation. */
  onRankUpdate({ rank }: { rank: number }): void {
    // This must be worked out before the next line overwrites the rank that getSlefRank reads.
    // With own rank 50, a push of 60 is a loss, while 40 or 50 is not.
    const isLost = rank <= 0 || rank > this.getSlefRank();
    if (this.challengeInfo) this.challengeInfo.rank = rank;
    this.updateMaxRank(rank);
    if (isLost && isOpen('TopCombatMainView')) this.sendUpdateChallengeInfo();
  }

  onChallengeListUpdate(match: TopCombatMatch): void {
    this.updateMatch(match, false);
  }

  private updateMatch({ matchStatus, matchEndTime, challengeInfo }: TopCombatMatch, scroll: boolean): void {
    // Compared before the assignment below, which would make both values equal.
    const hasChanged = matchStatus !== this.matchStatus;
    Object.assign(this, { matchStatus, matchEndTime });
    this.updateChallengeInfo(challengeInfo, scroll);
    // Covers a change of status alone. With new opponents, updateChallengeInfo has already sent
    // this message.
    if (hasChanged && !challengeInfo) dispatch(MessageDef.TOP_COMBAT_MAIN_VIEW_UPDATE);
  }

  // ---- fights

  /** Shows the result of a fight and its rewards, then the climbing animation. */
  BattleEnd(reply: FightReply & { result?: number }): void {
    const { result, challengeInfo, fightResult, rank = 0, rankChange, rewards, enemyid } = reply;
    const won = fightResult?.win === 1;
    // The opponents are stored in every case. A fight that was not won redraws the ladder at once,
    // while a win stays silent until the settlement window closes and the callback below asks for
    // the animation.
    this.updateChallengeInfo(challengeInfo, false, !won);
    // A reply with result 1 or without fightResult opens no settlement window, but its opponents
    // have been stored by now.
    if (result === 1 || !fightResult) return;
    openWindow('BattleSettlementView', won, rewards, {
      ...sidesOf(fightResult, isPlayer(enemyid)),
      ...(won && { rank, rankChange }),
      closeCallBack: () => won && dispatch(MessageDef.TOP_COMBAT_MAIN_VIEW_PLAY_BEAT_ANIM, rank),
    });
  }

  // ---- ranks

  getSlefRank(): number {
    // Without a rank the player counts as being on the last place: −1 with initialRank 5000 gives
    // 5000. Without a config the result is 0.
    const { rank = -1 } = this.challengeInfo ?? {};
    return rank > 0 ? rank : lastPlace();
  }

  getSlefMaxRank(): number {
    const { maxRank = -1 } = this.info ?? {};
    return maxRank > 0 ? maxRank : lastPlace();
  }

  getChallengeInfo(): ChallengeInfo | undefined {
    // Gives the opponents only once `info` is there as well, even if they arrived earlier.
    return this.info && this.challengeInfo;
  }

  getChllengeRefreshTime(): number {
    return this.challengeInfo?.refreshtime ?? 0;
  }

  getRankRobotId(rank: number): number {
    return robotAt(rank, records(GameModules.Config.TopCombatRobotRuleConfig), base()?.initialRobotId ?? 0);
  }

  /** Updates the opponents. With `notify` false, the window waits for the climbing animation. */
  updateChallengeInfo(info: ChallengeInfo | null | undefined, scroll = false, notify = true): void {
    // No info means no change: the old opponents stay and no message goes out.
    if (!info) return;
    this.challengeInfo = info;
    this.updateMaxRank(info.rank);
    // `scroll` forces the redraw even when `notify` is false.
    if (notify || scroll) dispatch(MessageDef.TOP_COMBAT_MAIN_VIEW_UPDATE, scroll);
  }

  /** Updates the best rank, which never falls. */
  updateMaxRank(rank: number): void {
    const { info } = this;
    // The smaller number is the better rank: with a best of 30, a new 45 keeps 30 and a new 20
    // gives 20. A stored value of 0 or less means no best rank yet and is replaced, since Math.min
    // would keep it for good.
    if (info && rank > 0) info.maxRank = info.maxRank > 0 ? Math.min(info.maxRank, rank) : rank;
    dispatch(MessageDef.TOP_COMBAT_ACHIEVE_VIEW_UPDATE);
  }

  sendUpdateChallengeInfo(scroll = false): void {
    this.askOnce(RequestId.topCombatChallenges, {}, {}, (match) => this.updateMatch(match, scroll));
  }

  sendRefreshChallengeList(): void {
    // This reply carries no match status, so it bypasses updateMatch and leaves status and end
    // time as they are.
    this.askOnce(RequestId.topCombatRefresh, {}, {}, ({ challengeInfo }) => this.updateChallengeInfo(challengeInfo));
  }

  getRankInfo(): TopCombatRanking | undefined {
    return this.rankInfo;
  }

  sendUpdateRankInfo(): void {
    this.askOnce(RequestId.topCombatRank, {}, {}, (ranking) => {
      this.rankInfo = ranking;
      dispatch(MessageDef.TOP_COMBAT_RANK_VIEW_UPDATE);
    });
  }

  // ---- opening times

  IsInCloseTime(): boolean {
    // Worked out from the table and the server clock, so it gives an answer before any match data
    // has arrived. IsMatchOpen instead repeats the last status that the server sent.
    const { combatClose, combatCloseDuration = 0 } = base() ?? {};
    return !!combatClose && isPaused(GameServer.serverTimeMilli, combatClose, combatCloseDuration);
  }

  IsMatchOpen(): boolean {
    return this.matchStatus === OPEN;
  }

  GetMatchEndTime(): number {
    return this.matchEndTime;
  }

  getMaxTicket(): number {
    return GameModules.Config.AssetsRefreshConfig?.[TICKET]?.countMax ?? 0;
  }

  // ---- rewards

  isAchieveRewradRecevie(id: number): boolean {
    // Without `info` each reward counts as claimed, so no red point or claimable row appears
    // before the real records are known.
    return !this.info || this.info.records.includes(id);
  }

  sendUpdateFirstReward(index: number): void {
    this.askPerRow(RequestId.topCombatFirstReward, { index }, {}, (reply) => {
      // Recorded before the message below goes out, so that the redrawn list already finds the
      // reward taken.
      this.info?.records.push(reply.index);
      GetRewardView.Open(reply.rewardInfo);
      dispatch(MessageDef.TOP_COMBAT_ACHIEVE_VIEW_UPDATE);
    });
  }

  sendSweepReward(count: number): void {
    this.askOnce(RequestId.topCombatSweep, { count }, {}, ({ rewardInfo }) => {
      dispatch(MessageDef.TOP_COMBAT_MAIN_VIEW_UPDATE);
      GetRewardView.Open(rewardInfo);
    });
  }

  // ---- the log

  getLogList(): readonly LadderLog[] {
    return this.info?.loglist ?? [];
  }

  LogLocalKey(): string {
    // User and server are part of the key, so accounts that share a device keep separate read
    // marks.
    return `TOP_COMBAT_LOG_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  RankLocalKey(): string {
    return `TOP_COMBAT_RANK_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  /** Marks the log as read. */
  saveLocalLogData(): void {
    if (!this.info) return;
    // The 0 covers an empty log, for which Math.max would otherwise give −Infinity.
    const newest = Math.max(0, ...this.info.loglist.map(({ logtime }) => logtime));
    LocalStorageUtil.setItem(this.LogLocalKey(), String(newest));
    // The rank is stored with the time, because isNeedShowLogRed compares both.
    LocalStorageUtil.setItem(this.RankLocalKey(), String(this.getSlefRank()));
    dispatch(MessageDef.TOP_COMBAT_LOG_VIEW_UPDATE);
  }

  /** Whether the player was attacked since he last read the log. */
  isNeedShowLogRed(): boolean {
    const seen = stored(this.LogLocalKey(), 0);
    const isNew = this.getLogList().some(({ atk, logtime }) => !atk && logtime > seen);
    // A new attack alone is not enough; the rank must differ from the stored one too. After
    // reading at rank 50, an attack that drops the player to 60 lights the red point, and one that
    // leaves him on 50 does not.
    return isNew && stored(this.RankLocalKey(), lastPlace()) !== this.getSlefRank();
  }
}
