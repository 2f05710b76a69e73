/*
 * Checks how a change of combat power reaches the player: the number on the main screen rolls to
 * its new value while a short message shows the difference. Most tests put better pieces into the
 * game, tap through the equipment windows and then sample the screen picture by picture, comparing
 * places in stage coordinates. One session serves all tests, so a cleanup after each removes
 * undecided pieces and closes popups. It also checks that the displayed number equals the
 * calculated power, which makes this a condition of every test.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { makePiece } from '../../../sandbox/equip/pieces';
import { openMainScreen } from '../../../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { partsIn } from '../../../sandbox/testing/robot/screen';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { WindowClass } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { type DisplayObject, Rectangle } from '../../engine';
import {
  BagView,
  EquipMatrixView,
  EquipReplaceView,
  GetRewardView,
  MainPanelHelper,
  MountMainWin,
  PetMainView,
  PowerTipItem,
  RenameView,
} from '../../features';
import { Interruptions } from '../../ui/interruptions';
import { TipsItem } from '../../ui/popups/tips/TipsItem';
import { SHORT, setStageHeight, tap } from '../../ui/testStage';
import type { CommonWindowBg } from '../../ui/window/CommonWindowBg';
import { openWindow } from '../../ui/windows';
import { LoopState } from '../box/states';
import type { MainPanel } from './MainPanel';

/**
 * Used as the rate for passing time: one step of 1 / PICTURES is 0.05 seconds, so a loop of 30
 * steps covers 1.5 seconds.
 */
const PICTURES = 20;

let playing: Playing;
const views = () => GameModules.ViewManager;
const screen = () => MainPanelHelper.getView() as MainPanel;
const power = () => GameModules.RoleModel.calAllPower();
/**
 * Reads the label as a plain number. A shortened form with a unit would become NaN and fail the
 * comparisons.
 */
const ribbon = () => Number(screen().powerCell.powerLabel.text);

/** The first visible part of a class among the short messages. */
const message = <T extends DisplayObject>(type: abstract new (...args: never[]) => T): T | undefined =>
  partsIn(LayerManager.UI_Tips).find((part): part is T => part instanceof type);

/** The place of a part on the stage. */
function boxOf(part: DisplayObject): Rectangle {
  // Both corners are converted, so the box has the size seen on the stage, including scaling.
  // Corners at (10, 20) and (110, 50) give a width of 100 and a height of 30.
  const [from, to] = [part.localToGlobal(0, 0), part.localToGlobal(part.width, part.height)];
  return new Rectangle(from.x, from.y, to.x - from.x, to.y - from.y);
}
const overlap = (one: DisplayObject, other: DisplayObject): boolean => boxOf(one).intersects(boxOf(other));

/** Gives the player undecided pieces that are better than his own, and lets him ask for them with the chest. */
async function find(...types: number[]): Promise<void> {
  // The counter of the player's box is raised before use, so each piece gets a uid of its own.
  const pieces = types.map((type) => makePiece(Math.random, ++playing.me.box.uid, 30, 4, type));
  // Server and client must know the same pieces, or a later decision about them would not match.
  // The client gets clones, so a change on one side does not show up on the other.
  playing.server.step(playing.me.id, ({ player }) => void player.equip.open.push(...pieces));
  GameModules.EquipModel.addEquipToOpenList(...structuredClone(pieces));
  tap(screen().boxLayer.touchGroup1);
  await playing.pass(1);
}

beforeAll(async () => {
  playing = await startPlaying();
  // Here, short messages appear beside the combat power.
  setStageHeight(playing.stage, SHORT);
  // The stage and StageUtils must report the same height, otherwise layout code that asks
  // StageUtils would place things for another screen.
  vi.spyOn(GameModules.StageUtils, 'GetHeight').mockReturnValue(SHORT);
  await openMainScreen(playing, 30);
  await playing.gm('dress 10 1');
  await playing.pass(3);
  views().closeAllPopUp();
  await playing.pass(3);
});
afterEach(async () => {
  const { EquipModel: equips, BoxLayerModel: box } = GameModules;
  // A test may decide only some of its pieces, as the one with three does, and the rest would turn
  // up in the next test.
  for (const { uid } of equips.openEquipList) equips.removeOpenListEquip(uid);
  box.changeState(LoopState.Wait);
  views().closeAllPopUp();
  await playing.pass(3);
  expect(ribbon(), 'the number on the main screen is true').toBe(power());
});

