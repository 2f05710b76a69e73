import { dressRobot, sidesOf } from '../../battle/fight/courses';
import type { FightType } from '../../battle/fight/fightKinds';
import type { FightRecord, ShowInfo } from '../../battle/record/types';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { dayOf, startOfDay } from '../../core/dates/days';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { tip } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { PushId, type ReplyOf, RequestId } from '../../net/protocol/messages';
import type { PlayerDetail } from '../../role/others/detail';
import { isPlayer } from '../../ui/people/look';
import { GetRewardView } from '../../ui/popups';
import { isOpen, openWindow } from '../../ui/windows';
import type { ChallengeInfo, LadderLog, LadderModel } from '../base/ladder';
import { isEasyWin, robotAt } from '../base/rules';
import { type HeadMaps, headsOf } from './bracket';
import {
  type AuditionFight,
  type Champions,
  type Entrant,
  type GuessInfo,
  type GuessLog,
  type MatchInfo,
  type Ranking,
  type RoomInfo,
  type SeasonInfo,
  type SeasonPlayer,
  type SeasonRanking,
  Stage,
} from './messages';
import { type GuessState, oddsOf, praiseFor, withShares } from './odds';
import {
  LARGEST,
  newsOf,
  placeByWins,
  Room_Config,
  roundOfSize,
  roundsOf,
  type Seen,
  sizeOfRound,
  TOPARENA_FUND_PAY_ID,
} from './rounds';
import type { ArenaBase, MatchRow } from './tables';

declare module '../../core/bus/MessageDef' {
  interface Events {
    TOP_ARENA_STAGE_UPDATE: [stage?: Stage];
    TOP_ARENA_ROOM_GUESS_DATA_UPDATE: [
      roomId: number,
      guessInfo: GuessState,
      playerMap: Record<number, Entrant> | null,
      round: number,
    ];
    TOP_ARENA_GUESS_LOG_UPDATE: [logs: GuessLog[] | undefined];
    TOP_ARENA_ROOM_RANK_DATA_UPDATE: [ranking: SeasonRanking];
    TOP_ARENA_LOCK_STATUS_UPDATE: [reply?: { lockTime: number }];
    TOP_ARENA_WORSHIP: [worship: number];
  }
}

/** The selected room with its tournament tree. */
interface Match extends MatchInfo {
  roomInfo: RoomInfo & { headMaps?: HeadMaps };
  roomCount?: number;
}

const HOUR = 3_600_000;
const TICKET = 180;
const TASKS = 12;
/** Title of the winner in the battle ranking. */
const CHAMPION = 2;
const LADDER_CHANGED = 30036504; // 对手的名次刚刚变了，请重新选择
const NO_RECORD = 30031336; // 这场战斗已经无从查起
const LOCKED = 30098067; // 属性已锁定
const PASS_BOUGHT = 30098047; // 战令已激活
const { TOP_COMBAT_MAIN_VIEW_UPDATE, TOP_COMBAT_LOG_VIEW_UPDATE, TOP_ARENA_FUND_VIEW_UPDATE } = MessageDef;
const now = (): number => GameModules.GameServer.serverTimeMilli;
const robotShow = (id: number) => GameModules.FashionModel.CreateTopArenaRobotShowInfo(id) as ShowInfo | null;
const ownId = (): string | undefined => GameModules.ActorModel?.actorID;

