/*
 * Plays the washing of one knot through the real windows against a simulated player and server.
 * The tests share one session and one panel variable, and they run in order: each continues from
 * the window and knot state left by the one before. Taps and messages go in on the client side,
 * then simulated time is passed, and the outcome is read both from the visible groups and from the
 * player's own data in playing.me.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { type Button, TouchEvent } from '../../../engine';
import { isOpen } from '../../../ui/windows';
import { ValhallaFormationMainView } from '../board/ValhallaFormationMainView';
import { ValhallaIMainWin } from '../heroes/ValhallaIMainWin';
import type { ValhallaFormationKnotPanel } from './ValhallaFormationKnotPanel';

const [FORMATION, NODE, SAND] = [1, 3, 229];
const [PLACE, RESEARCH] = [1, 2];

let playing: Playing;
/**
 * Assigned again when the window is reopened, because the new view brings its own panel.
 */
let panel: ValhallaFormationKnotPanel;
const model = () => GameModules.ValhallaFormationModel;
/**
 * Returns the live object from the player's data, not a copy, so Object.assign on it changes the
 * state the server works with.
 */
const knotThere = () => playing.me.boards.knot.find(({ mapId, id }) => mapId === FORMATION && id === NODE)!;
const sand = () => GameModules.ItemModel.GetItemCount(SAND);
/**
 * Passes simulated time after the tap, so that requests, replies and animations can finish before
 * the next check.
 */
const tap = async (button: Pick<Button, 'dispatchEventWith'>, seconds = 1) => {
  button.dispatchEventWith(TouchEvent.TAP);
  await playing.pass(seconds);
};
/**
 * The chain in isShown ends in the parent's alpha, so a fully shown panel gives 1 and a hidden one
 * false.
 */
const looks = () => ({
  isShown: panel.visible && panel.parent!.visible && panel.parent!.alpha,
  washes: panel.washGroup.visible,
  decides: panel.choiceGroup.visible,
});

beforeAll(async () => {
  playing = await startPlaying();
  for (const line of ['level 45', 'boards 2 3', `give ${SAND} 900`]) await playing.gm(line);
  model().autoAllPlace(FORMATION);
  await playing.pass(2);
  GameModules.ViewManager.open(ValhallaIMainWin, ValhallaFormationMainView);
  dispatch(MessageDef.VALHALLA_FORMATION_PANEL_STATE_UPDATE, RESEARCH, NODE);
  await playing.pass(2);
  const view = model().getPanel()!;
  // Repeated only if the research group is still hidden after the first message.
  if (!view.pointResearchGroup.visible) dispatch(MessageDef.VALHALLA_FORMATION_PANEL_STATE_UPDATE, RESEARCH, NODE);
  await playing.pass(2);
  panel = view.knotPanel;
});

test('a double tap washes once, and an undecided result must be decided before the next wash', async () => {
  expect(looks()).toEqual({ isShown: 1, washes: true, decides: false });
  await tap(model().getPanel()!.helpBtn);
  expect(isOpen('SysHelpContent'), 'knots have a help page of their own').toBe(true);
  GameModules.ViewManager.close(registry.get('SysHelpContent')!);
  const before = sand();
  // The first tap passes no time, so the second arrives while the first request is still open. One
  // unit of sand spent proves that only one wash ran.
  panel.btnQuench.dispatchEventWith(TouchEvent.TAP);
  await tap(panel.btnQuench);
  expect(before - sand()).toBe(1);
  expect(model().getNodeData(FORMATION, NODE)).toEqual(knotThere());

  Object.assign(knotThere(), { quality: 5 });
  // Places an undecided result by hand: quality 4 against the knot's 5, with add 1 as a mark to
  // recognise it by later.
  playing.me.boards.knotWash = [{ ...knotThere(), quality: 4, add: 1 }];
  await playing.gm('boards 1 1');
  await playing.pass(1);
  expect(looks()).toEqual({ isShown: 1, washes: false, decides: true });
  await tap(panel.btnLock);
  // This button accepts the result: once the knot is unlocked, its add becomes 1.
  await tap(panel.btnRetain);
  expect([knotThere().lock, looks().decides], 'a locked knot takes no result').toEqual([true, true]);
  await tap(panel.btnLock);
  await tap(panel.btnRetain);
  expect([knotThere().add, looks().decides]).toEqual([1, false]);
});

test('an undecided result selects its own knot for the decision, whatever was selected before', async () => {
  const view = model().getPanel()!;
  const other = playing.me.boards.knot.find(({ mapId, id }) => mapId === FORMATION && id !== NODE)!.id;
  const isMarked = (node: number) => view.nodeMap.cells.get(node)!.imgSelected.visible;
  Object.assign(knotThere(), { quality: 7 });
  // Brings the client's model to the same quality 7 as the player's data, using a copy so the two
  // stay separate objects.
  model().setFormationKnotData(FORMATION, { ...knotThere() });
  // The lowest random number leads to a lower quality, which the player must confirm.
  const random = vi.spyOn(playing.server, 'random').mockReturnValue(0);
  model().sendFormationKnotWash(FORMATION, NODE);
  // Selects the other knot before any time passes, so the result arrives while the wrong knot is
  // selected.
  dispatch(MessageDef.VALHALLA_FORMATION_PANEL_STATE_UPDATE, RESEARCH, other);
  await playing.pass(1);
  random.mockRestore();
  expect([looks().decides, isMarked(NODE), isMarked(other)]).toEqual([true, true, false]);
  // This button drops the result, so the knot keeps quality 7.
  await tap(panel.btnReplace);
  expect([looks().decides, looks().washes, knotThere().quality]).toEqual([false, true, 7]);
});

test('reopening the boards during automatic washing shows the knot in the centre, and a tap stops the washing', async () => {
  GameModules.ViewManager.close(ValhallaIMainWin);
  Object.assign(registry.get('OpenBoxAutoSettingModel')!.autoConfig, { valhalla_formation_wash_quality: 9 });
  // Washing starts while the window is closed, so the view has to pick up a run already in
  // progress when it opens.
  expect(model().openAutoWash(FORMATION, NODE)).toBe(true);
  GameModules.ViewManager.open(ValhallaIMainWin, ValhallaFormationMainView);
  await playing.pass(0.9);
  const view = model().getPanel()!;
  panel = view.knotPanel;
  expect([panel.runGroup.visible, view.autoLockClickGroup.visible]).toEqual([true, true]);
  const { x, y } = view.nodeMap.placeOf(NODE);
  const at = view.nodeMap.localToGlobal(x, y);
  // The knot must lie within 260 of x 360 and within 290 of y 590.
  expect([at.x > 100, at.x < 620, at.y > 300, at.y < 880]).toEqual([true, true, true, true]);
  await tap(view.autoLockClickGroup);
  expect([panel.runGroup.visible, registry.get('ValhallaFormationModel')!.Auto_Wash]).toEqual([false, false]);
});

test('returning to the links closes the washing panel', async () => {
  dispatch(MessageDef.VALHALLA_FORMATION_PANEL_STATE_UPDATE, PLACE);
  await playing.pass(1);
  expect(looks().isShown).toBe(false);
});
