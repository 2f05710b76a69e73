import { BuildingAttr, BuildingType } from '../../src/modes/homeland/HomelandConst';
import type { HomeLevelRow, HomelandTables, HomeResourceRow } from '../../src/modes/homeland/tables';
import { Item, numbered, stack, stacks, words } from '../kit';
import { designs } from './buildings';

export const [WOOD, STONE, TILE, SILK, COIN, DRAW, WORKER] = [220, 221, 222, 223, 224, 225, 226];
export const MATERIALS = [WOOD, STONE, TILE, SILK];
/** Packs with the production of a workshop: hours, and price in the homeland's shop. */
export const PACKS = [
  [2, 15],
  [8, 50],
] as const;
export const packId = (kind: number, size: number): number => 183_001 + 10 * kind + size;
export const QUALITIES = [2, 3, 4, 6, 7];
/** Their names, as on all items. */
export const QUALITY_NAMES = ['优秀', '精良', '史诗', '神话', '至尊'];
const HOME_LEVELS = 20;
const RESOURCE_LEVELS = 20;
const STARS = 15;
const STEPS = 12;
const [HEALTH, ATTACK, DEFENCE] = [1, 2, 3];

/** The number of pieces for the first copy, and for each star. */
export const FIRST_PIECES = 10;

const times = <Row>(count: number, row: (i: number) => Row): Row[] => Array.from({ length: count }, (_, i) => row(i));
/** Rows from 0 on. */
const from0 = <Row>(count: number, row: (i: number) => Row) => numbered(times(count, row), 0);

const buildingLevels = Object.fromEntries(
  QUALITIES.map((quality, rank) => [
    quality,
    from0(STARS + 1, (star) => ({
      buildCounts: Math.max(1, 4 - rank) + Math.floor(star / 3),
      levelUpPieceCount: 5 + 3 * star,
      // Rises faster than the pieces needed, to use up the growing production.
      levelUpCounts: [10 * Math.round((12 + 8 * rank) * (star + 1) ** 1.8)],
    })),
  ]),
);

/** A new sawmill produces 6 logs in five minutes. The rarer the material, the lower the amount. */
const YIELD = [6, 5, 4, 3];
const resources = Object.fromEntries(
  MATERIALS.map((material, kind) => [
    170_021 + kind,
    numbered(
      times(RESOURCE_LEVELS, (i): HomeResourceRow => {
        const count = YIELD[kind] + Math.round(YIELD[kind] * 0.35 * i);
        const price = Math.round(60 * 1.45 ** i);
        return {
          id: 170_021 + kind,
          material: stack(material, count),
          // The production of ten hours.
          materialMax: count * 120,
          ...(i + 1 < RESOURCE_LEVELS && {
            consumes: stacks([
              [MATERIALS[(kind + 1) % 4], price],
              [Item.Gold, price * 20],
            ]),
          }),
          levelUpTime: Math.round(60 * 1.75 ** i),
        };
      }),
    ),
  ]),
);

const levels = times(
  HOME_LEVELS,
  (i): HomeLevelRow => ({
    level: i + 1,
    exp: i + 1 < HOME_LEVELS ? Math.round(42 * (i + 1) ** 1.27) : 0,
    attrs: { [ATTACK]: 120 * (i + 1), [HEALTH]: 900 * (i + 1), [DEFENCE]: 60 * (i + 1) },
    // The sawmill and the quarry keep up.
    ...(i > 0 && {
      conditions: { 170021: Math.min(RESOURCE_LEVELS, i + 1), 170022: Math.min(RESOURCE_LEVELS, i + 1) },
    }),
    buildingLevelMax: Math.min(RESOURCE_LEVELS, 2 + i),
    buffCost: [stack(Item.Jade, 30 + 5 * i)],
    buff: <Record<number, number>>{ 2: 4500, 3: 3000, 4: 1700, ...(i >= 2 && { 6: 650 }), ...(i >= 5 && { 7: 150 }) },
  }),
);

