/*
 * Plays the tutorial in a sandbox session by tapping what the guide points at, then checks the
 * windows, the war's data and the guide's step together. The tests share one session and depend on
 * their order: the first stops where the second goes on, and the later ones start the tutorial
 * again themselves. Nothing waits for real events; `playing.pass` advances the time by seconds, so
 * the durations follow from the lengths of marches and fights.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { live } from '../../../../sandbox/island/live';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { SocketClient } from '../../../net/socket/SocketClient';
import { GuideViewTable, placeOf } from '../../../shop/guide/GuideViewTable';
import { closeWindow } from '../../../ui/entries/questions';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';
import { SceneGuideId, StartGuideId } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { type IslandGuideAtkQueuePanel, IslandGuideBattleMainWin } from './IslandGuideBattleMainWin';
import { IslandGuideMapPanel } from './IslandGuideMapPanel';
import { Step } from './steps';
import { START, TARGET } from './tour';

const { GUIDE_MAP_RECT } = IslandConst;
let playing: Playing;
const guide = () => GameModules.GuideUtil;

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  await playing.gm('island 2');
  // Replaces `war.think` with an empty function, so that the server's war does not act by itself
  // during the tests.
  playing.server.step(playing.me.id, (context) => {
    live(context)!.war.think = () => {};
  });
  await playing.pass(3);
  // Windows left from the login would cover the targets of the guide, so they are closed before it
  // starts.
  GameModules.ViewManager.closeAllPopUp();
  guide().Init();
});

/** Waits for the next step of the guide and taps its target. */
async function follow(): Promise<void> {
  // The target is looked up for the step that is running now, so the same call serves the whole
  // tour. If the table finds nothing, the test fails here instead of tapping elsewhere.
  const { GuideId, RunningStep } = guide();
  const row = guide().getConfig(GuideId, RunningStep!)!;
  const found = GuideViewTable.GetTarget(row.panel, row.pos);
  tap(placeOf(found!.target!).target);
  await playing.pass(1);
}

test('the first visit to the island offers the tutorial', async () => {
  GameModules.IslandSceneModel.openIslandMapView();
  await playing.pass(12);
  // Closes the window with the ore mined during the player's absence.
  closeWindow('CostTipsView');
  await playing.pass(1);
  // Two guides follow each other: the start guide leads through the help images to the map, and
  // opening the map hands over to the scene guide.
  expect([guide().GuideId, guide().RunningStep]).toEqual([StartGuideId, 1]);
  await follow();
  expect([isOpen('SysHelpImageContentAndJump'), guide().RunningStep]).toEqual([true, 2]);
  await follow();
  await playing.pass(2);
  expect([isOpen('IslandGuideMapPanel'), guide().GuideId]).toEqual([true, SceneGuideId]);
});

/**
 * These are functions because the map's view and the running step change during a test; a stored
 * value would be outdated after the next tap.
 */
const map = () => GameModules.ViewManager.getView(IslandGuideMapPanel)!;
const war = () => GameModules.IslandGuideModel;
const step = () => guide().RunningStep;

