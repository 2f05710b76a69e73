/*
 * Plays the fishing scene with a simulated server and compares the client's model and windows with
 * the server's record of the same player. The tests share one player and run in order, so waiting
 * fish, energy and open windows pass from one test to the next. Several tests therefore begin by
 * letting a running cast end and selling what waits. A state that would take long to reach is
 * written straight into the server's record with `step`, and `initData` then gives the client a
 * copy. Time moves on only as far as a test asks through `playing.pass`, which counts in seconds.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { dispatch } from '../../src/core/bus/MessageCenter';
import { MessageDef } from '../../src/core/bus/MessageDef';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { registry } from '../../src/core/modules/registry';
import { LayerManager } from '../../src/core/view/LayerManager';
import { TouchEvent } from '../../src/engine';
import { FishRewardPanel } from '../../src/modes/fishing/catches/FishRewardPanel';
import { durations } from '../../src/modes/fishing/scene/durations';
import { GameServer } from '../../src/net/clock/GameServer';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { tap } from '../../src/ui/testStage';
import { isOpen, openWindow, windowOf } from '../../src/ui/windows';
import { type Room, seatOf } from '../core/rooms';
import { type Playing, startPlaying } from '../testing/playing';
import { wordsOf } from '../testing/robot/screen';
import { TestPlayer } from '../testing/TestPlayer';

/** An old boot, which can only be sold. */
const RELIC = 5401;
let playing: Playing;
/**
 * Looked up at each call, because this line is evaluated before `beforeAll` has started the game.
 */
const model = () => GameModules.FishingModel;
/**
 * This is the client's list. The server keeps its own in `playing.me.fishing`, and some tests
 * compare the two.
 */
const waiting = () => model().fishInfo.fishResult.fishInfos;

/** Sells all waiting fish. */
async function clear(): Promise<void> {
  // The client's list is read again after each second, so the loop ends only when the sale has
  // been answered and no other fish has arrived meanwhile.
  while (waiting().length) {
    model().sendDealFishMutl({ 2: waiting().map(({ uid }) => uid) });
    await playing.pass(1);
  }
}

/**
 * One second is enough for the answer, not for the animation: afterwards the catch is already in
 * `waiting()`, but its panel is still closed.
 */
async function cast(lines = 1): Promise<void> {
  model().sendFishing(lines);
  await playing.pass(1);
}

beforeAll(async () => {
  playing = await startPlaying({ level: 20 });
  model().sendEnterFishMap();
  await playing.pass(6);
});

test('a player casts, sees his catch, keeps it and sells the next one', async () => {
  expect([isOpen('FishMainPanel'), Object.keys(GameModules.RaidMgr.mFishRaid!.mEntityList).length]).toEqual([true, 4]);
  await cast();
  const [fish] = waiting();
  // The client knows the fish as soon as the server answers. Neither the panel nor the tip outside
  // the scene may give it away while the line is still out.
  expect([!!fish, isOpen('FishRewardPanel'), model().isNeedOutSideFishTip()]).toEqual([true, false, false]);
  // The catch appears when the line is in, not before the time given by the server.
  expect(model().fishInfo.nextFishTime).toBeGreaterThanOrEqual(model().fishInfo.fishResult.time);
  // Both times are in milliseconds and `pass` takes seconds. The extra half second leaves room for
  // the panel to open.
  await playing.pass((model().fishInfo.nextFishTime - GameServer.serverTimeMilli) / 1000 + 0.5);
  expect([isOpen('FishRewardPanel'), model().isNeedOutSideFishTip()]).toEqual([true, true]);

  // The 0 keeps the fish. It then lies in the slot numbered by its type, on the client and on the
  // server.
  model().sendDealFish(0, [fish.uid]);
  await playing.pass(1);
  expect([model().getFishInfoByType(fish.type)?.uid, playing.me.fishing.slots[fish.type]?.uid]).toEqual([
    fish.uid,
    fish.uid,
  ]);
});

