/*
 * Plays through the shop's offers, limited packs, chains and event gifts against a simulated
 * server. One session is started for the whole run, so level, purchases and clock carry over from
 * test to test and the order of the tests matters. A test typically prepares its state with
 * console commands or model calls, lets time pass so that replies arrive, and then compares
 * windows and models. Tests that change shared settings or configuration put them back at the end.
 */
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { countOf, take } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { PopPanelMgr, PopUpTurn } from '../../core/view/PopPanelMgr';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RequestId } from '../../net/protocol/messages';
import { SocketClient } from '../../net/socket/SocketClient';
import { WarnWinLoginRecord } from '../../ui/popups/warn/WarnWinLoginRecord';
import { centreOf, tap, tapAt } from '../../ui/testStage';
import { isOpen, openInTurn } from '../../ui/windows';
import { BagView } from '../items/bag/BagView';
import { ElfPathGiftView } from './ElfPathGiftView';
import { FishLimitPopupPackage } from './FishLimitPopupPackage';
import type { FirstRechargeRewardCell } from './first/cells';
import { FirstRechargeMainPanel } from './first/FirstRechargeMainPanel';
import { offerLooks } from './first/looks';
import { LimitPackageView } from './LimitPackageView';

/**
 * MOUNT_AGAIN is not offered at first; it joins the list once MOUNT has been bought.
 */
const [FAN, MOUNT, MOUNT_AGAIN, COMPANION] = [11000003, 11000004, 11000006, 11000010];
/**
 * SEVEN_DAYS is the id of an event, not of a purchase; what the player pays for is looked up as
 * its rechargeId.
 */
const [SEVEN_DAYS, JADE_PACK] = [99901, 2_000_001];
/**
 * The tags of these two packs are 1 and 99, which the tests pass to tryShowPackage.
 */
const [WINGS_PACK, BOX_PACK] = [12000001, 12000099];
/** Theme of the pack for companions, and the shop entry of the farm's mice. */
const [SPIRITS, MOUSE] = [8, 104];

/** An event with gifts, and a kind of events that also has some. */
const [CONTEST, VORTEX] = [601, 33];

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  // While InfullType is unset, payments now go out as a console command instead of being refused,
  // so a tap on a price completes without a host.
  AppInfo.params.testPay = 1;
});

/**
 * Lets time pass after opening, so that whatever the window starts on opening has settled before
 * the caller looks at it.
 */
async function open<T>(type: new () => T, ...args: unknown[]): Promise<T> {
  const view = GameModules.ViewManager.open(type as never, ...args) as T;
  await playing.pass(1);
  return view;
}
/** Closes all windows. Some open only after others have closed. */
async function closeAll(): Promise<void> {
  while (GameModules.ViewManager.currOpenNumByLayer()) {
    GameModules.ViewManager.closeAllPopUp();
    // Without this pause, the loop would count the windows before a waiting one had the chance to
    // open.
    await playing.pass(1);
  }
}
/**
 * Reads the client's count, so a test has to let time pass after a purchase before it compares.
 */
const owned = (id: number) => GameModules.ItemModel.GetItemCount(id);

test('the seven daily rewards begin with the item that the window shows, the main one of the offer that they replace', () => {
  const { ShopConfig, Activity999Config } = GameModules.Config;
  // The whole reward is compared, so a matching item id alone is not enough.
  expect(Activity999Config![SEVEN_DAYS]![1]!.rewards[0]).toEqual(ShopConfig![FAN]!.rewards[0]);
});

test('the quality beside an offer is that of its main item', () => {
  const { ShopConfig, AssetsConfig } = GameModules.Config;
  // Looks without a row in ShopConfig are left out, as they have no reward to compare with.
  const offers = Object.values(offerLooks).filter((look) => ShopConfig?.[look!.id]);
  // Each quality is paired with its offer's id, so a failure shows which offer is wrong.
  expect(offers.map((look) => [look!.id, AssetsConfig?.[ShopConfig![look!.id]!.rewards[0].id]?.quality])).toEqual(
    offers.map((look) => [look!.id, look!.quality]),
  );
});

