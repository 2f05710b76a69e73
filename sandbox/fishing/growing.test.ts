/*
 * Tests everything a player improves or collects around fishing: rod, baits, washing, orders,
 * ship's logs, the fish album and the card's rod. A typical test gives items with a `gm` command,
 * sends a request through the client's model or taps a button, lets some time pass and then checks
 * the client's state, often together with the server's record in `playing.me`. All tests share one
 * player and run in order. Counts are therefore often compared with a value taken just before, and
 * some tests build on what an earlier one has left, such as the pages of the ship's log.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { dispatch } from '../../src/core/bus/MessageCenter';
import { MessageDef } from '../../src/core/bus/MessageDef';
import { GameModules } from '../../src/core/modules/GameModules';
import { text } from '../../src/core/text/words';
import { LayerManager } from '../../src/core/view/LayerManager';
import { AppInfo } from '../../src/launcher/app/AppInfo';
import { FishShipLogView } from '../../src/modes/fishing/book/FishShipLogView';
import { FishHandBookMainView, type FishIllusCell, type FishIllusPanel } from '../../src/modes/fishing/book/handBook';
import { type FishOrderCell, FishOrderPanel } from '../../src/modes/fishing/book/orders';
import { FishRodWashPanel } from '../../src/modes/fishing/gear/FishRodWashPanel';
import { FishWashAutoSettingModel } from '../../src/modes/fishing/gear/FishWashAutoSettingModel';
import type { FishAttr } from '../../src/modes/fishing/rules';
import { Card } from '../../src/shop/shop/rows';
import { WarnWin } from '../../src/ui/popups';
import { tap } from '../../src/ui/testStage';
import { isOpen, openWindow } from '../../src/ui/windows';
import { countOf as countOfPlayer, give } from '../items/counts';
import { type Playing, startPlaying } from '../testing/playing';
import { wordsOf } from '../testing/robot/screen';

/**
 * Ids of the items that pay for things here: coins for the rod, tickets for new orders, dew for
 * washing and pages for the ship's logs.
 */
const [COIN, TICKET, DEW, PAGE] = [68, 70, 135, 5301];
/**
 * The worm is the bait that remains when the bag is empty. It is never put into the bag itself.
 */
const [RICE, HONEY, WORM] = [5502, 5503, 5501];
let playing: Playing;
const model = () => GameModules.FishingModel;
const own = () => model().fishInfo;
/**
 * This is the client's count. The server's function of the same name is imported as
 * `countOfPlayer`.
 */
const countOf = (id: number): number => GameModules.ItemModel.GetItemCount(id);

/** Opens the hand-book with a tab and returns its page. */
async function openPage<Page>(tab: number): Promise<Page> {
  openWindow('FishHandBookMainView', tab);
  await playing.pass(0.5);
  // The cast is not checked, so the caller must name the type that belongs to the tab.
  return GameModules.ViewManager.getView(FishHandBookMainView)!.commonWin.GetCurViewStackElement() as Page;
}

beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  await playing.pass(4);
});

test('a rod gains steps, levels and grades, and each costs exactly its price', async () => {
  const row = GameModules.Config.FishRodGradeConfig![1]!;
  const { count } = row.levelUpCost;
  // The coins cover exactly two steps. After a single step one price is left, and "upgrade all"
  // has to end at zero.
  await playing.gm(`give ${COIN} ${count * 2}`);
  model().sendRodUpgrade(false);
  await playing.pass(1);
  expect([own().rodLevel, own().rodExp, countOf(COIN)]).toEqual([1, 1, count]);
  // "Upgrade all" stops when the coins are used up.
  model().sendRodUpgrade(true);
  await playing.pass(1);
  expect([own().rodLevel, own().rodExp, countOf(COIN)]).toEqual([1, 2, 0]);
  // Even with no coins the server asks for the price of one step, so the request is refused and
  // nothing changes.
  model().sendRodUpgrade(true);
  await playing.pass(1);
  expect(own().rodExp).toBe(2);

  // Puts the rod at the end of its grade in the server's record. The next upgrade then costs the
  // price of the grade instead of a step, and begins grade 2 at level 1 without experience.
  Object.assign(playing.me.fishing, { rodLevel: row.level, rodExp: row.exp });
  await playing.gm(`give ${COIN} ${row.gradeUpCost.count}`);
  model().sendRodUpgrade(false);
  await playing.pass(1);
  expect([own().rodRank, own().rodLevel, own().rodExp, countOf(COIN)]).toEqual([2, 1, 0, 0]);
});

