export { AdventureIconRule, chapters } from './feature';
export { LevelChallengePanel } from './LevelChallengePanel';
export { LevelChapterReward, LevelChapterRewardItem } from './LevelChapterReward';
