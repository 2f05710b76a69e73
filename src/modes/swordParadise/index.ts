export * from './feature';
export { SwordParadiseMainView } from './SwordParadiseMainView';
export { SwordParadiseRankPanel, SwordParadiseRewardPanel, SwordParadiseRewardWin } from './SwordParadiseRewardWin';
