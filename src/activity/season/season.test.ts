/*
 * Checks the season's rules and its exchange between client data and sandbox server, without
 * opening windows. The tests share one player and one server, so items, counters and the clock
 * carry over from test to test and their order matters. A typical test changes the server state or
 * sends a request through the client data, lets time pass for the answer, and then reads the
 * client data again. The two statistical and calendar tests work on the server's functions and the
 * tables directly.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { seasonDraw } from '../../../sandbox/activity/kinds/seasonDraw';
import { runById, runs, tell } from '../../../sandbox/activity/runs';
import { turnOf } from '../../../sandbox/activity/schedule';
import { evenChance } from '../../../sandbox/chance';
import type { Context } from '../../../sandbox/core/Context';
import { give } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { TaskStatus } from '../../ui/tasks/rules';
import { ActivitySeasonalExchangeData } from './ActivitySeasonalExchangeData';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { ActivitySeasonalWeekRewardData } from './ActivitySeasonalWeekRewardData';
import { DEW, LETTER, Step } from './rows';
import { dayAt, drawsLeft, highPrizesOf, prizesOf, restOf, sharesOf } from './rules';

const DAY = 86_400_000;
const [EVENT, WEEK, SHOP, PETAL] = [4601, 4701, 4801, 204];
let playing: Playing;
/**
 * Looked up anew on each call, because the current activity changes: in the last test it becomes
 * null and then has another id.
 */
const data = (): ActivitySeasonalLuckDrawData => ActivitySeasonalLuckDrawData.getActivityData()!;
const week = (): ActivitySeasonalWeekRewardData => ActivitySeasonalWeekRewardData.getActivityData()!;
const shop = (): ActivitySeasonalExchangeData => ActivitySeasonalExchangeData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Gives the items on the server; the pause lets the change reach the client before the test reads
 * it.
 */
const own = async (id: number, amount: number): Promise<void> => {
  playing.server.step(playing.me.id, (context) => give(context, [{ id, count: amount }]));
  await playing.pass(0.4);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  // The shop runs two days longer than the other two activities, which the last test relies on.
  for (const [id, days] of [
    [EVENT, 14],
    [WEEK, 14],
    [SHOP, 16],
  ])
    await playing.gm(`event ${id} on ${days}`);
  await playing.pass(2);
});
beforeEach(() => {
  playing.server.trouble = {};
});

const weights = (...all: number[]) => all.map((weight) => ({ weight }));

// Three equal weights give 3333.33 each: two are rounded to 3333, and the last gets 10,000 − 6,666
// = 3334. A single row gets everything, and no rows give no shares.
test.each([
  [weights(1, 1, 1), [3333, 3333, 3334]],
  [weights(7), [10_000]],
  [weights(5, 3, 7, 2), [2941, 1765, 4118, 1176]],
  [[], []],
])('displayed chances of %j add up to 100 percent', (rows, shares) => {
  expect(sharesOf(rows)).toEqual(shares);
});

test('spring costumes can be worn and count as owned', async () => {
  const [frame, card, jade] = [101, 102, 103];
  // Puts a choice of rewards directly into the server's run and tells the client, so the test does
  // not depend on what a wheel would offer.
  const offer = async (ids: number[]) => {
    playing.server.step(playing.me.id, (context) => {
      const run = runById(context, EVENT)!;
      run.progress.recordList = ids;
      tell(run);
    });
    await playing.pass(0.4);
  };
  for (const id of [frame, card]) {
    await offer([jade, id]);
    expect(data().checkHighRewardIsOwn(id)).toBe(false);
    // The index counts from 0, so 1 picks the costume and not the jade in front of it.
    data().sendSelectRequest(1);
    await playing.pass(0.5);
    expect([data().isHaveToBeSelectedRewards(), data().checkHighRewardIsOwn(id)]).toEqual([false, true]);
  }
  // The jade was offered twice but never chosen; an offer alone must not count as owning.
  expect(data().checkHighRewardIsOwn(jade)).toBe(false);
});

