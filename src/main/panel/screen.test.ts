/*
 * Checks the main screen on a test stage with a tiny configuration and spies in place of a server.
 * Time moves only through frame.advance, so each test opens the screen, lets animations run for a
 * chosen time and then reads the state of the parts. MainPanelHelper chooses between two layouts
 * and handles reconnection, while messages on MessageCenter drive later updates. The setup before
 * each test closes all windows, clears storage and renews the spies, but changes to Config,
 * GameMap and GMModel last until a test takes them back.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { GameMap } from '../../battle/map/GameMap';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { Util } from '../../core/util/Util';
import { BaseEuiView, type WindowClass } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { type ArrayCollection, frame, Group, Point, storage } from '../../engine';
import * as features from '../../features';
import { AppInfo } from '../../launcher/app/AppInfo';
import { ValhallaEditorTactical } from '../../modes/valhalla/editor';
import { HttpLogic } from '../../net/http/HttpLogic';
import { Interruptions } from '../../ui/interruptions';
import { startUi, tap } from '../../ui/testStage';
import { GMModel } from './GMModel';
import { MainPanel } from './MainPanel';
import { MainPanelHelper } from './MainPanelHelper';
import { MainPanelNew } from './MainPanelNew';
import { uncover } from './moments/cover';
import { MainPopupEmojiPanel } from './popups/MainPopupEmojiPanel';

/**
 * Storage key for the layout: "1" selects MainPanelNew, while "2" or nothing selects MainPanel.
 * With nothing stored, opening the screen writes "0".
 */
const KEY = '00Use_New_MainPanel';

/**
 * An empty window that stands for any window lying over the main screen.
 */
class Other extends BaseEuiView {}

// Holds just the entries these tests read. The texts combine into the expected labels: "{0}级" and
// "炼气" give "1级·炼气", and "万" is the unit for ten thousand.
startUi(
  { ...features, Other },
  {
    LanguageConfig: { 30020021: { cn: '{0}级' }, 1: { cn: '炼气' }, 30020170: { cn: '万' } },
    RoleStageConfig: { 1: { name: 1, levelMax: 9, taskGroup: [] } },
    RoleLevelConfig: { 1: { exp: 40 }, 2: { exp: 2_000_000 } },
    SystemConfig: {},
    ConstConfig: {},
  },
);
const { ViewManager: views, RoleModel: role, PlayerInfoModel: player } = GameModules;
const log = vi.fn();
/**
 * Lists the open windows in a fixed order, so expectations do not depend on which was opened
 * first.
 */
const shown = (): string[] =>
  [MainPanel, MainPanelNew, Other].filter((type) => views.isShow(type)).map(({ name }) => name);

beforeEach(() => {
  views.closeAll();
  frame.advance(1000);
  storage.clear();
  Object.assign(AppInfo, { ckState: false });
  // Must come before the spies below, which it would otherwise remove again. The log function is
  // cleared on its own, so counts start at zero.
  vi.restoreAllMocks();
  log.mockClear();
  vi.spyOn(HttpLogic, 'getInst').mockReturnValue({ UserRecordLog: log } as never);
  // No map is ever entered here, so the cover over the screen stays until a test calls uncover or
  // its time runs out.
  vi.spyOn(GameModules.CommonRaidModel, 'EnterNormapMap').mockImplementation(() => {});
  // A kungfuId other than 0 lets the main screen open directly instead of the choice of a way.
  Object.assign(role, { roleInfo: { kungfuId: 1, subJob: 0, stage: 1, kungfus: {} } });
});

test('news wait until the map is visible', () => {
  // Removes a cover left by an earlier test and lets its waiting news pass before the spy starts
  // counting.
  uncover();
  frame.advance(1000);
  const news = vi.spyOn(GameModules.SlapPicModel, 'CheckPopupSlapPicView').mockImplementation(() => {});
  MainPanelHelper.openMainPanel();
  frame.advance(1000);
  expect(news).not.toHaveBeenCalled();
  uncover();
  frame.advance(400);
  expect(news).toHaveBeenCalledTimes(1);
});

