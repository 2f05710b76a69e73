/*
 * Checks which class and gender the creation window requests under different offers. One session
 * serves the file, and the config table is restored before each test. The tests change the offers,
 * open the window, tap cells or tabs and read the arguments of the request, which is mocked and
 * does not reach the server.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import * as features from '../../features';
import { tap } from '../../ui/testStage';

const { RoleCreateView, MainPanelHelper } = features;
type Table = Record<number, Record<number, { id: number; gender: number; ifShow?: number }>>;

let playing: Playing;
let offers: Table;
const views = () => GameModules.ViewManager;
const window = () => views().getView(RoleCreateView)!;

beforeAll(async () => {
  playing = await startPlaying();
  // Copied before a test can touch the table, because offer writes into its rows.
  offers = structuredClone(GameModules.Config.RoleGenderConfig) as Table;
});
beforeEach(() => {
  views().closeAll();
  vi.restoreAllMocks();
  // A fresh copy each time keeps the saved table unchanged.
  Object.assign(GameModules.Config, { RoleGenderConfig: structuredClone(offers) });
});

/** Offers only these combinations of class and gender. */
function offer(isOffered: (id: number, gender: number) => boolean): void {
  // Sets ifShow on every row, so rows hidden by the original config can be offered too.
  for (const row of Object.values(GameModules.Config.RoleGenderConfig as Table).flatMap((rows) => Object.values(rows)))
    row.ifShow = Number(isOffered(row.id, row.gender));
}
const choose = async (part: 'listGroup' | 'childrenTabBar', index: number): Promise<void> => {
  tap(window()[part].getChildAt(index)!);
  await playing.pass(0.5);
};
/** Taps the start button and returns the class and gender that it requests. */
const started = (): unknown[] => {
  // The mock does not call back, so the window stays open and can be used for another selection.
  const send = vi.spyOn(GameModules.RoleModel, 'sendKungfuSwitch').mockImplementation(() => {});
  tap(window().start);
  // Drops the third argument, the callback.
  return send.mock.lastCall?.slice(0, 2) ?? [];
};

test('a new player keeps his choice during a reconnection', async () => {
  // With class 0 the player counts as new and is led to the creation window.
  vi.spyOn(GameModules.RoleModel, 'kungfuId', 'get').mockReturnValue(0);
  vi.spyOn(GameModules.RoleModel, 'checkCloseRoleViewAB').mockReturnValue(false);
  MainPanelHelper.openMainPanel();
  await playing.pass(1);
  await choose('listGroup', 2);
  await choose('childrenTabBar', 1);
  // Closing ends the view, so the selection has to survive in the static field.
  MainPanelHelper.closeOldWindows();
  MainPanelHelper.reConnetOpenMainPanel();
  await playing.pass(1);
  // The third cell holds class 3, and the second tab is gender 1.
  expect(started()).toEqual([3, 1]);
});

test('each class can be chosen, even if it is offered for one gender only', async () => {
  offer((id, gender) => (id === 1 && gender === 0) || (id === 2 && gender === 1));
  views().open(RoleCreateView, () => {});
  await playing.pass(1);
  await choose('listGroup', 1);
  // The window started with (1, 0). Class 2 exists for gender 1 alone, so the gender follows the
  // tapped class.
  expect(started()).toEqual([2, 1]);
  await choose('childrenTabBar', 0);
  // Now the gender was tapped, so the class gives way and becomes 1.
  expect(started()).toEqual([1, 0]);
});

test('a player whose class is no longer offered can change it', async () => {
  const { kungfuId } = GameModules.RoleModel;
  // The window must fall back to another class, which makes the start button ask for the cost.
  offer((id) => id !== kungfuId);
  const ask = vi.spyOn(features.UserWarn.ins(), 'showItemCost').mockImplementation(() => {});
  views().open(RoleCreateView, undefined, true);
  await playing.pass(1);
  tap(window().start);
  expect([window().currentState, ask.mock.calls.length]).toEqual(['change', 1]);
});