/** Reads a stored value. Invalid data counts as missing. */
function stored<Value>(key: string): Value | undefined {
  try {
    return JSON.parse(LocalStorageUtil.getItem(key) || 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

/** Cross-server tournament: audition, rounds in rooms of eight players, and the champions' day. */
export class TopArenaModel extends BaseSystem implements LadderModel {
  private info: SeasonInfo | undefined;
  private playerInfo: SeasonPlayer | undefined;
  private challengeInfo: ChallengeInfo | undefined;
  private logInfo: { loglist: LadderLog[] } | undefined;
  private matchInfo: Match | null = null;
  /** The round and id of the last requested room. */
  private wantedRoom: [round: number, roomId: number] = [0, -1];
  private showInfo: Champions | null = null;
  /** Result of the last round, to be shown to the player. */
  popupAdvanceData: { rank: number; isAdvance: boolean } | null = null;
  /** Size of a round → the player's room. */
  private selfRoomIdMap = new Map<number, number>();

  constructor() {
    super();
    this.regNetMsg(PushId.topArena, this.onInfoUpdate);
    this.regNetMsg(PushId.topArenaRank, this.onRankUpdate);
    this.regNetMsg(PushId.topArenaChallenges, this.onChallengeListUpdate);
    this.regNetMsg(PushId.topArenaLog, this.onLogAdd);
    MessageCenter.ins().addListener(MessageDef.Recharge_Info_Update, this.onRechargeUpdate, this);
  }

  // ---- the season

  onInfoUpdate({ info, playerInfo }: { info: SeasonInfo; playerInfo: SeasonPlayer }): void {
    const before = this.getCurStage();
    if (this.info && this.info.season !== info.season) this.forgetSeason();
    Object.assign(this, { info, playerInfo });
    const { stage } = info;
    if (before === Stage.Fighting && stage !== Stage.Waiting && isOpen('TopArenaMainView'))
      registry.get('TopArenaGuessLogPanel')?.checkCanPopup();
    dispatch(MessageDef.TOP_ARENA_STAGE_UPDATE, stage);
    if (!this.showInfo && stage === Stage.Show) this.sendShowInfo();
    if (!this.matchInfo && stage > Stage.Audition) this.sendMatchInfo();
    else if (this.matchInfo && (stage === Stage.Waiting || stage === Stage.Fighting))
      this.sendRoomData(...this.wantedRoom);
    this.checkPopupAdvanceView();
  }

  private forgetSeason(): void {
    this.selfRoomIdMap.clear();
    this.matchInfo = null;
    this.showInfo = null;
    this.challengeInfo = undefined;
    this.logInfo = undefined;
  }

  private get match(): MatchRow | undefined {
    return GameModules.Config.TopArenaOpenConfig?.[this.getCurMatchId()];
  }

  private get base(): Partial<ArenaBase> {
    return GameModules.Config.TopArenaBaseConfig ?? {};
  }

  getCurStage(): Stage {
    return this.info?.stage ?? Stage.Closed;
  }

  getCurSeason(): number {
    return this.info?.season ?? 0;
  }

  getCurMatchId(): number {
    return this.info?.matchId ?? 0;
  }

  getCurRound(): number {
    return this.info?.round ?? 0;
  }

  getSelfRound(): number {
    return this.playerInfo?.round ?? -1;
  }

  getPlayerInfo(): SeasonPlayer | undefined {
    return this.playerInfo;
  }

  IsTopArenaOpen(): boolean {
    return AppInfo.params.topArenaOpen === 1 && this.getCurStage() !== Stage.Closed;
  }

  IsAuditionOpen(): boolean {
    const { match } = this;
    return (
      this.IsTopArenaOpen() && !!match && this.getCurStage() === Stage.Audition && now() < match.promotionStartTime
    );
  }

  GetAuditionEndTime(): number {
    return this.match ? this.match.promotionStartTime - HOUR : -1;
  }

  IsAuditionCanFight(): boolean {
    return this.IsAuditionOpen() && now() < this.GetAuditionEndTime();
  }

  GetTopArenaStartTime(): number {
    return this.info?.startTime ?? -1;
  }

  GetTopArenaEndTime(): number {
    return this.info?.endTime ?? -1;
  }

  checkIsShowStage(): boolean {
    return this.getCurStage() === Stage.Show;
  }

  checkRoundOpen(): boolean {
    const stage = this.getCurStage();
    return stage > Stage.Audition && stage < Stage.Show;
  }

  checkRoundOpenByRound(round: number): boolean {
    return round !== -1 && this.getCurStage() > Stage.Audition && round <= this.getCurRound();
  }

  checkCurRoundOpenByRound(round: number): boolean {
    return this.checkRoundOpenByRound(round) && round === this.getCurRound();
  }

  // ---- the sizes of rounds and rooms

  getMaxRound(): number {
    return roundsOf(this.match?.matchMode ?? 0);
  }

  getRoundByMatchType(size: number): number {
    return roundOfSize(this.match?.matchMode ?? 0, size);
  }

  getMatchModeTypeByRound(round: number): number {
    return sizeOfRound(this.match?.matchMode ?? 0, round);
  }

  getNumberPeople(size: number): number {
    return Room_Config[size]?.peopleNum ?? 0;
  }

  getRoomCount(size: number): number {
    return Room_Config[size]?.roomCount ?? 0;
  }

  getCurRoomMatchMode(): number {
    return this.matchInfo ? 8 * (this.matchInfo.roomCount ?? 0) : -1;
  }

  getRankByScore(score: number): number {
    return placeByWins(this.match?.matchMode ?? 0, score);
  }

  // ---- audition

  getChallengeInfo(): ChallengeInfo | undefined {
    return this.challengeInfo;
  }

  getLogList(): LadderLog[] {
    return this.logInfo?.loglist ?? [];
  }

  getSlefRank(): number {
    const { rank = -1 } = this.challengeInfo ?? {};
    return rank === -1 ? (this.base.auditionInitialRank ?? 0) : rank;
  }

  getChllengeRefreshTime(): number {
    return this.challengeInfo ? this.challengeInfo.refreshtime + 1 : 0;
  }

  getRankRobotId(rank: number): number {
    return robotAt(rank, records(GameModules.Config.TopArenaRobotRuleConfig), this.base.initialRobotId ?? 0);
  }

  getMaxTicket(): number {
    return GameModules.Config.AssetsRefreshConfig?.[TICKET]?.countMax ?? 0;
  }

  updateChallengeInfo(info: ChallengeInfo | null | undefined, flag = false, notify = true): void {
    if (info) this.challengeInfo = info;
    if (notify || flag) dispatch(TOP_COMBAT_MAIN_VIEW_UPDATE, flag);
  }

  /** `failed` is called instead of `done` if no ranking arrives. */
  sendUpdateChallengeInfo(flag = false, done?: () => void, failed?: () => void): void {
    const take = ({ challengeInfo }: { challengeInfo: ChallengeInfo }): void => {
      this.updateChallengeInfo(challengeInfo, flag);
      done?.();
    };
    this.ask(RequestId.topArenaChallenges, {}, {}, take, failed);
  }

  sendRefreshChallengeList(): void {
    this.askOnce(RequestId.topArenaRefresh, {}, {}, ({ challengeInfo }) => this.updateChallengeInfo(challengeInfo));
  }

  sendSweepReward(count: number): void {
    this.askOnce(RequestId.topArenaSweep, { count }, {}, ({ rewardInfo }) => {
      dispatch(TOP_COMBAT_MAIN_VIEW_UPDATE);
      GetRewardView.Open(rewardInfo);
    });
  }

  sendChallengeLog(): void {
    this.ask(RequestId.topArenaLog, {}, {}, (reply) => {
      this.logInfo = { loglist: reply.loglist.map((log) => this.completed(log)) };
      dispatch(TOP_COMBAT_LOG_VIEW_UPDATE);
    });
  }

  onRankUpdate({ rank }: { rank: number }): void {
    if (this.challengeInfo) this.challengeInfo = { ...this.challengeInfo, rank };
    dispatch(TOP_COMBAT_MAIN_VIEW_UPDATE, false);
  }

  onChallengeListUpdate({ challengeInfo }: { challengeInfo: ChallengeInfo }): void {
    this.updateChallengeInfo(challengeInfo);
  }

  onLogAdd({ loginfo }: { loginfo: LadderLog }): void {
    this.logInfo = { loglist: [...this.getLogList(), this.completed(loginfo)] };
    dispatch(TOP_COMBAT_LOG_VIEW_UPDATE);
  }

  /** Fights for a rank. `begins` is called when the server has accepted the fight, so that windows can close. */
  sendStartFight(type: FightType, enemyid = '', index = 0, begins?: () => void): void {
    this.askOnce(RequestId.topArenaFight, { type, enemyid, index }, null, (reply) => {
      if (reply.result === 1) {
        this.updateChallengeInfo(reply.challengeInfo);
        tip(LADDER_CHANGED);
        return;
      }
      const { fightResult: record, enemyid: enemy } = reply;
      dressRobot({ type, enemy, reply, record }, robotShow);
      const robot = isPlayer(enemy) ? undefined : record.entitys[1]?.showInfo;
      const { robotSweepRatio } = GameModules.Config.TopCombatConfig ?? {};
      const power = GameModules.RoleModel.calAllPower();
      const isEasy = !!robot && record.win === 1 && isEasyWin(power, robot.power ?? 0, robotSweepRatio);
      begins?.();
      if (isEasy) this.BattleEnd(reply);
      else GameModules.RaidModel.doBattleAction(record, () => this.BattleEnd(reply));
    });
  }

  BattleEnd(reply: Extract<AuditionFight, { result: 0 }>): void {
    const { challengeInfo, fightResult, rewards, rank, rankChange, enemyid } = reply;
    const isWon = fightResult.win === 1;
    // After a won fight, the climbing animation updates the ladder.
    this.updateChallengeInfo(challengeInfo, false, !isWon);
    openWindow('BattleSettlementView', isWon, rewards, {
      ...sidesOf(fightResult, isPlayer(enemyid)),
      ...(isWon && { rank, rankChange }),
      closeCallBack: () => isWon && dispatch(MessageDef.TOP_COMBAT_MAIN_VIEW_PLAY_BEAT_ANIM, rank),
    });
  }

  // ---- the rooms of the race

  getRoomInfo(): Match['roomInfo'] | null {
    return this.matchInfo?.roomInfo ?? null;
  }

  getRoomRound(): number {
    return this.matchInfo?.round ?? 0;
  }

  getCurStep(): number {
    return this.matchInfo?.roomInfo.step ?? 0;
  }

  getSelfRoomId(size: number): number {
    return this.selfRoomIdMap.get(size) ?? -1;
  }

  /** Undefined after the last fight of the day. */
  getNextBattleTime(step: number): number | undefined {
    const second = this.base.roundFightTime?.[step];
    return second === undefined ? undefined : startOfDay(now()) + 1000 * second;
  }

  checkIsBattle(): boolean {
    const { info, matchInfo } = this;
    if (!info || !matchInfo) return false;
    const { step } = matchInfo.roomInfo;
    if (info.stage === Stage.Fighting && step < info.step) return true;
    const at = this.getNextBattleTime(step);
    return at !== undefined && at - 1000 * (this.base.battleLastTime ?? 0) <= now() && now() < at;
  }

  /** Requests the player's room in this round, or another one if he has none. */
  sendMatchInfo(): void {
    // Cancel a previously selected room.
    this.wantedRoom = [0, -1];
    this.ask(RequestId.topArenaMatch, {}, {}, (match) => {
      this.takeRoom(match.round, match.roomInfo);
      MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_LOCK_STATUS_UPDATE);
    });
  }

  sendRoomData(round: number, roomId: number): void {
    this.wantedRoom = [round, roomId];
    this.ask(RequestId.topArenaRoom, { round, roomId }, {}, ({ roomInfo }) => this.takeRoom(round, roomInfo));
  }

  private takeRoom(round: number, roomInfo: RoomInfo): void {
    // Another room was selected meanwhile.
    const [wantedRound, wantedRoom] = this.wantedRoom;
    if (wantedRound !== round || wantedRoom < 0) this.wantedRoom = [round, roomInfo.roomId];
    this.matchInfo = { round, roomInfo: { ...roomInfo, playerMap: this.withRobots(roomInfo.playerMap) } };
    this.parseRaceRoomData();
    this.parseSelfRoomId();
    MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_ROOM_DATA_UPDATE);
    this.sendRoomGuessInfo(round, roomInfo.roomId);
  }

  parseRaceRoomData(): void {
    const { matchInfo } = this;
    if (!matchInfo) return;
    matchInfo.roomInfo.headMaps = headsOf(matchInfo.roomInfo, matchInfo.round);
    matchInfo.roomCount = this.getRoomCount(this.getMatchModeTypeByRound(matchInfo.round));
  }

  parseSelfRoomId(): void {
    const { matchInfo } = this;
    const isOwn = Object.values(matchInfo?.roomInfo.playerMap ?? {}).some(({ dbid }) => dbid === ownId());
    if (matchInfo && isOwn) this.selfRoomIdMap.set(this.getCurRoomMatchMode(), matchInfo.roomInfo.roomId);
  }

  removeMatchInfo(): void {
    this.matchInfo = null;
  }

  getLockAttrTime(): number {
    return this.playerInfo?.lockTime ?? 0;
  }

  /** Fixes the player's current strength for all following fights. */
  sendLockStatus(done?: (reply: { lockTime: number }) => void): void {
    this.askOnce(RequestId.topArenaLock, {}, {}, (reply) => {
      if (this.playerInfo) this.playerInfo.lockTime = reply.lockTime;
      done?.(reply);
      tip(LOCKED);
      dispatch(MessageDef.TOP_ARENA_LOCK_STATUS_UPDATE, reply);
    });
  }

  /** Requests a player's details as they apply in the arena. */
  sendGetPlayerDetailCross(playerId: string, serverId: number, done: (detail: PlayerDetail) => void): void {
    this.askOnce(RequestId.topArenaDetail, { playerId, serverId }, null, done);
  }

  /** Shows a player's current details, or those fixed for the arena. */
  openOtherPlayerInfo(playerId: string, serverId = 0): void {
    const size = this.getMatchModeTypeByRound(this.getCurRound());
    if (size === -1 || !isPlayer(playerId)) return;
    const isLocked = playerId === ownId() && this.getLockAttrTime() > 0;
    const isLive = size === LARGEST || (size === 64 && this.getCurStage() <= Stage.Preparation);
    const show = (isOfArena: boolean) => (detail: PlayerDetail) =>
      openWindow('OtherPlayerInfoPanel', detail, true, { isShowToparenaTip: isOfArena });
    if (isLive && !isLocked) GameModules.PlayerInfoModel.sendGetPlayerDetailCross(playerId, serverId, show(false));
    else this.sendGetPlayerDetailCross(playerId, serverId, show(true));
  }

  /** Replays a fight. `isShare` allows participants to share it. */
  sendPlayBacks(record: string | number, isShare = false): void {
    const recordId = String(record);
    this.askOnce(RequestId.topArenaReplay, { recordId }, null, (reply) => {
      if (reply.result !== 0) {
        tip(NO_RECORD);
        return;
      }
      const { fightResult } = reply;
      this.dressRobots(fightResult);
      const [leftInfo, rightInfo] = fightResult.entitys.map(({ showInfo }) => showInfo);
      const isOwn = [leftInfo, rightInfo].some((side) => side?.dbid === ownId());
      const replay: FightRecord = { ...fightResult, isBackFight: true, notChangeTurn: true, recordId };
      const options = { leftInfo, rightInfo, fightResult: replay, isShare: isShare && isOwn, isCallBack: false };
      GameModules.RaidModel.doBattleAction(replay, () =>
        openWindow('ShareSettlementView', fightResult.win === 1, [], options),
      );
    });
  }

  // ---- robots

  /** For robots the server sends only their number, so adds their data. */
  private withRobots = (people: Record<number, Entrant>): Record<number, Entrant> =>
    Object.fromEntries(Object.entries(people).map(([place, one]) => [place, this.completed(one)]));

  private completed<One extends Entrant>(one: One): One {
    return isPlayer(one.dbid) || one.name ? one : { ...robotShow(Number(one.dbid)), ...one };
  }

  private dressRobots(record: FightRecord): void {
    for (const entity of record.entitys) {
      if (entity.showInfo || !entity.dbid) continue;
      const showInfo = robotShow(Number(entity.dbid));
      if (showInfo) Object.assign(entity, { showInfo, id: showInfo.kungfuId });
    }
  }

  // ---- results of a round

  SaveDataLocalKey(): string {
    return `TOP_ARENA_DATA_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  checkPopupAdvanceView(): void {
    const { round, stage } = this.info ?? { round: 0, stage: 0 };
    const before = stored<Seen>(this.SaveDataLocalKey());
    const seen: Seen = { round, stage, selfRound: this.getSelfRound() };
    const isAdvance = newsOf(before, seen);
    if (isAdvance !== undefined) {
      this.popupAdvanceData = { rank: this.getMatchModeTypeByRound(seen.selfRound), isAdvance };
      if (isOpen('TopArenaMainView')) registry.get('TopArenaAdvanceView')?.checkCanPopup();
    }
    LocalStorageUtil.setItem(this.SaveDataLocalKey(), JSON.stringify(seen));
  }

  // ---- guesses

  checkGuessOpen(round?: number): boolean {
    return this.getCurStage() === Stage.Guessing && (round === undefined || round === this.getCurRound());
  }

  parseGuessInfo(guess: GuessInfo, winner?: string): GuessState {
    return withShares(guess, winner);
  }

  getOdds(share: number): number {
    const { guessCut = 0, minGuessOdds = 0, maxGuessOdds = 0 } = this.base;
    return oddsOf(share, { guessCut, minGuessOdds, maxGuessOdds });
  }

  getGuessShowImg(odds: number): string {
    return praiseFor(odds, GameModules.Config.TopArenaGuessShowConfig);
  }

  /** Polled while the bets are visible. A single missing reply is not reported. */
  sendRoomGuessInfo(round: number, roomId: number): void {
    const take = ({ guessInfo, winner, playerMap }: ReplyOf<typeof RequestId.topArenaRoomGuess>): void =>
      this.tellGuess(roomId, this.parseGuessInfo(guessInfo, winner), this.withRobots(playerMap), round);
    this.Rpc(RequestId.topArenaRoomGuess, { round, roomId }, take, () => {});
  }

  private tellGuess(roomId: number, guess: GuessState, people: Record<number, Entrant> | null, round: number): void {
    MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_ROOM_GUESS_DATA_UPDATE, roomId, guess, people, round);
  }

  sendGuess(roomId: number, playerId: string, count: number, done?: () => void): void {
    this.askOnce(RequestId.topArenaGuess, { roomId, playerId, count }, {}, ({ guessInfo }) => {
      if (guessInfo) this.tellGuess(roomId, this.parseGuessInfo(guessInfo), null, this.getCurRound());
      done?.();
    });
  }

  sendGetGuessLog(round: number, done?: (logs: GuessLog[] | undefined) => void): void {
    this.ask(RequestId.topArenaGuessLog, { round }, {}, ({ logs }) => {
      const known = logs?.map((log) => ({ ...log, baseInfo: this.completed(log.baseInfo) }));
      dispatch(MessageDef.TOP_ARENA_GUESS_LOG_UPDATE, known);
      done?.(known);
    });
  }

  // ---- rankings and champions

  sendTopArenaRank(type: Ranking, done?: (ranking: SeasonRanking) => void): void {
    this.ask(RequestId.topArenaRank, { type }, {}, (reply) => {
      const ranking = { ...reply, rankList: reply.rankList.map((one) => this.completed(one)) };
      MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_ROOM_RANK_DATA_UPDATE, ranking);
      done?.(ranking);
    });
  }

  getShowInfo(): Champions | null {
    return this.showInfo;
  }

  sendShowInfo(done?: () => void): void {
    this.ask(RequestId.topArenaChampions, {}, {}, (reply) => {
      this.showInfo = { ...reply, showMap: this.withRobots(reply.showMap) };
      MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_ROOM_SHOW_INFO_UPDATE);
      done?.();
    });
  }

  checkIsWorship(): boolean {
    return this.showInfo?.worship === 0;
  }

  sendWorship(done?: () => void): void {
    this.askOnce(RequestId.topArenaWorship, {}, {}, ({ worship = 1 }) => {
      if (this.showInfo) this.showInfo.worship = 1;
      GetRewardView.OpenWithItems(this.base.supportRewards ?? []);
      dispatch(MessageDef.TOP_ARENA_WORSHIP, worship);
      done?.();
    });
  }

  SaveSettlementTimeLocalKey(): string {
    return `TOP_ARENA_SETTLEMENT_TIME_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  /** Shows the champion once a day and season. */
  checkPopupSettlementView(): void {
    const champion = this.showInfo?.showMap[CHAMPION];
    if (!this.checkIsShowStage() || !champion) return;
    const { time = 0, season = 0 } =
      stored<{ time?: number; season?: number }>(this.SaveSettlementTimeLocalKey()) ?? {};
    if (dayOf(time) === dayOf(now()) && season === this.getCurSeason()) return;
    openWindow('TopArenaSettlementView', champion);
    const shown = { time: now(), season: this.getCurSeason() };
    LocalStorageUtil.setItem(this.SaveSettlementTimeLocalKey(), JSON.stringify(shown));
  }

  // ---- pass and tasks

  /** Day of the pass, starting with 1. */
  GetPassOpenDay(): number {
    return this.info ? dayOf(now()) - dayOf(this.match?.gamePassStartTime ?? 0) + 1 : -1;
  }

  IsActivePass(): boolean {
    return this.playerInfo?.pass === 1;
  }

  onRechargeUpdate(payId?: number): void {
    if (payId !== TOPARENA_FUND_PAY_ID || !this.playerInfo) return;
    this.playerInfo.pass = 1;
    tip(PASS_BOUGHT);
    dispatch(TOP_ARENA_FUND_VIEW_UPDATE);
  }

  sendPassReward(): void {
    this.askOnce(RequestId.topArenaPass, {}, {}, ({ rewardInfo, passRecord }) => {
      GetRewardView.Open(rewardInfo);
      if (this.playerInfo) this.playerInfo.passRecord = passRecord;
      dispatch(TOP_ARENA_FUND_VIEW_UPDATE);
    });
  }

  GetAllTaskReward(): void {
    const done = GameModules.TaskModel.getCompletedTaskInfos(TASKS);
    if (done.length) GameModules.TaskModel.sendTaskReward(done, TASKS);
  }
}
