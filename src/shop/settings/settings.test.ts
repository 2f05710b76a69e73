/*
 * Drives the settings models and windows against a sandbox server and checks the tips, the stored
 * state and the requests that result. One session serves all tests in order, so the name, the jade
 * and the birthday carry over from one test to the next. For this reason jade is compared as a
 * difference. Requests to the sandbox are answered only while playing.pass lets time run, so
 * assertions about answers follow such a call.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { peopleOf } from '../../../sandbox/bots/people';
import { makePiece } from '../../../sandbox/equip/pieces';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { Util } from '../../core/util/Util';
import { TapEffectLayer } from '../../core/view/LayerManager';
import { storage, system } from '../../engine';
import * as features from '../../features';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RequestId } from '../../net/protocol/messages';
import { SocketClient } from '../../net/socket/SocketClient';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { PowerSavingModePanel } from './PowerSavingModePanel';
import { RenameView } from './RenameView';
import { decodeRecord, encodeRecord } from './record';
import { SettingModel } from './SettingModel';
import { SettingView } from './SettingView';

let playing: Playing;
const settings = () => GameModules.SettingModel;
const tips = vi.fn();

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 20');
  // Replaces the tips with one mock for the whole file, so that tests can compare the language ids
  // in the order of their appearance.
  vi.spyOn(GameModules.UserTips, 'showTipsByLangId').mockImplementation(tips);
});
beforeEach(() => {
  GameModules.ViewManager.closeAllPopUp();
  tips.mockClear();
});

afterEach(() => {
  // Templates are chosen by the runtime, so a host set by one test must not reach the next, even
  // when an assertion has failed.
  system.runtime = 'web';
});

test('a gift code can be used once, and only one per batch', async () => {
  const jade = GameModules.ItemModel.GetItemCount(Item.Jade);
  for (const code of ['yunyou666', 'YUNYOU666', 'YUNYOU888', 'NONE', 'LANTERN2025']) {
    settings().sendActivityGiftCode(code);
    await playing.pass(0.3);
  }
  // Five codes give only four tips, because an accepted code shows none through this method. Its
  // reward is the 100 jade checked below.
  expect(tips.mock.calls.flat()).toEqual([30031504, 30031524, 30031503, 30031505]);
  expect(GameModules.ItemModel.GetItemCount(Item.Jade) - jade).toBe(100);
});

test('changing the name has a price, and the birthday can be changed once', async () => {
  const jade = GameModules.ItemModel.GetItemCount(Item.Jade);
  const renamed = vi.fn();
  // This name has seven characters and is refused. Only the second call may run the callback and
  // cost 100 jade.
  settings().sendRename('七个字的名字呀', renamed);
  settings().sendRename('云中客', renamed);
  await playing.pass(0.3);
  expect(renamed).toHaveBeenCalledTimes(1);
  // The name must have changed both in the client's model and in the player held by the server.
  expect([GameModules.PlayerInfoModel.playerInfo!.name, playing.me.name]).toEqual(['云中客', '云中客']);
  expect(GameModules.ItemModel.GetItemCount(Item.Jade) - jade).toBe(-100);
  const birthday = async (month: number, day: number) => {
    settings().sendChangeBirth(month, day);
    await playing.pass(0.3);
    return [settings().getBirthMonth(), settings().getBirthDay(), settings().isBirthdayChanged()];
  };
  expect(settings().isBirthdaySet()).toBe(false);
  // April has 30 days, so the 31st is refused and the birthday stays unset as 0 and 0.
  expect(await birthday(4, 31)).toEqual([0, 0, false]);
  // The first valid date does not count as the change. 5/1 then uses it up, and 6/1 leaves 5/1 in
  // place.
  expect(await birthday(4, 30)).toEqual([4, 30, false]);
  expect(await birthday(5, 1)).toEqual([5, 1, true]);
  expect(await birthday(6, 1)).toEqual([5, 1, true]);
});

// A blank name has its own tip. The last name looks like six characters, but the emoji takes two
// UTF-16 units, which gives a string length of seven, and it gets the same tip as the name with
// seven characters.
test.each([
  ['   ', 30032777],
  ['七个字的名字呀', 30031520],
  ['云中一只鹤😀', 30031520],
])('"%s" is refused as a name', async (name, expected) => {
  GameModules.ViewManager.open(RenameView);
  await playing.pass(0.5);
  const view = GameModules.ViewManager.getView(RenameView)!;
  view.input.text = name;
  tap(view.sureBtn);
  expect(tips.mock.calls.flat()).toEqual([expected]);
});

test('the first change stores all settings, and changing the main screen asks for confirmation', async () => {
  const open = async () => {
    GameModules.ViewManager.open(SettingView);
    await playing.pass(0.5);
    return GameModules.ViewManager.getView(SettingView)!;
  };
  const record = () => decodeRecord(playing.me.unlock.settings[1]);
  const view = await open();
  // Nothing has been stored before the first change, and decodeRecord returns no fields for that
  // instead of four times false.
  expect(record()).toEqual({});
  tap(view.criShakeCheck);
  await playing.pass(0.3);
  expect(record()).toEqual({ powerSaving: false, criShake: true, silence: false, newMainPanel: false });
  // This box already stands for the current screen, as newMainPanel is false. Tapping it again
  // must not deselect it.
  tap(view.mode2Box);
  expect([view.mode1Box.selected, view.mode2Box.selected]).toEqual([false, true]);
  tap(view.mode1Box);
  await playing.pass(0.5);
  // Declining puts the selection back, although the tap was on the other box.
  tap(GameModules.ViewManager.getView(WarnWin)!.notBtn);
  expect([view.mode1Box.selected, view.mode2Box.selected]).toEqual([false, true]);
  await playing.pass(0.5);
  tap(view.mode1Box);
  await playing.pass(0.5);
  // Confirming stores the new main panel and also closes the settings window.
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  await playing.pass(0.5);
  expect(record().newMainPanel).toBe(true);
  expect(GameModules.ViewManager.isShow(SettingView)).toBe(false);
});

/**
 * Logs the same player in again without loading the page anew. Static fields, models and local
 * storage survive this, so a test that imitates a fresh page or device must reset them itself
 * before the call.
 */
