/*
 * Plays the soul hunt end to end against a test server, from entering the wood and summoning to
 * throwing gourds and crafting new ones, and then checks the dungeon catch window and the gauge.
 * One game is started for the whole file, so items, souls and the visit carry over from test to
 * test; counts are therefore mostly compared with a value taken just before the action. Helpers
 * open windows and press buttons directly, while playing.pass lets the game run on. Chance is
 * controlled through luck, which the server reads at each roll.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { maps as lands } from '../../../../content/main/maps';
import { maps as woods } from '../../../../content/soulHunt/maps';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { EntityType } from '../../../battle/entity/BattleEntityData';
import { GameMap } from '../../../battle/map/GameMap';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, Group, resources, TouchEvent } from '../../../engine';
import type { SentSummon } from '../../../growth/petSouls/messages';
import { SocketClient, SocketState } from '../../../net/socket/SocketClient';
import { closeWindow } from '../../../ui/entries';
import { tap } from '../../../ui/testStage';
import { isOpen, windowOf } from '../../../ui/windows';
import { DungeonPetSoulCatchBar } from './DungeonPetSoulCatchBar';
import type { DungeonPetSoulComposeMainView } from './DungeonPetSoulComposeMainView';
import { SoulState } from './rules';
import { woodScene } from './wood';

const [WOOD, INCENSE, GOURD, SAND] = [200_021, 258, 27_021, 27_030];
let playing: Playing;
/**
 * The closure passed to startPlaying reads this variable on every roll, so a test can change the
 * odds midway: 0 makes a throw succeed and 0.999 makes it fail.
 */
let luck = 0.5;
const model = () => GameModules.PetSoulModel;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const view = (name: string) =>
  GameModules.ViewManager.getView(windowOf(name)!) as unknown as BaseEuiView & Record<string, DisplayObject>;
/**
 * Sends the tap event straight to the part, so its size and position do not matter, unlike with
 * tap().
 */
const press = (window: string, part: string) => view(window)[part].dispatchEventWith(TouchEvent.TAP);
const souls = () => [...woodScene()!.mEntityList.values()].filter(({ m_Info }) => m_Info.type === EntityType.PetSoul);
const RESULTS = ['DungeonPetSoulConversionPanel', 'DungeonPetSoulCatchResultView'] as const;
const PANEL = 'DungeonPetSoulMultiCatchPanel';
const HUD = 'DungeonPetSoulMutlMainPanel';

async function goToWood(): Promise<void> {
  // Enters only if the scene or its panel is missing, so a test can call this again without
  // restarting the visit.
  if (!woodScene() || !isOpen(HUD)) GameModules.CommonRaidModel.enterLocalPetSoulMap();
  await playing.pass(6);
}
async function callSouls(): Promise<void> {
  model().cs_pet_soul_summon(INCENSE, 0);
  await playing.pass(1);
}
async function faceSoul(pos: number): Promise<void> {
  // Opens the catch window without the walk that onFindPath would need.
  GameModules.ViewManager.open(windowOf(PANEL)!, model().getSummonPetSoulData(pos));
  await playing.pass(0.5);
}

beforeAll(async () => {
  playing = await startPlaying({ random: () => luck });
  // Map files are answered from the content modules while InitMapData runs. A name that matches no
  // map gets the first land map, so loading does not fail.
  vi.spyOn(resources, 'has').mockReturnValue(true);
  vi.spyOn(resources, 'load').mockImplementation(async (name) => {
    const map = [...lands, ...woods].find(({ file }) => name.startsWith(`${file}/`)) ?? lands[0];
    return JSON.stringify(map.data) as never;
  });
  await GameMap.InitMapData();
  // The stubs serve the map data only; from here on the real resource methods are back.
  vi.restoreAllMocks();
  const battleGroup = Object.assign(new Group(), { width: 720, height: 1280 });
  playing.stage.addChild(battleGroup);
  GameMap.Init(battleGroup);
  await playing.gm('level 60');
  await playing.pass(2);
  for (const [item, has] of [
    [Item.Jade, 5000],
    [INCENSE, 50],
    [GOURD, 500],
  ])
    await playing.gm(`give ${item} ${has}`);
});
// Undoes what an earlier test may have left behind: its luck, its server trouble, an open catch
// window or a visit that has ended.
beforeEach(async () => {
  luck = 0.5;
  playing.server.trouble = {};
  closeWindow(PANEL);
  await goToWood();
});

