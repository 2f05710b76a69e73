/*
 * Keeps the client's copy of the event and answers questions about it. A push replaces the whole
 * record; replies and local updates then change it in place, and messages on the bus tell views to
 * read it again. Several getters return defaults until the camp list is built, so ordering and
 * ranking run again whenever the camp map is replaced. Entering a map is the longest sequence: a
 * lock, the clouds, the request, the change of scene, and finally the release of lock and clouds.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { DateUtils } from '../../../core/dates/DateUtils';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { text } from '../../../core/text/words';
import { PopPanelMgr, PopUpTurn } from '../../../core/view/PopPanelMgr';
import { storage } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, type PushOf, type ReplyOf, RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups';
import { openWindow } from '../../../ui/windows';
import { CrossRivalCampConfig } from '../camps';
import { isFightStage, RivalEffect, RivalStage } from '../constants';
import type { CampInfo, CampRankEntry, MapOverview, RivalEventInfo, RivalRankEntry, RoomRecord } from '../messages';

/** Counters of the tasks. */
export enum RivalProgress {
  BestStay = 1,
  Score = 2,
  Victories = 3,
  CampScore = 4,
}

/** State of a task. */
export enum RivalTaskStatus {
  Open = 10,
  Finished = 20,
  Claimed = 30,
}

/**
 * A task as the views need it, computed anew from config and counters on every call of
 * getTaskDataList. Changing such an object has no effect on the event.
 */
export interface RivalTask {
  id: number;
  tag: number;
  progress: number;
  status: RivalTaskStatus;
}

type LineCounts = ReplyOf<typeof RequestId.rivalLineCounts>;
/**
 * The pushed record plus the ordered list. The list holds the same camp objects as campInfoMap, so
 * an index or rank written through one is visible through the other.
 */
type Info = RivalEventInfo & { campList: CampInfo[] };
type Then<Reply = void> = ((reply: Reply) => void) | undefined;

const config = () => GameModules.Config;
const now = (): number => GameServer.serverTimeMilli;

/** The event of the rivals: its stage, the camps, and the player's score, tasks and item effects. */
export class CrossRivalModel extends BaseSystem {
  /** Camp → line → number of players and score of the cores. */
  mapLinePlayerCount: Record<number, LineCounts | undefined> = {};
  /** Time in ms from which the next transfer is allowed. */
  nextTransferTime = 0;
  /** A request to enter a map is waiting for its reply. */
  isEntering = false;
  /**
   * Undefined until the first push. Getters therefore need a default, and setters do nothing
   * without it.
   */
  private _crossRivalInfo: Info | undefined;
  private _playerRankInfo: { list: RivalRankEntry[] } | undefined;
  private _campRankInfo: { list: CampRankEntry[] } | undefined;
  private _playerDefRankInfo: { list: RivalRankEntry[] } | undefined;

  constructor() {
    super();
    this.regNetMsg(PushId.rivalEvent, this.doCrossRivalInfo);
    this.regNetMsg(PushId.rivalChat, this.doCrossRivalAddChat);
  }

  get playerRankInfo() {
    return this._playerRankInfo;
  }
  get campRankInfo() {
    return this._campRankInfo;
  }
  get playerDefRankInfo() {
    return this._playerDefRankInfo;
  }

  // ---- the event

  private doCrossRivalInfo(info: RivalEventInfo): void {
    // The copy is shallow: taskProgress, effects and the camps stay shared with the pushed
    // message. That is why the write to info.taskProgress below also reaches the stored record.
    this._crossRivalInfo = { ...info, campList: [] };
    this.crossRivalCampList();
    this.crossRivalCampScoreSort();
    // The counter starts again from the total in the push, and checkTaskProgress adds later gains
    // to it.
    info.taskProgress[RivalProgress.Score] = info.score;
    // During a stay, the player's character uses the same record of effects.
    const character = GameModules.CrossRivalRoomModel?.GetRaid()?.GetMyTeam()?.GetInfo();
    // Both sides hold the same object, so setItemEffectTime changes the character's effects too.
    // Replacing the object on one side only would separate them.
    if (character) character.buffData = info.effects;
    dispatch(MessageDef.CROSS_RIVAL_INFO_UPDATE);
    dispatch(MessageDef.CROSS_RIVAL_BUFF_UPDATE);
    dispatch(MessageDef.CROSS_RIVAL_ROOM_STAY_TIME_UPDATE);
    GameModules.ChatModel.doCrossRivalChatData(info.chats);
  }

