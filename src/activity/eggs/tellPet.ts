import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** Shows the pets from eggs. Some may have been replaced because there was no space. */
export function tellPet(rewards: RewardInfo): void {
  if (!rewards.pets?.length) tip(say('灵宠已经没有空位，新来的随邮件寄来'));
  GetRewardView.Open(rewards);
  GetRewardView.CheckOpenSpGetView(rewards);
}
