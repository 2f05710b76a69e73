import { CheckState, type HealthEvent, type StepEvent } from './consts';

/** A gain, and how often it occurred. */
export interface Gain {
  type: number;
  value: number;
  count: number;
}

/** Everything that changed the player's swaps and hit points during one part of a round. It is reported when that part ends. */
export interface PhaseRecord {
  gameId: number;
  level: number;
  sequenceId: number;
  state: CheckState;
  selectSkill: number[];
  eventToAddStep: { type: StepEvent; value: number }[] | null;
  stepCost: number;
  /** Monster → number that reached the city. */
  enemyEscaped: Record<number, number>;
  eventToAddHealth: { type: HealthEvent; value: number }[] | null;
  eventToAddStepNew: Gain[];
  eventToAddHealthNew: Gain[];
  /** Actions of the player, which the server repeats to check the result. */
  moves: number[];
}

export const newRecord = (gameId: number, level: number, sequenceId: number): PhaseRecord => ({
  gameId,
  level,
  sequenceId,
  state: CheckState.None,
  selectSkill: [],
  eventToAddStep: null,
  stepCost: 0,
  enemyEscaped: {},
  eventToAddHealth: null,
  eventToAddStepNew: [],
  eventToAddHealthNew: [],
  moves: [],
});

/** Counts a gain. Equal ones share an entry. */
export function addGain(gains: Gain[], { type, value }: { type: number; value: number }): void {
  const known = gains.find((gain) => gain.type === type && gain.value === value);
  if (known) known.count++;
  else gains.push({ type, value, count: 1 });
}
