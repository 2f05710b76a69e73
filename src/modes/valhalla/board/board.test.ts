/*
 * Tests the boards at three levels: the calculation of a link move, the camera with touches on a
 * stage of its own, and the main view together with a server. The last group shares one session
 * and one view, opened in beforeAll, and empties the board before each test. Its central
 * comparison is between shown, the links displayed by the cells, and truth, the links held by the
 * model. Time is advanced with playing.pass, so checks made before it see the state prior to any
 * reply.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { Container, Group, Rectangle, Stage } from '../../../engine';
import { tap } from '../../../ui/testStage';
import { Node, valuesOf } from '../boards/rules';
import { ValhallaIMainWin } from '../heroes/ValhallaIMainWin';
import { BoardCamera } from './BoardCamera';
import { moved, moveOf } from './BoardDraft';
import type { ValhallaFormationMovebleItem } from './links';
import { ValhallaFormationMainView } from './ValhallaFormationMainView';
import { PanelState } from './ValhallaFormationNode';

test.each<[string, from: number | undefined, to: number | undefined, after: Record<number, number>]>([
  ['from the bag to an empty node', undefined, 4, { 2: 20, 3: 30, 4: 20 }],
  ['from the bag to an occupied node, whose link returns to the bag', undefined, 3, { 2: 20, 3: 20 }],
  ['to an empty node', 2, 4, { 3: 30, 4: 20 }],
  ['to an occupied node, and both change places', 2, 3, { 2: 30, 3: 20 }],
  ['back to the bag', 2, undefined, { 3: 30 }],
  ['to its own node, which changes nothing', 2, 2, { 2: 20, 3: 30 }],
])('a link moves %s', (_what, from, to, after) => {
  // Node 2 holds link 20 and node 3 holds link 30, and the moved link is 20 throughout. Coming
  // from the bag it is a second copy, which is why the first two results contain 20 twice.
  const nodeMap = { 2: 20, 3: 30 };
  expect(moved(nodeMap, moveOf(nodeMap, 20, from, to))).toEqual(after);
});

describe('the camera', () => {
  const stage = new Stage();
  const window = stage.addChild(Object.assign(new Group(), { width: 400, height: 300, touchEnabled: true }));
  const board = window.addChild(new Container());
  const taps: number[][] = [];
  const camera = new BoardCamera({ window, board, tapped: (x, y) => taps.push([x, y]), pinched: () => {} });
  stage.validateNow();
  // Rounded to two decimals, so that floating-point remainders do not break the comparisons.
  const seen = () => [board.x, board.y, board.scaleX].map((value) => Math.round(value * 100) / 100);
  beforeEach(() => {
    // Emptied in place, because the camera's callback keeps pushing into this array.
    taps.length = 0;
    camera.show(new Rectangle(-100, 50, 1000, 600));
  });
  const { touches } = stage;

  test('shows the whole board at first, and centres a small one', () => {
    // The width decides the scale: 400 / 1000 = 0.4 is less than 300 / 600 = 0.5. The left edge at
    // −100 gives x = 100 × 0.4 = 40. The scaled height of 240 leaves 30 above the board, so y = 30
    // − 50 × 0.4 = 10.
    expect(seen()).toEqual([40, 10, 0.4]);
    camera.show(new Rectangle(0, 0, 100, 100));
    // This board would fit at a scale of 3 but is held at 1.2. Its 120 units are centred: (400 −
    // 120) / 2 = 140 and (300 − 120) / 2 = 90.
    expect(seen()).toEqual([140, 90, 1.2]);
  });

  test('zooms with two fingers, scrolls with one, and always fills its window', () => {
    touches.begin(1, 150, 150);
    touches.begin(2, 250, 150);
    touches.move(1, 100, 150);
    touches.move(2, 300, 150);
    // The fingers end 200 apart instead of 100, which doubles the scale from 0.4 to 0.8.
    expect(seen()[2]).toBe(0.8);
    touches.end(2, 300, 150);
    touches.move(1, 900, 900);
    // The remaining finger drags far beyond the limit, and the board stops with its top left
    // corner in that of the window: 100 × 0.8 = 80 and −50 × 0.8 = −40.
    expect(seen()).toEqual([80, -40, 0.8]);
    touches.move(1, -900, -900);
    // At the opposite limit the board's right edge, 900, and its bottom edge, 650, meet those of
    // the window, giving −320 and −220.
    expect(seen()).toEqual([400 - 900 * 0.8, 300 - 650 * 0.8, 0.8].map((value) => Math.round(value * 100) / 100));
    touches.end(1, -900, -900);
    expect(taps).toEqual([]);
  });

  test('reports a touch without movement as a tap', () => {
    touches.begin(1, 150, 150);
    // One unit of travel still counts as a tap, which is reported at the point of release.
    touches.end(1, 151, 150);
    expect(taps).toEqual([[151, 150]]);
  });
});

describe('with the server', () => {
  let playing: Playing;
  let view: ValhallaFormationMainView;
  const model = () => GameModules.ValhallaFormationModel;
  const truth = () => model().getFormationNodeInfo(1);
  const shown = () =>
    Object.fromEntries(
      valuesOf(GameModules.Config.ValhallaFormationKnotConfig?.[1]).flatMap(({ id }) => {
        // A missing cell and a node without a link both give −1 and are left out, so the result
        // has the form of a node map.
        const link = view.nodeMap.cellOf(id)?.data?.connectId ?? -1;
        return link > 0 ? [[id, link]] : [];
      }),
    );
  beforeAll(async () => {
    playing = await startPlaying();
    await playing.gm('level 60');
    await playing.pass(2);
    await playing.gm('boards 3 9');
    await playing.pass(1);
    GameModules.ViewManager.open(ValhallaIMainWin, ValhallaFormationMainView);
    await playing.pass(1);
    // Read only after time has passed, when the opened view is available from the model.
    view = model().getPanel()!;
  });
  beforeEach(async () => {
    // Trouble set by an earlier test is removed first, so that it does not affect the emptying of
    // the board.
    playing.server.trouble = {};
    model().autoAllTakeOff(1);
    await playing.pass(1);
  });

  /** A normal node with its centre on the stage. */
  const nodeAt = (which: number) => {
    const rows = valuesOf(GameModules.Config.ValhallaFormationKnotConfig?.[1]).filter(
      ({ type }) => type === Node.Normal,
    );
    const { x, y } = view.nodeMap.placeOf(rows[which].id);
    // placeOf answers in board coordinates, but touches need stage coordinates. They are worked
    // out at each call, so they follow the board's present position.
    return { id: rows[which].id, ...view.nodeMap.localToGlobal(x, y) };
  };
  const cardAt = (which: number) => view.showItemList.children[which].localToGlobal(50, 50);
  const carry = (from: { x: number; y: number }, to: { x: number; y: number }, letGo = true): void => {
    const { touches } = playing.stage;
    touches.begin(1, from.x, from.y);
    // Moves in two steps: from 0, 0 to 100, 40 the finger passes 50, 20 before it arrives.
    for (const share of [0.5, 1]) touches.move(1, from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
    if (letGo) touches.end(1, to.x, to.y);
  };
  const inBag = (which: number) => {
    // Brings the list up to date first, because a drag may just have changed the bag.
    playing.stage.validateNow();
    return (view.showItemList.children[which] as ValhallaFormationMovebleItem).data;
  };
  const linkAt = (which: number): number => inBag(which).connectData!.id;

  test('links are shown at their new positions immediately, and the server confirms them in order', async () => {
    const [a, b] = [nodeAt(0), nodeAt(1)];
    // Remembered before the drag, since placing the link changes the bag.
    const link = linkAt(0);
    carry(cardAt(0), a);
    // No time has passed, so the cell already displays the link while the model has none.
    expect([shown(), truth()]).toEqual([{ [a.id]: link }, {}]);
    carry(a, b);
    carry(cardAt(0), a);
    const wanted = { [a.id]: linkAt(0), [b.id]: link };
    // The first link has moved on to b and another has taken its place on a, still without any
    // confirmation.
    expect([shown(), truth()]).toEqual([wanted, {}]);
    await playing.pass(2);
    // Display, model and the server's own record have to agree in the end.
    expect([shown(), truth(), playing.me.boards.formation[0].nodeMap]).toEqual([wanted, wanted, wanted]);
  });

  test('a link placed during automatic filling is included', async () => {
    const a = nodeAt(0);
    const link = linkAt(0);
    model().autoAllPlace(1);
    // Dragged without a pause after the filling was started, so the two overlap.
    carry(cardAt(0), a);
    await playing.pass(3);
    // More than five links show that the filling did more than keep the one placed by hand.
    expect([truth()[a.id], Object.keys(truth()).length > 5, shown()]).toEqual([link, true, truth()]);
  });

  test('automatic filling and emptying start after the last placed link has been confirmed', async () => {
    carry(cardAt(0), nodeAt(0));
    // Tapped while the link placed just before is still unconfirmed; the same is repeated below
    // for emptying.
    tap(view.btnAutoPlace);
    await playing.pass(2);
    expect([Object.keys(truth()).length > 5, view.btnAllTakeOff.visible]).toEqual([true, true]);
    carry(nodeAt(0), nodeAt(1));
    tap(view.btnAllTakeOff);
    await playing.pass(2);
    expect([truth(), shown()]).toEqual([{}, {}]);
  });

  test('the red dot on automatic filling follows the bag, and a tap without effect explains itself', async () => {
    const owned = model().getConnectDataList();
    const isRed = () => !!view.btnAutoPlace.getChildByName('redPoint')?.visible;
    const receive = async (count: (count: number) => number): Promise<void> => {
      // The counts are derived from those saved at the start, so passing the count through
      // unchanged restores the bag.
      const connects = owned.map((link) => ({ id: link.id, count: count(link.count) }));
      playing.server.step(playing.me.id, ({ push }) => push('links', { connects }));
      await playing.pass(0.5);
    };
    expect(isRed()).toBe(true);
    await receive(() => 0);
    // The board still has empty nodes, so it is the lack of links that removes the dot.
    expect(isRed()).toBe(false);
    const tips = vi.spyOn(GameModules.UserTips, 'showTips');
    tap(view.btnAutoPlace);
    expect(tips).toHaveBeenCalledOnce();
    await receive((count) => count);
    expect(isRed()).toBe(true);
  });

  test.each<[string, 'refused' | 'silent', seconds: number]>([
    ['a refusal', 'refused', 1],
    ['a missing reply', 'silent', 17],
  ])('%s reverts the change', async (_what, trouble, seconds) => {
    playing.server.trouble = { boardSet: trouble };
    const free = inBag(0).count!;
    carry(cardAt(0), nodeAt(0));
    // The link leaves the bag at once, before the server has answered.
    expect([Object.keys(shown()).length, inBag(0).count]).toEqual([1, free - 1]);
    // A refusal takes effect within a second, whereas a missing reply is noticed only after a much
    // longer wait.
    await playing.pass(seconds);
    expect([shown(), truth(), inBag(0).count]).toEqual([{}, truth(), free]);
  });

  test('a link dragged over a node shows its effects, and hides them when it leaves', () => {
    const { touches } = playing.stage;
    const [words, card] = [view.labLv.text, cardAt(0)];
    const wakes = () => [...view.nodeMap.cells.values()].some(({ imgWakes }) => imgWakes.visible);
    // The finger stays down from here until the cancel, so no link is placed while it passes over
    // the nodes.
    touches.begin(1, card.x, card.y);
    // Each of the seven nodes yields a pair: whether some node would wake, and whether the level
    // label differs from its text before the drag.
    const told = [0, 1, 2, 3, 4, 5, 6].map((which) => {
      const { x, y } = nodeAt(which);
      touches.move(1, x, y);
      return [wakes(), view.labLv.text !== words];
    });
    // Far from the start the link would be inactive.
    expect([told.some(([wakes, rises]) => wakes && rises), told.some(([wakes]) => !wakes)]).toEqual([true, true]);
    // Cancelling ends the drag without a drop, so both the marks and the label have to return to
    // their former state.
    touches.cancel(1);
    expect([wakes(), view.labLv.text]).toEqual([false, words]);
  });

  test('during automatic washing the boards open at the washed knot, and the first tap only stops it', async () => {
    await playing.gm('give 229 999');
    await playing.pass(1);
    const { id } = nodeAt(3);
    Object.assign(registry.get('OpenBoxAutoSettingModel')!.autoConfig, { valhalla_formation_wash_quality: 99 });
    expect(model().openAutoWash(1, id)).toBe(true);
    // The window is closed and opened again while the washing goes on, to check what it shows at
    // opening.
    GameModules.ViewManager.close(ValhallaIMainWin);
    await playing.pass(1);
    GameModules.ViewManager.open(ValhallaIMainWin, ValhallaFormationMainView);
    await playing.pass(1);
    // The helpers above read this variable, so it has to point to the view that is open now.
    view = model().getPanel()!;
    // Looks the cell up at each call, because changing the board replaces the cells.
    const isMarked = () => view.nodeMap.cells.get(id)!.imgSelected.visible;
    expect([view.knotPanel.visibleInHierarchy, isMarked(), view.autoLockClickGroup.visible]).toEqual([
      true,
      true,
      true,
    ]);
    tap(view.btnPanelSwitch);
    await playing.pass(0.3);
    const { panelState } = ValhallaFormationMainView;
    // The tap has removed the lock but has not switched the panel, which is still Research.
    expect([panelState, view.autoLockClickGroup.visible]).toEqual([PanelState.Research, false]);
    // Another board can be selected meanwhile.
    tap(view.gradeTabBar.children[1]);
    await playing.pass(1);
    expect([view.getCurFormationId(), view.boardGroup.alpha, view.lockClickGroup.visible]).toEqual([2, 1, false]);
    tap(view.btnPanelSwitch);
    await playing.pass(1);
    // With the washing stopped, the same button now switches to the links. The cells belong to
    // board 2 by now, so the mark is looked up under the same id there.
    expect([view.showItemList.visibleInHierarchy, isMarked()]).toEqual([true, false]);
  });
});
