import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { PushName, Told } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { CommonBuyItemPanel } from '../../ui/trade/CommonBuyItemPanel';
import type { ActivityRow } from './tables';

/** Activity data from the server. The meaning of the numbers depends on the kind. */
export interface ActivityRecord {
  id: number;
  /** In ms. */
  startTime?: number;
  endTime?: number;
  score?: number;
  record?: number;
  recordList?: number[];
  records?: Record<number, number>;
  /** Number of purchases by shop entry. */
  buyRecords?: Record<number, number>;
  /** Additional data of some kinds. */
  // biome-ignore lint/suspicious/noExplicitAny: each kind has its own
  extra?: any;
}

/** An activity update with the rewards for the player. Some kinds contain more data. */
export interface ActivityNews {
  data: ActivityRecord;
  rewardInfo?: RewardInfo;
}

type DataClass<Data extends BaseActivityData = BaseActivityData> = new () => Data;
/** Handlers for pushes that concern only one kind of activity. They are called with the data of the activity. */
type Hears<Data> = { [Name in PushName]?: (data: Data, message: Told<Name>) => void };

const CLOSED = 30033519; // 活动已结束
const SOLD_OUT = 30020187; // 已售罄
const DAY = 86_400_000;
const kinds = new Map<number, { Data: DataClass; hears: Hears<never> }>();
/** The first kind of each class. */
const typeOf = new Map<DataClass, number>();

export const activityRow = (id: number): ActivityRow | undefined => GameModules.Config.ActivityConfig?.[id];

/** Base of all activities: duration, conditions and the player's progress. */
export class BaseActivityData {
  activityType = 0;
  id = 0;
  startTime = 0;
  endTime = 0;
  score = 0;
  record = 0;
  recordList: number[] = [];
  records: Record<number, number> = {};
  buyRecords: Record<number, number> = {};
  extra: ActivityRecord['extra'];
  /** True after the server has ended the activity. */
  isClose = false;

  /** Registers a class as the data of a kind of activity, with handlers for additional pushes. */
  static Type =
    <Data extends BaseActivityData>(type: number, hears: Hears<Data> = {}) =>
    (data: DataClass<Data>): void => {
      if (kinds.has(type)) throw new Error(`重复的活动数据类型${type}`);
      kinds.set(type, { Data: data, hears: hears as Hears<never> });
      if (!typeOf.has(data)) typeOf.set(data, type);
    };

  static createDataByType(type: number): BaseActivityData | undefined {
    const kind = kinds.get(type);
    return kind && new kind.Data();
  }

  /** The running activity of this kind. */
  static getActivityData<Data extends BaseActivityData>(this: DataClass<Data>): Data | null {
    return GameModules.ActivityModel.getFirstAvailableActivityByType(typeOf.get(this) ?? 0);
  }

  initActvityData(): void {}

  dayUpdate(): void {}

  /** Called after each payment while the activity runs. */
  onPaid(_payId: number): void {}

  /** Whether an update belongs to another run than the stored data. Call it before they are replaced. */
  protected isNewRun({ startTime }: ActivityRecord): boolean {
    return (startTime || 0) !== this.startTime;
  }

  /** Updates the stored data. `message` is null if the data came with the list of all activities. */
  updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    const endTime = record.endTime || 0;
    // A closed activity can start again or be extended.
    if (this.isNewRun(record) || endTime > this.endTime) this.isClose = false;
    this.id = record.id;
    this.startTime = record.startTime || 0;
    this.endTime = endTime;
    this.score = record.score || 0;
    this.record = record.record || 0;
    this.recordList = record.recordList ?? [];
    this.records = record.records ?? {};
    this.buyRecords = record.buyRecords ?? {};
    this.extra = record.extra;
    if (message?.rewardInfo) this.showRewards(message.rewardInfo);
  }

  /** Override if rewards are shown differently or not at all. */
  protected showRewards(rewards: RewardInfo): void {
    GetRewardView.Open(rewards);
  }

  addScore(count: number): void {
    this.score += count;
  }

  /** Whether the player can use the activity. Also true after its end, since some windows stay open longer. */
  checkActivityAvailable(showTip = false): boolean {
    if (this.isClose && showTip) tip(CLOSED);
    if (this.isClose || AppInfo.ckState) return false;
    return GameModules.UnlockSystem.checkConditions(activityRow(this.id)?.conditions);
  }

  getActivationStage(): number {
    return this.record;
  }

  checkActivityRecharge(rechargeId: number): boolean {
    return this.recordList.includes(rechargeId);
  }

  getActivityStartTime(): number {
    return this.startTime;
  }

  getActivityEndTime(): number {
    return this.endTime;
  }

  getActivityTimeRemaining(): number {
    return Math.max(0, this.getActivityEndTime() - GameModules.GameServer.serverTimeMilli);
  }

  /** False without an end time: such activities last until the server ends them. */
  hasEnded(): boolean {
    const end = this.getActivityEndTime();
    return end > 0 && end <= GameModules.GameServer.serverTimeMilli;
  }

  getActivityScore(): number {
    return this.score;
  }

  getActivityRecord(): number {
    return this.record;
  }

  getBuyRecordCount(shopId: number): number {
    return this.buyRecords[shopId] ?? 0;
  }

  /** Opens the dialog to buy a shop entry, or tells the player that it is sold out. The activity can set its own limit. */
  offer(shopId: number): void {
    const isOwn = !!GameModules.Config.ActivityShopConfig?.[this.id]?.[shopId];
    if (!CommonBuyItemPanel.show(shopId, 1, isOwn ? this : null)) tip(SOLD_OUT);
  }

  getRecordsCount(key: number): number {
    return this.records[key] ?? 0;
  }

  /** Row in the table of its kind. */
  getConfig(): unknown {
    const tables = GameModules.Config as unknown as Record<string, Record<number, unknown> | undefined>;
    return tables[`Activity${this.activityType}Config`]?.[this.id];
  }

  /** Day number, starting with 1. */
  getDay(): number {
    return Math.ceil((GameModules.GameServer.serverTimeMilli - this.startTime) / DAY);
  }

  // ---- settings stored on the device

  getActivitySettingKeyPrefix(): string {
    return `${Util.getUserSerialInfo()}ActivityType${this.activityType}Id${this.id}Content:`;
  }

  getActivitySetting(key: string, otherwise: string): string {
    return storage.getItem(this.getActivitySettingKeyPrefix() + key) || otherwise;
  }

  setActivitySetting(key: string, value: string): void {
    storage.setItem(this.getActivitySettingKeyPrefix() + key, value);
  }
}

/** Pushes for a single kind of activity: name, kind and handler. */
export const heardByKinds = (): [name: PushName, type: number, hear: (data: never, message: never) => void][] =>
  [...kinds].flatMap(([type, { hears }]) =>
    Object.entries(hears).map(([name, hear]) => [name as PushName, type, hear] as never),
  );