test('the tutorial can be played to its reward', async () => {
  // The welcome text.
  expect(step()).toBe(Step.Welcome);
  // Reports the tap to the guide directly, without looking up a target as `follow` does.
  guide().OnTargetTap(SceneGuideId, Step.Welcome);
  await playing.pass(1);
  expect(step()).toBe(Step.ChooseBuilding);
  await follow();
  await playing.pass(1);
  expect([map().queueWin.isOpen(), step()]).toEqual([true, Step.March]);
  await follow();
  expect([war().moveInfo?.toBuilding, step()]).toEqual([TARGET, Step.Hasten]);
  await follow();
  // The guide opens the panel again when it needs it.
  tap(map().queueWin.closeBtn);
  // The march lasts 15 s. About 14 s remain when the speed-up is tapped, which leaves 7 s;
  // `follow` passes one of them, so 8 s are enough to arrive.
  await playing.pass(8);
  expect([war().building, step(), map().queueWin.isOpen()]).toEqual([TARGET, Step.Conquer, true]);
  await follow();
  expect(war().autoMode).toBe(true);
  // A player who looks at another building meanwhile cannot march away from the opponent.
  const { moveBtn } = map().queueWin;
  // The own start building offers a march while the automatic attack goes on, so the button is
  // visible at first. It must vanish once the building is captured and the guide waits for the
  // opponent.
  tap(map().buildings.get(START)!.handArea);
  expect(moveBtn.visible).toBe(true);
  // Long enough for the automatic mode to defeat all three monsters, one after the other.
  await playing.pass(17.5);
  expect([war().getBuildDataByUId(TARGET)?.camp, step(), moveBtn.visible]).toEqual([1, Step.Watch, false]);
  // The opponent's march ends within this time, and only then does the guide ask for the queue.
  await playing.pass(5.5);
  expect(step()).toBe(Step.OpenQueue);
  await follow();
  await playing.pass(1);
  expect([isOpen('IslandGuideBattleMainWin'), step()]).toEqual([true, Step.Attack]);
  // If the player closes the window too early, the guide leads him back.
  closeWindow('IslandGuideBattleMainWin');
  await playing.pass(1);
  expect(step()).toBe(Step.OpenQueue);
  await follow();
  await playing.pass(1);
  expect(step()).toBe(Step.Attack);
  // A fight of the real war begins.
  MessageCenter.ins().dispatchImmediate(IslandMessageDef.MYSELF_ENTER_BATTLE);
  await playing.pass(0.5);
  // The message must leave the first tab selected, or the guide's next tap would look for its
  // target on the wrong one.
  expect(GameModules.ViewManager.getView(IslandGuideBattleMainWin)!.commonWin.GetSelectedIndex()).toBe(0);
  await follow();
  await playing.pass(6);
  expect(step()).toBe(Step.CloseQueue);
  // The defeated opponent has left the map and the queue.
  expect(map().getHead(war().createRobotInfo().dbid)).toBeUndefined();
  const window = GameModules.ViewManager.getView(IslandGuideBattleMainWin)!;
  window.SetTableIndex(0);
  await playing.pass(0.5);
  expect((window.commonWin.GetCurViewStackElement() as unknown as IslandGuideAtkQueuePanel).list.numElements).toBe(0);
  await follow();
  await playing.pass(1);
  expect([isOpen('IslandGuideBattleMainWin'), step()]).toEqual([false, Step.CloseBuilding]);
  await follow();
  await playing.pass(1);
  expect([map().queueWin.isOpen(), step()]).toEqual([false, Step.Leave]);
  // Counted before the last step, because only the difference shows the reward, whatever the
  // player owned already.
  const jade = GameModules.ItemModel.GetItemCount(Item.Jade);
  const finished = vi.fn();
  // Must be registered before the last tap, which ends the guide.
  MessageCenter.ins().addListener(MessageDef.GUIDE_FINISH, finished, finished);
  await follow();
  await playing.pass(1);
  expect(isOpen('IslandGuideMapPanel')).toBe(false);
  expect(GameModules.ItemModel.GetItemCount(Item.Jade) - jade).toBe(100);
  expect([war().isGuideRewardGet(), guide().isDuringGuide()]).toEqual([true, false]);
  // Comparing the whole list of calls also proves that the end is announced exactly once.
  expect(finished.mock.calls).toEqual([[SceneGuideId, Step.Leave]]);
});

test('the tutorial can be left in every way, and started again', async () => {
  // Losing the connection comes last, as the other two ways need a working one for the next run.
  const ways = {
    button: () => tap(map().closeBtn),
    all: () => GameModules.ViewManager.closeAllPopUp(),
    line: () => SocketClient.ins().close(),
  };
  for (const [name, leave] of Object.entries(ways)) {
    GameModules.JumpSystem.jumpToView(4126);
    await playing.pass(2);
    // The name is part of the compared values so that a failure shows which way of leaving caused
    // it.
    expect([name, isOpen('IslandGuideMapPanel'), war().building, guide().GuideId]).toEqual([
      name,
      true,
      START,
      SceneGuideId,
    ]);
    // Puts the guide aside and marches directly, so that the map is left in the middle of a march:
    // 3 s of 15 s have passed.
    guide().HideGuideHand();
    war().requestMove(TARGET);
    await playing.pass(3);
    expect(Object.keys(map().movePlayers)).toHaveLength(1);
    leave();
    // The march continues, but a new run starts without it.
    await playing.pass(5);
    // Only a lost connection leaves the map open, but the guide ends in all three cases.
    expect([name, isOpen('IslandGuideMapPanel'), guide().isDuringGuide()]).toEqual([name, name === 'line', false]);
  }
});

test('the map scrolls up to its edges, and shows an avatar marching between two buildings', async () => {
  GameModules.ViewManager.closeAllPopUp();
  GameModules.JumpSystem.jumpToView(4126);
  await playing.pass(2);
  // The position lies far below the map, so the viewport must stop with its lower edge at the
  // map's height.
  map().setMapViewportPos(0, 5000);
  expect(map().getMapViewportRect().bottom).toBeCloseTo(GUIDE_MAP_RECT.height);
  const building = map().buildings.get(TARGET)!;
  const { height } = map().getMapViewportRect();
  // The viewport position of an object puts it in the vertical centre: its top plus half the
  // height is the building's `y`.
  expect(map().getTheMapViewportPosOfObject(building).y + height / 2).toBeCloseTo(building.y);
  map().moveTo(START, TARGET);
  const head = map().getHead(GameModules.ActorModel.actorID)!;
  const before = head.y;
  await playing.pass(2.5);
  const halfway = head.y;
  await playing.pass(3);
  // The avatar needs about 5 s, so it is halfway after 2.5 s and has arrived after 5.5 s. The
  // precision of -1 allows a difference of up to 5 units.
  expect(halfway - before).toBeCloseTo((head.y - before) / 2, -1);
});
