import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import { buyPack } from '../../ui/shop/packs';
import {
  type ActivityNews,
  type ActivityRecord,
  activityRow,
  BaseActivityData,
  heardByKinds,
} from './BaseActivityData';
import type { ActivityRanking } from './messages';
import { mixedPage, type ScoreBox } from './milestones';
import { showMultiplied } from './multiplied';
import { taskListOf } from './tables';

const FUND = 1;
const IS_OVER = 30033519; // 活动已结束
/** Maximum time in ms between a reply and the update that follows it. */
const UPDATE_FOLLOWS = 200;
// biome-ignore lint/suspicious/noExplicitAny: each kind of activity has data of its own
type Data = any;

function isBefore(a: BaseActivityData, b: BaseActivityData): boolean {
  const isOver = a.hasEnded();
  return isOver === b.hasEnded() ? a.id < b.id : !isOver;
}

/** All activities sent by the server whose kinds the client knows. */
export class ActivityModel extends BaseSystem {
  private readonly activityDataMap = new Map<number, BaseActivityData>();
  /** Requests whose activity has not been updated yet. `next` is set when the reply has arrived. */
  private readonly waiting = new Set<{ id: number; next?: () => void }>();

  static getActivityTaskType = taskListOf;

  // ---- crossover with another game

  /** Whether there is one at all. The start screens need this before the server time is known. */
  static isLinkageWithoutTime = (): boolean => !!GameModules.Config.ActivityBaseConfig?.linkage;

  static isLinkage(): boolean {
    const { startTime, endTime } = GameModules.Config.ActivityBaseConfig?.linkage ?? { startTime: 0, endTime: 0 };
    const now = GameModules.GameServer.serverTimeMilli;
    return startTime <= now && now < endTime;
  }

  static checkShowMouseLinkage = (): boolean => ActivityModel.isLinkage();

  constructor() {
    super();
    this.regNetMsg(PushId.activities, this.OnActivityData);
    this.regNetMsg(PushId.activity, this.OnActivityDataUpdate);
    this.regNetMsg(PushId.activityEnds, this.onActivityClose);
    this.regNetMsg(PushId.activityRank, this.OnActivityRankInfo);
    this.regNetMsg(PushId.multiGift, this.OnActiviyMultiGiftDataUpdate);
    for (const [name, type, hear] of heardByKinds())
      this.regNetMsg<number>(PushId[name], (message) => {
        const id = message.id || message.data?.id;
        const data = id ? this.getActivityDataById(id) : this.getFirstAvailableActivityByType(type);
        if (data) hear(data as never, message as never);
        this.tell(id ?? data?.id ?? 0);
      });
    MessageCenter.ins().addListener(MessageDef.PLAYER_DAY_UPDATE, this.onPlayerDayUpdate, this);
    MessageCenter.ins().addListener(MessageDef.GAME_SERVER_UPDATE_DAY, this.onServerDayUpdate, this);
    MessageCenter.ins().addListener(MessageDef.Recharge_Info_Update, this.onPaid, this);
  }

  // ---- queries

  getActivityDataById(id: number): Data {
    return this.activityDataMap.get(id);
  }

  getActivityDataByType(type: number): Data[] {
    return [...this.activityDataMap.values()].filter(({ activityType }) => activityType === type);
  }

  /** The activity of a type with the lowest id. Prefers running ones to finished ones. Red dots ask this very often. */
  getFirstAvailableActivityByType(type: number): Data {
    let first: BaseActivityData | null = null;
    this.activityDataMap.forEach((data) => {
      if (data.activityType === type && data.checkActivityAvailable() && (!first || isBefore(data, first)))
        first = data;
    });
    return first;
  }

  /** The growth fund of a kind, from 1 to 6. Prefers an open one. */
  GetFundDataByType(kind: number): Data {
    const typeOf = ({ id, record }: BaseActivityData) => GameModules.Config.Activity1TypeConfig?.[id]?.[record]?.type;
    const funds = this.getActivityDataByType(FUND).filter((data) => !data.isClose && typeOf(data) === kind);
    return funds.find((data) => data.checkActivityAvailable()) ?? funds[0] ?? null;
  }

  /** The page of score rewards with the first unclaimed one. `stateOf` returns 1 for claimed rewards. */
  getScoreShowDataList(id: number, stateOf: (score: number) => number, pageSize = 5): ScoreBox[] {
    return mixedPage(id, stateOf, pageSize);
  }

  // ---- pushes

  CreateActivityData(record: ActivityRecord): BaseActivityData | undefined {
    const row = activityRow(record.id);
    if (!row) {
      console.error('该活动配置不存在！活动id:', record.id);
      return undefined;
    }
    const data = this.activityDataMap.get(record.id) ?? BaseActivityData.createDataByType(row.activityType);
    if (!data) {
      console.log('未定义的活动数据结构', row.activityType);
      return undefined;
    }
    data.updateActvityData(record, null);
    data.initActvityData();
    this.activityDataMap.set(record.id, data);
    return data;
  }