test('new offers are marked until the player has seen them, and a purchase is followed by the next offer', async () => {
  expect(FirstRechargeMainPanel.getNewList()).toEqual([]);
  await playing.gm('level 13');
  expect(FirstRechargeMainPanel.getNewList()).toEqual([FAN, MOUNT, COMPANION]);
  await closeAll();
  const view = await open(FirstRechargeMainPanel);
  // Opening the window is enough to mark its first page as seen, so FAN has already left the list.
  expect([view.currentState, FirstRechargeMainPanel.getNewList()]).toEqual(['blue', [MOUNT, COMPANION]]);
  // An index of -1 selects the last tab, here COMPANION, which leaves only MOUNT unseen.
  view.setTabIdx(-1);
  expect([view.currentState, FirstRechargeMainPanel.getNewList()]).toEqual(['yellow', [MOUNT]]);
  view.setTabIdx(1);
  expect(FirstRechargeMainPanel.getNewList()).toEqual([]);
  tap(view.buyBtn);
  await playing.pass(1);
  // The successor is added at the end and does not take the place of MOUNT, which moves COMPANION
  // to second.
  expect(GameModules.ShopModel.getFirstRechargeIdList()).toEqual([FAN, COMPANION, MOUNT_AGAIN]);
  expect(GameModules.FashionModel.IsFashionActive(40502)).toBe(true);
  // Goes past the window, which no longer lists this offer, to show that the limit does not depend
  // on the window.
  GameModules.RechargeModel.sendRecharge(MOUNT);
  await playing.pass(1);
  expect(GameModules.RechargeModel.getBuyCount(MOUNT), 'the offer is sold only once').toBe(1);
  await closeAll();
});

test('the window opens automatically until the player disables it for the day', async () => {
  // Closes everything after each attempt, so that a window left open cannot influence the next
  // one.
  const pops = async (): Promise<boolean> => {
    const popped = FirstRechargeMainPanel.tryPopFirstRechargeMainPanel();
    await closeAll();
    return popped;
  };
  expect(await pops()).toBe(true);
  const view = await open(FirstRechargeMainPanel, 0, true);
  tap(view.checkBox);
  await closeAll();
  expect(await pops()).toBe(false);
  // This is one day in milliseconds. The stored answer then belongs to another day than the
  // server's clock, and mayPop resets it to allowed.
  playing.server.advance(86_400_000);
  await playing.pass(2);
  expect(await pops()).toBe(true);
});

test('a pack for missing items can be bought once before it expires, and the requested pack is listed first', async () => {
  const { ShopModel: shop } = GameModules;
  // Sent before tryShowPackage has been called for this pack, so the count has to stay at 0.
  GameModules.RechargeModel.sendRecharge(WINGS_PACK);
  await playing.pass(1);
  expect(GameModules.RechargeModel.getBuyCount(WINGS_PACK), 'the pack was not offered yet').toBe(0);
  for (const tag of [1, 99]) shop.tryShowPackage(tag);
  await playing.pass(1);
  await closeAll();
  // The last argument is the requested tag. Tag 99 comes first in the window although tag 1 was
  // shown earlier.
  const view = await open(LimitPackageView, shop.getLimitPacks(), 0, 99);
  expect([view.titleImg.source, view.dotList.numElements]).toEqual(['ui_xslb_txt_tllb', 2]);
  tap(view.dotList.getElementAt(1)!);
  expect(view.titleImg.source, 'a dot turns to its page').toBe('ui_xslb_txt_fxlb');
  tap(view.dotList.getElementAt(0)!);
  // Counted just before the purchase, so the difference of 200 below comes from the pack alone.
  const keys = owned(Item.BoxKey);
  tap(view.buyBtn);
  await playing.pass(1);
  expect([owned(Item.BoxKey) - keys, shop.getLimitPacks().map(({ id }) => id)]).toEqual([200, [WINGS_PACK]]);
  // The bought page is gone, and the window has turned to the remaining pack without a tap.
  expect(view.titleImg.source).toBe('ui_xslb_txt_fxlb');
  // Three hours are enough for the remaining pack to run out while its page is still open.
  playing.server.advance(3 * 3_600_000);
  await playing.pass(2);
  expect(view.buyBtn.enabled, 'the offer has expired').toBe(false);
  // A second purchase of the same pack must leave its count at 1.
  GameModules.RechargeModel.sendRecharge(BOX_PACK);
  await playing.pass(1);
  expect(GameModules.RechargeModel.getBuyCount(BOX_PACK)).toBe(1);
  // Makes the model drop expired packs before the list is read.
  shop.updatePopupPackInfos();
  expect(shop.getLimitPacks()).toEqual([]);
  await closeAll();
});

