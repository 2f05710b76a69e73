import { dispatch } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { type ClassName, registry } from '../../../core/modules/registry';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, RequestId } from '../../../net/protocol/messages';
import { closeWindow } from '../../../ui/entries/questions';
import { isOpen, openWindow } from '../../../ui/windows';
import {
  HorseRaceCreateRoomType,
  HorseRaceRoomMode,
  PlayerPreparedStatus,
  PlayerRoleType,
  ROUNDS,
  RoomStatus,
  StageType,
} from '../consts';
import { HorseRaceMessageDef } from '../events';
import type {
  BySeat,
  Card,
  HorseStatus,
  MatchInfo,
  RoomInfo,
  RoomPlayer,
  RoomStatusInfo,
  RoomStatusReply,
  SettleResult,
} from '../messages';
import { DISTANCE_PER_SECOND } from '../race';
import { type Competition, competitionOf, sortCompetition, sortCompetitionBefore } from '../rules';
import { HorseRaceSeason } from '../season/HorseRaceSeason';

const NOT_NOW = 20075031; // 现在不能这样出牌
const CLOSED = 20075307; // 房间已解散

const MATCH_WINDOWS = [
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

/** Maximum delay of server messages in ms. */
const PATIENCE = 12_000;
/** The longest race takes this many times as long as one at normal speed. */
const SLOWEST = 1.5;
/** Maximum time in ms that the race waits for the cloud animation. */
const CLOUDS = 3000;
const now = (): number => GameServer.serverTimeMilli;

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

const blankRoom = (): RoomInfo => ({
  room: 0,
  type: HorseRaceCreateRoomType.NORMAL,
  mode: HorseRaceRoomMode.NORMAL,
  status: RoomStatus.PREPARE,
});

/** Duration of the longest race in ms. */
const longestRace = (): number =>
  (1000 * SLOWEST * (GameModules.Config.HorseRaceBaseConfig?.totalDistance ?? 0)) / DISTANCE_PER_SECOND;

/** The match in a room, for players and spectators. Opens and closes the windows of each stage. */
export abstract class HorseRaceMatch extends HorseRaceSeason {
  /** The room in which the player sits or watches. */
  roomInfo: RoomInfo | null = null;
  roomStatus = idle();
  playerRoleType = PlayerRoleType.PLAYER;
  /** Seat that a spectator follows. */
  watchingIndex = -1;
  /** Number of doubling cards played in this match. */
  doubleCount = 0;
  /** Engine time in ms at which the result of a match closed by itself. */
  resultClosedAt = Number.NEGATIVE_INFINITY;
  /** True while the complete state of the room is requested. Messages received meanwhile are older and ignored. */
  private isAsking = false;

  get isSpector(): boolean {
    return this.playerRoleType === PlayerRoleType.SPECTOR;
  }

  /** Id of the player from whose view the match is shown. */
  get perspectiveActorId(): string {
    const watched = this.isSpector ? this.getPlayerInfoByIndex(this.watchingIndex) : null;
    return watched?.dbid ?? GameModules.ActorModel.actorID;
  }

  get selfCanSelectHorse(): number[] {
    return this.roomStatus.selfInfo?.horses ?? [];
  }

  getHand = (): Card[] => this.roomStatus.selfInfo?.handCards ?? [];

  getHandCardsByUids(uids: readonly number[]): Card[] {
    return uids.flatMap((uid) => this.getHand().find((card) => card.uid === uid) ?? []);
  }

  updateHandCardsByPlayCard(uids: readonly number[]): void {
    const { selfInfo } = this.roomStatus;
    if (selfInfo) selfInfo.handCards = this.getHand().filter(({ uid }) => !uids.includes(uid));
  }

  updateHandCardsByDrawCard(cards: readonly Card[]): void {
    this.roomStatus.selfInfo ??= { handCards: [], horses: [] };
    const hand = this.roomStatus.selfInfo.handCards;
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

  protected startMatch(room: RoomInfo, status: RoomStatus): void {
    this.roomInfo = room;
    this.roomStatus = { ...idle(), room: room.room, status };
    this.doubleCount = 0;
  }

  protected onHorseRaceInfo(info: MatchInfo): void {
    const hadRoom = !!this.roomInfo;
    this.matchInfo = info;
    for (const record of info.records) record.multi ||= 1;
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_MATCH_INFO, info);
    if (info.roomInfo) this.comeBack(info.roomInfo);
    if (info.stage === StageType.STAGE_OFF) {
      this.closeAll(['HorseRaceMainView', ...MATCH_WINDOWS]);
      return;
    }
    // After a lost connection, the main screen opens before this message, so it has not led the player back to his room.
    if (this.roomInfo && !hadRoom && registry.get('MainPanelHelper')?.isShow()) this.sendHorseRaceRoomStatus();
  }

  /** Returns to a room in which the server still keeps a seat or spectator place. */
  private comeBack(room: Partial<RoomInfo>): void {
    const isKnown = this.roomInfo && (room.room ?? this.roomInfo.room) === this.roomInfo.room;
    this.roomInfo = Object.assign(isKnown ? this.roomInfo! : blankRoom(), room);
    if (!room.spectators?.some(({ dbid }) => dbid === GameModules.ActorModel.actorID)) return;
    this.playerRoleType = PlayerRoleType.SPECTOR;
    if (this.watchingIndex < 0) this.watchingIndex = this.getDefaultWatchingIndex();
  }

  sendHorseRaceLeaveRoom(done?: () => void): void {
    const left = (): void => {
      done?.();
      this.leaveRoom();
    };
    // Forget the room even if leaving it failed. The server sends it again if the player is still in it.
    this.ask(RequestId.horseRaceLeave, {}, null, left, left);
  }

  /** Leaves the match. Closes all its windows, because a new one may have opened since the player was asked. */
  leaveMatch(done?: () => void): void {
    this.sendHorseRaceLeaveRoom(() => {
      this.closeAll(MATCH_WINDOWS);
      done?.();
      GameModules.SoundManager?.playMapBgm();
    });
  }

  resetSpectateState(): void {
    this.playerRoleType = PlayerRoleType.PLAYER;
    this.watchingIndex = -1;
  }

  protected leaveRoom(): void {
    this.roomInfo = null;
    this.resetSpectateState();
  }

  // ---- the match

  protected onHorseRaceRoomStatusUpdate(status: Partial<RoomStatusInfo> & { status: RoomStatus }): void {
    if (this.isAsking) return;
    const isNewRound = status.status === RoomStatus.SELECT && this.roomStatus.status !== RoomStatus.SELECT;
    // The windows of the next stage cover it, but it would lie above the next race.
    if (status.status !== this.roomStatus.status) closeWindow('HorseRaceCardShowMainView');
    Object.assign(this.roomStatus, isNewRound && { horses: {} }, status);
    if (this.roomInfo) this.roomInfo.status = status.status;
    this.expectNews();
    this.show[status.status]?.();
    this.raiseQuestion();
  }

  /** A question that the player has not answered stays above the window of the next stage. */
  private raiseQuestion(): void {
    if (isOpen('WarnWin')) openWindow('WarnWin');
  }

  /**
   * If no message about the match arrives in time, requests its state. Closes its windows if the server no longer
   * knows it.
   */
  protected expectNews(): void {
    const { status, time, round, result } = this.roomStatus;
    const { NORMAL, MATCH } = HorseRaceCreateRoomType;
    TimerManager.ins().remove(this.askForNews, this);
    const isWaiting = status === RoomStatus.PREPARE && (this.roomInfo?.type === NORMAL || !!result);
    // A casual race ends with the result of its last round.
    const isOver = status === RoomStatus.SHOWRESULT && round >= ROUNDS && this.roomInfo?.type === MATCH;
    if (isWaiting || isOver || !this.roomInfo || status === RoomStatus.SETTLE) return;
    const lasts = time - now() + (status === RoomStatus.RACING ? longestRace() : 0);
    TimerManager.ins().doTimer(Math.max(0, lasts) + PATIENCE, 1, this.askForNews, this);
  }

  private askForNews(): void {
    if (this.roomInfo) this.sendHorseRaceRoomStatus();
  }

  private closeMatch(): void {
    if (this.closeAll(MATCH_WINDOWS)) tip(CLOSED);
  }

  /** Closes these windows and ends their music. Returns whether one of them was open. */
  protected closeAll(names: readonly ClassName[]): boolean {
    const wasOpen = names.some((name) => isOpen(name));
    for (const name of names) closeWindow(name);
    if (wasOpen) GameModules.SoundManager?.playMapBgm();
    return wasOpen;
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
        this.raiseQuestion();
      };
      ViewManager.showCloud(() => {
        open();
        ViewManager.hideCloud();
      });
      // Open the race after this time if the clouds do not report the end of their animation.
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

  /** Requests the complete state of the match and opens its window: after joining a running match, or after a login. */
  sendHorseRaceRoomStatus(): void {
    if (this.isAsking) return;
    this.isAsking = true;
    const drop = (): void => {
      this.isAsking = false;
      this.leaveRoom();
      this.closeMatch();
    };
    const take = ({ result, playerStatus, ...reply }: RoomStatusReply): void => {
      if (typeof result === 'number' && result) {
        drop();
        return;
      }
      this.isAsking = false;
      if (!this.roomInfo) return;
      const { room } = this.roomInfo;
      const results = typeof result === 'object' ? result : null;
      this.roomStatus = { ...idle(), ...reply, room, result: results, settleResult: null };
      const { status } = this.roomStatus;
      this.roomInfo.status = status;
      this.expectNews();
      this.resume[status]?.(playerStatus, reply.settleResult);
    };
    this.ask(RequestId.horseRaceStatus, {}, null, take, drop);
  }

  private readonly resume: Record<RoomStatus, (horses?: BySeat<HorseStatus>, settled?: SettleResult | null) => void> = {
    [RoomStatus.PREPARE]: () => {
      if (this.roomInfo?.type === HorseRaceCreateRoomType.NORMAL) openWindow('HorseRaceFriendMatchView');
      else openWindow('HorseRaceMatchGameView');
    },
    [RoomStatus.SELECT]: () => openWindow('HorseRaceSelectHorseView'),
    [RoomStatus.SHOWSELECT]: () => openWindow('HorseRaceShowSelectView'),
    [RoomStatus.RACING]: (horses) => openWindow('HorseRaceGameLayer', horses),
    [RoomStatus.SHOWRESULT]: () => {
      // Closing the race also stops its music, so close it first.
      if (this.roomStatus.round >= ROUNDS) closeWindow('HorseRaceGameLayer');
      this.openResult();
    },
    // The player can still restore lost points.
    [RoomStatus.SETTLE]: (_horses, settled) => (settled ? this.openSettlement(settled) : this.sendHorseRaceLeaveRoom()),
  };

  /** The player can correct his choice before the reply has arrived. */
  sendHorseRaceSelect(type: number, done?: () => void): void {
    this.ask(RequestId.horseRaceSelect, { type }, {}, (reply) => {
      const seat = this.findRoomIndexById(GameModules.ActorModel.actorID);
      this.roomStatus.horses = { ...this.roomStatus.horses, [seat]: reply.type };
      done?.();
    });
  }

  /** Only one play can be pending at a time. */
  sendHorseRacePlayCard(uids: number[], done?: (uids: number[]) => void): void {
    this.askOnce(RequestId.horseRacePlay, { uids }, null, ({ result }) => {
      if (result) tip(NOT_NOW);
      else done?.(uids);
    });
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

  protected hearWatched(): void {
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
}
