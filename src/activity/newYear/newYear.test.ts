/*
 * Plays the fair and the beast event against a local server, through windows, direct requests and
 * changes of server state, and checks a few pure rules in between. The tests share one session
 * from `beforeAll` and run in order: some compare absolute counters, such as a score of 1 after
 * the first draw, and the last test ends both events. Time moves through `playing.pass`, in
 * seconds, so each wait decides which step of an animation or request has been reached.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { beat } from '../../../sandbox/activity/kinds/newYear';
import { runById, tell } from '../../../sandbox/activity/runs';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { ActivityModel } from '../base';
import { evenPage } from '../base/milestones';
import { ranksOf } from '../suitDraw/rules';
import { ActivityNewYearData } from './ActivityNewYearData';
import { ActivityNewYearMonsterData } from './ActivityNewYearMonsterData';
import { beastWaits, drawWaits, shopWaits, taskWaits } from './dots';
import { NewYearDrawPanel } from './NewYearDrawPanel';
import { NewYearDriveAwayPanel } from './NewYearDriveAwayPanel';
import { NewYearMainPanel } from './NewYearMainPanel';
import { COUPON, Count, CRACKER, DRUMSTICK, Step } from './rows';
import { boxAt, GREAT_CELLS, isDailyTaken, landingOf } from './rules';

const [FAIR, BEAST, FRAME] = [4301, 4401, 10_361];
let playing: Playing;
const fair = (): ActivityNewYearData => ActivityNewYearData.getActivityData()!;
const beast = (): ActivityNewYearMonsterData => ActivityNewYearMonsterData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Filtered by title, so that other mail, such as the ranking reward, does not disturb the counts.
 */
const letters = () => playing.me.mail.letters.filter(({ title }) => title === '新春庙会');
/**
 * Sends a request without a window and gives the answer half a second to arrive.
 */
const ask = async (step: Step, index = 0): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(FAIR, step, index, 0);
  await playing.pass(0.5);
};
/** Changes the player's progress in an activity. */
const come = async (id: number, change: (run: NonNullable<ReturnType<typeof runById>>) => void): Promise<void> => {
  // Changes the state on the server and tells the client, so both agree when the test goes on.
  playing.server.step(playing.me.id, (context) => {
    const run = runById(context, id)!;
    change(run);
    tell(run);
  });
  await playing.pass(0.4);
};
/**
 * Closing one popup can let the next one open, so this repeats for 12 × 0.3 = 3.6 s.
 */
const quiet = async (): Promise<void> => {
  for (let i = 0; i < 12; i++) {
    GameModules.ViewManager.closeAllPopUp();
    await playing.pass(0.3);
  }
};

beforeAll(async () => {
  // The fixed random number makes the results of the draws repeatable.
  playing = await startPlaying({ random: () => 0.5 });
  await playing.gm('level 20');
  // The events start before the items are given, so the supplies arrive while both are running.
  for (const id of [FAIR, BEAST]) await playing.gm(`event ${id} on 10`);
  await playing.gm(`give ${DRUMSTICK} 200`);
  await playing.gm(`give ${CRACKER} 100`);
  await playing.pass(2);
  await quiet();
});
beforeEach(() => {
  // A test that fails midway could otherwise leave the server refusing requests for the next one.
  playing.server.trouble = {};
});
// Each test counts the calls of its own spies.
afterEach(() => vi.restoreAllMocks());

test('the flags of claimed days start with the lowest bit', () => {
  // 5 is 101 in binary, so days 1 and 3 are claimed.
  expect([1, 2, 3, 4].map((id) => isDailyTaken(5, id))).toEqual([true, false, true, false]);
  expect(isDailyTaken(0, 1)).toBe(false);
});

