/*
 * Arguments for opening the treasury windows as samples; the reward window gets one special reward
 * and an empty callback.
 */
import { during, type Samples } from '../../core/view/samples';
import { SkeletonAnimation } from '../../ui/spine';

const EVENT = 1601;

export const samples: Samples = {
  KingTreasuryPanel: during(EVENT),
  KingTreasuryPreviewPanel: during(EVENT),
  KingTreasuryRewardView: () => [[{ id: 1, count: 5, isSpec: true }], new SkeletonAnimation(), () => {}],
};
