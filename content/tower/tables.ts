/*
 * Builds a tower with one floor for each stage in stageRows, so a new stage adds a floor with its
 * opponent and rewards. Five demons take turns on the floors, while their attributes grow with the
 * floor number. A floor leads to its monster by monsterId, and the monster to its figure by
 * monsterShow.
 */
import { System } from '../../src/core/ids';
import { Item, portraits, words } from '../kit';
import { stageRows } from '../realm/stages';
import { fromLevel } from '../systems';

/**
 * Added to the floor number to form the monster's id. DemonBossConfig and MonsterConfig must both
 * use it, or a floor would point to no opponent.
 */
const MONSTER = 4000;
/**
 * First text id of the demon names; texts.ts counts up from here in the order of the list.
 */
export const NAME = 30_088_500;

/** The opponents on the floors, in order: name, figure, scale, and the skill besides an ordinary bite. */
export const demons: [name: string, figure: string, scale: number, skill: number][] = [
  ['噬月天狼', 'wolf', 1.1, 2003],
  ['裂石虎煞', 'tiger', 1.1, 2002],
  ['焚羽火凰', 'phoenix', 1.1, 2004],
  ['踏云墨麟', 'qilin', 1.1, 2005],
  ['吞金年煞', 'nian', 0.6, 2003],
];

/**
 * Object keys are strings, so they are converted before the arithmetic below.
 */
const floors = Object.keys(stageRows).map(Number);
/**
 * Floors count from 1 and the list from 0. Floor 5 gives 4, and floor 6 gives 0 again, the wolf.
 */
const demonOf = (floor: number): number => (floor - 1) % demons.length;

/** The tower of the demon lords: a floor for each stage of the ascent. */
export const tables = {
  DemonBossConfig: Object.fromEntries(
    floors.map((floor) => [
      floor,
      {
        roleStageId: floor,
        monsterId: MONSTER + floor,
        rewards: [
          { id: Item.Jade, count: 50 + 10 * floor },
          { id: Item.BoxKey, count: 30 },
          { id: Item.Haste, count: 2 },
        ],
        cleanoutRewards: [
          { id: Item.BoxKey, count: 10 + 5 * floor },
          { id: Item.Gold, count: 400 * floor },
          ...(floor > 2 ? [{ id: Item.StarSand, count: 10 + 5 * floor }] : []),
        ],
        cleanoutCost: [0, 20, 40],
      },
    ]),
  ),
  DemonBossBaseConfig: { show: [5, 3], cleanoutNum: 3 },
  MonsterConfig: Object.fromEntries(
    floors.map((floor) => [
      MONSTER + floor,
      {
        id: MONSTER + floor,
        monsterName: words(demons[demonOf(floor)][0]),
        monsterShow: `demon_${demonOf(floor)}`,
        fightSkill: [2001, demons[demonOf(floor)][3]],
        monsterAttrs: {
          1: Math.round(1500 * floor ** 1.9),
          2: Math.round(125 * floor ** 1.8),
          3: Math.round(42 * floor ** 1.8),
          4: Math.round(30 * floor ** 1.6),
        },
      },
    ]),
  ),
  AppearanceConfig: Object.fromEntries(
    demons.map(([, appearance, scale], i) => [`demon_${i}`, { appearance, scale, picture: portraits[appearance] }]),
  ),
  RaidPresetConfig: { [System.BoxTower]: { id: System.BoxTower, system: System.BoxTower } },
  SystemConfig: {
    [System.BoxTower]: {
      id: System.BoxTower,
      name: words('妖王试炼'),
      does: words('逐层挑战妖王，打过的层每天可以扫荡。'),
      icon: 'entry_boss_png',
      banner: 'poster_demons_png',
      conditions: fromLevel(5),
    },
  },
};
