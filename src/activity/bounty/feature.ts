import { feature } from '../../core/modules/feature';
import { BountyWelfarePanel } from './BountyWelfarePanel';

/** Rewards for jade that is spent. */
export const bounty = feature({
  red: {
    BountyWelfare: BountyWelfarePanel.checkShowRedPoint,
  },
});
