/*
 * Checks shop purchases from the client's models and dialogs through to the simulated server:
 * limits, prices, payments, duplicates and refusals. The tests share one session with its player,
 * clock and purchase counts, and they run in order. They therefore mostly compare balances before
 * and after a step, and put back what they change in the server's settings or the config. After a
 * request, time has to pass before the result can be read.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { records } from '../../core/config/rows';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { CostItem } from '../../ui/currency/CostItem';
import { canExchange, entryFrom } from '../../ui/shop';
import { tap } from '../../ui/testStage';
import { CommonBuyItemPanel } from '../../ui/trade';
import type { TabView } from '../../ui/window';
import { isOpen, windowOf } from '../../ui/windows';
import { buy as buyEntry, isSoldOut } from './pages/entries';
import { ShopSpecialPanel } from './pages/ShopSpecialPanel';
import { ShopTab } from './rows';
import { ShopMainWindow } from './ShopMainWindow';
import { shopRow } from './tables';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  await playing.gm('give 1 5000');
});

/**
 * The id of a costume's offer is 9_000_000 plus the id of the costume: 10_301 is sold as
 * 9_010_301.
 */
const [KEYS_FOR_JADE, FREE_GIFT, JADE_PACK, FRAME, FRAME_OFFER] = [1_000_101, 4_000_101, 2_000_002, 10_301, 9_010_301];

/**
 * Returns only after a short wait, so that callers can read the new counts at once.
 */
const buy = async (id: number, count = 1): Promise<void> => {
  GameModules.ShopModel.sendBuyItem(id, count);
  await playing.pass(0.3);
};
const owned = (id: number) => GameModules.ItemModel.GetItemCount(id);
const bought = (id: number) => GameModules.RechargeModel.getBuyCount(id);

test('purchases with jade count towards the daily limit, which resets on the next day', async () => {
  const [jade, keys] = [owned(Item.Jade), owned(Item.BoxKey)];
  await buy(KEYS_FOR_JADE, 3);
  // Three purchases cost 180 jade for 60 keys, which is 60 jade for 20 keys apiece.
  expect([owned(Item.Jade) - jade, owned(Item.BoxKey) - keys, bought(KEYS_FOR_JADE)]).toEqual([-180, 60, 3]);
  // Three more are refused as a whole; the count stays at 3.
  await buy(KEYS_FOR_JADE, 3);
  expect(bought(KEYS_FOR_JADE), 'the limit is exceeded').toBe(3);
  // One day in milliseconds, so the server's clock passes midnight once.
  playing.server.advance(86_400_000);
  await playing.pass(1);
  expect(bought(KEYS_FOR_JADE)).toBe(0);
});

test('on a slow connection, a second purchase follows the first', async () => {
  const { ViewManager: views, ShopModel } = GameModules;
  const { delay } = playing.server;
  // Longer than the 0.5 seconds of one round below, so the second tap comes before the first
  // purchase is answered.
  playing.server.delay = 600;
  for (const _ of [1, 2]) {
    expect(CommonBuyItemPanel.show(KEYS_FOR_JADE)).toBe(true);
    await playing.pass(0.4);
    tap(views.getView(CommonBuyItemPanel)!.buyBtn);
    await playing.pass(0.1);
  }
  await playing.pass(3);
  expect(bought(KEYS_FOR_JADE)).toBe(2);
  // Unlike the two confirmed purchases above, two immediate calls for the same goods count as one:
  // 2 becomes 3.
  ShopModel.sendBuyItem(KEYS_FOR_JADE);
  ShopModel.sendBuyItem(KEYS_FOR_JADE);
  await playing.pass(3);
  expect(bought(KEYS_FOR_JADE), 'after a double tap').toBe(3);
  playing.server.delay = delay;
});

test('on a slow connection, each purchase of goods with a rising price costs what the player has read', async () => {
  const SAND = 1_000_023;
  const { delay } = playing.server;
  const paid: number[] = [];
  // Records the amount of whatever the server takes from the player, which shows what was really
  // paid.
  playing.server.features.push({ taken: (_context, items) => void paid.push(...items.map(({ count }) => count)) });
  playing.server.delay = 1200;
  // Looked up at each use, because the dialog is closed and shown again during the test.
  const dialog = () => GameModules.ViewManager.getView(windowOf('CuriosShowConvertPanel')!) as CommonBuyItemPanel;
  const priceShown = () => (dialog().costList.getElementAt(0) as CostItem).data.costCount;
  // The taps come after about 0.3, 0.7 and 1.1 seconds. The first answer takes at least 1.2
  // seconds from its tap, so the three taps are made before the client learns of a new price.
  for (let i = 0; i < 3; i++) {
    CommonBuyItemPanel.show(SAND);
    await playing.pass(0.3);
    tap(dialog().buyBtn);
    await playing.pass(0.1);
  }
  await playing.pass(8);
  // Only the first purchase went through, for 20. The price is 30 afterwards, so the others are
  // not charged at a price the player has not seen.
  expect(paid).toEqual([20]);
  expect([isOpen('CuriosShowConvertPanel'), priceShown()], 'the dialog asks again').toEqual([true, 30]);
  GameModules.ViewManager.closeAll();
  // Removes the recorder that was added above.
  playing.server.features.pop();
  playing.server.delay = delay;
});

