/*
 * Plays through the wardrobe in a running sandbox game: requests go through FashionModel, time is
 * advanced, and then the model, the player's items or the open page are checked. All tests share
 * one player, so their order matters: suits, levels and dye gained in one test are the starting
 * point of later ones. Tests that change tables, switches or plans used again later put them back
 * at the end.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { playerSide } from '../../../sandbox/fights/contenders';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { createAtkPool } from '../../battle/idle/attackPool';
import { WeaponAnimType, type WeaponRow } from '../../battle/idle/attackRows';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { Container, List } from '../../engine';
import { ShowDataKey } from '../../ui/spine';
import { tap } from '../../ui/testStage';
import { openWindow } from '../../ui/windows';
import { GetSuitFashions } from '../looks/suits';
import type { DisguiseFashionPanel } from './DisguiseFashionPanel';
import { DisguiseMainView } from './DisguiseMainView';
import type { DisguiseSuitPanel } from './DisguiseSuitPanel';
import { listedStars } from './DisguiseSuitScoreInfoView';
import { colorGains } from './details/gains';
import { equipmentLooks } from './entries';
import { type SuitEntry, starsOf } from './suitCells';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  // The looks are set up again after the switch, for the same job and variant that were requested.
  GameModules.RoleModel.sendKungfuSwitch(1, 0, () => looks().InitShowData(1, 0));
  await playing.gm('level 20');
});

/**
 * A function, because the model may be read only after beforeAll has started the game.
 */
const looks = () => GameModules.FashionModel;
/**
 * A cell without a red point counts as unmarked.
 */
const isMarked = (cell: Container): boolean => !!cell.getChildByName('redPoint')?.visible;
const [BIRDS, TREES, FIRST] = [28301, 28302, 28101];
const PAIR_SKILL = 5501;

test('stars are displayed in groups of five', () => {
  // The comparison relies on the order of the properties, stage before lit.
  const stages = [0, 1, 5, 6, 10].map((star) => Object.values(starsOf(star)));
  expect(stages).toEqual([
    [0, 0],
    [1, 1],
    [1, 5],
    [2, 1],
    [2, 5],
  ]);
  // Seven stars are in stage 2 and the list goes on to the end of stage 3, hence 15 entries. With
  // no stars, two stages are listed.
  expect(listedStars(7)).toEqual(Array.from({ length: 15 }, (_, i) => i + 1));
  expect(listedStars(0)).toHaveLength(10);
});

test('a suit is upgraded level by level, and each level can be worn', async () => {
  const { gm, pass, me } = playing;
  looks().sendDressStarUp(BIRDS, 1);
  await pass(0.5);
  // -1 means not owned, while 0 is an owned suit without upgrades. The request must leave it at
  // -1.
  expect(looks().getFashionStarLevel(BIRDS), 'the player does not own the suit').toBe(-1);
  // Owning all pieces is enough to reach level 0; no request is sent for it.
  for (const piece of GetSuitFashions(BIRDS)) await gm(`give ${piece} 1`);
  expect(looks().getFashionStarLevel(BIRDS)).toBe(0);
  await gm(`give ${Item.Silk} 5`);
  await gm(`give ${Item.Dye} 100`);
  looks().sendDressStarUp(BIRDS, 2);
  await pass(0.5);
  expect(looks().getFashionStarLevel(BIRDS), 'levels cannot be skipped').toBe(0);
  looks().sendDressStarUp(BIRDS, 1);
  await pass(0.5);
  expect(looks().getFashionStarLevel(BIRDS)).toBe(1);
  // One step costs 5 silk and 10 dye. The counts also prove that the refused jump to level 2 took
  // nothing.
  expect([me.items[Item.Silk], me.items[Item.Dye]]).toEqual([0, 90]);
  // For this suit the level is passed in the place of the colour.
  looks().sendChangeSuit(BIRDS, 1);
  await pass(0.5);
  expect(looks().GetCurSuitData()).toEqual({ suitId: BIRDS, dyeing: 1 });
});

test('a worn suit adds the skill of its pair, with the level that both suits have reached', async () => {
  const skills = () => playerSide(playing.context()).contender.skills.map(({ id }) => id);
  // BIRDS is still worn at level 1 from the test before, but its partner is not owned yet.
  expect(skills()).not.toContain(PAIR_SKILL);
  for (const piece of GetSuitFashions(TREES)) await playing.gm(`give ${piece} 1`);
  expect(skills()).toContain(PAIR_SKILL);
  // BIRDS has level 1 and TREES level 0. The lower one counts, so 5501 is added and 5502 is not.
  expect(skills()).not.toContain(PAIR_SKILL + 1);
});