test('two players see each other enter, cast, cheer and leave', async () => {
  // The server refuses a cast while a fish waits, so a catch left by the previous test would spoil
  // this one.
  await clear();
  const friend = await TestPlayer.enter(playing.server, 'friend');
  // The friend is a new player, so the feature is unlocked directly in his record. `void` drops
  // the number that `push` returns.
  playing.server.step(friend.player.id, ({ player }) => void player.unlock.unlocked.push(System.Fishing));
  const there = () => Object.keys(GameModules.RaidMgr.mFishRaid!.mEntityList);
  friend.ask('fishMapEnter', {});
  await playing.pass(1);
  // A bot has given up its place for the friend.
  expect([there().includes(friend.player.id), there().length]).toEqual([true, 4]);

  friend.pushed('fishMapCast');
  await cast(3);
  const own = GameModules.ActorModel.actorID;
  expect(friend.pushed('fishMapCast')).toContainEqual(expect.objectContaining({ id: own }));
  GameModules.FishRoomModel.sendEmoji(3);
  await playing.pass(1);
  expect(friend.pushed('fishMapEmoji')).toContainEqual({ id: own, index: 3 });

  // The spy must be in place before the friend casts. It still calls the real method, and `isMe:
  // false` shows that the client plays the cast as that of another angler.
  const entity = GameModules.RaidMgr.mFishRaid!.GetEntity(friend.player.id)!;
  const plays = vi.spyOn(entity, 'startFish');
  friend.ask('fishCast', { count: 1 });
  await playing.pass(1);
  expect(plays.mock.calls[0][0]).toMatchObject({ id: friend.player.id, isMe: false });
  friend.ask('fishMapLeave', {});
  await playing.pass(1);
  expect(there()).not.toContain(friend.player.id);
});

test('a bait taken off during a cast is not reported as used up', async () => {
  // The three lines cast in the previous test may still be out, and their catch has to be in
  // before it can be sold.
  await playing.pass(8);
  await clear();
  await playing.gm('give 5502 3');
  model().sendFoodPutin(5502);
  await playing.pass(1);
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  await cast();
  // The line is still out at this moment, so the end of the cast finds a bag that no longer holds
  // the bait.
  model().sendFoodUnequip(5502);
  await playing.pass(8);
  // The second argument of a tip is the name put into its text. Tips without a name are dropped,
  // because `flatMap` removes the empty list.
  const names = tips.mock.calls.flatMap(([, name]) => name ?? []);
  tips.mockRestore();
  // The first value proves that the cast is over. Without it, an empty list of names could simply
  // mean that the check came too early.
  expect([model().fishInfo.nextFishTime < GameServer.serverTimeMilli, names]).toEqual([true, []]);
  await clear();
});

test('a cast lasts as long as the animations of the rod', async () => {
  const raid = GameModules.RaidMgr.mFishRaid!;
  const played = { id: '', fishIds: [5201], escapes: [0], bigger: 0, isMe: false, isSpeed: false };
  const usual = { ...durations };
  // Every phase gets the same length, so the result shows how many phases were added up: 5 × 500 =
  // 2500 and 5 × 1000 = 5000. The `time` of 1000 changes neither sum.
  const lengthAt = (ms: number) => {
    for (const name of Object.keys(durations)) durations[name] = ms;
    return raid.startFishing({ ...played, time: 1000 }, null, 0);
  };
  // Throw, one wait, bite, pull and landing.
  expect([lengthAt(500), lengthAt(1000)]).toEqual([2500, 5000]);
  // The object is shared with the scene itself, so the usual lengths must return before later
  // tests cast again.
  Object.assign(durations, usual);
});

test('automatic fishing keeps the chosen fish and sells the rest until the energy is used up', async () => {
  await playing.pass(8);
  await clear();
  // All ten slots are filled and the energy is set to 6, so the run must come to its end after a
  // few casts.
  playing.server.step(playing.me.id, ({ player }) => {
    player.fishing.slots = Object.fromEntries(
      Array.from({ length: 10 }, (_, i) => [i + 1, { uid: 9000 + i, id: 5251 + i, multi: 15_000, attrs: [] }]),
    );
    player.items[65] = 6;
    player.restoring[65] = { count: 0, since: 0 };
  });
  // The step above changes only the server's record and sends no news, so the client's energy and
  // fishing data are set to the same values by hand.
  GameModules.ItemModel.SetItemCount(65, 6);
  // A copy is needed: with a shared object, each change on one side would show up on the other,
  // and comparing them would prove nothing.
  model().initData(structuredClone(playing.me.fishing) as never);
  const { autoConfig } = (await import('../../src/main/box/automation/OpenBoxAutoSettingModel'))
    .OpenBoxAutoSettingModel;
  Object.assign(autoConfig, { fishing_quality: 9, fishing_enoughPower: false, fishing_unusual: false });
  model().isAutoFish = model().startAutoFish();
  // Waits for at most 60 × 2 = 120 seconds. A run that does not stop by itself then fails at the
  // next line instead of hanging.
  for (let i = 0; i < 60 && model().isAutoFish; i++) await playing.pass(2);
  expect([model().isAutoFish, waiting().length, GameModules.ItemModel.GetItemCount(65)]).toEqual([false, 0, 0]);
  expect(GameModules.ItemModel.GetItemCount(68)).toBeGreaterThan(0);
});

