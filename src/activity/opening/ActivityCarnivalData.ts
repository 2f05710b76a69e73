import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import { type Milestone, rewardState } from '../../ui/progress/MilestoneBar';
import { canBuy, type PackRow, packRows } from '../../ui/shop/packs';
import { BaseActivityData } from '../base';
import { type DayGift, type ExchangeRow, OPENING, Step } from './rules';

const TOO_MANY = 30033526; // 兑换次数不足
const TOO_DEAR = 30033525; // 庆典值不足
const LOOKED = 'OpeningCelebrationShop';

type Done = (() => void) | null;

/** An exchange, and how often the player has made it. */
export interface Exchange extends ExchangeRow {
  curCount: number;
}

/**
 * Opening event. `score` counts all points ever earned, `record` those not spent yet, `recordList` contains the claimed rewards, `records`
 * the numbers of exchanges.
 */
export class ActivityCarnivalData extends BaseActivityData {
  override activityType = OPENING;
  private isBusy = false;

  /** The activity if it has time left. */
  static getRunning(): ActivityCarnivalData | null {
    const data = ActivityCarnivalData.getActivityData();
    return data && data.getActivityTimeRemaining() > 0 ? data : null;
  }

  // ---- points

  getOpeningCelebrationMaxScore(): number {
    return this.score;
  }

  getOpeningCelebrationCurScore(): number {
    return this.record;
  }

  checkOpeningCelebrationReward(place: number): boolean {
    return this.recordList.includes(place);
  }

  get steps(): (Milestone & { place: number })[] {
    return Object.entries(GameModules.Config.Activity5RewardConfig?.[this.id] ?? {}).flatMap(([key, row]) => {
      const place = Number(key);
      if (!row) return [];
      return [
        { ...row, place, state: rewardState(this.score >= row.score, this.checkOpeningCelebrationReward(place)) },
      ];
    });
  }

  sendOpeningCelebrationReward(place: number, needScore: number, done: Done = null): void {
    if (!this.checkActivityAvailable() || this.checkOpeningCelebrationReward(place) || this.score < needScore) return;
    GameModules.ActivityModel.claimOne(this.id, Step.Claim, place, 0, done ?? undefined);
  }

  // ---- exchanges

  getExchangeCount(index: number): number {
    return this.getRecordsCount(index);
  }

  /** Available exchanges first. */
  get exchanges(): Exchange[] {
    const rows = records(GameModules.Config.Activity5Config?.[this.id]);
    const isOver = ({ curCount, count }: Exchange): number => Number(curCount >= count);
    return rows
      .map((row) => ({ ...row, curCount: this.getExchangeCount(row.index) }))
      .sort((a, b) => isOver(a) - isOver(b) || a.index - b.index);
  }

  sendExchangeReward(activity: number, index: number, count = 1, done: Done = null): void {
    const row = GameModules.Config.Activity5Config?.[activity]?.[index];
    if (!row || !this.checkActivityAvailable()) return;
    const many = Math.max(1, count);
    if (this.getExchangeCount(index) + many > row.count) tip(TOO_MANY);
    else if (row.cost * many > this.record) tip(TOO_DEAR);
    else this.send(Step.Exchange, index, many, done);
  }

  /** Sends one request at a time. Ignores taps until the reply arrives. */
  private send(module: Step, index: number, param: number, done: Done): void {
    if (this.isBusy) return;
    this.isBusy = true;
    const release = (): void => {
      this.isBusy = false;
    };
    const answered = (): void => {
      release();
      done?.();
    };
    GameModules.ActivityModel.sendActivityOperate(this.id, module, index, param, answered, release);
  }

  // ---- daily gifts

  /** Day → offers that are available from then on. */
  get dayGiftMap(): Record<number, DayGift[]> {
    const days: Record<number, DayGift[]> = {};
    for (const gift of records(GameModules.Config.Activity5GiftConfig?.[this.id])) {
      days[gift.day] ??= [];
      days[gift.day].push(gift);
    }
    return days;
  }

  packsOf(day: number): PackRow[] {
    return packRows(this.dayGiftMap[day] ?? [], (shopId) => this.getBuyRecordCount(shopId), this.id);
  }

  isDayOpen(day: number): boolean {
    return GameModules.GameServer.serverOpenDay >= day;
  }

  isSoldOut(day: number): boolean {
    return !this.packsOf(day).some(canBuy);
  }

  /** Whether a new day is highlighted: until the player has viewed it. The first day is never highlighted. */
  isDayNew(day: number): boolean {
    return day > 1 && this.isDayOpen(day) && storage.getItem(keyOf(day)) !== '1';
  }

  lookAt(day: number): void {
    storage.setItem(keyOf(day), '1');
  }
}
BaseActivityData.Type(OPENING)(ActivityCarnivalData);

const keyOf = (day: number): string => Util.getUserSerialInfo() + LOOKED + day;
