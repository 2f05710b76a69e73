import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** Presents the pet of an egg. For some there was no room. */
export function tellPet(rewards: RewardInfo): void {
  if (!rewards.pets?.length) tip(say('灵宠已经没有空位，新来的随信寄来'));
  GetRewardView.Open(rewards);
  GetRewardView.CheckOpenSpGetView(rewards);
}