const enterAgain = async (): Promise<void> => {
  playing.server.game.connectionOf(playing.me)!.close();
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
};

test('the switches for boxes and for blocked players stay as chosen', async () => {
  const { BoxLayerModel: box } = GameModules;
  GameModules.ViewManager.open(SettingView);
  await playing.pass(0.5);
  const view = GameModules.ViewManager.getView(SettingView)!;
  for (const check of [view.seriesModeCheck, view.hideBlockedCheck]) tap(check);
  // As after loading the page again.
  box.isSeriesMode = false;
  // Both fields now hold the opposite of what the taps chose, so the expected values can only come
  // from what was saved.
  SettingModel.IsHideBlockPlayer = true;
  await enterAgain();
  expect([box.isFastMode, box.isSeriesMode, SettingModel.IsHideBlockPlayer]).toEqual([false, true, false]);
});

test('a new device takes over the saved settings, and keeps its own ones later', async () => {
  const { MainPanelHelper } = features;
  const enter = async (): Promise<boolean[]> => {
    await enterAgain();
    return [Util.getPowerSavingSetting() > 0, Util.getCriShakeSetting() > 0, MainPanelHelper.isNewMainPanel()];
  };
  // Writes straight into the server's copy, as if another device had stored these settings.
  playing.me.unlock.settings[1] = encodeRecord({
    powerSaving: true,
    criShake: true,
    silence: false,
    newMainPanel: true,
  });
  // Without local values the saved record has to supply all three settings.
  storage.clear();
  expect(await enter()).toEqual([true, true, true]);
  // Two settings now have local values that differ from the record written above. They must
  // survive the next login, while power saving, which is left alone, stays on.
  Util.setCriShakeSetting(0);
  MainPanelHelper.choose(false);
  expect(await enter()).toEqual([true, false, false]);
});

test('the dark screen closes when its handle is dragged to the end', async () => {
  const { stage, pass } = playing;
  GameModules.ViewManager.open(PowerSavingModePanel);
  await pass(0.5);
  const view = GameModules.ViewManager.getView(PowerSavingModePanel)!;
  const drag = (distance: number) => {
    // The start point is computed for each drag, because the handle returns to x 16 after one that
    // falls short. A distance of 400 is too short, and 415 reaches the end.
    const { x, y } = view.handle.localToGlobal(view.handle.width / 2, view.handle.height / 2);
    stage.touches.begin(1, x, y);
    stage.touches.move(1, x + distance, y);
    stage.touches.end(1, x + distance, y);
  };
  drag(400);
  expect([view.handle.x, view.progress.visible]).toEqual([16, false]);
  // Set high on purpose, so that a value below 1000 afterwards proves that the idle time was
  // restarted.
  TapEffectLayer.idleTouchTime = 5000;
  drag(415);
  await pass(0.5);
  expect(GameModules.ViewManager.isShow(PowerSavingModePanel)).toBe(false);
  expect(TapEffectLayer.idleTouchTime).toBeLessThan(1000);
});

