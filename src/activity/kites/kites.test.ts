/*
 * Checks the festival's rules with small tables and then plays it through against the local
 * server. The first two tests are pure calculations. The others share one game and build on each
 * other in order: wind from tasks, claimed rewards, an exchange, and finally the end and restart
 * of the event. Amounts of items are therefore compared with a count taken earlier in the same
 * test.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';
import type { ExchangeTile } from '../base/ExchangeTile';
import { ActivityKiteGiftData } from './ActivityKiteGiftData';
import { KiteGiftDailyTask } from './KiteGiftDailyTask';
import type { KiteGiftExchange } from './KiteGiftExchange';
import { KiteGiftMain, KiteGiftShop } from './KiteGiftMain';
import { KiteGiftTask, type KiteGiftTaskItem } from './KiteGiftTask';
import { layerBonus, openLayer, trackOf } from './rules';

const DAY = 86_400_000;
const EVENT = 2601;
const THREAD = 5171;

let playing: Playing;
const data = () => ActivityKiteGiftData.getActivityData()!;
/**
 * The player's state on the server's side, as opposed to `data`, which reads what the client
 * knows.
 */
const kept = () => playing.me.activities[EVENT];
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Closes everything first, so that each call opens a new main window at the page's index. The wait
 * comes before the page is fetched.
 */
const page = async <Page>(index: number): Promise<Page> => {
  GameModules.ViewManager.closeAll();
  const main = GameModules.ViewManager.open(KiteGiftMain, index)!;
  await playing.pass(1);
  return main.getSubViewByIndex(index) as Page;
};
/** Sets the total amount of wind. */
const blow = async (score: number): Promise<void> => {
  // Changes the state without a `push`, so the request after it is needed before the client can be
  // expected to know the new score.
  playing.server.step(playing.me.id, ({ player }) => void Object.assign(player.activities[EVENT], { score }));
  GameModules.ActivityModel.sendActivityOperate(EVENT, 0, 0, 0);
  await playing.pass(1);
};

async function finishTasks(): Promise<void> {
  // Sets all tasks to done again, even those claimed before, so one day's tasks can be claimed
  // several times in a test.
  playing.server.step(playing.me.id, ({ player, push }) => {
    for (const task of player.tasks[data().taskType]) {
      task.status = TaskStatus.Done;
      push('task', { task });
    }
  });
  await playing.pass(0.5);
}

// The event gets 3 days, which is what the last test lets pass in two parts, one day and then two.
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 12');
  await playing.gm(`event ${EVENT} on 3`);
  await playing.pass(2);
});

test('each turn starts at the end of the previous one, and the last turn stays full', () => {
  const tables = {
    Activity26TypeConfig: { 1: { turns: 3, scoreMax: 50 } },
    Activity26RewardConfig: { 1: { 1: { score: 50, rewards: [] }, 2: { score: 100, rewards: [] } } },
  } as never;
  // `done` is the number of times both rewards were claimed, and a round is 100 points long, the
  // score of the last reward.
  const at = (score: number, done: number) => {
    const { turn, points, due } = trackOf(tables, 1, { score, records: { 50: done, 100: done } });
    return [turn, points, due.length];
  };
  // The round advances by claims, not by points: 250 points without claims stay in round 1 with
  // two rewards due. After two claims 250 - 200 = 50 points are left in round 3, and the reward
  // for 50 is due. After three claims there is no fourth round, so 300 and 330 leave 100 and 130
  // points.
  expect([at(40, 0), at(250, 0), at(250, 2), at(300, 3), at(330, 3)]).toEqual([
    [1, 40, 0],
    [1, 250, 2],
    [3, 50, 1],
    [3, 100, 0],
    [3, 130, 0],
  ]);
});

test('only the highest layer with an exchange counts, and its first exchange gives a bonus', () => {
  const cost = { id: 1, count: 1 };
  const rows = [1, 2, 3, 4].map((index) => ({
    ...{ index, sort: 10 * index, cost, rewards: [], limit: 1, limitType: 6 },
    extraRewards: [{ id: index, count: 1 }],
  }));
  // Exchanges are recorded under the negative `sort`, here one for each number passed.
  const openAfter = (...sorts: number[]) =>
    openLayer(rows, { records: Object.fromEntries(sorts.map((sort) => [-sort, 1])) });
  // The open layer is one above the highest layer with an exchange, at most the last one. An
  // exchange in layer 2 opens layer 3 whether or not layer 1 was used, and one in layer 4 stays at
  // 4.
  expect([openAfter(), openAfter(10, 20), openAfter(40), openAfter(20)]).toEqual([1, 3, 4, 3]);
  expect([0, 1].map((made) => layerBonus(rows, 2, { records: { [-20]: made } }).length)).toEqual([1, 0]);
});

