import { feature } from '../../core/modules/feature';
import { ChallengeRankTaskView } from './ChallengeRankMainView';

/** A race through the levels. */
export const challenge = feature({
  red: {
    ChallengeRankTask: ChallengeRankTaskView.checkShowRedPoint,
  },
});
