/*
 * Plays the item features against a local server and compares what the client shows with what the
 * server holds. One session is started for all tests, so counts, config changes and the clock
 * carry over from one test to the next. For this reason tests first bring an item to a known
 * number or compare with the number before. Requests and pushes need time to arrive, so nearly
 * every action is followed by a `pass` before the result is read.
 */
import fc from 'fast-check';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { fromLevel } from '../../../content/kit';
import { items } from '../../../sandbox/items';
import { countOf } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { BaseEuiView } from '../../core/view/BaseEuiView';
import { Container, type DisplayObject, frame, Scroller } from '../../engine';
import { tap } from '../../ui/testStage';
import type { TabView } from '../../ui/window';
import { CalendarMainView } from '../calendar/CalendarMainView';
import { Card } from '../shop/rows';
import { BagComposeView } from './bag/BagComposeView';
import { BagView } from './bag/BagView';
import { RECIPES, UseKind } from './rows';
import type { ChooseItemIcon } from './use/ChooseItemIcon';
import { choicesOf, selectsOf } from './use/choices';
import { ItemUseView } from './use/ItemUseView';

const [ENERGY, LUCKY_BAG, GOLDEN_CHEST, CHOICE_BOX] = [24, 5011, 5012, 5001];
const [PIECE_OF_KEY, PILL] = [5061, 4_000_101];
/** An item that the local server does not name. */
const UNNAMED = 999_999;
let playing: Playing;
const owned = (id: number): number => GameModules.ItemModel.GetItemCount(id);

beforeAll(async () => {
  const noon = Date.parse('2025-03-05T12:00:00+08:00');
  // The session's time is noon plus the frame clock, so it moves on with the frames and not with
  // real time.
  playing = await startPlaying({ now: () => noon + frame.now() });
  await playing.gm('level 20');
  const main = { readyEnterGame: true, onGameServerLoginOK() {}, ShowGame() {} };
  vi.spyOn(registry.get('MainEx')!, 'Instance', 'get').mockReturnValue(main as never);
});
beforeEach(() => GameModules.ViewManager.closeAllPopUp());

test('after a reconnection, items have the numbers that the server names, and the others keep theirs', async () => {
  await playing.gm(`give ${LUCKY_BAG} 2`);
  expect(owned(LUCKY_BAG)).toBeGreaterThan(1);
  // The server does not know this item, so its 7 must survive while the lucky bags drop to 0. A
  // client that cleared all its counts on reconnection would fail here.
  GameModules.ItemModel.SetItemCount(UNNAMED, 7);
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.items, { [LUCKY_BAG]: 0 }));
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(6);
  expect([owned(LUCKY_BAG), owned(UNNAMED)]).toEqual([0, 7]);
});

type Step =
  { gm: string } | { freeze: boolean } | { wait: number } | { use: number } | { tellAll: true } | { cut: true };

