/*
 * Holds what the client knows about the password lottery. Requests leave through ask, and the
 * answers come back as pushes, which the registration at the end hands to the matching handler to
 * be stored. The getters then combine these stored answers with the configured days and the
 * player's records. Counts and passwords share the key made by keyOf from task and day, while
 * drawn numbers and winners are kept by day. A winner waits in its field until the main view is
 * open.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { dayOfEvent } from '../../core/dates/days';
import { GameModules } from '../../core/modules/GameModules';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import type { PushId, PushOf } from '../../net/protocol/messages';
import type { Stack } from '../../ui/rows';
import { TaskStatus } from '../../ui/tasks/rules';
import { isOpen, openInTurn } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import type { Writer } from './messages';
import { type DayRow, PASSWORDS, Step } from './rows';
import { daysOf, keyOf, lastDrawn, ofKey, rewardsOf, tierOf } from './rules';

/**
 * Lottery event: each daily task allows one password (a number). Those closest to the number drawn at midnight win. `records` contains the
 * player's passwords by task and day (`keyOf`).
 */
export class ActivitySecretTreasureData extends BaseActivityData {
  override activityType = PASSWORDS;
  numCount: Record<number, number> = {};
  /**
   * Undefined until an answer has arrived, and an empty array if the answer contains nobody.
   */
  someList: Writer[] | undefined;
  rankRecord: Record<number, { value: number }[]> = {};
  rankMap: Record<number, Writer[]> = {};
  /** Winner to be announced. */
  winner: Writer | undefined;