describe('the layout of the main screen', () => {
  test.each([
    [null, 'MainPanel', '0'],
    ['2', 'MainPanel', '2'],
    ['1', 'MainPanelNew', '1'],
  ])('for the setting %s', (chosen, panel, kept) => {
    if (chosen) storage.setItem(KEY, chosen);
    MainPanelHelper.openMainPanel();
    expect([shown(), storage.getItem(KEY)]).toEqual([[panel], kept]);
    expect([MainPanelHelper.isShow(), MainPanelHelper.isShowRoleBtn()]).toEqual([true, chosen === '1']);
  });

  test('can change while the game runs', () => {
    MainPanelHelper.openMainPanel();
    storage.setItem(KEY, '1');
    // The stored value has no effect until the restart, which must also close the old layout,
    // since only the new one may be listed.
    MainPanelHelper.restart();
    frame.advance(1000);
    expect(shown()).toEqual(['MainPanelNew']);
    expect(log).toHaveBeenCalledTimes(1);
  });
});

test('a reconnection closes all windows, unless a game is running or an editor is open', () => {
  const won = vi.fn();
  MessageCenter.ins().addListener('RECONNET_SUCCESS', won, won);
  const reconnect = (): string[] => {
    // Opened anew for each reconnection, so its presence afterwards shows whether windows were
    // closed.
    views.open(Other);
    MainPanelHelper.closeOldWindows();
    MainPanelHelper.reConnetOpenMainPanel();
    frame.advance(1000);
    return shown();
  };
  const games = [new Interruptions(new Other()), new Interruptions(new Other())];
  for (const game of games) game.begin();
  // One of two games ends, but the other still runs, so the windows must stay. They close only
  // after the last has ended.
  games[0].end();
  expect(reconnect()).toEqual(['MainPanel', 'Other']);
  games[1].end();
  expect(reconnect()).toEqual(['MainPanel']);
  AppInfo.testMode = true;
  views.open(ValhallaEditorTactical);
  expect(reconnect()).toEqual(['MainPanel', 'Other']);
  // Each of the three reconnections reports success once, whether or not it closed the windows.
  expect([views.isShow(ValhallaEditorTactical), won.mock.calls.length]).toEqual([true, 3]);
});

test('the previous picture covers a main screen without a map, but not for ever', () => {
  const covers = (): number => LayerManager.UI_Main_Up.numChildren;
  MainPanelHelper.openMainPanel();
  frame.advance(1000);
  expect(covers()).toBe(1);
  MainPanelHelper.reConnetOpenMainPanel();
  // No map has come in the meantime, so elapsed time alone must have removed the cover, including
  // after a reconnection.
  frame.advance(3500);
  expect(covers()).toBe(0);
});

test('a player without a kung fu way must choose one first; in the review version it is chosen automatically', () => {
  role.roleInfo!.kungfuId = 0;
  const open = vi.spyOn(views, 'open');
  // Calls the callback at once, as if the server had agreed. Without this the automatic choice
  // would not go on to open the main screen.
  const send = vi.spyOn(role, 'sendKungfuSwitch').mockImplementation((_way, _gender, done) => done?.());
  vi.spyOn(role, 'checkCloseRoleViewAB').mockReturnValue(false);
  MainPanelHelper.openMainPanel();
  // Only the first opened window counts here: the choice must come before anything else.
  expect([open.mock.calls[0][0], log.mock.calls]).toEqual([registry.get('RoleCreateView'), [[200, 8, true]]]);
  AppInfo.ckState = true;
  MainPanelHelper.openMainPanel();
  expect(send.mock.calls[0].slice(0, 2)).toEqual([4, 0]);
  expect(views.isShow(MainPanel)).toBe(true);
});

