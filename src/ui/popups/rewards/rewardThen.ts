import { GetRewardView } from './GetRewardView';
import type { RewardInfo } from './rewardList';

/**
 * Shows rewards and then calls `next` exactly once: after the player closes them, or immediately if nothing is shown, for example in power
 * saving mode.
 */
export function rewardThen(reward: RewardInfo, next: () => void, merge = true): void {
  let isOver = false;
  const goOn = (): void => {
    if (!isOver) next();
    isOver = true;
  };
  const { length } = GetRewardView.viewStack;
  GetRewardView.Open(reward, goOn, merge);
  if (GetRewardView.viewStack.length === length) goOn();
}
