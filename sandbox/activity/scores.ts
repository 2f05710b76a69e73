/*
 * Works out which score rewards a player has reached, and claims either one or all of them. Both
 * ways of claiming note the score in `recordList`, which keeps a reward from being paid twice.
 */
import type { ScoreRow } from '../../src/activity/base/tables';
import { mergeStacks } from '../../src/ui/rows';
import { Refusal } from '../core/Feature';
import type { Stack } from '../items/counts';
import type { Run } from './Kind';

/** All rewards reached by the player's points, including repeating ones. */
export function reachedScores({ context, row, progress }: Run): ScoreRow[] {
  const { 1: once, 2: again } = context.row('ActivityScoreConfig', row.id) ?? {};
  const [first, later] = [once, again].map((rows) => Object.values(rows ?? {}).sort((a, b) => a.score - b.score));
  const [last, cycle] = [first, later].map((rows) => rows.at(-1)?.score ?? 0);
  // A started round counts as a whole one, and the filter below drops what is still out of reach.
  // With a last single score of 100, a repeating score of 50 and 220 points, three rounds give
  // 150, 200 and 250, and 250 is dropped.
  const rounds = cycle > 0 ? Math.ceil(Math.max(0, progress.score - last) / cycle) : 0;
  const repeated = Array.from({ length: rounds }, (_, round) =>
    later.map((one) => ({ ...one, score: last + cycle * round + one.score })),
  );
  return [...first, ...repeated.flat()].filter(({ score }) => score <= progress.score);
}

/** Claims the reward of a score, once. */
export function takeScore(run: Run, score: number): readonly Stack[] {
  const { recordList } = run.progress;
  const reached = reachedScores(run).find((one) => one.score === score);
  if (!reached || recordList.includes(score)) throw new Refusal('暂时无法领取');
  recordList.push(score);
  return reached.rewards;
}

/** Claims all reached but unclaimed rewards. */
export function takeAllScores(run: Run): Stack[] {
  const { recordList } = run.progress;
  const due = reachedScores(run).filter(({ score }) => !recordList.includes(score));
  recordList.push(...due.map(({ score }) => score));
  return mergeStacks(due.flatMap(({ rewards }) => rewards));
}
