/*
 * Plays tutorials in a running game and checks which guide and step are active, what a touch hits
 * and when a guide ends. The game is started once, and the tests then share one GuideUtil, one
 * main panel and one set of tables. A typical test starts a guide, lets time pass so that
 * UpdateTime can count down the delay of the step, then taps and reads GuideId and RunningStep.
 * Finished one-time guides and the record of started task guides carry over between tests, so
 * their order matters, and a test that changes tables, player data or spies has to put them back.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { PopPanelMgr } from '../../core/view/PopPanelMgr';
import { type DisplayObject, TouchEvent } from '../../engine';
import { type Task, type TaskRow, TaskStatus, TaskType } from '../tasks/rules';
import { GuideMask } from './GuideMask';
import type { GuideRow } from './rows';

let playing: Playing;
let target: DisplayObject;
let other: DisplayObject;
const SCREEN = 1;
const [FORCED, FREE, LONG, BROKEN, WAITS, TALK, VISIT, ADVICE] = [901, 902, 903, 904, 905, 906, 907, 908];
/** An operator's guide with the number of the one that points at the box in the sample tables. */
const [LED, LEADS] = [1021, 999];
const [DRAG, NEXT] = [909, 910];

/**
 * Guide number, then step number from 1. WAITS and NEXT have the same two steps and differ only in
 * `interrupt`: after step 1, WAITS keeps step 2 in `waiting` until panel 15 opens, while NEXT
 * plans step 2 at once with the long delay. Positions 1 and 3 of SCREEN are the objects kept in
 * `target` and `other`.
 */
const guides: Record<number, Record<number, Partial<GuideRow>>> = {
  [FORCED]: { 1: { panel: SCREEN, pos: 1, force: 1 } },
  [FREE]: { 1: { panel: SCREEN, pos: 1 } },
  [LONG]: { 1: { panel: SCREEN, pos: 1 }, 2: { panel: SCREEN, pos: 3 } },
  [BROKEN]: { 1: { panel: 202, pos: 1 } },
  [WAITS]: { 1: { panel: SCREEN, pos: 1, interrupt: 1 }, 2: { panel: 15, pos: 1501 } },
  [NEXT]: { 1: { panel: SCREEN, pos: 1 }, 2: { panel: 15, pos: 1501 } },
  [VISIT]: { 1: { panel: 15, pos: 1501, onFirstVisit: 1 } },
  [ADVICE]: { 1: { panel: SCREEN, pos: 1, optional: 1, langId: 30033713 } },
  [LED]: { 1: { panel: SCREEN, pos: 1, force: 1, jump: LEADS } },
  [DRAG]: { 1: { panel: SCREEN, pos: 1, targetPos: 3, langId: 30033713 } },
  [TALK]: { 1: { guideType: 1, panel: 0, pos: 0 } },
};

beforeAll(async () => {
  playing = await startPlaying();
  const config = GameModules.Config as unknown as { GuideConfig: object };
  // The test guides are spread last, so LED replaces the sample guide with the same number 1021,
  // while the other sample guides stay usable.
  config.GuideConfig = { ...config.GuideConfig, ...guides };
  // Registers the frame callback and the listener for opened windows. Without them no planned step
  // would be shown and no waiting step would continue.
  GameModules.GuideUtil.Init();
  GameModules.ViewManager.open(registry.get('MainPanel')!);
  await playing.pass(3);
  const targets = GameModules.ViewManager.getView(registry.get('MainPanel')!)!.GetGuideTarget();
  [target, other] = [targets[1]!, targets[3]!];
});

const guide = () => GameModules.GuideUtil;
const begin = async (id: number) => {
  // Start ignores a guide that is already active, so the old one is dropped first. The time that
  // follows lets the closing countdown run from 6 to 2, which sets the hand to hidden; otherwise
  // DoGuide would move the old hand instead of showing a new one.
  guide().HideGuideHand();
  await playing.pass(1);
  guide().Start(id);
  // With its window open, a step is shown only after a delay of 8 frames, so RunningStep is not
  // set directly after Start.
  await playing.pass(1.5);
};
/** Returns the object that a touch in the middle of `object` hits. */
const touched = (object: DisplayObject): DisplayObject | null => {
  // The hit test needs stage coordinates, and it can return a child of the object, which is why
  // results are compared with `isIn`, walking up the parents.
  const { x, y } = object.localToGlobal(object.width / 2, object.height / 2);
  return playing.stage.hitTest(x, y);
};
const isIn = (object: DisplayObject | null, whole: DisplayObject): boolean =>
  !!object && (object === whole || isIn(object.parent, whole));
