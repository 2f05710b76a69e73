import { beforeAll, expect, test } from 'vitest';
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { FightType } from '../../src/battle/fight/fightKinds';
import { GameMap } from '../../src/battle/map/GameMap';
import { GameModules } from '../../src/core/modules/GameModules';
import type { DungeonMapRaid } from '../../src/modes/dungeon/map/DungeonMapRaid';
import { TaskState } from '../../src/modes/dungeon/messages';
import { isOpen } from '../../src/ui/windows';
import type { Playing } from '../playing';
import { descend } from './descend';
import { floorIn } from './floors';

const [FIRST, SECOND] = [20_001, 20_002];
let playing: Playing;
const model = () => GameModules.DungeonRaidModel;
const scene = () => GameModules.RaidMgr.mMapRaid as unknown as DungeonMapRaid;
const here = () => floorIn(playing.context(), 2);
const soulBoss = () => playing.context().world.soulBoss!;

beforeAll(async () => {
  playing = await descend(2);
});

async function beat(uid: number): Promise<void> {
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.dungeon, { hp: 10_000, rebornTime: 0 }));
  model().sendStartFight(FightType.DungeonMonster, SECOND, String(uid));
  await playing.pass(1);
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameMap.onExitBattle();
  await playing.pass(0.1);
}

test('souls roam there, each under its name', () => {
  expect([model().getCurFloor(), isOpen('DungeonSecondMainPanel')]).toEqual([2, true]);
  const [first] = [...here().monsters.values()];
  const soul = scene().GetEntity(String(first.uid))!;
  expect(soul.m_Info).toMatchObject({ nameIcon: 'ls_bm_wuxing_1', id: 30_120_100 });
  expect(scene().mRobotList.size).toBe(2);
});

test('the strongest soul comes at its time, and another one after it has fallen', async () => {
  const uid = soulBoss().next * 1000;
  expect(scene().GetEntity(String(uid)), 'not yet').toBeUndefined();
  playing.server.advance(61_000);
  await playing.pass(2);
  expect(scene().GetEntity(String(uid))?.mNowStatus).toBe(MapEntityStatus.None);
  await beat(uid);
  expect([soulBoss().last, soulBoss().next]).toEqual([uid / 1000, expect.not.toBeOneOf([uid / 1000])]);
  expect(model().getCurFloorInfo()?.petSoulBoss?.recordTime).toBeGreaterThan(0);
  playing.server.advance(3_600_000);
  await playing.pass(2);
  expect(here().monsters.get(soulBoss().next * 1000)?.status).toBe(MapEntityStatus.None);
  expect(model().getCurFloorInfo()?.petSoulBoss?.recordTime).toBe(0);
});

test('whoever follows a beast of the other floor goes on after it there', async () => {
  const [task] = Object.entries(playing.context().tables.DungeonTaskConfig!).find(
    ([, row]) => (row as { target: number }).target === 20_103,
  )!;
  playing.server.step(playing.me.id, ({ player, push }) => {
    player.dungeon.tasks[0] = { id: Number(task), status: TaskState.Taken, progress: 0 };
    push('dungeonTasks', { tasks: player.dungeon.tasks });
  });
  await playing.pass(0.5);
  model().nowTrackTaskId = Number(task);
  scene().onTrackTask();
  await playing.pass(5);
  expect([playing.me.map.mapId, isOpen('DungeonMainPanel'), isOpen('DungeonSecondMainPanel')]).toEqual([
    FIRST,
    true,
    false,
  ]);
  await playing.pass(14);
  const { x, y } = scene().getMainRole()!;
  const beast = [...scene().mEntityList.values()].find(({ m_Info }) => m_Info.id === 20_103)!;
  expect(Math.hypot(beast.x - x, beast.y - y)).toBeLessThan(200);
});
