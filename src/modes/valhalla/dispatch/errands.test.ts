/*
 * Plays the errand windows against a sandbox server, from the tap on a button to the changed state
 * on both sides. `model()` gives what the client knows, while `playing.me` and `server.step` reach
 * the server's state, so a test can make the two differ on purpose. All tests share one player;
 * errands are reset before each test, but jade is not, which is why amounts are compared with an
 * earlier count. Time passes through `playing.pass`, and answers need some of it to arrive.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { wordsOf } from '../../../../sandbox/testing/robot/screen';
import { GameModules } from '../../../core/modules/GameModules';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { WarnWin } from '../../../ui/popups/warn/WarnWin';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';
import type { Task } from '../boards/rules';
import { ValhallaFormationDispatchView } from './ValhallaFormationDispatchView';
import type { ValhallaFormationMakeItem } from './ValhallaFormationMakeItem';
import { ValhallaFormationMakeView } from './ValhallaFormationMakeView';

/** An errand of one hour without conditions. */
const EASY = 2;
const DAY = 86_400_000;

import type { BoardsInfo } from '../boards/rules';

let playing: Playing;
const model = () => GameModules.ValhallaFormationModel;
const windows = () => GameModules.ViewManager;
const jade = (): number => GameModules.ItemModel.GetItemCount(1);
const task = (pos: number): Task => model().getTaskDataByPos(pos)!;
/**
 * Searches by position, because the rows are sorted by state and a row's index says nothing about
 * its `pos`.
 */
const cellOf = (pos: number): ValhallaFormationMakeItem =>
  (windows().getView(ValhallaFormationMakeView)!.list.children as ValhallaFormationMakeItem[]).find(
    ({ data }) => data.task.pos === pos,
  )!;
const sure = async (): Promise<void> => {
  tap(windows().getView(WarnWin)!.sureBtn);
  await playing.pass(0.4);
};

/** Replaces all errands by easy ones without heroes. */
async function clear(): Promise<void> {
  // Changes the server's state first and then pushes it, so that server and client agree again
  // after the wait.
  playing.server.step(playing.me.id, (context) => {
    const { boards } = context.player;
    boards.tasks = boards.tasks
      .slice(0, 5)
      .map((_, pos) => ({ pos, id: EASY, members: [], finishTime: 0, success: false, claimed: false }));
    context.push('errands', { tasks: boards.tasks });
  });
  await playing.pass(0.5);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  await playing.gm('heroes 40');
  await playing.gm('give 1 1000');
});
// Earlier tests may leave a silent server, open windows or running errands behind.
beforeEach(async () => {
  playing.server.trouble = {};
  windows().closeAll();
  await clear();
});

/**
 * Confirm is tapped twice with no time between, so tests that use this helper also cover a double
 * tap before the answer.
 */
async function send(pos: number): Promise<ValhallaFormationDispatchView> {
  const view = windows().open(ValhallaFormationDispatchView, pos)!;
  await playing.pass(0.5);
  tap(view.btnAutoSet);
  tap(view.btnConfirm);
  tap(view.btnConfirm);
  await playing.pass(0.6);
  return view;
}

test('heroes leave, are busy, return while the list is open, and one tap claims all rewards', async () => {
  const { pass } = playing;
  windows().open(ValhallaFormationMakeView);
  await pass(0.5);
  for (const pos of [0, 1]) {
    expect((await send(pos)).isShow()).toBe(false);
    expect(task(pos).members.length).toBeGreaterThan(0);
  }
  // The heroes of the first errand are busy when the second team is selected, so the teams must
  // not overlap.
  expect(task(0).members.some((id) => task(1).members.includes(id))).toBe(false);
  expect([cellOf(0).currentState, cellOf(0).btnRefresh.visible]).toEqual(['running', false]);
  // Opening the list has marked the remaining errands as seen, and nothing can be claimed yet.
  expect(ValhallaFormationMakeView.checkRedPoint()).toBe(false);

  await playing.gm('later 1');
  await pass(3);
  expect([cellOf(0).currentState, cellOf(1).currentState]).toEqual(['finished', 'finished']);
  // The result may be success or failure, so it is compared with the server's and not with a fixed
  // value.
  expect([ValhallaFormationMakeView.checkRedPoint(), task(0).success]).toEqual([
    true,
    playing.me.boards.tasks[0].success,
  ]);
  // Only one button is tapped, yet both errands must be claimed, since claiming collects every
  // finished one.
  tap(cellOf(1).btnReceive);
  await pass(0.5);
  expect([task(0).claimed, task(1).claimed, windows().isShow(GetRewardView)]).toEqual([true, true, true]);
});

test('an errand can be replaced for jade, but only one that the player has seen', async () => {
  const { server, me, pass } = playing;
  windows().open(ValhallaFormationMakeView);
  await pass(0.5);
  const before = jade();
  tap(cellOf(2).btnRefresh);
  await pass(0.3);
  await sure();
  expect([jade(), task(2).id === EASY]).toEqual([before - 20, false]);

  // During the confirmation the errand was replaced, and the update has not arrived yet.
  tap(cellOf(3).btnRefresh);
  await pass(0.3);
  // No push here: the client still holds the old id, so its own comparison passes and the request
  // goes out. The unchanged jade shows that it bought nothing.
  server.step(me.id, ({ player }) => {
    player.boards.tasks[3].id = EASY + 1;
  });
  await sure();
  await pass(0.5);
  expect([jade(), playing.me.boards.tasks[3].id]).toEqual([before - 20, EASY + 1]);
});