test('on the main screen, its own number rolls, and only the difference appears, above it', async () => {
  await find(1);
  const before = power();
  expect(ribbon()).toBe(before);
  tap(views().getView(EquipReplaceView)!.replaceBtn);
  // Stops as soon as the model has the new power, so that sampling starts before the label has
  // moved.
  await playing.until(() => power() > before, PICTURES);
  const seen: number[] = [];
  for (let picture = 0; picture < 30; picture++) {
    // Read before time passes, so the first entry is the label at the moment the model changed.
    seen.push(ribbon());
    await playing.pass(1 / PICTURES, PICTURES);
    const item = message(PowerTipItem);
    // The message comes later than the change and may leave before the loop ends, so its checks
    // apply only to pictures that contain it.
    if (!item) continue;
    expect([item.changeLabel.text, item.ribbon.visible]).toEqual([`+${power() - before}`, false]);
    expect(overlap(item.changeLabel, screen().powerCell), `picture ${picture}`).toBe(false);
  }
  expect(seen.slice(0, 3), 'not the new value first').toEqual([before, before, before]);
  // An unchanged order after sorting means that the number never falls back. The count of
  // different values below tells rolling from a single jump.
  expect(seen).toEqual(seen.toSorted((a, b) => a - b));
  expect(new Set(seen).size).toBeGreaterThan(8);
});

test('the number is also true if no message follows or a window hides it', async () => {
  const { RoleModel: role } = GameModules;
  let bonus = 0;
  // The original is taken before the spy replaces it. Calling role.calAllPower inside the mock
  // would call the mock again without end.
  const { calAllPower } = role;
  const spy = vi.spyOn(role, 'calAllPower').mockImplementation(() => calAllPower.call(role) + bonus);
  // Raises the bonus before the event, because listeners calculate the power when they hear it.
  // The default of 0 seconds lets a second change follow at once.
  const change = async (by: number, seconds = 0): Promise<void> => {
    bonus += by;
    MessageCenter.ins().dispatch(MessageDef.ATTR_CHANGE, 1);
    await playing.pass(seconds, PICTURES);
  };
  // The bonus is kept from case to case: after each one it is 100, 200, 300, 100, 100, 100 and
  // 200. The loop therefore compares with a fresh power() and not with a fixed sum.
  const cases: [what: string, happens: () => Promise<unknown>][] = [
    ['among rewards', async () => [GetRewardView.OpenWithItems([{ id: 1, count: 1 }]), await change(100, 1)]],
    ['in a window', async () => [openWindow(BagView), await change(100, 1)]],
    ['a window opens during the animation', async () => [await change(100, 0.4), openWindow(BagView)]],
    ['a second change during the animation', async () => [await change(100, 0.4), await change(-300, 0.1)]],
    ['back to the same power at once', async () => [await change(100), await change(-100)]],
    ['back to the same power during the animation', async () => [await change(100, 0.4), await change(-100)]],
    ['after a reconnection', async () => [await change(100), MainPanelHelper.reConnetOpenMainPanel()]],
  ];
  for (const [what, happens] of cases) {
    await happens();
    await playing.pass(2);
    expect(ribbon(), what).toBe(power());
    views().closeAllPopUp();
    await playing.pass(1);
  }

  const before = ribbon();
  openWindow(PetMainView);
  const game = new Interruptions(views().getView(PetMainView)!);
  // The change happens while the game holds messages back, and the window closes before the game
  // ends. The label must still show the old value in the first picture afterwards and reach 100
  // more within 1.5 seconds.
  game.begin();
  await change(100, 1);
  views().closeAllPopUp();
  game.end();
  const seen: number[] = [];
  for (let picture = 0; picture < 30; picture++) {
    await playing.pass(1 / PICTURES, PICTURES);
    seen.push(ribbon());
  }
  expect(seen[0], 'after a game, the number rolls together with the message').toBe(before);
  expect(seen.at(-1)).toBe(before + 100);
  spy.mockRestore();
  // Without the mock the bonus is gone from the power but still in the label. One more event makes
  // the screen calculate again, which the check after the test relies on.
  await change(0, 2);
});