test('the running light stops at the prize', () => {
  // The last entry repeats id 3, which also stands at index 3. The ring has two more cells than
  // this pool, 6 and 13, for great prizes. They shift what follows: index 5 stays in cell 5, index
  // 8 moves to cell 9 and index 11 to cell 12.
  const pool = Array.from({ length: 12 }, (_, i) => ({ id: i === 11 ? 3 : i, count: 1 }));
  const rewards = (...ids: number[]) => ids.map((id) => ({ id, count: 1 }));
  // 99 is not in the pool and so counts as a great prize: random 0 picks cell 6 and 0.9 picks cell
  // 13. The light stops at the great prize if there is one, else at the last reward, and at -1
  // without rewards.
  const cases: [won: number[], random: number, cells: number[], stop: number][] = [
    [[8], 0, [9], 9],
    [[1, 8, 5], 0, [1, 9, 5], 5],
    // Of two cells with the same reward the later one lights up.
    [[3], 0, [12], 12],
    [[99, 1], 0, [6, 1], 6],
    [[1, 99], 0.9, [1, 13], 13],
    [[], 0, [], -1],
  ];
  for (const [won, random, cells, stop] of cases)
    expect(landingOf(rewards(...won), pool, () => random)).toMatchObject({ cells, stop });
});

test('draws follow the chances shown to the player, and the limited prize is given at most once', () => {
  const row = fair().getConfig()!;
  const ranks = ranksOf(row);
  expect(ranks.reduce((sum, { weight }) => sum + weight, 0)).toBe(10_000);
  const rolls = 100_000;
  const found = new Map<string, number>();
  for (let i = 0; i < rolls; i++) {
    const { id, count } = beat(Math.random, row, 0);
    // The key includes the amount, since one item can be a prize in different amounts.
    found.set(`${id}×${count}`, (found.get(`${id}×${count}`) ?? 0) + 1);
  }
  for (const { weight, rewards } of ranks)
    for (const { id, count } of rewards) {
      // The rewards of a rank share its weight equally.
      const chance = weight / 10_000 / rewards.length;
      // Five standard deviations, because these rolls are truly random and a tighter bound would
      // fail now and then. For a chance of 0.5 the bound is about 0.008.
      const most = 5 * Math.sqrt((chance * (1 - chance)) / rolls);
      expect(Math.abs((found.get(`${id}×${count}`) ?? 0) / rolls - chance), `${id}`).toBeLessThan(most);
    }
  // With one limited win already counted, 500 guaranteed draws must all be great and never give
  // the limited item.
  const sure = Array.from({ length: 500 }, () => beat(Math.random, row, 1, true));
  expect([sure.every(({ isGreat }) => isGreat), sure.some(({ id }) => id === FRAME)]).toEqual([true, false]);
});

test('the server gives the same milestone boxes that the player sees', () => {
  const taken = new Set<number>();
  // Each round marks the whole page as taken, so that the next call moves on to later boxes, until
  // at least 30 are compared.
  for (let page = evenPage(FAIR, (score) => (taken.has(score) ? 1 : 2)); taken.size < 30; ) {
    for (const { score, config } of page) {
      expect(boxAt(GameModules.Config, FAIR, score)?.rewards, `${score}`).toEqual(config.rewards);
      taken.add(score);
    }
    page = evenPage(FAIR, (score) => (taken.has(score) ? 1 : 2));
  }
  // Scores that have no box give undefined, not the nearest box.
  expect([1, 151, 179].map((score) => boxAt(GameModules.Config, FAIR, score))).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});

test('a double tap pays once, rewards are shown when the light stops, and a refusal allows the next tap', async () => {
  const told = vi.spyOn(GetRewardView, 'OpenWithItems');
  let view = GameModules.ViewManager.open(NewYearDrawPanel)!;
  await playing.pass(1);
  const before = count(DRUMSTICK);
  tap(view.drawBtn0);
  // The second tap comes before the answer to the first and must be ignored, as must the one a
  // second later while the light is still running.
  tap(view.drawBtn1);
  await playing.pass(1);
  tap(view.drawBtn0);
  await playing.pass(0.5);
  // One drumstick is paid and the score has risen, but the rewards are not shown yet.
  expect([before - count(DRUMSTICK), fair().score, told.mock.calls.length]).toEqual([1, 1, 0]);
  await playing.pass(6);
  expect(told.mock.calls.map(([items]) => items.length)).toEqual([1]);
  await quiet();
  view = GameModules.ViewManager.open(NewYearDrawPanel)!;
  await playing.pass(1);
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(view.drawBtn0);
    // A silent server never answers, so the wait must be long enough for the window to give up.
    // Neither case may cost a drumstick.
    await playing.pass(17);
    expect(before - count(DRUMSTICK), trouble).toBe(1);
  }
  playing.server.trouble = {};
  // Proves that the button works again after both failures.
  tap(view.drawBtn1);
  await playing.pass(0.6);
  // The player closes the window before the light stops.
  view.CloseSelf();
  await playing.pass(0.5);
  // 1 + 10 draws. Closing early must not lose the rewards: the second call shows all ten.
  expect([before - count(DRUMSTICK), fair().score]).toEqual([11, 11]);
  expect(told.mock.calls.map(([items]) => items.length)).toEqual([1, 10]);
  await quiet();
});