test('in the forest the player sees others, and summons souls that only he can see', async () => {
  expect([isOpen(HUD), playing.me.map.mapId]).toEqual([true, WOOD]);
  expect(woodScene()!.getMainRole()!.m_Info.mSpeedBuff).toBe(1.5);
  expect([...woodScene()!.mEntityList.values()].filter(({ m_Info }) => m_Info.dbid).length).toBeGreaterThan(2);
  const before = count(INCENSE);
  // Without its picture, the button has no size.
  const button = Object.assign(view(HUD).useBtn, { width: 60, height: 60 });
  tap(button);
  // Polls in small steps so that the second tap follows as soon as the five souls appear, while it
  // still counts as a quick one.
  await vi.waitFor(async () => {
    await playing.pass(0.1);
    expect(souls()).toHaveLength(5);
  });
  tap(button);
  await playing.pass(1);
  expect([isOpen('WarnWin'), before - count(INCENSE)], 'a quick second tap dismisses no soul').toEqual([false, 1]);
  // Dismissing the remaining souls asks for confirmation, and they stay after a refusal.
  press(HUD, 'useBtn');
  await playing.pass(1);
  expect(isOpen('WarnWin')).toBe(true);
  closeWindow('WarnWin');
  await playing.pass(1);
  expect(before - count(INCENSE)).toBe(1);
});

test('entering the forest again does not remove the player from it', async () => {
  // EnterNormapMap would take the player back to the normal map; the spy shows that entering twice
  // does not go through it.
  const leaves = vi.spyOn(GameModules.CommonRaidModel, 'EnterNormapMap');
  GameModules.CommonRaidModel.enterLocalPetSoulMap();
  await playing.pass(6);
  expect([isOpen(HUD), woodScene()?.mMapId, playing.me.map.mapId]).toEqual([true, WOOD, WOOD]);
  expect(leaves).not.toHaveBeenCalled();
  leaves.mockRestore();
});

test('an escaped soul gains loyalty, a caught one is given once, and a duplicate is converted', async () => {
  await goToWood();
  luck = 0;
  await callSouls();
  const { id } = model().getSummonPetSoulData(0)!;
  // Takes the soul away from the player on the server, so that the first catch below counts as new
  // and is not converted.
  playing.server.step(playing.me.id, ({ player }) => {
    player.petSouls.souls = player.petSouls.souls.filter((soul) => soul.id !== id);
  });
  await faceSoul(0);
  // The first throw must fail. The second press comes while it is still running and must be
  // ignored, so round is 1 and not 2.
  luck = 0.999;
  press(PANEL, 'useBtn');
  await playing.pass(0.2);
  press(PANEL, 'useBtn');
  await playing.pass(20);
  expect([model().getLoyalty(id), model().getSummonPetSoulData(0)?.round], 'only one throw at a time').toEqual([3, 1]);
  expect(isOpen(PANEL)).toBe(true);
  luck = 0;
  press(PANEL, 'useBtn');
  await playing.pass(20);
  expect([model().checkHavePetSoul(id), isOpen('DungeonPetSoulCatchResultView'), isOpen(PANEL)]).toEqual([
    true,
    true,
    false,
  ]);
  // Catching resets the loyalty from 3 to 0, and one of the five souls has left the map.
  expect([model().getLoyalty(id), souls().length]).toEqual([0, 4]);
  closeWindow('DungeonPetSoulCatchResultView');
  const before = count(Item.PetSoulDew);
  await faceSoul(1);
  press(PANEL, 'useBtn');
  await playing.pass(1);
  // Closing the window skips the animation.
  press(PANEL, 'closeBtn');
  await playing.pass(0.5);
  expect([isOpen('DungeonPetSoulConversionPanel'), isOpen(PANEL), count(Item.PetSoulDew) > before]).toEqual([
    true,
    false,
    true,
  ]);
  closeWindow('DungeonPetSoulConversionPanel');
  // Here the window closes before the server has replied, whereas above it closed after the reply,
  // during the animation.
  await faceSoul(2);
  press(PANEL, 'useBtn');
  closeWindow(PANEL);
  await playing.pass(1);
  expect(
    isOpen('DungeonPetSoulConversionPanel'),
    'the result is shown also if the window was closed before the reply',
  ).toBe(true);
  closeWindow('DungeonPetSoulConversionPanel');
});