describe('the main screen', () => {
  // Lets the opening animation finish, so tests that use this start from a settled screen.
  const open = (): MainPanel => {
    MainPanelHelper.openMainPanel();
    frame.advance(2000);
    return views.getView(MainPanel as WindowClass) as MainPanel;
  };

  test('has no space for buttons without a window', () => {
    // Taken before the spy, so the mock can pass on all other names. It denies a single window,
    // and goes away once the screen has been built.
    const { has } = registry;
    const spy = vi.spyOn(registry, 'has');
    spy.mockImplementation((name) => name !== 'MainInvestGamePanel' && has.call(registry, name));
    const screen = open();
    spy.mockRestore();
    const built = screen.entry('arenaBtn')!;
    // The entry without a window still exists but was not put on the stage. A missing entry would
    // give undefined, which does not equal null here.
    expect([built.stage, screen.entry('groupInvestGame')?.stage]).toEqual([screen.stage, null]);
    // A hidden button that still took part in the layout would leave a gap in the column.
    expect(screen.leftGroup.children.every(({ visible, includeInLayout }) => visible === includeInLayout)).toBe(true);
  });

  test('shows level and experience, with large numbers in short form', () => {
    const screen = open();
    expect(screen.roleStageLabel.text).toBe('1级·炼气');
    const { expProgressBar: bar } = screen.expProgressBar;
    // The first value appears at once. Then 1000 of the same 3015 starts from the old 900 and
    // rolls up, while a changed maximum of 3130 means a new level, so the bar begins directly at
    // 5.
    for (const [exp, maxExp, begins] of [
      [900, 3015, 900],
      [1000, 3015, 900],
      [5, 3130, 5],
    ]) {
      screen.expProgressBar.data = { value: exp, maxValue: maxExp };
      expect([bar.animationValue, bar.proLab!.text], 'a new level begins with its own value').toEqual([
        begins,
        `${begins}/${maxExp}`,
      ]);
      // Lets the bar reach its value, so the next round starts from rest.
      frame.advance(1000);
    }
    vi.spyOn(player, 'getPlayerExp').mockReturnValue({ exp: 1_500_000, maxExp: 2_000_000 });
    MessageCenter.ins().dispatch(MessageDef.PLAYER_LEVEL_UPDATE);
    frame.advance(20);
    const shown = () => screen.expProgressBar.expProgressBar.proLab!.text;
    // Both numbers are divided by ten thousand: 1,500,000 becomes 150 and 2,000,000 becomes 200.
    expect(shown()).toBe('150万/200万');
    // A levelMax of 0 together with a task in taskGroup puts the player at the end of his stage,
    // where experience no longer leads to a level.
    GameModules.Config.RoleStageConfig = { 1: { taskGroup: [1], levelMax: 0 } } as never;
    vi.spyOn(player, 'getPlayerExp').mockReturnValue({ exp: 70_249, maxExp: 5625 });
    MessageCenter.ins().dispatch(MessageDef.PLAYER_LEVEL_UPDATE);
    frame.advance(20);
    expect(shown(), 'the next step is a breakthrough').toContain('突破境界');
  });

  test('celebrates a new level when no window, no clouds and no other map hide the player', async () => {
    open();
    const heard = vi.spyOn(GameModules.SoundManager, 'PlayEffect').mockReturnValue(undefined as never);
    // Counts all level-up sounds since the start of the test, so the expected numbers add up. The
    // await lets waiting promise callbacks run before the count.
    const celebrations = async (): Promise<number> => {
      frame.advance(1000);
      await Promise.resolve();
      return heard.mock.calls.filter(([name]) => name === 'common_levelup_2_mp3').length;
    };
    views.open(Other);
    MessageCenter.ins().dispatch(MessageDef.PLAY_LEVEL_UP_EFFECT);
    const before = await celebrations();
    views.close(Other);
    // Held back under the window, then played once after closing. The third count shows that it
    // does not repeat.
    expect([before, await celebrations(), await celebrations()]).toEqual([0, 1, 1]);
    // The smallest map the screen can ask. Type 2 acts as another map and type 1 as the one where
    // the celebration may play.
    const at = (mFbType: number) => ({ mFbType, getMainRole: () => undefined }) as never;
    const map = vi.spyOn(GameModules.RaidMgr, 'mMapRaid', 'get').mockReturnValue(at(2));
    MessageCenter.ins().dispatch(MessageDef.PLAY_LEVEL_UP_EFFECT);
    expect(await celebrations()).toBe(1);
    const clouds = new Group();
    LayerManager.UI_Loading.addChild(clouds);
    map.mockReturnValue(at(1));
    // The event sent on the other map is still waiting. Returning does not release it while the
    // clouds lie above, and only their removal brings the count to 2.
    MessageCenter.ins().dispatch(MessageDef.MAINPANEL_MAP_UPDATE);
    expect(await celebrations()).toBe(1);
    clouds.removeFromParent();
    expect(await celebrations()).toBe(2);
  });

  test('shows the combat power even if it changes while the screen opens', () => {
    MainPanelHelper.openMainPanel();
    // Stops in the middle of the opening, so the power message meets an animation that is still
    // running. The cell must nevertheless end visible and at full scale.
    frame.advance(100);
    MessageCenter.ins().dispatch(MessageDef.MAINPANEL_POWER_REFRESH, 123);
    frame.advance(2000, 20);
    const { powerCell } = views.getView(MainPanel as WindowClass) as MainPanel;
    expect([powerCell.visible, powerCell.scaleX]).toEqual([true, 1]);
  });

  test('replaces half of the equipment slots by the second row of buttons', () => {
    const screen = open();
    const slots = () => screen.equipPanel.slotGroup.children.filter(({ visible }) => visible).length;
    expect([screen.isShowRoleBtn, slots()]).toEqual([false, 12]);
    tap(screen.middleBottomBtnGroup.arrowBtn);
    expect([screen.isShowRoleBtn, slots(), screen.middleBottomBtnGroup.lockBtn1.visible]).toEqual([true, 6, true]);
  });

  test('adds an item without a slot immediately, without an animation', () => {
    const landed = vi.fn();
    open().flyEquipIconAnim({ type: 99 } as never, new Point(), false, landed);
    // No time passes before this check, so the callback must have run within the call itself.
    expect(landed).toHaveBeenCalledTimes(1);
  });

  test('hides its panels to show the map until the next touch', () => {
    const screen = open();
    const looks = () => [screen.topGroup, screen.bottomGroup].map(({ visible }) => visible);
    // Remembered before hiding, because hideUI sets it to 0 and the touch must bring back exactly
    // this value.
    const { bottom } = screen.battleGroupParent;
    // A map 100 lower than the screen makes the limit visible: without it the battle area would
    // fill the whole height.
    GameMap.MAX_HEIGHT = screen.height - 100;
    screen.hideUI();
    expect([...looks(), screen.battleGroupParent.bottom]).toEqual([false, false, 0]);
    frame.advance(20);
    expect(screen.battleGroup.height, 'no more than the map').toBeCloseTo(GameMap.MAX_HEIGHT);
    screen.stage!.touches.begin(1, 300, 300);
    screen.stage!.touches.end(1, 300, 300);
    expect([...looks(), screen.battleGroupParent.bottom, screen.battleGroup.scaleX]).toEqual([true, true, bottom, 1]);
    // The limit is static and would otherwise reach the following tests.
    GameMap.MAX_HEIGHT = 0;
  });

  test('in the new layout hides its additional buttons too, and marks one of them for each reason', () => {
    storage.setItem(KEY, '1');
    MainPanelHelper.openMainPanel();
    frame.advance(2000);
    const screen = views.getView(MainPanelNew as WindowClass) as MainPanelNew;
    const dots = () => screen.equipBtn.children.some(({ name, visible }) => name === 'redPoint' && visible);
    // The first reason for a dot comes from RedManager. It is switched off again before the
    // second, so the two cannot hide each other.
    const birthday = vi.spyOn(GameModules.RedManager, 'getKeyRedStatu').mockReturnValue(true);
    frame.advance(1000);
    expect(dots()).toBe(true);
    birthday.mockReturnValue(false);
    vi.spyOn(registry.get('DisguiseMainView')!, 'CheckToukuiEquipRed').mockReturnValue(true);
    // Traces a helmet to its look: item 2 has an asset with param 3, which is a fashion of type
    // 302. Item 1 has no asset entry, so it gives no dot although the check reports something new.
    const [PLAIN, DECORATED, LOOK] = [1, 2, 3];
    const worn = vi.spyOn(GameModules.EquipModel, 'getMapEquipInfo').mockReturnValue({ id: PLAIN } as never);
    Object.assign(GameModules.Config, {
      AssetsConfig: { [DECORATED]: { param: LOOK } },
      FashionConfig: { [LOOK]: { type: 302 } },
    });
    frame.advance(1000);
    expect(dots(), 'a helmet without a look has no way to the wardrobe').toBe(false);
    worn.mockReturnValue({ id: DECORATED } as never);
    frame.advance(1000);
    expect(dots()).toBe(true);
    screen.hideUI();
    const { equipBtn, taskLayer, taskGroup } = screen;
    // The task group keeps its own flag and disappears only because the layer around it is hidden.
    expect([equipBtn.parent!, taskLayer, taskGroup].map(({ visible }) => visible)).toEqual([false, false, true]);
  });

  test('can be partly hidden and restored from the console', () => {
    GMModel.onHideMainUI(6);
    expect(GMModel.isNotShowBoxReward, 'nothing changes without an open main screen').toBe(false);
    const { leftGroup, topGroup, equipPanel } = open();
    const looks = () => [leftGroup, topGroup, equipPanel].map(({ visible }) => visible);
    // Each number toggles a part, and the state carries over between calls: 3 hides the left
    // group, 2 the equipment, and repeating both restores them. Number 9 changes none of the three
    // parts.
    const hide = (...numbers: number[]) => {
      for (const number of numbers) GameModules.SendGM(`hideUI ${number}`);
      return looks();
    };
    expect([hide(3), hide(2, 9), hide(3, 2)]).toEqual([
      [false, true, true],
      [false, true, false],
      [true, true, true],
    ]);
    hide(6);
    expect(GMModel.isNotShowBoxReward).toBe(true);
    // The flag is static, so a second toggle returns it to false for later tests.
    hide(6);
  });

  test('turns dark after a pause if the power-saving mode is enabled', () => {
    const rests = vi.spyOn(views, 'open');
    class PowerSavingModePanel extends Other {}
    // Registered by name, because the screen finds this panel through the registry. The pause is
    // set to 5 and the clock then runs for 6000, just past it.
    registry.add({ PowerSavingModePanel });
    Object.assign(GameModules.Config, { ConstConfig: { powerSavingTime: 5 } });
    Util.setPowerSavingSetting(1);
    open();
    frame.advance(6000, 100);
    expect(rests.mock.calls.some(([type]) => type === PowerSavingModePanel)).toBe(true);
    Object.assign(GameModules.Config, { ConstConfig: {} });
  });
});

test('offers purchased emoji for use on the map', () => {
  const face = (id: number, group: number, isSceneUse: number) => ({
    id,
    group,
    icon: '',
    consume: group > 1 && [{}],
    isSceneUse,
  });
  Object.assign(GameModules.Config, {
    EmojiConfig: { 1: face(1, 1, 1), 2: face(2, 2, 1), 3: face(3, 2, 1), 4: face(4, 1, 0) },
    EmojiGroupConfig: { 1: { isLinkage: 0 }, 2: { isLinkage: 1 } },
  });
  GameModules.FashionModel.initData({ fashion: {}, activateFashion: [], fashionData: [], emojis: { 2: [3] } });
  const { listEmoji } = views.open(MainPopupEmojiPanel)!;
  // Emoji 1 is free and 3 is owned through group 2. Emoji 2 belongs to the same group but was not
  // bought, and 4 is free but not meant for the map.
  expect((listEmoji.dataProvider as ArrayCollection).source).toEqual([1, 3]);
});