test('above a question about equipment, the message stands on its frame, and leaves for the next comparison', async () => {
  // Three pieces at once lead to the grid, from which each single comparison is opened.
  await find(2, 3, 4);
  const { list, saleAllBtn } = views().getView(EquipMatrixView)!;
  tap(list.getElementAt(0)!);
  await playing.pass(0.5);
  const before = power();
  tap(views().getView(EquipReplaceView)!.replaceBtn);
  await playing.until(() => power() > before, PICTURES);
  await playing.pass(0.3, PICTURES);
  const { ribbon: board } = message(PowerTipItem)!;
  const frame = saleAllBtn.parent!.parent!;
  // Distance from the lower edge of the message to the upper edge of the frame. Zero means they
  // touch and a negative value means they overlap, so the accepted range is 0 up to, but not
  // including, 20.
  const gap = boxOf(frame).y - boxOf(board).bottom;
  expect([board.visible, gap >= 0, gap < 20]).toEqual([true, true, true]);
  // Opening the next comparison must remove the message within 0.1 seconds, well before it would
  // be hidden by its own age.
  tap(list.getElementAt(0)!);
  await playing.pass(0.1, PICTURES);
  expect([views().isShow(EquipReplaceView), message(PowerTipItem)]).toEqual([true, undefined]);
});

test('in a window, the message covers only the title, also while the window opens', async () => {
  // The first window gets a second to open fully. The other is caught after 0.05 seconds, a single
  // picture, while it is still moving.
  for (const [type, seconds] of [
    [MountMainWin, 1],
    [RenameView, 0.05],
  ] as const) {
    openWindow(type as WindowClass);
    await playing.pass(seconds, PICTURES);
    GameModules.UserTips.showPowerTip(100, 200);
    await playing.pass(1, PICTURES);
    const { titleGroup } = views().getView(type as WindowClass)!.mCommonWindowBg as CommonWindowBg;
    // Compares the upper edges of message and title, with less than 2 units of tolerance for
    // rounding and the last bit of movement.
    expect(Math.abs(boxOf(message(PowerTipItem)!.ribbon).y - boxOf(titleGroup!).y), type.name).toBeLessThan(2);
    views().closeAllPopUp();
    await playing.pass(1);
  }
});

test.each(['before', 'after'])('a short text that comes %s the combat power does not cover it', async (order) => {
  const say = () => GameModules.UserTips.showTips('再完成6个主线任务后开启');
  // Each run uses another type of piece, so the second is not compared with the piece that the
  // first has put on.
  await find(order === 'before' ? 5 : 6);
  const before = power();
  tap(views().getView(EquipReplaceView)!.replaceBtn);
  await playing.until(() => power() > before, PICTURES);
  if (order === 'before') {
    // The message comes in the next picture.
    expect(message(PowerTipItem)).toBe(undefined);
    say();
    await playing.pass(0.2, PICTURES);
  } else {
    await playing.pass(0.2, PICTURES);
    say();
    await playing.pass(0.05, PICTURES);
  }
  for (let picture = 0; picture < 10; picture++) {
    // Neither the difference nor the number on the main screen may be covered. The filter keeps
    // the covered ones, so a failure shows which it was, and ten pictures follow both texts for
    // half a second.
    const numbers = [message(PowerTipItem)!.changeLabel, screen().powerCell];
    expect(
      numbers.filter((part) => overlap(part, message(TipsItem)!)),
      `picture ${picture}`,
    ).toEqual([]);
    await playing.pass(1 / PICTURES, PICTURES);
  }
});