test('the last draw of a series gives a grand prize, which is shown before the other rewards', async () => {
  const told = vi.spyOn(GetRewardView, 'OpenWithItems');
  const sure = fair().getConfig()!.rewardPoolCount;
  await come(FAIR, ({ progress }) => {
    // Puts the counter at the end of the series, so that the next draw is the guaranteed one.
    progress.records[Count.Draw] = sure;
  });
  let view = GameModules.ViewManager.open(NewYearDrawPanel)!;
  await playing.pass(1);
  // A tap on a great cell of the ring opens the preview of the grand prizes.
  tap(view.ring.getChildAt(GREAT_CELLS[0])!);
  expect(isOpen('NewYearSpDrawPreviewPanel')).toBe(true);
  await quiet();
  view = GameModules.ViewManager.open(NewYearDrawPanel)!;
  await playing.pass(1);
  // With the running light skipped, the animation of the grand prize is already open after 2 s,
  // and the ordinary rewards wait behind it.
  tap(view.skipGr);
  tap(view.drawBtn0);
  await playing.pass(2);
  expect([isOpen('NewYearSpDrawPanel'), told.mock.calls.length]).toEqual([true, 0]);
  // The animation for one reward takes about 5 s and then closes by itself.
  await playing.pass(8);
  // The great prize starts the series again, so the counter is back at 1.
  expect([told.mock.calls.length, fair().getDrawCount()]).toEqual([1, 1]);
  const great = fair().getConfig()!.rewardPoolShow1;
  expect(great.map(({ id }) => id)).toContain(told.mock.calls[0][0][0].id);
  await quiet();
});

test('tasks give points, and points give gifts, each once; unclaimed gifts are sent on the next morning', async () => {
  // Claims what earlier tests may have left, so that the differences below come from this test.
  await ask(Step.Tasks);
  const list = ActivityModel.getActivityTaskType(FAIR);
  const finish = (from: number, to: number): void => {
    // Sets the status on the server directly, without playing the tasks.
    for (const task of playing.me.tasks[list].slice(from, to)) task.status = TaskStatus.Done;
  };
  finish(0, 1);
  const before = count(DRUMSTICK);
  await ask(Step.Tasks);
  // The repeated claim must add nothing: still 30 points and 1 drumstick.
  await ask(Step.Tasks);
  expect([fair().getDailyScore(), count(DRUMSTICK) - before]).toEqual([30, 1]);
  expect(taskWaits()).toBe(true);
  const crackers = count(CRACKER);
  await ask(Step.Daily);
  // Claiming the daily gift twice gives its 2 firecrackers once.
  await ask(Step.Daily);
  expect([count(CRACKER) - crackers, fair().checkDailyScoreRewardReceive(1), taskWaits()]).toEqual([2, true, false]);
  // The second task is finished but left unclaimed when the day, 86,400,000 ms, goes by.
  finish(1, 2);
  playing.server.advance(86_400_000);
  await playing.pass(2);
  expect(letters().map(({ rewardData }) => rewardData)).toEqual([
    [
      { id: CRACKER, count: 2 },
      { id: COUPON, count: 8 },
    ],
  ]);
  // The new day clears the points and the claimed flags and sets the tasks running again.
  expect([fair().getDailyScore(), fair().checkDailyScoreRewardReceive(1)]).toEqual([0, false]);
  expect(playing.me.tasks[list].every(({ status }) => status === TaskStatus.Running)).toBe(true);
  await quiet();
});