test("the wheel stops within the sector of the prize's quality, also if the sector is narrow", () => {
  const ends = (chances: Record<number, number>, quality: number) =>
    [0, 0.999_999].map((chance) => restOf(chances, quality, chance));
  // Quality 2 starts after 50 percent, or 180°, and is 108° wide, so its sector reaches from −18
  // to 90. The margin of 7 leaves 101° to choose from, and rounding down gives 82 at most.
  expect(ends({ 1: 50, 2: 30, 3: 20 }, 2)).toEqual([-18, 82]);
  // Here 80 percent come before, so the end is 270 − 288 = −18 and a full turn is added: the
  // sector lies between 270 and 342.
  expect(ends({ 1: 80, 2: 20 }, 2)).toEqual([270, 334]);
  const [first, last] = ends({ 1: 1, 2: 99 }, 1);
  // One percent is only 3.6° wide, from 266.4 to 270. Rounding down alone would give 266, outside
  // the sector, so restOf must not go below its start.
  expect([first >= 266.4, last < 270]).toEqual([true, true]);
});

test('days and draws are counted', () => {
  // The exact moment of the start still yields 0, and a full day later is still day 1; the next
  // millisecond begins day 2.
  expect([0, 1, DAY, DAY + 1].map((now) => dayAt(0, now))).toEqual([0, 1, 1, 2]);
  const row = { baseCount: 10, timePuzzleNeed: 4 };
  // Three petals are missing at ten draws each, less the three already counted: 27. With all four
  // petals the counted draws no longer matter.
  expect([drawsLeft(row, 3, 1), drawsLeft(row, 3, 4)]).toEqual([27, 0]);
});

test('fairs follow one another, each with the theme of its season', () => {
  const tables = GameModules.Config;
  const fairs = Object.values(tables.ActivityConfig ?? {}).filter((row) => row?.activityType === 48);
  // Samples 224 days and notes for each day the themes of the fairs that are open then.
  const looks = Array.from({ length: 8 * 28 }, (_, day) =>
    fairs.flatMap((row) => {
      const turn = turnOf(row!.when, 0, day * DAY);
      return turn && day * DAY < turn.end ? tables.Activity46ThemeConfig![row!.id]![2]!.theme : [];
    }),
  );
  // Keeps a theme only where it differs from the one before, so the days of one fair shrink to a
  // single entry. A greatest length of 1 shows that no two fairs overlap.
  const order = looks.flat().filter((look, i, all) => look !== all[i - 1]);
  expect([Math.max(...looks.map(({ length }) => length)), order]).toEqual([1, [1, 2, 3, 4, 1, 2, 3, 4]]);
});

test('draws follow the chances shown to the player', () => {
  // Overlays the real context: `push` does nothing, so the thousands of draws send nothing to the
  // client. The player and the run are still the shared objects and must be restored afterwards.
  const context: Context = Object.assign(Object.create(playing.context()), { push() {} });
  const run = runById(context, EVENT)!;
  const { baseRewardWeight, highRewardWeight, timePuzzleNeed } = data().getBaseConfig()!;
  const { tables } = context;
  const rolls = 20_000;
  const drawn = new Map<number, number>();
  const wheel = new Map<number, number>();
  const add = (counts: Map<number, number>, id: number) => counts.set(id, (counts.get(id) ?? 0) + 1);
  const before = { ...context.player.items };
  // A deep copy, because the draws also change the log nested in the progress.
  const kept = structuredClone(run.progress);
  for (let i = 0; i < rolls; i += 10) {
    // Exactly the price of ten draws and no petals, so each round starts from the same state.
    context.player.items = { [DEW]: 10 };
    Object.assign(context, { random: evenChance(i) });
    // An open choice blocks further draws, so it is cleared before each round.
    run.progress.recordList = [];
    seasonDraw.operate![Step.Draw](run, 10, 0);
    for (const id of run.progress.extra.drawLogs[0].rewards) add(drawn, id);
  }
  for (let i = 0; i < rolls; i++) {
    // With the full number of petals, this one draw turns the wheel. The first reward on offer is
    // counted, and the three offered must differ.
    context.player.items = { [DEW]: 1, [PETAL]: timePuzzleNeed };
    Object.assign(context, { random: evenChance(i) });
    run.progress.recordList = [];
    seasonDraw.operate![Step.Draw](run, 1, 0);
    add(wheel, run.progress.recordList[0]);
    expect(new Set(run.progress.recordList).size).toBe(3);
  }
  context.player.items = before;
  Object.assign(run.progress, kept);
  const compare = (chances: Record<number, number>, prizes: typeof prizesOf, counts: Map<number, number>) => {
    for (const [quality, percent] of Object.entries(chances)) {
      const rows = prizes(tables, EVENT, Number(quality));
      // The expected rate is the chance of the quality times the share within it: 30 percent and a
      // share of 3333 give about 0.1. Two digits allow a deviation of less than 0.005.
      for (const [i, share] of sharesOf(rows).entries())
        expect((counts.get(rows[i].id) ?? 0) / rolls).toBeCloseTo((percent / 100) * (share / 10_000), 2);
    }
  };
  compare(baseRewardWeight, prizesOf, drawn);
  compare(highRewardWeight, highPrizesOf, wheel);
});