test('a purchase that waits for another one of the same goods is dropped if that one is refused', async () => {
  const { ShopModel } = GameModules;
  // Makes the server refuse the first request, on which the second one waits.
  playing.server.trouble.buySeveral = 'refused';
  const before = bought(KEYS_FOR_JADE);
  ShopModel.sendMultiBuyItem({ [KEYS_FOR_JADE]: 1 });
  ShopModel.buyInTurn(KEYS_FOR_JADE, 1, () => {});
  await playing.pass(2);
  // An unchanged count covers both requests: the refused one and the one queued behind it.
  expect(bought(KEYS_FOR_JADE)).toBe(before);
  playing.server.trouble = {};
});

test('as a source of an item, a page is locked only by the conditions of its offers', () => {
  const [LAMP, SOLD_ELSEWHERE] = [200, Item.Experience];
  const locks = [LAMP, Item.BoxKey, SOLD_ELSEWHERE].map((item) => ShopMainWindow.lockOf(0, item));
  // Only the lamp has a lock text. The keys and the item that this page does not sell give an
  // empty one.
  expect(locks).toEqual([expect.stringContaining('38'), '', '']);
  const [offer] = GameModules.ShopModel.getCfgListByTab(ShopTab.Diamonds).filter(
    ({ rewards }) => rewards[0].id === LAMP,
  );
  const { showConds } = offer;
  // Not every operator sets conditions.
  delete offer.showConds;
  expect(ShopMainWindow.lockOf(0, LAMP)).toBe('');
  // The row belongs to the shared config, so its conditions are put back.
  Object.assign(offer, { showConds });
});

test('an exchange without a limit is never sold out', () => {
  const { Config, RechargeModel } = GameModules;
  const row = Config.ShopConfig![KEYS_FOR_JADE]!;
  // Nine recorded purchases exceed the limit of 3, but must not matter for 0 and -1, which mean no
  // limit.
  RechargeModel.addRecords(KEYS_FOR_JADE, 9);
  const states = [3, 0, -1].map((limit) => {
    // The copy leaves the row in the config unchanged.
    const entry = entryFrom({ ...row, limit, limitType: 1 });
    return [entry.limitType, canExchange(entry)];
  });
  expect(states).toEqual([
    [1, false],
    [0, true],
    [0, true],
  ]);
  RechargeModel.addRecords(KEYS_FOR_JADE, -9);
});

test('missing items are offered only if the player can buy them, and every purchase button reacts', () => {
  const [GRASS, BOX_KEYS] = [5081, Item.BoxKey];
  const { ViewManager: views, ItemModel: items, ShopModel: shop } = GameModules;
  const offers = [GRASS, BOX_KEYS].map((id) => {
    // Asks for more than the player has, which opens the purchase dialog if the item can be
    // bought.
    items.checkItemEnough(id, 9999);
    const isOffered = views.isShow(CommonBuyItemPanel);
    // Closed before the next item, whose result would otherwise include this dialog.
    views.closeAll();
    return isOffered;
  });
  expect(offers).toEqual([false, true]);
  // The player touches the button of an entry that he should not see yet.
  expect(CommonBuyItemPanel.show(shop.getShopConfigByItemId(GRASS, ShopTab.Diamonds)!.id)).toBe(true);
  views.closeAll();
});