test('a quick second tap pays for no other errand before the player has seen the new one', async () => {
  windows().open(ValhallaFormationMakeView);
  await playing.pass(0.5);
  const before = jade();
  tap(cellOf(2).btnRefresh);
  await playing.pass(0.3);
  const question = windows().getView(WarnWin)!;
  expect(wordsOf(question)).not.toContain('购买');
  // Ticking the box skips this question later, so the next tap on the button pays at once.
  question.checkBox.selected = true;
  await sure();
  await clear();
  await playing.pass(1);
  const { btnRefresh } = cellOf(2);
  // A fixed point on the stage, taken once, so that both touches land on the same spot even if the
  // list rebuilds its rows in between.
  const at = btnRefresh.localToGlobal(btnRefresh.width / 2, btnRefresh.height / 2);
  const touch = (): void => {
    playing.stage.touches.begin(1, at.x, at.y);
    playing.stage.touches.end(1, at.x, at.y);
  };
  touch();
  // Advances in small steps to stop soon after the payment, so that the second touch follows
  // closely.
  await vi.waitFor(async () => {
    await playing.pass(0.05, 20);
    expect(jade()).toBe(before - 40);
  });
  await playing.pass(0.05, 20);
  touch();
  await playing.pass(1);
  expect([jade(), isOpen('WarnWin')]).toEqual([before - 40, false]);
});

test('after a missing answer heroes can be sent again, and removed heroes leave the selection', async () => {
  const { server, pass } = playing;
  server.trouble = { errandStart: 'silent' };
  const view = await send(0);
  expect([view.isShow(), task(0).members]).toEqual([true, []]);
  // Long enough for the unanswered request to stop blocking another attempt from the same window.
  await pass(17);
  server.trouble = {};
  const chosen = () => (view as unknown as { selectIds: number[] }).selectIds;
  const [first] = chosen();
  // Several cards can share one hero id. All of them must go, or the hero would still be available
  // through another card.
  const uids = GameModules.ValhallaModel.getValhallaList().flatMap(({ id, uid }) => (id === first ? [uid] : []));
  server.step(playing.me.id, (context) => {
    const { valhalla } = context.player;
    valhalla.valhalla = valhalla.valhalla.filter(({ uid }) => !uids.includes(uid));
    context.push('valhallaChange', { removed: uids });
  });
  await pass(0.5);
  expect(chosen()).not.toContain(first);
  tap(view.btnAutoSet);
  tap(view.btnConfirm);
  await pass(0.6);
  expect([view.isShow(), task(0).members.length > 0]).toEqual([false, true]);
});

test('a late answer does not close the window of another errand', async () => {
  const view = windows().open(ValhallaFormationDispatchView, 0)!;
  await playing.pass(0.5);
  tap(view.btnAutoSet);
  tap(view.btnConfirm);
  // Opened before the answer for errand 0 arrives. That answer must still be applied, but the
  // window now belongs to errand 1.
  windows().open(ValhallaFormationDispatchView, 1);
  await playing.pass(0.6);
  expect([task(0).members.length > 0, view.isShow()]).toEqual([true, true]);
});

test('a new day replaces all errands except running ones', async () => {
  const { pass } = playing;
  await send(4);
  const { members } = task(4);
  const view = windows().open(ValhallaFormationDispatchView)!;
  await pass(0.5);
  expect(view.isShow()).toBe(true);
  vi.setSystemTime(Date.now() + DAY);
  await pass(3);
  const tasks = model().getTaskList();
  expect(tasks.filter((one) => !one.members.length)).toHaveLength(5);
  // The running errand makes room for the five new ones by moving to position -1, and it keeps its
  // heroes.
  expect(tasks.find((one) => one.members.length)).toMatchObject({ pos: -1, members });
  model().sendTaskClaim([-1]);
  await pass(1);
  // The errand was claimed in the meantime, so the second change of day must remove it.
  vi.setSystemTime(Date.now() + DAY);
  await pass(3);
  expect(model().getTaskDataByPos(-1), 'a claimed errand of an earlier day').toBeNull();
});

test('errands may arrive before the boards', async () => {
  const tasks = model().getTaskList();
  // A deep copy taken before the connection closes, so that resetting the model cannot change the
  // data sent again below.
  const { tasks: _, ...boards } = structuredClone((model() as never as { info: BoardsInfo }).info);
  model().OnSocketClose();
  playing.server.step(playing.me.id, ({ push }) => {
    push('errands', { tasks });
    push('boards', boards);
  });
  await playing.pass(1);
  // The length check keeps the test from passing with two empty lists.
  expect([tasks.length > 0, model().getTaskList()]).toEqual([true, tasks]);
});
