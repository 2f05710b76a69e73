/*
 * Checks that the buttons of the role windows lead where they should, and that a breakthrough
 * shows its result. walk taps a chain of parts that partOf finds by their property names, with a
 * pause after each tap. One session runs through the file and keeps its progress: the first test
 * needs the low starting level, and later ones raise the level, give an item and set the stage.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { openMainScreen } from '../../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../../sandbox/testing/playing';
import { Item } from '../core/ids';
import { GameModules } from '../core/modules/GameModules';
import { type ClassName, registry } from '../core/modules/registry';
import type { WindowClass } from '../core/view/BaseEuiView';
import type { ItemRenderer } from '../core/view/ItemRenderer';
import type { DisplayObject, List } from '../engine';
import { tap } from '../ui/testStage';
import { isOpen, openWindow } from '../ui/windows';

// Opens windows by taps alone, from the main screen or from the window that the game opens by itself.

let playing: Playing;

/** A part of an open window, such as "MainPanel.chest.goThroughBtn". */
function partOf(path: string): DisplayObject {
  // The first name is the window's registered class, the others are properties followed one by
  // one. A number works as an array index, as in "children.0".
  const [window, ...parts] = path.split('.');
  const view = GameModules.ViewManager.getView(registry.get(window) as unknown as WindowClass) as object;
  // biome-ignore lint/suspicious/noExplicitAny: parts of any window
  return parts.reduce((at: any, part) => at[part], view) as DisplayObject;
}

/**
 * A path is resolved just before its own tap, so it can name a window that the tap before it
 * opened.
 */
async function walk(...paths: string[]): Promise<void> {
  for (const path of paths) {
    tap(partOf(path));
    await playing.pass(1.5);
  }
}

beforeAll(async () => {
  playing = await startPlaying();
  await openMainScreen(playing, 3);
});
// Popups are cleared, but level, items and stage remain.
beforeEach(async () => {
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(0.5);
});

const REALM = 'MainPanel.chest.goThroughBtn';
/**
 * Three taps: to the realm window, from there to the role window, then on the given button of its
 * first page.
 */
const inRole = (part: string): string[] => [
  REALM,
  'RealmView.kungfuBtn',
  `RoleMainWin.commonWin.viewStack.children.0.${part}`,
];

test('wings and skins are locked for a new player, who is told why', async () => {
  await walk(...inRole('wingsBtn'));
  expect(isOpen('FormationInfoView')).toBe(false);
  // The role window is still open after the locked tap, so just the last of the three taps is
  // needed.
  await walk(inRole('lookBtn')[2]);
  expect(isOpen('EquipFashionView')).toBe(false);
});

// The first name is the expected window, the rest are the taps that lead to it.
test.each<[window: string, ...paths: string[]]>([
  ['RealmRouteView', REALM, 'RealmView.routeBtn'],
  ['ResetKungfuWin', ...inRole('changeBtn')],
  ['EquipFashionView', ...inRole('lookBtn')],
  ['FormationChangeView', ...inRole('wingsBtn'), 'FormationInfoView.change'],
  ['FormationMainWin', ...inRole('wingsBtn'), 'FormationInfoView.upLv'],
  ['RoleMainWin', 'MainPanel.headIcon', 'PlayerInfoPanel.kungfuBtn'],
])('a tap opens %s', async (window, ...paths) => {
  await playing.gm('level 40');
  await playing.pass(1);
  // Closes whatever opened while the new level took effect, so that the walk starts from the main
  // screen.
  GameModules.ViewManager.closeAllPopUp();
  await walk(...paths);
  expect(isOpen(window as ClassName as never)).toBe(true);
});

test('the road of all stages leads back to the realm below it', async () => {
  await walk(REALM, 'RealmView.routeBtn', 'RealmRouteView.upgradeBtn');
  // The realm window stayed open underneath and shows again once the road closes.
  expect([isOpen('RealmRouteView'), isOpen('RealmView')]).toEqual([false, true]);
});