test('a payment delivers its goods once, and the first one twice the amount', async () => {
  const jade = owned(Item.Jade);
  // A double tap.
  for (let taps = 0; taps < 2; taps++) {
    GameModules.RechargeModel.sendRecharge(JADE_PACK);
    await playing.pass(0.1);
  }
  await playing.pass(0.5);
  // Two taps led to one purchase: 300 jade, doubled to 600, and a total of 30. That total also
  // requires that no earlier test has made a payment.
  expect([owned(Item.Jade) - jade, bought(JADE_PACK), GameModules.RechargeModel.getTotalRecharge()]).toEqual([
    600, 1, 30,
  ]);
  GameModules.RechargeModel.sendRecharge(JADE_PACK);
  await playing.pass(0.5);
  // The second purchase adds the plain 300 jade, for 900 in all.
  expect([owned(Item.Jade) - jade, bought(JADE_PACK), GameModules.RechargeModel.getTotalRecharge()]).toEqual([
    900, 2, 60,
  ]);
});

test('a purchased costume is unlocked at once and not sold again', async () => {
  const { ShopModel, FashionModel } = GameModules;
  const NEXT_OFFER = 9_010_401;
  // The comparator must work without its model.
  const { shopSort } = ShopModel;
  // Sorts anew at each call, since the purchase below changes the result.
  const order = () =>
    [FRAME_OFFER, NEXT_OFFER]
      .map((id) => shopRow(id)!)
      .sort(shopSort)
      .map(({ id }) => id);
  expect(order()).toEqual([FRAME_OFFER, NEXT_OFFER]);
  expect([ShopModel.canOfferItem(FRAME_OFFER), ShopModel.checkPackageDuplicate(FRAME_OFFER)]).toEqual([true, true]);
  await buy(FRAME_OFFER);
  expect(FashionModel.IsFashionActive(FRAME)).toBe(true);
  expect([ShopModel.canOfferItem(FRAME_OFFER), ShopModel.checkPackageDuplicate(FRAME_OFFER)]).toEqual([false, false]);
  // The owned costume moves behind the one that can still be bought.
  expect(order()).toEqual([NEXT_OFFER, FRAME_OFFER]);
  const jade = owned(Item.Jade);
  await buy(FREE_GIFT);
  await buy(FREE_GIFT);
  // The second request for the gift is not counted, and neither request changes the jade.
  expect([bought(FREE_GIFT), owned(Item.Jade)]).toEqual([1, jade]);
});

test('a pack with a costume that the player already has gives silk instead', async () => {
  const [FIRST_PACK, EVENT_PACK, RIDE, WATERS] = [11_000_006, 11_000_202, 40_501, 3301];
  await playing.gm(`event ${WATERS} on 5`);
  await playing.gm(`rechargeself ${FIRST_PACK}`);
  // Read after the first pack, so that only silk from repeated costumes is counted.
  const silk = owned(Item.Silk);
  await playing.gm(`rechargeself ${EVENT_PACK}`);
  await playing.pass(1);
  // The ride is among the owned looks but not in the bag, and its second copy became 10 silk.
  expect([playing.me.looks.owned.includes(RIDE), owned(RIDE), owned(Item.Silk) - silk]).toEqual([true, 0, 10]);
  const SUIT = 28_103;
  for (let times = 0; times < 2; times++) await playing.gm(`give ${SUIT} 1`);
  // The first suit is unlocked and the second is converted into 4 * 3 = 12 silk, for 22 in all.
  expect([owned(SUIT), owned(Item.Silk) - silk], 'for each piece').toEqual([0, 10 + 4 * 3]);
  await playing.gm(`give ${SUIT} 5`);
  // Five more copies make six converted ones: 10 + 12 * 6 = 82 silk.
  expect([owned(SUIT), owned(Item.Silk) - silk], 'for each copy').toEqual([0, 10 + 4 * 3 * (1 + 5)]);
});

test('purchased wings and companions can be equipped', async () => {
  const [WINGS, COMPANION] = [21_002, 24_002];
  const { FormationModel, SpiritModel } = GameModules;
  FormationModel.sendBuyFormation(9_000_000 + WINGS);
  await buy(9_000_000 + COMPANION);
  FormationModel.sendFormationEquip(WINGS);
  SpiritModel.SendSwitch(COMPANION);
  await playing.pass(0.3);
  expect([FormationModel.formationInfo?.equippedId, SpiritModel.GetCurSpirit()]).toEqual([WINGS, COMPANION]);
});

test('the tab for special offers returns at midnight, when they are on sale again', async () => {
  const { ViewManager: views } = GameModules;
  // Replaced before the window opens, so that the tab starts out hidden.
  const offers = vi.spyOn(ShopSpecialPanel, 'hasOffers').mockReturnValue(false);
  const { commonWin } = views.open(ShopMainWindow)!;
  const isHidden = () => (commonWin.viewStack as TabView).childrenDatas[3].notShow;
  expect(isHidden()).toBe(true);
  // The real check must be back before the day changes, because the window is expected to ask
  // again then.
  offers.mockRestore();
  playing.server.advance(86_400_000);
  await playing.pass(2);
  expect([isHidden(), ShopSpecialPanel.hasOffers()]).toEqual([false, true]);
  views.closeAll();
});