test('after a tap on "wear" the initial clothes are in use, although a suit has the same pieces', async () => {
  const initial = { suitId: 28000, dyeing: 0 };
  openWindow('DisguiseMainView', 2, initial);
  const { commonWin } = GameModules.ViewManager.getView(DisguiseMainView)!;
  const { wearBtn, usedImg } = commonWin.GetCurViewStackElement() as unknown as DisguiseSuitPanel;
  // Read before the tap, since the same button is hidden afterwards.
  const states = [wearBtn.visible];
  tap(wearBtn);
  await playing.pass(0.5);
  expect([...states, wearBtn.visible, usedImg.visible]).toEqual([true, false, true]);
  GameModules.ViewManager.closeAllPopUp();
});

test('a second colour requires the first one and is paid once', async () => {
  const { gm, pass, me } = playing;
  // Fills the dye up to exactly 100, whatever earlier tests left: with 90 in stock, 10 are given.
  // Any payment is then visible as a count below 100.
  await gm(`give ${Item.Dye} ${100 - me.items[Item.Dye]}`);
  const unlock = async (suit: number) => {
    looks().sendSuitColorUnlock(suit, 1);
    await pass(0.5);
    return looks().IsSuitActive(suit, 1);
  };
  expect(await unlock(FIRST + 2), 'the player does not own the suit').toBe(false);
  expect(await unlock(FIRST)).toBe(true);
  const left = me.items[Item.Dye];
  expect(left).toBeLessThan(100);
  // Unlocking the same colour again must not cost anything.
  await unlock(FIRST);
  expect(me.items[Item.Dye]).toBe(left);
});

test('only the first colour of a suit that changes its shape gives attributes', async () => {
  const changing = 28201;
  const attributes = async (dyeing: number) => {
    for (const piece of GetSuitFashions(changing, dyeing)) await playing.gm(`give ${piece} 1`);
    return colorGains(changing, dyeing).attrs;
  };
  // The order of these two calls matters: colour 1 is obtained first and brings the attributes, so
  // colour 0, obtained second, brings none.
  expect(await attributes(1)).toEqual({ 2: 200 });
  expect(await attributes(0)).toBeUndefined();
});

test('the page for footprints is hidden until their system is unlocked', () => {
  const { UnlockSystem: unlock } = GameModules;
  // Kept to be put back at the end, because the replacement below would also affect later tests.
  const isUnlocked = unlock.isSystemUnlock;
  unlock.isSystemUnlock = (id: number) => id !== 126;
  openWindow('DisguiseMainView', 6);
  const { commonWin } = GameModules.ViewManager.getView(DisguiseMainView)!;
  // Page 6 is the tab at index 5. As it is hidden, the window falls back to the first page.
  expect([commonWin.childrenTabBar!.getElementAt(5)!.visible, commonWin.GetSelectedIndex()]).toEqual([false, 0]);
  unlock.isSystemUnlock = isUnlocked;
});

test('the list of suits keeps its position when the player selects one', () => {
  openWindow('DisguiseMainView', 2);
  const { commonWin } = GameModules.ViewManager.getView(DisguiseMainView)!;
  const { suitList } = commonWin.GetCurViewStackElement() as unknown as DisguiseSuitPanel;
  const last = suitList.numElements - 1;
  suitList.moveToIndex(last);
  // Applies the pending scroll and layout; without it the position read next would be out of date.
  playing.stage.validateNow();
  const place = suitList.scrollH;
  // Makes sure the list has really moved, otherwise a jump back to the start would go unnoticed.
  expect(place).toBeGreaterThan(0);
  tap(suitList.getElementAt(last)!);
  playing.stage.validateNow();
  expect([suitList.scrollH, suitList.dataProvider!.getItemAt(last)]).toMatchObject([place, { isSelect: true }]);
});

test('there are attacks for figures that show an ordinary suit', () => {
  const weapons = Object.values(GameModules.Config.AppearanceConfig!) as WeaponRow[];
  // Weapons without a type count as dao, the same default that the preview tool uses.
  const held = new Set(weapons.map(({ wuqiType }) => wuqiType ?? WeaponAnimType.dao));
  const { normalAtkPool } = createAtkPool();
  // Comparing the list of types without attacks with an empty one names the missing types on
  // failure.
  expect([...held].filter((type) => !normalAtkPool[type]?.length)).toEqual([]);
});

