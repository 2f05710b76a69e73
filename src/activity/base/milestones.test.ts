/*
 * Checks which score rewards a page shows, using hand-made tables and claimed scores. The tests
 * share one `data` object and the global config, so each sets its table and claimed scores before
 * it reads a page.
 */
import { beforeEach, expect, test } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from './BaseActivityData';
import { boxState, evenPage, mixedPage } from './milestones';

const ID = 1;
const data = new BaseActivityData();
const rows = (...scores: number[]) => Object.fromEntries(scores.map((score, i) => [i + 1, { score, rewards: [] }]));
const table = (once: number[], again: number[]): void =>
  void Object.assign(GameModules.Config, { ActivityScoreConfig: { [ID]: { 1: rows(...once), 2: rows(...again) } } });
const steps = (from: number, to: number, step: number): number[] =>
  Array.from({ length: (to - from) / step + 1 }, (_, i) => from + i * step);
const taken = (...scores: number[]): void => void Object.assign(data, { recordList: scores });
const stateOf = (score: number) => boxState(data, score);
const scores = (page: { score: number }[]): number[] => page.map(({ score }) => score);

// The score lies above every milestone used here, so `boxState` depends only on the claimed list.
beforeEach(() => Object.assign(data, { id: ID, score: 99_999 }));

test.each([
  [[], [100, 200, 250, 300, 350]],
  [
    [100, 200],
    [100, 200, 250, 300, 350],
  ],
  [[100, 200, 250, 300, 350], steps(400, 600, 50)],
])('a page can combine single and repeated milestones: %j', (done, page) => {
  // The rows are unsorted because `mixedPage` sorts them. Repeats add 50 and 100 to 200, then to
  // 300.
  table([200, 100], [50, 100]);
  taken(...done);
  expect(scores(mixedPage(ID, stateOf))).toEqual(page);
});

test('the last page stays when no milestones repeat', () => {
  table([100, 200], []);
  taken(100, 200);
  for (const page of [mixedPage, evenPage]) expect(scores(page(ID, stateOf))).toEqual([100, 200]);
});

test('repeated milestones can have separate pages with equal distances', () => {
  table(steps(100, 1000, 100), steps(50, 400, 50));
  // Ten repeats are claimed, and a round has eight. The second round starts at 1000 + 9 * 50 =
  // 1450, and its first page includes two claimed rewards.
  taken(...steps(100, 1000, 100), ...steps(1050, 1500, 50));
  expect(scores(evenPage(ID, stateOf))).toEqual(steps(1450, 1650, 50));
  taken(...steps(100, 500, 100));
  expect(scores(evenPage(ID, stateOf, 4))).toEqual(steps(500, 800, 100));
});

test('each milestone knows the one before it, also across pages', () => {
  const edges = (page: { before: number; score: number }[]) => page.flatMap(({ before, score }) => [before, score]);
  table([10, 20, 30], [10, 20]);
  taken(10, 20);
  expect(edges(mixedPage(ID, stateOf, 2))).toEqual([20, 30, 30, 40]);
  // One-time rewards fill their own page here, so 40 does not follow 30.
  expect(edges(evenPage(ID, stateOf, 2))).toEqual([20, 30]);
  taken(10, 20, 30, 40, 50);
  expect(edges(evenPage(ID, stateOf, 2))).toEqual([50, 60, 60, 70]);
});

test('a milestone has the same reward on every page that shows it', () => {
  table([1000], [100, 200, 300]);
  // `config.score` is the score in the table row, so it identifies the reward behind a repeated
  // milestone.
  const rewardAt = (score: number): number => evenPage(ID, stateOf).find((box) => box.score === score)!.config.score;
  taken(1000);
  const early = [1400, 1500].map(rewardAt);
  // With three repeats claimed, the page starts at 1400 instead of 1100, yet 1400 must still use
  // the row of 100.
  taken(1000, 1100, 1200, 1300);
  expect([1400, 1500].map(rewardAt)).toEqual(early);
});