  private doCrossRivalAddChat({ info }: PushOf<typeof PushId.rivalChat>): void {
    GameModules.ChatModel.doCrossRivalChatAdd(info);
  }

  /** Orders the camps by id. A camp's place in this list is its index. */
  private crossRivalCampList(): void {
    const info = this._crossRivalInfo;
    const camps = Object.values(info?.campInfoMap ?? {});
    // With no camps the list keeps its old content. After a push that is the empty list, so the
    // getters based on the known record stay at their defaults.
    if (!info || !camps.length) return;
    info.campList = camps.sort((a, b) => a.camp - b.camp);
    info.campList.forEach((camp, i) => {
      camp.index = i;
    });
  }

  private crossRivalCampScoreSort(): void {
    const ranked = Object.values(this._crossRivalInfo?.campInfoMap ?? {});
    // Equal scores are decided by the higher camp id. With scores 50, 80 and 80 for camps 1, 2 and
    // 3, camp 3 gets rank 1, camp 2 rank 2 and camp 1 rank 3.
    ranked.sort((a, b) => b.score - a.score || b.camp - a.camp);
    ranked.forEach((camp, i) => {
      camp.rank = i + 1;
    });
  }

  getCrossRivalId = (): number => this._crossRivalInfo?.matchId ?? 0;
  /**
   * Reads as 0 until the camps are known, even if the push has already named a stage.
   */
  getCrossRivalStage = (): number => this.known?.stage ?? 0;
  getCrossRivalEndTime = (): number => this.known?.endTime ?? -1;
  getEndTime = (): number => this._crossRivalInfo?.endTime ?? 0;

  /** The record, once the camps are known. */
  private get known(): Info | undefined {
    // An empty camp list counts as no record, so callers never combine a stage or a camp id with
    // missing camp data.
    return this._crossRivalInfo?.campList.length ? this._crossRivalInfo : undefined;
  }

  checkActivityIsOpen(): boolean {
    const { known } = this;
    // The end time is checked against the server's clock, so the event counts as closed once it
    // has passed, even if no new stage has been pushed.
    return !!known && known.stage !== RivalStage.None && this.getCrossRivalCampNum() > 0 && known.endTime > now();
  }

  /** Whether the player is staying on a map. */
  checkIsFight(): boolean {
    const info = this._crossRivalInfo;
    // The stay time is the moment in ms when the stay ends, not a duration. A map or line of -1
    // means that there is no stay; clearFightInfo writes these values.
    return !!info && isFightStage(info.stage) && info.stayTime > now() && info.mapId !== -1 && info.line !== -1;
  }

  // ---- camps

  getCrossRivalCamp = (): number => this.known?.camp ?? -1;
  getCrossRivalCampInfo = (): Record<number, CampInfo> | undefined => this.known?.campInfoMap;
  getCampInfo = (camp: number): CampInfo | undefined => this.known?.campInfoMap[camp];
  getCrossRivalCampNum = (): number => Object.keys(this.known?.campInfoMap ?? {}).length;
  getCrossRivalCampList = (): CampInfo[] => this._crossRivalInfo?.campList ?? [];
  /**
   * Gives -1 for an unknown camp. The name then becomes an empty string and the colour undefined,
   * because the camp table is read with a missing index.
   */
  getCrossRivalCampIndex = (camp: number): number =>
    this.getCrossRivalCampList().findIndex((listed) => listed.camp === camp);
  getCrossRivalCampName(index: number): string {
    const name = CrossRivalCampConfig[index]?.campName;
    return name ? text(name) : '';
  }
  getImgEntrance = (index: number): string => CrossRivalCampConfig[index]?.campEntranceImg ?? '';
  getImgCampFlag = (index: number): string => CrossRivalCampConfig[index]?.campFlagImg ?? '';
  getColorCamp = (camp: number): string | undefined => CrossRivalCampConfig[this.getCrossRivalCampIndex(camp)]?.color;

  // ---- the player's stay on a map