  /** Replaces all activities. Removes those that ended during a lost connection or belonged to another player. */
  private OnActivityData({ list }: { list: ActivityRecord[] }): void {
    const running = new Set(list.map(({ id }) => id));
    for (const id of this.activityDataMap.keys()) if (!running.has(id)) this.activityDataMap.delete(id);
    for (const record of list) this.CreateActivityData(record);
    dispatch(MessageDef.ACTIVITY_INIT_DATA);
  }

  private OnActivityDataUpdate(message: ActivityNews): void {
    const { data: record } = message;
    const known = this.activityDataMap.get(record.id);
    if (known) known.updateActvityData(record, message);
    else this.CreateActivityData(record);
    this.endWaiting(record.id);
    this.tell(record.id);
  }

  private OnActivityRankInfo(ranking: ActivityRanking): void {
    dispatch(MessageDef.ACTIVITY_INFO_RANK_INFO, ranking);
  }

  private OnActiviyMultiGiftDataUpdate(message: PushOf<typeof PushId.multiGift>): void {
    const { rewardInfo, ...news } = message;
    this.OnActivityDataUpdate(news);
    if (rewardInfo) showMultiplied(rewardInfo, message.addRecord, message.multi);
  }

  private onActivityClose({ id }: { id: number }): void {
    const data = this.activityDataMap.get(id);
    if (data) data.isClose = true;
    this.endWaiting(id);
    this.tell(id);
  }

  /** Other pushes of a kind may arrive before the update, so they do not end the waiting. */
  private endWaiting(id: number): void {
    for (const one of this.waiting)
      if (one.id === id) {
        this.waiting.delete(one);
        one.next?.();
      }
  }

  private tell(id: number): void {
    const row = activityRow(id);
    if (!row) return;
    dispatch(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${row.activityType}`);
    dispatch(`${MessageDef.ACTIVITY_INFO_UPDATE}${id}`);
  }

  private onPlayerDayUpdate(): void {
    for (const data of this.activityDataMap.values()) data.dayUpdate();
  }

  private onPaid(payId?: number): void {
    if (!payId) return;
    for (const data of this.activityDataMap.values()) if (!data.hasEnded()) data.onPaid(payId);
  }

  private onServerDayUpdate(): void {
    GameModules.TemporaryRecordsModel?.setLoginRecord('LinkageEmoji', false);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  // ---- requests

  /**
   * Sends a request to an activity. The meaning of `module`, `index` and `param` depends on its kind. `done` runs after the reply and the
   * update with the changes, in whatever order they arrive. `failed` runs after a refusal or timeout: unlock the window there.
   */
  sendActivityOperate(
    id: number,
    module: number,
    index: number,
    param: number | null,
    done?: (() => void) | null,
    failed?: () => void,
    content?: string,
  ): void {
    const fields = { id, module, index, param, ...(content !== undefined && { content }) };
    const updated = this.whenUpdated(id);
    this.ask(RequestId.activityOperate, fields, {}, () => updated(() => done?.()), failed);
  }

  /**
   * Claims or buys one of several rows of an activity. A second tap on the same row does nothing until the reply arrives, while other rows
   * can be claimed. `done` runs like that of `sendActivityOperate`.
   */
  claimOne(id: number, module: number, index = 0, param = 0, done?: () => void): void {
    const updated = this.whenUpdated(id);
    this.askPerRow(RequestId.activityOperate, { id, module, index, param }, {}, () => updated(() => done?.()));
  }

  /**
   * For requests that change an activity: servers may send the update before or after the reply. Call this before the request, and its
   * result after the reply: `next` then runs with the new data.
   */
  whenUpdated(id: number): (next: () => void) => void {
    const wait: { id: number; next?: () => void } = { id };
    this.waiting.add(wait);
    return (next) => {
      const goOn = (): void => {
        this.waiting.delete(wait);
        TimerManager.ins().removeAll(wait);
        next();
      };
      if (!this.waiting.has(wait)) {
        next();
        return;
      }
      wait.next = goOn;
      TimerManager.ins().doTimer(UPDATE_FOLLOWS, 1, goOn, wait);
    };
  }

  /**
   * Wraps `buy` for a question about a purchase for money. If the activity that sells the entry now has ended before the player answers, he is
   * only told so.
   */
  untilEnd<Args extends unknown[]>(shopId: number, buy: (...args: Args) => void): (...args: Args) => void {
    const sells = ({ id }: BaseActivityData) =>
      records(GameModules.Config.ActivityShopConfig?.[id]).some((offer) => offer.shopId === shopId);
    const isOver = (data: BaseActivityData) => data.isClose || data.hasEnded();
    const seller = [...this.activityDataMap.values()].find((data) => !isOver(data) && sells(data));
    return (...args) => (seller && isOver(seller) ? tip(IS_OVER) : buy(...args));
  }

  /** Buys an offer of an activity. Returns false if it does not exist. */
  sendBuyItem(_activity: number, shopId: number, _isExchange = false): boolean {
    return buyPack(shopId);
  }
}