test('a fleeing soul leaves sand', async () => {
  await callSouls();
  await faceSoul(0);
  const before = count(SAND);
  // The gourd fails first, and then the soul flees.
  const rolls = [0.999, 0, 0];
  vi.spyOn(playing.server, 'random').mockImplementation(() => rolls.shift() ?? 0.5);
  press(PANEL, 'useBtn');
  await playing.pass(0.5);
  vi.restoreAllMocks();
  await playing.pass(20);
  expect(model().getSummonPetSoulData(0)?.state).toBe(SoulState.Fled);
  expect([isOpen(PANEL), isOpen('DungeonPetSoulCatchFailedView'), count(SAND) > before]).toEqual([false, true, true]);
  closeWindow('DungeonPetSoulCatchFailedView');
});

test.each(['refused', 'silent'] as const)('after an answer that is %s every button works again', async (trouble) => {
  const { server, pass } = playing;
  // A refusal arrives at once, but after silence the client has to wait before it releases the
  // button, hence the longer pass.
  const waits = trouble === 'silent' ? 20 : 1;
  luck = 0;
  await callSouls();
  await faceSoul(0);
  server.trouble = { petSoulCatch: trouble, petSoulSummon: trouble, buy: trouble };
  press(PANEL, 'useBtn');
  await pass(waits);
  expect(model().getSummonPetSoulData(0)?.state).toBe(SoulState.Free);
  // Only the trouble with catching ends here, so the same button must now succeed while summoning
  // and buying still fail.
  server.trouble = { petSoulSummon: trouble, buy: trouble };
  press(PANEL, 'useBtn');
  await pass(20);
  expect(model().getSummonPetSoulData(0)?.state).toBe(SoulState.Caught);
  for (const window of RESULTS) closeWindow(window);

  // No soul is left that would need a confirmation.
  for (const soul of model().getSummonInfoData()) soul.state = SoulState.Caught;
  // A later end time proves that the second press really summoned new souls.
  const called = model().getSummonEndTime();
  await pass(0.5);
  press(HUD, 'useBtn');
  await pass(waits);
  // Summoning works again from here, while buying stays broken for the crafting steps below.
  server.trouble = { buy: trouble };
  press(HUD, 'useBtn');
  await pass(1);
  expect(model().getSummonEndTime()).toBeGreaterThan(called);

  await playing.gm(`give ${SAND} 100`);
  GameModules.ViewManager.open(windowOf('DungeonPetSoulComposeMainView')!, 2);
  await pass(0.5);
  press('DungeonPetSoulComposeMainView', 'btnCompose');
  await pass(waits);
  server.trouble = {};
  const before = count(GOURD);
  press('DungeonPetSoulComposeMainView', 'btnCompose');
  await pass(4);
  expect(count(GOURD)).toBe(before + 1);
  closeWindow('GetRewardView');
  press('DungeonPetSoulComposeMainView', 'btnCompose');
  // Short enough to close the window while the crafting animation is still running; the reward
  // must appear all the same.
  await pass(0.4);
  closeWindow('DungeonPetSoulComposeMainView');
  await pass(0.2);
  expect(isOpen('GetRewardView'), 'the player leaves during the animation').toBe(true);
  closeWindow('GetRewardView');
});

