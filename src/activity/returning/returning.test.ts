/*
 * Plays both events from absence to end against the sandbox server. The first two tests check pure
 * rules; the others share one running game and depend on their order, since absence, claims and
 * purchases carry over. Requests go through the client's models, while `server.step` edits the
 * player's state on the server directly. After either, `playing.pass` must let time run before the
 * client's data is compared.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { runById, tell } from '../../../sandbox/activity/runs';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GetRewardView } from '../../ui/popups';
import type { Stack } from '../../ui/rows';
import { Deed } from '../../ui/values/deeds';
import { multipliersOf } from '../../ui/values/multipliers';
import { BackOldRewardFindBackPanel } from './BackOldRewardFindBackPanel';
import { ActivityBackOldData, ActivityBackOldRewardFindBackData } from './data';
import { findingWaits } from './dots';
import { DailySpecialType, type EventOffer, Way } from './rows';
import { boxesUntilFree, limitOf, mostRefreshes, packLimit, priceOf } from './rules';

const DAY = 86_400_000;
/** Rewards of the month card, and the free pack that requires opened boxes. */
const [MONTH_CARD, LUCKY_BAG] = [6, 8];
let playing: Playing;
/**
 * Looks the data up on each call, so a restarted event is not missed. The `!` only quiets the type
 * checker: before the start and after the end the result is null, and some tests expect just that.
 */
const back = (): ActivityBackOldData => ActivityBackOldData.getActivityData()!;
const found = (): ActivityBackOldRewardFindBackData => ActivityBackOldRewardFindBackData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Returns no result, so a refused request shows only in unchanged counts and records.
 */
const operate = async (id: number, module: number, index = 0, param = 0): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(id, module, index, param);
  await playing.pass(0.5);
};
const nextDay = async (): Promise<void> => {
  // Moves the server's clock first; the time passed afterwards lets the client learn of the new
  // day.
  playing.server.advance(DAY);
  await playing.pass(2);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  await playing.gm('give 1 5000');
});
beforeEach(() => {
  playing.server.trouble = {};
});

test('packs grow with the number of missed days, and prices are whole numbers', () => {
  const pack = (limitType: number, limit: number) => ({ shopId: 1, limitType, limit });
  // Type 1 counts per day: 2 × 3 = 6. Type 2 counts per full week: 3 days give 0, and 14 days give
  // 2.
  expect([
    packLimit(pack(1, 2), 3),
    packLimit(pack(2, 1), 3),
    packLimit(pack(2, 1), 14),
    mostRefreshes(4),
    mostRefreshes(0),
  ]).toEqual([6, 0, 2, 3, 0]);
  // The discount is in tenths and fractions are dropped: 35 × 5 / 10 = 17.5 becomes 17.
  expect([priceOf(25, 8), priceOf(90, 7), priceOf(33, 10), priceOf(35, 5)]).toEqual([20, 63, 33, 17]);
  const { limit, allLimitBuy } = DailySpecialType;
  const offers: EventOffer[] = [
    { ...pack(1, 1), shopId: 7, special: limit },
    { ...pack(1, 1), shopId: 8, special: allLimitBuy },
  ];
  // Once single offer 7 has been bought, the bundle that contains it has a limit of 0.
  expect([limitOf(offers[1], offers, {}, 9), limitOf(offers[1], offers, { 7: 1 }, 9)]).toEqual([1, 0]);
});

test('a missed free pack requires its number of opened boxes while it is on sale', () => {
  const [EVENT, PACK] = [1901, 7];
  const tables = {
    ActivityShopConfig: { [EVENT]: { [PACK]: { shopId: PACK, limit: 2, limitType: 1 } } },
    ShopConfig: { [PACK]: { showConds: [] } },
    Activity19Config: { [EVENT]: { [PACK]: { count: 60 } } },
  } as never;
  const left = (boxes: number, bought: number, isMet = true, pack = PACK): number =>
    boxesUntilFree(
      tables,
      { id: EVENT, records: { [PACK]: boxes }, buyRecords: { [PACK]: bought } },
      pack,
      () => isMet,
    );
  // Each case is opened boxes, then packs bought. 20 of 60 boxes leave 40, and a sold-out pack (2
  // of 2) requires none.
  expect([left(0, 0), left(60, 0), left(20, 1), left(0, 2)]).toEqual([60, 0, 40, 0]);
  // With its condition unmet the pack is not on sale and requires nothing, unless one was already
  // bought. A pack missing from the tables also gives 0.
  expect([left(0, 0, false), left(20, 1, false), left(0, 0, true, 8)]).toEqual([0, 40, 0]);
});

