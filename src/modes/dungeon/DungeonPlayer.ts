/*
 * Holds what belongs to the player rather than to a floor, and sends the requests that change it.
 * The server pushes `raidInfo` as one object; the getters read from it with fallbacks until it
 * exists, and answers to requests alter it in place until the next push replaces it. While its
 * timer runs, `pkValTimerCheck` works on the same object, lowering the guilt and watching for the
 * release from prison. The followed task is kept apart from it, in `storage`, and is read back
 * only by `setCacheTrack`.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { getUserSerialInfo } from '../../core/util/userSettings';
import { storage } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { type Answer, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { isOpen } from '../../ui/windows';
import { presentBloodlines } from './fights';
import { dailyLimit, floorWith, nextReel } from './floor';
import { type BountyTask, Daily, type DungeonInfo, type Recover, TaskState, type WantedInfo } from './messages';
import { forgiven, levelOf } from './pk';
import type { DungeonBase } from './tables';

const PK_CHECK = 1000;
const NOTHING_TO_WASH = 30036890; // 你心中没有杀气
/**
 * A function, so that the user prefix is the one valid at the moment the key is used.
 */
const trackKey = (): string => `${getUserSerialInfo()}DungeonTrackTask`;

/** The player's own dungeon data: tasks, daily limits, and guilt for killing others. */
export abstract class DungeonPlayer extends BaseSystem {
  raidInfo: DungeonInfo | undefined;
  openRewardFindViewFlag = false;
  private _nowTrackTaskId = 0;
  /**
   * The state at the last timer check, kept to notice a change; `checkIsInJail` gives the current
   * one. It starts as false, so a player who is already imprisoned causes a jail event at the
   * first check that has raid info.
   */
  private _isInJail = false;
  private tasks: BountyTask[] = [];
  private wanted: WantedInfo | undefined;

  protected get base(): DungeonBase | undefined {
    return GameModules.Config.DungeonBaseConfig;
  }

  /** On a new day, there are other rewards to recover. */
  override OnDayTimer(): void {
    this.openRewardFindViewFlag = false;
  }

  protected onRaidInfoUpdate(info: DungeonInfo): void {
    this.raidInfo = info;
    for (const event of [
      MessageDef.DUNGEON_INFO_UPDATE,
      MessageDef.DUNGEON_PK_UPDATE,
      MessageDef.DUNGEON_BOSS_REWARD_VIEW_UPDATE,
      MessageDef.DUNGEON_REWARD_FIND_VIEW_UPDATE,
      MessageDef.DUNGEON_OUTPUT_UPRATE,
    ])
      dispatch(event);
  }

  // ---- tasks

  protected onTaskUpdate({ tasks }: { tasks: BountyTask[] }): void {
    this.tasks = tasks;
    dispatch(MessageDef.DUNGEON_TASK_UPDATE);
    dispatch(MessageDef.DUNGEON_OUTPUT_UPRATE);
  }

  getAllTask(): readonly BountyTask[] {
    return this.tasks;
  }

  ifHaveUnFinishTask = (): boolean => this.tasks.some(({ status }) => status !== TaskState.Done);

  get nowTrackTaskId(): number {
    return this._nowTrackTaskId;
  }

  /** The followed task. Stored, so that it stays selected on other floors and days. */
  set nowTrackTaskId(id: number) {
    this._nowTrackTaskId = id;
    storage.setItem(trackKey(), String(id));
  }

  setCacheTrack(): void {
    // Fills the field directly, since the setter would write the value back. Nothing stored, or
    // text that is no number, gives 0.
    this._nowTrackTaskId = Number(storage.getItem(trackKey())) || 0;
  }

  getMonsterFloor = (monster: number): number | undefined => floorWith(GameModules.Config, monster);

  sendTaskRefresh(index: number, taskId: number): void {
    this.askPerRow(RequestId.dungeonTaskRefresh, { index, taskId });
  }

  sendTaskReceive(index: number, taskId: number): void {
    this.askPerRow(RequestId.dungeonTaskReceive, { index, taskId });
  }

  sendWantedList(): void {
    this.ask(RequestId.dungeonWanted, {}, {}, (wanted) => {
      this.wanted = wanted;
      dispatch(MessageDef.DUNGEON_WANTED_UPDATE);
    });
  }

  getWantedInfo(): WantedInfo | undefined {
    return this.wanted;
  }

  // ---- rewards

  getBossBoxes = (): Record<number, number> => this.raidInfo?.bossBoxes ?? {};

  sendOpenBossReward(id: number): void {
    const update = () => dispatch(MessageDef.DUNGEON_BOSS_REWARD_VIEW_UPDATE);
    const opened = ({ rewardInfo }: Answer<'dungeonBossReward'>) => {
      const boxes = this.raidInfo?.bossBoxes;
      // Lowered here so that the view is right before the next raid info. A missing count is
      // treated as 0 and stays there.
      if (boxes) boxes[id] = Math.max(0, (boxes[id] ?? 0) - 1);
      this.addDailyRecords(Daily.Trophies, 1);
      GetRewardView.Open(rewardInfo, () => presentBloodlines(rewardInfo));
      update();
    };
    this.askOnce(RequestId.dungeonBossReward, { id }, {}, opened, update);
  }

  getStarRecordsRound = (): number => this.raidInfo?.stars.rounds ?? 0;
  /** Digits of the current round by reel. */
  getStarDigits = (): Readonly<Record<number, number>> => this.raidInfo?.stars.digits ?? {};
  getNextStarReel = (): number => nextReel(GameModules.Config, this.getStarDigits());

