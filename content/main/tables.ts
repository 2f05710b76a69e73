import { equipRows } from './equipment';
import { meadow } from './maps';

const monsters: [id: number, name: number, figure: string][] = [
  [1001, 30081001, 'fox'],
  [1002, 30081002, 'rabbit'],
  [1003, 30081003, 'boar'],
];

/** The home ground and the treasure box. */
export const tables = {
  AssetsConfig: equipRows,
  BoxConfig: Object.fromEntries(
    Array.from({ length: 30 }, (_, i) => [
      i + 1,
      {
        id: i + 1,
        mapId: 1001,
        levelUpCost: Array.from({ length: Math.min(10, 2 + i) }, () => 150 * (i + 1) ** 2),
        /** Seconds that the level takes to come. */
        upTime: Math.min(7200, 20 * (i + 1) ** 2),
        mapBossShow: 'sp_monster_boss_1',
        mapBossSummonCost: 5,
        mapBossDropQuality: 4,
        /** The weight of each quality; better boxes hold better things. */
        equipQualityWeight: [60, 25 + i, 8 + i, 3 + i, Math.max(0, i - 3), Math.max(0, i - 8), Math.max(0, i - 14)],
      },
    ]),
  ),
  BoxTierConfig: Object.fromEntries(
    [1, 2, 3, 5, 8, 10].map((count, i) => [
      i + 1,
      { id: i + 1, count, tierUpCost: Array.from({ length: 3 + i }, () => 20 * (i + 1)), upTime: 60 * (i + 1) ** 2 },
    ]),
  ),
  ConstConfig: {
    /** Boxes for a boss, how many bosses can wait, and how many come for nothing each day. */
    mapBossCallCost: 20,
    mapBossMaxNum: 5,
    mapBossFreeNum: 2,
    playerGender: 0,
    playerJob: 1,
    mapBossShout: [30081301, 30081302, 30081303],
    /** What creatures say. */
    mapMonsterBubble: Array.from({ length: 8 }, (_, i) => 30081101 + i),
  },
  MapConfig: { 1001: { id: 1001, type: 1, sceneId: 1001, chatShow: 1, bornPoints: [{ x: 760, y: 900 }] } },
  MonsterConfig: Object.fromEntries(
    monsters.map(([id, monsterName, monsterShow]) => [id, { id, monsterName, monsterShow }]),
  ),
  RoleGenderConfig: Object.fromEntries(
    [1, 2, 3, 4].map((id) => [
      id,
      Object.fromEntries(
        [0, 1].map((gender) => [
          gender,
          {
            id,
            gender,
            subJob: gender,
            ifShow: 1,
            bg: 'scene_hall',
            emptyBg: 'scene_hall',
            sound: 'bgm_role',
            color: 0xffffff,
          },
        ]),
      ),
    ]),
  ),
  RoleLevelConfig: Object.fromEntries(
    Array.from({ length: 100 }, (_, i) => [i + 1, { exp: Math.round(40 * (i + 1) ** 1.6) }]),
  ),
  SceneConfig: {
    1001: {
      id: 1001,
      mapfilename: meadow.file,
      miniMap: 'map_meadow_small',
      bmMap: 'map_meadow_small',
      mapName: 30081201,
      mapBgm: 'mapBgm001_mp3',
      mapCloud: { res: ['map_cloud_png'], moveType: 1 },
    },
  },
};
