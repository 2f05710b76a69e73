/*
 * Plays through the life of activities in one game session: the stages of the privilege card, the
 * opening and closing of runs, gifts with a purchase limit, and an offer with daily rewards.
 * Requests go through the client's models, then time is passed so that the answers arrive before
 * the client's data is checked. The tests share the session and depend on their order: the first
 * one raises the player's level, which makes the card available to the second, and the last one
 * removes all activities.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { AppInfo } from '../../launcher/app/AppInfo';
import { ActivityHostFirstRechargeData } from '../../shop/offers';
import type { ActivityPrivilegeData } from './ActivityPrivilegeData';
import { BaseActivityData } from './BaseActivityData';

const [CARD, BOX] = [8, 11_000_302];

let playing: Playing;
/**
 * Looked up again on each call, because the result changes: null for a beginner, then the card,
 * and null again at the very end.
 */
const card = (): ActivityPrivilegeData => GameModules.ActivityModel.getFirstAvailableActivityByType(CARD);
const keys = () => GameModules.ItemModel.GetItemCount(Item.BoxKey);
/**
 * Takes a recharge id, not an item id, and lets time pass so that the purchase has taken effect
 * when it returns.
 */
const buy = async (id: number): Promise<void> => {
  GameModules.RechargeModel.sendRecharge(id);
  await playing.pass(0.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
});

test('the privilege card gains score from opened boxes', async () => {
  expect(card(), 'not available for beginners').toBeNull();
  await playing.gm('level 16');
  // The card starts with stage 1 reached but without a level, so the stage is not active yet.
  expect([card().getPrivilegeCardScore(), card().checkStageActivation(1)]).toEqual([1, false]);
  const { rechargeId } = (GameModules.Config as never as Record<string, never>).Activity8TypeConfig[card().id][1];
  await buy(BOX);
  expect(card().checkStageActivation(2), 'stages can only be bought in order').toBe(false);
  await buy(rechargeId);
  expect([card().checkStageActivation(1), card().getPrivilegeCardLv(1)]).toEqual([true, 1]);
  card().sendUpgrade();
  await playing.pass(0.5);
  expect(card().getPrivilegeCardLv(1), 'too few boxes for the next level').toBe(1);
  // Sets the progress directly in the server's player data instead of opening boxes. The same
  // request that left the level at 1 must now raise it to 2.
  playing.me.activities[card().id].record = 100;
  card().sendUpgrade();
  await playing.pass(0.5);
  expect(card().getPrivilegeCardLv(1)).toBe(2);
  // A full chest regenerates no keys.
  await playing.gm('give 4 1000');
  const before = keys();
  playing.server.advance(86_400_000);
  await playing.pass(2);
  // The 8 keys gained over the day must also appear in the card's own count for stage 1, which is
  // read from `buyRecords`.
  expect([keys() - before, card().getPrivilegeCardAddCount(1)]).toEqual([8, 8]);
});

test('an activity counts its days from 1, and ends when the server closes it', () => {
  const data = new BaseActivityData();
  const now = GameModules.GameServer.serverTimeMilli;
  // The run began 1 ms ago, and a fraction of a day is rounded up to day 1. It has also ended 1 ms
  // ago, so the remaining time is cut off at 0, but availability does not depend on the end time.
  data.updateActvityData({ id: card().id, startTime: now - 1, endTime: now - 1 }, null);
  expect([data.getDay(), data.getActivityTimeRemaining(), data.checkActivityAvailable()]).toEqual([1, 0, true]);
  data.setActivitySetting('seen', '');
  expect(data.getActivitySetting('seen', 'no')).toBe('no');
  data.isClose = true;
  expect(data.checkActivityAvailable()).toBe(false);
  // The start time is the same, so this is not a new run. Only the later end time clears
  // `isClose`.
  data.updateActvityData({ id: card().id, startTime: now - 1, endTime: now + 1 }, null);
  expect(data.checkActivityAvailable(), 'extended').toBe(true);
  // The check throws before anything is stored, so the class already registered for kind 8 stays
  // in place.
  expect(() => BaseActivityData.Type(CARD)(BaseActivityData)).toThrow('重复的活动数据类型8');
  expect(BaseActivityData.createDataByType(12345)).toBeUndefined();
});

test('gifts can be bought once each while their activity runs', async () => {
  const [GIFTS, STAFF_GIFT, STAFF, ROD] = [601, 11_000_101, 301_009, 5905];
  const others = [11_000_102, 11_000_106, 11_000_107];
  const gifts = () => registry.get('FishLimitPopupPackageOnLeftIconRule')!.getGiftList();
  const { ActivityModel: activities } = GameModules;
  await playing.gm(`event ${GIFTS} on 1`);
  await playing.pass(1.5);
  expect(gifts()).toEqual([STAFF_GIFT, ...others]);
  const end = activities.getActivityDataById(GIFTS).getActivityEndTime();
  expect((end - GameModules.GameServer.serverTimeMilli) / 86_400_000).toBeLessThanOrEqual(7);
  await buy(STAFF_GIFT);
  expect(playing.me.looks.owned).toContain(STAFF);
  expect(GameModules.FishingModel.isUnlockFishRod(ROD)).toBe(true);
  // A bought gift leaves the list, while its purchase is still counted in the activity's data.
  expect([gifts(), activities.getActivityDataById(GIFTS).getBuyRecordCount(STAFF_GIFT)]).toEqual([others, 1]);
  await playing.gm(`event ${GIFTS} on 1`);
  await playing.pass(1.5);
  playing.server.advance(2 * 86_400_000);
  await playing.pass(2);
  expect(activities.getActivityDataById(GIFTS).isClose, 'the shop has closed too').toBe(true);
  // Starting the event after its close gives it a new run, whose data replaces the old purchase
  // counts.
  await playing.gm(`event ${GIFTS} on 1`);
  await playing.pass(1.5);
  const fresh = activities.getActivityDataById(GIFTS);
  expect([fresh.isClose, fresh.getBuyRecordCount(STAFF_GIFT)], 'a new run starts without purchases').toEqual([
    false,
    0,
  ]);
});

test('one payment gives a reward on each day', async () => {
  const PAY = 19_000_003;
  const offer = () => ActivityHostFirstRechargeData.getActivityData()!;
  expect([offer().getRechargeId(), offer().canClaim()]).toEqual([PAY, false]);
  await buy(PAY);
  expect(offer().canClaim()).toBe(true);
  // Each round claims one reward, checks that no second one can be claimed on the same day, and
  // then moves on by a day. After two rounds, `recordList` has 2 entries and a third claim is
  // possible.
  for (const day of [1, 2]) {
    GameModules.ActivityModel.sendActivityOperate(offer().id, 0, 0, 0);
    await playing.pass(0.5);
    expect([offer().recordList.length, offer().canClaim()]).toEqual([day, false]);
    playing.server.advance(86_400_000);
    await playing.pass(2);
  }
  expect(offer().canClaim()).toBe(true);
  await buy(PAY);
  expect(offer().score, 'the offer is sold only once').toBe(3);
});

test('activities missing from a complete list have ended during the lost connection', async () => {
  // An empty list stands for a reconnection after which no activity is left. This has to stay the
  // last test, since the others need their activities.
  playing.server.step(playing.me.id, ({ push }) => push('activities', { list: [] }));
  await playing.pass(0.5);
  expect(card()).toBeNull();
});
