/*
 * Checks the rules of the rival event for ranks, stays, tasks, effects and fights by handing
 * server messages straight to two models and reading their getters afterwards. `hear` picks a
 * handler by its name, so no connection takes part. `info` and `enter` build the state of the
 * event and of the room, and each test overrides just the fields it is about. The models are
 * shared by all tests, so the state is set again before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { tables } from '../../../content/rivals/tables';
import { MapEntityStatus } from '../../battle/entity/MapEntityStatus';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import * as features from '../../features';
import { GameServer } from '../../net/clock/GameServer';
import { startUi } from '../../ui/testStage';
import { RivalKind, RivalStage } from './constants';
import { RivalProgress } from './event/CrossRivalModel';
import type { RivalEventInfo, RoomRecord } from './messages';
import { CrossRivalEntityData } from './room/CrossRivalEntityData';

startUi(features, tables);
GameModules.InitConfig();
GameServer.setServerTime(new Date('2027-03-10T10:00:00+08:00').getTime());
// Freezes the clock at the value it has now. Otherwise time would pass between building an end
// time with `now()` and comparing it, and exact checks such as `now() + 5000` would fail at
// random.
vi.spyOn(GameServer, 'serverTimeMilli', 'get').mockReturnValue(GameServer.serverTimeMilli);
const event = GameModules.CrossRivalModel;
const room = GameModules.CrossRivalRoomModel;
const now = () => GameServer.serverTimeMilli;
/** Calls the model's handler of a server message. */
const hear = <Data>(model: object, handler: string, data: Data): void =>
  (model as Record<string, (data: Data) => void>)[handler](data);

const camp = (id: number, score: number) => ({ camp: id, score, flag: 10, core: 4, coreRate: 10_000, flagReborn: 0 });
/**
 * By default, the player belongs to camp 7 but is on map 9, a rival's map, with 1000 ms of stay
 * left and a score of 40. Tests about his own camp's map pass `mapId: 7`.
 */
const info = (more: Partial<RivalEventInfo> = {}): RivalEventInfo => ({
  matchId: 1,
  stage: RivalStage.Cores,
  endTime: now() + 1e6,
  camp: 7,
  mapId: 9,
  line: 0,
  stayTime: now() + 1000,
  lineCount: 2,
  campInfoMap: { 9: camp(9, 50), 3: camp(3, 80), 7: camp(7, 50) },
  invasionCd: 0,
  score: 40,
  defKill: 0,
  taskProgress: {},
  taskRecord: [],
  effects: {},
  itemCd: {},
  chats: [],
  ...more,
});
/**
 * Sets the room record directly instead of going through a server message. Each call makes a new
 * record, so the counters of the room start again at 0 unless `more` gives other values.
 */
const enter = (more: object = {}): void => {
  room.roomInfo = {
    isInMyCamp: false,
    campBuffLv: 2,
    score: 0,
    totalKill: 0,
    stayTime: 0,
    players: [],
    ...more,
  } as never;
};

beforeEach(() => {
  // The new info also resets the score, task progress and effects that an earlier test has
  // changed. Without a room and a raid, a test starts as if the player were on no map.
  hear(event, 'doCrossRivalInfo', info());
  room.roomInfo = undefined;
  room.m_Raid = undefined;
});

test('camps are numbered by id and ranked by score', () => {
  // Camps 7 and 9 are level at 50 points behind camp 3 with 80, and the tie goes to 9. So the
  // ranks in the order of the ids are 1, 3, 2, while the indexes are simply 0, 1, 2.
  const of = (key: 'index' | 'rank') => [3, 7, 9].map((id) => event.getCampInfo(id)?.[key]);
  expect([of('index'), of('rank')]).toEqual([
    [0, 1, 2],
    [1, 3, 2],
  ]);
  // Camp 5 does not take part, so its index is -1 and its flag picture is empty.
  expect([event.getCrossRivalCampIndex(5), event.getColorCamp(9), event.getImgCampFlag(5)]).toEqual([
    -1,
    '#E5C6FF',
    '',
  ]);
});

test('a stay is active only during the fighting stages and until its time ends', () => {
  expect([event.checkIsFight(), event.checkActivityIsOpen()]).toEqual([true, true]);
  hear(event, 'doCrossRivalInfo', info({ stage: RivalStage.BeforeFlag }));
  expect([event.checkIsFight(), event.checkActivityIsOpen()]).toEqual([false, true]);
  // The limit is exclusive: a stay that ends exactly now is already over, even in the stage of the
  // cores.
  hear(event, 'doCrossRivalInfo', info({ stayTime: now() }));
  expect(event.checkIsFight()).toBe(false);
});

test('the best stay counts as a maximum, victories as a sum, and claimed tasks stay claimed', () => {
  const told = vi.spyOn(MessageCenter.ins(), 'dispatch');
  // The 300 does not beat the 500 before it, so progress stays the same and no second update is
  // sent.
  for (const score of [500, 300]) event.checkTaskProgress(RivalProgress.BestStay, score);
  expect(told.mock.calls.filter(([name]) => String(name) === 'CROSS_RIVAL_TASK_UPDATE')).toHaveLength(1);
  told.mockRestore();
  for (let i = 0; i < 3; i++) event.checkTaskProgress(RivalProgress.Victories, 1);
  // Task 107 gets status 30 because its id is in `taskRecord`, whatever its progress is.
  hear(event, 'doCrossRivalInfo', info({ taskProgress: { 1: 500, 3: 3 }, taskRecord: [107] }));
  expect(Object.fromEntries(event.getTaskDataList(1).map(({ id, status }) => [id, status]))).toEqual({
    101: 10,
    102: 10,
    103: 10,
    104: 20,
    105: 10,
    106: 20,
    107: 30,
  });
});

