/*
 * Tests the second floor from both ends: client models, scene and windows are used as a player
 * would use them, while server state is read through `playing.context()` and changed in
 * `server.step`. The tests share the session that `beforeAll` creates, so the player's floor,
 * beaten souls, items and the clock carry over, and their order matters. `playing.pass` lets the
 * game run for some seconds, whereas `server.advance` jumps ahead by milliseconds. A `pass`
 * follows most requests because their effect reaches the client only with later messages.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { EntityType } from '../../src/battle/entity/BattleEntityData';
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { FightType } from '../../src/battle/fight/fightKinds';
import { GameMap } from '../../src/battle/map/GameMap';
import { MessageCenter } from '../../src/core/bus/MessageCenter';
import { MessageDef } from '../../src/core/bus/MessageDef';
import { GameModules } from '../../src/core/modules/GameModules';
import type { ClassName } from '../../src/core/modules/registry';
import { type DisplayObject, TouchEvent } from '../../src/engine';
import { placeOf } from '../../src/modes/dungeon/floor';
import type { DungeonMainPanel } from '../../src/modes/dungeon/hud/DungeonMainPanel';
import { DungeonSecondMainPanel } from '../../src/modes/dungeon/hud/DungeonSecondMainPanel';
import type { DungeonTransferView } from '../../src/modes/dungeon/hud/DungeonTransferView';
import { DungeonCatchPart } from '../../src/modes/dungeon/map/DungeonMapEntity';
import type { DungeonMapRaid } from '../../src/modes/dungeon/map/DungeonMapRaid';
import { type CatchResult, Daily, TaskState } from '../../src/modes/dungeon/messages';
import { ActivityDungeonSecondWarmUpData } from '../../src/modes/dungeon/warmUp/ActivityDungeonSecondWarmUpData';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { closeWindow } from '../../src/ui/entries';
import { isOpen, openWindow, windowOf } from '../../src/ui/windows';
import { ownTest, type Playing } from '../testing/playing';
import { descend } from './descend';
import { floorIn } from './floors';
import { tellInfo } from './parts';

/**
 * Map ids are 20000 plus the floor, so `other - FIRST` below gives 0 or 1, the index in the list
 * of floors.
 */
const [FIRST, SECOND] = [20_001, 20_002];
let playing: Playing;
/**
 * These are functions because `playing` is not set until `beforeAll` has run. `model` and `scene`
 * show the client's view, `here` and `soulBoss` the server's state, and many checks compare the
 * two.
 */
const model = () => GameModules.DungeonRaidModel;
const scene = () => GameModules.RaidMgr.mMapRaid as unknown as DungeonMapRaid;
const here = () => floorIn(playing.context(), 2);
const soulBoss = () => playing.context().world.soulBoss!;

beforeAll(async () => {
  playing = await descend(2);
});

/**
 * Fights a monster and brings the client back to the map. The player is healed, revived and put on
 * the monster's place first, so that neither earlier fights nor the distance influence the
 * outcome.
 */
async function beat(uid: number): Promise<void> {
  const { x, y } = placeOf(GameModules.Config, 2, { uid });
  playing.server.step(playing.me.id, ({ player }) => {
    Object.assign(player.dungeon, { hp: 10_000, rebornTime: 0 });
    Object.assign(player.map, { x, y });
  });
  model().sendStartFight(FightType.DungeonMonster, SECOND, String(uid));
  await playing.pass(1);
  // Cuts the client's display of the fight short. The pauses before and after let messages arrive
  // before the map returns.
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameMap.onExitBattle();
  await playing.pass(0.1);
}

test('souls move on the second floor under their own names', () => {
  expect([model().getCurFloor(), isOpen('DungeonSecondMainPanel')]).toEqual([2, true]);
  const [first] = [...here().monsters.values()];
  // The server numbers its monsters, while the scene uses strings as keys, hence `String` here and
  // in later tests.
  const soul = scene().GetEntity(String(first.uid))!;
  expect(soul.m_Info).toMatchObject({ nameIcon: 'ls_bm_wuxing_1', id: 30_120_100 });
  expect(scene().mRobotList.size).toBe(2);
});