  getCrossRivalLine = (): number => this.known?.line ?? -1;
  getCrossRivalLineCount = (): number => this.known?.lineCount ?? 0;
  getCrossRivalMapId = (): number => this._crossRivalInfo?.mapId ?? -1;
  /**
   * Differs from getCrossRivalMapId only while the map id is missing: 0 here, -1 there. After
   * clearFightInfo both return -1.
   */
  getStayMap = (): number => this._crossRivalInfo?.mapId ?? 0;
  getStayTime = (): number => this._crossRivalInfo?.stayTime ?? 0;
  getRoomStayTime = (): number => this.getStayTime();
  getInvasionCd = (): number => this._crossRivalInfo?.invasionCd ?? 0;
  isSameCrossRival = (camp: number): boolean => this._crossRivalInfo?.mapId === camp;
  GetCampPlayerCount = (camp: number): LineCounts | undefined => this.mapLinePlayerCount[camp];

  addStayTime(seconds: number): void {
    // The argument is in seconds, the stored end in ms: 30 moves the end of the stay by 30,000.
    if (this._crossRivalInfo) this._crossRivalInfo.stayTime += 1000 * seconds;
  }

  clearFightInfo(): void {
    // Resets all three fields together, and checkIsFight is false from then on. Score, tasks and
    // effects are kept.
    if (this._crossRivalInfo) Object.assign(this._crossRivalInfo, { mapId: -1, line: -1, stayTime: 0 });
  }

  // ---- score and tasks

  getScore = (): number => this._crossRivalInfo?.score ?? 0;
  getDefKill = (): number => this._crossRivalInfo?.defKill ?? 0;

  updateScore(more: number): void {
    if (this._crossRivalInfo) this._crossRivalInfo.score = this.getScore() + more;
  }

  updateDefKill(more: number): void {
    if (this._crossRivalInfo) this._crossRivalInfo.defKill = this.getDefKill() + more;
  }

  /** Counts a value for the tasks: the best stay is a maximum, all others are sums. */
  checkTaskProgress(slot: RivalProgress, value: number): void {
    const progress = this._crossRivalInfo?.taskProgress;
    if (!progress) return;
    const old = progress[slot] ?? 0;
    // With an old best of 60, a stay of 40 changes nothing and sends no message. For a summed
    // counter, the same numbers give 100.
    if (slot === RivalProgress.BestStay && value <= old) return;
    progress[slot] = slot === RivalProgress.BestStay ? value : old + value;
    dispatch(MessageDef.CROSS_RIVAL_TASK_UPDATE);
  }

  /** Tasks of a type: 1 personal, 2 of the camp. */
  getTaskDataList(tag: number): RivalTask[] {
    const { known } = this;
    if (!known || this.getCrossRivalCamp() === -1) return [];
    // The camp's score is not counted locally. It is copied into the counters at each read, so the
    // tasks of the camp follow the latest camp data.
    known.taskProgress[RivalProgress.CampScore] = this.getCampInfo(known.camp)?.score ?? 0;
    return records(config().CrossRivalTaskConfig?.[tag]).map(({ id, activeId, taskValue1 }) => {
      const progress = known.taskProgress[activeId] ?? 0;
      const isClaimed = known.taskRecord.includes(id);
      // For a required value of 100, progress 80 is open and 120 is finished. An id in taskRecord
      // is shown as claimed whatever the progress.
      const status = progress >= taskValue1 ? RivalTaskStatus.Finished : RivalTaskStatus.Open;
      return { id, tag, progress, status: isClaimed ? RivalTaskStatus.Claimed : status };
    });
  }

  sendTaskReward(type: number): void {
    this.askPerRow(RequestId.rivalTaskReward, { type }, {}, ({ rewardInfo, taskIds }) => {
      GetRewardView.Open(rewardInfo);
      // The ids are added locally before the message goes out, so views that read the list again
      // already find these tasks claimed.
      this._crossRivalInfo?.taskRecord.push(...taskIds);
      dispatch(MessageDef.CROSS_RIVAL_TASK_UPDATE);
    });
  }

  /**
   * Takes the last row whose minimum is reached, so the rows must be in ascending order. With
   * minimums 0, 100 and 500, a score of 120 gets the second icon; a score below all minimums gets
   * an empty string.
   */
  getCrossRivalScoreGradeIcon = (score: number): string =>
    records(config().CrossRivalSettleShowConfig).findLast(({ scoreMin }) => score >= scoreMin)?.res ?? '';

  // ---- items

