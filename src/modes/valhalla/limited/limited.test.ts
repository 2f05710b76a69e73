/*
 * Checks the event's prices, milestones and chances with small tables and many draws, then plays
 * it through its windows against a sandbox server. The tests share one session, started in
 * `beforeAll`, and the later ones build on its state. The long test moves the clock beyond the end
 * of the event, so the last one has to switch it on again. Time advances only where a test passes
 * it on, which lets taps fall between a request and its answer.
 */
import { beforeAll, expect, test } from 'vitest';
import { drawBoat } from '../../../../sandbox/activity/kinds/starBoats';
import { chanceFrom } from '../../../../sandbox/chance';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { WarnWin } from '../../../ui/popups/warn/WarnWin';
import { centreOf, tap } from '../../../ui/testStage';
import { ActivityLimitValhallaData } from './ActivityLimitValhallaData';
import { LimitValhallaRewardView } from './LimitValhallaRewardView';
import { LimitValhallaSelectView, LimitValhallaView } from './LimitValhallaView';
import { BOAT, costOf, type DrawRow, drawRow, keyScore, ranksFor, Times } from './rules';

const EVENT = 2201;
const DAY = 86_400_000;

let playing: Playing;
const data = () => ActivityLimitValhallaData.getActivityData()!;
const windows = () => GameModules.ViewManager;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const heroes = (): number => GameModules.ValhallaModel.GetAllHero().length;

/**
 * Builds a score table with keys from 1: `rows(10, 20)` has 10 under key 1 and 20 under key 2,
 * both without rewards.
 */
const rows = (...scores: number[]) => Object.fromEntries(scores.map((score, i) => [i + 1, { score, rewards: [] }]));

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.gm(`event ${EVENT} on 7`);
  await playing.pass(2);
});

test('a draw is free first, then uses boats and finally jade, and its price is shown in boats', () => {
  const row = {
    frees: [1, 0],
    cost: [
      { id: BOAT, count: 1 },
      { id: BOAT, count: 10 },
    ],
    rewards: [{ cost: { id: Item.Jade, count: 100 } }, { cost: { id: Item.Jade, count: 1000 } }],
  } as unknown as DrawRow;
  // `made` counts single draws only, and `held` is returned for every item id.
  const price = (made: number, held: number, times = Times.Once, isShown = false) =>
    costOf(row, { 0: made }, times, () => held, isShown);
  // With one free draw unused there is no price. After it, one boat in hand pays; with none the
  // price is 100 jade, or still one boat when it is only shown. Nine boats are too few for ten
  // draws, which have no free one, so those cost 1000 jade.
  expect([price(0, 0), price(1, 1), price(1, 0), price(1, 0, Times.Once, true), price(0, 9, Times.Many)]).toEqual([
    undefined,
    { id: BOAT, count: 1 },
    { id: Item.Jade, count: 100 },
    { id: BOAT, count: 1 },
    { id: Item.Jade, count: 1000 },
  ]);
});

test('the next grand milestone ends a round, and stays if there are no further rounds', () => {
  const keys = (tables: object, ...scores: number[]) => scores.map((score) => keyScore(tables, EVENT, score));
  const first = rows(10, 20, 30);
  const all = { ActivityScoreConfig: { [EVENT]: { 1: first, 2: rows(50, 100) } } };
  // The first round ends at 30 and each further one adds 100. 29 is below the end, so 30 is next.
  // At 30 the goal moves on: 30 + 100 * ceil(1 / 100) = 130. 129 still gives 130, and 130 gives 30
  // + 100 * ceil(101 / 100) = 230.
  expect(keys(all, 29, 30, 129, 130)).toEqual([30, 130, 130, 230]);
  // An empty second table has a round length of 0, which keeps the goal at 30 whatever the score.
  expect(keys({ ActivityScoreConfig: { [EVENT]: { 1: first, 2: {} } } }, 5, 99)).toEqual([30, 30]);
});

test('single milestones are followed by repeated ones', () => {
  // Goes into the shared configuration under an id of its own, so the rows of the real event stay
  // untouched.
  Object.assign(GameModules.Config.ActivityScoreConfig!, { 9: { 1: rows(10, 20, 30), 2: rows(50, 100) } });
  const marked = (score: number, ...recordList: number[]) =>
    Object.assign(new ActivityLimitValhallaData(), { id: 9, score, recordList });
  const scores = (one: ActivityLimitValhallaData) => one.GetMarkDataList().map((mark) => mark.score);
  // With only 10 recorded, the single milestones remain listed. Once all three are recorded, the
  // repeated ones follow, counted from 30: 30 + 50, 30 + 100, then 30 + 100 + 50. The key score
  // for 55 is 30 + 100 = 130.
  expect([scores(marked(55, 10)), scores(marked(55, 10, 20, 30)), marked(55).keyScore]).toEqual([
    [10, 20, 30],
    [80, 130, 180],
    130,
  ]);
});

