import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../../../activity/base/BaseActivityData';
import { BoxState, boxState, mixedPage, type ScoreBox } from '../../../activity/base/milestones';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { whenFree } from '../../../ui/interruptions';
import { rewardList } from '../../../ui/popups/rewards/rewardList';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { BOAT, costOf, DRAWS, type DrawRow, drawRow, keyScore, LIMITED, Step, Times, untilSure, WAITED } from './rules';

const PAY = 30033778; // 花费{0}灵玉，把{1}只{2}？
const IS_FULL = 30040014; // 英灵殿快住满了，先整理一下吧
const IS_OVER = 30033519; // 活动已结束
/** Text ids for a single boat and for several boats. */
const PUT = 30033773; // 放入星河
const MARKS = 3;

/** Event with boats that bring heroes. `score` counts the boats, `record` is the chosen hero. */
export class ActivityLimitValhallaData extends BaseActivityData {
  override activityType = LIMITED;
  /** True while any request of this event is pending. */
  private isBusy = false;

  override getConfig(): DrawRow | undefined {
    return drawRow(GameModules.Config, this.id);
  }

  /** Index of the chosen hero. */
  GetSelectRewardIdx(): number {
    return this.record;
  }

  get chosen(): number {
    return this.getConfig()?.selectRewards[this.record]?.id ?? 0;
  }

  /** Number of boats until the chosen hero is guaranteed. */
  get untilSure(): number {
    const row = this.getConfig();
    return row ? untilSure(row, this.getRecordsCount(WAITED)) : 0;
  }

  /** Three score rewards: the first group that was not claimed completely. */
  GetMarkDataList(count = MARKS): ScoreBox[] {
    return mixedPage(this.id, (score) => boxState(this, score), count);
  }

  get keyScore(): number {
    return keyScore(GameModules.Config, this.id, this.score);
  }

  /** Shows score rewards normally, but drawn heroes in their own window. */
  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    const { score, recordList } = this;
    const drawn = recordList.length === (record.recordList?.length ?? 0) && message?.rewardInfo;
    super.updateActvityData(record, drawn ? null : message);
    const isSingle = this.score - score === 1;
    if (drawn) whenFree(() => openWindow('LimitValhallaRewardView', rewardList(drawn, false), isSingle));
  }

  get hasMark(): boolean {
    return this.GetMarkDataList().some(({ state }) => state === BoxState.Waiting);
  }

  // ---- draws

  /** Undefined while a draw is free. `isShown` returns the price in boats for display. */
  getCostData(times: Times, isShown = false): Stack | undefined {
    const row = this.getConfig();
    return row && costOf(row, this.records, times, (id) => GameModules.ItemModel.GetItemCount(id), isShown);
  }

  needsNoJade = (times: Times): boolean => this.getCostData(times)?.id !== Item.Jade;

  /** Whether a draw is possible without jade. */
  get hasDraw(): boolean {
    return [Times.Once, Times.Many].some(this.needsNoJade);
  }

  /** Asks for a confirmation before jade is used. */
  drawClick(times: Times): void {
    const cost = this.getCostData(times);
    const count = DRAWS[times];
    if (this.isBusy || !this.isOpen()) return;
    if (cost && !GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) return;
    if (GameModules.ValhallaModel.checkBagIsFull(count)) {
      tip(IS_FULL);
      return;
    }
    const func = (): unknown => this.operate(Step.Draw, times, 0);
    if (cost?.id !== Item.Jade) func();
    else {
      const boats = text(GameModules.Config.AssetsConfig?.[BOAT]?.name ?? 0) + text(PUT + times);
      UserWarn.ins().showCheckBox('LimitValhalla', text(PAY, cost.count, count, boats), { func }, null, 'checkBox');
    }
  }

  /** Whether the event is open. Tells the player why not. */
  private isOpen(): boolean {
    if (!this.checkActivityAvailable(true)) return false;
    if (this.getActivityTimeRemaining() > 0) return true;
    tip(IS_OVER);
    return false;
  }

  claim(score: number): void {
    if (this.isOpen()) GameModules.ActivityModel.claimOne(this.id, Step.Claim, 0, score);
  }

  /** Sends a request. Returns false while another one is pending. */
  operate(step: Step, index: number, param: number, done?: () => void): boolean {
    if (this.isBusy || !this.isOpen()) return false;
    this.isBusy = true;
    const release = (): void => {
      this.isBusy = false;
    };
    const answered = (): void => {
      release();
      done?.();
    };
    GameModules.ActivityModel.sendActivityOperate(this.id, step, index, param, answered, release);
    return true;
  }
}
BaseActivityData.Type(LIMITED)(ActivityLimitValhallaData);