  override initActvityData(): void {
    this.dayUpdate();
    // Catches up on a winner who was reported while the main view was closed.
    MessageCenter.ins().addListener(MessageDef.OPEN_MAIN_VIEW, this.announce, this);
  }

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    // The event can return with other numbers.
    if (this.isNewRun(record)) Object.assign(this, { numCount: {}, someList: undefined, rankRecord: {}, rankMap: {} });
    super.updateActvityData(record, message);
  }

  override dayUpdate(): void {
    // Outside the event nothing is requested.
    if (!this.checkActivityAvailable()) return;
    this.ask(Step.Counts);
    const last = lastDrawn(this.curDay, this.getDayRows().length);
    // Asks for the announcement only if the player entered a password on the last drawn day. A
    // stored 0 does not count as one.
    if (Object.values(this.recordsMap[last] ?? {}).some((password) => password)) this.ask(Step.Announce);
  }

  private ask(step: Step, index = 0): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, step, index, 0);
  }

  /** Requests the winners. Windows that wait for them redraw when the activity is updated. */
  askForWinners(): void {
    this.ask(Step.Winners);
  }

  askForOthers(day: number, task: number): void {
    // Cleared before the request, so that the list of another task or day is not shown while the
    // answer is on its way.
    this.someList = undefined;
    this.ask(Step.Same, keyOf(task, day));
  }

  // ---- pushes

  onActivitySelectTreasureExtra({ numCount, someList }: PushOf<typeof PushId.treasureCounts>): void {
    // A push with counts alone leaves the list untouched. One with neither field is taken as an
    // empty list, so that a window waiting for it does not wait on.
    if (numCount) this.numCount = numCount;
    if (someList || !numCount) this.someList = someList ?? [];
  }

  onActivitySelectTreasureRecord({ rankRecord }: PushOf<typeof PushId.treasureRecord>): void {
    this.rankRecord = rankRecord;
  }

  onActivitySelectTreasureRank({ rankMap }: PushOf<typeof PushId.treasureRank>): void {
    this.rankMap = rankMap;
  }

  onActivitySelectTreasureResult({ winner }: PushOf<typeof PushId.treasureResult>): void {
    this.winner = winner;
    // With the main panel closed, the winner is only kept, and the listener from initActvityData
    // announces him later.
    if (isOpen('MainPanel')) this.announce();
  }

  private announce(): void {
    const { winner } = this;
    if (!winner) return;
    // Cleared before the window is queued, so that opening the main view again does not repeat the
    // announcement.
    this.winner = undefined;
    openInTurn(PopUpTurn.Result, 'SecretTreasureResultShow', winner);
  }

  // ---- days

  getDayRows(): DayRow[] {
    return daysOf(GameModules.Config, this.id);
  }

  getDayRow(day: number): DayRow | undefined {
    return GameModules.Config.Activity30Config?.[this.id]?.[day];
  }

  get curDay(): number {
    // Counts from the start of the event by the server's clock, so the device's clock has no
    // influence.
    return dayOfEvent(this.startTime, GameModules.GameServer.serverTimeMilli);
  }

  checkIsUnLock(day: number): boolean {
    // Today and all earlier days are unlocked.
    return this.curDay >= day;
  }

  get taskList(): Record<number, number[]> {
    // Joins ordinary and recharge tasks, in this order, and builds the map anew on each access.
    return Object.fromEntries(this.getDayRows().map((row) => [row.index, [...row.task, ...row.rechargeTask]]));
  }

  getTaskList(day: number): number[] {
    return this.taskList[day] ?? [];
  }

  get rewardsMap(): Record<number, Record<number, Stack[]>> {
    return Object.fromEntries(this.getDayRows().map((row) => [row.index, rewardsOf(row)]));
  }

  getReward(day: number, tier: number): Stack[] | undefined {
    // Undefined if the day or the tier is not configured.
    return this.rewardsMap[day]?.[tier];
  }

  // ---- passwords

  /** Day → task → password. */
  get recordsMap(): Record<number, Record<number, number>> {
    const map: Record<number, Record<number, number>> = {};
    for (const [key, password] of Object.entries(this.records)) {
      const { task, day } = ofKey(Number(key));
      // Adds to the day's earlier entries instead of replacing them: passwords 7 for task 1 and 9
      // for task 2 of day 3 become { 3: { 1: 7, 2: 9 } }.
      map[day] = { ...map[day], [task]: password };
    }
    return map;
  }

  getPassword(day: number, task: number): number {
    return this.getRecordsCount(keyOf(task, day));
  }

  /** Whether the player has already entered this password today. */
  checkSomePassword(password: number): boolean {
    // Compares only with today's passwords, so a number used on another day can be entered again.
    return Object.values(this.recordsMap[this.curDay] ?? {}).includes(password);
  }

  getSomePasswordcount(day: number, task: number): number {
    return this.numCount[keyOf(task, day)] ?? 0;
  }

  /** Whether a task of today is finished and its password was not entered yet. */
  isWaiting(): boolean {
    const today = this.curDay;
    return this.getTaskList(today).some((id) => {
      const task = GameModules.TaskModel.getActivityTaskDataById(this.id, id);
      // Any status from Done upwards counts, and a task without data is skipped. A password of 0
      // means that none was entered.
      return !!task && task.status >= TaskStatus.Done && !this.getPassword(today, id);
    });
  }

  // ---- results

  /** 0 if not drawn yet. */
  getCurDayRewardPassword(day: number): number {
    // The first entry of the day's record supplies the drawn number.
    return this.rankRecord[day]?.[0]?.value ?? 0;
  }

  getMyRankRecordQuality(day: number, password: number): number {
    const winners = this.rankMap[day];
    // Gives 0 as long as no winners are stored for the day, so before askForWinners is answered a
    // 0 does not yet mean that the player lost.
    return winners?.length ? tierOf(winners, GameModules.ActorModel.actorID, password) : 0;
  }
}
// Links the activity type to this class and each push to its handler. A new kind of push needs an
// entry here to reach the data.
BaseActivityData.Type<ActivitySecretTreasureData>(PASSWORDS, {
  treasureCounts: (data, message) => data.onActivitySelectTreasureExtra(message),
  treasureRecord: (data, message) => data.onActivitySelectTreasureRecord(message),
  treasureRank: (data, message) => data.onActivitySelectTreasureRank(message),
  treasureResult: (data, message) => data.onActivitySelectTreasureResult(message),
})(ActivitySecretTreasureData);
