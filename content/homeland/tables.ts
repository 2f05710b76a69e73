/*
 * Builds the homeland's config tables by merging rows derived from designs, growth numbers, offers
 * and mists with fixed texts. Each design yields a building row and an item that shares its id,
 * and a decoration also yields a piece item that points back to it through param. Packs are worked
 * out once and then split into bag items and the uses that open them. Everything is computed while
 * the module loads and leaves through the one exported object at the end, so the lists and helpers
 * have to stand above it.
 */
import { BuildingAttr, BuildingSubType, BuildingType, HomelandConst } from '../../src/modes/homeland/HomelandConst';
import type { HomeBuildingRow } from '../../src/modes/homeland/tables';
import { UseKind } from '../../src/shop/items/rows';
import { byId, fromDay, helpPages, Item, items, joined, numbered, System, stack, words } from '../kit';
import { soldIn } from '../shop/ways';
import { inCalendar } from '../systems';
import { type Design, designs, frameOf, TABS } from './buildings';
import {
  anyPiece,
  CLUES,
  COIN,
  DRAW,
  FIRST_PIECES,
  growthTables,
  hasClue,
  MATERIALS,
  PACKS,
  packId,
  pieceOf,
  QUALITIES,
  QUALITY_NAMES,
  SILK,
  STONE,
  TILE,
  WOOD,
  WORKER,
} from './growth';
import { MAP } from './maps';
import { mists } from './mist';
import { offers, SHOP_TAB } from './offers';
import { GuideConfig, TaskConfig } from './tasks';

/**
 * Feeds both the conditions of the homeland and its calendar entry, so the two take the same
 * number.
 */
const OPENS = 27;
const [HEALTH, ATTACK, DEFENCE] = [1, 2, 3];
const [BUILDING, PIECE, PACK, CLUE] = [35, 36, 37, 39];
/**
 * These numbers serve twice: in the itemWay lists of items, and as key and sceneId of the
 * ItemWayConfig rows. A way added here needs a row there as well.
 */
const [FROM_HOME, FROM_DRAWS, FROM_SHOP] = [205, 2056, 2054];
const sold = soldIn(SHOP_TAB, offers);
/**
 * Adds the shop only if the offers contain the item, and puts it last. A piece that is not sold
 * gets [2056], a sold one [2056, 2054], and a clue that is not sold gets an empty list.
 */
const waysTo = (id: number, ...others: number[]) => ({ itemWay: sold.has(id) ? [...others, FROM_SHOP] : others });
const { PROSPEROUS, GEOMANCY, PRACTICAL, BEAUTILFUL } = BuildingAttr;
const SIGN = HomelandConst.BILLBOARD_ID;

const isDecoration = ({ type }: Design): boolean => type === BuildingType.NORMAL;

/**
 * Turns a design into its row. Only decorations get piece costs, attrs and buildingAttrs; for
 * other buildings these stay empty and levelUpPiece is 0. A design that leaves them out gets place
 * 1, homeland level 1 and PROSPEROUS as its good attribute.
 */
const buildingRow = (design: Design): HomeBuildingRow => {
  const { id, type, subType, quality, side, place = 1, from = 1, good = PROSPEROUS, tall } = design;
  const isOwn = isDecoration(design);
  const rank = QUALITIES.indexOf(quality) + 1;
  // Squaring lets higher qualities pull ahead. Rank 2 has worth 4, so 120 attack and 880 health,
  // with 48 and 360 in attrsUp; rank 3 already begins at 270 attack. Worth 0 leaves both records
  // empty.
  const worth = isOwn ? rank * rank : 0;
  // Holds the gain for the four attributes, and its keys are reused for the base values. At rank 2
  // the base is 4 each but 16 for the good one, and the gain 2 each but 6 for the good one. The
  // good key must follow the spread, or the plain value would replace it.
  const up: Record<number, number> = Object.fromEntries(
    [PROSPEROUS, GEOMANCY, PRACTICAL, BEAUTILFUL].map((attribute) => [attribute, rank]),
  );
  // The scale only ever shrinks: a frame whose longer side is 336 gets 0.5, one below 168 keeps 1.
  // Place 2 is raised with silk; elsewhere subType walks round the four MATERIALS, so subType 5
  // uses the first again. The two conditional spreads at the end add no key when their condition
  // is false.
  return {
    id,
    type,
    subType,
    isShow: 1,
    qualityId: quality,
    placeType: [place],
    area: [side, side],
    homelandLevel: from,
    consumes: isOwn ? [stack(pieceOf(id), FIRST_PIECES)] : [],
    levelUpPiece: isOwn ? pieceOf(id) : 0,
    levelUpIds: isOwn ? [place === 2 ? SILK : MATERIALS[(subType - 1) % 4]] : [],
    icon: `home_${id}`,
    scale: Math.min(1, 168 / Math.max(frameOf(design).width, frameOf(design).height)),
    anchor: frameOf(design).anchor,
    uiOffset: [0, -tall + 24],
    attrs: worth ? { [ATTACK]: 30 * worth, [HEALTH]: 220 * worth } : {},
    attrsUp: worth ? { [ATTACK]: 12 * worth, [HEALTH]: 90 * worth, [DEFENCE]: 4 * worth } : {},
    buildingAttrs: isOwn
      ? { ...Object.fromEntries(Object.keys(up).map((key) => [key, 2 * rank])), [good]: 8 * rank }
      : {},
    buildingAttrsUp: isOwn ? { ...up, [good]: 3 * rank } : {},
    ...(isOwn && { text: words('家园{0}级可激活'), drawPieces: 1 }),
    ...(hasClue(design) && { clue: 1 }),
  };
};