test('the button 传送 leads from each floor to the other one', async () => {
  const viewOf = (name: ClassName) => GameModules.ViewManager.getView(windowOf(name)!) as never;
  const tap = (part: DisplayObject) => part.dispatchEventWith(TouchEvent.TAP);
  // The session starts on the second floor, so its panel comes first. The second round leads back,
  // and the following tests find the player where they need him.
  for (const [hud, other] of [
    ['DungeonSecondMainPanel', FIRST],
    ['DungeonMainPanel', SECOND],
  ] as const) {
    await playing.pass(5); // until the help page of the first visit opens
    closeWindow('SysHelpContent');
    tap((viewOf(hud) as DungeonMainPanel).teleportBtn);
    // Waits in steps of a second, 30 at most, because the window does not open at a fixed moment.
    for (let i = 0; i < 30 && !isOpen('DungeonTransferView'); i++) await playing.pass(1);
    expect(isOpen('DungeonTransferView'), `the list of floors above ${hud}`).toBe(true);
    const { list, transferBtn }: DungeonTransferView = viewOf('DungeonTransferView');
    list.selectedIndex = other - FIRST;
    tap(transferBtn);
    await playing.pass(2);
    expect(playing.me.map.mapId).toBe(other);
  }
});

test("the first floor's data is not used while that of the second has not arrived", () => {
  const { floorInfo } = model();
  // Imitates the moment after a change of floors when the model still holds the old message. It
  // has to return nothing rather than data of the wrong floor.
  model().floorInfo = { ...floorInfo!, floor: 1 };
  expect([model().getCurFloor(), model().getCurFloorInfo()]).toEqual([2, undefined]);
  // Later tests use the same model and need the real data back.
  model().floorInfo = floorInfo;
});

test('the strongest soul appears on schedule, and a different one after its defeat', async () => {
  // The uid is the number of the boss times 1000. It is kept in a variable because `next` names
  // another boss after the defeat.
  const uid = soulBoss().next * 1000;
  expect(scene().GetEntity(String(uid)), 'the boss has not appeared yet').toBeUndefined();
  playing.server.advance(61_000);
  await playing.pass(2);
  expect(scene().GetEntity(String(uid))?.mNowStatus).toBe(MapEntityStatus.None);
  await beat(uid);
  // The beaten boss moves to `last`. For `next` the test only rules out a repetition and names no
  // particular boss.
  expect([soulBoss().last, soulBoss().next]).toEqual([uid / 1000, expect.not.toBeOneOf([uid / 1000])]);
  expect(model().getCurFloorInfo()?.petSoulBoss?.recordTime).toBeGreaterThan(0);
  // An hour later the next boss has taken its place, and `recordTime`, set by the defeat, is back
  // at 0.
  playing.server.advance(3_600_000);
  await playing.pass(2);
  expect(here().monsters.get(soulBoss().next * 1000)?.status).toBe(MapEntityStatus.None);
  expect(model().getCurFloorInfo()?.petSoulBoss?.recordTime).toBe(0);
});