test('forty draws turn the wheel, and the player chooses one of its rewards', async () => {
  const told: [draws: number[], chosen: number] = [[], 0];
  const owner = {};
  MessageCenter.ins().addListener(MessageDef.ACTIVITY_SEASONAL_DRAW_UPDATE, (n) => told[0].push(n), owner);
  MessageCenter.ins().addListener(MessageDef.ACTIVITY_SEASONAL_SELECT_REWARD_UPDATE, () => told[1]++, owner);
  let failures = 0;
  data().sendDrawRequest(false, () => failures++);
  await playing.pass(0.5);
  expect([failures, data().record], 'without dew').toEqual([1, 0]);
  // Enough for the 32 draws of the loop and the ten that follow, so the count must end at 0.
  await own(DEW, 42);
  for (const isTen of [false, true, true, true, false]) {
    data().sendDrawRequest(isTen);
    await playing.pass(0.5);
  }
  // 32 draws have given three petals and two counted draws, so (4 − 3) × 10 − 2 = 8 remain.
  expect([data().record, data().score, data().getFragmentCount(), data().getNetxGuaranteeCount()]).toEqual([
    32, 2, 3, 8,
  ]);
  data().sendDrawRequest(true, () => failures++);
  await playing.pass(0.5);
  const offered = data().getToBeSelectedRewards();
  expect([offered.length, data().getFragmentCount(), count(DEW)]).toEqual([3, 0, 0]);
  // The rewards on offer all share one quality, the one the wheel stops at.
  expect(new Set(offered.map(({ quality }) => quality))).toEqual(new Set([data().getToBeSelectedRewardsQuality()]));
  await own(DEW, 1);
  data().sendDrawRequest(false, () => failures++);
  await playing.pass(0.5);
  expect([failures, count(DEW)], 'the player must choose a reward first').toEqual([2, 1]);
  // Both requests go out before an answer arrives. The first one settles the choice, so the second
  // must be refused and raises the failures to 3.
  data().sendSelectRequest(1);
  data().sendSelectRequest(2, () => failures++);
  await playing.pass(0.5);
  expect([data().isHaveToBeSelectedRewards(), failures]).toEqual([false, 3]);
  expect(data().getLastTimeLog()).toMatchObject({ count: -1, rewards: [offered[1].id] });
  // Only successful requests are announced: the two refused draws are missing from the list, and
  // the choice is reported once.
  expect(told).toEqual([[1, 10, 10, 10, 1, 10], 1]);
  MessageCenter.ins().removeAll(owner);
});

test('the reward of a missed day can still be claimed', async () => {
  expect([week().getNowDay(), week().getNextMaxReward()?.day]).toEqual([1, 3]);
  // Moves from day 1 to day 3 without a claim in between.
  playing.server.advance(2 * DAY);
  await playing.pass(2);
  const days = week().getNowDay();
  // Runs from 0 to the current day, which makes four requests for three days; the extra one must
  // not raise the number of rewards received.
  for (let day = 0; day <= days; day++) {
    week().sendWeekReward();
    await playing.pass(0.5);
  }
  expect([days, week().getWeekRewardReceiveDays(), week().getNextMaxReward()?.day]).toEqual([3, 3, 7]);
});

