import { feature } from '../../core/modules/feature';
import { ActivityLevelChallengeBuff, BUFF_SOURCE } from './ActivityLevelChallengeBuff';
import { LevelChallengeBuffPanel } from './LevelChallengeBuffPanel';

/** Help for those who pass levels. Its button stands among the events and in the race through the levels. */
export const levelBuffs = feature({
  red: {
    LevelChallengeBuff: LevelChallengeBuffPanel.checkShowRedPoint,
    LevelChallengeBuffIconRule: LevelChallengeBuffPanel.checkShowRedPoint,
  },
  attributes: { [BUFF_SOURCE]: () => ActivityLevelChallengeBuff.getActivityData()?.getAttrs() },
});