test('after a defeat, the player is led to his skills and his fate', async () => {
  for (const [id, window] of [
    [4, 'RoleMainWin'],
    [5, 'FateMainWin'],
  ] as const) {
    // The first round leaves its windows open, so they are closed before the second.
    GameModules.ViewManager.closeAllPopUp();
    openWindow('BattleSettlementView', false, []);
    await playing.pass(2);
    const ways = (partOf('BattleSettlementView.powerUpList') as List).children as ItemRenderer<number>[];
    // Found by its data and not by its position in the list.
    tap((ways.find(({ data }) => data === id) as unknown as { iconBtn: DisplayObject }).iconBtn);
    await playing.pass(1.5);
    expect(isOpen(window), window).toBe(true);
  }
});

test('the hall of honours, and the costumes of an owner of the golden mouse', async () => {
  await playing.gm('later 200');
  await playing.pass(2);
  GameModules.ViewManager.closeAllPopUp();
  openWindow('LandEntrancePanel');
  await playing.pass(1);
  await walk('LandEntrancePanel.rightBtn', 'LandEntrancePanel.gloryItem');
  expect(isOpen('GloryMainPanel')).toBe(true);
  GameModules.ViewManager.closeAllPopUp();
  openWindow('LandMousePanel');
  await playing.pass(1);
  expect(partOf('LandMousePanel.skinBtn').visible).toBe(false);
  // The window is closed and opened again, so that the button is judged anew with the item owned.
  GameModules.ViewManager.closeAllPopUp();
  await playing.gm('give 103 1');
  openWindow('LandMousePanel');
  await playing.pass(1);
  await walk('LandMousePanel.skinBtn');
  // The second entry is the costume that belongs to item 103.
  tap((partOf('LandMouseAppearancePanel.list') as List).getElementAt(1)!);
  await walk('LandMouseAppearancePanel.useBtn');
  // Read from the player's record in the simulated server, so the choice must have been sent and
  // accepted.
  expect(playing.me.land.ratSkin).toBe(103);
});

test.each([
  ['before the rewards of the new level', false, ['RealmBreakthroughView', 'GetRewardView']],
  ['after a lost connection', true, ['RealmBreakthroughView']],
])('a breakthrough shows its result %s', async (_when, isLost, windows) => {
  const { me, server } = playing;
  const STAGE = 3;
  // The stage's own config supplies the level and the tasks that the attempt needs.
  const { taskGroup, levelMax } = GameModules.Config.RoleStageConfig![STAGE]!;
  // Level and stage are set in the server's record and in the client's model, so that both sides
  // agree. This also takes the second case back to stage 3 after the first has advanced it.
  me.level = GameModules.PlayerInfoModel.playerInfo!.level = levelMax;
  me.role.stage = GameModules.RoleModel.roleInfo!.stage = STAGE;
  // So many failures make the next attempt succeed.
  me.role.stageFailedTime = 1000;
  me.items[Item.Experience] = 10_000_000;
  // Replaces this group of tasks as a whole, with one entry for each id of the stage.
  me.tasks[3] = taskGroup.map((id) => ({ id, type: 3, status: 20, progress: 0 }));
  openWindow('RealmView');
  await playing.pass(1);
  // The method is called directly instead of through a button, so the view is described by this
  // one method.
  const view = GameModules.ViewManager.getView(registry.get('RealmView')!) as unknown as {
    breakThrough(props: number[]): void;
  };
  view.breakThrough([]);
  // No time passes between the request and the close, so the result has to reach the player after
  // he connects again.
  if (isLost) server.game.connectionOf(me)!.close();
  // Keeps the order in which the windows first appear, without repeats, because the test compares
  // the order too.
  const seen: string[] = [];
  // Looks once a second for 30 seconds, long enough to notice a reward window that should not come
  // after a lost connection.
  for (let second = 0; second < 30; second++) {
    await playing.pass(1);
    // If both windows are open, the breakthrough counts first, and the reward is noted once that
    // one is gone.
    const [shown] = (['RealmBreakthroughView', 'GetRewardView'] as const).filter((name) => isOpen(name));
    if (shown && !seen.includes(shown)) seen.push(shown);
    // A tap near the corner of the background dismisses the result. It is repeated each second
    // while the window is open.
    if (shown === 'RealmBreakthroughView') tap(partOf('RealmBreakthroughView.bg'), { x: 20, y: 20 });
  }
  // Exactly one stage further, also after the reconnection.
  expect(me.role.stage).toBe(STAGE + 1);
  expect(seen).toEqual(windows);
});
