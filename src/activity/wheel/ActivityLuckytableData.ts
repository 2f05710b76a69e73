import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { isOpen } from '../../ui/windows';
import { BaseActivityData } from '../base/BaseActivityData';
import { WHEEL, type WheelRow } from './rows';
import { type Spins, spinsLeft, spinsOf, toNextSpin, wheelAt, wheelsOf } from './rules';

/** Payments give spins. `score` is the amount paid, `record` the number of used spins. */
export class ActivityLuckytableData extends BaseActivityData {
  override activityType = WHEEL;

  private get wheels(): WheelRow[] {
    return wheelsOf(GameModules.Config, this.id);
  }

  getTimesConfigArray(): Spins[] {
    return spinsOf(GameModules.Config, this.id);
  }

  /** The next wheel. */
  get wheel(): WheelRow | undefined {
    return wheelAt(this.wheels, this.record + 1);
  }

  getNowTurn(): number {
    return this.wheel?.turn ?? 0;
  }

  getLastTimes(): number {
    return spinsLeft(this.getTimesConfigArray(), this.score, this.record);
  }

  getMaxTimes(): number {
    return spinsLeft(this.getTimesConfigArray(), Number.POSITIVE_INFINITY, 0);
  }

  getNextRecharge(): number {
    return toNextSpin(this.getTimesConfigArray(), this.score);
  }

  /** Shows the reward after the wheel has stopped; immediately if the window is closed or the reward has no field. */
  protected override showRewards(rewards: RewardInfo): void {
    const place = this.placeOf(rewards);
    if (place !== undefined && isOpen('LuckyTurntableView'))
      MessageCenter.ins().dispatchImmediate(MessageDef.ACTIVITY_LUCKY_TURNTABLE_UPDATE, place, rewards);
    else GetRewardView.Open(rewards);
  }

  /** Field of a reward on the current wheel. */
  private placeOf({ items = [] }: RewardInfo): number | undefined {
    const wheel = wheelAt(this.wheels, this.record);
    const [won] = items;
    if (!wheel || !won) {
      console.error(`该活动配置不存在！活动id: ${this.id}  轮数${this.record}`);
      return undefined;
    }
    const place = wheel.rewards.findIndex(({ id, count }) => id === won.id && count === won.count);
    if (place >= 0) return place;
    console.error(`未找到对应轮盘档位 奖励id： ${won.id}  奖励数量： ${won.count}`);
    return undefined;
  }
}
BaseActivityData.Type(WHEEL)(ActivityLuckytableData);
