/*
 * Checks the rules of the tutorial's war on its model alone, without the guide or the map:
 * marches, fights, captures and paths. Before each test the war is reset to three guarded
 * buildings: the player's start, a neutral target and the opponent's home. Tips are collected in a
 * list instead of being shown, so a refused request can be recognised by its text.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { OddqCoordinate } from '../../../battle/map/tiles/CoordinateUtil';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { GameServer } from '../../../net/clock/GameServer';
import { IslandPlayerState as State } from '../constants';
import type { QueuedPlayer } from '../messages';
import { Words } from '../words';
import type { IslandGuideModel } from './IslandGuideModel';
import { guards } from './people';
import { ROBOT_HOME, START, TARGET } from './tour';

let playing: Playing;
const war = () => GameModules.IslandGuideModel as IslandGuideModel;
const at = (building: number) => war().getBuildDataByUId(building)!;
const tips: string[] = [];

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  vi.spyOn(GameModules.UserTips, 'showTips').mockImplementation((words) => void tips.push(words));
});

/** Resets the buildings of the map. */
beforeEach(() => {
  war().initData();
  tips.length = 0;
  // Each building gets its own monsters from `guards()`, so those defeated in one test are back in
  // the next. Players are keyed by `dbid`, as the model looks them up that way.
  const add = (id: number, camp: number, ...players: QueuedPlayer[]): void =>
    war().setBuildingDetailData({
      id,
      camp,
      players: Object.fromEntries(players.map((player) => [player.dbid, player])),
      monsters: guards(),
      battleInfos: [],
    });
  add(START, 1, war().getMyInfo());
  add(TARGET, 0);
  add(ROBOT_HOME, 2, war().createRobotInfo());
});

const arriveAt = async (building: number): Promise<void> => {
  war().requestMove(building);
  // Slightly more than the 15 s of a march, so the player has surely arrived.
  await playing.pass(15.2);
};

test('a march takes 15 s, and each speed-up halves the remaining time', async () => {
  const start = GameServer.serverTimeMilli;
  war().requestMove(START, true);
  war().requestMove(TARGET, true);
  const me = war().getMyInfo();
  // The player is listed at the target as soon as he departs, while `building` remains the start
  // until he arrives.
  expect([at(START).players, at(TARGET).players]).toEqual([{}, { [me.dbid]: me }]);
  war().requestMove(ROBOT_HOME, true);
  expect(tips).toEqual([Words.AlreadyHere, Words.Marching].map((id) => text(id)));
  await playing.pass(3);
  war().requestSpeedUp(true);
  // After 3 s, 12 s remain; halved, they are 6 s, so the arrival is 9 s after the start. The
  // precision of -2 allows 50 ms.
  expect(war().moveInfo!.arriveTime - start).toBeCloseTo(9000, -2);
  // This reaches 8.5 s, just before the arrival; the next 0.6 s lead to 9.1 s, just after it.
  await playing.pass(5.5);
  expect([war().state, war().building]).toEqual([State.Move, START]);
  await playing.pass(0.6);
  expect([war().state, war().building]).toEqual([State.InQueue, TARGET]);
  war().requestSpeedUp(true);
  expect(tips.pop()).toBe(text(Words.NotMarching));
});

test('defeating three monsters costs 3000 troops, and the building is captured after the last fight', async () => {
  await arriveAt(TARGET);
  const found = vi.fn();
  war().requestAtkFirstEnemy(true, found);
  // Both sides lose the troops of the weaker one: 10,000 against 1000 leaves 9000 and 0. The
  // result is known at once, although the fight is still being shown.
  expect(at(TARGET).battleInfos[0]).toMatchObject({
    left: { startTroops: 10_000, endTroops: 9000 },
    right: { monsterId: 1, startTroops: 1000, endTroops: 0 },
  });
  expect(Object.keys(at(TARGET).monsters)).toEqual(['2', '3']);
  // The first fight still runs after 5.7 s, so both the march and the next attack are refused.
  await playing.pass(5.7);
  war().requestMove(START, true);
  war().requestAtkFirstEnemy(true, found);
  expect(tips).toEqual([text(Words.Fighting), text(Words.Fighting)]);
  // Automatic mode makes the remaining attacks.
  war().requestTrackBuilding(TARGET);
  await playing.pass(11);
  // All three fights are already deducted, 10,000 - 3 * 1000, but the building changes hands only
  // when the last one has ended.
  expect([war().troops, at(TARGET).camp]).toEqual([7000, 0]);
  await playing.pass(6);
  // The captured building has its full set of monsters again, now on the player's side.
  expect([at(TARGET).camp, at(TARGET).monsters]).toEqual([1, guards()]);
  war().requestAtkFirstEnemy(true, found);
  // Three attacks were requested with this callback, but the one refused during the fight and the
  // one after the capture never call it.
  expect(found.mock.calls).toEqual([[true]]);
  // Without the guide the opponent does not march.
  expect(war().triggerRobotMove()).toBe(false);
});

test('the weaker side loses, and a building with defenders cannot be captured', async () => {
  await arriveAt(ROBOT_HOME);
  const { dbid } = war().createRobotInfo();
  // Without monsters, the opponent himself is the defender. With 12,000 troops against 10,000 he
  // wins and keeps 2000.
  at(ROBOT_HOME).monsters = {};
  at(ROBOT_HOME).players[dbid].troops = 12_000;
  war().requestAtk(dbid, null);
  expect([war().troops, at(ROBOT_HOME).players[dbid].troops]).toEqual([0, 2000]);
  await playing.pass(7);
  expect(at(ROBOT_HOME).camp).toBe(2);
  expect([war().canAttackBuilding(TARGET), war().canAttackBuilding(START)]).toEqual([false, false]);
});

test('all buildings can be reached, and an obstacle blocks a straight path', () => {
  expect([TARGET, ROBOT_HOME].map((id) => war().getAttackPathInfo(id).canAttack)).toEqual([true, true]);
  expect(war().getAttackPathInfo(TARGET)).toMatchObject({ distance: 3 });
  const [from, to] = [new OddqCoordinate(2, 3), new OddqCoordinate(3, 5)];
  // A path includes both ends, so the distance of 3 corresponds to 4 cells. Blocking the last cell
  // is enough to make the path empty.
  expect(war().checkDirectPath(from, to)).toHaveLength(4);
  expect(war().checkDirectPath(from, to, [TARGET])).toEqual([]);
  expect(war().findHexPath(from, to)).toHaveLength(4);
});
