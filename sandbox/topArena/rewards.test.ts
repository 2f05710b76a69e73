/*
 * Checks what a player can earn and spend around the tournament: the pass, daily packs, rankings,
 * worship of the champions, a task and the shop. The tests share one player and one season that
 * moves forward, from the audition through a round with bets to the final show, so they must run
 * in order. Amounts are mostly compared with a count taken just before, since chips pile up from
 * test to test.
 */
import { beforeAll, expect, test } from 'vitest';
import { Item, System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { registry } from '../../src/core/modules/registry';
import { Ranking } from '../../src/modes/topArena/messages';
import { TopArenaPackView, TopArenaShopView, TopArenaTaskView } from '../../src/modes/topArena/rewards/shops';
import { TopArenaCelebrateShow } from '../../src/modes/topArena/rewards/TopArenaCelebrateShow';
import { TopArenaFundView } from '../../src/modes/topArena/rewards/TopArenaFundView';
import { TopArenaRankMainWin, type TopArenaRankPanel } from '../../src/modes/topArena/rewards/TopArenaRankMainWin';
import { TopArenaMainView } from '../../src/modes/topArena/TopArenaMainView';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { GetRewardView } from '../../src/ui/popups';
import type { TrackRow } from '../../src/ui/progress/TrackRow';
import type { ScoreRankItem } from '../../src/ui/ranks';
import type { PackCell } from '../../src/ui/shop';
import { tap } from '../../src/ui/testStage';
import { type Playing, startPlaying } from '../testing/playing';

/**
 * Item ids: chips come from the pass, the packs, the worship and the task, while coins are spent
 * in the shop.
 */
const [CHIP, COIN] = [181, 182];
let playing: Playing;
const arena = () => GameModules.TopArenaModel;
const views = () => GameModules.ViewManager;
/**
 * An item the player has never had is missing from the record and counts as 0.
 */
const has = (item: number): number => playing.me.items[item] ?? 0;
const goTo = async (words: string) => {
  await playing.gm(`toparena ${words}`);
  await playing.pass(2);
  // A change of stage can open news windows, which would cover the window that the test opens
  // next.
  views().closeAllPopUp();
};
/** Closes the window of received rewards, which covers the others. */
async function lookAtRewards(): Promise<void> {
  views().close(GetRewardView);
  await playing.pass(1);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  // The feature is unlocked directly, so the test does not depend on the conditions that normally
  // lead to it. The void drops the number that push returns.
  playing.server.step(playing.me.id, ({ player }) => void player.unlock.unlocked.push(System.TopArena));
  await goTo('1');
});

test('one tap claims all due rewards of the pass, and more after its purchase, while the window stays open', async () => {
  const fund = views().open(TopArenaFundView) as TopArenaFundView;
  await playing.pass(1);
  expect(TopArenaFundView.checkShowRedPoint()).toBe(true);
  const [today, tomorrow] = fund.list.children as TrackRow[];
  // Counted before the first tap. The later checks expect 0, then 100, then 400 more than this.
  const before = has(CHIP);
  // Rewards of the unbought side, and those of a later day.
  for (const side of [today.side2, tomorrow.side1]) tap(side);
  await playing.pass(1);
  // Neither tap may pay anything, and a tap on the paid side must not activate the pass either.
  expect([has(CHIP) - before, arena().IsActivePass()]).toEqual([0, false]);
  tap(today.side1);
  // The second tap comes before the answer to the first. A gain of 100 and not 200 shows that the
  // reward was paid once.
  tap(today.side1);
  await playing.pass(1);
  await lookAtRewards();
  expect([has(CHIP) - before, TopArenaFundView.checkShowRedPoint()]).toEqual([100, false]);
  await playing.gm('rechargeself 10900');
  // The purchase must reach the window while it is open: its state changes, and the red dot
  // returns because the paid side is now due.
  expect([fund.currentState, TopArenaFundView.checkShowRedPoint()]).toEqual(['bought', true]);
  tap((fund.list.children[0] as TrackRow).side2);
  await playing.pass(1);
  // The 100 chips of the free side and 300 of the paid side make 400.
  expect([has(CHIP) - before, TopArenaFundView.checkShowRedPoint()]).toEqual([400, false]);

  // After a lost connection the window shows the state of the server.
  const states = () => (fund.list.children[0] as TrackRow).data.sides.map(({ state }) => state);
  // Kept from before the connection is lost, to compare with the states after it.
  const taken = states();
  playing.server.game.connectionOf(playing.me)!.close();
  // The record of the taken rewards is deleted while the client is away. If the window kept its
  // old data after the new connection, the states would still equal the earlier ones.
  playing.server.step(playing.me.id, ({ player }) => void delete player.topArena.passRecord[1]);
  await playing.pass(1);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
  expect(states()).not.toEqual(taken);
  views().closeAllPopUp();
});

test('packs are offered in rounds with bets; the free pack can be taken once a day', async () => {
  expect(TopArenaPackView.checkShowRedPoint()).toBe(false);
  // Round numbers depend on the size of the tournament, so the round is found by its 64
  // participants.
  await goTo(`3 ${arena().getRoundByMatchType(64)}`);
  expect(TopArenaPackView.checkShowRedPoint()).toBe(true);
  const packs = views().open(TopArenaPackView) as TopArenaPackView;
  await playing.pass(1);
  const before = has(CHIP);
  tap((packs.list.children[0] as PackCell).buyBtn);
  await playing.pass(1);
  // The red dot goes out with the free pack, which shows that the client knows it is used up for
  // today.
  expect([has(CHIP) - before, TopArenaPackView.checkShowRedPoint()]).toEqual([100, false]);
  views().closeAllPopUp();
});