test('a tap for which an item is missing is always answered, and its pack opens above the window, with the way to other sources', async () => {
  const { ShopModel: shop, ItemModel: items } = GameModules;
  // A spy without a replacement still calls the real method, so tips appear as usual and are
  // merely counted.
  const told = vi.spyOn(GameModules.UserTips, 'showTips');
  await open(BagView);
  // The player does not have a million crystals, so the check fails, which gives one tip and opens
  // the pack for this theme.
  items.checkItemEnough(Item.SpiritCrystal, 1e6, true, 1, SPIRITS);
  await playing.pass(1);
  expect([told.mock.calls.length, isOpen('LimitPackageView')]).toEqual([1, true]);
  // The pack costs money, so the window leads to the other sources, too.
  tap((GameModules.ViewManager.getView(LimitPackageView) as LimitPackageView).wayBtn);
  await playing.pass(1);
  // The button replaces the pack's window with the one for other sources instead of stacking them.
  expect([isOpen('LimitPackageView'), isOpen('ItemWayView')]).toEqual([false, true]);
  await closeAll();
  await playing.pass(3);
  // Opened without a missing item this time, so there are no other sources to lead to.
  expect((await open(LimitPackageView, shop.getLimitPacks())).wayBtn.visible).toBe(false);
  await closeAll();
  // The second tip shows that the player gets an answer even where no pack can be offered.
  shop.sendBuyItem(MOUSE);
  await playing.pass(1);
  expect([told.mock.calls.length, isOpen('LimitPackageView')], 'the server has no such pack').toEqual([2, false]);
  told.mockRestore();
});

test('the steps of a chain are unlocked in order, and only the current one can be bought', async () => {
  const { ShopModel: shop, RechargeModel: recharge } = GameModules;
  const [CHAIN, SECOND, FIFTH] = [1, 13000102, 13000105];
  const view = await open(ElfPathGiftView);
  // The list runs back and forth in pairs: 1 and 2, then 4 and 3, then 5 and 6, then 8 and 7. The
  // index in the list is therefore not the step.
  const places = Array.from({ length: 8 }, (_, i) => view.list.dataProvider!.getItemAt(i).idx);
  expect(places).toEqual([1, 2, 4, 3, 5, 6, 8, 7]);
  const keys = owned(Item.BoxKey);
  // The chain still stands at step 1, so neither the purchase of step 5 nor the claim of step 3
  // may change anything.
  recharge.sendRecharge(FIFTH);
  shop.SendChainPackageReward(CHAIN, 3);
  await playing.pass(1);
  expect([owned(Item.BoxKey), recharge.getBuyCount(FIFTH)]).toEqual([keys, 0]);
  shop.SendChainPackageReward(CHAIN, 1);
  // Repeats the claim on purpose. By then step 1 is done, so the chain moves to 2 and not to 3.
  shop.SendChainPackageReward(CHAIN, 1);
  await playing.pass(1);
  expect([owned(Item.BoxKey) - keys, shop.GetChainPack(CHAIN)?.index]).toEqual([20, 2]);
  recharge.sendRecharge(SECOND);
  await playing.pass(1);
  expect(shop.GetChainPack(CHAIN)?.index).toBe(3);
  for (let step = 3; step <= 8; step++) {
    // Steps 5 and 7 are paid, as step 2 was, and the others are claimed. The purchase id is
    // 13000100 plus the step, so step 5 gives 13000105.
    if ([5, 7].includes(step)) recharge.sendRecharge(13000100 + step);
    else shop.SendChainPackageReward(CHAIN, step);
    await playing.pass(1);
  }
  // After the eighth step the chain leaves the list, and its window closes without a tap.
  expect([shop.GetChainPackList(), GameModules.ViewManager.isShow(ElfPathGiftView)]).toEqual([[], false]);
});

