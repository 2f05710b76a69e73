/*
 * Defines the buildings of the homeland and the size of their pictures. Decorations are written as
 * short rows and expanded into `Design` objects, while the function and resource buildings are
 * written out in full. `designs` joins both lists, and `frameOf` derives from a design's side and
 * height the frame its drawing needs.
 */
import { BuildingAttr, BuildingSubType, BuildingType } from '../../src/modes/homeland/HomelandConst';
import * as draw from './shapes';

/** The short form of a building, for designers. */
export interface Design {
  /**
   * Must be unique over both lists, since it also names the picture `home_<id>`.
   */
  id: number;
  name: string;
  says: string;
  /**
   * The lists below use 2, 3, 4, 6 and 7.
   */
  quality: number;
  type: BuildingType;
  /**
   * Its meaning depends on `type`: a `Tab` for decorations, a `BuildingSubType` for function
   * buildings and 0 for resource buildings.
   */
  subType: number;
  /** Side in tiles. */
  side: number;
  /** Height of the drawing above the centre of its footprint, in px. */
  tall: number;
  /**
   * Drawn with the centre of the footprint at 0, 0, so what stands above the ground has a negative
   * y.
   */
  svg: string;
  /** Type of tile: 2 for water. */
  place?: number;
  /** The home level that unlocks the building. */
  from?: number;
  /** The attribute that it raises most. */
  good?: BuildingAttr;
  isHidden?: boolean;
}

/** Tabs of the drawer. */
export const TABS = ['花木', '楼阁', '小景', '水色'];
/**
 * Starts at 1 while `TABS` starts at 0: `Tab.Water` is 4 and its title is `TABS[3]`. A new tab
 * needs an entry in both, in the same place.
 */
enum Tab {
  Plants = 1,
  Houses = 2,
  Things = 3,
  Water = 4,
}

/**
 * Id of the first row of `rows`; the others count up from it.
 */
const FIRST = 171_001;
const { PROSPEROUS, GEOMANCY, PRACTICAL, BEAUTILFUL } = BuildingAttr;

/**
 * The order must match the destructuring in `decorations`. Two neighbouring numbers such as `side`
 * and `tall` can be swapped without a type error.
 */
type Row = readonly [
  name: string,
  says: string,
  quality: number,
  tab: Tab,
  side: number,
  tall: number,
  good: BuildingAttr,
  svg: string,
  from?: number,
];

/**
 * The position of a row decides its id: the third, 翠竹, is 171003 and the last of the 30 is 171030.
 * Put new rows at the end, because inserting or moving one gives all rows behind it another id and
 * picture name. The drawings are made once, when the module loads.
 */
const rows: readonly Row[] = [
  ['四时花圃', '春兰秋菊，各有其时', 2, Tab.Plants, 2, 44, BEAUTILFUL, draw.bed(0.96, '#f6b3c0', '#fff3d6', '#f2cf7a')],
  ['盆栽', '案头一点绿意', 2, Tab.Plants, 1, 68, BEAUTILFUL, draw.pot('#79b565', '#f08a9b')],
  ['翠竹', '宁可食无肉，不可居无竹', 2, Tab.Plants, 2, 122, BEAUTILFUL, draw.bamboo(1)],
  ['红纱灯', '夜里照着归人', 2, Tab.Things, 1, 74, PROSPEROUS, draw.lantern()],
  ['石桌石凳', '一局棋，一壶茶', 2, Tab.Things, 2, 50, PRACTICAL, draw.table()],
  ['青松', '岁寒而后知', 3, Tab.Plants, 2, 150, GEOMANCY, draw.fir(1, '#4f8f66')],
  ['桃树', '花开时满院都是香气', 3, Tab.Plants, 2, 150, BEAUTILFUL, draw.tree(1, '#f5b4c1')],
  ['太湖石', '瘦、皱、漏、透', 2, Tab.Things, 2, 80, GEOMANCY, draw.rocks('#a9b3b0')],
  ['石灯笼', '雪夜里最好看', 2, Tab.Things, 1, 80, GEOMANCY, draw.stoneLamp()],
  ['茅舍', '有风有月，便是好住处', 3, Tab.Houses, 3, 112, PROSPEROUS, draw.house(1.42, 30, '#c69a5d')],
  ['听雨亭', '雨打芭蕉，正好无事', 3, Tab.Houses, 3, 128, BEAUTILFUL, draw.pavilion(1.36, '#3e8e7e')],
  ['秋千架', '谁家院落，笑语盈盈', 3, Tab.Things, 2, 92, PROSPEROUS, draw.swing()],
  ['小池', '引一勺水，养三尾鱼', 3, Tab.Things, 2, 46, GEOMANCY, draw.pond(0.92, draw.lotus(-6, -2, 0.5))],
  ['金桂', '八月不用焚香', 3, Tab.Plants, 2, 150, PROSPEROUS, draw.tree(1, '#f2cf6a', -1)],
  ['大鼓', '有客远来，先敲三声', 3, Tab.Things, 1, 84, PRACTICAL, draw.drum()],
  ['碧瓦院', '青瓦白墙，自成一统', 4, Tab.Houses, 4, 138, PROSPEROUS, draw.house(1.9, 34, '#3e8e7e')],
  ['铜鹤', '松下听经已百年', 4, Tab.Things, 1, 108, GEOMANCY, draw.bronzeCrane(), 2],
  ['红枫', '霜后胜于二月花', 4, Tab.Plants, 2, 150, BEAUTILFUL, draw.tree(1.02, '#e27a4e', -1), 2],
  ['牡丹台', '唯有此花真国色', 4, Tab.Plants, 3, 54, BEAUTILFUL, draw.bed(1.44, '#e8607a', '#f7a6bb', '#fff0e6'), 3],
  ['藏书楼', '三千卷，慢慢读', 4, Tab.Houses, 4, 208, PRACTICAL, draw.house(1.86, 32, '#4d6c9b', 2), 3],
  ['双层望亭', '登高可见海上日出', 4, Tab.Houses, 3, 190, GEOMANCY, draw.pavilion(1.4, '#b5523f', 2), 4],
  ['睡莲', '风过处，水面也是香的', 2, Tab.Water, 1, 34, BEAUTILFUL, draw.lotus(0, -2, 1)],
  [
    '莲叶田田',
    '鱼戏莲叶间',
    3,
    Tab.Water,
    2,
    44,
    BEAUTILFUL,
    draw.lotus(-18, 0, 0.9) + draw.lotus(20, -8, 0.8, '#fff0f3') + draw.lotus(6, 14, 0.9, '#f59bb3'),
  ],
  ['乌篷船', '载得动一船星光', 3, Tab.Water, 3, 78, PROSPEROUS, draw.boat(), 2],
  ['朱栏桥', '桥上看风景的人，也在风景里', 4, Tab.Water, 3, 92, BEAUTILFUL, draw.bridge(), 2],
  ['水车坊', '吱呀一声，又是一年', 4, Tab.Water, 3, 104, PRACTICAL, draw.wheel(), 3],
  ['丹霞阁', '晚来天际一抹红', 6, Tab.Houses, 4, 214, PROSPEROUS, draw.house(1.9, 36, '#b5523f', 2), 4],
  ['摘星楼', '手可摘星辰', 6, Tab.Houses, 4, 222, GEOMANCY, draw.tower(1.8, 4, '#5b5f9e'), 5],
  ['不老松', '据说树下的一梦，是人间百年', 6, Tab.Plants, 3, 216, GEOMANCY, draw.fir(1.5, '#3f8a78'), 5],
  ['九重塔', '塔铃一响，万籁俱寂', 7, Tab.Houses, 5, 300, PROSPEROUS, draw.tower(2.3, 6, '#3e8e7e'), 7],
];