test('the bait bag holds only owned baits, and the next bait is used when one runs out', async () => {
  await playing.gm(`give ${RICE} 1`);
  await playing.gm(`give ${HONEY} 1`);
  model().sendBaitBagUpdate([RICE, HONEY]);
  await playing.pass(1);
  expect([own().food, own().foodBag]).toEqual([RICE, [RICE, HONEY]]);
  // The player does not own bait 5505. The server refuses the bag as a whole, so the earlier bag
  // stays complete.
  model().sendBaitBagUpdate([RICE, 5505]);
  await playing.pass(1);
  expect(own().foodBag).toEqual([RICE, HONEY]);
  model().sendFoodUnequip(RICE);
  await playing.pass(1);
  expect(own().food).toBe(HONEY);
  model().sendFoodUnequip(HONEY);
  await playing.pass(1);
  expect([own().food, own().foodBag]).toEqual([WORM, []]);

  // Quick taps wait for each other.
  for (const bait of [RICE, HONEY, HONEY]) model().sendFoodPutin(bait);
  await playing.pass(2);
  // Each request replaces the whole bag on the server. A request built from an outdated bag would
  // lose the bait added just before it, and the second tap on honey must not add it twice.
  expect(own().foodBag).toEqual([RICE, HONEY]);
  for (const bait of [RICE, HONEY]) model().sendFoodUnequip(bait);
  await playing.pass(1);
  expect(own().foodBag).toEqual([]);
});

test('automatic washing stops at the wanted attributes and when its window closes', async () => {
  await playing.gm(`give ${DEW} 60`);
  openWindow('FishRodWashPanel');
  const { fishing_min_attr_count: least } = FishWashAutoSettingModel.autoConfig;
  Object.assign(least, { isSelected: true, count: 2 });
  // Setting this flag starts the washing, and the model clears it again when a stop condition is
  // met.
  FishWashAutoSettingModel.isOpen = true;
  await playing.pass(30);
  // Some dew must be left, which shows that the washing ended because of the two attributes and
  // not for want of dew.
  expect([FishWashAutoSettingModel.isOpen, model().getRobTempAttrs().length, countOf(DEW) > 0]).toEqual([
    false,
    2,
    true,
  ]);

  // A count this high is not expected from any wash, so only the closing of the window can end
  // this run.
  Object.assign(least, { count: 99 });
  await playing.gm(`give ${DEW} 60`);
  FishWashAutoSettingModel.isOpen = true;
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
  // Measured one second after closing, when a wash already on its way has been paid. Five seconds
  // later the count must still be the same.
  const left = countOf(DEW);
  await playing.pass(5);
  expect([isOpen('FishRodWashPanel'), FishWashAutoSettingModel.isOpen, countOf(DEW)]).toEqual([false, false, left]);

  openWindow('FishRodWashPanel');
  const panel = GameModules.ViewManager.getView(FishRodWashPanel)!;
  // Automatic washing also starts while the answer to a single wash is missing.
  model().sendRodRefine(() => {});
  FishWashAutoSettingModel.isOpen = true;
  await playing.pass(4);
  // More than one dew must be gone, since the single wash alone would not show that automatic
  // washing ran.
  expect(left - countOf(DEW)).toBeGreaterThan(1);
  panel.CloseSelf();
  await playing.pass(1);

  const found = model().getRobTempAttrs();
  model().sendRodSwitchAttr();
  await playing.pass(1);
  expect([model().getRobAttrs(), model().getRobTempAttrs()]).toEqual([found, []]);
});

test('the rod keeps only a result that the player has seen', async () => {
  await playing.gm(`give ${DEW} 60`);
  openWindow('FishRodWashPanel');
  const panel = GameModules.ViewManager.getView(FishRodWashPanel)!;
  model().sendRodRefine(() => {});
  await playing.pass(1);
  const [kept, seen] = [model().getRobAttrs(), model().getRobTempAttrs()];
  // The second wash and the tap on "keep" follow each other at once. The tap is meant for the
  // result on the screen, while a new one is already on its way.
  model().sendRodRefine(() => {});
  tap(panel.keepBtn);
  // The model stores a new list with each answer, so comparing the lists themselves shows when the
  // result has arrived. The loop gives up after one second.
  for (let i = 0; i < 10 && model().getRobTempAttrs() === seen; i++) await playing.pass(0.1);
  await playing.pass(0.1);
  // Only a moment has passed since the new result arrived, which is too short for the player to
  // have read it. This tap must not keep it either.
  tap(panel.keepBtn);
  await playing.pass(1);
  const found = model().getRobTempAttrs();
  expect([model().getRobAttrs(), found.length > 0]).toEqual([kept, true]);
  // Keeping a worse result would ask first.
  Object.assign(own(), { rodAttrs: [] });
  tap(panel.keepBtn);
  await playing.pass(1);
  expect(model().getRobAttrs()).toEqual(found);
  panel.CloseSelf();
});