  /** Shows the reward of a round after its last reel has stopped, or immediately if the player has closed the window. */
  sendStarDraw(reel: number): void {
    this.askOnce(RequestId.dungeonStarDraw, { id: reel }, {}, ({ id, value, rewardInfo }) => {
      const stars = this.raidInfo?.stars;
      // A reward marks the end of a round. With 3 rounds and digits on two reels, an answer with a
      // reward leaves 4 rounds and no digits; the last digit is then not stored, and the window
      // gets it only through `value` in the event below.
      if (stars && rewardInfo) Object.assign(stars, { rounds: stars.rounds + 1, digits: {} });
      else if (stars) stars.digits[id] = value;
      // Stays undefined in the middle of a round, so there is no reward to open after that reel.
      const show = rewardInfo && (() => GetRewardView.Open(rewardInfo));
      if (isOpen('DungeonStarRewardView'))
        MessageCenter.ins().dispatchImmediate(MessageDef.DUNGEON_STAR_REWARD_PLAY_ANIM, id, value, show);
      else show?.();
    });
  }

  sendRewardRecover(id: Recover): void {
    this.askPerRow(RequestId.dungeonRecover, { id }, {}, ({ rewardInfo }) => {
      if (rewardInfo) GetRewardView.Open(rewardInfo);
    });
  }

  // ---- daily limits

  getDailyRecords = (kind: Daily): number => this.raidInfo?.records[kind] ?? 0;

  addDailyRecords(kind: Daily, count: number): void {
    if (!this.raidInfo) return;
    this.raidInfo.records[kind] = this.getDailyRecords(kind) + count;
    dispatch(MessageDef.DUNGEON_OUTPUT_UPRATE);
  }

  getDailyRecordsLimit = (kind: Daily): number => dailyLimit(this.base, kind);

  /** Number of recoverable attempts; undefined after they were recovered. */
  getDailyRecoversTimes(id: Recover): number | undefined {
    return this.raidInfo?.recovers[id]?.times;
  }

  getDailyRecoversRemain = (id: Recover): number => this.raidInfo?.recovers[id]?.remain ?? 0;

  addDailyRecoversRemain(id: Recover, change: number): void {
    const recover = this.raidInfo?.recovers[id];
    // The result never falls below 0: 2 remaining and a change of -5 leave 0. No event is sent.
    if (recover) recover.remain = Math.max(0, recover.remain + change);
  }

  /** Whether to offer unused attempts of yesterday, once a day. */
  needOpenRewardFindView(): boolean {
    // After a recovery `times` is undefined and counts as 0, so that entry no longer causes an
    // offer.
    const canBuy = Object.values(this.raidInfo?.recovers ?? {}).some(({ times = 0 }) => times > 0);
    return canBuy && !this.openRewardFindViewFlag;
  }

  sulpCatchCount(): number {
    return Math.max(0, this.getDailyRecordsLimit(Daily.Catches) - this.getDailyRecords(Daily.Catches));
  }

  // ---- guilt for killing players

  getPkVal = (): number => this.raidInfo?.pkValue ?? 0;
  getPkLvByVal = (value: number): number => levelOf(GameModules.Config, value);
  /**
   * A missing free time reads as 0, so a player without raid info counts as free. At the exact
   * free time the prison is already over.
   */
  checkIsInJail = (): boolean => this.getJailFreeTime() > GameServer.serverTimeMilli;
  getJailFreeTime = (): number => this.raidInfo?.jailFreeTime ?? 0;

  startPkValTimerCheck(): void {
    TimerManager.ins().doTimer(PK_CHECK, 0, this.pkValTimerCheck, this);
  }

  cancelPkValTimerCheck(): void {
    TimerManager.ins().remove(this.pkValTimerCheck, this);
  }

  /** Reduces the guilt over time. Leaving the prison removes it. */
  pkValTimerCheck(): void {
    const { raidInfo, base } = this;
    if (!raidInfo || !base) return;
    const wasInJail = this._isInJail;
    this._isInJail = this.checkIsInJail();
    if (wasInJail && !this._isInJail) {
      // Cleared before the jail event below, so its listeners already read a guilt of 0.
      Object.assign(raidInfo, { pkValue: 0, nextPkValueReduceTime: 0 });
      dispatch(MessageDef.DUNGEON_PK_UPDATE);
    }
    if (wasInJail !== this._isInJail) dispatch(MessageDef.DUNGEON_JAIL_UPDATE);
    // Guilt does not shrink bit by bit in prison; it waits for the release, which clears it at
    // once.
    if (this._isInJail) return;
    const before = raidInfo.pkValue;
    // Merged on each check outside prison, but the event is sent only when the value itself has
    // changed, which spares the views a redraw every second.
    Object.assign(raidInfo, forgiven(raidInfo, GameServer.serverTimeMilli, base));
    if (raidInfo.pkValue !== before) dispatch(MessageDef.DUNGEON_PK_UPDATE);
  }

  /** Uses items that reduce the player's guilt. */
  sendDungeonUseItem(id: number, count: number): void {
    // Three checks come before the request: imprisonment ends the call silently, no guilt gives a
    // tip, and too few items send no request.
    if (this.checkIsInJail()) return;
    if (this.getPkVal() <= 0) tip(NOTHING_TO_WASH);
    else if (GameModules.ItemModel.checkItemEnough(id, count))
      this.askOnce(RequestId.dungeonUseItem, { id, count }, {}, ({ pkValue, nextPKValueReduceTime }) => {
        if (!this.raidInfo) return;
        // The reply spells the time field with a capital K, so it is renamed here; merged
        // unchanged, it would leave the old time in `nextPkValueReduceTime`.
        Object.assign(this.raidInfo, { pkValue, nextPkValueReduceTime: nextPKValueReduceTime });
        dispatch(MessageDef.DUNGEON_PK_UPDATE);
      });
  }
}
