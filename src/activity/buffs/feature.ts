import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { inReview } from '../../ui/entries/questions';
import { ActivityLevelChallengeBuff, BUFF_SOURCE } from './ActivityLevelChallengeBuff';
import { LevelChallengeBuffPanel } from './LevelChallengeBuffPanel';

export const LevelChallengeBuffIconRule = activity({
  type: 15,
  window: 'LevelChallengeBuffPanel',
  shown: () => !inReview(),
});

/** Help for those who pass levels. Its button stands among the events and in the race through the levels. */
export const levelBuffs = feature({
  red: {
    LevelChallengeBuff: LevelChallengeBuffPanel.checkShowRedPoint,
    LevelChallengeBuffIconRule: LevelChallengeBuffPanel.checkShowRedPoint,
  },
  attributes: { [BUFF_SOURCE]: () => ActivityLevelChallengeBuff.getActivityData()?.getAttrs() },
});