test('a stop condition that lists an attribute twice requires it twice', () => {
  const { autoConfig } = FishWashAutoSettingModel;
  // The previous tests left this condition switched on, and it would take part in the decision.
  autoConfig.fishing_min_attr_count.isSelected = false;
  const stops = (wanted: [number, number], has: number[]): boolean => {
    autoConfig.fishing_attr_type[2] = { isSelected: true, typeArr: wanted };
    const attrs = has.map((type): FishAttr => ({ type, value: 1, level: 1 }));
    return FishWashAutoSettingModel.checkStopCondition(attrs);
  };
  // A single 101 meets only one of the two wishes. In the next case a second 101 meets the other,
  // and in the last one -1 asks for nothing, so 102 is enough.
  expect(stops([101, 101], [101, 102])).toBe(false);
  expect(stops([101, 101], [101, 102, 101])).toBe(true);
  expect(stops([102, -1], [101, 102])).toBe(true);
});

test('refreshing an order costs a ticket, and an order pays once when all its fish are there', async () => {
  await playing.gm(`give ${TICKET} 1`);
  const before = own().orders.map(({ id }) => id);
  model().sendRefreshOrders(1);
  await playing.pass(1);
  expect([before.includes(own().orders[1].id), countOf(TICKET)]).toEqual([false, 0]);
  // No ticket is left and order 0 is not complete, so neither of these requests may change
  // anything.
  model().sendRefreshOrders(1);
  model().sendGetOrdersReward(0);
  await playing.pass(1);
  expect([own().orders[0].received, playing.me.fishing.orders[0].received]).toEqual([false, false]);

  const [order] = playing.me.fishing.orders;
  // The progress is set only in the server's record, because the server decides whether an order
  // pays.
  order.progress = GameModules.Config.FishOrderConfig![order.id]!.count;
  const coins = countOf(COIN);
  model().sendGetOrdersReward(0);
  await playing.pass(1);
  const paid = countOf(COIN) - coins;
  // The same request again: the coins must stay at the amount paid the first time.
  model().sendGetOrdersReward(0);
  await playing.pass(1);
  expect([own().orders[0].received, paid > 0, countOf(COIN) - coins]).toEqual([true, true, paid]);

  const other = playing.me.fishing.orders[2];
  const { count, rewards } = GameModules.Config.FishOrderConfig![other.id]!;
  // This order is complete but not claimed. Replacing it must not cost the player its reward,
  // which comes by mail instead.
  other.progress = count;
  playing.me.mail.letters = [];
  await playing.gm(`give ${TICKET} 1`);
  model().sendRefreshOrders(2);
  await playing.pass(1);
  expect(
    playing.me.mail.letters.map(({ rewardData }) => rewardData),
    'replaced before it was claimed',
  ).toEqual([rewards]);
});

test("a ship's log is upgraded with pages, pays each reward once, and is finished only then", async () => {
  await playing.gm(`give ${PAGE} 200`);
  model().sendShipLogUpgrade(1, 50);
  await playing.pass(1);
  expect([model().getShipLogExpById(1), model().getShipLogFinishTime(1)]).toEqual([50, 0]);
  model().sendShipLogReward(1);
  await playing.pass(1);
  model().sendShipLogReward(1);
  await playing.pass(1);
  // With 50 pages the rewards at 20 and 45 are due. The second request must not enter or pay them
  // again.
  expect(own().shipLogs[1]?.record).toEqual([20, 45]);
  // Surplus pages are not taken.
  model().sendShipLogUpgrade(1, 500);
  await playing.pass(1);
  // The log is full at 150. Of the 500 pages asked for only the missing 100 are taken, so 200 -
  // 150 = 50 remain.
  expect([model().getShipLogExpById(1), model().getShipLogFinishTime(1) > 0, countOf(PAGE)]).toEqual([150, true, 50]);
});

