import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/rows';
import { byPriority, hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { tasksWait } from '../../ui/tasks/TaskList';
import { ActivityModel, BaseActivityData } from '../base';
import { type ExchangeRow, exchangesOf, KITES, type KitesRow, openLayer, trackOf } from './rules';

/** The kite festival. `score` contains the total wind, `record` that of today. */
export class ActivityKiteGiftData extends BaseActivityData {
  override activityType = KITES;

  /** The activity if it has time left. */
  static getRunning(): ActivityKiteGiftData | null {
    const data = ActivityKiteGiftData.getActivityData();
    return data && data.getActivityTimeRemaining() > 0 ? data : null;
  }

  override getConfig(): KitesRow | undefined {
    return GameModules.Config.Activity26TypeConfig?.[this.id];
  }

  get taskType(): number {
    return ActivityModel.getActivityTaskType(this.id);
  }

  // ---- wind points

  get track(): ReturnType<typeof trackOf> {
    return trackOf(GameModules.Config, this.id, this);
  }

  /** Points of the current round. */
  getCurScore(): number {
    return this.track.points;
  }

  getCurTurn(): number {
    return this.track.turn;
  }

  getMaxTurn(): number {
    return this.track.turns;
  }

  checkIsReceive(score: number): boolean {
    return this.getRecordsCount(score) >= this.getCurTurn();
  }

  getCurDailyScore(): number {
    return this.record;
  }

  get dailyMost(): number {
    return this.getConfig()?.scoreMax ?? 0;
  }

  /** Whether a finished task is unclaimed and its wind would still count. */
  tasksWait(): boolean {
    const { points, length } = this.track;
    return points < length && this.record < this.dailyMost && tasksWait(this.taskType);
  }

  // ---- exchange

  private get exchanges(): ExchangeRow[] {
    return exchangesOf(GameModules.Config, this.id);
  }

  get curLayer(): number {
    return openLayer(this.exchanges, this);
  }

  /** Layer → its offers. */
  get layerMap(): Map<number, ExchangeRow[]> {
    const { exchanges } = this;
    const layers = new Set(exchanges.map(({ index }) => index));
    return new Map([...layers].map((layer) => [layer, exchanges.filter(({ index }) => index === layer)]));
  }

  /** Additional reward of a layer. Servers decide when they give it, so that it stays visible. */
  bonusOf(layer: number): Stack | undefined {
    return this.layerMap.get(layer)?.find(({ extraRewards }) => extraRewards?.length)?.extraRewards?.[0];
  }

  /** Items needed for the exchange. */
  get costIds(): number[] {
    return [...new Set(this.exchanges.map(({ cost }) => cost.id))].sort((a, b) => a - b);
  }

  // ---- shop

  /** Available packs first, then by the shop's order. */
  get packs(): PackRow[] {
    const offers = records(GameModules.Config.ActivityShopConfig?.[this.id]);
    return packRows(offers, (shopId) => this.getBuyRecordCount(shopId), this.id).sort(byPriority);
  }

  hasFree(): boolean {
    return hasFreePack(this.packs);
  }
}
BaseActivityData.Type(KITES)(ActivityKiteGiftData);
