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

/** Attribute bonuses for the stage challenge. Its button is among the activities and in the challenge window. */
export const levelBuffs = feature({
  red: {
    LevelChallengeBuff: LevelChallengeBuffPanel.checkShowRedPoint,
    LevelChallengeBuffIconRule: LevelChallengeBuffPanel.checkShowRedPoint,
  },
  attributes: { [BUFF_SOURCE]: () => ActivityLevelChallengeBuff.getActivityData()?.getAttrs() },
});