test('spending in the shop unlocks further shelves', async () => {
  const [open, later] = [11_048_001, 11_048_011];
  await own(LETTER, 1000);
  const keys = count(4);
  // Nothing has been spent yet, so the purchase must be refused and leave the letters untouched.
  GameModules.ShopModel.sendBuyItem(later);
  await playing.pass(0.5);
  expect([shop().record, count(LETTER) >= 1000], 'locked').toEqual([0, true]);
  // Ten pieces cost 100 letters, which unlocks the later goods; buying one of those then adds 24
  // to the amount spent.
  GameModules.ShopModel.sendBuyItem(open, 10);
  await playing.pass(0.5);
  expect([shop().record, shop().getBuyRecordCount(open), count(4) - keys]).toEqual([100, 10, 100]);
  GameModules.ShopModel.sendBuyItem(later);
  await playing.pass(0.5);
  expect(shop().record).toBe(124);
});

test('the tasks reset every day, and unclaimed rewards are sent by letter', async () => {
  const list = () => GameModules.TaskModel.getTaskDataByType(EVENT | (1 << 30));
  expect(list().map(({ id }: { id: number }) => id)).toEqual(data().getTaskConfig());
  const [task, unclaimed] = data().getTaskConfig();
  playing.server.step(playing.me.id, ({ player, push }) => {
    // Tasks of an activity are stored under its id with bit 30 set. Two of them are marked as done
    // on the server, but only the first is claimed below.
    for (const own of player.tasks[EVENT | (1 << 30)].filter(({ id }) => id === task || id === unclaimed)) {
      own.status = TaskStatus.Done;
      push('task', { task: own });
    }
  });
  await playing.pass(0.4);
  const dew = count(DEW);
  GameModules.TaskModel.sendTaskReward([task], EVENT | (1 << 30));
  await playing.pass(0.5);
  expect(count(DEW) - dew).toBe(2);
  playing.server.advance(DAY);
  await playing.pass(2);
  expect(list().find(({ id }: { id: number }) => id === task)?.status).toBe(TaskStatus.Running);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '花农手记');
  // Exactly one letter is expected, with the reward of the unclaimed task; the claimed one must
  // not be paid twice.
  expect(letters.map(({ rewardData }) => rewardData)).toEqual([GameModules.Config.TaskConfig![unclaimed]!.reward]);
});

test('a payment or an open choice at the end of the event is not lost', async () => {
  // The four petals turn the wheel with the next draw, and the choice is deliberately left open.
  await own(PETAL, 4);
  await own(DEW, 3);
  data().sendDrawRequest(false);
  await playing.pass(0.5);
  expect(data().isHaveToBeSelectedRewards()).toBe(true);
  const counted = data().score;
  const [, , pack] = Object.values(GameModules.Config.ActivityShopConfig![EVENT]!).map((offer) => offer!.shopId);
  const letters = () => playing.me.mail.letters.filter(({ title }) => title === '四时轮').length;
  const before = letters();
  playing.server.trouble = {};
  GameModules.RechargeModel.sendRecharge(pack);
  // The earlier tests have already moved the clock by three days, so eleven more reach the end of
  // the 14 days. No time passes for the client between the payment and this jump.
  playing.server.advance(11 * DAY);
  await playing.pass(3);
  expect([letters() - before, data().isHaveToBeSelectedRewards(), data().getActivityTimeRemaining()]).toEqual([
    1,
    false,
    0,
  ]);
  expect(shop().getActivityTimeRemaining(), 'the shop is still open').toBeGreaterThan(0);
  expect(count(DEW), 'paid dew is kept for the next event').toBeGreaterThanOrEqual(12);
  // Now the 16 days of the shop are over too, and the data of the ended draws is gone.
  playing.server.advance(3 * DAY);
  await playing.pass(2);
  expect(ActivitySeasonalLuckDrawData.getActivityData()).toBeNull();
  await playing.gm(`event ${EVENT + 1} on 14`);
  await playing.pass(2.5);
  // The next event starts with no draws on record but keeps the counted draws of the last one. The
  // number of letters stays at 1, so the open choice was settled only once.
  expect([data().id, data().record, data().score, letters()]).toEqual([EVENT + 1, 0, counted, 1]);
  expect(runs(playing.context()).filter(({ row }) => row.activityType === 46)).toHaveLength(1);
});
