/*
 * Plays through the windows for returning players in one simulated game, which is started once for
 * all tests. Taps and GM commands change the state, `playing.pass` lets time run until the results
 * have arrived, and the expectations compare counts before and after. Claims, purchases and the
 * clock carry over from test to test; only server trouble and open popups are reset. The last test
 * moves the clock past the end of the event, so tests that need the event must come before it.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameMap } from '../../battle/map/GameMap';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { TowerState } from '../../modes/climbing/rules';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { BackOldEntrancePanel } from './BackOldEntrancePanel';
import { BackOldMainWin } from './BackOldMainWin';
import { BackOldTipPanel } from './choice';
import { ActivityBackOldData } from './data';
import { returnWaits } from './dots';
import type { MissedCell } from './MissedCell';
import { packsOf } from './packs';
import { BackOldPackageView, BackOldSignInView, BackOldWelfarePanel } from './pages';
import type { BackOldPackageCell } from './shopCells';

const DAY = 86_400_000;
let playing: Playing;
const views = () => GameModules.ViewManager;
/**
 * The data exists only while the event is available, hence the assertion; without the event, the
 * tests fail at the first access.
 */
const back = (): ActivityBackOldData => ActivityBackOldData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const open = async <Page>(page: abstract new () => Page): Promise<Page> => {
  // Closing the window first makes each test start from a newly opened page instead of the one
  // left by the test before.
  views().close(BackOldMainWin);
  const window = views().open(BackOldMainWin, page as never)!;
  await playing.pass(1);
  return window.commonWin.GetCurViewStackElement() as Page;
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  // The commands are awaited one by one. Later numbers depend on them: eight missed days set the
  // purchase limit, and 100 tokens are the starting balance.
  for (const line of ['level 20', `give ${Item.Token} 100`, 'return 8']) await playing.gm(line);
  await playing.pass(2);
});
beforeEach(async () => {
  // Trouble set by a test that failed halfway must not make the requests of the next one fail.
  playing.server.trouble = {};
  // The last rewards may still be shown.
  await playing.pass(0.5);
  views().closeAllPopUp();
});

test('the choice opens automatically once', async () => {
  BackOldTipPanel.checkPop();
  // After the first opening `checkCanPop` refuses another one, while `returnWaits` still reports
  // that the choice is open.
  expect([views().isShow(BackOldTipPanel), BackOldTipPanel.checkCanPop(), returnWaits()]).toEqual([true, false, true]);
  views().close(BackOldTipPanel);
});

test('each lit lantern shows the text of its night', async () => {
  const gate = views().open(BackOldEntrancePanel)!;
  await playing.pass(3);
  // With eight missed days, night 1 is the first lantern and night 8 the last.
  const told = [1, 8].map((night) => {
    gate.lanterns.tapped(night);
    return gate.wordsLab.text;
  });
  expect(told, 'the last day is yesterday').toEqual([
    '第一夜，大家以为你只是睡过了头。',
    '这一盏是昨夜点的。灯还亮着，你就回来了。',
  ]);
  views().close(BackOldEntrancePanel);
});

test('one tap claims a day, also after a refusal, and never twice', async () => {
  const page = await open(BackOldSignInView);
  const [first] = page.list.children;
  const keys = count(Item.BoxKey);
  // The first tap is refused by the server. It must neither count as a claim nor block the cell
  // for the next attempt.
  playing.server.trouble = { activityOperate: 'refused' };
  tap(first);
  await playing.pass(0.6);
  playing.server.trouble = {};
  // The second tap comes before the answer to the first. The expected 100 keys and a record of 1
  // prove that only one claim went through.
  tap(first);
  tap(first);
  await playing.pass(0.6);
  expect([count(Item.BoxKey) - keys, back().record]).toEqual([100, 1]);
});

test('free packs of all missed days are claimed at once, and several packs can be bought with tokens one after the other', async () => {
  const page = await open(BackOldPackageView);
  const cells = () => page.list.children as BackOldPackageCell[];
  const keys = count(Item.BoxKey);
  tap(cells()[0].buyBtn);
  await playing.pass(0.6);
  expect(count(Item.BoxKey) - keys).toBe(80);
  const [pack] = packsOf(back(), 0);
  const jade = count(Item.Jade);
  // Three packs cost 18 of the 100 tokens, which leaves 82, and bring 180 jade, or 60 for each
  // pack.
  GameModules.RechargeModel.buyWithTokens(pack.payId, 3);
  await playing.pass(1.5);
  expect([count(Item.Jade) - jade, count(Item.Token), back().getBuyRecordCount(pack.shopId)]).toEqual([180, 82, 3]);
  // Ids are compared relative to the bought pack, which is 0 here. It has moved behind three
  // untouched packs, and the sold out one with the id just below it comes last.
  expect(
    packsOf(back(), 0).map(({ shopId }) => shopId - pack.shopId),
    'bought packs are listed later, sold out ones last',
  ).toEqual([1, 2, 3, 0, -1]);
  // Three are already bought, so six more would make nine. The remaining 82 tokens would pay for
  // them, so it is the limit that stops at eight.
  GameModules.RechargeModel.buyWithTokens(pack.payId, 6);
  await playing.pass(1.5);
  expect(back().getBuyRecordCount(pack.shopId), 'at most one pack for each of the eight missed days').toBe(8);
});

test('more rewards for a floor of the tower open above its result, and the next fight waits for them', async () => {
  await playing.gm('level 60');
  // Earlier rewards are shown one after the other.
  while (isOpen('GetRewardView')) await playing.pass(1);
  // The three values tell whether the rewards are shown, whether the result is shown and whether a
  // fight is running.
  const shown = () => [
    isOpen('GetRewardView'),
    isOpen('ClimbingTowerSettlementPanel'),
    !!GameModules.RaidMgr.mBattleRaid?.isRunning,
  ];
  const seen = [];
  GameModules.ClimbingTowerModel.onFighting(TowerState.Begin);
  await playing.pass(3);
  seen.push(shown());
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  // The checks come 1, 8 and 14 seconds after the victory: rewards above the result, then the
  // result alone, then the next fight.
  for (const seconds of [1, 7, 6]) {
    await playing.pass(seconds);
    seen.push(shown());
  }
  expect(seen).toEqual([
    [false, false, true],
    [true, true, false],
    [false, true, false],
    [false, false, true],
  ]);
  // The next fight is already running and would otherwise continue into the following test.
  GameMap.onExitBattle();
});

test('claimed gifts leave the list, and the window closes with the event', async () => {
  const page = await open(BackOldWelfarePanel);
  page.tabs.selectedIndex = 1;
  page.refresh();
  await playing.pass(0.3);
  const cells = () => page.list.children as MissedCell[];
  // The id is kept before the tap, because the list is filled again after the claim and the first
  // cell then holds another entry.
  const first = cells()[0].data.config.recoverId;
  tap(cells()[0].claimBtn);
  await playing.pass(0.8);
  expect([back().isGetReward(first), cells()[0].data.config.recoverId === first]).toEqual([true, false]);
  // After a longer absence the event would start again.
  while (back().endTime - playing.server.now() > 6 * DAY) {
    playing.server.advance(6 * DAY);
    await playing.pass(1);
  }
  // Moves the clock to one second after the end, given in milliseconds.
  playing.server.advance(back().endTime - playing.server.now() + 1000);
  await playing.pass(2);
  expect(views().isShow(BackOldMainWin)).toBe(false);
});