test('the server refuses materials for perfect wings, and pet souls that the player has, and says why', async () => {
  const [FEATHERS, SCROLLS, WEEKLY_FEATHERS, SOUL_OFFER, SOUL] = [1_000_104, 1_000_107, 4_000_106, 1_000_157, 64_053];
  const [GOLD, TEMPLE_FEATHERS, TEMPLE_COIN] = [1_000_103, 21_000_009, 136];
  const { FormationModel, PetSoulModel, Config } = GameModules;
  await playing.gm('level 60');
  await playing.gm('give 1 5000');
  // The player must own the soul for its offer to be refused.
  await playing.gm(`give ${SOUL} 1`);
  await playing.pass(1);
  expect([PetSoulModel.checkHavePetSoul(SOUL), isSoldOut(shopRow(FEATHERS)!)]).toEqual([true, false]);
  const grades = records(Config.FormationGradeConfig);
  const enchant = Config.FormationBaseConfig!.formationEnchantType.map(
    () => records(Config.FormationEnchantConfig).length,
  );
  // The highest state of the wings: last grade, level and experience, and the full number of
  // enchantments for each type.
  const top = { grade: grades.length, level: grades.at(-1)!.level, exp: grades.at(-1)!.exp, enchant };
  // Server and client each keep their own state of the wings, so both are raised.
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.formation, top));
  FormationModel.initData({ ...FormationModel.formationInfo!, ...top });
  await playing.gm(`give ${TEMPLE_COIN} 80`);
  // Read after the gifts above, so that any later difference would be a charge.
  const [jade, tips] = [owned(Item.Jade), vi.spyOn(GameModules.UserTips, 'showTips')];
  for (const id of [FEATHERS, SCROLLS, WEEKLY_FEATHERS, SOUL_OFFER, TEMPLE_FEATHERS]) {
    const row = shopRow(id)!;
    expect([isSoldOut(row), canExchange(row)], `${id} is for sale, but has no red dot`).toEqual([false, false]);
    // Drops the messages of the previous offer, so that the check below sees only those of this
    // one.
    tips.mockClear();
    buyEntry(row);
    await playing.pass(0.5);
    // Paid entries go straight to the payment, while the others open a dialog that has to be
    // confirmed.
    if (!row.payId) tap(GameModules.ViewManager.getView(CommonBuyItemPanel)!.buyBtn);
    await playing.pass(0.5);
    // The soul is refused as already owned, the materials because the wings are perfect and have
    // no use for them.
    expect(tips.mock.calls.flat(), `${id}`).toContain(id === SOUL_OFFER ? '已经拥有' : '已臻圆满，用不上这些材料了');
    // Nothing was charged: the jade is unchanged, the 80 coins are still there and no purchase is
    // counted.
    expect([owned(Item.Jade), owned(TEMPLE_COIN), bought(id)]).toEqual([jade, 80, 0]);
  }
  tips.mockRestore();
  // Enchantments also cost gold, but other things do, too.
  expect([KEYS_FOR_JADE, GOLD].map((id) => isSoldOut(shopRow(id)!))).toEqual([false, false]);
  await buy(GOLD);
  expect(bought(GOLD)).toBe(1);
});

test('who buys a gem for a full bag reads that it is full, and finds the gem in a letter', async () => {
  const [GEM, GEM_OFFER, STAR_SAND] = [18_103, 10_000_003, 62];
  await playing.gm('level 60');
  // Fills the bag before the purchase, so that the new gem finds no room.
  for (const line of [`${GEM} 1000`, `${STAR_SAND} 5000`]) await playing.gm(`give ${line}`);
  await playing.pass(1);
  // Counts the letters whose first reward is the gem. The gifts above may have caused some
  // already, hence the comparison with `before`.
  const waiting = (): number => playing.me.mail.letters.filter(({ rewardData }) => rewardData?.[0]?.id === GEM).length;
  const [before, tips] = [waiting(), vi.spyOn(GameModules.UserTips, 'showTips')];
  await buy(GEM_OFFER);
  // The purchase counts although the bag is full, and exactly one letter is added for it.
  expect([bought(GEM_OFFER), waiting() - before]).toEqual([1, 1]);
  expect(tips.mock.calls.flat()).toContain('宝石栏已满，请先整理');
  tips.mockRestore();
});