test('fast changes of the ranking page show the ranking chosen last', async () => {
  await goTo('6');
  const window = views().open(TopArenaRankMainWin) as TopArenaRankMainWin;
  // Looked up on each call, because the buttons change the page inside the window.
  const page = () => window.commonWin.GetCurViewStackElement() as unknown as TopArenaRankPanel;
  await playing.pass(1);
  const places = () => (page().board.list.children as ScoreRankItem[]).map(({ data }) => data.rankItemData.rank);
  // Fighters who lost at the same step share a place: two hold place 4, and the next one has 8.
  expect(places().slice(0, 5)).toEqual([1, 2, 4, 4, 8]);
  // Two steps to the left and one to the right end one step to the left of the start. All three
  // happen before any answer arrives, so answers for the rankings passed on the way must not be
  // shown.
  for (const button of [window.leftBtn, window.leftBtn, window.rightBtn]) tap(button);
  // The list stays hidden until the data of the chosen ranking is there, so the player never sees
  // the old rows under the new title.
  expect([TopArenaRankMainWin.curRankType, page().board.visible]).toEqual([Ranking.Hot, false]);
  await playing.pass(1);
  expect(page().board.visible).toBe(true);
  // This ranking has no shared places, so the ranks simply count up. That also proves that the
  // rows of the first ranking are gone.
  expect(places().slice(0, 5)).toEqual([1, 2, 3, 4, 5]);
  const [{ data }] = page().board.list.children as ScoreRankItem[];
  expect(data.score).toBeGreaterThan(1000);
  expect([window.banner0, window.banner1, window.banner2].map(({ source }) => source)).toEqual([
    'phb_bm_bolebang',
    'phb_bm_dianfengbang',
    'phb_bm_renqibang',
  ]);
  views().closeAllPopUp();
});

test('the champions can be worshipped once, which completes a task, and coins buy goods in the shop', async () => {
  const window = views().open(TopArenaMainView) as TopArenaMainView;
  await playing.pass(2);
  // Three news windows open first, one after the other.
  for (const news of ['TopArenaFundView', 'TopArenaAdvanceView', 'TopArenaSettlementView'] as const) {
    views().close(registry.get(news)!);
    await playing.pass(1);
  }
  const page = window.commonWin.GetCurViewStackElement() as unknown as TopArenaCelebrateShow;
  expect(page).toBeInstanceOf(TopArenaCelebrateShow);
  // Both arrows are visible because the page starts with the champion in the middle. One step to
  // the right reaches the last one and hides the right arrow.
  expect([page.leftBtn.visible, page.rightBtn.visible, page.btnWorship.visible]).toEqual([true, true, true]);
  tap(page.rightBtn);
  // A repeated server message keeps the champion chosen by the player.
  arena().sendShowInfo();
  await playing.pass(1);
  // The arrow would be visible again if the repeated message had returned the page to the middle
  // champion.
  expect(page.rightBtn.visible).toBe(false);
  const before = [Item.Jade, CHIP].map(has);
  tap(page.btnWorship);
  // A second tap before the answer must not pay twice: the gain stays at 30 jade and 100 chips.
  tap(page.btnWorship);
  await playing.pass(1);
  expect([Item.Jade, CHIP].map(has)).toEqual([before[0] + 30, before[1] + 100]);
  await lookAtRewards();
  expect([page.btnWorship.visible, TopArenaCelebrateShow.checkShowRedPoint()]).toEqual([false, false]);

  // The worship has completed a task, so its reward is now due.
  expect(TopArenaTaskView.checkShowRedPoint()).toBe(true);
  arena().GetAllTaskReward();
  await playing.pass(1);
  // Counted from before the worship: 100 chips for it and 100 for the task.
  expect([has(CHIP) - before[1], TopArenaTaskView.checkShowRedPoint()]).toEqual([200, false]);

  views().closeAllPopUp();
  expect(TopArenaShopView.checkShowRedPoint()).toBe(false);
  await playing.gm(`give ${COIN} 100`);
  // With 100 coins the player can afford something, which lights the red dot.
  expect(TopArenaShopView.checkShowRedPoint()).toBe(true);
  const [entry] = GameModules.ShopModel.getCfgListByTab(19);
  const keys = has(Item.BoxKey);
  GameModules.ShopModel.sendBuyItem(entry.id);
  await playing.pass(1);
  // The goods cost 60 of the 100 coins and bring 20 keys.
  expect([has(COIN), has(Item.BoxKey) - keys]).toEqual([40, 20]);
  // Opening the shop removes its red dot.
  await playing.gm(`give ${COIN} 100`);
  views().open(TopArenaShopView);
  await playing.pass(1);
  views().closeAllPopUp();
  // The player now has 140 coins, more than when the dot was lit before, so it is the visit and
  // not a lack of coins that turned it off.
  expect(TopArenaShopView.checkShowRedPoint()).toBe(false);
});