test('the sounds of suits stay off after the game was loaded again', () => {
  // Opens the page anew each time, so the box shows the state at opening and not one left from
  // before.
  const isOn = () => {
    GameModules.ViewManager.closeAllPopUp();
    openWindow('DisguiseMainView', 2);
    const { commonWin } = GameModules.ViewManager.getView(DisguiseMainView)!;
    return (commonWin.GetCurViewStackElement() as unknown as DisguiseSuitPanel).soundBox.selected;
  };
  const sounds = registry.get('IdleSPRoleFSM')!;
  sounds.setSoundEffSwitch(false);
  // Resets the flag while the switch stays off, as after loading. The box must follow the switch,
  // not this flag.
  sounds.IsNotPlaySoundEff = false;
  expect(isOn()).toBe(false);
  sounds.setSoundEffSwitch(true);
  expect(isOn()).toBe(true);
});

test('the price of a level follows the materials, and a new plan shows what it wears', async () => {
  const { gm, pass } = playing;
  GameModules.ViewManager.closeAllPopUp();
  openWindow('DisguiseMainView', 2);
  // The window is already open here, so this call has to move the existing page to level 2 of the
  // suit.
  openWindow('DisguiseMainView', 2, { suitId: BIRDS, dyeing: 2 });
  const { commonWin } = GameModules.ViewManager.getView(DisguiseMainView)!;
  const page = commonWin.GetCurViewStackElement() as unknown as DisguiseSuitPanel;
  const entries = <Entry>(list: List): Entry[] =>
    Array.from({ length: list.numElements }, (_, i) => list.dataProvider!.getItemAt(i));
  // Read from the list on each call, so the second check sees the update without opening the page
  // again.
  const price = () => entries<{ costId: number }>(page.costList).map(({ costId }) => costId);
  expect(price()).toContain(Item.Silk);
  await gm('give 800 100');
  expect(price(), 'the universal material replaces missing silk').toContain(800);
  const chosen = () => entries<SuitEntry>(page.suitList).find(({ isSelect }) => isSelect)?.suitId;
  looks().sendFashionChangeSet(2);
  await pass(0.5);
  looks().sendChangeSuit(TREES, 0);
  await pass(0.5);
  // Wearing a suit does not move the selection in the open list.
  expect(chosen()).not.toBe(TREES);
  looks().sendFashionChangeSet(0);
  await pass(0.5);
  looks().sendFashionChangeSet(2);
  await pass(0.5);
  // Returning to plan 2 does move it, to the suit that this plan wears.
  expect(chosen()).toBe(TREES);
  // Back to the first plan, which the following tests build on.
  looks().sendFashionChangeSet(0);
  await pass(0.5);
});

test('every available costume of a type can be selected, also if several have the same picture', () => {
  const [own, ofOthers, free, piece] = [302001, 302002, 302006, 80202];
  expect(equipmentLooks(ShowDataKey.toukui)).toEqual(expect.arrayContaining([own, free]));
  expect(equipmentLooks(ShowDataKey.toukui)).not.toContain(ofOthers);
  // Unlocking one piece of equipment makes its look available, although the costume itself was
  // never given.
  looks().UnlockEquip(piece);
  expect(equipmentLooks(ShowDataKey.toukui)).toContain(ofOthers);
});

test('a title for a week that is won again is valid for another week, and a new mount skin is presented', async () => {
  const { gm, pass, me, server } = playing;
  const [TITLE, SKIN] = [10106, 40502];
  await gm(`give ${TITLE} 1`);
  const first = looks().GetFashionDuration(TITLE);
  // One day in milliseconds; the duration below is compared in seconds, 86,400.
  server.advance(86_400_000);
  // With an exchange in its row, a second copy could be turned into silk. The test expects a
  // longer validity instead.
  Object.assign(server.tables.FashionConfig![TITLE]!, { swaps: [{ id: Item.Silk, count: 1 }] });
  const silk = me.items[Item.Silk];
  await gm(`give ${TITLE} 1`);
  // The title must not remain in the bag as an item either.
  expect([looks().GetFashionDuration(TITLE) - first >= 86_400, me.items[TITLE] ?? 0]).toEqual([true, 0]);
  expect(me.items[Item.Silk], 'nothing is given in exchange').toBe(silk);
  // The spy still calls the real method and records its arguments; the second one is the id.
  const presented = vi.spyOn(GameModules.ViewManager, 'AddQueueOpen');
  await gm(`give ${SKIN} 1`);
  await pass(2);
  expect(presented.mock.calls.map(([, id]) => id)).toContain(SKIN);
  presented.mockRestore();
});