test('item counts are correct after any sequence of gains, costs, pauses and lost connections', async () => {
  const { server, pass } = playing;
  const AssetsRefreshConfig = { [ENERGY]: { id: ENERGY, countMax: 5, time: 2 } };
  // Client and server each calculate the regeneration, so both need the same row. One energy every
  // 2 seconds up to 5 means that an empty stock is full after 10 seconds.
  for (const tables of [server.tables, GameModules.Config]) Object.assign(tables, { AssetsRefreshConfig });
  server.step(playing.me.id, ({ player, now }) => {
    player.items[ENERGY] = 0;
    player.restoring[ENERGY] = { count: 0, since: now };
  });
  const freeze = (on: boolean) => MessageCenter.ins().dispatchImmediate(MessageDef.MAIN_VIEW_ITEM_INFO_FREEZE, on);
  const cut = async () => {
    server.game.connectionOf(playing.me)!.close();
    await pass(6);
  };
  const run = async (step: Step): Promise<void> => {
    if ('gm' in step) GameModules.SendGM(step.gm);
    if ('freeze' in step) freeze(step.freeze);
    if ('wait' in step) await pass(step.wait);
    if ('use' in step) GameModules.ItemModel.sendUseItem(LUCKY_BAG, step.use);
    if ('tellAll' in step) server.step(playing.me.id, (context) => items.entered!(context));
    if ('cut' in step) await cut();
    // Lets the messages of this step arrive before the next one starts.
    await pass(0.1);
  };
  const item = fc.constantFrom(Item.Jade, Item.BoxKey, ENERGY, LUCKY_BAG);
  // Negative gifts stand for costs. Freezes, waits and lost connections are mixed in, because
  // counts can go wrong when a change arrives in the middle of one of them.
  const steps = fc.oneof(
    fc.tuple(item, fc.integer({ min: -3, max: 9 })).map(([id, count]): Step => ({ gm: `give ${id} ${count}` })),
    fc.boolean().map((on): Step => ({ freeze: on })),
    fc.constantFrom(1, 3).map((seconds): Step => ({ wait: seconds })),
    fc.integer({ min: 1, max: 3 }).map((count): Step => ({ use: count })),
    fc.constant<Step>({ tellAll: true }),
    fc.constant<Step>({ cut: true }),
  );
  // The energy was changed directly in the server's data; the reconnection makes the client start
  // from the same state.
  await cut();
  const isRight = async (order: Step[]): Promise<void> => {
    for (const step of order) await run(step);
    // An order may end with frozen numbers, which would hide the last changes from the comparison.
    freeze(false);
    // After this time all items have regenerated completely.
    await pass(12);
    const counts = Object.keys(playing.me.items).map((id) => [id, countOf(playing.context(), Number(id))]);
    // Pairs of id and count let a failure show which item differs.
    expect(counts.map(([id]) => [id, owned(Number(id))])).toEqual(counts);
  };
  // The 30 orders run one after the other on the same player, so a failure can depend on earlier
  // orders. With the length fixed at 20, fast-check can simplify the steps of a failing order but
  // not drop any.
  await fc.assert(fc.asyncProperty(fc.array(steps, { minLength: 20, maxLength: 20 }), isRight), { numRuns: 30 });
});

test('a full item has no regeneration time, even if the server sends only its new number', async () => {
  const { ItemModel: model } = GameModules;
  const { countMax } = GameModules.Config.AssetsRefreshConfig![ENERGY]!;
  // Sends a start time without a count, so the client has to find out by itself whether the item
  // is full.
  playing.server.step(playing.me.id, ({ push, now }) => push('itemTimes', { timeRecords: { [ENERGY]: now } }));
  await playing.pass(0.5);
  model.SetItemCount(ENERGY, countMax - 1);
  const isRunning = model.getTimeItemNextRestoreTime(ENERGY) > 0;
  // A count above the maximum is also full. With a maximum of 5, the item regenerates at 4 and has
  // no next time at 7.
  model.SetItemCount(ENERGY, countMax + 2);
  expect([isRunning, model.getTimeItemNextRestoreTime(ENERGY)]).toEqual([true, 0]);
});

const show = async <T extends BaseEuiView>(type: new () => T, ...args: unknown[]): Promise<T> => {
  GameModules.ViewManager.open(type as never, ...args);
  await playing.pass(0.5);
  return GameModules.ViewManager.getView(type as never) as T;
};

test('a choice box gives the selected contents, limited by the number of boxes', async () => {
  // Gives the difference, which may be negative, so that the player has exactly 3 boxes.
  await playing.gm(`give ${CHOICE_BOX} ${3 - owned(CHOICE_BOX)}`);
  const view = await show(ItemUseView, { id: CHOICE_BOX });
  const cellOf = (id: number) =>
    view.chooseList.children.find((cell) => (cell as ChooseItemIcon).data.itemData.id === id) as ChooseItemIcon;
  const [jade, keys] = [owned(Item.Jade), owned(Item.BoxKey)];
  tap(view.useBtn);
  expect(GameModules.ViewManager.isShow(ItemUseView), 'no item is selected yet').toBe(true);
  cellOf(Item.Jade).numInput.nowNum = 2;
  // Two of the three boxes are already taken by jade, so the 3 is cut to 1.
  cellOf(Item.BoxKey).numInput.nowNum = 3;
  expect([view.chosenLabel.text, cellOf(Item.BoxKey).numInput.nowNum]).toEqual(['3/3', 1]);
  await playing.gm(`give ${CHOICE_BOX} -2`);
  // One box is left, but jade keeps its 2. Nothing remains for the keys, so the label reads 2/1
  // and the 2 is cut to 0.
  cellOf(Item.BoxKey).numInput.nowNum = 2;
  expect(
    [view.chosenLabel.text, cellOf(Item.BoxKey).numInput.nowNum],
    'the limit decreases with the number of boxes',
  ).toEqual(['2/1', 0]);
  await playing.gm(`give ${CHOICE_BOX} 2`);
  cellOf(Item.BoxKey).numInput.nowNum = 1;
  tap(view.useBtn);
  await playing.pass(0.5);
  // Three boxes are used: two for jade at 60 each, one for 30 keys.
  expect([owned(Item.Jade) - jade, owned(Item.BoxKey) - keys, owned(CHOICE_BOX)]).toEqual([120, 30, 0]);
});