test('tasks give wind up to the daily limit', async () => {
  const window = GameModules.ViewManager.open(KiteGiftDailyTask)!;
  // The spy still runs the real animation and just counts its calls.
  const flights = vi.spyOn(FlyIconAnimHelper, 'onePosToOtherPos');
  expect(KiteGiftDailyTask.checkShowRedPoint()).toBe(false);
  await finishTasks();
  expect(KiteGiftDailyTask.checkShowRedPoint()).toBe(true);
  window.tasks.claim();
  await playing.pass(1);
  expect([data().score, data().getCurDailyScore(), KiteGiftTask.checkShowRedPoint()]).toEqual([60, 60, true]);
  await finishTasks();
  // Today's 60 points were already reached when this claim starts, so the tip appears, and both
  // the score and the number of flights stay as they were.
  window.tasks.claim();
  await playing.pass(1);
  expect([data().score, flights.mock.calls.length], 'without new points there is no animation').toEqual([60, 1]);
});

test('one tap claims all reached rewards, and then the next turn begins', async () => {
  const tasks = await page<KiteGiftTask>(0);
  const [first] = tasks.list.children as unknown as KiteGiftTaskItem[];
  const threads = count(THREAD);
  // Two taps before the reply must not pay twice: each record is 1 afterwards.
  for (const i of [0, 1]) tap(first.rewardList.getElementAt(i)!);
  await playing.pass(1);
  expect([count(THREAD) - threads, kept().records, KiteGiftTask.checkShowRedPoint()]).toEqual([
    40,
    { 20: 1, 40: 1, 60: 1 },
    false,
  ]);
  await blow(130);
  // 130 points fill a round of 120 and leave 10 for the second. The reward for 20 has been claimed
  // once, which is less than the current round 2, so it is open again.
  expect([data().getCurTurn(), data().getCurScore(), data().checkIsReceive(20)]).toEqual([2, 10, false]);
});

test('an exchange unlocks the next layer once', async () => {
  await playing.gm(`give ${THREAD} 20`);
  const shop = await page<KiteGiftExchange>(1);
  const tile = (i: number) => shop.list.getElementAt(i) as unknown as ExchangeTile;
  // Counted before the two requests that must fail, so the totals below would also reveal anything
  // they gave or cost.
  const [keys, threads] = [count(Item.BoxKey), count(THREAD)];
  // A layer that is still locked, and an unknown one.
  for (const sort of [201, 999]) GameModules.ActivityModel.sendActivityOperate(EVENT, 1, sort, 0);
  await playing.pass(1);
  tap(tile(0).exchangeBtn);
  tap(tile(0).exchangeBtn);
  await playing.pass(1);
  expect([count(Item.BoxKey) - keys, threads - count(THREAD)], '20 keys, and 30 more for the first exchange').toEqual([
    50, 10,
  ]);
  expect([data().curLayer, tile(0).data.reward.count], 'the next height is shown').toEqual([2, 10]);
});

test('the daily limit of wind resets; unclaimed rewards are sent by letter at the end, and the next festival starts from 0', async () => {
  const score = kept().score;
  // These tasks are left unclaimed when the day changes.
  await finishTasks();
  playing.server.advance(DAY);
  await playing.pass(2);
  expect(
    [data().score - score, data().record, KiteGiftShop.checkShowRedPoint()],
    'the daily limit was already reached',
  ).toEqual([0, 0, true]);
  // On the new day the limit is free again. Nothing is claimed by hand before the event ends, so
  // the rewards have to come with the letter.
  await finishTasks();
  playing.server.advance(2 * DAY);
  await playing.pass(2);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '纸鸢节');
  expect(letters.map(({ rewardData }) => rewardData?.find(({ id }) => id === THREAD))).toEqual([
    { id: THREAD, count: 40 },
  ]);
  await playing.gm(`event ${EVENT} on 3`);
  await playing.pass(2);
  // Layer and round are derived from the records, so the two 1s show that the old exchanges and
  // claims are gone as well as the score.
  expect([data().score, data().curLayer, data().getCurTurn()]).toEqual([0, 1, 1]);
  // The items themselves outlast the event.
  expect(count(THREAD)).toBeGreaterThan(0);
});