  getItemBuffEffectData = (): Record<number, number> => this._crossRivalInfo?.effects ?? {};
  getItemEffectTime = (kind: number): number => this._crossRivalInfo?.effects[kind] ?? 0;
  getItemCd = (item: number): number => this._crossRivalInfo?.itemCd[item] ?? 0;

  setItemCd(item: number, end: number): void {
    if (this._crossRivalInfo) this._crossRivalInfo.itemCd[item] = end;
  }

  setItemEffectTime(kind: number, value: number): void {
    if (this._crossRivalInfo) this._crossRivalInfo.effects[kind] = value;
  }

  /** Whether an item's effect is still active. */
  checkItemEffect(item: number): boolean {
    const row = config().CrossRivalPropConfig?.[item];
    if (!this._crossRivalInfo || !row) return false;
    for (const kind of row.effect) {
      const value = this.getItemEffectTime(kind);
      // This value is compared with zero instead of the clock, and it decides the result at once.
      // The other kinds hold an end time in ms.
      if (kind === RivalEffect.Explode) return value > 0;
      if (value >= now()) return true;
    }
    return false;
  }

  // ---- requests

  sendCrossRivalEnter(): void {
    this.Rpc(RequestId.rivalEntranceOpened, {});
  }

  sendCrossRivalLeave(): void {
    this.Rpc(RequestId.rivalEntranceClosed, {});
  }

  sendCrossRivalCampInfo(done?: Then<ReplyOf<typeof RequestId.rivalCamps>>): void {
    // Without a record or a stage there is nothing to update, so no request is sent and the
    // callback is not called.
    if (!this._crossRivalInfo?.stage) return;
    this.Rpc(RequestId.rivalCamps, {}, (reply) => {
      if (!this._crossRivalInfo) return;
      this._crossRivalInfo.campInfoMap = reply.campInfoMap;
      // The reply brings new camp objects, so index and rank must be written again before the
      // callback and the listeners read them.
      this.crossRivalCampList();
      this.crossRivalCampScoreSort();
      done?.(reply);
      dispatch(MessageDef.CROSS_RIVAL_INFO_UPDATE);
    });
  }

  sendMapGetInfo(campId: number, line: number, _value?: unknown, done?: Then<MapOverview>): void {
    // An empty reply is dropped without a call of the callback, so a caller must not count on
    // being called.
    this.Rpc(RequestId.rivalMapInfo, { campId, line }, (reply) => reply && done?.(reply));
  }

  sendGetMapPlayerCount(camp: number, done?: Then<LineCounts>): void {
    this.Rpc(RequestId.rivalLineCounts, { camp }, (reply) => {
      if (!reply) return;
      // Stored under the camp named in the reply. An answer for one camp therefore can't overwrite
      // the counts of another if several requests are under way.
      this.mapLinePlayerCount[reply.camp] = reply;
      done?.(reply);
    });
  }

  /** Enters a map, or returns to the one where the player still stays (`reEnter` 1, at -1, -1). */
  sendMapEnter(campId: number, line: number, reEnter: number, x: number, y: number, done?: () => void): void {
    // A second call during an entry is dropped, and its callback is never called. This keeps a
    // double tap from sending two requests.
    if (this.isEntering) return;
    this.isEntering = true;
    const { ViewManager: views, CrossRivalRoomModel: rooms } = GameModules;
    // Ends an attempt whether it succeeded or not: it releases the lock, then lifts the clouds
    // once the scene is shown, or at once if there is no scene to wait for.
    const uncover = (): void => {
      this.isEntering = false;
      rooms.showNews();
      const show = (): void => views.hideCloud();
      const scene = rooms.GetRaid();
      if (scene?.whenShown) scene.whenShown(show);
      else show();
    };
    const arrive = (room: RoomRecord): void => {
      // If building the scene throws, the lock and the clouds must still be released; otherwise
      // the player would stay behind the clouds and no later entry could start. The error itself
      // goes on, so the callback is skipped.
      try {
        this.enter(campId, line, room);
      } finally {
        uncover();
      }
      done?.();
    };
    GameModules.CommonRaidModel?.preloadGround(CrossRivalCampConfig[this.getCrossRivalCampIndex(campId)]?.sceneId);
    // The clouds cover the screen until the picture of the map is visible and the players on it are created.
    views.showCloud(() => {
      rooms.showNews();
      // The request leaves only after the clouds have called back, so the old scene is not
      // exchanged in plain view.
      this.ask(RequestId.rivalMapEnter, { campId, line, x, y, reEnter }, {}, arrive, uncover);
    });
  }

