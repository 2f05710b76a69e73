import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { inReview } from '../../ui/entries/questions';
import { OpeningCelebrationTask } from './OpeningCelebrationMain';
import { OpeningCelebrationScoreProgress } from './OpeningCelebrationScoreProgress';
import { OpeningCelebrationShop } from './OpeningCelebrationShop';
import { OPENING } from './rules';

export const OpeningCelebrationActivityIconRule = activity({
  type: OPENING,
  window: 'OpeningCelebrationMain',
  shown: () => !inReview(),
  events: ['PLAYER_LEVEL_UPDATE', 'PLAYER_DAY_UPDATE'],
  draw: (rule) => rule.setIcon('entry_opening_png'),
});

const dot = (when: () => boolean, ...more: string[]): RedCheck => ({
  when,
  after: () => [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + OPENING, MessageDef.ACTIVITY_INIT_DATA, ...more],
});

/** The first days of a world. */
export const opening = feature({
  red: {
    OpeningCelebrationTaskTab: dot(OpeningCelebrationTask.checkShowRedPoint, 'Game_Task_Update'),
    OpeningCelebrationShopTab: dot(
      OpeningCelebrationShop.checkShowRedPoint,
      MessageDef.PLAYER_DAY_UPDATE,
      MessageDef.PLAYER_LEVEL_UPDATE,
      MessageDef.RED_POINT_UPDATE,
    ),
    ScoreReward: dot(OpeningCelebrationScoreProgress.checkShowRedPoint),
  },
});
