/*
 * Holds the tournament data of the running season and turns server pushes into requests, events
 * and windows. A season push replaces the shared `info` and `playerInfo`; the model then asks for
 * what the new stage needs, such as the ladder, a room or the champions. Replies with a room go
 * through `takeRoom`, which stores the room, derives its tree and size, and only then informs the
 * views and asks for the guesses. Cached data of an old season is dropped before the new info is
 * stored. Two entries in local storage remember which results the player has already been shown.
 */
import type { FightRecord } from '../../battle/record/types';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { dayOf, startOfDay } from '../../core/dates/days';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { tip } from '../../core/text/words';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import type { PlayerDetail } from '../../role/others/detail';
import { whenFree } from '../../ui/interruptions';
import { isPlayer } from '../../ui/people/look';
import { GetRewardView } from '../../ui/popups';
import { isOpen, openWindow } from '../../ui/windows';
import type { LadderModel } from '../base/ladder';
import { type HeadMaps, headsOf } from './bracket';
import { TopArenaGuesses } from './guess/TopArenaGuesses';
import {
  type Champions,
  type Entrant,
  type GuessLog,
  type MatchInfo,
  type Ranking,
  type RoomInfo,
  type SeasonRanking,
  Stage,
} from './messages';
import type { GuessState } from './odds';
import { LARGEST, newsOf, type Seen } from './rounds';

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
    /**
     * The reply is passed only after the player has locked his attributes. When his room has just
     * been loaded, the event comes without it.
     */
    TOP_ARENA_LOCK_STATUS_UPDATE: [reply?: { lockTime: number }];
    TOP_ARENA_WORSHIP: [worship: number];
  }
}

/** The selected room with its tournament tree. */
interface Match extends MatchInfo {
  /**
   * Derived on the client by `parseRaceRoomData`, so it is missing until that has run.
   */
  roomInfo: RoomInfo & { headMaps?: HeadMaps };
  /**
   * Number of rooms in the whole round, not of rooms loaded. It comes from the room table.
   */
  roomCount?: number;
}

/** Title of the winner in the battle ranking. */
const CHAMPION = 2;
const NO_RECORD = 30031336; // 这场战斗已经无从查起
const LOCKED = 30098067; // 属性已锁定
/**
 * Server time in milliseconds, so that the clock of the device does not shift fights or days.
 */
const now = (): number => GameModules.GameServer.serverTimeMilli;
const ownId = (): string | undefined => GameModules.ActorModel?.actorID;

