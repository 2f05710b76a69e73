import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { Util } from '../../core/util/Util';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { platform } from '../../launcher/host/platform';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';
import { closeWindow } from '../../ui/entries/questions';
import { GetRewardView } from '../../ui/popups';
import { isOpen, openWindow } from '../../ui/windows';
import {
  HorseRaceCreateRoomType,
  type HorseRaceRoomMode,
  PlayerPreparedStatus,
  PlayerRoleType,
  ROUNDS,
  RoomStatus,
  StageType,
} from './consts';
import { HorseRaceMessageDef } from './events';
import type {
  BySeat,
  Card,
  HorseStatus,
  MatchInfo,
  RankInfo,
  RoomInfo,
  RoomPlayer,
  RoomStatusInfo,
  RoomStatusReply,
  SettleResult,
} from './messages';
import { type Competition, competitionOf, formatTime, sortCompetition, sortCompetitionBefore } from './rules';

const REFUSED = { play: 20075031, mode: 20075306 }; // 现在不能这样出牌 / 现在不能切换模式
const JOIN_REFUSALS = { 1: 20075035, 2: 20075032, 3: 20075036, 4: 20075311 }; // 房间不存在 / 这不是好友房间 / 你正在另一场比赛中 / 房间已满
const BARRED = 20075286; // 你暂时不能进入这个房间
const ALL_BARRED = 20075287; // 你暂时不能进入任何房间
const LEFT_OTHER_ROOM = 20075034; // 你已离开原来的房间
const KICKED = 20075023; // 你被请出了房间
const CLOSED = 20075307; // 房间已解散
const RESULT_MUSIC = 'horseRace_revealCard_mp3';
const RESTART_DELAY = 1500;

/** All windows that belong to a season. */
const WINDOWS = [
  'HorseRaceMainView',
  'HorseRaceSelectHorseView',
  'HorseRaceShowSelectView',
  'HorseRaceGameLayer',
  'HorseRaceRoundSettlementView',
  'HorseRaceFinalSettlementView',
  'HorseRaceFriendMatchView',
  'HorseRaceMatchGameView',
  'HorseRaceMatchingView',
  'HorseRacePopupEmojiPanel',
  'HorseRaceSelectModeView',
] as const;

const MATCH_WINDOWS = WINDOWS.slice(1);
/** How long the longest race takes, and by how much news may be late, in ms. */
const [LONGEST_RACE, PATIENCE] = [45_000, 12_000];
/** The race opens after so many ms at the latest. */
const CLOUDS = 3000;

const base = () => GameModules.Config.HorseRaceBaseConfig;
const now = (): number => GameServer.serverTimeMilli;
const keyOf = (name: string): string => `HorseRace_${name}_${UserInfo.UserID}_${UserInfo.ServerID}`;
const idle = (): RoomStatusInfo & { room: number } => ({
  room: 0,
  status: RoomStatus.PREPARE,
  time: 0,
  round: 0,
  selfInfo: null,
  horses: {},
  result: null,
  settleResult: null,
});

/** What the server says about the horse race. As the match goes on, the model opens and closes its windows. */
export class HorseRaceModel extends BaseSystem {
  matchInfo: MatchInfo | null = null;
  /** The room in which the player sits or watches. */
  roomInfo: RoomInfo | null = null;
  roomStatus = idle();
  playerRoleType = PlayerRoleType.PLAYER;
  /** Seat that a spectator follows. */
  watchingIndex = -1;
  /** Stakes doubled in the running match. */
  doubleCount = 0;
  playersRankInfo: RankInfo | null = null;
  /** Until when a room is barred, in ms. */
  private readonly barredRooms = new Map<number, number>();
  private allBarredUntil = 0;
  /** The whole state of the room is on its way. What is pushed meanwhile is older. */
  private isAsking = false;
  private isRestarting = false;
  /** The invitation with which the game was started has been followed. */
  private isInvitationDone = false;

  static formatTime = formatTime;

