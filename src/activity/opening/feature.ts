/*
 * Registers the event's entry icon and connects red point names with the checks of the pages and
 * the score bar. The two names ending in Tab are the ones that the main window uses in its page
 * list, so both places must change together.
 */
import { feature } from '../../core/modules/feature';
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
  draw: (rule) => rule.setIcon('entry_opening_png'),
});

/** Event during the first days of a world. */
export const opening = feature({
  red: {
    OpeningCelebration: { icon: OpeningCelebrationActivityIconRule },
    OpeningCelebrationTaskTab: OpeningCelebrationTask.checkShowRedPoint,
    OpeningCelebrationShopTab: OpeningCelebrationShop.checkShowRedPoint,
    ScoreReward: OpeningCelebrationScoreProgress.checkShowRedPoint,
  },
});