/**
 * Whatever is not overridden here, such as type, scale and costs, comes from the first design, so
 * reordering the designs changes the sign too. The overrides win only because they follow the
 * spread.
 */
const sign: HomeBuildingRow = {
  ...buildingRow(designs[0]),
  id: SIGN,
  subType: BuildingSubType.BILLBOARD,
  isShow: 0,
  area: [1, 1],
  icon: 'home_sign',
  anchor: [32, 60],
  uiOffset: [0, -60],
  homelandLevel: 1,
};

const says = (way: string) => `${way}，用来装点家园`;
/**
 * Object.entries hands over the keys of CLUES as strings, hence the comparison with '3' and the
 * Number call.
 */
const things = joined(
  items([
    ...[
      { id: WOOD, called: '灵木', says: says('伐木坊所产'), icon: 'home_wood', quality: 3 },
      { id: STONE, called: '青石', says: says('采石场所产'), icon: 'home_stone', quality: 3 },
      { id: TILE, called: '琉璃瓦', says: says('陶窑所产'), icon: 'home_tile', quality: 3 },
      { id: SILK, called: '云锦', says: says('织锦阁所产'), icon: 'home_silk', quality: 4 },
      { id: COIN, called: '福贝', says: '家园商铺只认这个', icon: 'home_shell', quality: 4 },
    ].map((row) => ({ ...row, itemWay: [FROM_HOME] })),
    {
      id: DRAW,
      called: '画境笔',
      says: '落笔成景，可绘出建筑碎片',
      icon: 'home_brush',
      quality: 5,
      itemWay: [FROM_SHOP],
    },
    {
      id: WORKER,
      called: '工匠契',
      says: '多一位工匠，便多一处同时动工',
      icon: 'home_deed',
      quality: 6,
      itemWay: [FROM_SHOP],
    },
    ...Object.entries(CLUES).map(([quality, id]) => ({
      id,
      called: quality === '3' ? '旧图残片' : '名园残卷',
      says: '拼凑起来，可知前人如何造园',
      icon: quality === '3' ? 'home_clue' : 'home_scroll',
      quality: Number(quality),
      type: CLUE,
      ...waysTo(id),
    })),
  ]),
  items(
    designs.filter(isDecoration).map(({ id, name, quality }) => ({
      id: pieceOf(id),
      called: `${name}碎片`,
      says: `集齐${FIRST_PIECES}片可激活${name}，多余的可用来升星`,
      icon: `home_piece_${id}`,
      quality,
      param: id,
      ...waysTo(pieceOf(id), FROM_DRAWS),
    })),
    { type: PIECE },
  ),
  items(
    QUALITIES.map((quality) => ({
      id: anyPiece(quality),
      called: `${QUALITY_NAMES[QUALITIES.indexOf(quality)]}万能碎片`,
      says: '可代替同品质的任意建筑碎片',
      icon: 'home_any',
      quality,
      ...waysTo(anyPiece(quality), FROM_DRAWS),
    })),
  ),
  items(
    designs.map(({ id, name, says, quality }) => ({
      id,
      called: name,
      says,
      icon: `home_icon_${id}`,
      quality,
      param: id,
      ifShow: 0,
    })),
    { type: BUILDING },
  ),
);

const WORKSHOPS = [
  ['伐木坊', 'wood'],
  ['采石场', 'stone'],
  ['陶窑', 'tile'],
  ['织锦阁', 'silk'],
];
/**
 * One pack for each workshop and size. The index kind picks from WORKSHOPS and MATERIALS alike, so
 * both must keep the same order. Hours become seconds in param: 8 hours would give 28800.
 */
