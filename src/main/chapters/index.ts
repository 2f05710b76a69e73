export { LevelChallengePanel } from './LevelChallengePanel';
export { LevelChapterReward, LevelChapterRewardItem } from './LevelChapterReward';