test('the hand-book opens the log with the red dot, and its album stays in place while fish are caught', async () => {
  // Nothing is left to do in the first log, and there are pages for the second one.
  model().sendShipLogReward(1);
  await playing.pass(1);
  GameModules.ViewManager.closeAllPopUp();
  await openPage(0);
  expect(GameModules.Config.FishShipLogRewardConfig![FishShipLogView.selectId]).toMatchObject({ id: 2, scene: 1 });
  const { setList } = await openPage<FishIllusPanel>(1);
  setList.scrollV = 700;
  // Stands for a catch that arrives while the album is open. The list is refreshed, but must not
  // jump back to its top.
  model().unlockPic({ id: 5201, multi: 9000 });
  await playing.pass(0.5);
  expect(setList.scrollV).toBe(700);
  GameModules.ViewManager.closeAllPopUp();
});

test('a set of the fish album can be activated only after all its fish have been caught', async () => {
  const { fishes } = GameModules.Config.FishFetterConfig![1]!;
  const { setList } = await openPage<FishIllusPanel>(1);
  // The cell is fetched again for each tap, because the list may have been rebuilt since the last
  // one.
  const claim = async () => {
    tap((setList.getElementAt(0) as FishIllusCell).claimBtn);
    await playing.pass(1);
  };
  await claim();
  expect([own().fetters, wordsOf(LayerManager.UI_Tips)]).toEqual([[], expect.stringContaining('图鉴尚未集齐')]);
  // Only the server's album is filled, so this also shows that the server decides whether the set
  // is complete.
  Object.assign(playing.me.fishing.pics, Object.fromEntries(fishes.map((id) => [id, { id, multi: 10_000 }])));
  await claim();
  expect([own().fetters, playing.me.fishing.fetters]).toEqual([[1], [1]]);
  GameModules.ViewManager.closeAllPopUp();
});

test('the cloud raft raises the energy limit on client and server', async () => {
  const ENERGY = 65;
  const usual = GameModules.Config.AssetsRefreshConfig![ENERGY]!.countMax!;
  // The raft adds a fifth, rounded down: a usual limit of 100 would become 120.
  const most = Math.floor(usual * 1.2);
  // The energy is one below the higher limit, and above the usual one, so that it is full until the raft arrives.
  await playing.gm(`give ${ENERGY} ${most - countOf(ENERGY) - 1}`);
  // The test sends no request to use the raft. Having it is enough to raise the limit.
  await playing.gm('give 6209 1');
  expect([countOf(ENERGY) > usual, countOf(ENERGY)]).toEqual([true, most - 1]);
  // Long enough for the one missing unit to return. Client and server work out the energy
  // separately and must both stop at the new limit.
  await playing.pass(450, 1);
  expect([countOf(ENERGY), countOfPlayer(playing.context(), ENERGY)]).toEqual([most, most]);
});

test('an unusual fish takes part in fights as long as the player keeps it', () => {
  const tables = GameModules.Config;
  const odd = Number(Object.keys(tables.FishAttrsConfig!)[0]);
  const skill = tables.FishAttrsConfig![odd]!.id;
  // Collects the skills that the server's features add to a fight. Features without such a method
  // add nothing.
  const fightsWith = () => playing.server.features.flatMap((feature) => feature.skills?.(playing.context()) ?? []);
  expect(fightsWith()).not.toContain(skill);
  playing.me.fishing.slots[2] = { uid: 900, id: odd, multi: 10_000, attrs: [], skills: [odd] };
  // The skill must also exist in the skill table, not only be named by the fish.
  expect([fightsWith().includes(skill), !!tables.SkillConfig![skill]]).toEqual([true, true]);
});