const packs = WORKSHOPS.flatMap(([workshop, material], kind) =>
  PACKS.map(([hours], size) => ({
    id: packId(kind, size),
    called: `${workshop}${hours}小时产出`,
    says: `打开后获得${workshop}${hours}小时的产量，作坊等级越高，所得越多`,
    icon: `home_pack_${material}`,
    quality: 3 + size,
    subType: 170_021 + kind,
    param: hours * 3600,
    material: MATERIALS[kind],
  })),
);
/**
 * The material is taken out because it is no field of the item; packUses reads it from the same
 * packs.
 */
const packItems = items(
  packs.map(({ material, ...item }) => item),
  { type: PACK, useType: UseKind.HomelandPack, itemWay: [FROM_SHOP] },
);
/**
 * Names the material with a count of 1. The length of the pack is not repeated here but stands in
 * the item's param.
 */
const packUses = Object.fromEntries(
  packs.map(({ id, material }) => [id, { type: UseKind.HomelandPack, rewards: [stack(material, 1)] }]),
);

const attribute = (id: number, name: string, desc: string) => ({
  id,
  name: words(name),
  desc: words(desc),
  shortDesc: words(desc),
  type: 5,
  ifShow: 1,
  priority: id,
  isRate: 1,
  power: 0,
});

const help = helpPages({
  134: [
    '家园',
    '点击“布置”可以移动建筑，从仓库里取出新的建筑摆放。绿色的地面可以放置，红色的不行。',
    '作坊会不断产出材料，记得常来收取。',
    '提升境界后，可以开拓云雾中的园地。',
  ],
  135: ['祈福树', '每日可免费祈福一次，福泽持续到当日结束。', '较好的福泽，次日可以花费灵玉延续。'],
  136: ['供奉仙翁', '每日可免费供奉一次，之后可花费灵玉供奉。', '家园的风水越高，所得越丰厚。'],
  137: [
    '家园等级',
    '装饰建筑越多、星级越高，家园越繁荣。繁荣度与作坊等级达标后，即可提升家园。',
    '家园每升一级，都会提高人物属性，并解锁新的建筑。',
    '作坊的等级上限随家园等级提高。',
  ],
  140: ['名园旧图', '用旧图残片依次解开线索，每一条都有奖励。'],
  141: ['交换碎片', '仙盟道友之间可以交换同品质的建筑碎片。', '每人同时只能发布一份交换。'],
});

export const tables = joined(things, packItems, growthTables, help, {
  HomelandBuildingConfig: byId([sign, ...designs.map(buildingRow)]),
  HomelandBuildingSubConfig: numbered(TABS.map((name, i) => ({ id: i + 1, name: words(name) }))),
  HomelandBilldboardShowConfig: {
    1: numbered(
      mists.map(({ drawing, anchor }) => ({ resource: drawing.name, anchor })),
      2,
    ),
  },
  AssetsUseConfig: packUses,
  TaskConfig,
  GuideConfig,
  TileSceneConfig: { 1: { id: 1, mapfilename: MAP } },
  AppearanceConfig: { [HomelandConst.MOUNT_APPEARANCE_ID]: { picture: '', appearance: 'sp_sword_22101' } },
  AttrConfig: byId([
    attribute(701, '陆上建筑加成', '提高陆上建筑提供的属性'),
    attribute(702, '水上建筑加成', '提高水上建筑提供的属性'),
  ]),
  ItemWayConfig: {
    [FROM_HOME]: { name: words('家园'), systemId: System.Homeland, sceneId: FROM_HOME },
    [FROM_SHOP]: { name: words('家园商铺'), systemId: System.Homeland, sceneId: FROM_SHOP },
    [FROM_DRAWS]: { name: words('家园画境'), systemId: System.Homeland, sceneId: FROM_DRAWS },
  },
  AdvertisementConfig: { 25: { count: 5, cd: 600, rewardTime: 1800 }, 26: { count: 1, rewards: [stack(DRAW, 1)] } },
  SystemConfig: {
    [System.Homeland]: {
      id: System.Homeland,
      name: words('家园'),
      does: words('建造自己的小岛，看着它一天天热闹起来。'),
      icon: 'entry_home_png',
      conditions: fromDay(4, OPENS),
      ...inCalendar(OPENS, 'island', Item.Jade, 80),
    },
    [System.HomelandMessages]: { id: System.HomelandMessages, name: words('留言板'), conditions: fromDay(4, 31) },
  },
});