test('a short absence starts one event for everything that the player had before, and a week of absence also one for what he unlocks later', async () => {
  expect([back(), found(), multipliersOf(Deed.DailyTasks)]).toEqual([null, null, { back: 0, found: 0 }]);
  // Moves the last day back instead of the clock forward, and locks the climbing tower, so that it
  // counts as something the player did not have before the absence.
  const leave = (days: number): void => {
    playing.server.step(playing.me.id, ({ player }) => {
      player.returning.lastDay -= days;
      player.unlock.unlocked = player.unlock.unlocked.filter((id) => id !== System.ClimbingTower);
    });
  };
  // Two days are enough for the short event only, with a multiplier of 2.
  leave(2);
  await nextDay();
  expect([back(), found()?.mutl]).toEqual([null, 2]);
  // The score keeps all 20 days, while the multipliers stop at their maximums of 14 and 3.
  leave(20);
  await nextDay();
  expect([back()?.mutl, back()?.score, found()?.mutl]).toEqual([14, 20, 3]);
  expect(multipliersOf(Deed.BoxTower)).toEqual({ back: 14, found: 3 });
  // The page of the long event promises it for all activities.
  expect(multipliersOf(Deed.ClimbingTower)).toEqual({ back: 14, found: 0 });
});

test('claiming a day of the sign-in also claims the earlier ones, once', async () => {
  await nextDay();
  const [keys, jade] = [count(Item.BoxKey), count(Item.Jade)];
  // Day 2 also brings day 1. The repeated request for day 1 and the one for day 3, which is not
  // reached yet, must add nothing.
  await operate(back().id, 2, 2);
  await operate(back().id, 2, 1);
  await operate(back().id, 2, 3);
  expect([count(Item.BoxKey) - keys, count(Item.Jade) - jade, back().record, back().canSign()]).toEqual([
    100,
    200,
    2,
    false,
  ]);
});

test('a daily task gives a multiplied reward once, but never more points', async () => {
  const finish = async (): Promise<number[]> => {
    const { id } = playing.me.tasks[2]![0];
    // Read before the claim, because the claim uses the multiplier up.
    const factor = multipliersOf(Deed.DailyTasks, id).back;
    playing.server.step(playing.me.id, ({ player }) => {
      player.tasks[2]![0].status = 20;
    });
    const before = [Item.Gold, Item.ActivityPoints].map(count);
    GameModules.TaskModel.sendTaskReward([id], 2);
    await playing.pass(0.6);
    return [factor, ...[Item.Gold, Item.ActivityPoints].map((item, i) => count(item) - before[i])];
  };
  // Reward windows left open by earlier tests would otherwise be found in the view stack below.
  for (; GetRewardView.viewStack.length; await playing.pass(0.5)) GameModules.ViewManager.close(GetRewardView);
  const first = await finish();
  const shown = GetRewardView.viewStack.map(({ param: [, entries] }) => entries as Stack[]);
  // One window must show the whole gold gain as a single sum, not one window per event.
  expect(shown.map((entries) => entries.find(({ id }) => id === Item.Gold)?.count)).toEqual([first[1]]);
  // For today, for thirteen more days, and for two of the last three.
  expect([first, await finish()]).toEqual([
    [14, 400 * (1 + 13 + 2), 20],
    [0, 400, 20],
  ]);
});

test('missed rewards of all days can be claimed, bought or earned', async () => {
  const keys = count(Item.BoxKey);
  // Sent twice on purpose: the second request must not give the 15 × 14 = 210 keys again.
  await operate(back().id, 1, 1);
  await operate(back().id, 1, 1);
  expect([count(Item.BoxKey) - keys, back().isGetReward(1), back().isActive(MONTH_CARD)]).toEqual([
    15 * 14,
    true,
    false,
  ]);
  const jade = count(Item.Jade);
  // Module 0 buys the reward with jade. The repeated request must not charge the 60 a second time.
  await operate(found().id, 0, 1);
  await operate(found().id, 0, 1);
  expect([jade - count(Item.Jade), found().isGetReward(1)]).toEqual([60, true]);

  playing.server.step(playing.me.id, (context) => {
    // Enough points for every reward step claimed below, from 20 to 100.
    context.player.items[Item.ActivityPoints] = 100;
  });
  const before = count(Item.BoxKey);
  GameModules.TaskModel.sendActivityDailyReward([20, 80]);
  await playing.pass(0.6);
  // 20 and 30 keys: for today, for thirteen more days, and for two of the last three.
  expect(count(Item.BoxKey) - before).toBe(50 * (1 + 13 + 2));
  // Two of the five steps do not use up the multiplier for daily tasks; it drops to 0 once the
  // other three are claimed as well.
  expect(multipliersOf(Deed.DailyTasks).back).toBe(14);
  GameModules.TaskModel.sendActivityDailyReward([40, 60, 100]);
  await playing.pass(0.6);
  expect(multipliersOf(Deed.DailyTasks)).toEqual({ back: 0, found: 0 });
});

test('after the end of the recovery nothing is promised any more', async () => {
  const { endTime } = found();
  // Changes the client's data only. The event goes on at the server, so the old end is put back
  // for the following tests.
  found().endTime = Date.now() - 1000;
  expect([findingWaits(), found().factorOf(Deed.DailyTasks), BackOldRewardFindBackPanel.openCheck(false)]).toEqual([
    false,
    0,
    false,
  ]);
  found().endTime = endTime;
});

