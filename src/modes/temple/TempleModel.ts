import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { storage } from '../../engine';
import { PushId, type ReplyOf, RequestId, type Told } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { isOpen, openWindow, windowOf } from '../../ui/windows';
import * as challenge from './challenge';
import { type GameEnd, MiniGame, type PartStatus, type PlayRecord, TemplePart } from './messages';
import { partOf } from './parts/lookup';
import type { TempleArenaPartData } from './parts/TempleArenaPartData';
import { TempleBaseDataPart } from './parts/TempleBaseDataPart';
import { TempleMiniGamePartData } from './parts/TempleMiniGamePartData';
import type { TempleTaskPartData } from './parts/TempleTaskPartData';
import type { GameRoomRow } from './tables';

const CANNOT_START = 30080173; // 暂时无法开始，请稍后再试
const CANNOT_END = 30080163; // 暂时无法结算，请稍后再试
/** Time in ms between two checks whether a window still covers the square. */
const COVER_CHECK = 500;
const ENTRANCES = {
  [MiniGame.SynthTower]: 'SynthTowerEntrance',
  [MiniGame.BlockMaster]: 'BlockMasterGameEntrance',
  [MiniGame.GoldenMiner]: 'GoldenMinerEntranceView',
  [MiniGame.FlappyMan]: 'FlappyManGameEntrance',
  [MiniGame.SearchTreasure]: 'SearchTreasureEntranceView',
} as const;

const lastGameKey = (): string => `${UserInfo.UserID}${UserInfo.ServerID}Temple_Last_Game`;

/** The events of the temple, and the runs of the mini games stored by the server. */
export class TempleModel extends BaseSystem {
  readonly allTemplePartData: Partial<Record<TemplePart, TempleBaseDataPart>> = {};
  /** Data that arrived before the first status of its part. */
  private readonly early: Partial<Record<TemplePart, object>> = {};
  private _inGame: number | undefined;
  /** A run that ended while the connection was lost, until the server's records show whether it counts. */
  private unconfirmed: { game: MiniGame; sequenceId: number } | undefined;
  /** False after a lost connection, until the server has sent its records again. */
  private isUpToDate = true;
  /** Time in seconds of the last tap on the square. After some idle time the window points to the games. */
  _lastMoveTime = 0;

  constructor() {
    super();
    this.regNetMsg(PushId.templeParts, this.sc_temple_all_stage);
    this.regNetMsg(PushId.templePart, this.sc_temple_sub_stage_update);
    this.regNetMsg(PushId.templeInfos, this.sc_temple_all_info);
    this.regNetMsg(PushId.templeInfo, this.sc_temple_sub_info_update);
    this.regNetMsg(PushId.templeInGame, this.sc_temple_data);
    this.regNetMsg(PushId.templeFirework, this.sc_temple_map_firework);
    this.regNetMsg(PushId.templeTask, this.sc_temple_task_update);
    this.regNetMsg(PushId.templeArena, this.sc_temple_arena_update);
  }

  // ---- parts

  getPartDFataByType = (type: TemplePart): TempleBaseDataPart | undefined => this.allTemplePartData[type];

  private updateStatus(status: PartStatus): void {
    this.allTemplePartData[status.id] ??= TempleBaseDataPart.createClsDataByType(status.id);
    this.allTemplePartData[status.id]?.updateStatus(status);
    const info = this.early[status.id];
    delete this.early[status.id];
    if (info) this.sc_temple_sub_info_update({ id: status.id, info });
  }

  sc_temple_all_stage({ allStatus }: Told<'templeParts'>): void {
    for (const status of allStatus) this.updateStatus(status);
  }

  sc_temple_sub_stage_update(status: Told<'templePart'>): void {
    this.updateStatus(status);
    dispatch(MessageDef.TEMPLE_STATUS_UPDATE);
  }

  sc_temple_all_info({ allInfo }: Told<'templeInfos'>): void {
    for (const part of allInfo) this.sc_temple_sub_info_update(part);
    this.isUpToDate = true;
    this.tellOutcome();
    dispatch(MessageDef.TEMPLE_ENTER_UPRATE);
  }

  sc_temple_sub_info_update({ id, info }: Told<'templeInfo'>): void {
    const part = this.allTemplePartData[id];
    if (part) part.updateInfo({ ...part.blank, ...info });
    else this.early[id] = info;
  }

