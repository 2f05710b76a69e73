/*
 * Plays the reborn mode through its real windows against a sandbox server. The tests share one
 * player and run in order: the first plays a whole life and stores it, and later ones take that
 * stored life as the template for the states they need. Some tests feed states straight into the
 * model, others also change the server's data so that both sides agree. Time moves only as far as
 * playing.pass lets it, so each wait gives windows and replies a chance to arrive.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { AppInfo } from '../../launcher/app/AppInfo';
import { WarnWinLoginRecord } from '../../ui/popups/warn/WarnWinLoginRecord';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow, windowOf } from '../../ui/windows';
import type { RebornEventChoice, RebornEventChoiceCell } from './journey/RebornEventChoice';
import type { RebornSimRealmMain } from './journey/RebornSimRealmMain';
import type { RebornSimTourPanel } from './journey/RebornSimTourPanel';
import { RoundState } from './messages';
import { RebornIconShowItem } from './parts/widgets';
import type { RebornSimBagItem, RebornSimBagPanel } from './past/RebornSimBagPanel';
import type { RebornSimSettleChapterView } from './past/RebornSimSettleChapterView';
import type { RebornEntranceView } from './start/RebornEntranceView';
import type { RebornSimTalentPanel } from './start/RebornSimTalentPanel';
import type { RebornSimTalentPointItem, RebornSimTalentPointPanel } from './start/RebornSimTalentPointPanel';
import { EventSort } from './tables';
import { FULL } from './texts';

const ZEST = 137;
const MARKET = 52_400;
let playing: Playing;
/**
 * The type parameter is only a cast. The caller has to name the view class that belongs to the
 * window.
 */
const shown = <View>(name: string) => GameModules.ViewManager.getView(windowOf(name) as never) as View;
/**
 * Read afresh on each call, because the model's life changes with every event and is null once the
 * life has been settled.
 */
const lived = () => GameModules.RebornSimModel.RebornSimManager.getRoundData();
const sortOf = (event = 0) => GameModules.Config.RebornSimEventConfig?.[event]?.eventSort;

beforeAll(async () => {
  playing = await startPlaying({ level: 20 });
  await playing.pass(2);
  GameModules.ViewManager.closeAllPopUp();
});

/** Selects options in the open windows until the life ends. Returns the types of its events. */
async function live(): Promise<Set<EventSort | undefined>> {
  const met = new Set<EventSort | undefined>();
  // The limit of 90 steps stops a life that never ends; the caller's check of roundState then
  // fails instead of the test hanging.
  for (let step = 0; step < 90 && lived()?.roundState === RoundState.Living; step++) {
    const sort = sortOf(lived()!.currentEvent);
    met.add(sort);
    if (sort === EventSort.Choice) {
      const { list } = shown<RebornEventChoice>('RebornEventChoice');
      // Takes the first option that is enabled, since options the player can't afford or meet
      // would not move the life on.
      tap((list.children as RebornEventChoiceCell[]).find(({ data }) => data.enabled)!);
    } else if (sort === EventSort.Breakthrough) tap(shown<RebornSimRealmMain>('RebornSimRealmMain').breakthrough);
    else tap(shown<RebornSimTourPanel>('RebornSimTourPanel').tourBtn);
    await playing.pass(0.5);
    const { attrChangeList } = shown<RebornSimTourPanel>('RebornSimTourPanel');
    // Checked after every step: a question must not open while the list of attribute changes is
    // still visible.
    expect(attrChangeList.visible && isOpen('RebornEventChoice'), 'a question covers the changes').toBe(false);
    // A breakthrough gets 12 instead of 1, as its result window takes longer to appear. That
    // window is then closed so that the next step can reach the windows below.
    await playing.pass(sort === EventSort.Breakthrough ? 12 : 1);
    if (isOpen('RebornSimBreakthroughView')) {
      GameModules.ViewManager.close(windowOf('RebornSimBreakthroughView')!);
      await playing.pass(1);
    }
  }
  return met;
}

