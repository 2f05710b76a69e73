export { ActivityBountyWelfarData, BountyWelfareCell, BountyWelfarePanel } from './BountyWelfarePanel';
export * from './feature';
export { OldPlayerRewardPanel } from './OldPlayerRewardPanel';
