/*
 * Runs the shop pages against one simulated session that the tests share, so purchases and
 * payments of one test are still there in the next. Tests open the shop window on a tab, let time
 * pass, and then check the rows of the list's data, its cells or the hidden tabs. Popups are
 * closed between steps because they could cover the shop or keep a page open.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { List } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { tap } from '../../../ui/testStage';
import type { TabView } from '../../../ui/window';
import { ShopTab } from '../rows';
import { ShopMainWindow } from '../ShopMainWindow';
import { shopRow } from '../tables';
import type { ShopExchangePanel } from './ShopExchangePanel';
import { ShopGoodsPanel } from './ShopGoodsPanel';
import { ShopLimitPanel } from './ShopLimitPanel';
import type { ShopSpecialCell, ShopSpecialPanel } from './ShopSpecialPanel';

const [DIAMONDS, GOODS, SPECIAL, EXCHANGE] = [0, 1, 3, 4];
const LARGE_PACK = 2_000_107;
const [FRAME, BUBBLE, FOOTPRINT, CARD] = [16_000_101, 16_000_102, 16_000_103, 16_000_104];

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  await playing.gm('give 50 100');
});

/**
 * The wait gives the page time for its first layout and for a scroll to `value`, which happens
 * only after a render.
 */
async function open(tab: number | typeof ShopGoodsPanel, value?: number): Promise<{ list: List }> {
  const view = GameModules.ViewManager.open(ShopMainWindow, tab, value)!;
  await playing.pass(0.5);
  return view.commonWin.GetCurViewStackElement() as unknown as { list: List };
}
/**
 * Reads the data instead of the cells, so rows without a cell are included.
 */
const rows = ({ list }: { list: List }) =>
  Array.from({ length: list.numElements }, (_, i) => list.dataProvider!.getItemAt(i));
const hidden = (): boolean[] => {
  const pages = GameModules.ViewManager.getView(ShopMainWindow)!.commonWin.viewStack as TabView;
  return pages.childrenDatas.map(({ notShow }) => !!notShow);
};
/**
 * Payments go out one after another, with a pause for the goods to arrive.
 */
const pay = async (...ids: number[]): Promise<void> => {
  for (const id of ids) {
    GameModules.RechargeModel.sendRecharge(id);
    await playing.pass(0.5);
  }
};

test('the page of limited offers shows a red dot while it has free goods', async () => {
  expect(ShopLimitPanel.checkShowRedPoint()).toBe(true);
  // The same criterion as in the page: neither a payment nor a cost.
  const gifts = records(GameModules.Config.ShopConfig).filter(
    ({ tab, cost, payId }) => tab === ShopTab.Limited && !payId && !cost.length,
  );
  for (const { id } of gifts) GameModules.ShopModel.sendBuyItem(id);
  await playing.pass(0.5);
  expect(ShopLimitPanel.checkShowRedPoint()).toBe(false);
});

test('a special offer is highlighted if the player came to see it, also far down the page', async () => {
  const { list } = (await open(SPECIAL, 3_000_103)) as ShopSpecialPanel;
  // Rows outside the visible part may have no cell, hence the optional access.
  const cells = rows({ list }).map((_, i) => list.getElementAt(i) as ShopSpecialCell | undefined);
  expect(cells.filter((cell) => cell?.lightImg.visible).map((cell) => cell!.data.cfg.id)).toEqual([3_000_103]);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
});

test('when a special offer expires, a tap on its price does not buy the next one', async () => {
  // Rounded down, the end lies 4 to 5 seconds ahead. The waits of 0.5, 0.5 and 2 before the rows
  // are counted leave the pack on the page.
  const pack = { id: 3_000_103, expireTime: Math.floor(Date.now() / 1000) + 5 };
  playing.server.step(playing.me.id, ({ push }) => push('limitedPackage', pack));
  await playing.pass(0.5);
  // Rewards of earlier purchases would lie above the shop.
  GameModules.ViewManager.closeAllPopUp();
  const { list } = await open(SPECIAL);
  await playing.pass(2);
  const shown = list.numElements;
  // Taken while the pack is still shown, so that the touch hits the same spot right after the list
  // has changed.
  const { x, y } = (list.getElementAt(0) as ShopSpecialCell).buyBtn.localToGlobal(40, 30);
  await playing.until(() => list.numElements !== shown);
  playing.stage.touches.begin(1, x, y);
  playing.stage.touches.end(1, x, y);
  await playing.pass(1);
  // Four offers remain after the expiry, and none of them was bought.
  expect(rows({ list }).map(({ cfg }) => GameModules.RechargeModel.getBuyCount(cfg.id))).toEqual([0, 0, 0, 0]);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
});

test('permanent purchases leave the page of special offers, which disappears when it is empty', async () => {
  expect(rows(await open(SPECIAL))).toHaveLength(4);
  await pay(3_000_001, 3_000_101, 3_000_102, 3_000_103);
  // The first two had a one-time limit. The other two are sold out as well, but stay listed until
  // their reset.
  expect(rows(await open(SPECIAL)).map(({ cfg }) => cfg.id)).toEqual([3_000_102, 3_000_103]);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
  await open(DIAMONDS);
  // The tab at index 3 is hidden although two rows remain, because it needs an offer that is not
  // sold out.
  expect(hidden()).toEqual([false, false, false, true, false]);
});

test('exchanges list available goods first, then locked ones, then owned ones', async () => {
  // This condition makes the bubble the locked entry; buying the frame below makes that one the
  // owned entry.
  shopRow(BUBBLE)!.conditions = [{ type: 3, value: 99, cond: 4 }];
  GameModules.ShopModel.sendBuyItem(FRAME);
  await playing.pass(0.5);
  const page = (await open(EXCHANGE)) as unknown as ShopExchangePanel;
  expect(rows(page).map(({ shopId }) => shopId)).toEqual([FOOTPRINT, CARD, BUBBLE, FRAME]);
});

test('the largest token pack is offered only after a certain total of payments', async () => {
  const ids = async () => rows(await open(ShopGoodsPanel)).map(({ id }) => id);
  expect(await ids()).not.toContain(LARGE_PACK);
  await pay(2_000_106);
  expect(await ids()).toContain(LARGE_PACK);
  expect(rows(await open(GOODS, 1)).map(({ tag }) => tag)).toEqual([1, 1, 1, 1, 1, 1]);
});

test('another tab of a page starts at the top', async () => {
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
  const { list, tabBar } = (await open(GOODS)) as ShopGoodsPanel;
  list.scrollV = 120;
  await playing.pass(0.1);
  // Proves that the scrolling took effect, so the 0 below comes from the change of tab.
  expect(list.scrollV).toBe(120);
  // Picks the other one of two tabs: 0 gives 1, and 1 gives 0.
  tap(tabBar.getElementAt(1 - tabBar.selectedIndex)!);
  await playing.pass(0.1);
  expect(list.scrollV).toBe(0);
});

test('the review version of the shop has no special offers and no tokens', async () => {
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
  // Set while the window is closed, so that the shop is opened with the flag on.
  AppInfo.ckState = true;
  await open(SPECIAL);
  expect(hidden()).toEqual([false, false, true, true, false]);
  const view = GameModules.ViewManager.getView(ShopMainWindow)!;
  view.SetTableIndex(GOODS);
  await playing.pass(0.5);
  const goods = rows(view.getSubViewByIndex(GOODS) as never);
  expect([...new Set(goods.map(({ tag }) => tag))]).toEqual([1]);
  // The flag is global and would affect whatever runs next.
  AppInfo.ckState = false;
});