test('a defeated soul can be caught with gourds by one player at a time, within a time limit', async () => {
  const [GOURD, TRIES] = [27_021, 3];
  const { uid } = [...here().monsters.values()][1];
  const home = () => placeOf(GameModules.Config, 2, { uid });
  const goTo = (x: number, y: number) =>
    playing.server.step(playing.me.id, ({ player }) => Object.assign(player.map, { x, y }));
  // Receives each update, including the undefined ones, which `flatMap` drops below. The array
  // also serves as the owner of the listener, so `removeAll` at the end can find it.
  const results: (CatchResult | undefined)[] = [];
  MessageCenter.ins().addListener(
    MessageDef.DUNGEON_CATCH_INFO_UPDATE,
    (result?: CatchResult) => results.push(result),
    results,
  );
  await playing.gm(`give ${GOURD} 10`);
  const enter = async () => {
    model().sendEnterCatch(uid, SECOND);
    await playing.pass(1);
  };
  // The same request is sent three times: before the defeat, from too far away, and from the right
  // place. Only the last may start an attempt.
  await enter();
  expect(model().getCatching(), 'the soul is not defeated yet').toBeUndefined();
  await beat(uid);
  expect(scene().GetEntity(String(uid))?.mNowStatus).toBe(MapEntityStatus.Stun);
  goTo(1152, 1850);
  await enter();
  expect(model().getCatching(), 'the soul is too far away').toBeUndefined();
  goTo(home().x, home().y);
  await enter();
  expect(model().getCatching()).toMatchObject({ uid, catchCount: 0, maxCatchCount: TRIES, mapId: SECOND });
  expect(model().sulpCatchCount(), 'only a throw counts').toBe(5);
  // A roll of 0.5 is slightly too low for the plain gourd.
  for (let i = 0; i < TRIES + 1; i++) {
    // The loop makes one throw more than is allowed, and the fourth must change nothing.
    model().sendStartCatch(SECOND, i, GOURD, false, 0);
    await playing.pass(1);
    // The first throw uses up one of the five daily catches. Further throws at the same soul are
    // free, so the numbers stay at 4 left and 1 used.
    expect([model().sulpCatchCount(), playing.me.dungeon.records[Daily.Catches]]).toEqual([4, 1]);
  }
  // Three entries for four throws, each with result 1 for a failure. Loyalty grows by 2 with every
  // failure: 2, 4, 6.
  expect(results.flatMap((result) => (result ? [[result.catchCount, result.result, result.loyalty]] : []))).toEqual([
    [1, 1, 2],
    [2, 1, 4],
    [3, 1, 6],
  ]);
  // Ten gourds less three throws leaves 7, so the refused fourth throw cost nothing.
  expect([GameModules.ItemModel.GetItemCount(GOURD), model().getCatching()]).toEqual([7, undefined]);
  await enter();
  expect(model().getCatching(), 'each player can try only once').toBeUndefined();
  MessageCenter.ins().removeAll(results);

  const kind = ({ uid }: { uid: number }) => placeOf(GameModules.Config, 2, { uid }).petSoulID;
  // Loyalty is stored by kind and not by soul, so the test needs another soul with the same
  // `petSoulID`. It starts with the 6 reached above.
  const next = [...here().monsters.values()].find((soul) => soul.uid !== uid && kind(soul) === kind({ uid }))!;
  await beat(next.uid);
  const { x, y } = placeOf(GameModules.Config, 2, next);
  goTo(x, y);
  model().sendEnterCatch(next.uid, SECOND);
  await playing.pass(1);
  expect(model().getCatching(), 'the next soul of this kind remembers the player').toMatchObject({ loyalty: 6 });
  // Lets the open attempt run out, so that it is not still going on in the next test.
  playing.server.advance(151_000);
  await playing.pass(2);
});

test('a soul is released for other players after a timeout or when the player leaves', async () => {
  const { uid } = [...here().monsters.values()][6];
  const { x, y } = placeOf(GameModules.Config, 2, { uid });
  await beat(uid);
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.map, { x, y }));
  model().sendEnterCatch(uid, SECOND);
  await playing.pass(1);
  expect([here().catches.size, !!model().getCatching()]).toEqual([1, true]);
  // Goes past the time limit without any request from the player: the server has to end the
  // attempt by itself, and the client has to learn of it.
  playing.server.advance(151_000);
  await playing.pass(2);
  expect([here().catches.size, model().getCatching()]).toEqual([0, undefined]);
});

test('a soul can be caught again if the player who tried has left the map', async () => {
  const { uid } = [...here().monsters.values()][8];
  const part = () =>
    scene()
      .GetEntity(String(uid))!
      .children.find((one) => one instanceof DungeonCatchPart)!;
  // Sends the message by hand for a player who does not exist, so only the client's reaction is
  // tested. Status 0 hides the button, 1 shows it again, and 2 removes the soul from the scene.
  const tell = (status: number) =>
    playing.server.step(playing.me.id, ({ push }) =>
      push('dungeonFloorChange', { catches: [{ uid, playerId: 'gone', status }] }),
    );
  await beat(uid);
  tell(0);
  await playing.pass(0.5);
  expect(part().catchBtn.visible).toBe(false);
  tell(1);
  await playing.pass(0.5);
  expect(part().catchBtn.visible).toBe(true);
  tell(2);
  await playing.pass(0.5);
  expect(scene().GetEntity(String(uid))).toBeUndefined();
});

ownTest('the controls show the catches of the new day', async () => {
  const panel = GameModules.ViewManager.getView(DungeonSecondMainPanel)!;
  playing.server.step(playing.me.id, (context) => {
    context.player.dungeon.records = { [Daily.Catches]: 5 };
    tellInfo(context);
  });
  MessageCenter.ins().dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE);
  await playing.pass(1);
  // The label shows what is left, not what is used: five catches made leave 0, and empty records
  // leave 5.
  expect(panel.catchesLab.text).toBe('今日可收服 0/5');
  // This time no catch message is dispatched. The dungeon info alone has to update the label, as
  // it does when a new day starts.
  playing.server.step(playing.me.id, (context) => {
    context.player.dungeon.records = {};
    tellInfo(context);
  });
  await playing.pass(1);
  expect(panel.catchesLab.text).toBe('今日可收服 5/5');
});

