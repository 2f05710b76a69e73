import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { whenFree } from '../../ui/interruptions';
import { openWindow } from '../../ui/windows';
import { type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import type { DrawNews } from './messages';
import { type BoxRow, type PoolRow, Step, SUIT_DRAW, type Times } from './rows';
import { boxesOf, keyOf, poolOf, poolsOf, scoreKey, wishKey } from './rules';

const IS_OVER = 30033519; // 活动已结束

/**
 * Draws for pairs of suits. Each pool has its own counters: `records` contains its draws (`scoreKey`) and the chosen outfit (`wishKey`),
 * `recordList` the claimed rewards (`keyOf`).
 */
export class ActivityFashionDrawData extends BaseActivityData {
  override activityType = SUIT_DRAW;
  /** True while any request of this event is pending. */
  private isBusy = false;

  /** Works for outfits and single pieces. */
  static checkIsOwn(id: number): boolean {
    const { FashionModel: looks, Config: tables } = GameModules;
    return tables.FashionDressConfig?.[id] ? looks.IsSuitActive(id) : looks.IsFashionActive(id);
  }

  getIndex = keyOf;

  get pools(): PoolRow[] {
    return poolsOf(GameModules.Config, this.id);
  }

  poolOf(type: number): PoolRow | undefined {
    return poolOf(GameModules.Config, this.id, type);
  }

  boxesOf(type: number): BoxRow[] {
    return boxesOf(GameModules.Config, this.id, type);
  }

  getMaxScore(type: number): number {
    return this.getRecordsCount(scoreKey(type));
  }

  checkIsRecord(type: number, score: number): boolean {
    return this.recordList.includes(keyOf(type, score));
  }

  checkIsHigherReward(type: number, itemId: number): boolean {
    return !!this.poolOf(type)?.rewardShow[1]?.some(({ id }) => id === itemId);
  }

  isBoxWaiting = ({ type, score }: BoxRow): boolean =>
    this.getMaxScore(type) >= score && !this.checkIsRecord(type, score);

  /** The rewards are shown as cards, even if the player has left the draw window. */
  override updateActvityData(record: ActivityRecord, message: DrawNews | null): void {
    const drawn = message?.drawn;
    super.updateActvityData(record, drawn ? null : message);
    if (drawn) whenFree(() => openWindow('FashionDrawSummonPanel', drawn.rewards, drawn.indexList, drawn.pool));
  }

  // ---- requests; they return false while another one is pending or if the player cannot pay

  sendDraw(type: number, times: Times, failed?: () => void): boolean {
    const cost = this.poolOf(type)?.cost[times];
    if (this.isBusy || !cost || !this.isOpen()) return false;
    return GameModules.ItemModel.checkItemEnough(cost.id, cost.count) && this.send(Step.Draw, type, times, failed);
  }

  sendBoxes(type: number): boolean {
    return !this.isBusy && this.isOpen() && this.send(Step.Boxes, type, 0);
  }

  /** The outfit that comes first when a draw hits the best rank; 0 for none. */
  wishOf(type: number): number {
    return this.getRecordsCount(wishKey(type));
  }

  sendWish(type: number, outfit: number): boolean {
    return !this.isBusy && this.isOpen() && this.send(Step.Wish, type, outfit);
  }

  /** Whether the event is open. Tells the player why not. */
  private isOpen(): boolean {
    if (!this.checkActivityAvailable(true)) return false;
    if (this.getActivityTimeRemaining() > 0) return true;
    tip(IS_OVER);
    return false;
  }

  private send(step: Step, type: number, param: number, failed?: () => void): boolean {
    this.isBusy = true;
    const release = (): void => {
      this.isBusy = false;
    };
    GameModules.ActivityModel.sendActivityOperate(this.id, step, type, param, release, () => {
      release();
      failed?.();
    });
    return true;
  }
}
BaseActivityData.Type(SUIT_DRAW)(ActivityFashionDrawData);