test('if another chain ends, the shown one stays under the finger; its successor takes no taps at once', async () => {
  const { ShopModel: shop, GameServer: clock, Config } = GameModules;
  const gifts = Config.ShopGiftConfig!;
  // A shallow copy is enough, because the test adds and replaces entries but does not change their
  // contents.
  const before = { ...gifts };
  // Replaces the client's chains and announces this immediately, so the open window has reacted by
  // the time the next line compares it.
  const offer = (ids: number[]) => {
    const expireTime = clock.serverTimeMilli + 60_000;
    shop.initData({ pack: [], chainPack: ids.map((id) => ({ id, index: 1, expireTime })) });
    MessageCenter.ins().dispatchImmediate(MessageDef.SHOP_CHAIN_PACK_UPDATE);
  };
  // Chains 2 and 3 borrow the rows of chain 1, so that three chains are known to the
  // configuration.
  Object.assign(gifts, { 2: gifts[1], 3: gifts[1] });
  offer([1, 2, 3]);
  const view = await open(ElfPathGiftView, 2);
  const unread = vi.spyOn(view.stage!.touches, 'changedByItself');
  const shown = () => [view.list.dataProvider!.getItemAt(0).id, unread.mock.calls.length];
  offer([2, 3]);
  // Chain 1 has ended, but the window was showing 2, so the page stays and the stage is not told
  // of a change.
  expect(shown()).toEqual([2, 0]);
  offer([3]);
  // Now the shown chain itself is gone. Chain 3 takes its place, and the stage is told once that
  // the content under the finger has changed.
  expect(shown()).toEqual([3, 1]);
  unread.mockRestore();
  await closeAll();
  // Object.assign only writes keys, so entries that did not exist before have to be deleted
  // separately.
  for (const id of [2, 3]) if (!before[id]) delete gifts[id];
  Object.assign(gifts, before);
});

test('expired and unknown chains are not offered', () => {
  const { ShopModel: shop, GameServer: clock } = GameModules;
  // A negative value for left gives a chain that has already expired.
  const chain = (id: number, left: number) => ({ id, index: 1, expireTime: clock.serverTimeMilli + left });
  // Chain 99 has a minute left but no configuration, so only chain 1 may remain.
  shop.initData({ pack: [], chainPack: [chain(1, 1000), chain(99, 60_000)] });
  expect(shop.GetChainPackList()).toEqual([1]);
  shop.initData({ pack: [], chainPack: [chain(1, -1000)] });
  shop.updatePopupPackInfos();
  expect(shop.GetChainPackList()).toEqual([]);
});

test('the tab of the requested offer is visible, also if there are many', async () => {
  await playing.gm('level 80');
  await closeAll();
  const offers = GameModules.ShopModel.getFirstRechargeIdList();
  // The last offer has the tab farthest from the start, which is out of sight unless the bar
  // scrolls.
  const view = await open(FirstRechargeMainPanel, offers.at(-1));
  const isVisible = (): boolean => {
    const { tabBar } = view;
    const { x, width } = tabBar.getElementAt(tabBar.selectedIndex)!;
    // Both edges have to lie within the scrolled section. At scrollH 100 and a width of 300, a tab
    // at 320 that is 90 wide ends at 410, beyond 400, and counts as hidden.
    return x >= tabBar.scrollH && x + width <= tabBar.scrollH + tabBar.parent!.width;
  };
  expect(isVisible()).toBe(true);
  view.setTabIdx(0);
  await playing.pass(1);
  expect([view.tabBar.selectedIndex, isVisible()]).toEqual([0, true]);
});

test('the offer with seven daily rewards shows the one that can be claimed, and another payment does not turn the page', async () => {
  AppInfo.showZFBFirstRecharge = true;
  await closeAll();
  for (const line of [`event ${SEVEN_DAYS} on 7`, 'level 80']) await playing.gm(line);
  GameModules.RechargeModel.sendRecharge(GameModules.Config.Activity999TypeConfig![SEVEN_DAYS]!.rechargeId);
  await playing.pass(1);
  // Claims five rewards with a day between them, so the one that can be received afterwards lies
  // late in the list.
  for (let day = 1; day < 6; day++) {
    GameModules.ActivityModel.claimOne(SEVEN_DAYS, 0);
    await playing.pass(1);
    playing.server.advance(86_400_000);
    await playing.pass(2);
  }
  await closeAll();
  const view = await open(FirstRechargeMainPanel, FAN);
  const { dayList, dayGroup } = view;
  const cells = dayList.children as FirstRechargeRewardCell[];
  const { x, width } = cells.find(({ data }) => data.state === 'receive')!;
  expect(x >= dayList.scrollH && x + width <= dayList.scrollH + dayGroup.width).toBe(true);
  view.setTabIdx(1);
  const shown = view.currentState;
  // Pays for something unrelated while the second tab is open; the update must leave both page and
  // tab as they are.
  GameModules.RechargeModel.sendRecharge(JADE_PACK);
  await playing.pass(1);
  expect([view.currentState, view.tabBar.selectedIndex]).toEqual([shown, 1]);
  AppInfo.showZFBFirstRecharge = false;
});

