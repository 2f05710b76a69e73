export { ActivityLevelChallengeBuff } from './ActivityLevelChallengeBuff';
export * from './feature';
export {
  LevelChallengeBuffCell,
  LevelChallengeBuffPanel,
  LevelChallengeSelectBuffPanel,
} from './LevelChallengeBuffPanel';