test('a life is started, played to its end and stored', async () => {
  GameModules.RebornSimModel.openEntrance();
  await playing.pass(4);
  const entrance = shown<RebornEntranceView>('RebornEntranceView');
  tap(entrance.goBtn);
  await playing.pass(1);
  // Counted after the first tap on goBtn. Closing the talent panel and continuing the same
  // preparation must leave this number unchanged.
  const tickets = GameModules.ItemModel.GetItemCount(ZEST);
  tap(shown<RebornSimTalentPanel>('RebornSimTalentPanel').closeBtn);
  await playing.pass(1);
  // The entrance now offers to continue, and the price is hidden.
  expect([entrance.goBtn.label, entrance.costGr.visible]).toEqual(['继续', false]);
  tap(entrance.goBtn);
  await playing.pass(4);
  expect(GameModules.ItemModel.GetItemCount(ZEST)).toBe(tickets);
  // Talents are chosen in three rounds, and the first one on offer is taken each time.
  for (let i = 0; i < 3; i++) {
    const panel = shown<RebornSimTalentPanel>('RebornSimTalentPanel');
    panel.list.selectedIndex = 0;
    tap(panel.confirmBtn);
    await playing.pass(1);
  }
  const points = shown<RebornSimTalentPointPanel>('RebornSimTalentPointPanel');
  tap(points.confirmBtn);
  await playing.pass(1);
  // Confirming with points left must not close the panel.
  expect(isOpen('RebornSimTalentPointPanel'), 'some points are not distributed').toBe(true);
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  const { plusBtn } = (points.list.children[0] as RebornSimTalentPointItem).numInput;
  // The touch needs stage coordinates, so the middle of the button is converted; a button 40 wide
  // is touched at its local x of 20.
  const { x, y } = plusBtn.localToGlobal(plusBtn.width / 2, plusBtn.height / 2);
  // The touch stays down while time passes, so the button repeats until the attribute is full. The
  // tip must appear once and not with each repeat.
  playing.stage.touches.begin(1, x, y);
  await playing.pass(4);
  playing.stage.touches.end(1, x, y);
  expect(tips.mock.calls, 'a full attribute is reported once while the button is held').toEqual([[FULL]]);
  tips.mockRestore();
  // Distributes the remaining points, so that the confirmation that was refused before now goes
  // through.
  tap(points.randomBtn);
  tap(points.confirmBtn);
  await playing.pass(3);
  tap(shown<RebornEntranceView>('RebornEntranceView').startBtn);
  await playing.pass(1);
  const met = await live();
  expect(met).toContain(EventSort.Choice);
  expect(lived()!.roundState).not.toBe(RoundState.Living);
  GameModules.RebornSimModel.sendRoundEnd();
  await playing.pass(1);
  // Settling opens the result, closes the tour and clears the current life.
  expect([isOpen('RebornSimSettlementView'), isOpen('RebornSimTourPanel'), lived()]).toEqual([true, false, null]);
  expect(GameModules.RebornSimModel.rebornInfo!.oldData).toHaveLength(1);
  tap(GameModules.ViewManager.getView(registry.get('RebornSimSettlementView')!)!.bg, { x: 360, y: 30 });
  await playing.pass(1);
  expect(isOpen('RebornSimSettlementView')).toBe(false);
  GameModules.ViewManager.closeAllPopUp();
});

test('the first victory in a chapter announces the next world, if there is one', () => {
  const announces = (chapter: number): boolean => {
    openWindow('RebornSimSettleChapterView', chapter);
    return shown<RebornSimSettleChapterView>('RebornSimSettleChapterView').nextLab.visible;
  };
  // The config has a chapter after 5 but none after 6.
  expect([5, 6].map(announces)).toEqual([true, false]);
  GameModules.ViewManager.closeAllPopUp();
});

test('a question that waits for the changes opens once, and not above another window', async () => {
  const { RebornSimModel: model, ViewManager: views } = GameModules;
  const [life] = playing.me.rebornSim.past;
  const first = Number(Object.keys(life.attr)[0]);
  // Feeds the model the stored life with one attribute raised by the given amount over its stored
  // value, as if the server had sent it.
  const show = async (currentEvent: number, more: number): Promise<void> => {
    const attr = { ...life.attr, [first]: life.attr[first] + more };
    const currentData = { ...life, attr, currentEvent, roundState: RoundState.Living };
    model.onRebornInfo({ ...model.rebornInfo!, currentData });
    await playing.pass(0.1);
  };
  // Sets the starting point without an event, so that the next call is seen as a change of the
  // attribute.
  await show(0, 0);
  openWindow('RebornSimTourPanel');
  await playing.pass(1);
  const { tourBtn, endGameBtn, attrChangeList } = shown<RebornSimTourPanel>('RebornSimTourPanel');
  // The attribute rises by 5, so the list of changes is shown and the question has to wait.
  await show(MARKET, 5);
  expect([attrChangeList.visible, isOpen('RebornEventChoice')]).toEqual([true, false]);
  // A tap on the tour button while the changes are shown brings up the question at once.
  tap(tourBtn);
  await playing.pass(0.5);
  expect(isOpen('RebornEventChoice'), 'the player does not want to wait').toBe(true);
  views.close(windowOf('RebornEventChoice')!);
  await playing.pass(1);
  // The wait that was cut short must not open the question a second time.
  expect(isOpen('RebornEventChoice'), 'after the answer').toBe(false);
  // The amount is counted from the stored life, so it must be 10 here: another 5 would equal the
  // previous state and show no change.
  await show(MARKET, 10);
  tap(endGameBtn);
  await playing.pass(2);
  // Ending the game asks for confirmation, and the waiting question must not cover that window.
  expect([isOpen('WarnWin'), isOpen('RebornEventChoice')]).toEqual([true, false]);
  views.closeAllPopUp();
});