test('the rod of the fishing card is available only while the card is active', async () => {
  const ROD = 5904;
  model().sendRodSwitch(ROD);
  await playing.pass(1);
  expect(own().rodId).not.toBe(ROD);
  AppInfo.params.testPay = 1;
  GameModules.RechargeModel.sendRecharge(GameModules.Config.ShopConfig![Card.Fishing]!.payId!);
  await playing.pass(3);
  // Buying the card puts its rod to use without a further request.
  expect([own().rodId, playing.me.fishing.rodId]).toEqual([ROD, ROD]);

  // The card ended a millisecond ago. The change is written into the record and pushed as well, so
  // that both sides return to the ordinary rod.
  const over = { expireTime: Date.now() - 1, claimTime: 0 };
  playing.server.step(playing.me.id, ({ player, push }) => {
    player.cards[Card.Fishing] = over;
    push('privilegeCards', { cards: { [Card.Fishing]: over } });
  });
  await playing.pass(3);
  expect([own().rodId, playing.me.fishing.rodId]).toEqual([5901, 5901]);

  // The news of the card can arrive after the news of the payment.
  dispatch(MessageDef.Recharge_Info_Update, Card.Fishing);
  await playing.pass(1);
  const active = { expireTime: Date.now() + 86_400_000, claimTime: 0 };
  // The card becomes active only now, a second after the news of the payment. The client must
  // still take up the rod when this arrives.
  playing.server.step(playing.me.id, ({ player, push }) => {
    player.cards[Card.Fishing] = active;
    push('privilegeCards', { cards: { [Card.Fishing]: active } });
  });
  await playing.pass(3);
  expect([own().rodId, playing.me.fishing.rodId]).toEqual([ROD, ROD]);
});

test('completed orders that nobody claimed are rewarded by mail at midnight', async () => {
  const { me, server } = playing;
  const rowOf = ({ id }: { id: number }) => GameModules.Config.FishOrderConfig![id]!;
  const [full] = me.fishing.orders;
  // Order 0 is complete and unclaimed, order 1 complete but already claimed, and the others have
  // no progress. Only order 0 may bring a letter.
  for (const [i, order] of me.fishing.orders.entries())
    Object.assign(order, { progress: i < 2 ? rowOf(order).count : 0, received: i === 1 });
  me.mail.letters = [];
  server.advance(86_400_000);
  await playing.pass(2);
  // Midnight can bring other letters too, so only those about the orders are compared.
  const letters = me.mail.letters.filter(({ title }) => title === '垂钓委托');
  expect(letters.map(({ rewardData }) => rewardData)).toEqual([rowOf(full).rewards]);
});

test('a quick second tap pays for no other order before the player has seen the new one', async () => {
  await playing.gm(`give ${TICKET} 5`);
  const before = countOf(TICKET);
  GameModules.TemporaryRecordsModel.setSameDayRecord('FishOrderRefresh');
  openWindow('FishOrderPanel');
  await playing.pass(1);
  const { orderList } = GameModules.ViewManager.getView(FishOrderPanel)!;
  const cell = (orderList.children as FishOrderCell[]).find(({ data }) => !data.data.received)!;
  // Without its picture, the button has no size.
  const button = Object.assign(cell.refreshBtn, { width: 40, height: 40 });
  tap(button);
  // The question may or may not appear before the refresh, and the test goes on in both cases.
  if (isOpen('WarnWin')) tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  // Goes forward in very small steps, so that the second tap follows almost directly after the
  // first one has been paid.
  await vi.waitFor(async () => {
    await playing.pass(0.05, 20);
    expect(countOf(TICKET)).toBe(before - 1);
  });
  await playing.pass(0.05, 20);
  tap(button);
  await playing.pass(1);
  // The second tap neither costs a ticket nor opens a question, because the player cannot yet have
  // read the new order.
  expect([countOf(TICKET), isOpen('WarnWin')]).toEqual([before - 1, false]);
});

test('a pack with a rod that the player has brings coins instead, as the rod says', async () => {
  const ROD = 5906;
  // The number of coins is read from the rod's own description, so the payment is compared with
  // what the player is told.
  const [, swap] = /化为(\d+)鳞币/.exec(text(GameModules.Config.AssetsConfig![ROD]!.desc!))!;
  const coins = countOf(COIN);
  await playing.gm(`give ${ROD} 2`);
  await playing.gm(`give ${ROD} 1`);
  await playing.pass(0.5);
  // Of the three rods given, one is kept and the other two become coins.
  expect([countOf(ROD), countOf(COIN) - coins]).toEqual([1, 2 * Number(swap)]);
  const OTHER = 5907;
  // Both rods are separate entries of one reward. The second must already count as a duplicate,
  // although the first was added only a moment before in the same call.
  playing.server.step(
    playing.me.id,
    (context) =>
      void give(
        context,
        [OTHER, OTHER].map((id) => ({ id, count: 1 })),
      ),
  );
  await playing.pass(0.5);
  expect([countOf(OTHER), countOf(COIN) - coins], 'two packs in one reward').toEqual([1, 3 * Number(swap)]);
});