test('items with charges are active while charges are left, others until their end time', () => {
  hear(event, 'doCrossRivalInfo', info({ effects: { 1: now() + 10, 7: 0 } }));
  // An end time just 10 ms ahead is enough for 312 to be active. A stored 0 means that no charges
  // are left, and an item without a stored effect is inactive as well.
  expect([312, 318, 314, 1].map((item) => event.checkItemEffect(item))).toEqual([true, false, false, false]);
});

test('the active effects of the camp and of items are listed, with their follow-up effects', () => {
  // Effect 4 ended 1 ms ago and is dropped. Effect 5 ended 10 s ago, but its follow-up 100005 is
  // listed until 20 s from now, which is 30 s after that end. For effect 7, `time` holds the 2
  // charges instead of a time.
  hear(
    event,
    'doCrossRivalInfo',
    info({ mapId: 7, effects: { 1: now() + 5000, 2: now() + 9000, 4: now() - 1, 5: now() - 10_000, 7: 2 } }),
  );
  enter();
  expect(room.GetCurEffectData()).toEqual([
    { effId: 101, time: 0 },
    { effId: 1, time: now() + 5000 },
    { effId: 100_005, time: now() + 20_000 },
    { effId: 7, time: 2 },
  ]);
});

test('only the fifth victory on a rival map extends the stay', () => {
  const stay = event.getStayTime();
  enter();
  // The sixth victory shows that the 180,000 ms are added once, not again for each victory after
  // the fifth.
  for (let i = 0; i < 6; i++) room.addRoomMutiKill(1);
  expect([event.getStayTime() - stay, room.getTurnTotalKill()]).toEqual([180_000, 6]);
  enter({ isInMyCamp: true });
  for (let i = 0; i < 6; i++) room.addRoomMutiKill(1);
  expect(event.getStayTime() - stay).toBe(180_000);
});

test('a won fight raises all scores, and a defence counts only if the player was attacked', () => {
  const own = { sinLv: 3 };
  const end = { enemyName: '白鹿', raidType: RivalKind.Player, isWin: 1, rewards: [], scoreInc: 30, attacker: 1 };
  enter();
  room.m_Raid = { checkRecoverQinran() {}, GetMyTeam: () => ({ GetInfo: () => own }) } as never;
  hear(room, 'sc_crossrival_fight_finish', end);
  // The event score rises from 40 to 70. The defence count stays 0 because the player was the
  // attacker here.
  expect([room.getTurnScore(), event.getScore(), room.getTurnTotalKill(), event.getDefKill()]).toEqual([30, 70, 1, 0]);
  // This won defence brings the score of the turn from 30 to 60 and the defence count to 1. The
  // lost one after it must change neither.
  hear(room, 'sc_crossrival_fight_finish', { ...end, attacker: 0 });
  hear(room, 'sc_crossrival_fight_finish', { ...end, isWin: 0 });
  expect([room.getTurnScore(), event.getDefKill(), own.sinLv]).toEqual([60, 1, 0]);
});

test('a fight that ends after the player has left the map for a while counts in his score and tasks', () => {
  const end = { enemyName: '白鹿', raidType: RivalKind.Player, isWin: 1, rewards: [], scoreInc: 30, attacker: 0 };
  const [AWAY, HOME] = [9, 7];
  const victories = (): number => event.getTaskDataList(1).find(({ id }) => id === 106)!.progress;
  for (const [mapId, score] of [
    [AWAY, 70],
    [HOME, 40],
  ]) {
    // Resets score, defences and tasks for each round, while `roomInfo` stays undefined. On the
    // rival map, the victory raises the score from 40 to 70. On the home map, the score stays 40,
    // but the defence and the task still count.
    hear(event, 'doCrossRivalInfo', info({ mapId }));
    hear(room, 'sc_crossrival_fight_finish', { ...end, isWin: 0 });
    hear(room, 'sc_crossrival_fight_finish', end);
    expect([event.getScore(), event.getDefKill(), victories()]).toEqual([score, 1, 1]);
  }
});

test('the fifth victory extends the stay also while the player has left the map for a while', () => {
  const stay = event.getStayTime();
  const end = { enemyName: '', raidType: RivalKind.Player, isWin: 1, rewards: [], scoreInc: 0, attacker: 0 };
  // The count goes on from 3 after `exitRoom`: the first victory makes 4 and changes nothing, the
  // second makes 5 and extends the stay, and the third makes 6 and adds no more.
  enter({ totalKill: 3 });
  room.exitRoom();
  hear(room, 'sc_crossrival_fight_finish', end);
  expect(event.getStayTime()).toBe(stay);
  hear(room, 'sc_crossrival_fight_finish', end);
  hear(room, 'sc_crossrival_fight_finish', end);
  expect(event.getStayTime() - stay).toBe(180_000);
});

test('messages about players who are not shown yet update their records', () => {
  const player = { id: 'a', bloodPer: 10_000, status: 0, x: 1 } as RoomRecord['players'][number];
  enter({ players: [player] });
  // There is no raid here, so the handlers have to change the record in `players` itself. That is
  // why the check below can look at the same `player` object.
  hear(room, 'sc_crossrival_map_bloodper', { id: 'a', bloodper: 0, type: 0 });
  hear(room, 'sc_crossrival_map_fly', { id: 'a', x: 5, y: 6 });
  // No record has the id `b`; the message must pass without an error.
  hear(room, 'sc_crossrival_map_status', { id: 'b', status: 1, targetId: '' });
  expect(player).toMatchObject({ bloodPer: 0, x: 5, y: 6, notHide: true });
  const data = CrossRivalEntityData.CreateEntityData({ ...player, status: 1 });
  expect([data.status, data.type]).toEqual([MapEntityStatus.Dead, RivalKind.Player]);
});
