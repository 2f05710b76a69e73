export { ActivityBountyWelfarData, BountyWelfareCell, BountyWelfarePanel } from './BountyWelfarePanel';
export { bounty } from './feature';
export { OldPlayerRewardPanel } from './OldPlayerRewardPanel';
