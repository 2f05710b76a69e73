/*
 * Plays the growth funds and the weekly fund with real requests in one running game, then checks
 * the activity data, the items and the mail. The tests share this game, so their order matters:
 * purchases, claims and the moved clock remain for the tests that follow. Item gains are measured
 * against a count taken shortly before, not as absolute amounts.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import type { ActivityFundData } from './ActivityFundData';
import { ActivityWeekFundData } from './ActivityWeekFundData';
import { FundKind, isFundReached } from './rules';
import { WeekFundMainView } from './WeekFundMainView';

const WEEK = 1301;
const DAY = 86_400_000;

let playing: Playing;
const fund = (kind: FundKind): ActivityFundData => GameModules.ActivityModel.GetFundDataByType(kind);
const week = () => ActivityWeekFundData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const operate = async (id: number, module: number): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(id, module, 0, 0);
  await playing.pass(0.5);
};
const pay = async (id: number): Promise<void> => {
  GameModules.RechargeModel.sendRecharge(id);
  await playing.pass(1.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  // Level 12 reaches the tiers for 5 and 10 but not the one for 15, which the expectations below
  // rely on.
  await playing.gm('level 12');
  await playing.pass(2);
});

test('a chapter fund requires a passed chapter, a level fund a reached level', () => {
  // The current chapter does not count as passed, so 12 fails in chapter 12 while 11 succeeds. A
  // level counts as soon as it is equal, except that a need of 0 is not reached at level 0.
  const cases = [
    [FundKind.Chapter, 12, 12],
    [FundKind.Chapter, 11, 12],
    [FundKind.Level, 12, 12],
    [FundKind.Level, 0, 0],
  ] as const;
  expect(cases.map(([kind, need, now]) => isFundReached(kind, need, now))).toEqual([false, true, true, false]);
});

test('each tier gives its free side once, and its other side after the purchase of the fund', async () => {
  const level = fund(FundKind.Level);
  const keys = count(Item.BoxKey);
  expect([level.checkReceive(), level.CheckFundRewardActive(10), level.CheckFundRewardActive(15)]).toEqual([
    true,
    true,
    false,
  ]);
  // The claim is sent twice in a row; if the second one paid again, there would be more than 20
  // keys.
  GameModules.ActivityModel.sendActivityOperate(level.id, 0, 0, 0);
  await operate(level.id, 0);
  expect([count(Item.BoxKey) - keys, level.checkReceive(), level.records]).toEqual([20, false, { 5: 1, 10: 1 }]);

  const jade = count(Item.Jade);
  await pay(level.row!.rechargeId);
  expect([level.IsFundActiveExtra(), level.checkReceive(), fund(FundKind.Chapter).IsFundActiveExtra()]).toEqual([
    true,
    true,
    false,
  ]);
  // The purchase reopens the two claimed tiers for their paid side only, so their records rise
  // from 1 to 3.
  await operate(level.id, 0);
  expect([count(Item.Jade) - jade, level.records]).toEqual([250, { 5: 3, 10: 3 }]);
});

test('the weekly fund pays for all days so far, and sends unclaimed rewards by letter', async () => {
  await playing.gm(`event ${WEEK} on 7`);
  await playing.pass(2);
  // A claim without a purchase must leave no record, or those days would be lost to a later buyer.
  await operate(WEEK, 1);
  expect([week().recordList, week().checkReceive(), week().isShowRedPoint()], 'not bought').toEqual([[], false, true]);
  playing.server.advance(2 * DAY);
  await playing.pass(2);
  const view = GameModules.ViewManager.open(WeekFundMainView)!;
  // Bought with the window open, so that it is drawn again and would show any figure added twice.
  await pay(week().getWeekFundGoodsId());
  expect(view.suit.figureGroup.numChildren, 'the purchase does not add further figures').toBe(2);
  GameModules.ViewManager.closeAllPopUp();
  tap(GameModules.ViewManager.open(WeekFundMainView)!.suit.figureArea);
  expect(isOpen('FashionInfoView')).toBe(true);
  const jade = count(Item.Jade);
  const { dressId } = week().row!;
  // Bought on the third day, the fund still pays for the two days before it, all with one request.
  await operate(WEEK, 1);
  expect([week().recordList, count(Item.Jade) - jade, week().isShowRedPoint()]).toEqual([[1, 2, 3], 300, false]);
  // Moves past the end of the event with days 4 to 7 unclaimed. Their 900 jade and the outfit must
  // then arrive in the last letter.
  playing.server.advance(7 * DAY);
  await playing.pass(2);
  const letter = playing.me.mail.letters.at(-1)!;
  expect(letter.rewardData).toContainEqual({ id: Item.Jade, count: 900 });
  expect(letter.rewardData).toContainEqual({ id: dressId, count: 1 });
});