/** Blessings with a higher quality and homes with a higher level give more. */
const buffs = Object.fromEntries(
  QUALITIES.map((quality, rank) => [
    quality,
    numbered(
      times(HOME_LEVELS, (i) => ({
        cost: [stack(Item.Jade, 40 + 30 * rank + 4 * i)],
        attrs: {
          [ATTACK]: 60 * (rank + 1) * (i + 1),
          [HEALTH]: 420 * (rank + 1) * (i + 1),
          ...(rank > 1 && { 701: 200 * (rank - 1) }),
          ...(rank > 2 && { 702: 200 * (rank - 1) }),
        },
      })),
    ),
  ]),
);

const step = (i: number) => ({ id: i, value: i ? Math.round(40 * i ** 1.48) : 0 });

const named = (name: string): number => {
  const found = designs.find((design) => design.name === name);
  if (!found) throw new Error(`no building is called ${name}`);
  return found.id;
};
const bonds: readonly (readonly [name: string, buildings: readonly string[], worth: number])[] = [
  ['岁寒三友', ['翠竹', '青松', '太湖石'], 1],
  ['花前月下', ['桃树', '四时花圃', '秋千架'], 1],
  ['夜归人', ['红纱灯', '石灯笼', '茅舍'], 1],
  ['棋酒之间', ['石桌石凳', '听雨亭', '大鼓'], 2],
  ['荷塘小景', ['睡莲', '莲叶田田', '乌篷船'], 2],
  ['小桥流水', ['朱栏桥', '水车坊', '小池'], 3],
  ['书香门第', ['碧瓦院', '藏书楼', '金桂'], 3],
  ['霜天红叶', ['红枫', '丹霞阁', '铜鹤'], 4],
  ['天上宫阙', ['摘星楼', '九重塔', '双层望亭'], 6],
];

/** Whether a building has clues. Only the better ones do. */
export const hasClue = ({ type, quality }: { type: BuildingType; quality: number }): boolean =>
  type === BuildingType.NORMAL && quality >= 3 && quality <= 4;
/** The clue item of each quality. */
export const CLUES: Readonly<Record<number, number>> = { 3: 236, 4: 237 };

const clues = Object.fromEntries(
  designs.filter(hasClue).map(({ id, quality }) => [
    id,
    numbered(
      times(4, (i) => ({
        cost: stack(CLUES[quality], 2 + 2 * i),
        rewards: [[stack(COIN, 60)], [stack(DRAW, 1)], [stack(COIN, 160)], [stack(pieceOf(id), 5)]][i],
        icon: ['home_map', 'item_envelope', 'item_scroll', 'item_chest_jade'][i],
      })),
    ),
  ]),
);

/** The piece needed to upgrade a building. */
export function pieceOf(building: number): number {
  return building + 10_000;
}
/** The piece that replaces any other of a quality. */
export const anyPiece = (quality: number): number => 182_000 + quality;

const { PROSPEROUS, GEOMANCY, PRACTICAL, BEAUTILFUL } = BuildingAttr;

/** Points of a figure for each month, on a board of 560 × 420 px. */
const FIGURES: readonly (readonly (readonly [x: number, y: number])[])[] = [
  [
    [110, 300],
    [280, 90],
    [450, 300],
  ],
  [
    [110, 110],
    [280, 320],
    [450, 110],
  ],
  [
    [120, 210],
    [280, 110],
    [440, 210],
    [280, 320],
  ],
  [
    [110, 110],
    [450, 110],
    [110, 320],
    [450, 320],
  ],
  [
    [100, 220],
    [200, 120],
    [300, 220],
    [400, 120],
    [480, 220],
  ],
  [
    [280, 80],
    [160, 320],
    [450, 170],
    [110, 170],
    [400, 320],
  ],
  [
    [280, 320],
    [130, 170],
    [210, 100],
    [280, 170],
    [350, 100],
    [430, 170],
  ],
  [
    [280, 90],
    [400, 150],
    [400, 280],
    [280, 340],
    [160, 280],
  ],
  [
    [110, 320],
    [110, 120],
    [280, 220],
    [450, 120],
    [450, 320],
  ],
  [
    [120, 120],
    [440, 120],
    [280, 220],
    [120, 320],
    [440, 320],
  ],
  [
    [100, 300],
    [190, 130],
    [280, 300],
    [370, 130],
    [460, 300],
  ],
  [
    [280, 80],
    [280, 340],
    [120, 150],
    [440, 270],
  ],
];

