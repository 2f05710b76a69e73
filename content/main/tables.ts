/*
 * Assembles the configuration of the home map: equipment, monsters, levels, refill of box keys,
 * and the scene that uses the meadow. The experience per level rises by 220 until the cap of 1750
 * applies at level 8, and by 115 again from level 20, which costs 1750 + 115 = 1865.
 */
import { Item, words } from '../kit';
import { equipRows } from './equipment';
import { meadow } from './maps';

/**
 * The ids have to match the births of the meadow in maps.ts. The figures are names of skeletons
 * that preload.ts lists, so a new animal needs an entry there as well.
 */
const monsters: [id: number, name: number, figure: string][] = [
  [1001, words('赤尾狐'), 'fox'],
  [1002, words('玉兔'), 'rabbit'],
  [1003, words('铁牙猪'), 'boar'],
];

/** With 20 minutes a day, level 15 takes two days, and 32 a week (`bench/month.ts`). */
const experienceFor = (level: number): number => Math.min(220 * level, 1750) + 115 * Math.max(0, level - 19);

/** The home map and the treasure box. */
export const tables = {
  AssetsConfig: equipRows,
  ConstConfig: {
    playerGender: 0,
    playerJob: 1,
    /** Speech bubbles of the animals. */
    mapMonsterBubble: [
      '今天的草真甜。',
      '别踩我的尾巴！',
      '你身上有灵果的味道。',
      '山那边是什么样子？',
      '看什么看，没见过这么可爱的吗？',
      '昨晚的月亮好圆呀。',
      '修炼好累，睡一会儿……',
      '宝箱？什么宝箱？我不知道！',
    ].map(words),
  },
  MapConfig: {
    1001: {
      id: 1001,
      type: 1,
      sceneId: 1001,
      chatShow: 1,
      bornPoints: [
        { x: 760, y: 900 },
        { x: 700, y: 955 },
        { x: 820, y: 845 },
      ],
    },
  },
  MonsterConfig: Object.fromEntries(
    monsters.map(([id, monsterName, monsterShow]) => [id, { id, monsterName, monsterShow }]),
  ),
  RoleLevelConfig: Object.fromEntries(Array.from({ length: 100 }, (_, i) => [i + 1, { exp: experienceFor(i + 1) }])),
  /** The chest is full again after eight hours. */
  AssetsRefreshConfig: { [Item.BoxKey]: { id: Item.BoxKey, countMax: 480, time: 60 } },
  SceneConfig: {
    1001: {
      id: 1001,
      mapfilename: meadow.file,
      miniMap: 'map_meadow_small',
      bmMap: 'map_meadow_small',
      mapBossBg: 'poster_forest_png',
      mapName: words('青石原'),
      mapBgm: 'mapBgm001_mp3',
      mapCloud: { res: ['map_cloud_png'], moveType: 1 },
    },
  },
};