test('automatic fishing tries a refused cast once more, and stops if that is refused too', async () => {
  // The previous test has used up the energy, and the casts here need some.
  await playing.gm('give 65 5');
  const { server } = playing;
  // The server refuses casts only while these seconds pass. The length therefore decides whether
  // the second attempt is refused as well.
  const refuse = async (seconds: number): Promise<void> => {
    server.trouble = { fishCast: 'refused' };
    model().isAutoFish = true;
    model().startAutoFish();
    await playing.pass(seconds);
    server.trouble = {};
  };
  // After half a second only the first cast has been refused. The second attempt comes within the
  // next 1.5 seconds, when the server accepts casts again. With 3 seconds, as below, both attempts
  // are refused.
  await refuse(0.5);
  expect(model().isAutoFish).toBe(true);
  await playing.pass(1.5);
  expect([model().isAutoFish, model().isCasting]).toEqual([true, true]);
  model().isAutoFish = false;
  await playing.pass(12);
  await clear();
  await refuse(3);
  expect(model().isAutoFish).toBe(false);
});

test('a player cannot cast while a fish waits, nor sell a fish that he does not have', async () => {
  const friend = await TestPlayer.enter(playing.server, 'friend');
  // A player of this name has already fished in an earlier test, so his waiting fish and counters
  // are reset first.
  friend.player.fishing.fishResult = { fishInfos: [], escapes: [], time: 0 };
  friend.player.catches = { total: 0, plain: 0, uid: 0 };
  friend.ask('fishCast', { count: 1 });
  expect(() => friend.ask('fishCast', { count: 1 })).toThrow();
  // An unknown fish is answered with `result: 1` instead of an error, and the fish that really
  // waits stays where it is.
  expect(friend.ask('fishDeal', { dealMap: { 2: [77] }, auto: 0 })).toEqual({ result: 1 });
  expect(friend.player.fishing.fishResult.fishInfos).toHaveLength(1);
});

test('when the player is idle, the bots continue to cast, enter and leave', async () => {
  await playing.pass(8);
  const raid = GameModules.RaidMgr.mFishRaid!;
  const [casts, comes, goes] = [
    vi.spyOn(raid, 'startFishing'),
    vi.spyOn(raid, 'PlayerEnter'),
    vi.spyOn(raid, 'PlayerLevel'),
  ];
  await playing.pass(300, 2);
  // More than 24 casts in 300 seconds means one at least every 12.5 seconds on average. The player
  // himself casts nothing here, and the spies let the real methods run.
  expect(casts.mock.calls.length).toBeGreaterThan(24);
  expect(Math.min(comes.mock.calls.length, goes.mock.calls.length)).toBeGreaterThan(0);
});

test('replacing a fish removes only the old one and keeps the other waiting fish', async () => {
  const fish = (uid: number, id: number, value: number) => ({
    uid,
    id,
    multi: 10_000,
    attrs: [{ type: 2, value, level: 1 }],
  });
  playing.server.step(playing.me.id, ({ player: { fishing } }) => {
    fishing.slots = { 1: fish(1, 5201, 10) };
    fishing.orders = [];
    fishing.fishResult.fishInfos = [fish(2, 5202, 10), fish(3, 5211, 50)];
  });
  model().initData(structuredClone(playing.me.fishing));
  // The panel is opened for fish 3, although fish 2 comes first in the list. Removing simply the
  // first waiting fish would therefore be noticed.
  model().openFishRewardPanel(3);
  const panel = GameModules.ViewManager.getView(FishRewardPanel)!;
  panel.replaceBtn.dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));
  await playing.pass(3);
  expect(playing.me.fishing.slots[1]?.uid).toBe(3);
  expect([waiting(), playing.me.fishing.fishResult.fishInfos].map((all) => all.map(({ uid }) => uid))).toEqual([
    [2],
    [2],
  ]);
  // The next waiting fish is shown.
  expect(GameModules.ViewManager.getView(FishRewardPanel)?.newNameLab.text).toBe('泥鲤');
});