  private enter(campId: number, line: number, room: RoomRecord): void {
    const { CrossRivalRoomModel: rooms } = GameModules;
    const { stayTime, invasionCd } = room;
    // The scene of another map ends with its window.
    if (rooms.GetRaid()) rooms.exitRoom();
    // The stay and the room are recorded before the window opens and the scene is built, because
    // both may read them from the models.
    if (this._crossRivalInfo) Object.assign(this._crossRivalInfo, { mapId: campId, line, stayTime, invasionCd });
    this.nextTransferTime = room.transmitCd;
    // The values after the spread replace those of the reply. The room's mapId is 0 here, while
    // the event record keeps the camp's id as its mapId.
    rooms.roomInfo = { ...room, campId, line, mapId: 0, isInMyCamp: false };
    openWindow('CrossRivalMainView');
    rooms.sc_cross_rival_map_enter(rooms.roomInfo);
  }

  sendMapLeave(): void {
    // Only sends the request. The local record of the stay remains until clearFightInfo or a new
    // push changes it.
    this.Rpc(RequestId.rivalMapLeave, {});
  }

  // ---- rankings

  /** Types: 1 camps, 2 players by score, 3 players by victories as defenders. */
  sendRankInfo(type: number): void {
    if (type === 1) this.sendCampRankInfo();
    if (type === 2) this.sendPlayerRankInfo();
    if (type === 3) this.sendPlayerDefRankInfo();
  }

  sendPlayerRankInfo(done?: Then<{ list: RivalRankEntry[] }>): void {
    this.Rpc(RequestId.rivalPlayerRank, {}, (reply) => {
      this._playerRankInfo = reply;
      done?.(reply);
      dispatch(MessageDef.CROSS_RIVAL_RANK_INFO_UPDATE);
    });
  }

  sendCampRankInfo(done?: Then<{ list: CampRankEntry[] }>): void {
    this.Rpc(RequestId.rivalCampRank, {}, (reply) => {
      this._campRankInfo = reply;
      // The callback gets the reply itself and runs before the message, when the getter already
      // returns the new ranking.
      done?.(reply);
      dispatch(MessageDef.CROSS_RIVAL_RANK_INFO_UPDATE);
    });
  }

  sendPlayerDefRankInfo(done?: Then<{ list: RivalRankEntry[] }>): void {
    this.Rpc(RequestId.rivalDefenceRank, {}, (reply) => {
      this._playerDefRankInfo = reply;
      done?.(reply);
      dispatch(MessageDef.CROSS_RIVAL_RANK_INFO_UPDATE);
    });
  }

  // ---- end of the event

  SaveSettleLocalKey = (): string => `CROSS_RIVAL_SETTLE_${UserInfo.UserID}_${UserInfo.ServerID}`;

  /** Whether the player has seen a final result today. */
  private get hasSeenFinal(): boolean {
    // A missing or unreadable entry becomes 0, a day in 1970, and so counts as not seen today.
    const seen = Number.parseInt(storage.getItem(this.SaveSettleLocalKey()) || '0', 10) || 0;
    return DateUtils.isSameDay(seen, now());
  }

  /** Shows the final result once a day. */
  CheckPopupFinalSettle(): void {
    if (this.getCrossRivalStage() !== RivalStage.Over || this.hasSeenFinal) return;
    // The ranking that the player has last seen can be older than the last fights.
    this.sendCampRankInfo(({ list }) => void openWindow('CrossRivalFinalSettlementView', this.inOrder(list)));
  }

  /** Shows the final result as soon as the player is free, unless he has opened the entrance before. */
  showFinal(camps: readonly CampRankEntry[]): void {
    const name = 'CrossRivalFinalSettlementView';
    // Checked when the queue calls it, not when it is added, because the result may have been seen
    // in between. Null means that no window was opened.
    const open = () => (this.hasSeenFinal ? null : openWindow(name, this.inOrder(camps)) || null);
    PopPanelMgr.ins().Add(name, open, PopUpTurn.Result);
  }

  /**
   * Copies the entries before sorting, so the stored ranking keeps its own order.
   */
  private inOrder = (camps: readonly CampRankEntry[]): CampRankEntry[] =>
    camps.map(({ camp, score, flag }) => ({ camp, score, flag })).sort((a, b) => b.score - a.score);
}