export const growthTables: Omit<
  HomelandTables,
  'HomelandBuildingConfig' | 'HomelandBilldboardShowConfig' | 'HomelandBuildingSubConfig'
> = {
  HomelandBuildingLevelConfig: buildingLevels,
  HomelandBuildngResourceConfig: resources,
  HomelandLevelConfig: numbered(levels),
  HomelandBuffConfig: buffs,
  HomelandStatueConfig: from0(STEPS + 1, (i) => ({
    ...step(i),
    cost: stack(Item.Jade, 20 + 5 * i),
    rewards: stacks([
      [COIN, 40 + 15 * i],
      [Item.Gold, 3000 + 1500 * i],
      [DRAW, 1 + Math.floor(i / 4)],
    ]),
  })),
  HomelandPracticalityConfig: from0(STEPS + 1, (i) => ({
    ...step(i),
    materialUp: Object.fromEntries(MATERIALS.map((_, kind) => [170_021 + kind, 500 * Math.max(0, i - 1)])),
  })),
  HomelandBeautyConfig: from0(STEPS + 1, step),
  HomelandBeautyClueConfig: clues,
  HomelandBondConfig: numbered(
    bonds.map(([name, buildings, worth], i) => ({
      id: i + 1,
      name: words(name),
      buildings: buildings.map(named),
      attrs: { [ATTACK]: 150 * worth, [HEALTH]: 1100 * worth },
      rewards: stacks({ [COIN]: 80 * worth, [Item.Jade]: 30 * worth }),
      priority: i + 1,
    })),
  ),
  HomelandAreaConfig: numbered(times(10, (i) => ({ id: i + 1, stage: Math.max(1, i + 1) }))),
  HomelandDrawRewardConfig: Object.fromEntries(
    QUALITIES.map((quality, rank) => [quality, { name: words(`${QUALITY_NAMES[rank]}建筑碎片`), quality }]),
  ),
  HomelandDrawLuckConfig: numbered(FIGURES.map((anchor) => ({ anchor: [...anchor] }))),
  HomelandBaseConfig: {
    taskId: 140_001,
    loadWeight: [3000, 3000, 2000, 2000],
    incomeShow: 3000,
    attrName: {
      [PROSPEROUS]: words('繁荣'),
      [GEOMANCY]: words('风水'),
      [PRACTICAL]: words('实用'),
      [BEAUTILFUL]: words('美观'),
    },
    qualityPiece: Object.fromEntries(QUALITIES.map((quality) => [quality, anyPiece(quality)])),
    beautyCondition: 3,
    beautyWishQuality: 3,
    praiseCountMax: 10,
    praiseRewards: stack(COIN, 30),
    statueFreeCount: 1,
    statuePayCount: 3,
    buff_quality: 4,
    messageBoardCount: 50,
    messageBoardWords: 40,
    messageBoardLevel: 31,
    exchangeCount: 5,
    exchangeQuality: 4,
    drawPay: DRAW,
    drawContinuous: 10,
    drawFreeCount: 2,
    drawLuckOffset: 26,
    drawPieceShow: { 2: 4600, 3: 2600, 4: 1200, 6: 250, 7: 50 },
    drawItemShow: 1300,
    drawItem: stacks([
      [COIN, 60],
      [WOOD, 200],
      [STONE, 160],
      [TILE, 120],
      [SILK, 90],
      [CLUES[3], 2],
      [CLUES[4], 1],
    ]),
  },
};
