/*
 * Operates the windows of the event on a test stage by tapping their buttons and letting
 * animations and answers pass. The session is shared, and later tests build on earlier ones: the
 * log expects the three attempts made at the table, and the quick window needs the formula
 * discovered there. Rewards and tips are replaced by mocks, so that the tests can count them.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { DELAY, type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { GetRewardView } from '../../ui/popups';
import { WarnWinLoginRecord } from '../../ui/popups/warn/WarnWinLoginRecord';
import { centreOf, tap, tapAt } from '../../ui/testStage';
import type { OfferCell } from '../base/passes/OfferWindow';
import {
  ActivityMooncakeMakeData,
  type MooncakeMakeLogItem,
  MooncakeMakeLogPanel,
  MooncakeMakeMainPanel,
  MooncakeMakePassRechargePanel,
  MooncakeMakingPanel,
  MooncakeMakingQuickPanel,
} from '.';

const AUTUMN = 5101;
/**
 * Style ids. The formula of the first one is found in the first test, that of the second in the
 * next.
 */
const [PLAIN, NEXT] = [1, 2];
let playing: Playing;
const data = (): ActivityMooncakeMakeData => ActivityMooncakeMakeData.getActivityData()!;
const open = vi.spyOn(GetRewardView, 'Open').mockImplementation(() => {});
const tips = vi.fn();

beforeAll(async () => {
  playing = await startPlaying({ lean: true });
  for (const line of ['level 20', `event ${AUTUMN} on 7`, 'give 401 90', 'give 402 90', 'give 403 90'])
    await playing.gm(line);
  await playing.pass(2);
  GameModules.UserTips.showTips = tips;
});
beforeEach(() => {
  open.mockClear();
  tips.mockClear();
});

/** Sets the amounts in the bowls. */
const fill = (table: MooncakeMakingPanel, ...amounts: number[]): void => {
  // Bowls without an amount are set to 0, which clears what an earlier guess left in them.
  for (const [i, bowl] of [table.item_1, table.item_2, table.item_3, table.item_4].entries())
    bowl.guess = amounts[i] ?? 0;
};

test('a correct guess at the table lights up its style in the sky', async () => {
  const sky = GameModules.ViewManager.open(MooncakeMakeMainPanel)!;
  const table = GameModules.ViewManager.open(MooncakeMakingPanel, PLAIN)!;
  await playing.pass(0.5);
  expect([table.quickBtn.visible, table.totalLab.text]).toEqual([false, '已放0/4份']);
  // One of the two amounts is wrong, which gives the result "nearly".
  fill(table, 2, 2);
  tap(table.makeBtn);
  await playing.pass(0.5);
  // The result is not visible yet, so a second tap does not pay for the same guess.
  tap(table.makeBtn);
  await playing.pass(3);
  // A single entry in the log proves that the second tap sent nothing.
  expect([table.resultLab.text, open.mock.calls.length, data().extra.list.length]).toEqual(['只差一点', 0, 1]);
  fill(table, 2, 1);
  tap(table.makeBtn);
  await playing.pass(0.5);
  expect(open, 'the reward appears after the animation').not.toHaveBeenCalled();
  await playing.pass(3);
  // The formula is known now, so the quick button appears, but the sky stays dark as long as the
  // table covers it.
  expect([open.mock.calls.length, table.quickBtn.visible, sky.item_1.lightImg.visible]).toEqual([1, true, false]);
  table.CloseSelf();
  await playing.pass(3);
  expect([sky.item_1.lightImg.visible, sky.starsLab.text]).toEqual([true, '今夜已亮起1颗星，共7颗']);
});

test('a player who leaves the table early still sees his rewards', async () => {
  const table = GameModules.ViewManager.open(MooncakeMakingPanel, NEXT)!;
  await playing.pass(0.3);
  // The second style uses the second and third filling, so the first bowl stays empty.
  fill(table, 0, 2, 1);
  tap(table.makeBtn);
  await playing.pass(0.5);
  // Closes the table after the answer but before the animation has shown the result.
  table.CloseSelf();
  await playing.pass(3);
  expect(open).toHaveBeenCalledTimes(1);
});