describe('without a question, a tap buys no offer that has just appeared by itself', () => {
  const TOKEN = 1001;
  beforeAll(async () => {
    // With test payments off, a purchase is paid with tokens, so a lower token count shows that
    // something was bought.
    AppInfo.params.testPay = 0;
    await playing.gm(`give ${TOKEN} 5000`);
    WarnWinLoginRecord.ins().setWinHint('TokenRecharge', false);
    await closeAll();
  });
  afterAll(async () => {
    AppInfo.params.testPay = 1;
    // The question is switched on again because this setting outlasts the group.
    WarnWinLoginRecord.ins().setWinHint('TokenRecharge', true);
    // A player with tokens would be asked before he buys something in the next test.
    await playing.gm(`give ${TOKEN} ${-owned(TOKEN)}`);
  });

  test('in a window that opens without a tap', async () => {
    // The button's place is measured in a window opened beforehand, so the later tap can be aimed
    // without looking at the new window.
    const place = centreOf((await open(FirstRechargeMainPanel)).buyBtn);
    // Reports the queue as free, so that it does not hold the window back.
    const isBusy = vi.spyOn(PopPanelMgr.ins(), 'isBusy').mockReturnValue(false);
    const before = owned(TOKEN);
    for (const [wait, isBought] of [
      // After this time, the protection against double taps has ended.
      [0.4, false],
      [0.6, true],
    ] as const) {
      await closeAll();
      await playing.pass(4);
      openInTurn(PopUpTurn.Offer, 'FirstRechargeMainPanel');
      await playing.pass(wait, 40);
      tapAt(playing.stage, place);
      await playing.pass(1);
      // The count was taken once before the loop, so the early tap must have spent nothing and the
      // later one must have bought the offer.
      expect(owned(TOKEN) < before).toBe(isBought);
    }
    isBusy.mockRestore();
    await closeAll();
  });

  test('on a page that replaces the one that the player was reading', async () => {
    const { ShopModel: shop } = GameModules;
    shop.tryShowPackage(1);
    await playing.pass(1);
    await closeAll();
    const view = await open(LimitPackageView, shop.getLimitPacks(), 0, 1);
    // Remembered before the page changes, because the tap has to hit the spot where the old price
    // was.
    const [shown, place, before] = [view.titleImg.source, centreOf(view.buyBtn), owned(TOKEN)];
    // Takes all keys but one on the server, so that the single box opened below uses up the last
    // one.
    playing.server.step(playing.me.id, (context) =>
      take(context, [{ id: Item.BoxKey, count: countOf(context, Item.BoxKey) - 1 }]),
    );
    await playing.pass(2);
    // Boxes also open automatically behind windows.
    const box = { index: 0, speedUp: false, count: 1, pos: { x: 0, y: 0 } };
    SocketClient.ins().Rpc(RequestId.openBox, box, () => {});
    // Stops as soon as the title changes, so the tap comes right after the new page has appeared.
    await playing.until(() => view.titleImg.source !== shown, 40);
    tapAt(playing.stage, place);
    await playing.pass(1);
    expect(owned(TOKEN)).toBe(before);
  });
});

test('a gift that follows at the end of an event is not bought by a tap on the price of the last one', async () => {
  await playing.gm('level 60');
  const events = records(GameModules.Config.ActivityConfig).filter(({ activityType }) => activityType === VORTEX);
  // VORTEX is a kind of event, not an id, so all events of that kind are switched on together with
  // the contest.
  for (const id of [CONTEST, ...events.map(({ id }) => id)]) GameModules.SendGM(`event ${id} on 7`);
  await playing.pass(2);
  await closeAll();
  const view = await open(FishLimitPopupPackage);
  expect(view.tabBar.numElements).toBe(2);
  for (const { id } of events) GameModules.SendGM(`event ${id} off`);
  await playing.pass(1);
  // Waits until the tab of the ended event is gone, so the tap falls on the gift that moved up.
  await playing.until(() => view.tabBar.numElements === 1);
  const tokens = owned(Item.Token);
  // Turned into text, since a kept reference to the purchases could change along with them and
  // would then equal itself.
  const purchases = () => JSON.stringify(playing.me.purchases);
  const before = purchases();
  tap(view.buyBtn);
  await playing.pass(1);
  expect([purchases(), owned(Item.Token)]).toEqual([before, tokens]);
  await closeAll();
});