test('the portrait stays visible while the life goes on, and another character appears only when he is loaded', async () => {
  const [life] = playing.me.rebornSim.past;
  const portrait = new RebornIconShowItem();
  playing.stage.addChild(portrait);
  const alphas: number[] = [];
  // The same chapter twice, then another one. Each round records the alpha right after setData and
  // again once there was time to load.
  for (const chapter of [1, 1, 2]) {
    portrait.setData({ ...life, chapter });
    alphas.push(portrait.roleShowSpine.alpha);
    await playing.pass(1);
    alphas.push(portrait.roleShowSpine.alpha);
  }
  portrait.removeFromParent();
  // Read in pairs: 0, 1 for the first load, 1, 1 for the same character without flicker, and 0, 1
  // when the character changes.
  expect(alphas).toEqual([0, 1, 1, 1, 0, 1]);
});

test('an option with a price in jade requires the full amount', async () => {
  const [life] = playing.me.rebornSim.past;
  // The server gets the event and 5 jade here, and the lines below give the client the same state.
  // Both have to agree, or the refusal could come from a mismatch instead of the price.
  playing.server.step(playing.me.id, ({ player }) => {
    const data = { ...life, chapter: 2, stage: 2, currentEvent: MARKET, roundState: RoundState.Living };
    player.rebornSim.life = { data, queue: [], steps: 1 };
    player.items[Item.Jade] = 5;
  });
  const model = GameModules.RebornSimModel;
  model.onRebornInfo({ ...model.rebornInfo!, currentData: { ...playing.me.rebornSim.life!.data } });
  GameModules.ItemModel.SetItemCount(Item.Jade, 5);
  openWindow('RebornEventChoice', MARKET);
  await playing.pass(1);
  tap(shown<RebornEventChoice>('RebornEventChoice').list.children[2]);
  // The option is also requested through the model, without a tap on the window. The event and the
  // jade must stay as they were either way.
  model.sendHandleEvent(MARKET, MARKET + 3);
  await playing.pass(1);
  expect([lived()!.currentEvent, GameModules.ItemModel.GetItemCount(Item.Jade)]).toEqual([MARKET, 5]);
  // The refused tap has opened the window that tells where to get the item; it is closed so that
  // the options can be tapped again.
  GameModules.ViewManager.close(windowOf('ItemWayView')!);
  await playing.gm(`give ${Item.Jade} 20`);
  await playing.pass(1);
  tap(shown<RebornEventChoice>('RebornEventChoice').list.children[2]);
  await playing.pass(1);
  // The 5 jade and the 20 given make 25, and the option takes 10, which leaves 15. The life moves
  // on to the event MARKET + 3.
  expect([lived()!.currentEvent, GameModules.ItemModel.GetItemCount(Item.Jade)]).toEqual([MARKET + 3, 15]);
});

test('a double tap expels only one life', async () => {
  const { RebornSimModel: model, ViewManager: views } = GameModules;
  views.closeAllPopUp();
  const { rebornSim } = playing.me;
  const [life] = rebornSim.past;
  // Three copies of one life, told apart only by their bag, which is what a deletion names.
  rebornSim.past = [0, 1, 2].map((bag) => ({ ...life, bag }));
  // The client gets its own copy. With shared objects, a change on the server would show up in the
  // client without any message.
  model.onRebornInfo({ ...model.rebornInfo!, oldData: structuredClone(rebornSim.past) });
  // The player does not want to be asked again.
  WarnWinLoginRecord.ins().setWinHint('Reborn_Expel_Hero', false);
  openWindow('RebornSimBagPanel');
  await playing.pass(1);
  const { list } = shown<RebornSimBagPanel>('RebornSimBagPanel');
  // Looks up the first row at each tap, so the second tap lands on the life that has moved up.
  const expel = () => tap((list.getElementAt(0) as RebornSimBagItem).expelBtn);
  expel();
  // Moves time in small steps until the row is gone, so that the second tap follows as closely as
  // in a real double tap.
  await vi.waitFor(async () => {
    await playing.pass(0.1);
    expect(list.numElements).toBe(2);
  });
  expel();
  await playing.pass(1);
  // Checks the server's list, since the client's could lag behind a second deletion.
  expect(rebornSim.past.length, 'the next life has moved up during the double tap').toBe(2);
  views.closeAllPopUp();
});

test('a pill from an advert is still there if the window or the connection was closed before the attempt', async () => {
  GameModules.ViewManager.closeAllPopUp();
  AppInfo.supportAd = true;
  // The advert is skipped and its reward callback runs at once.
  vi.spyOn(GameModules.AdModel, 'showRewardAd').mockImplementation((_id, reward) => reward?.(null));
  // Opens the window anew for the current event, so usedImg reflects the stored state and not what
  // an earlier window remembered. A current life is required.
  const realm = async (): Promise<RebornSimRealmMain> => {
    openWindow('RebornSimRealmMain', lived()!.currentEvent);
    await playing.pass(1);
    return shown('RebornSimRealmMain');
  };
  const { adGetBtn, closeBtn } = await realm();
  tap(adGetBtn);
  tap(closeBtn);
  await playing.pass(1);
  expect((await realm()).usedImg.visible).toBe(true);
  // The server drops the connection, and the wait leaves the client time to connect again before
  // the window is reopened.
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(8);
  expect((await realm()).usedImg.visible, 'after a lost connection').toBe(true);
});