test('the contents of a choice box are sorted, and several entries of one item count as the first', () => {
  const [BOX, LATER, HAT] = [901, GOLDEN_CHEST, 11_301];
  const rewards = [Item.BoxKey, LATER, HAT, Item.Jade, Item.BoxKey].map((id) => ({ id, count: 1 }));
  GameModules.Config.AssetsUseConfig![BOX] = { type: UseKind.ChoiceBox, rewards, priority: [0, 0, 0, 1, 0] };
  // Of the five entries, index 1 is left out. Jade, index 3, follows the keys because of its
  // priority of 1, and the hat, index 2, comes last although its priority is 0, because it cannot
  // be chosen.
  const choices = choicesOf(BOX, 3, false);
  // The chest is not available on the first day, and the player already has the hat.
  expect(choices.map(({ oriIndex }) => oriIndex)).toEqual([4, 0, 3, 2]);
  expect(choices.map(({ maxNum, canChange }) => canChange && maxNum)).toEqual([3, 3, 3, false]);
  choices[0].nowNum = 2;
  choices[1].nowNum = 0;
  // The first choice is entry 4, a second entry for the keys, yet its 2 is sent under index 0, the
  // first entry of that item. Choices with 0 are left out.
  expect(selectsOf(choices)).toEqual({ 0: 2 });
  choices[2].nowNum = 1;
  expect(selectsOf(choices)).toEqual({ 0: 2, 3: 1 });
  expect(choicesOf(BOX, 3, true).some(({ canChange }) => canChange)).toBe(false);
});

test('a suit from a box can be worn, and is not offered again', async () => {
  const [WARDROBE_BOX, SUIT] = [5002, 28_102];
  await playing.gm(`give ${WARDROBE_BOX} 2`);
  // Opens the window again on each call, so the second call shows the state after the box was
  // used.
  const cell = async () => {
    const { chooseList } = await show(ItemUseView, { id: WARDROBE_BOX });
    return chooseList.children.find((one) => (one as ChooseItemIcon).data.itemData.id === SUIT) as ChooseItemIcon;
  };
  (await cell()).numInput.nowNum = 1;
  tap(GameModules.ViewManager.getView(ItemUseView)!.useBtn);
  await playing.pass(0.5);
  expect(GameModules.FashionModel.IsSuitActive(SUIT)).toBe(true);
  const { data, numInput } = await cell();
  expect([data.isShowHave, numInput.visible]).toEqual([true, false]);
});

test('pills can be used up to the daily limit, and again on the next day', async () => {
  await playing.gm(`give ${PILL} ${8 - owned(PILL)}`);
  const take = async (): Promise<number> => {
    const view = await show(ItemUseView, { id: PILL });
    tap(view.numInput.maxBtn);
    tap(view.useBtn);
    await playing.pass(0.5);
    return owned(PILL);
  };
  // Five of the 8 pills are used, which leaves 3. The second attempt is over the limit and changes
  // nothing.
  expect([await take(), await take()]).toEqual([3, 3]);
  const open = await show(ItemUseView, { id: PILL });
  const shown = () => [open.useCountLabel.text, open.numInput.nowNum];
  expect(shown()).toEqual(['5/5', 0]);
  // Moves the server on by one day in milliseconds, with the window still open.
  playing.server.advance(86_400_000);
  await playing.pass(1);
  expect(shown(), 'a window that is open at midnight').toEqual(['0/5', 1]);
  expect(await take()).toBe(0);
  const allowMore = (pills: number) => {
    // Both sides check the limit, so the card must allow the same number in both tables.
    for (const tables of [playing.server.tables, GameModules.Config])
      Object.assign(tables, { PrivilegeConfig: { [Card.Lifetime]: { id: Card.Lifetime, groups: { 4: pills } } } });
  };
  // With a card that allows two more, the limit on both sides is seven per day.
  allowMore(2);
  await playing.gm(`rechargeself ${Card.Lifetime}`);
  await playing.gm(`give ${PILL} 9`);
  GameModules.ViewManager.closeAllPopUp();
  // Three pills were already taken today, so the limit of seven leaves 4 of the 9.
  expect(await take()).toBe(5);
  allowMore(0);
  expect(GameModules.ItemModel.CheckItemCanUse(PILL), 'the limit is already exceeded').toBe(false);
});