test('a tap sells a relic, and then the fish that waits behind it; a tap on another angler shows his details', async () => {
  await playing.pass(8);
  // The previous test ends with the panel open for its remaining fish.
  GameModules.ViewManager.close(FishRewardPanel);
  const fish = (uid: number, id: number) => ({ uid, id, multi: 10_000, attrs: [] });
  playing.server.step(playing.me.id, ({ player: { fishing } }) => {
    fishing.slots = { 1: fish(1, 5201) };
    fishing.fishResult.fishInfos = [fish(2, RELIC), fish(3, 5201)];
  });
  model().initData(structuredClone(playing.me.fishing));
  model().openFishRewardPanel();
  // Each round names the fish that should be left after its tap: fish 3 after the relic is sold,
  // then none. The panel is looked up again each time, because it has moved on to the next fish.
  for (const left of [[3], []]) {
    await playing.pass(1);
    tap(GameModules.ViewManager.getView(FishRewardPanel)!.sellBtn);
    await playing.pass(2);
    expect(playing.me.fishing.fishResult.fishInfos.map(({ uid }) => uid)).toEqual(left);
  }
  expect(playing.me.fishing.slots[1]?.uid).toBe(1);
  // Items that automatic fishing has found meanwhile.
  GameModules.ViewManager.close(windowOf('FishItemRewardPanel')!);
  await playing.pass(1);
  const { mEntityList } = GameModules.RaidMgr.mFishRaid!;
  const other = Object.values(mEntityList).find((one) => one?.GetHandle() !== playing.me.id)!;
  tap(other.clickGr);
  await playing.pass(1);
  expect(isOpen('OtherPlayerInfoPanel')).toBe(true);
  GameModules.ViewManager.close(windowOf('OtherPlayerInfoPanel')!);
});

test('leaving the scene in any way frees the seat, except during automatic fishing', async () => {
  // Reads the server's rooms for scene 1 of the player's world. `seatOf` gives a negative number
  // for a player without a seat, and a missing entry counts as no rooms.
  const sits = () => {
    const rooms = playing.server.stores.of<Record<number, Room>>('rooms').get(`${playing.me.world}-fishing1`) ?? {};
    return Object.values(rooms).some((room) => seatOf(room, playing.me.id) >= 0);
  };
  const enter = async (): Promise<void> => {
    model().sendEnterFishMap();
    await playing.pass(6);
    expect([isOpen('FishMainPanel'), sits()]).toEqual([true, true]);
  };
  await enter();
  // The player has just asked for another scene, which must not open after he has left.
  model().sendEnterFishMap();
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(2);
  expect([isOpen('FishMainPanel'), !!GameModules.RaidMgr.mFishRaid, sits()]).toEqual([false, false, false]);

  await enter();
  await clear();
  // The flag alone is set, without a cast. It is what makes the closing of the windows keep both
  // the scene and the seat.
  model().isAutoFish = true;
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(2);
  expect([!!GameModules.RaidMgr.mFishRaid, sits()]).toEqual([true, true]);
  // When the player returns, he sees the catch that waits for him. Postponing his decision ends automatic fishing.
  model().fishInfo.fishResult.fishInfos = [{ uid: 1, id: 5211, type: 2, quality: 2, multi: 10_000, attrs: [] }];
  registry.get('FishIconRule')!.tapExecute();
  await playing.pass(1);
  expect(isOpen('FishRewardPanel')).toBe(true);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(2);
  expect([model().isAutoFish, !!GameModules.RaidMgr.mFishRaid, sits()]).toEqual([false, false, false]);

  // The player can enter again after a lost connection.
  await enter();
  // The server's end is closed first, so the seat has to be freed without any request to leave.
  // The message of the successful reconnection is then sent by hand.
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(1);
  dispatch(MessageDef.RECONNET_SUCCESS);
  await playing.pass(2);
  expect([isOpen('FishMainPanel'), !!GameModules.RaidMgr.mFishRaid, sits()]).toEqual([false, false, false]);
  await enter();

  // Midnight replaces the orders without removing players from the scene.
  const before = model().fishInfo.orders;
  // The mark is made only on the client's present list. If no order carries it after midnight, the
  // list has really been replaced.
  before[0].received = true;
  vi.setSystemTime(new Date(Date.now() + 86_400_000));
  await playing.pass(4);
  expect([isOpen('FishMainPanel'), model().fishInfo.orders.some(({ received }) => received)]).toEqual([true, false]);
});

test('the catch that opens a new scene waits above the screen of that scene', async () => {
  await playing.pass(8);
  await clear();
  // One point of experience is missing for level 5, so the next catch raises the level and opens
  // scene 2.
  playing.server.step(playing.me.id, (context) => {
    const { fishing } = context.player;
    Object.assign(fishing, { level: 4, exp: context.tables.FishLevelConfig![4]!.exp - 1 });
  });
  model().initData(structuredClone(playing.me.fishing));
  // A cast may bring no fish, so up to nine are tried. The 12 seconds let each one come to its
  // end.
  for (let casts = 0; casts < 9 && !waiting().length; casts++) {
    await cast();
    await playing.pass(12);
  }
  expect([model().fishInfo.level, model().fishInfo.scene, waiting().length]).toEqual([5, 2, 1]);
  const { ViewManager } = GameModules;
  const [screen, shown] = [windowOf('FishMainPanel')!, FishRewardPanel].map((type) => ViewManager.getView(type)!);
  // A view with a higher index in the layer is drawn on top. The manager's own answer, `isAbove`,
  // has to agree with that.
  const places = [screen, shown].map((view) => LayerManager.UI_Popup.getChildIndex(view));
  expect([shown.visible, places[1] > places[0], ViewManager.isAbove(shown, screen)]).toEqual([true, true, true]);
});