test('the rewards for driving the beast away are shown after the firecrackers', async () => {
  const told = vi.spyOn(GetRewardView, 'Open');
  const view = GameModules.ViewManager.open(NewYearDriveAwayPanel)!;
  await playing.pass(1);
  const before = count(CRACKER);
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(view.attackBtn1);
    // Long enough to get over a request without an answer, so that the next tap is accepted.
    await playing.pass(16);
  }
  playing.server.trouble = {};
  tap(view.attackBtn1);
  // Comes while the first attack is still under way and must not cost an eleventh firecracker.
  tap(view.attackBtn0);
  await playing.pass(0.3);
  // The firecrackers are paid at once, but the rewards wait for the animation. Enough are left for
  // the dot to stay lit.
  expect([before - count(CRACKER), told.mock.calls.length, beastWaits()]).toEqual([10, 0, true]);
  await playing.pass(2);
  // Ten crackers with a damage of 10 each. The first beast has 60 HP.
  expect([beast().score, beast().getAtkDamage(), beast().record]).toEqual([2, 40, 100]);
  // 60 of the 100 damage drive the first beast away and 40 carry over to the second, hence level 2
  // and one reward window. The attack also earns a rank.
  expect([told.mock.calls.length, view.levelLab.text, view.rankLab.text === '--']).toEqual([1, 'Lv.2', false]);
  await quiet();
});

test('unclaimed rewards are sent by letter at the end, the shop stays open for one more day, and the next fair starts from 0', async () => {
  await come(FAIR, ({ progress }) => {
    // Leaves rewards open on purpose: a score of 10 with the box at 5 already taken, and 2 more in
    // `record`.
    Object.assign(progress, { score: 10, record: 2, recordList: [5] });
  });
  expect(drawWaits()).toBe(true);
  // Letters and coupons are counted before the end, so that only what follows is compared.
  const known = letters().length;
  const coupons = count(COUPON);
  for (const id of [FAIR, BEAST]) await playing.gm(`event ${id} off`);
  await playing.pass(2);
  expect(
    letters()
      .slice(known)
      .map(({ rewardData }) => rewardData),
  ).toEqual([
    [
      { id: COUPON, count: 39 },
      { id: CRACKER, count: 6 },
    ],
  ]);
  expect(playing.me.mail.letters.at(-1)?.title).toBe('活动排行奖励');
  expect([drawWaits(), beastWaits(), NewYearDrawPanel.openCheck(false)]).toEqual([false, false, false]);
  await playing.gm(`give ${COUPON} 24`);
  // The coupon dot lights up only now that the fair is over.
  expect(shopWaits()).toBe(true);
  await quiet();
  const street = GameModules.ViewManager.open(NewYearMainPanel)!;
  await playing.pass(1);
  // The dark lantern can still be tapped, but its window must not open. The shop's lantern does
  // open its window.
  tap(street.drawItem.lanternGr);
  expect([street.drawItem.endLab.visible, isOpen('NewYearDrawPanel')]).toEqual([true, false]);
  tap(street.shopItem.lanternGr);
  expect([street.shopItem.endLab.visible, isOpen('NewYearExchangeShopPanel')]).toEqual([false, true]);
  GameModules.ShopModel.sendBuyItem(11_043_103);
  await playing.pass(0.5);
  // Back at the count from before the end, so the purchase took exactly what had been added since.
  expect(count(COUPON)).toBe(coupons);
  // Two days go past the extra shop day, after which the activity data is gone.
  playing.server.advance(2 * 86_400_000);
  await playing.pass(2);
  expect(ActivityNewYearData.getActivityData()).toBeNull();
  await playing.gm(`event ${FAIR} on 10`);
  await playing.pass(2);
  // The new fair has the same id, so this shows that neither counters nor purchases carry over.
  expect([fair().score, fair().record, fair().buyRecords]).toEqual([0, 0, {}]);
});