test('the craftable amount is updated while the window is open', async () => {
  const name = 'DungeonPetSoulComposeMainView';
  await playing.gm(`give ${SAND} 5`);
  GameModules.ViewManager.open(windowOf(name)!, 2);
  await playing.pass(0.5);
  await playing.gm(`give ${SAND} 10`);
  await playing.pass(0.5);
  const { labShowCount, numInput } = view(name) as unknown as DungeonPetSoulComposeMainView;
  // One gourd takes 5 sand. With 15 sand the label reads "15/5" and the input allows 3; with 14 it
  // would allow only 2.
  expect(labShowCount.text).toBe(`${count(SAND)}/5`);
  expect(numInput.data.maxNum).toBe(Math.floor(count(SAND) / 5));
  closeWindow(name);
});

test('if the time of the souls ends during a throw, its animation still finishes', async () => {
  const { pass } = playing;
  luck = 0;
  // Shortens the lifetime in the server's own table and restores it right after the summon, so
  // only these souls expire early.
  const call = playing.context().tables.PetSoulCallRateConfig![INCENSE] as { seconds: number };
  const { seconds } = call;
  call.seconds = 4;
  await callSouls();
  call.seconds = seconds;
  const { id } = model().getSummonPetSoulData(0)!;
  await faceSoul(0);
  press(PANEL, 'useBtn');
  // Runs well past the 4 seconds, so the souls time out while the throw is being shown. The catch
  // must still count, and the map must end up empty.
  await pass(20);
  expect(model().checkHavePetSoul(id)).toBe(true);
  expect([isOpen(PANEL), souls().length]).toEqual([false, 0]);
  for (const window of RESULTS) closeWindow(window);
});

test('a lost connection ends only the visit, and midnight changes nothing', async () => {
  const { server, pass } = playing;
  await callSouls();
  // Moves the clock forward by 24 hours, which crosses midnight whatever the time of the run.
  vi.setSystemTime(Date.now() + 86_400_000);
  await pass(2);
  await callSouls();
  expect([isOpen(HUD), souls().length]).toEqual([true, 5]);
  await faceSoul(0);
  luck = 0;
  const gourds = count(GOURD);
  press(PANEL, 'useBtn');
  // The connection closes directly after the press, so it is open whether the throw reached the
  // server. The checks below accept both outcomes but require them to be consistent.
  server.game.connectionOf(playing.me)!.close();
  await pass(2);
  SocketClient.ins().connect('127.0.0.1:1');
  await pass(3);
  const stateOf = (summon: readonly SentSummon[]) => summon.map(({ id, state }) => [id, state]);
  expect(SocketClient.ins().GetSocketState()).toBe(SocketState.Verified);
  // After the reconnect the client must hold the same souls in the same states as the server.
  expect(stateOf(model().getSummonInfoData())).toEqual(stateOf(playing.me.soulHunt.summon));
  // Either the throw took place, or the gourd was not used.
  const isMade = playing.me.soulHunt.summon[0].state === SoulState.Caught;
  expect(gourds - count(GOURD)).toBe(isMade ? 1 : 0);
  // The lost connection has closed all windows.
  closeWindow(HUD);
  await goToWood();
  // A throw that took place has removed one soul from the map; otherwise all five are drawn again.
  expect(souls().length).toBe(isMade ? 4 : 5);
});