test('a caught soul follows the player', async () => {
  const { uid } = [...here().monsters.values()][7];
  const { x, y, petSoulID } = placeOf(GameModules.Config, 2, { uid });
  // The plain gourd failed in the earlier test, and this one needs a success, so it uses another
  // kind.
  await playing.gm('give 27024 1');
  await beat(uid);
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.map, { x, y }));
  model().sendEnterCatch(uid, SECOND);
  await playing.pass(1);
  model().sendStartCatch(SECOND, 0, 27_024, true, petSoulID);
  await playing.pass(1);
  expect(GameModules.PetSoulModel.checkHavePetSoul(petSoulID)).toBe(true);
  // The server keeps the caught soul in its map with `catchable` at 0, although the scene no
  // longer shows it.
  expect([scene().GetEntity(String(uid)), here().monsters.get(uid)?.catchable]).toEqual([undefined, 0]);
});

test('during the warm-up event, defeated monsters add progress towards a reward of gourds', async () => {
  await playing.gm('event 5301 on 7');
  await playing.pass(2);
  const data = () => ActivityDungeonSecondWarmUpData.getActivityData()!;
  const souls = [...here().monsters.values()].slice(10, 15);
  for (const { uid } of souls) await beat(uid);
  // Five souls bring 50, which is 10 for each.
  expect(data().progress).toBe(50);
  const before = GameModules.ItemModel.GetItemCount(27_021);
  const claim = () => GameModules.ActivityModel.sendActivityOperate(data().id, 0, 0, 0);
  // Both claims go out before any time passes. The reward must still be given once: a single entry
  // in `recordList` and 5 gourds, not 10.
  claim();
  claim();
  await playing.pass(1);
  expect([data().recordList, GameModules.ItemModel.GetItemCount(27_021) - before]).toEqual([[50], 5]);
});

test('tracking a monster of the other floor continues after the change of floors', async () => {
  // Finds the task by its target, a monster of the first floor, so the test does not depend on the
  // task's id.
  const [task] = Object.entries(playing.context().tables.DungeonTaskConfig!).find(
    ([, row]) => (row as { target: number }).target === 20_103,
  )!;
  // Tasks are drawn at random, so the wanted one is put into the first slot and sent to the
  // client.
  playing.server.step(playing.me.id, ({ player, push }) => {
    player.dungeon.tasks[0] = { id: Number(task), status: TaskState.Taken, progress: 0 };
    push('dungeonTasks', { tasks: player.dungeon.tasks });
  });
  await playing.pass(0.5);
  model().nowTrackTaskId = Number(task);
  scene().onTrackTask();
  await playing.pass(5);
  // Tracking has to change the floor first, because the target does not live on this one.
  expect([playing.me.map.mapId, isOpen('DungeonMainPanel'), isOpen('DungeonSecondMainPanel')]).toEqual([
    FIRST,
    true,
    false,
  ]);
  // Nothing is requested here: the role must keep walking after the change of floors and come
  // within 200 px of the beast.
  await playing.pass(14);
  const { x, y } = scene().getMainRole()!;
  const beast = [...scene().mEntityList.values()].find(({ m_Info }) => m_Info.id === 20_103)!;
  expect(Math.hypot(beast.x - x, beast.y - y)).toBeLessThan(200);
  scene().travelTo(2, 'isWaitForChasing');
  await playing.pass(16);
  expect([playing.me.map.mapId, isOpen('DungeonSecondMainPanel')]).toEqual([SECOND, true]);
  expect(isOpen('DungeonBigMapView'), 'the map opens to find the robot').toBe(true);
  // Arrival has to use up both waiting flags, the one for the chase and the one for the tracked
  // task.
  expect([model().isWaitForChasing, model().isWaitForTrackingTask]).toEqual([false, false]);
});