/** Reads a stored value. Invalid data counts as missing. */
function stored<Value>(key: string): Value | undefined {
  try {
    // A missing or empty entry is parsed as `null` and then turned into undefined, so callers meet
    // only one kind of missing value.
    return JSON.parse(LocalStorageUtil.getItem(key) || 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

/** Cross-server tournament: audition, rounds in rooms of eight players, and the champions' day. */
export class TopArenaModel extends TopArenaGuesses implements LadderModel {
  /**
   * Null makes the next season push after the audition load the player's own room.
   */
  private matchInfo: Match | null = null;
  /** The round and id of the last requested room. */
  private wantedRoom: [round: number, roomId: number] = [0, -1];
  /**
   * Null until the champions have arrived. A push in the show stage requests them only in that
   * case.
   */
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
    // The handler picks out the purchase of the pass by its pay id and ignores other purchases.
    MessageCenter.ins().addListener(MessageDef.Recharge_Info_Update, this.onRechargeUpdate, this);
  }

  // ---- the season

  onInfoUpdate({ info, playerInfo }: PushOf<typeof PushId.topArena>): void {
    // Must be read before `info` is replaced, because the test below needs the stage that was
    // left.
    const before = this.getCurStage();
    // Compares with the old info, so it has to come before the assignment. On the first push there
    // is nothing to forget.
    if (this.info && this.info.season !== info.season) this.forgetSeason();
    // Both objects are replaced as a whole. Local changes to `playerInfo`, such as `lockTime` or
    // `pass`, last only until the next push brings the server's values.
    Object.assign(this, { info, playerInfo });
    const { stage } = info;
    // Of the pushes that arrive after a fighting stage, only those that lead to Waiting are left
    // out. A push that stays in Fighting passes too.
    if (before === Stage.Fighting && stage !== Stage.Waiting && isOpen('TopArenaMainView'))
      registry.get('TopArenaGuessLogPanel')?.checkCanPopup();
    // Sent after the assignment, so that listeners calling `getCurStage` find the new stage.
    dispatch(MessageDef.TOP_ARENA_STAGE_UPDATE, stage);
    // Ranks may have changed while the connection was lost.
    if (stage === Stage.Audition && isOpen('TopArenaMainView')) this.sendUpdateChallengeInfo();
    if (!this.showInfo && stage === Stage.Show) this.sendShowInfo(undefined, false);
    // Without a room, the player's own is loaded. Otherwise the room last requested is loaded
    // again, so a push does not take the player away from a room he is looking at.
    if (!this.matchInfo && stage > Stage.Audition) this.sendMatchInfo(false);
    else if (this.matchInfo && (stage === Stage.Waiting || stage === Stage.Fighting))
      this.sendRoomData(...this.wantedRoom, false);
    this.checkPopupAdvanceView();
  }

  /**
   * Emptying `matchInfo` and `showInfo` lets the same push request the data of the new season.
   * `wantedRoom` can stay, since `sendMatchInfo` resets it.
   */
  private forgetSeason(): void {
    this.selfRoomIdMap.clear();
    this.matchInfo = null;
    this.showInfo = null;
    this.challengeInfo = undefined;
    this.logInfo = undefined;
  }

  getCurRoomMatchMode(): number {
    // Size of the round on display, at eight players a room: 8 rooms give 64. It is -1 without a
    // room and 0 if the room count is missing.
    return this.matchInfo ? 8 * (this.matchInfo.roomCount ?? 0) : -1;
  }

  // ---- the rooms of the race

  getRoomInfo = (): Match['roomInfo'] | null => this.matchInfo?.roomInfo ?? null;
  getRoomRound = (): number => this.matchInfo?.round ?? 0;
  getCurStep = (): number => this.matchInfo?.roomInfo.step ?? 0;
  /**
   * Also -1 if the player's room of that size has not been loaded yet, because the map is filled
   * only from rooms that have arrived.
   */
  getSelfRoomId = (size: number): number => this.selfRoomIdMap.get(size) ?? -1;

  /** Undefined after the last fight of the day. */
  getNextBattleTime(step: number): number | undefined {
    // The table holds seconds from the start of the day for each step: 36000 means ten hours after
    // it.
    const second = this.base.roundFightTime?.[step];
    return second === undefined ? undefined : startOfDay(now()) + 1000 * second;
  }

  checkIsBattle(): boolean {
    const { info, matchInfo } = this;
    if (!info || !matchInfo) return false;
    const { step } = matchInfo.roomInfo;
    // In the fighting stage, a room whose step is behind that of the season counts as in battle
    // whatever the time is.
    if (info.stage === Stage.Fighting && step < info.step) return true;
    const at = this.getNextBattleTime(step);
    // Otherwise the room is in battle during the last `battleLastTime` seconds before the next
    // fight time. With 300 and a fight time of 36000 seconds, that is from 35700 up to, but not
    // including, 36000.
    return at !== undefined && at - 1000 * (this.base.battleLastTime ?? 0) <= now() && now() < at;
  }

  /** Requests the player's room in this round, or another one if he has none. */
  sendMatchInfo(isAsked = true): void {
    // Cancel a previously selected room.
    this.wantedRoom = [0, -1];
    this.load(RequestId.topArenaMatch, {}, isAsked, (match) => {
      this.takeRoom(match.round, match.roomInfo);
      MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_LOCK_STATUS_UPDATE);
    });
  }

  sendRoomData(round: number, roomId: number, isAsked = true): void {
    // Stored before the request, so that `takeRoom` and the next season push know the choice.
    this.wantedRoom = [round, roomId];
    this.load(RequestId.topArenaRoom, { round, roomId }, isAsked, ({ roomInfo }) => this.takeRoom(round, roomInfo));
  }

  private takeRoom(round: number, roomInfo: RoomInfo): void {
    // Another room was selected meanwhile.
    const [wantedRound, wantedRoom] = this.wantedRoom;
    // If no room of this round is wanted, the one that has arrived becomes the wanted room. With
    // [2, 5] wanted and room 3 of round 2 arriving, [2, 5] stays and is what later pushes reload.
    if (wantedRound !== round || wantedRoom < 0) this.wantedRoom = [round, roomInfo.roomId];
    // Robots are completed before the tree is built from the players. The copy keeps the derived
    // `headMaps` out of the server's reply.
    this.matchInfo = { round, roomInfo: { ...roomInfo, playerMap: this.withRobots(roomInfo.playerMap) } };
    // The order matters: this sets `roomCount`, from which `parseSelfRoomId` computes its key. The
    // other way round, the room would be stored under size 0.
    this.parseRaceRoomData();
    this.parseSelfRoomId();
    MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_ROOM_DATA_UPDATE);
    this.sendRoomGuessInfo(round, roomInfo.roomId);
  }

  parseRaceRoomData(): void {
    const { matchInfo } = this;
    if (!matchInfo) return;
    matchInfo.roomInfo.headMaps = headsOf(matchInfo.roomInfo, matchInfo.round);
    // The room table is keyed by size, so the round is first converted with the season's match
    // mode.
    matchInfo.roomCount = this.getRoomCount(this.getMatchModeTypeByRound(matchInfo.round));
  }

  parseSelfRoomId(): void {
    const { matchInfo } = this;
    const isOwn = Object.values(matchInfo?.roomInfo.playerMap ?? {}).some(({ dbid }) => dbid === ownId());
    // It does not matter how the room was reached: one that the player has browsed to counts as
    // well if he is in it. Entries of other sizes stay until the season changes.
    if (matchInfo && isOwn) this.selfRoomIdMap.set(this.getCurRoomMatchMode(), matchInfo.roomInfo.roomId);
  }

  /**
   * The map of own rooms and `wantedRoom` are kept. The next push after the audition then loads
   * the player's own room.
   */
  removeMatchInfo(): void {
    this.matchInfo = null;
  }

  /**
   * 0 means that the attributes are not locked.
   */
  getLockAttrTime = (): number => this.playerInfo?.lockTime ?? 0;

  /** Fixes the player's current strength for all following fights. */
  sendLockStatus(done?: (reply: { lockTime: number }) => void): void {
    this.askOnce(RequestId.topArenaLock, {}, {}, (reply) => {
      // Stored first, so that `done` and the listeners already read the new lock time.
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
    // Robots have no details to request, and without a valid size it is undecided which details
    // apply.
    if (size === -1 || !isPlayer(playerId)) return;
    const isLocked = playerId === ownId() && this.getLockAttrTime() > 0;
    // The largest round shows live details at any stage, the round of 64 only up to the
    // preparation. Rounds of other sizes use the details fixed for the arena.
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
      // Has to be tested first, since `fightResult` is read only from a reply whose result is 0.
      if (reply.result) {
        tip(NO_RECORD);
        return;
      }
      const { fightResult } = reply;
      // Must run before the two sides are read, because it adds the `showInfo` that robots lack in
      // the record.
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

  // ---- results of a round

  SaveDataLocalKey(): string {
    // User and server are part of the key, so that several accounts on one device do not share an
    // entry.
    return `TOP_ARENA_DATA_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  /** Remembers the round that the player has seen. If he has advanced or lost since then, a window tells him. */
  checkPopupAdvanceView(): void {
    const { round, stage } = this.info ?? { round: 0, stage: 0 };
    // Read before the entry is overwritten below, since the news is the difference between the two
    // states.
    const before = stored<Seen>(this.SaveDataLocalKey());
    const seen: Seen = { round, stage, selfRound: this.getSelfRound() };
    const isAdvance = newsOf(before, seen);
    if (isAdvance !== undefined) {
      // `rank` is the size of the round that the player is in now, not his place.
      this.popupAdvanceData = { rank: this.getMatchModeTypeByRound(seen.selfRound), isAdvance };
      // If the window is closed by then, it shows the result when it opens again.
      whenFree(() => isOpen('TopArenaMainView') && registry.get('TopArenaAdvanceView')?.checkCanPopup());
    }
    // Written on every push, with or without news, so that the next push compares with this state.
    LocalStorageUtil.setItem(this.SaveDataLocalKey(), JSON.stringify(seen));
  }

  // ---- rankings and champions

  sendTopArenaRank(type: Ranking, done?: (ranking: SeasonRanking) => void): void {
    this.ask(RequestId.topArenaRank, { type }, {}, (reply) => {
      // The completed list goes to the listeners and to `done`. The model itself does not keep it.
      const ranking = { ...reply, rankList: reply.rankList.map((one) => this.completed(one)) };
      MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_ROOM_RANK_DATA_UPDATE, ranking);
      done?.(ranking);
    });
  }

  getShowInfo(): Champions | null {
    return this.showInfo;
  }

  sendShowInfo(done?: () => void, isAsked = true): void {
    this.load(RequestId.topArenaChampions, {}, isAsked, (reply) => {
      // `done` runs only after this. It is not called if the server answers with an error result,
      // because `load` drops such replies.
      this.showInfo = { ...reply, showMap: this.withRobots(reply.showMap) };
      MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_ROOM_SHOW_INFO_UPDATE);
      done?.();
    });
  }

  /**
   * True while the player has not worshipped yet. Before the champions are loaded it is false.
   */
  checkIsWorship = (): boolean => this.showInfo?.worship === 0;

  sendWorship(done?: () => void): void {
    this.askOnce(RequestId.topArenaWorship, {}, {}, ({ worship = 1 }) => {
      // Makes `checkIsWorship` false before the event goes out, without loading the champions
      // again.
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
    // Returns without writing the entry, so a later call can still show the champion once he has
    // been loaded.
    if (!this.checkIsShowStage() || !champion) return;
    const { time = 0, season = 0 } =
      stored<{ time?: number; season?: number }>(this.SaveSettlementTimeLocalKey()) ?? {};
    // Both have to match. A new season shows its champion even if another was shown earlier the
    // same day.
    if (dayOf(time) === dayOf(now()) && season === this.getCurSeason()) return;
    openWindow('TopArenaSettlementView', champion);
    const shown = { time: now(), season: this.getCurSeason() };
    LocalStorageUtil.setItem(this.SaveSettlementTimeLocalKey(), JSON.stringify(shown));
  }
}