test('the log shows the results of all attempts, also after an update from the server', async () => {
  // Causes an update from the server, after which the log must still be complete.
  await playing.gm(`credit ${AUTUMN} 1`);
  const log = GameModules.ViewManager.open(MooncakeMakeLogPanel)!;
  await playing.pass(0.5);
  const rows = [0, 1, 2].map((i) => log.list.getElementAt(i) as MooncakeMakeLogItem);
  // The newest attempt comes first, so the failed guess from the first test is last.
  expect(rows.map(({ stampLab }) => stampLab.text)).toEqual(['制作成功', '制作成功', '只差一点']);
  GameModules.ViewManager.close(MooncakeMakeLogPanel);
});

test('another style can be chosen, also with fewer fillings than bowls', async () => {
  const row = data().getConfig() as { material: readonly number[] };
  const { material } = row;
  // Leaves three fillings for four bowls. The shared row itself is changed, so the original list
  // has to be put back at the end.
  row.material = material.slice(0, 3);
  const table = GameModules.ViewManager.open(MooncakeMakingPanel, PLAIN)!;
  await playing.pass(0.5);
  tap(table.styleList.getElementAt(1)!);
  await playing.pass(0.5);
  expect(table.nameLab.text).toBe(text(data().getRewardConfigById(NEXT)!.name));
  table.CloseSelf();
  row.material = material;
});

test('several mooncakes can be made at once, limited by the fillings', async () => {
  const quick = GameModules.ViewManager.open(MooncakeMakingQuickPanel, PLAIN)!;
  await playing.pass(0.3);
  // Each piece takes two parts of this filling, so 86 parts, for example, allow 43 pieces.
  const most = Math.floor(GameModules.ItemModel.GetItemCount(401) / 2);
  expect(quick.numInput.maxNum).toBe(most);
  quick.numInput.nowNum = most;
  tap(quick.makeBtn);
  await playing.pass(1);
  // The whole stock is used, but the batch opens one reward window and adds one entry to the log.
  expect([GameModules.ItemModel.GetItemCount(401), open.mock.calls.length, data().extra.list!.at(-1)!.count]).toEqual([
    0,
    1,
    most,
  ]);
});

test('a double tap on one side of the pass does not buy the other one, which takes its place', async () => {
  const TOKEN = 1001;
  await playing.gm(`give ${TOKEN} 5000`);
  WarnWinLoginRecord.ins().setWinHint('TokenRecharge', false);
  const before = GameModules.ItemModel.GetItemCount(TOKEN);
  playing.server.delay = 40;
  const view = GameModules.ViewManager.open(MooncakeMakePassRechargePanel)!;
  await playing.pass(1);
  // The position is stored instead of the button, because the other offer moves to this place
  // after the purchase.
  const place = centreOf((view.list.getElementAt(0) as OfferCell).buyBtn);
  // The second tap follows after only 0.2 seconds, and the longer wait then leaves time for any
  // purchase to be completed.
  for (const wait of [0.2, 1]) {
    tapAt(playing.stage, place);
    await playing.pass(wait, 40);
  }
  // The price of one side; a second purchase would make the difference larger.
  expect(before - GameModules.ItemModel.GetItemCount(TOKEN)).toBe(30);
  // The session is shared, so the usual delay is restored for the next test.
  playing.server.delay = DELAY;
  view.CloseSelf();
});

test('the end of the event closes its windows and is announced once', async () => {
  GameModules.ViewManager.open(MooncakeMakeMainPanel);
  GameModules.ViewManager.open(MooncakeMakingPanel);
  await playing.pass(0.5);
  await playing.gm(`event ${AUTUMN} off`);
  await playing.pass(3);
  expect([MooncakeMakeMainPanel, MooncakeMakingPanel].some((one) => GameModules.ViewManager.isShow(one))).toBe(false);
  // Two windows were open, but the player must be told only once.
  expect(tips.mock.calls.filter(([text]) => text === '活动已结束')).toHaveLength(1);
});