  constructor() {
    super();
    this.regNetMsg(PushId.horseRaceInfo, this.onHorseRaceInfo);
    this.regNetMsg(PushId.horseRaceStatus, this.onHorseRaceRoomStatusUpdate);
    this.regNetMsg(PushId.horseRaceEvent, (event) => dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_EVENT, event));
    this.regNetMsg(PushId.horseRaceEmoji, ({ index, emoji }) =>
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_EMOJI, index, emoji),
    );
    this.regNetMsg(PushId.horseRaceCheer, (cheer) => dispatch(HorseRaceMessageDef.HORSE_RACE_ON_BULLET_CHAT, cheer));
    this.hearRoom();
    this.hearWatched();
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.Recharge_Info_Update, this.onRecharge, this);
    bus.addListener(MessageDef.Shop_Buy_Item, this.UpdateMulti, this);
    bus.addListener(MessageDef.SCENE_UPDATE, this.onSceneUpdate, this);
  }

  // ---- what others ask

  get isSpector(): boolean {
    return this.playerRoleType === PlayerRoleType.SPECTOR;
  }

  /** From whose view the match is shown. */
  get perspectiveActorId(): string {
    const watched = this.isSpector ? this.getPlayerInfoByIndex(this.watchingIndex) : null;
    return watched?.dbid ?? GameModules.ActorModel.actorID;
  }

  get selfCanSelectHorse(): number[] {
    return this.roomStatus.selfInfo?.horses ?? [];
  }

  get isVIP(): boolean {
    return this.matchInfo?.pass === 1;
  }

  get canReceivedVIPReward(): boolean {
    const { pass, passRecord = 0 } = this.matchInfo ?? {};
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

  isRankingStage = (): boolean => this.matchInfo?.stage === StageType.STAGE_RACE_START;

  checkServerOpen(): boolean {
    const ranges = this.season?.serverId ?? [];
    return ranges.some(
      ([first, last]) => last !== undefined && UserInfo.ServerID >= first && UserInfo.ServerID <= last,
    );
  }

  get selectedMulti(): number {
    return Number(LocalStorageUtil.getItem(keyOf('SelectedMulti'))) || 1;
  }
  set selectedMulti(multi: number) {
    LocalStorageUtil.setItem(keyOf('SelectedMulti'), String(multi));
  }

  getHand = (): Card[] => this.roomStatus.selfInfo?.handCards ?? [];

  getHandCardsByUids(uids: readonly number[]): Card[] {
    return uids.flatMap((uid) => this.getHand().find((card) => card.uid === uid) ?? []);
  }

  updateHandCardsByPlayCard(uids: readonly number[]): void {
    const { selfInfo } = this.roomStatus;
    if (selfInfo) selfInfo.handCards = selfInfo.handCards.filter(({ uid }) => !uids.includes(uid));
  }

  updateHandCardsByDrawCard(cards: readonly Card[]): void {
    const hand = this.getHand();
    hand.push(...cards.filter(({ uid }) => !hand.some((card) => card.uid === uid)));
  }

  findRoomIndexById(id: string): number {
    const found = Object.entries(this.roomInfo?.playerMap ?? {}).find(([, player]) => player.dbid === id);
    return found ? Number(found[0]) : -1;
  }

  getPlayerInfoByIndex = (index: number): RoomPlayer | null => this.roomInfo?.playerMap?.[index] ?? null;

  getDefaultWatchingIndex(): number {
    const [first] = Object.keys(this.roomInfo?.playerMap ?? {});
    return first === undefined ? -1 : Number(first);
  }

  parseCompetitionList = (): Competition[] => competitionOf(this.roomStatus.result);
  sortCompetitionList = sortCompetition;
  sortCompetitionListPrev = sortCompetitionBefore;

  // ---- the season

  private onHorseRaceInfo(info: MatchInfo): void {
    this.matchInfo = info;
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_MATCH_INFO, info);
    if (info.roomInfo) this.comeBack(info.roomInfo);
    if (info.stage !== StageType.STAGE_OFF) return;
    const wasOpen = WINDOWS.some((name) => isOpen(name));
    for (const name of WINDOWS) closeWindow(name);
    if (wasOpen) GameModules.SoundManager?.playMapBgm();
  }

  /** The server still keeps a place in a room: a seat, or one on the bench. */
  private comeBack(room: RoomInfo): void {
    this.roomInfo = Object.assign(this.roomInfo ?? {}, room);
    if (!room.spectators?.some(({ dbid }) => dbid === GameModules.ActorModel.actorID)) return;
    this.playerRoleType = PlayerRoleType.SPECTOR;
    if (this.watchingIndex < 0) this.watchingIndex = this.getDefaultWatchingIndex();
  }

  private applySettlement({ grade, score, record }: SettleResult): void {
    const info = this.matchInfo;
    if (!info) return;
    const maxGrade = Math.max(info.maxGrade, grade);
    Object.assign(info, { grade, score, maxGrade, keepScore: info.keepScore + record.keep });
    info.records.push(record);
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_RANK_INFO_UPDATE);
  }

  private onRecharge(payId = 0): void {
    this.RefreshVIP(payId);
    this.UpdateMulti();
  }

  RefreshVIP(payId: number): void {
    if (!this.matchInfo || payId !== base()?.payId) return;
    this.matchInfo.pass = GameModules.RechargeModel?.getBuyCount(payId) ? 1 : 0;
    if (this.matchInfo.pass) dispatch(HorseRaceMessageDef.HORSE_RACE_ON_VIP_ACTIVE);
  }

  /** What the player has bought may allow him a higher stake. */
  UpdateMulti(): void {
    if (!this.matchInfo) return;
    const bought = Object.entries(base()?.multiPrivilege ?? {}).filter(([id]) =>
      GameModules.RechargeModel?.getBuyCount(Number(id)),
    );
    this.matchInfo.multi = Math.max(this.matchInfo.multi, ...bought.map(([, multi]) => multi));
  }

  sendGetVIPDailyReward(): void {
    this.askOnce(RequestId.horseRaceVipReward, {}, {}, ({ passRecord, rewardInfo }) => {
      if (this.matchInfo) this.matchInfo.passRecord = passRecord;
      GetRewardView.Open(rewardInfo);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_RECEIVE_VIP_REWARD);
    });
  }

  sendGetGradeReward(): void {
    this.askOnce(RequestId.horseRaceGradeReward, {}, null, ({ rewardGrade, rewardInfo }) => {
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

  // ---- into a room and out of it

  sendHorseRaceCreateRoom(
    type: HorseRaceCreateRoomType,
    multi: number,
    mode: HorseRaceRoomMode,
    done?: () => void,
    failed?: () => void,
  ): void {
    const entered = ({ roomInfo, status }: { roomInfo: RoomInfo; status: RoomStatus }): void => {
      this.roomInfo = roomInfo;
      this.roomStatus.status = status;
      this.resetSpectateState();
      this.expectNews();
      done?.();
    };
    this.ask(RequestId.horseRaceCreate, { type, multi, mode }, {}, entered, failed);
  }

  sendHorseRaceEnterRoom(room: number, done?: () => void): void {
    if (!this.checkCanJoinRoom(room)) return;
    this.askOnce(RequestId.horseRaceEnter, { room }, JOIN_REFUSALS, ({ roomInfo, status }) => {
      if (this.roomInfo && this.roomInfo.room !== roomInfo.room) tip(LEFT_OTHER_ROOM);
      this.roomInfo = roomInfo;
      this.roomStatus.status = status;
      const ownId = GameModules.ActorModel.actorID;
      if (roomInfo.spectators?.some(({ dbid }) => dbid === ownId)) this.playerRoleType = PlayerRoleType.SPECTOR;
      else this.resetSpectateState();
      if (status === RoomStatus.PREPARE) {
        done?.();
        return;
      }
      this.watchingIndex = this.getDefaultWatchingIndex();
      this.sendHorseRaceRoomStatus();
    });
  }

  sendHorseRaceLeaveRoom(done?: () => void): void {
    const left = (): void => {
      done?.();
      this.leaveRoom();
    };
    // A room that cannot be left is forgotten all the same: the server names it again when it still counts.
    this.ask(RequestId.horseRaceLeave, {}, null, left, left);
  }

  resetSpectateState(): void {
    this.playerRoleType = PlayerRoleType.PLAYER;
    this.watchingIndex = -1;
  }

  private leaveRoom(): void {
    this.roomInfo = null;
    this.resetSpectateState();
  }

  /** Whoever was sent away cannot come back for a while; whoever is sent away often cannot join any room. */
  addKickedRoom(room: number): void {
    const { cooldownTime = 0, cooldownRoom = Number.POSITIVE_INFINITY, cooldownLocked = 0 } = base() ?? {};
    for (const [other, until] of this.barredRooms) if (until <= now()) this.barredRooms.delete(other);
    this.barredRooms.set(room, now() + 1000 * cooldownTime);
    if (this.barredRooms.size < cooldownRoom) return;
    this.barredRooms.clear();
    this.allBarredUntil = now() + 1000 * cooldownLocked;
  }

  checkCanJoinRoom(room: number): boolean {
    const areAllBarred = this.allBarredUntil > now();
    if (!areAllBarred && (this.barredRooms.get(room) ?? 0) <= now()) return true;
    tip(areAllBarred ? ALL_BARRED : BARRED);
    return false;
  }

  // ---- in a room

  sendHorseRacePrepare(prepare: PlayerPreparedStatus): void {
    this.ask(RequestId.horseRacePrepare, { prepare });
  }

  sendHorseRaceKick(target: number | string): void {
    const isSeat = typeof target === 'number';
    this.ask(RequestId.horseRaceKick, isSeat ? { index: target, playerId: null } : { index: -1, playerId: target });
  }

  sendHorseRaceSwitchMode(mode: HorseRaceRoomMode): void {
    this.askOnce(RequestId.horseRaceMode, { mode }, { 1: REFUSED.mode }, () => this.setMode(mode));
  }

  private setMode(mode: HorseRaceRoomMode): void {
    if (this.roomInfo) this.roomInfo.mode = mode;
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_SWITCH_MODE);
  }

  /** Takes a seat; with -1 the player gets up and watches. */
  sendHorseRaceSwitchSeat(seat: number, done?: () => void): void {
    this.askOnce(RequestId.horseRaceSeat, { seat }, { 1: say('这个位置已经有人了') }, () => {
      if (this.roomInfo) this.moveTo(seat);
      done?.();
    });
  }

  private moveTo(seat: number): void {
    const dbid = GameModules.ActorModel.actorID;
    const before = this.getPlayerInfoByIndex(this.findRoomIndexById(dbid));
    const watcher = this.roomInfo?.spectators?.find((player) => player.dbid === dbid);
    const { name, avatar, avatarFrame, avatarUrl } = GameModules.FashionModel.GetSelfBaseInfo() as RoomPlayer;
    const player: RoomPlayer =
      before ??
      watcher ??
      ({ dbid, name, avatar, avatarFrame, avatarUrl, grade: 0, score: 0, token: '' } as RoomPlayer);
    this.movePlayer(seat, { ...player, isRobot: 0, isHost: 0, status: PlayerPreparedStatus.NOT_PREPARED });
    this.resetSpectateState();
    if (seat >= 0) return;
    this.playerRoleType = PlayerRoleType.SPECTOR;
    this.watchingIndex = this.getDefaultWatchingIndex();
  }

  private movePlayer(seat: number, player: RoomPlayer): void {
    const room = this.roomInfo!;
    room.playerMap ??= {};
    const before = this.findRoomIndexById(player.dbid);
    if (before >= 0) delete room.playerMap[before];
    room.spectators = (room.spectators ?? []).filter(({ dbid }) => dbid !== player.dbid);
    if (seat >= 0) room.playerMap[seat] = player;
    else room.spectators.push(player);
  }

  sendEmoji(emoji: number): void {
    if (this.roomInfo) this.Rpc(RequestId.horseRaceEmoji, { emoji });
  }

  sendHorseRaceBulletChat(index: number, id: number): void {
    if (this.roomInfo) this.Rpc(RequestId.horseRaceCheer, { index, id });
  }

  sendHorseRaceGetIMID(done: (imid: string) => void, failed?: () => void): void {
    this.askOnce(RequestId.horseRaceGroupChat, {}, {}, ({ imid }) => done(imid), failed);
  }

  /** A room push, for the room that the player is in. */
  private hearRoom(): void {
    const mine = (room: number): RoomInfo | null => (this.roomInfo?.room === room ? this.roomInfo : null);
    const isMe = (id: string): boolean => id === GameModules.ActorModel.actorID;

    this.regNetMsg(PushId.horseRaceEntered, ({ room, index, roomPlayer }) => {
      const info = mine(room);
      if (!info) return;
      info.playerMap = { ...info.playerMap, [index]: roomPlayer };
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_OTHER_ENTER);
    });
    this.regNetMsg(PushId.horseRaceLeft, ({ room, index, isKick }) => {
      const player = mine(room)?.playerMap?.[index];
      if (!player) return;
      if (isMe(player.dbid)) {
        this.sentAway(room, isKick);
        return;
      }
      delete this.roomInfo!.playerMap![index];
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_LEAVE, index);
    });
    this.regNetMsg(PushId.horseRaceReady, ({ room, index, status, isHost }) => {
      const player = mine(room)?.playerMap?.[index];
      if (!player) return;
      Object.assign(player, { status, isHost });
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_PLAYER_STATUS_UPDATE, index);
    });
    this.regNetMsg(PushId.horseRaceMode, ({ mode }) => {
      if (this.roomInfo) this.setMode(mode);
    });
    this.regNetMsg(PushId.horseRaceClosed, ({ room }) => {
      if (!mine(room)) return;
      this.leaveRoom();
      closeWindow('HorseRaceFriendMatchView');
      GameModules.SoundManager?.playMapBgm();
      tip(CLOSED);
    });
    this.regNetMsg(PushId.horseRaceWatcher, ({ room, info }) => {
      if (!mine(room)) return;
      this.movePlayer(-1, info);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_SPECTATOR_ADD);
    });
    this.regNetMsg(PushId.horseRaceMoved, ({ room, index, roomPlayer }) => {
      if (!mine(room)) return;
      this.movePlayer(index, roomPlayer);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_SWITCH_SEAT);
    });
    this.regNetMsg(PushId.horseRaceWatcherLeft, ({ room, playerId, isKick }) => {
      const info = mine(room);
      if (!info) return;
      if (isMe(playerId)) {
        this.sentAway(room, isKick);
        closeWindow('HorseRaceSettlementRankView');
        return;
      }
      info.spectators = info.spectators?.filter(({ dbid }) => dbid !== playerId);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_SPECTATOR_LEAVE);
    });
  }

  private sentAway(room: number, isKick: 0 | 1): void {
    if (isKick) {
      tip(KICKED);
      this.addKickedRoom(room);
    }
    // The window opens the room again when it closes while there is one.
    this.leaveRoom();
    closeWindow('HorseRaceFriendMatchView');
    closeWindow('HorseRaceMatchGameView');
  }

  // ---- the match

  private onHorseRaceRoomStatusUpdate(status: Partial<RoomStatusInfo> & { status: RoomStatus }): void {
    if (this.isAsking) return;
    Object.assign(this.roomStatus, status);
    if (this.roomInfo) this.roomInfo.status = status.status;
    this.expectNews();
    this.show[status.status]?.();
  }

  /** A match whose news stay away for too long is asked for. If the server does not know it any more, its windows close. */
  private expectNews(): void {
    const { status, time } = this.roomStatus;
    TimerManager.ins().remove(this.askForNews, this);
    const isWaiting = status === RoomStatus.PREPARE && this.roomInfo?.type === HorseRaceCreateRoomType.NORMAL;
    if (isWaiting || !this.roomInfo || status === RoomStatus.SETTLE) return;
    const lasts = time - now() + (status === RoomStatus.RACING ? LONGEST_RACE : 0);
    TimerManager.ins().doTimer(Math.max(0, lasts) + PATIENCE, 1, this.askForNews, this);
  }

  private askForNews(): void {
    if (this.roomInfo) this.sendHorseRaceRoomStatus();
  }

  private closeMatch(): void {
    const wasOpen = MATCH_WINDOWS.some((name) => isOpen(name));
    for (const name of MATCH_WINDOWS) closeWindow(name);
    if (!wasOpen) return;
    GameModules.SoundManager?.playMapBgm();
    tip(CLOSED);
  }

  private setPrepared(status: PlayerPreparedStatus): void {
    for (const player of Object.values(this.roomInfo?.playerMap ?? {})) player.status = status;
  }

  private openSettlement(result: SettleResult | null = null): void {
    if (!isOpen('HorseRaceSettlementRankView'))
      openWindow('HorseRaceSettlementRankView', Util.deepCopy(this.roomInfo), result);
  }

  closeSettlementRankView = (): void => closeWindow('HorseRaceSettlementRankView');

  private openResult(): void {
    const isLast = this.roomStatus.round >= ROUNDS;
    const room = Util.deepCopy(this.roomInfo);
    if (isLast) openWindow('HorseRaceFinalSettlementView', room);
    else openWindow('HorseRaceRoundSettlementView', room);
    GameModules.SoundManager?.PlayBg(RESULT_MUSIC);
  }

  /** The windows of each state of the match. */
  private readonly show: Record<RoomStatus, () => void> = {
    [RoomStatus.PREPARE]: () => {
      this.setPrepared(PlayerPreparedStatus.NOT_PREPARED);
      this.openSettlement();
      closeWindow('HorseRaceFinalSettlementView');
    },
    [RoomStatus.SELECT]: () => {
      this.closeSettlementRankView();
      if (!this.roomInfo?.playerMap) return;
      if (this.roomStatus.round === 1) this.watchFirst();
      this.setPrepared(PlayerPreparedStatus.PREPARED);
      openWindow('HorseRaceSelectHorseView');
      closeWindow('HorseRaceFriendMatchView');
      closeWindow('HorseRaceRoundSettlementView');
      closeWindow('HorseRaceMatchGameView');
      closeWindow('HorseRacePopupEmojiPanel');
    },
    [RoomStatus.SHOWSELECT]: () => {
      this.closeSettlementRankView();
      if (!this.roomInfo?.playerMap) return;
      this.setPrepared(PlayerPreparedStatus.SELECTED);
      openWindow('HorseRaceShowSelectView');
      closeWindow('HorseRaceSelectHorseView');
    },
    [RoomStatus.RACING]: () => {
      this.closeSettlementRankView();
      if (!isOpen('HorseRaceShowSelectView')) return;
      const { ViewManager } = GameModules;
      let isOpened = false;
      const open = (): void => {
        if (isOpened || this.roomStatus.status !== RoomStatus.RACING) return;
        isOpened = true;
        if (isOpen('HorseRaceGameLayer')) dispatch(HorseRaceMessageDef.HORSE_RACE_ON_START_NEW_ROUND);
        else openWindow('HorseRaceGameLayer');
        closeWindow('HorseRaceShowSelectView');
      };
      ViewManager.showCloud(() => {
        open();
        ViewManager.hideCloud();
      });
      // Clouds that are there already would keep the race away.
      TimerManager.ins().doTimer(CLOUDS, 1, open, open);
    },
    [RoomStatus.SHOWRESULT]: () => this.openResult(),
    [RoomStatus.SETTLE]: () => {
      const { settleResult } = this.roomStatus;
      if (settleResult) this.applySettlement(settleResult);
      this.openSettlement(settleResult);
      closeWindow('HorseRaceFinalSettlementView');
    },
  };

  /** Asks for the whole state of the match, and opens its window: after joining a running one, or after a new login. */
  sendHorseRaceRoomStatus(): void {
    if (this.isAsking) return;
    this.isAsking = true;
    const drop = (): void => {
      this.isAsking = false;
      this.leaveRoom();
      this.closeMatch();
    };
    const take = (reply: RoomStatusReply | { result: number }): void => {
      if (!('status' in reply)) {
        drop();
        return;
      }
      this.isAsking = false;
      if (!this.roomInfo) return;
      const { status, time, round, selfInfo, horses, result, playerStatus } = reply;
      const { room } = this.roomInfo;
      this.roomInfo.status = status;
      this.roomStatus = { room, status, time, round, selfInfo, horses, result, settleResult: null };
      this.expectNews();
      this.resume[status]?.(playerStatus);
    };
    this.ask(RequestId.horseRaceStatus, {}, null, take, drop);
  }

  private readonly resume: Record<RoomStatus, (horses?: BySeat<HorseStatus>) => void> = {
    [RoomStatus.PREPARE]: () => {
      if (this.roomInfo?.type === HorseRaceCreateRoomType.NORMAL) openWindow('HorseRaceFriendMatchView');
      else openWindow('HorseRaceMatchGameView');
    },
    [RoomStatus.SELECT]: () => openWindow('HorseRaceSelectHorseView'),
    [RoomStatus.SHOWSELECT]: () => openWindow('HorseRaceShowSelectView'),
    [RoomStatus.RACING]: (horses) => openWindow('HorseRaceGameLayer', horses),
    [RoomStatus.SHOWRESULT]: () => {
      this.openResult();
      if (this.roomStatus.round >= ROUNDS) closeWindow('HorseRaceGameLayer');
    },
    [RoomStatus.SETTLE]: () => this.sendHorseRaceLeaveRoom(),
  };

  sendHorseRaceSelect(type: number, done?: () => void): void {
    this.askOnce(RequestId.horseRaceSelect, { type }, {}, (reply) => {
      const seat = this.findRoomIndexById(GameModules.ActorModel.actorID);
      this.roomStatus.horses = { ...this.roomStatus.horses, [seat]: reply.type };
      done?.();
    });
  }

  /** One play at a time: the next one waits for the answer. */
  sendHorseRacePlayCard(uids: number[], done?: (uids: number[]) => void): void {
    this.askOnce(RequestId.horseRacePlay, { uids }, { 1: REFUSED.play }, () => done?.(uids));
  }

  sendHorseRaceDouble(count: number, done?: () => void): void {
    this.askOnce(RequestId.horseRaceDouble, { count }, {}, (reply) => {
      this.doubleCount = reply.count;
      done?.();
    });
  }

  sendHorseRaceProtect(count: number, done?: (count: number, addScore: number) => void): void {
    this.askOnce(RequestId.horseRaceProtect, { count }, {}, (reply) => done?.(reply.count, reply.addScore));
  }

  // ---- watching

  sendSpectateSwitch(index: number, done?: () => void): void {
    if (!this.isSpector || index === this.watchingIndex) return;
    this.askOnce(RequestId.horseRaceWatch, { index }, {}, () => {
      this.watch(index);
      done?.();
    });
  }

  private watch(index: number): void {
    const before = this.watchingIndex;
    if (index === before) return;
    this.watchingIndex = index;
    if (index >= 0) dispatch(HorseRaceMessageDef.HORSE_RACE_ON_SPECTATE_SWITCH, index, before);
  }

  private watchFirst(): void {
    if (this.isSpector) this.watch(this.getDefaultWatchingIndex());
  }

  private hearWatched(): void {
    const setHorse = (index: number, horseType: number): void => {
      if (horseType > 0) this.roomStatus.horses = { ...this.roomStatus.horses, [index]: horseType };
    };
    this.regNetMsg(PushId.horseRaceWatched, ({ index, handCards, horses, horseType }) => {
      this.roomStatus.selfInfo = { handCards, horses };
      setHorse(index, horseType);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_WATCH_PLAYER_INFO);
    });
    this.regNetMsg(PushId.horseRaceChosen, ({ index, horseType }) => {
      setHorse(index, horseType);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_WATCH_PLAYER_SELECT, horseType);
    });
  }

  // ---- lost connections and invitations

  override OnSocketClose(): void {
    if (this.roomStatus.status === RoomStatus.PREPARE) this.roomInfo = null;
  }

  checkReconnect(): void {
    if (this.roomInfo) this.sendHorseRaceRoomStatus();
    else if (this.checkIM()) this.dealIM();
  }

  checkIM(): boolean {
    return !!this.matchInfo?.stage && !this.isInvitationDone && !!GameModules.IMModel?.checkIsIM();
  }

  checkIMRestart(): boolean {
    const { isIMCreate, serverId } = GameModules.IMModel.getIMParam();
    return !isIMCreate && serverId !== UserInfo.ServerID;
  }

  /** Follows the invitation with which the host has started the game. Each is followed once. */
  dealIM(): void {
    this.isInvitationDone = true;
    const { isIMCreate, isIMJoin, roomId } = GameModules.IMModel.getIMParam();
    if (isIMCreate && !this.roomInfo) this.createForChat();
    if (!isIMJoin || this.roomInfo?.room === roomId) return;
    const join = (): void => this.sendHorseRaceEnterRoom(roomId, () => void openWindow('HorseRaceFriendMatchView'));
    if (!this.roomInfo) {
      join();
      return;
    }
    this.leaveForAnother(join);
  }

  /** Opens a friend room that shares itself into the host's group chat. */
  createForChat(): void {
    const { NORMAL } = HorseRaceCreateRoomType;
    this.sendHorseRaceCreateRoom(NORMAL, 0, 0, () => void openWindow('HorseRaceFriendMatchView', true));
  }

  leaveForAnother(enter: () => void): void {
    this.ask(RequestId.horseRaceLeave, {}, null, () => {
      this.leaveRoom();
      if (isOpen('HorseRaceFriendMatchView')) {
        closeWindow('HorseRaceFriendMatchView');
        GameModules.SoundManager?.playMapBgm();
      }
      enter();
    });
  }

  private onSceneUpdate(): void {
    if (!this.checkIM()) return;
    if (!this.checkIMRestart()) {
      this.dealIM();
      return;
    }
    if (this.isRestarting) return;
    this.isRestarting = true;
    TimerManager.ins().doTimer(RESTART_DELAY, 1, () => platform.logout(), this);
  }
}