test("missed lucky bags are given when today's bag is free", async () => {
  await playing.gm('event 1901 on 30');
  await playing.pass(2);
  const waits = (): boolean =>
    back()
      .waiting([Way.Privilege])
      .some(({ recoverId }) => recoverId === LUCKY_BAG);
  const keys = count(Item.BoxKey);
  // No boxes are opened yet, so this claim must be refused without marking the reward as taken.
  await operate(back().id, 1, LUCKY_BAG);
  expect([waits(), back().isGetReward(LUCKY_BAG), count(Item.BoxKey) - keys]).toEqual([false, false, 0]);
  playing.server.step(playing.me.id, (context) => {
    const run = runById(context, 1901)!;
    // Writes the required 60 boxes into the server's record and passes the change on to the
    // client.
    run.progress.records[11_019_002] = 60;
    tell(run);
  });
  await playing.pass(0.5);
  expect(waits()).toBe(true);
  await operate(back().id, 1, LUCKY_BAG);
  expect([back().isGetReward(LUCKY_BAG), count(Item.BoxKey) - keys]).toEqual([true, 15 * 14]);
});

test('goods are sold at the offered discount, up to their limit', async () => {
  const items = Object.values(back().extra.dailyItems);
  // A reduced item is needed, since at full price a discount that is ignored would go unnoticed.
  const { rewardId, discount } = items.find(({ discount }) => discount < 10)!;
  const row = back().getShopConfig()[rewardId]!;
  const jade = count(Item.Jade);
  // Runs once more than the limit allows: with a limit of 2 it sends three requests, and the last
  // must be refused.
  for (let times = 0; times <= row.limit; times++) await operate(back().id, 4, rewardId, 1);
  // If the item is jade itself, each purchase returns part of its price.
  const got = row.reward.id === Item.Jade ? row.reward.count : 0;
  expect(jade - count(Item.Jade)).toBe(row.limit * (priceOf(row.cost, discount) - got));
  const others = Object.keys(back().getShopConfig()).map(Number);
  const hidden = others.find((id) => !items.some((item) => item.rewardId === id))!;
  // An item that is not on offer today must leave no purchase record.
  await operate(back().id, 4, hidden, 1);
  expect(back().extra.buyRecords).toEqual({ [rewardId]: row.limit });
  await nextDay();
  // A new day clears the purchases and again offers nine items.
  expect([back().extra.buyRecords, Object.keys(back().extra.dailyItems).length]).toEqual([{}, 9]);
});

test('special offers can be renewed; a group is sold as a bundle or as single offers', async () => {
  const { superValue, limit, allLimitBuy } = DailySpecialType;
  const [group] = back().GetDailySpecialCellDataList(allLimitBuy);
  await operate(back().id, 3);
  expect(back().extra.refresh, 'no offer was bought yet').toBe(0);
  // Buying the bundle marks its three single offers as bought, which also permits the renewal that
  // was refused above.
  GameModules.RechargeModel.sendRecharge(group.goodsId);
  await playing.pass(1.5);
  expect([
    back().IsBuyLimitGift(),
    back()
      .GetDailySpecialCellDataList(limit)
      .map(({ buyCount }) => buyCount),
  ]).toEqual([true, [1, 1, 1]]);
  await operate(back().id, 3);
  // The renewal is counted and makes the group available again.
  expect([back().IsBuyLimitGift(), back().extra.refresh]).toEqual([false, 1]);
  const [free] = back().GetDailySpecialCellDataList(superValue);
  GameModules.ShopModel.sendBuyItem(free.goodsId);
  await playing.pass(0.6);
  expect(playing.me.adverts, 'the free offer requires an advert').toEqual({ 8: 1 });
});

test('free packs can be claimed for every missed day; a payment at the last moment still counts, and then the event ends', async () => {
  const [free, paid] = back().getGiftPackageConfig();
  // Takes all 14 missed days in one request, so the single one after it exceeds the limit and must
  // change nothing.
  GameModules.ShopModel.sendBuyItem(free.shopId, 14);
  await playing.pass(0.6);
  GameModules.ShopModel.sendBuyItem(free.shopId);
  await playing.pass(0.6);
  expect(back().getBuyRecordCount(free.shopId)).toBe(14);
  const id = back().id;
  // After a longer absence the event would start again.
  while (back().endTime - playing.server.now() > 2 * DAY) {
    // Goes in steps of two days, so that the player's absence stays short.
    playing.server.advance(2 * DAY);
    await playing.pass(1);
  }
  // Stops half a second before the end. The payment is requested after another 0.2 seconds and
  // finishes when the event is already over.
  playing.server.advance(back().endTime - playing.server.now() - 500);
  await playing.pass(0.2);
  const jade = count(Item.Jade);
  GameModules.RechargeModel.sendRecharge(paid.shopId);
  await playing.pass(3);
  expect([count(Item.Jade) - jade, back()?.getActivityTimeRemaining() ?? 0]).toEqual([60, 0]);
  // A day later the event's data is no longer returned as current, but the entry found by its id
  // remains and is marked as closed.
  playing.server.advance(DAY + 5000);
  await playing.pass(2);
  expect([back(), GameModules.ActivityModel.getActivityDataById(id).isClose]).toEqual([null, true]);
});