test('at the last level the experience stays at its maximum', async () => {
  const last = GameModules.Config.FishLevelConfig![50]!;
  await playing.gm('fishing 50');
  // The catch is counted after each round and sold at the start of the next, so the loop ends
  // after at least three fish at the last level.
  for (let fish = 0; fish < 3; fish += waiting().length) {
    await clear();
    await playing.pass(12);
    await cast();
  }
  await playing.pass(12);
  expect([model().fishInfo.level, model().fishInfo.exp]).toEqual([50, last.exp]);
  const screen = GameModules.ViewManager.getView(windowOf('FishMainPanel')!)!;
  expect(wordsOf(screen)).toContain(`${last.exp}/${last.exp}`);
  await clear();
  GameModules.ViewManager.close(FishRewardPanel);
});

test('a catch does not appear before the time of the server, also in another scene', async () => {
  // Here the wait comes before the cast, so that the loop ends right after a successful cast,
  // while the catch is still hidden.
  for (let casts = 0; casts < 9 && !waiting().length; casts++) {
    await playing.pass(12);
    await cast();
  }
  const { time } = model().fishInfo.fishResult;
  const other = model().fishInfo.scene === 1 ? 2 : 1;
  model().sendEnterFishMap(other);
  // Each step takes 200 ms, so with a margin of 300 ms no check can fall after the time at which
  // the catch may appear.
  while (GameServer.serverTimeMilli < time - 300) {
    expect(isOpen('FishRewardPanel')).toBe(false);
    await playing.pass(0.2);
  }
  await playing.pass(1);
  expect([model().fishInfo.scene, isOpen('FishRewardPanel')]).toEqual([other, true]);
  GameModules.ViewManager.close(FishRewardPanel);
  // The panel was closed without a decision, so the same fish still waits and is shown again on
  // the way back.
  GameModules.JumpSystem.jumpToView(5081);
  await playing.pass(1);
  expect(isOpen('FishRewardPanel')).toBe(true);
});

test('a player who leaves during the cast that opens a new scene hears of it when he returns', async () => {
  await clear();
  playing.server.step(playing.me.id, (context) => {
    const { fishing } = context.player;
    Object.assign(fishing, { level: 4, exp: context.tables.FishLevelConfig![4]!.exp - 1, scene: 1 });
  });
  model().initData(structuredClone(playing.me.fishing));
  const leave = () => GameModules.ViewManager.closeAllPopUp();
  leave();
  await playing.pass(2);
  // The player leaves one second after each cast, before the line is in. Rounds are repeated
  // because a cast may bring no fish and thus no experience.
  for (let casts = 0; casts < 9 && model().fishInfo.level < 5; casts++) {
    model().sendEnterFishMap();
    await playing.pass(6);
    await clear();
    await cast();
    leave();
    await playing.pass(1);
  }
  // The level has risen, but the window with the news must not open over whatever the player sees
  // outside the scene.
  expect([model().fishInfo.level, isOpen('FishNewLevelPnael')]).toEqual([5, false]);
  model().sendEnterFishMap();
  await playing.pass(6);
  expect(isOpen('FishNewLevelPnael')).toBe(true);
});

test('quiet automatic fishing shows caught things only when the player returns', async () => {
  await clear();
  GameModules.ViewManager.closeAllPopUp();
  model().sendEnterFishMap();
  await playing.pass(6);
  const { autoConfig } = registry.get('OpenBoxAutoSettingModel')!;
  autoConfig.fishing_silentMode = model().isAutoFish = true;
  GameModules.ViewManager.closeAll();
  // The found item is written only into the client's data. Quiet mode must hold it back now and
  // hand it over once the main window opens.
  model().fishInfo.fishResult.items = [{ id: 69 }];
  model().checkFishItemTryOpen();
  await playing.pass(1);
  expect(isOpen('FishItemRewardPanel')).toBe(false);
  openWindow('FishMainPanel');
  await playing.pass(1);
  expect(isOpen('GetRewardView')).toBe(true);
});
