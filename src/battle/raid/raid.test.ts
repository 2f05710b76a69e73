/*
 * Checks how separate scenes live and end beside the main map. `Shore` and `Board` are registered
 * under the names of two raids, so the manager's enter methods create them and the tests can look
 * at their layer and their recorded calls. The tests share one manager and one frame clock:
 * entering a scene does not start it, and a call of `frame.advance` is needed before its slot
 * steps. The last test drives a `Slot` by hand instead.
 */
import { expect, test } from 'vitest';
import * as core from '../../core';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { frame, Group } from '../../engine';
import { startUi } from '../../ui/testStage';
import { EntityType } from '../entity/BattleEntityData';
import { MapEntity } from '../entity/MapEntity';
import { grid } from '../map/ground';
import { TeamRaid } from '../map/TeamRaid';
import { MoveTeam } from '../map/teams/MoveTeam';
import { RaidMgr } from './RaidMgr';
import { type Scene, Slot } from './Slot';
import { endTogether } from './sceneWindows';

/** A scene with its own map grid. */
class Shore extends TeamRaid {
  override readonly hasBushes = false;
  readonly layer = new Group();

  /**
   * Puts characters into the scene's own layer, which lets the first test prove through
   * `entity.parent` where they ended up.
   */
  protected override place(entity: MapEntity): void {
    this.layer.addChild(entity);
  }

  protected override updateView(): void {}
}

/** A scene that does not use map characters. */
class Board implements Scene {
  mIsExit = false;
  /**
   * Calls in the order in which the slot made them.
   */
  readonly steps: string[] = [];
  Init(): void {}
  OnEnter = () => void this.steps.push('enter');
  OnExit = () => void this.steps.push('exit');
  DoUpdate = () => void this.steps.push('step');
}

class Bay extends BaseEuiView {}

startUi({ ...core, Bay, MapEntity, RaidMgr, FishMapRaid: Shore, CrossRivalMapRaid: Board });
const manager = GameModules.RaidMgr;
(manager as unknown as { Init(): void }).Init();

test('characters of a separate scene use its own grid, whatever changes on the main map', () => {
  const shore = manager.EnterFishMapRaid(1) as unknown as Shore;
  // The main grid changes after the scene was entered. A character that read this shared grid
  // instead of the scene's own would now walk by the wrong map.
  grid.initGrid(10, 10, Array(100).fill(2), 64, 64);
  const guest = { handle: 'guest', type: EntityType.Monster, id: 1, x: 100, y: 100 } as MapEntity['m_Info'];
  const team = shore.AddTeam('guest', [guest], MoveTeam);
  const entity = shore.GetEntity('guest')!;
  team.mMember[0].MoveTo(400, 100);
  frame.advance(400);
  // The character starts at 100 and walks towards 400. The low bound proves movement without
  // depending on the exact speed.
  expect(entity.x).toBeGreaterThan(110);
  expect([entity.parent, entity.alpha]).toEqual([shore.layer, 1]);
});

test('a lost connection ends separate scenes', () => {
  const shore = manager.EnterFishMapRaid(1) as unknown as Shore;
  const board = manager.EnterCrossRivalMapRaid(1, new Group()) as unknown as Board;
  // Lets the slots take their first step. Without it, the board would be left before it started
  // and would record no 'enter'.
  frame.advance(40);
  MessageCenter.ins().dispatchImmediate('RECONNET_SUCCESS');
  // Taken right after the message: the next 100 ms must not add a step, so 'exit' stays the last
  // entry.
  const { length } = board.steps;
  frame.advance(100);
  expect([board.steps[0], board.steps.at(-1), board.steps.length]).toEqual(['enter', 'exit', length]);
  expect([shore.mIsExit, manager.mFishRaid, manager.mCrossRivalRaid]).toEqual([true, undefined, undefined]);
});

test('a separate scene ends with its window, and vice versa', () => {
  const { ViewManager: views } = GameModules;
  const open = () => {
    const shore = manager.EnterFishMapRaid(1) as unknown as Shore;
    const window = views.open(Bay as never)!;
    endTogether(shore, window);
    frame.advance(40);
    // `isOver` is a function because the state has to be read after the test has closed one of the
    // two.
    return { shore, isOver: () => [shore.mIsExit, !!manager.mFishRaid, views.isShow(window)] };
  };
  // Here the window goes first, and its close callback makes the manager leave the scene. In the
  // second run the scene goes first, and `closeWindowOf` closes the window.
  const first = open();
  views.closeAllPopUp();
  expect(first.isOver()).toEqual([true, false, false]);
  const second = open();
  manager.FishMapClear();
  expect(second.isOver()).toEqual([true, false, false]);
});

test('a scene ends when its slot is cleared or another one replaces it, also before it has started', () => {
  const slot = new Slot<Board>();
  const boards = [new Board(), new Board(), new Board()];
  const [first, second, third] = boards;
  slot.enter(first);
  slot.step(20);
  slot.enter(second);
  slot.enter(third);
  // `second` was already left when `third` took its place. Clearing now leaves `first`, which is
  // running, and `third`, which is still waiting and so records 'exit' without 'enter'. The step
  // after it finds no scene.
  slot.clear();
  slot.step(40);
  expect(boards.map(({ steps }) => steps)).toEqual([['enter', 'step', 'exit'], ['exit'], ['exit']]);
});