test('windows of the floor close when the player leaves it', async () => {
  const { uid } = [...here().monsters.values()][9];
  await beat(uid);
  const { x, y } = placeOf(GameModules.Config, 2, { uid });
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.map, { x, y }));
  // Opens a window that has nothing to do with catching, to show that leaving closes it as well.
  openWindow('DungeonSettingView');
  model().sendEnterCatch(uid, SECOND);
  await playing.pass(1);
  expect([isOpen('DungeonSettingView'), isOpen('DungeonPetSoulCatchPanel')]).toEqual([true, true]);
  GameModules.CommonRaidModel.sendEnterCurIdleMap();
  await playing.pass(2);
  expect([isOpen('DungeonSettingView'), isOpen('DungeonPetSoulCatchPanel')]).toEqual([false, false]);
  // Returns to the second floor, whose panel and entities the next tests need.
  GameModules.CommonRaidModel.sendEnterDungeonMap(SECOND);
  await playing.pass(2);
});

test('the duel card shows the player on the map who was asked, and closes when no result arrives', async () => {
  const { dungeonDuelPart: card } = GameModules.ViewManager.getView(DungeonSecondMainPanel)!;
  // The duel ends in 2 seconds: the card must be visible after 1 second and gone after 7.
  const timeout = GameModules.GameServer.serverTimeMilli + 2000;
  // Takes an actor that is really on the map, other than the player, so that the card has a name
  // to find.
  const [defenderId, { m_Info }] = [...scene().mEntityList].find(
    ([id, { m_Info: info }]) => info.type === EntityType.DungeonActor && id !== playing.me.id,
  )!;
  const duel = { state: 0, attackerId: playing.me.id, defenderId, timeout };
  // Dispatched on the client only. The server knows nothing of this duel and sends no result, so
  // the card has to close by itself.
  MessageCenter.ins().dispatch(MessageDef.DUNGEON_DUEL_LAUNCH, duel);
  await playing.pass(1);
  expect([card.visible, card.playerName.data.nameStr]).toEqual([true, m_Info.entityName]);
  await playing.pass(6);
  expect(card.visible).toBe(false);
});

test('after a lost connection, the attempt to catch a soul goes on', async () => {
  const { me, pass, server } = playing;
  const { uid } = [...here().monsters.values()][10];
  const { x, y } = placeOf(GameModules.Config, 2, { uid });
  const enter = async (floor: number) => {
    GameModules.CommonRaidModel.sendEnterDungeonMap(floor);
    await pass(2);
  };
  await playing.gm('give 27021 1');
  await beat(uid);
  server.step(me.id, ({ player }) => Object.assign(player.map, { x, y }));
  model().sendEnterCatch(uid, SECOND);
  await pass(1);
  model().sendStartCatch(SECOND, 0, 27_021, true, 0);
  await pass(1);
  // Taken after one throw: an attempt that began anew would have a `catchCount` of 0 and fail the
  // comparison.
  const before = model().getCatching();
  server.game.connectionOf(me)!.close();
  await pass(2);
  SocketClient.ins().connect('127.0.0.1:1');
  await pass(3);
  // Going to the first floor and back makes the server send the second floor again, with the
  // running attempt among its `catches`.
  for (const floor of [FIRST, SECOND]) await enter(floor);
  expect(before).toMatchObject({ uid, catchCount: 1 });
  expect([model().getCatching(), isOpen('DungeonPetSoulCatchPanel')]).toEqual([before, true]);
  // Closing the window gives the attempt up, and the server must release the soul.
  closeWindow('DungeonPetSoulCatchPanel');
  await pass(1);
  expect(here().catches.size).toBe(0);

  // An attempt that has ended is not started again, nor one in the data of an earlier visit.
  const asked = vi.spyOn(model(), 'sendEnterCatch');
  const { floorInfo } = model().floorInfo!;
  // The spy adds up its calls, so the ended attempts with status 1 and 2 come first and must leave
  // it at 0. Status 0, a running attempt, then brings it to 1.
  for (const status of [1, 2, 0]) {
    const catches = [{ uid, playerId: me.id, status }];
    server.step(me.id, ({ push }) => push('dungeonFloor', { floor: 2, floorInfo: { ...floorInfo, catches } }));
    await pass(1);
    expect(asked).toHaveBeenCalledTimes(status ? 0 : 1);
  }
  // The model still holds the invented attempt with status 0 when the player changes floors. It
  // must not be resumed from there, so the count stays at 1.
  for (const floor of [FIRST, SECOND]) await enter(floor);
  expect(asked).toHaveBeenCalledTimes(1);
  asked.mockRestore();
});
