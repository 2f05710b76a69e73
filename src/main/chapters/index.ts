export { LevelChallengePanel, LevelChapterReward, LevelChapterRewardItem } from './LevelChallengePanel';