  sc_temple_data({ inGame }: Told<'templeInGame'>): void {
    this._inGame = inGame;
    if (!inGame && isOpen('TempleMainPanel')) dispatch(MessageDef.TEMPLE_CLOSE);
    dispatch(MessageDef.TEMPLE_IN_GAME_UPDATE);
  }

  /** Another player has lit a firework. */
  sc_temple_map_firework({ type, index }: Told<'templeFirework'>): void {
    if (type === 0) dispatch(MessageDef.TEMPLE_OTHER_PLAYER_FIREWORKS, index);
    else if (type === 1) dispatch(MessageDef.TEMPLE_OTHER_PLAYER_FESTIVAL_FIREWORKS, index);
  }

  sc_temple_task_update({ index, taskInfo, rewards }: Told<'templeTask'>): void {
    partOf<TempleTaskPartData>(TemplePart.Tasks)?.updateTask(index, taskInfo);
    // A game may have just ended without a reward.
    if (rewards) this.tellDone(taskInfo.id, rewards);
    dispatch(MessageDef.TEMPLE_TASK_UPRATE);
  }

  /** Names a finished task and its rewards. Waits until the result of the game no longer lies above the square. */
  private tellDone(task: number, rewards: RewardInfo): void {
    const type = windowOf('TempleMainPanel');
    const square = type && GameModules.ViewManager.getView(type);
    if (square && GameModules.ViewManager.isCovered(square)) {
      TimerManager.ins().doTimer(COVER_CHECK, 1, () => this.tellDone(task, rewards));
      return;
    }
    tip(say('灯市任务完成：{0}', text(GameModules.Config.TempleTaskConfig?.[task]?.name ?? 0)));
    GetRewardView.Fly(rewards);
  }

  sc_temple_arena_update(champion: Told<'templeArena'>): void {
    partOf<TempleArenaPartData>(TemplePart.Arena)?.updateArenaData(champion);
  }

  private isRunning = (type: TemplePart): boolean => !!this.allTemplePartData[type]?.isOpen();
  isGuessShow = (): boolean => this.isRunning(TemplePart.Guess);
  isArenaShow = (): boolean => this.isRunning(TemplePart.Arena);
  isFireWorkShow = (): boolean => this.isRunning(TemplePart.Firework);
  isFestivalFireWorkShow = (): boolean => this.isRunning(TemplePart.FestivalFirework);
  isFestivalGiftShow = (): boolean => this.isRunning(TemplePart.FestivalGift);
  checkFireworkIsOpen = (): boolean => this.isFireWorkShow() || this.isFestivalFireWorkShow();

  checkIsInGame(): boolean {
    return (this._inGame ?? 0) > 0;
  }

  /**
   * Sends a request for a part of the temple. `failed` is called after a refusal or without an answer, when the player
   * has seen the reason.
   */
  eventOperate(
    id: TemplePart,
    operate: number,
    value: number,
    param: number,
    strParam: string | null,
    done?: (reply: ReplyOf<typeof RequestId.templeOperate>) => void,
    failed?: () => void,
  ): void {
    this.askPerRow(RequestId.templeOperate, { id, operate, value, param, strParam }, {}, done, failed);
  }

  // ---- mini games

  /** The current record of a game's run (not a copy); null until the server has sent it. */
  GetPlayData(game: MiniGame): PlayRecord | null {
    const part = this.allTemplePartData[TemplePart.MiniGames] as TempleMiniGamePartData | undefined;
    return part?.info?.gameInfo.playData.find(({ id }) => id === game) ?? null;
  }

  ClearPlayData(game: MiniGame): void {
    const record = this.GetPlayData(game);
    if (record) Object.assign(record, { extra: { sequenceId: 0, level: 0, state: 0 }, currentLevel: 0 });
  }

  enterMiniGame(game: MiniGame): void {
    const entrance = ENTRANCES[game];
    if (entrance) openWindow(entrance);
    storage.setItem(lastGameKey(), String(game));
  }

  /** The game that the player entered last. */
  getLastGame(): MiniGame | undefined {
    return Number(storage.getItem(lastGameKey())) || undefined;
  }

  /** Rooms whose games are available. */
  getRooms(): GameRoomRow[] {
    return records(GameModules.Config.TempleGameRoomConfig).filter(({ id }) => registry.has(ENTRANCES[id]));
  }