test('expired costumes do not return with another plan, and the own companion is visible again', async () => {
  const { gm, pass, me } = playing;
  const [WEAPON, COMPANION] = [301, 17];
  const costumes = { [WEAPON]: 301005, [COMPANION]: looks().GetFashionList(COMPANION)[0] };
  const worn = () => [WEAPON, COMPANION].map((kind) => looks().GetCurFashionSkin(kind));
  for (const [kind, id] of Object.entries(costumes)) {
    await gm(`give ${id} 1`);
    // Object.entries returns the keys as strings, so the kind is turned back into a number.
    looks().sendChangeFshion(id, Number(kind));
  }
  await pass(0.5);
  looks().sendFashionChangeSet(1);
  await pass(0.5);
  // Both costumes are still worn after the switch to plan 1, so their disappearance later is due
  // to the expiry.
  expect(worn()).toEqual([costumes[WEAPON], costumes[COMPANION]]);
  // An end time of 1 lies far in the past.
  for (const id of Object.values(costumes)) me.looks.until[id] = 1;
  looks().sendFashionChangeSet(0);
  await pass(0.5);
  // The empty value depends on the kind: 0 for the weapon, -1 for the companion.
  expect(worn()).toEqual([0, -1]);
});

test('selecting a costume keeps the position of the list', async () => {
  openWindow('DisguiseMainView', 1);
  const { commonWin } = GameModules.ViewManager.getView(DisguiseMainView)!;
  const { list, scroller } = commonWin.GetCurViewStackElement() as unknown as DisguiseFashionPanel;
  // NaN removes the bottom constraint so that the fixed height applies. The low height leaves the
  // list something to scroll.
  Object.assign(scroller, { bottom: Number.NaN, height: 240 });
  await playing.pass(0.1);
  list.scrollV = 100;
  playing.stage.validateNow();
  tap(list.getElementAt(list.numElements - 1)!);
  playing.stage.validateNow();
  // A rebuilt list would start at 0 again.
  expect(list.scrollV).toBe(100);
});

test('red dots of costumes follow the materials while the page is open', async () => {
  const { Config: tables, FashionModel: model } = GameModules;
  const [skin] = model.GetFashionList(2);
  const offer = tables.ShopConfig![tables.FashionConfig![skin]!.shopId!]!;
  const { cost } = offer;
  // The price is raised to 1000 dye, more than the player has, so both dots start unlit.
  offer.cost = [{ id: Item.Dye, count: 1000 }];
  // Closed first, so the page is built with the new price.
  GameModules.ViewManager.close(DisguiseMainView);
  openWindow('DisguiseMainView', 1, [ShowDataKey.wing]);
  const { commonWin } = GameModules.ViewManager.getView(DisguiseMainView)!;
  const { list, tabList } = commonWin.GetCurViewStackElement() as unknown as DisguiseFashionPanel;
  await playing.pass(0.5);
  const dots = () => [tabList.getElementAt(4), list.getElementAt(2)].map((cell) => isMarked(cell as Container));
  expect(dots()).toEqual([false, false]);
  await playing.gm(`give ${Item.Dye} 1000`);
  // The page was not opened again; the dots must react to the change of items.
  expect(dots()).toEqual([true, true]);
  // The next test uses the same costume and needs its normal price.
  offer.cost = cost;
});

test('an owned costume is not offered for sale', async () => {
  const wing = ShowDataKey.wing;
  const [skin] = looks().GetFashionList(2);
  const offered = (): boolean => {
    GameModules.ViewManager.close(DisguiseMainView);
    openWindow('DisguiseMainView', 1, [wing]);
    const { commonWin } = GameModules.ViewManager.getView(DisguiseMainView)!;
    const { list, buyBtn } = commonWin.GetCurViewStackElement() as unknown as DisguiseFashionPanel;
    playing.stage.validateNow();
    // Two entries, -1 and 0, come before the costumes in the list, so the first costume is at
    // index 2.
    tap(list.getElementAt([-1, 0, ...looks().GetFashionList(2)].indexOf(skin))!);
    return buyBtn.visible;
  };
  expect(offered()).toBe(true);
  await playing.gm(`give ${skin} 1`);
  looks().sendChangeFshion(skin, 2);
  await playing.pass(0.5);
  expect(offered()).toBe(false);
});
