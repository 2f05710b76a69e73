import { GameModules } from '../../core/modules/GameModules';
import { type Milestone, RewardState } from '../../ui/progress/MilestoneBar';
import type { BaseActivityData } from './BaseActivityData';
import type { ScoreRow } from './tables';

// Rewards for scores. Some are given once; above the last of them, others repeat. Each kind of activity counts the repeating ones
// differently.

/** State of a reward box, with the values used by the activities. */
export enum BoxState {
  Taken = 1,
  Waiting = 2,
  Ahead = 3,
}

export interface ScoreBox {
  config: ScoreRow;
  state: number;
  score: number;
  /** Score of the reward before it; 0 for the first one. */
  before: number;
}

type StateOf = (score: number) => number;
const isTaken = (state: number): boolean => state === BoxState.Taken;

export const boxState = ({ score: points, recordList }: BaseActivityData, score: number): BoxState => {
  if (score > points) return BoxState.Ahead;
  return recordList.includes(score) ? BoxState.Taken : BoxState.Waiting;
};

/** One-time and repeating score rewards. */
export function scoreRows(id: number): [once: ScoreRow[], again: ScoreRow[]] {
  const { 1: once = {}, 2: again = {} } = GameModules.Config.ActivityScoreConfig?.[id] ?? {};
  return [Object.values(once), Object.values(again)];
}

const byScore = (rows: readonly ScoreRow[]): ScoreRow[] => [...rows].sort((a, b) => a.score - b.score);

/** The page with the first unclaimed reward. Repeating rewards follow the one-time rewards. */
export function mixedPage(id: number, stateOf: StateOf, size = 5): ScoreBox[] {
  const [once, again] = scoreRows(id).map(byScore);
  const last = once.at(-1)?.score ?? 0;
  const cycle = again.at(-1)?.score ?? 0;
  const boxAt = (k: number): Omit<ScoreBox, 'before'> | undefined => {
    const later = k - once.length;
    const config = later < 0 ? once[k] : cycle > 0 ? again[later % again.length] : undefined;
    if (!config) return undefined;
    const score = later < 0 ? config.score : last + cycle * Math.floor(later / again.length) + config.score;
    return { config, state: stateOf(score), score };
  };
  let first = 0;
  for (let box = boxAt(0); box && isTaken(box.state); box = boxAt(first)) first++;
  // If everything is claimed, show the last page.
  if (!boxAt(first)) first = Math.max(0, first - 1);
  const start = first - (first % size);
  return Array.from({ length: size }, (_, i) => start + i).flatMap((k) => {
    const box = boxAt(k);
    return box ? { ...box, before: boxAt(k - 1)?.score ?? 0 } : [];
  });
}

/** Like `scorePage`, for activities whose repeating rewards start on a new page and are evenly spaced. */
export function evenPage(id: number, stateOf: StateOf, size = 5): ScoreBox[] {
  const [once, again] = scoreRows(id);
  const page = (rows: ScoreBox[], at: number): ScoreBox[] =>
    rows.slice(at - (at % size), at - (at % size) + size).map((box) => ({ ...box, state: stateOf(box.score) }));
  const step = again[0]?.score ?? 0;
  const last = once.at(-1)?.score ?? 0;
  const open = once.findIndex(({ score }) => !isTaken(stateOf(score)));
  // If everything is claimed, show the last page.
  if (open >= 0 || step <= 0)
    return page(
      once.map((config, i) => ({ config, score: config.score, before: once[i - 1]?.score ?? 0, state: 0 })),
      open >= 0 ? open : once.length - 1,
    );
  let nth = 0;
  while (isTaken(stateOf(last + (nth + 1) * step))) nth++;
  const cycle = nth - (nth % again.length);
  // Fill the last page of a round with the first rewards of the next one.
  const rows = Array.from({ length: Math.ceil(again.length / size) * size }, (_, i): ScoreBox => {
    const score = last + (cycle + i + 1) * step;
    return { config: again[i % again.length], score, before: score - step, state: 0 };
  });
  return page(rows, nth - cycle);
}

const STATES: Record<number, RewardState> = {
  [BoxState.Taken]: RewardState.Taken,
  [BoxState.Waiting]: RewardState.Waiting,
};

/** A page for a `MilestoneBar`. */
export const onBar = (page: readonly ScoreBox[]): Milestone[] =>
  page.map(({ score, before, state, config }) => ({
    score,
    before,
    rewards: config.rewards,
    state: STATES[state] ?? RewardState.Locked,
  }));
