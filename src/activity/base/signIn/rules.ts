import { RewardState } from '../../../ui/progress/MilestoneBar';
import type { Stack } from '../../../ui/rows';

/** What a day of a sign-in brings. */
export interface SignInRow {
  day: number;
  rewards: readonly Stack[];
}

/** Days are taken in their order, whichever of them is tapped. */
export function dayState(day: number, signed: number, taken: number): RewardState {
  if (day <= taken) return RewardState.Taken;
  return day <= signed ? RewardState.Waiting : RewardState.Locked;
}