test('draws follow the displayed chances, and the selected hero is guaranteed after a number of draws', () => {
  const row = drawRow(GameModules.Config, EVENT)!;
  const random = chanceFrom(7);
  const ranks = ranksFor(row, 2);
  const came = ranks.map(() => 0);
  for (let i = 0; i < 100_000; i++) {
    // The waiting count stays at 0 in each draw, so the guarantee cannot distort the frequencies.
    const { id } = drawBoat(row, 2, 0, random);
    came[ranks.findIndex(({ rewards }) => rewards.some((one) => one.id === id))]++;
  }
  // A tenth of 100,000 draws has the same scale as the weights, which are parts of 10,000. For a
  // weight of 500 about 5000 hits are expected, and the count may differ by less than 600.
  for (const [i, { weight }] of ranks.entries()) expect(Math.abs(came[i] / 10 - weight)).toBeLessThan(weight * 0.12);
  expect(ranks.reduce((sum, { weight }) => sum + weight, 0)).toBe(10_000);
  // One draw before the limit, the next boat must bring the hero at index 2, whatever the random
  // numbers say.
  expect(drawBoat(row, 2, row.sure! - 1, random).id).toBe(row.selectRewards[2].id);
});

test('the event runs from the first free draw to the final letter', async () => {
  const { pass, server } = playing;
  const view = windows().open(LimitValhallaView)!;
  await pass(1);
  const before = heroes();
  const jade = count(Item.Jade);
  expect(data().hasDraw).toBe(true);
  tap(view.btnBuyOnce);
  // This tap comes before the first answer. The score of 1 and the unchanged jade below show that
  // it adds no second draw.
  tap(view.btnBuyOnce);
  await pass(2);
  const results = () => windows().getView(LimitValhallaRewardView)!;
  expect([data().score, count(Item.Jade), results().itemGroup.numChildren, results().againBtn.label]).toEqual([
    1,
    jade,
    1,
    '再放一只',
  ]);

  windows().close(LimitValhallaRewardView);
  await playing.gm(`give ${BOAT} 10`);
  await pass(1);
  tap(view.btnBuyTen);
  await pass(0.6);
  // While the heroes arrive, the button shows all of them.
  const sizes = () => results().itemGroup.children.map(({ scaleX }) => scaleX);
  // A scale of 0 belongs to a cell that has not appeared yet, so the batch is still playing.
  expect(sizes()).toContain(0);
  // The window's buttons must lie exactly over those of the page beneath, or both pairs would be
  // seen.
  expect([results().closeBtn, results().againBtn].map(centreOf), 'the buttons of the page shine through').toEqual(
    [view.btnBuyOnce, view.btnBuyTen].map(centreOf),
  );
  // During playback this tap only completes the cells. The score is 11, from 1 + 10 draws, and all
  // ten cells have full size.
  tap(results().againBtn);
  expect([data().score, count(BOAT), sizes()]).toEqual([11, 0, Array(10).fill(1)]);
  expect(heroes()).toBeGreaterThan(before);

  // Without boats jade is offered after a confirmation, and a missing answer allows another try.
  await playing.gm(`give ${Item.Jade} 5000`);
  await pass(1);
  const rich = count(Item.Jade);
  // From here the server leaves draw requests unanswered.
  server.trouble = { activityOperate: 'silent' };
  tap(results().againBtn);
  await pass(0.5);
  expect([windows().isShow(WarnWin), count(Item.Jade)]).toEqual([true, rich]);
  tap(windows().getView(WarnWin)!.sureBtn);
  // Outlasts the wait for the missing answer; neither score nor jade may have changed afterwards.
  await pass(17);
  server.trouble = {};
  expect([data().score, count(Item.Jade)]).toEqual([11, rich]);
  windows().close(LimitValhallaRewardView);
  tap(view.btnBuyOnce);
  await pass(0.5);
  // The question may or may not come up again; the test accepts both.
  if (windows().isShow(WarnWin)) tap(windows().getView(WarnWin)!.sureBtn);
  await pass(2);
  expect([data().score, count(Item.Jade)]).toEqual([12, rich - 100]);
  windows().close(LimitValhallaRewardView);

  const choice = windows().open(LimitValhallaSelectView)!;
  await pass(0.5);
  tap(choice.list.children[3]);
  await pass(0.2);
  tap(choice.btnSelect);
  await pass(1);
  // The choice counts and the window closes only after the server has answered.
  expect([data().chosen, windows().isShow(LimitValhallaSelectView)]).toEqual([
    data().getConfig()!.selectRewards[3].id,
    false,
  ]);

  const marks = () =>
    data()
      .GetMarkDataList()
      .map(({ score, state }) => [score, state]);
  // At a score of 12, state 2 stands for reached and unclaimed, 3 for not reached. The claim below
  // turns the first one into 1.
  expect([marks(), data().hasMark]).toEqual([
    [
      [5, 2],
      [10, 2],
      [20, 3],
    ],
    true,
  ]);
  tap(view.boxes.boxes.getChildAt(0)!);
  await pass(1);
  // The claimed boat arrives without opening the window for drawn heroes.
  expect([marks()[0], windows().isShow(LimitValhallaRewardView), count(BOAT)]).toEqual([[5, 1], false, 1]);

  server.advance(8 * DAY);
  await pass(3);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '星河归舟');
  // The end brings one letter and closes the main window, while the unused boat stays in the bag.
  expect([letters.length, windows().isShow(LimitValhallaView), count(BOAT)]).toEqual([1, false, 1]);
});

test('draws are refused while there is no room for heroes', async () => {
  const { pass } = playing;
  await playing.gm(`event ${EVENT} on 7`);
  await playing.gm('heroes 500');
  await pass(2);
  const { score } = data();
  // Neither this request nor `drawClick` passes through the window's `send`, so the refusal does
  // not depend on the room check there.
  GameModules.ActivityModel.sendActivityOperate(EVENT, 0, 0, 0);
  data().drawClick(Times.Once);
  await pass(1);
  expect([data().score, heroes()]).toEqual([score, 500]);
});
