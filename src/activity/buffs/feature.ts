import type { RedCheck } from '../../core/modules/feature';
import { feature } from '../../core/modules/feature';
import { ActivityLevelChallengeBuff, BUFF_SOURCE } from './ActivityLevelChallengeBuff';
import { LevelChallengeBuffPanel } from './LevelChallengeBuffPanel';

const dot: RedCheck = {
  when: LevelChallengeBuffPanel.checkShowRedPoint,
  after: () => LevelChallengeBuffPanel.redPointEventList(),
};

/** Help for those who pass levels. Its button stands among the events and in the race through the levels. */
export const levelBuffs = feature({
  red: { LevelChallengeBuff: dot, LevelChallengeBuffIconRule: dot },
  attributes: { [BUFF_SOURCE]: () => ActivityLevelChallengeBuff.getActivityData()?.getAttrs() },
});