/**
 * A row without a last number is unlocked from home level 1. Only the water tab leads to tile type
 * 2, so 小池 stands on land although it shows a pond, because its tab is `Tab.Things`.
 */
const decorations: Design[] = rows.map(([name, says, quality, tab, side, tall, good, svg, from = 1], i) => ({
  id: FIRST + i,
  ...{ name, says, quality, side, tall, good, svg, from },
  type: BuildingType.NORMAL,
  subType: tab,
  place: tab === Tab.Water ? 2 : 1,
}));

/**
 * The function buildings set `from` themselves; the resource buildings leave it out, and none of
 * this list sets `place` or `good`. Code that reads `designs` must cope with these fields being
 * undefined.
 */
const { FUNCTION, RESOURCE } = BuildingType;
/** Buildings that every home has. */
const fixed: Design[] = [
  {
    id: 170_011,
    name: '祈福树',
    says: '每日可求一次福泽',
    quality: 4,
    type: FUNCTION,
    subType: BuildingSubType.TREE,
    side: 4,
    tall: 208,
    svg: draw.wishTree(),
    from: 2,
  },
  {
    id: 170_012,
    name: '仙翁像',
    says: '诚心供奉，自有回报',
    quality: 4,
    type: FUNCTION,
    subType: BuildingSubType.STATUE,
    side: 3,
    tall: 152,
    svg: draw.statue(),
    from: 1,
  },
  {
    id: 170_013,
    name: '留言板',
    says: '来过的人，留下一句话',
    quality: 3,
    type: FUNCTION,
    subType: BuildingSubType.MESSAGE_BOARD,
    side: 2,
    tall: 106,
    svg: draw.noticeBoard(),
    from: 1,
  },
  {
    id: 170_021,
    name: '伐木坊',
    says: '产出灵木',
    quality: 3,
    type: RESOURCE,
    subType: 0,
    side: 3,
    tall: 106,
    svg: draw.sawmill(),
  },
  {
    id: 170_022,
    name: '采石场',
    says: '产出青石',
    quality: 3,
    type: RESOURCE,
    subType: 0,
    side: 3,
    tall: 112,
    svg: draw.quarry(),
  },
  {
    id: 170_023,
    name: '陶窑',
    says: '产出琉璃瓦',
    quality: 3,
    type: RESOURCE,
    subType: 0,
    side: 3,
    tall: 148,
    svg: draw.kiln(),
  },
  {
    id: 170_024,
    name: '织锦阁',
    says: '产出云锦',
    quality: 3,
    type: RESOURCE,
    subType: 0,
    side: 3,
    tall: 108,
    svg: draw.loom(),
  },
];

/**
 * The fixed buildings come first, and the pictures in `homeBuildings` follow the same order.
 */
export const designs: readonly Design[] = [...fixed, ...decorations];

/** Size of the picture, and the point in it that is placed on the centre of the footprint. */
export const frameOf = ({ side, tall }: Design) => {
  // A tile is a diamond 64 px wide and 32 px high, so a footprint reaches 32 px per tile to each
  // side of its centre; 26 px are spare for parts that stick out.
  const half = side * 32 + 26;
  // Below the centre the footprint reaches 16 px per tile, plus 12 px to spare. For side 2 and
  // `tall` 44 this gives `half` 90 and `low` 44: a picture of 180 by 88 px with its anchor at 90,
  // 44.
  const low = side * 16 + 12;
  return { width: 2 * half, height: tall + low, anchor: [half, tall] as const };
};