/**
 * Sends the event straight to the object without a hit test, so it arrives even if something lies
 * above. Tests about what blocks a touch use `touched` or the touches of the stage instead.
 */
const tap = (object: DisplayObject) => object.dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));

beforeEach(() => {
  // Closes windows left by the test before, but does not reset the guide. Each test has to end or
  // replace a guide that still runs.
  GameModules.ViewManager.closeAllPopUp();
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

test('a forced step accepts only taps on its target, a free one all taps', async () => {
  await begin(FORCED);
  expect(guide().RunningStep).toBe(1);
  // The first value shows that the target can be reached through the overlay, the second that a
  // touch on the other object is caught by something else.
  expect([isIn(touched(target), target), isIn(touched(other), other)]).toEqual([true, false]);
  await begin(FREE);
  expect([isIn(touched(target), target), isIn(touched(other), other)]).toEqual([true, true]);
});

test('the plate with a hint takes taps; a player who has read it can tap it away, and the guide goes on', async () => {
  await begin(ADVICE);
  const { hintBox, hintGroup } = (guide() as unknown as { hand: Record<'hintBox' | 'hintGroup', DisplayObject> }).hand;
  const tapHint = async () => {
    const { x, y } = hintBox.localToGlobal(hintBox.width / 2, hintBox.height / 2);
    expect(isIn(playing.stage.hitTest(x, y), hintBox)).toBe(true);
    // A touch through the stage, so that the plate receives it only if it is really on top.
    playing.stage.touches.begin(1, x, y);
    playing.stage.touches.end(1, x, y);
    await playing.pass(0.5);
    return [hintGroup.visible, guide().RunningStep];
  };
  // The first tap comes too early to count as read, so the plate stays. After more time the same
  // tap hides the plate, but the step remains 1 because the target itself was not tapped.
  expect(await tapHint()).toEqual([true, 1]);
  await playing.pass(3);
  expect(await tapHint()).toEqual([false, 1]);
  expect(isIn(touched(hintBox), hintBox)).toBe(false);
  // No window is open, so the taps on the plate did not reach a button below it.
  expect(GameModules.ViewManager.currOpenNumByLayer()).toBe(0);
  guide().HideGuideHand();
});

test('while a hint explains how to drag, its plate blocks nothing', async () => {
  await begin(DRAG);
  const { hintBox } = (guide() as unknown as { hand: Record<'hintBox', DisplayObject> }).hand;
  // `targetPos` 3 gives this step a drag target, so DoGuide shows the drag animation. The plate is
  // visible but the hit test passes through it, leaving the way free for the drag.
  expect([hintBox.visibleInHierarchy, isIn(touched(hintBox), hintBox)]).toEqual([true, false]);
  guide().HideGuideHand();
});

test('a guide ends once with its last tap, and targets of other guides have no effect', async () => {
  const ends: unknown[][] = [];
  MessageCenter.ins().addListener(MessageDef.GUIDE_FINISH, (...end: unknown[]) => ends.push(end), ends);
  await begin(LONG);
  guide().OnTargetTap(FREE, 1);
  // Starting the guide that is already shown only reminds the player with the hand; it must not
  // plan step 1 again.
  guide().Start(LONG);
  expect(guide().RunningStep).toBe(1);
  tap(target);
  await playing.pass(1.5);
  expect(guide().RunningStep).toBe(2);
  tap(other);
  // The first tap finishes the guide and sets GuideId to -1, so a second tap no longer matches
  // guide and step. Otherwise GUIDE_FINISH would be sent twice.
  tap(other);
  await playing.pass(0.5);
  expect(ends).toEqual([[LONG, 2]]);
  expect(guide().isDuringGuide()).toBe(false);
});

test('the hand does not point at what a pop-up covers', async () => {
  await begin(FREE);
  const { hand } = guide() as unknown as { hand: DisplayObject };
  const PopUp = registry.get('AutoOpenBoxPanel')!;
  const isSeen = async () => {
    await playing.pass(1);
    return hand.visible;
  };
  expect(await isSeen()).toBe(true);
  GameModules.ViewManager.open(PopUp);
  expect(await isSeen()).toBe(false);
  GameModules.ViewManager.close(PopUp);
  // Covering the target hides the hand but keeps the step, so the same step is visible again when
  // the pop-up closes.
  expect([await isSeen(), guide().RunningStep]).toEqual([true, 1]);
});

test('a step whose window does not open never blocks the player', async () => {
  // Panel 202 is not open, so the step gets the long delay of 90 frames. DoGuide then finds no
  // window and ends the guide, as there is no earlier step that waited for it.
  await begin(BROKEN);
  await playing.pass(10);
  expect(guide().isDuringGuide()).toBe(false);
});

test('a step can wait for its window', async () => {
  await playing.gm('level 9');
  await begin(WAITS);
  tap(target);
  await playing.pass(5);
  // The guide keeps its number while it waits, but no step runs: waitToGuide has cleared
  // RunningStep and stored 2 in `waiting`.
  expect([guide().GuideId, guide().RunningStep]).toEqual([WAITS, null]);
  GameModules.ViewManager.open(registry.get('ActivationMainWin')!);
  await playing.pass(1.5);
  expect(guide().RunningStep).toBe(2);
  GameModules.ViewManager.close(registry.get('ActivationMainWin')!);
  // The removed target makes OnTargetRemoved plan step 2 again, now with the long delay because
  // the window is closed. When the delay is over, GetTarget returns undefined rather than a null
  // target, so the guide ends instead of waiting again.
  await playing.pass(10);
  expect(guide().isDuringGuide(), 'the guide ends when its window is closed').toBe(false);
});

test('a step continues to wait while its open window has no target', async () => {
  const { prototype } = registry.get('ActivationMainWin')!;
  // Null and undefined differ here. With null, DoGuide puts step 2 back into `waiting`, because
  // step 1 waits for a window; with undefined it would end the guide, since there is no step 3.
  const hidden = vi.spyOn(prototype, 'GetGuideTarget').mockReturnValue({ 1501: null } as never);
  await begin(WAITS);
  tap(target);
  const visit = async () => {
    GameModules.ViewManager.open(registry.get('ActivationMainWin')!);
    await playing.pass(1.5);
    // Read before the window closes, because closing removes the target and clears RunningStep.
    const step = [guide().GuideId, guide().RunningStep];
    GameModules.ViewManager.close(registry.get('ActivationMainWin')!);
    await playing.pass(1);
    return step;
  };
  expect(await visit()).toEqual([WAITS, null]);
  expect(guide().isBlocking).toBe(false);
  hidden.mockRestore();
  expect(await visit()).toEqual([WAITS, 2]);
});

test('a window starts its guide at the first visit, until the player has finished it', async () => {
  const visit = async (): Promise<number> => {
    guide().HideGuideHand();
    GameModules.ViewManager.close(registry.get('ActivationMainWin')!);
    await playing.pass(1);
    GameModules.ViewManager.open(registry.get('ActivationMainWin')!);
    await playing.pass(1.5);
    return guide().GuideId;
  };
  // Both visits start the guide, because HideGuideHand without its flag does not record it as
  // seen. Only `finish` does that.
  expect([await visit(), await visit()]).toEqual([VISIT, VISIT]);
  guide().HideGuideHand();
  GameModules.ViewManager.close(registry.get('ActivationMainWin')!);
  // BROKEN blocks when the window opens, so onViewOpen does not call `welcome`. After 90 frames
  // BROKEN fails, its own panel is not open, and DoGuide calls `welcome` itself, which starts
  // VISIT.
  guide().Start(BROKEN);
  GameModules.ViewManager.open(registry.get('ActivationMainWin')!);
  await playing.pass(10);
  expect(guide().GuideId, 'after the guide of a window that the player has left').toBe(VISIT);
  // VISIT has one step, so this tap finishes it and adds it to the guides already seen. The tests
  // below open the same window and rely on it not starting VISIT again.
  guide().OnTargetTap(VISIT, 1);
  expect(await visit()).toBe(-1);
  GameModules.ViewManager.close(registry.get('ActivationMainWin')!);
});

test('a guide that starts late skips steps that the player has already done', async () => {
  GameModules.ViewManager.open(registry.get('ActivationMainWin')!);
  await begin(WAITS);
  // Two short delays follow each other: DoGuide(1) finds the window of step 2 above the main panel
  // and plans step 2, which then counts down its own 8 frames.
  await playing.pass(0.5);
  expect(guide().RunningStep).toBe(2);
  GameModules.ViewManager.close(registry.get('ActivationMainWin')!);
  guide().HideGuideHand();
  await playing.pass(1);
});

test('a guide waiting for its window lets others run first and continues later', async () => {
  await begin(WAITS);
  tap(target);
  await playing.pass(0.5);
  expect(guide().isPaused).toBe(true);
  // Since WAITS is paused, Start stores it with step 2 in `postponed` before FREE takes its place.
  // Ending FREE leaves that entry alone, and `resume` picks it up when the window opens.
  guide().Start(FREE);
  await playing.pass(1.5);
  expect([guide().GuideId, guide().isPaused]).toEqual([FREE, false]);
  tap(target);
  await playing.pass(0.5);
  expect(guide().isDuringGuide()).toBe(false);
  GameModules.ViewManager.open(registry.get('ActivationMainWin')!);
  await playing.pass(1.5);
  expect([guide().GuideId, guide().RunningStep]).toEqual([WAITS, 2]);
  GameModules.ViewManager.close(registry.get('ActivationMainWin')!);
  guide().HideGuideHand();
  await playing.pass(1);
});

test('a player who leaves the next window at once is led again when he asks', async () => {
  for (const id of [NEXT, WAITS]) {
    await begin(id);
    tap(target);
    await playing.pass(0.2);
    // Both guides are past step 1, NEXT with step 2 planned and WAITS with step 2 waiting, so
    // `explain` ends them and starts over. For WAITS it also stores step 2 in `postponed`.
    guide().explain(id);
    await playing.pass(3);
    expect([guide().GuideId, guide().RunningStep]).toEqual([id, 1]);
  }
  // What he has begun can still open the window.
  GameModules.ViewManager.open(registry.get('ActivationMainWin')!);
  await playing.pass(1.5);
  // WAITS was back at step 1, but `resume` accepts a postponed step of the same guide and jumps to
  // 2.
  expect([guide().GuideId, guide().RunningStep]).toEqual([WAITS, 2]);
  GameModules.ViewManager.close(registry.get('ActivationMainWin')!);
  guide().HideGuideHand();
  await playing.pass(1);
});

test('a step ends when the game has done it itself, and a target of another page ends the guide', async () => {
  const { prototype } = registry.get('MainPanel')!;
  await begin(LONG);
  // An undefined target means that the step is done. The regular check in checkTarget then passes
  // step 1 and plans step 2, without a tap.
  const targets = vi.spyOn(prototype, 'GetGuideTarget').mockReturnValue({ 1: undefined, 3: other } as never);
  await playing.pass(2);
  expect(guide().RunningStep).toBe(2);
  // Null means that the target cannot be shown now, so checkTarget ends the guide, although step 2
  // has an entry in the table.
  targets.mockReturnValue({ 3: null } as never);
  await playing.pass(1);
  expect(guide().isDuringGuide()).toBe(false);
  targets.mockRestore();
});

test('mere advice ends with a tap on something else, but not before the player could read it', async () => {
  const elsewhere = async () => {
    playing.stage.touches.begin(1, 700, 300);
    playing.stage.touches.end(1, 700, 300);
    await playing.pass(0.3);
    return guide().isDuringGuide();
  };
  await begin(ADVICE);
  expect(await elsewhere()).toBe(true);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(3);
  expect(await elsewhere()).toBe(false);
});

test('the hand of a task leaves when the task was done in another way, but not when its first step has done it', async () => {
  const { TaskModel: tasks } = GameModules;
  guide().HideGuideHand();
  const task: Task = { id: 99, type: TaskType.Main, status: TaskStatus.Running, progress: 0 };
  // The spies return the same `task` object, so changing its status below changes what the guide
  // sees. Both trigger values are LONG, so the layout of the main panel makes no difference.
  const spies = [
    vi.spyOn(tasks, 'getCurShowTask').mockReturnValue(task),
    vi.spyOn(tasks, 'getTaskDataById').mockReturnValue(task),
    vi
      .spyOn(tasks, 'rowOf')
      .mockReturnValue({ triggerType: 1, triggerValue: LONG, triggerValueATest: LONG } as TaskRow),
  ];
  // The second round uses `explain`, because taskGuideCheck starts a guide only once for each task
  // id.
  for (const start of [() => guide().taskGuideCheck(), () => guide().explain(LONG, task.id)]) {
    task.status = TaskStatus.Running;
    start();
    await playing.pass(3);
    expect([guide().GuideId, guide().RunningStep]).toEqual([LONG, 1]);
    task.status = TaskStatus.Done;
    await playing.pass(1);
    expect(guide().isDuringGuide()).toBe(false);
  }
  GameModules.ViewManager.closeAllPopUp();
  PopPanelMgr.ins().Reset();
  // A new id is needed, since 99 is already in the record of started guides.
  Object.assign(task, { id: 98, status: TaskStatus.Running });
  guide().taskGuideCheck();
  await playing.pass(3);
  task.status = TaskStatus.Done;
  // No time passes between the task being done and the tap, so checkTarget cannot end the guide at
  // step 1. From step 2 on, a finished task no longer ends it.
  guide().OnTargetTap(LONG, 1);
  await playing.pass(3);
  expect([guide().GuideId, guide().RunningStep]).toEqual([LONG, 2]);
  guide().HideGuideHand();
  for (const spy of spies) spy.mockRestore();
});

test('a player who taps his new task before the hand shows it needs no hand any more', async () => {
  const MINE = 1013;
  const { TaskModel: tasks } = GameModules;
  const { id, type } = Object.values(GameModules.Config.TaskConfig!).find((row) => row?.triggerValue === MINE)!;
  const task: Task = { id, type, status: TaskStatus.Running, progress: 0 };
  const current = vi.spyOn(tasks, 'getCurShowTask').mockReturnValue(task);
  const known = vi.spyOn(tasks, 'getTaskDataById').mockReturnValue(task);
  guide().HideGuideHand();
  guide().taskGuideCheck();
  // The guide is active but its step still counts down, so the player can be faster than the hand.
  expect(guide().GuideId).toBe(MINE);
  const ended = vi.spyOn(guide(), 'finish');
  // He returns and opens the task again.
  for (let i = 0; i < 2; i++) tasks.checkGuide(id);
  // Ending the guide also clears its task, so opening the task a second time finds nothing to
  // finish.
  expect([guide().isDuringGuide(), ended.mock.calls]).toEqual([false, [[MINE, 1]]]);
  for (const spy of [current, known, ended]) spy.mockRestore();
  GameModules.ViewManager.closeAllPopUp();
});

test('only its own jump starts a guide', async () => {
  // The jumps that must start nothing come first, because a started guide would stay active and
  // spoil their result of -1.
  for (const [jump, id] of [
    [1, -1],
    [0, -1],
    [LEADS, LED],
  ] as const) {
    GameModules.JumpSystem.jumpToView(jump);
    await playing.pass(1.5);
    expect([jump, guide().GuideId]).toEqual([jump, id]);
  }
  guide().HideGuideHand();
  await playing.pass(1);
});

test('a player who asks for a guide reads its text if there is nothing to point at', async () => {
  const automation = registry.get('OpenBoxAutoSettingModel')!;
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  // With this set, the window reports no target to point at, so `explain` shows the text of step 1
  // and returns before it starts the guide.
  automation.isOpen = true;
  const EXPERIENCE = 1023;
  guide().explain(EXPERIENCE);
  const { langId } = guide().getConfig(EXPERIENCE, 1)!;
  expect([guide().isDuringGuide(), tips.mock.calls]).toEqual([false, [[langId]]]);
  automation.isOpen = false;
  guide().explain(EXPERIENCE);
  await playing.pass(1.5);
  expect(guide().GuideId).toBe(EXPERIENCE);
  tips.mockRestore();
  guide().HideGuideHand();
});

test('with a full realm, a tapped task for a level leads to the breakthrough', async () => {
  const [EXPERIENCE, ASCENT] = [1023, 1004];
  const { TaskModel: tasks, PlayerInfoModel: player } = GameModules;
  const task = Object.values(GameModules.Config.TaskConfig!).find((row) => row?.guideValue === EXPERIENCE)!;
  const shown = async () => {
    guide().HideGuideHand();
    await playing.pass(1);
    tasks.checkGuide(task.id);
    await playing.pass(1.5);
    return guide().GuideId;
  };
  const { levelMax } = GameModules.Config.RoleStageConfig![1]!;
  const { level } = player.playerInfo!;
  expect(await shown()).toBe(EXPERIENCE);
  // The task leads to the other guide when the level is the highest of its stage and the
  // experience is full, here 1 of 1.
  Object.assign(player.playerInfo!, { level: levelMax });
  const exp = vi.spyOn(player, 'getPlayerExp').mockReturnValue({ exp: 1, maxExp: 1 } as never);
  expect(await shown()).toBe(ASCENT);
  // This row belongs to the shared tables, so it is set back to 1 below, like the level.
  Object.assign(task, { needsBreakthrough: 0 });
  expect(await shown()).toBe(EXPERIENCE);
  Object.assign(task, { needsBreakthrough: 1 });
  Object.assign(player.playerInfo!, { level });
  exp.mockRestore();
  guide().HideGuideHand();
});

test('a dialogue continues with a tap anywhere', async () => {
  await begin(TALK);
  tap(touched(other)!);
  // Checked without letting time pass: the tap ends the guide within the same call.
  expect(guide().isDuringGuide()).toBe(false);
});

test('an inactive new player is shown the treasure box, but not below a window', async () => {
  guide().HideGuideHand();
  await playing.pass(1);
  Object.assign(GameModules.PlayerInfoModel.playerInfo!, { level: 1 });
  const idle = () => {
    // Sets the last activity back by 60 seconds, more than the limit of 15. With a window open,
    // timeGuideCheck first resets this time to now, so the difference is 0 and nothing starts.
    guide().boxGuideCheckTime = GameModules.GameServer.serverTimeMilli - 60_000;
    guide().timeGuideCheck();
    return guide().isDuringGuide();
  };
  const type = registry.get('CalendarMainView')!;
  GameModules.ViewManager.open(type);
  expect(idle()).toBe(false);
  // Systems unlocked by the level are announced one by one.
  while (GameModules.ViewManager.currOpenNumByLayer()) {
    GameModules.ViewManager.closeAllPopUp();
    await playing.pass(1);
  }
  expect(idle()).toBe(true);
  await playing.pass(1.5);
  expect([guide().isHint, guide().isBlocking], 'a hint does not block other taps').toEqual([true, false]);
  // A hint is not paused, so it is replaced for good and not postponed. Start also clears
  // `isHint`, which makes the new guide block again.
  guide().Start(FORCED);
  await playing.pass(1.5);
  expect([guide().GuideId, guide().isBlocking]).toEqual([FORCED, true]);
  guide().HideGuideHand();
});

test('the dark overlay has a hole around the target', () => {
  const mask = playing.stage.addChild(new GuideMask());
  Object.assign(mask, { width: 720, height: 1280 });
  mask.setMaskRect(100, 200, 150, 80);
  const { topRect, rightRect, bottomRect, leftRect } = mask;
  // The hole spans x from 100 to 250 and y from 200 to 280. Each rectangle starts at one corner of
  // it and runs on to the edge of the 720 by 1280 area, for example 720 - 250 = 470 wide on the
  // right, so the four cover everything else without overlapping.
  expect([topRect, rightRect, bottomRect, leftRect].map(({ x, y, width, height }) => [x, y, width, height])).toEqual([
    [100, 0, 620, 200],
    [250, 200, 470, 1080],
    [0, 280, 250, 1000],
    [0, 0, 100, 280],
  ]);
  mask.setMaskRect(-20, 0, 100, 100);
  // A target that begins 20 left of the screen leaves no room on that side, and the width must
  // stop at 0 instead of becoming -20.
  expect(leftRect.width).toBe(0);
  mask.removeFromParent();
});