test('another player can be reported once', async () => {
  const other = peopleOf(playing.server, playing.server.newestWorld)[0];
  const done = vi.fn();
  for (const id of [other.id, other.id, playing.me.id]) {
    settings().sendReport(id, 10_001, done);
    await playing.pass(0.3);
  }
  // The tips belong to an accepted report, a repeated one and a report of oneself. Since done runs
  // twice but only one report is accepted, a refusal can call it too.
  expect(tips.mock.calls.flat()).toEqual([30031555, 30031558, 30031559]);
  expect(done).toHaveBeenCalledTimes(2);
});

// The last two columns hold the templates asked for in each host call and the types sent to the
// server after it. In the first case type 1 is switched off, and types 2 and 3 share a template.
// The map in askConsent keeps the last type for a template, so one question for "same" leads to
// [3]. The web host has no place in HOSTS, so no template is found and nothing is asked.
test.each([
  ['that the player has enabled', 'wechat', [1, 2, 3], [['same']], [[3]]],
  ['whose conditions are met', 'wechat', [2, 4], [['same']], [[2]]],
  ['separately for each template on hosts that require it', 'vivo', [2, 5], [['same'], ['own']], [[2], [5]]],
  ['only if it supports them', 'web', [2, 3], [], []],
])('the host asks for permission for messages %s', async (_what, runtime, kinds, asked, told) => {
  // Six equal names, one for each entry of HOSTS, make the result independent of the host's
  // position.
  const templates = (name: string) => Array.from({ length: 6 }, () => name);
  // The level goes into the condition: 99 is out of reach for this player at level 20, which
  // removes type 4.
  const row = (id: number, name: string, level = 1) => ({
    id,
    templateId: templates(name),
    pushCondition: [{ type: 3, value: level, cond: 4 }],
  });
  const SubscribeConfig = {
    1: row(1, 'own'),
    2: row(2, 'same'),
    3: row(3, 'same'),
    4: row(4, 'late', 99),
    5: row(5, 'own'),
  };
  Object.assign(GameModules.Config, { SubscribeConfig });
  system.runtime = runtime as never;
  // Both times must lie within 1 to 9, the range set in the next line, or isWxPushShow would stop
  // the question.
  UserInfo.ServerInfo!.openTime = UserInfo.RegDate = 5;
  Object.assign(AppInfo.params, { wxPushShowTimeAB: [1, 9] });
  // This host accepts every template at once and synchronously, so no time has to pass before the
  // assertions.
  const subscribe = vi.fn((list: string[], accept: (accepted: string[]) => void) => accept(list));
  Object.assign(platform, { subscribe });
  vi.spyOn(settings(), 'getSwitchesByType').mockImplementation((kind) => Number(kind !== 1));
  const send = vi.spyOn(settings(), 'Rpc').mockReset();
  settings().onSubscribeRequest(kinds);
  expect(subscribe.mock.calls.map(([list]) => list)).toEqual(asked);
  expect(send.mock.calls).toEqual(told.map((types) => [RequestId.subscriptions, { types }]));
});

test('the dark screen announces equipment only if automatic opening does not put it on itself', async () => {
  const { OpenBoxAutoSettingModel: automation } = features;
  GameModules.EquipModel.addEquipToOpenList(makePiece(() => 0.5, 901, 1, 1, 12));
  // With nothing worn in place 12, the waiting piece has no rival there.
  delete GameModules.EquipModel.getEquipMapByPlan(0)[12];
  automation.isOpen = true;
  const view = GameModules.ViewManager.open(PowerSavingModePanel)!;
  await playing.pass(0.8);
  // Read while automatic opening is still on, since the same view is checked again after it is
  // switched off.
  const before = view.equipmentGroup.visible;
  automation.isOpen = false;
  await playing.pass(0.8);
  expect([before, view.equipmentGroup.visible]).toEqual([false, true]);
  GameModules.ViewManager.close(PowerSavingModePanel);
});
