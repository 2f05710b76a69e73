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
    // The red dot of the challenge window also reports bonuses. They continue after the challenge, when its icon is hidden.
    ChallengeRank: { icon: ChallengeRankIconRule },
    ChallengeRankTask: ChallengeRankTaskView.checkShowRedPoint,
  },
});
