import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { ChallengeRankTaskView } from './ChallengeRankMainView';

export const ChallengeRankIconRule = activity({
  type: 14,
  window: 'ChallengeRankMainView',
});

/** Ranking event for completed stages. */
export const challenge = feature({
  red: {
    // Its dots include one for the bonuses, which also run at other times.
    ChallengeRank: { icon: ChallengeRankIconRule },
    ChallengeRankTask: ChallengeRankTaskView.checkShowRedPoint,
  },
});
