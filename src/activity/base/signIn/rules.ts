import { RewardState } from '../../../ui/progress/MilestoneBar';
import type { Stack } from '../../../ui/rows';

/** Reward of a sign-in day. */
export interface SignInRow {
  day: number;
  rewards: readonly Stack[];
}

/** State of a day. Days are claimed in order, regardless of which one is tapped. */
export function dayState(day: number, signed: number, taken: number): RewardState {
  if (day <= taken) return RewardState.Taken;
  return day <= signed ? RewardState.Waiting : RewardState.Locked;
}
