/*
 * Provides sample openings for the windows of the event, each during the autumn festival and,
 * where needed, with a style as its argument.
 */
import { during, type Samples } from '../../core/view/samples';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { Made } from './rules';

const AUTUMN = 5101;
const [PLAIN, SPECIAL] = [1, 15];

/** One attempt for each result, and others with a known formula. */
function makeAttempts(): [] {
  // Requires a running event with rows for both styles; otherwise the `!` lets the call fail here.
  const data = ActivityMooncakeMakeData.getActivityData()!;
  const guess = data.getRewardConfigById(SPECIAL)!.consume;
  // Replaces the client's list with six attempts. The count of 888 tests the space for long
  // numbers.
  data.extra.list = [
    { style: PLAIN, count: 1, result: Made.Badly, consumes: data.getRewardConfigById(PLAIN)!.consume },
    ...[Made.Badly, Made.Nearly, Made.Well].map((result) => ({ style: SPECIAL, count: 1, result, consumes: guess })),
    ...[1, 888].map((count) => ({ style: SPECIAL, count, result: Made.Well, consumes: null })),
  ];
  // The log takes no arguments; the function is used for its effect on the list.
  return [];
}

export const samples: Samples = {
  MooncakeMakeMainPanel: during(AUTUMN),
  MooncakeMakingPanel: during(AUTUMN, () => [PLAIN]),
  MooncakeMakeDetailPanel: during(AUTUMN, () => [SPECIAL]),
  MooncakeMakeLogPanel: during(AUTUMN, makeAttempts),
  MooncakeMakingQuickPanel: during(AUTUMN, () => [PLAIN]),
  MooncakeMakePassPanel: during(AUTUMN),
  MooncakeMakePassBuyLvPanel: during(AUTUMN),
  MooncakeMakePassRechargePanel: during(AUTUMN),
  MooncakeMakePassTaskPanel: during(AUTUMN),
};
