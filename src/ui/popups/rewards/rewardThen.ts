import { GetRewardView } from './GetRewardView';
import type { RewardInfo } from './rewardList';

/** Shows rewards and then runs `next` once: after the player has closed them, or at once when nothing is shown, as during power saving. */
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