const SOUL = 64_033;
// Each row gives the result code, the attempts used, the rewards, the window that must be open at
// the end and the part that must be visible in it.
test.each([
  ['the caught soul', 3, 3, [{ id: SOUL, count: 1 }], 'DungeonPetSoulCatchResultView', 'groupSuccess'],
  [
    'the replacement of a soul that the player already owns',
    3,
    3,
    [{ id: Item.PetSoulDew, count: 5 }],
    'DungeonPetSoulConversionPanel',
    'petSoulItem',
  ],
  ['a failure after the last attempt', 2, 3, [], 'DungeonPetSoulCatchResultView', 'groupFailed'],
  ['another attempt at the same soul', 1, 2, [], 'DungeonPetSoulCatchPanel', 'useBtn'],
] as const)('in the dungeon, the result of a throw is %s', async (_what, result, catchCount, rewards, window, part) => {
  await playing.gm(`give ${SOUL} 1`);
  const [uid, time] = [7, playing.server.now() + 60_000];
  const attempt = {
    uid,
    index: 0,
    mapId: 20_002,
    monsterId: 1,
    petSoulID: SOUL,
    maxCatchCount: 3,
    maxLoyalty: 6,
    time,
  };
  const model = GameModules.DungeonRaidModel;
  // The catch ends with result 3 or with the third attempt. The row with result 1 and two attempts
  // is the only one that goes on.
  const isOver = result === 3 || catchCount === 3;
  // Stands in for the model after the reply: no current catch once it is over, otherwise the same
  // attempt with its new counts.
  vi.spyOn(model, 'getCatching').mockReturnValue(isOver ? undefined : { ...attempt, catchCount, loyalty: 2 });
  const leave = vi.spyOn(model, 'sendLeaveCatch').mockReturnValue();
  GameModules.ViewManager.open(windowOf('DungeonPetSoulCatchPanel')!, { ...attempt, catchCount: 0, loyalty: 0 });
  await playing.pass(0.5);
  const throws = vi.spyOn(model, 'sendStartCatch').mockReturnValue();
  // Three presses in a row: the first starts a throw, and the other two must have no effect until
  // the reply arrives.
  for (const part of ['useBtn', 'useBtn', 'giveupBtn']) press('DungeonPetSoulCatchPanel', part);
  await playing.pass(0.5);
  expect([throws.mock.calls.length, isOpen('WarnWin')], 'the player cannot give up during a throw').toEqual([1, false]);
  dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE, { result, catchCount, loyalty: 2, rewards: [...rewards], jump: true });
  // The server finishes the catch before the animation ends.
  dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE);
  await playing.pass(3);
  expect([isOpen(window), view(window)[part].visible]).toEqual([true, true]);
  expect(isOpen('DungeonPetSoulCatchPanel')).toBe(!isOver);
  for (const each of ['DungeonPetSoulCatchPanel', ...RESULTS] as const) closeWindow(each);
  // Only an unfinished catch has to be left explicitly; after the end, closing the window sends
  // nothing.
  expect(leave, 'closing the window releases the soul for other players').toHaveBeenCalledTimes(isOver ? 0 : 1);
  vi.restoreAllMocks();
});

test('the bar rises in sections of different lengths and lights the fires that it passes', async () => {
  const bar = new DungeonPetSoulCatchBar();
  playing.stage.addChild(bar);
  // The sections are 17, 33 and 34 long, so the gauge is not proportional to the number of fires.
  expect([1, 2, 3, 0].map((fires) => bar.getValueByCount(fires, false))).toEqual([17, 50, 84, 0]);
  const ended = vi.fn();
  bar.playCatchAnimation2(false, null, 2, ended);
  await playing.pass(0.3, 60);
  expect(ended).not.toHaveBeenCalled();
  await playing.pass(2, 60);
  // Two fires stop the gauge at 50, with the first two lit and the third still dark.
  expect([ended.mock.calls.length, bar.valueLab.text, [0, 1, 2].map((i) => bar.isLit(i))]).toEqual([
    1,
    '50%',
    [true, true, false],
  ]);
  bar.playCatchAnimation(true, 4, ended);
  bar.stopAnimation();
  await playing.pass(6, 60);
  // The count stays at 1 from the first animation: one that is stopped does not report its end,
  // even much later.
  expect(ended).toHaveBeenCalledTimes(1);
  bar.removeFromParent();
});
