import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { GameUtil } from '../../ui/values/GameUtil';

/** Item that represents luck points, which increase the probability of a multiplier. */
const POINTS = 116;

/** Shows multiplied rewards twice: the normal amount, and the additional amount with a mark. */
export function showMultiplied(rewardInfo: RewardInfo, points = 0, factor = 1): void {
  const added = points > 0 ? [{ id: POINTS, count: points }] : [];
  const items = [...added, ...GameUtil.minifyItemList(rewardInfo.items ?? [])];
  if (factor <= 1) {
    GetRewardView.Open({ ...rewardInfo, items });
    return;
  }
  const single = items.map(({ id, count }) => ({ id, count: Math.floor(count / factor) }));
  const gain = single.map((one) => ({ ...one, isDouble: true }));
  GetRewardView.OpenWithItemIconDatas([...single, ...gain], null, false, true, false);
}