test('a jump to the bag shows everything, even if the bag was limited to one type', async () => {
  const recipesShown = async (): Promise<boolean> => {
    await playing.pass(0.5);
    const bag = GameModules.ViewManager.getView(BagView)!;
    return !(bag.commonWin.viewStack as TabView).getItemAt(1).notShow;
  };
  await show(BagView, 8);
  expect(await recipesShown()).toBe(false);
  // The bag is still open for type 8 here, so the jump has to replace that limit and not just find
  // the window open.
  GameModules.JumpSystem.jumpToView(5);
  expect(await recipesShown()).toBe(true);
});

test('materials can be combined, and the bag marks them when there are enough', async () => {
  await playing.gm(`give ${PIECE_OF_KEY} ${11 - owned(PIECE_OF_KEY)}`);
  const bag = await show(BagView);
  const keys = owned(Item.BoxKey);
  const { ShopModel, ItemModel } = GameModules;
  const recipe = ShopModel.getCfgListByTab(RECIPES).find(({ rewards }) => rewards[0].id === Item.BoxKey)!;
  // The player is at level 20, so the first condition fails and the second holds. The pieces
  // suffice both times; only the visibility changes.
  for (const [conditions, hasDot] of [[fromLevel(999), false] as const, [fromLevel(1), true] as const]) {
    for (const row of ShopModel.getCfgListByTab(RECIPES)) row.showConds = conditions;
    expect(ItemModel.checkBagComposeRed(), 'only visible recipes have a dot').toBe(hasDot);
  }
  const view = await show(BagComposeView, recipe);
  tap(view.numInput.maxBtn);
  // A recipe takes 5 pieces, so 11 are enough for two and leave 1.
  expect(view.numInput.nowNum).toBe(2);
  tap(view.composeBtn);
  await playing.pass(0.5);
  expect([owned(Item.BoxKey) - keys, owned(PIECE_OF_KEY), ItemModel.CheckItemCanCompose(recipe)]).toEqual([
    2,
    1,
    false,
  ]);
  const shown = bag.commonWin.getCurTabBarData();
  expect(shown).toBeDefined();
});

/**
 * Lists outer scrollers before the ones inside them and does not search hidden containers, so a
 * page that is not shown cannot be picked.
 */
const scrollersIn = (part: DisplayObject): Scroller[] => {
  const inner = part instanceof Container && part.visible ? part.children.flatMap(scrollersIn) : [];
  return part instanceof Scroller ? [part, ...inner] : inner;
};

test.each([BagView, CalendarMainView])('a swipe through %s goes on while its content is refreshed', async (type) => {
  // One of each item makes the content long enough to scroll by more than 1000.
  for (const id of Object.keys(GameModules.Config.AssetsConfig!)) GameModules.ItemModel.SetItemCount(Number(id), 1);
  const view = await show(type as new () => BaseEuiView);
  const scroller = scrollersIn(view).find(({ maxScrollV }) => maxScrollV > 1000)!;
  const { touches } = playing.stage;
  touches.begin(1, 360, 1000);
  // Six moves of 50 pixels, 16 ms apart, so that the list still has speed when the finger is
  // lifted.
  for (let y = 950; y >= 700; y -= 50) {
    frame.advance(16);
    touches.move(1, 360, y);
  }
  touches.end(1, 360, 700);
  const places = [scroller.viewport!.scrollV];
  for (let i = 0; i < 4; i++) {
    MessageCenter.ins().dispatch(MessageDef.BAG_UPDATE);
    MessageCenter.ins().dispatch(MessageDef.SYSTEM_UNLOCK_REWARD);
    await playing.pass(0.3);
    places.push(scroller.viewport!.scrollV);
  }
  expect(places[1]).toBeGreaterThan(places[0]);
  // Equal to its sorted copy means that the position never went back. It may stand still once the
  // swipe has run out.
  expect(places).toEqual([...places].sort((a, b) => a - b));
});
