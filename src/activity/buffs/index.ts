export { ActivityLevelChallengeBuff } from './ActivityLevelChallengeBuff';
export { levelBuffs } from './feature';
export {
  LevelChallengeBuffCell,
  LevelChallengeBuffPanel,
  LevelChallengeSelectBuffPanel,
} from './LevelChallengeBuffPanel';
