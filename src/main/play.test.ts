/*
 * Plays the main screen against a running server, with a settled level-60 player and plenty of
 * keys for the chest. The tests follow automatic opening: its grid of pieces, the change to
 * deciding by hand, and the guide that points at buttons. All share one session and one automation
 * switch, so each test sets the switch and the loop state it needs, and waits for running work to
 * end before it judges the result.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { give } from '../../sandbox/items/counts';
import { openMainScreen } from '../../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../../sandbox/testing/playing';
import { labelsIn, scaleOf } from '../../sandbox/testing/readability';
import { Item } from '../core/ids';
import { GameModules } from '../core/modules/GameModules';
import type { DisplayObject } from '../engine';
import { OpenBoxAutoSettingModel as automation, EquipReplaceView, MainPanel } from '../features';
import { GuideViewTable } from '../shop/guide/GuideViewTable';
import { tap } from '../ui/testStage';
import { isOpen } from '../ui/windows';
import { BoxLevelUpView } from './box/growth/BoxLevelUpView';
import { BoxStagePanel } from './box/growth/BoxStagePanel';
import { LoopState } from './box/states';

// The main screen with client and server, as the player uses it.

let playing: Playing;
const screen = (): MainPanel => GameModules.ViewManager.getView(MainPanel as never) as unknown as MainPanel;

beforeAll(async () => {
  playing = await startPlaying({ level: 60, isSettled: true });
  await openMainScreen(playing, 60);
  playing.server.step(playing.me.id, (context) => give(context, [{ id: Item.BoxKey, count: 1000 }]));
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(3);
});

test('the grid of automatic opening sells each piece once, and lets taps through to the rest of the screen', async () => {
  const { BoxLayerModel: loop } = GameModules;
  const sales: string[] = [];
  // Listens on the server side and keeps the fields of each answered sale as text, so equal
  // requests can be recognised later.
  playing.server.features.push({
    answered: (_context, name, fields) => void (name === 'equipSale' && sales.push(JSON.stringify(fields))),
  });
  const { equipMatrixLayer, headIcon } = screen();
  loop.isAutoOpenShowMatrix = true;
  Object.assign(automation.autoConfig, { quality: 99, isSummonBoss: false, arenaTicket: false, enoughPower: false });
  automation.isOpen = loop.isFastMode = true;
  // The settings above must be in place first, because changing the state starts the search for
  // pieces.
  loop.changeState(LoopState.Find);
  let [shown, covered] = [0, 0];
  for (let i = 0; i < 1000; i++) {
    await playing.pass(0.1);
    if (!equipMatrixLayer.visible) continue;
    shown++;
    const { x, y } = headIcon.localToGlobal(headIcon.width / 2, headIcon.height / 2);
    // Asks the stage what a tap on the middle of the head icon would hit. Anything inside the grid
    // means that the grid swallows the tap.
    if (equipMatrixLayer.contains(playing.stage.touches.tappedAt(x, y))) covered++;
  }
  automation.isOpen = false;
  // Sales still under way get ten seconds to be answered before they are counted.
  await playing.pass(10);
  // More than ten sightings prove that the grid was really there, since otherwise zero covered
  // taps would say nothing. A piece sold twice would make the list longer than its set.
  expect([shown > 10, covered, sales.length]).toEqual([true, 0, new Set(sales).size]);
});

test('a player who stops the automatic sale of several pieces decides in the same grid', async () => {
  const { BoxLayerModel: loop, EquipModel: equips } = GameModules;
  GameModules.ViewManager.closeAllPopUp();
  // A piece with its own look is only sold after a question.
  const worn = playing.me.equip.plans[0].find(({ id }) => !GameModules.Config.AssetsConfig![id]!.param)!;
  // Three copies of one worn piece with new uids, 1001 to 1003 above the original. They differ in
  // attribute 1, and server and client each get their own copy.
  playing.me.equip.open = [1, 2, 3].map((i) => ({ ...worn, uid: worn.uid + 1000 + i, quailty: 1, attrs: { 1: i } }));
  equips.info.openListMap = { 1: structuredClone(playing.me.equip.open) };
  automation.isOpen = true;
  loop.changeState(LoopState.Equip);
  await playing.pass(0.2);
  const { equipMatrixLayer } = screen();
  // The font size times the scale is the size seen on the stage. The smallest label must reach 20,
  // even though the grid may be scaled down.
  const letters = labelsIn(equipMatrixLayer.list).map((label) => label.size * scaleOf(label));
  expect(Math.min(...letters)).toBeGreaterThanOrEqual(20);
  tap(equipMatrixLayer.list.getElementAt(0)!);
  await playing.pass(1);
  tap(GameModules.ViewManager.getView(EquipReplaceView)!.saleBtn);
  await playing.pass(2);
  // After the sale of one piece the comparison closes and the same grid remains for the other two.
  // The separate grid window must not open in its place.
  expect([isOpen('EquipReplaceView'), isOpen('EquipMatrixView'), equipMatrixLayer.visible]).toEqual([
    false,
    false,
    true,
  ]);
});

test('the hand never stops automatic opening, and leads to the page for the stage of the box', async () => {
  const { GuideUtil: guide, ViewManager: views } = GameModules;
  const [AUTOMATIC, BOX_STAGE] = [1005, 1026];
  guide.Init();
  views.closeAllPopUp();
  automation.isOpen = true;
  guide.explain(AUTOMATIC);
  await playing.pass(2);
  // Automatic opening is still on, so the request to explain must not start a step.
  expect(guide.RunningStep).toBe(null);
  automation.isOpen = false;
  await playing.pass(10);
  views.closeAllPopUp();
  // The box has the second level by then.
  const isUnlocked = vi.spyOn(GameModules.UnlockSystem, 'isSystemUnlock').mockReturnValue(true);
  guide.explain(BOX_STAGE);
  // Each step must wait for its own tap. The target is looked up from the configuration of that
  // step, so tapping it both follows the hand and moves the guide on.
  for (const step of [1, 2]) {
    await playing.pass(2);
    expect(guide.RunningStep).toBe(step);
    const { panel, pos } = guide.getConfig(BOX_STAGE, step)!;
    tap(GuideViewTable.GetTarget(panel, pos)!.target as DisplayObject);
  }
  await playing.pass(1);
  isUnlocked.mockRestore();
  const shown = views.getView(BoxLevelUpView)!.commonWin.GetCurViewStackElement();
  // After the second tap the right page is in front and the guide has ended by itself.
  expect([shown instanceof BoxStagePanel, guide.isDuringGuide()]).toEqual([true, false]);
});
