/*
 * Checks the exchange of points, the level count of the race and the rebate in a game session with
 * a local server. The session is started once and shared, so effects of one test remain for the
 * next, and item counts are compared as differences. After a request, time must pass before its
 * result can be read.
 */
import { beforeAll, expect, test } from 'vitest';
import { give } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ActivityChallengeRankData } from '../challenge';
import { ActivityBountyWelfarData, BountyWelfarePanel } from './BountyWelfarePanel';
import { mostExchanges } from './rules';

/**
 * These are ids of single events, whereas `BOUNTY` in the rules is the activity type.
 */
const [BOUNTY, RACE] = [1201, 1401];
const DAY = 86_400_000;
const KEYS = 7;
const HASTE_FOR_JADE = 1_000_102;

let playing: Playing;
/**
 * Looked up at each use, because the data becomes null when the event is finally gone.
 */
const bounty = () => ActivityBountyWelfarData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const exchange = async (times: number): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(BOUNTY, 0, KEYS, times);
  await playing.pass(0.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  for (const word of ['level 20', 'give 1 1000', `event ${BOUNTY} on 3`, `event ${RACE} on 3`])
    GameModules.SendGM(word);
  await playing.pass(2);
});

// At a price of 100, 250 points pay for two. A limit of 5 with 4 used cuts this to one, no limit
// leaves two, and 99 points pay for none.
test.each([
  [5, 4, 250, 1],
  [-1, 4, 250, 2],
  [3, 3, 250, 0],
  [3, 0, 99, 0],
])('a limit of %i with %i used and %i points allows %i more', (limit, done, points, most) => {
  expect(mostExchanges({ index: 1, count: limit, score: 100, rewards: [] }, done, points)).toBe(most);
});

test('spent jade gives points, which buy goods until the day after the end', async () => {
  const [before, gift] = [count(Item.Jade), 1000];
  for (let times = 0; times < 3; times++) {
    // Received jade does not reduce the points.
    playing.server.step(playing.me.id, (context) => give(context, [{ id: Item.Jade, count: gift }]));
    GameModules.ShopModel.sendBuyItem(HASTE_FOR_JADE);
    await playing.pass(0.5);
  }
  // Everything received minus what is left is the jade spent, so the shop price need not be known.
  // Spending 250 would give 12 points and a remainder of 10.
  const spent = before + 3 * gift - count(Item.Jade);
  expect([bounty().score, bounty().record]).toEqual([Math.floor(spent / 20), spent % 20]);
  expect(BountyWelfarePanel.checkShowRedPoint()).toBe(true);

  const keys = count(Item.BoxKey);
  // Nine exchanges cost more than the points earned. The request must be refused as a whole, not
  // reduced to an affordable number.
  await exchange(9);
  expect(count(Item.BoxKey), 'too few points for the exchange').toBe(keys);
  GameModules.SendGM(`event ${BOUNTY} off`);
  await playing.pass(2);
  await exchange(1);
  // The single exchange after the event was switched off still yields 20 keys and counts as one
  // use.
  expect([count(Item.BoxKey) - keys, bounty().getRecordsCount(KEYS)]).toEqual([20, 1]);

  const window = GameModules.ViewManager.open(BountyWelfarePanel)!;
  await playing.pass(1);
  expect(window.isShow()).toBe(true);
  playing.server.advance(DAY);
  await playing.pass(2);
  // A day later the data is gone, and the open window must have closed by itself.
  expect([bounty(), window.isShow()]).toEqual([null, false]);
});

test('the race counts passed levels', async () => {
  playing.me.chapters.id = 31;
  const race = ActivityChallengeRankData.getFirstData()!;
  GameModules.ActivityModel.sendActivityOperate(RACE, ActivityChallengeRankData.MODULE_RANKINFO, 0, 0);
  await playing.pass(1);
  // Chapter 31 is the current one, so only 30 count as passed.
  expect(race.getActivityRecord()).toBe(30);
});

test('a rebate for returning players is paid once', async () => {
  await playing.gm('rebate 60');
  GameModules.TaskModel.initActivityData({ rebateValue: 60 });
  const tokens = count(Item.Token);
  GameModules.TaskModel.sendGetRebate();
  await playing.pass(0.5);
  // The repeated request must add nothing: the gain stays 60 instead of becoming 120.
  GameModules.TaskModel.sendGetRebate();
  await playing.pass(0.5);
  expect([count(Item.Token) - tokens, GameModules.TaskModel.getRebateValue()]).toEqual([60, 0]);
});