  getUnlockGames(): MiniGame[] {
    return this.getRooms()
      .filter(({ conditions }) => GameModules.UnlockSystem.checkConditions(conditions ?? []))
      .map(({ id }) => id);
  }

  sendTempleRankInfo(gameId: MiniGame): void {
    this.ask(RequestId.templeRank, { gameId }, null, (reply) => dispatch(MessageDef.TEMPLE_RANK_INFO, reply, gameId));
  }

  /** Starts a run on the server. `started` can begin the game, since the record then contains the id of the run. */
  sendMiniGameStart(
    gameId: MiniGame,
    level: number,
    param: number,
    started: (reply: ReplyOf<typeof RequestId.templeGameStart>) => void,
  ): void {
    const isSent = this.askOnce(RequestId.templeGameStart, { gameId, level, param }, null, (reply) => {
      if (reply.gameId !== gameId) {
        tip(CANNOT_START);
        return;
      }
      const record = this.GetPlayData(gameId) ?? TempleMiniGamePartData.addRecord(gameId);
      if (record) Object.assign(record, { currentLevel: level, extra: reply.extra ?? record.extra });
      started(reply);
      GetRewardView.Open(reply.rewards);
    });
    if (!isSent) tip(CANNOT_START);
  }

  /**
   * Ends a run. With `force` the server's own score counts, for runs that cannot be continued here. `failed` runs if there is no result to
   * show. The player has seen the reason.
   */
  sendMiniGameEnd(
    gameId: MiniGame,
    level: number,
    score: number,
    sequenceId: number,
    ended: (reply: GameEnd) => void,
    failed: () => void,
    force = false,
  ): void {
    const fields = { gameId, level, score, sequenceId, force: Number(force) as 0 | 1 };
    const answered = (answer: GameEnd): void => {
      // The reply need not contain the score that was just sent.
      const reply = { ...answer, score: answer.score || score };
      if (reply.result || reply.gameId !== gameId) {
        tip(CANNOT_END);
        failed();
        return;
      }
      this.ClearPlayData(gameId);
      const best = TempleMiniGamePartData.getPlayerRankInfo()[gameId]?.value ?? 0;
      TempleMiniGamePartData.updateGameRankData(gameId, { rank: reply.rank, value: Math.max(best, reply.score) });
      ended(reply);
      dispatch(MessageDef.TEMPLE_MYRANK_UPDATE);
    };
    this.askOnce(RequestId.templeGameEnd, fields, null, answered, (why) => {
      if (why === 'lost') this.unconfirmed = { game: gameId, sequenceId };
      failed();
      this.tellOutcome();
    });
  }

  override OnSocketClose(): void {
    this.isUpToDate = false;
  }

  private tellOutcome(): void {
    if (!this.unconfirmed || !this.isUpToDate) return;
    const { game, sequenceId } = this.unconfirmed;
    this.unconfirmed = undefined;
    const isOpen = this.GetPlayData(game)?.extra?.sequenceId === sequenceId;
    tip(isOpen ? say('连接曾中断，这一局还没有结算，可从入口继续') : say('连接曾中断，这一局的成绩已经计入'));
  }

  // ---- challenges between friends, supported by one host

  readonly join_wx_arena_score_map = challenge.table;
  getChampionInfo = challenge.launchedFrom;
  isWXChampionJoin = (): boolean => !!challenge.launchedFrom();
  isShowWXChampionShare = challenge.canShare;
  getWXChampionJoinMiniGameType = challenge.gameOf;
  getWXChallengeLocalConfig = challenge.challengeOf;
  sendWXChampionScoreShare = challenge.share;
  sendSpdateChallengerScore = challenge.reportScore;
  offerShare = challenge.offerShare;
  shareIfEnough = challenge.shareIfEnough;

  /** Opens the mini game for a player who came with a challenge invitation. */
  wxChampionJoinMiniGamePopCheck(): void {
    const scoreKey = challenge.launchedFrom();
    if (!scoreKey) return;
    const game = challenge.gameOf(scoreKey);
    if (game) this.ask(RequestId.templeGames, {}, null, () => this.enterMiniGame(game));
    else console.warn(`getWXArenaJoinMiniGameType ${scoreKey} return null`);
  }
}
