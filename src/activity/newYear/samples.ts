/*
 * Ties each window name to the id of the event it belongs to; one entry also passes a function
 * that returns a nested list with a single reward stack.
 */
import { during, type Samples } from '../../core/view/samples';

const [FAIR, BEAST] = [4301, 4401];

export const samples: Samples = {
  NewYearMainPanel: during(FAIR),
  NewYearDailyTaskPanel: during(FAIR),
  NewYearPackagePanel: during(FAIR),
  NewYearExchangeShopPanel: during(FAIR),
  NewYearDrawPanel: during(FAIR),
  NewYearDrawRewardShowPanel: during(FAIR),
  NewYearSpDrawPreviewPanel: during(FAIR),
  NewYearSpDrawPanel: during(FAIR, () => [[{ id: 801, count: 10 }]]),
  NewYearDriveAwayPanel: during(BEAST),
  NewYearRankMainWin: during(BEAST),
};
