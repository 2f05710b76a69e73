/*
 * Builds the configuration tables of the curio system from the lists of kinds, suits and shops.
 * Attributes and costs are calculated from quality by a few small formulas, so balance changes are
 * made in the constants and not row by row. Helpers such as byQuality and steps give the results
 * their numeric keys, and curioTables gathers them under a checked type. The exported tables then
 * add items, labels, the help page and the entry to the system. Several rows depend on the
 * position in a source list, so the order of kinds and suits matters.
 */
import type { CurioEchoRow, CurioRow, CuriosBaseRow, CurioTables, CurioTaskRow } from '../../src/growth/curios/rules';
import type { Stack } from '../../src/ui/rows';
import { helpPage, Item, type Named, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { generalOf, type Kind, kinds, Privilege, pieceOf, QUALITIES, qualityOf, suits, Task, Use } from './kinds';
import { BALM, DEW, MARROW, RESOURCE, shopRows, shops } from './shops';
import { street } from './street';

/**
 * Offsets that are added to an item id: BALM, 130_001, has its name at 91_130_001 and its
 * description at 92_130_001.
 */
export const [NAME, TEXT] = [91_000_000, 92_000_000];
/** Names of shops, uses, groups, tasks and privileges. */
export const [USE_NAME, TASK_TEXT, PRIVILEGE_TEXT] = [94_032_000, 94_034_000, 94_035_000];
/** The help text of the shelves. */
export const HELP = 94_036_000;
const HELP_ID = 61;
/**
 * Item types that set curios and their fragments apart from the materials, which get type 1.
 */
const [CURIO, PIECE] = [24, 25];
/** The link to the market street, as a source of these items. */
const [STREET, MARKET_WINDOW] = [1411, 5133];
const FIRST_CURIO = 130_305;

/** Upgrade materials of curios, and currencies of the market. */
export const things = [
  {
    id: RESOURCE,
    name: '聚宝砂',
    says: '淘宝街通用的灵砂，街上的宝匣里每隔一阵便会攒下一些',
    icon: 'item_curio_sand',
    quality: 5,
  },
  {
    id: Item.CurioTicket,
    name: '鉴宝令',
    says: '天宝楼的入门凭证，一枚可开一柜',
    icon: 'item_curio_token',
    quality: 6,
  },
  { id: BALM, name: '温玉膏', says: '养护秘宝的膏脂，可提升秘宝等级', icon: 'item_curio_balm', quality: 3 },
  { id: DEW, name: '凝光露', says: '一滴能亮一夜，用于秘宝升级与升星', icon: 'item_curio_dew', quality: 5 },
  { id: MARROW, name: '星髓', says: '星辰落地后所化，唤醒秘宝时不可或缺', icon: 'item_curio_marrow', quality: 7 },
];
/**
 * One substitute fragment per quality. The name takes one of five characters by quality - 3, so
 * quality 5 gets the third one; a quality outside 3 to 7 would have no character.
 */
export const generals = QUALITIES.map((quality) => ({
  id: generalOf(quality),
  name: `万用碎片·${'凡灵珍玄天'[quality - 3]}`,
  says: '可代替任意一件同品质秘宝的碎片，用于升星',
  icon: `item_curio_piece_${quality}`,
  quality,
}));

// ---- strength

const strengthOf = (quality: number): number => 1.6 ** (quality - 3);
/**
 * Rounds, but not below 1, so that small factors can't produce a free upgrade or an attribute
 * without growth.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));
/**
 * Returns a new record with the same attribute ids; the input stays unchanged.
 */
const scaled = (values: Record<number, number>, factor: number): Record<number, number> =>
  Object.fromEntries(Object.entries(values).map(([id, value]) => [id, whole(value * factor)]));

/**
 * Values at quality 3, where strengthOf is 1. Each further quality multiplies them by 1.6: at
 * quality 5 the factor is 2.56, and the 40 of Attack becomes 102.
 */
const BASE: Record<Use, Record<number, number>> = {
  [Use.Attack]: { 2: 40, 1: 120 },
  [Use.Guard]: { 1: 400, 3: 20 },
  [Use.Luck]: { 2: 20, 3: 20 },
  [Use.Wonder]: { 1: 200, 2: 20 },
};
/** The rates that curios raise, by use. The curios of a kind use them in turn. */
const RATES: Record<Use, number[]> = {
  [Use.Attack]: [12, 103],
  [Use.Guard]: [11, 13],
  [Use.Luck]: [101, 105, 104],
  [Use.Wonder]: [2],
};

/**
 * Chooses the passive part of a curio. A privilege goes before a task, and a task before the plain
 * rates. The turn is the position in the whole list of kinds, not among curios of the same use, so
 * inserting a kind can change the rate of those after it.
 */
function special({ id, use, task, privilege }: Kind, turn: number): Partial<CurioRow> {
  const quality = qualityOf(id);
  if (privilege) {
    // Growth is optional in the privilege; without it the record of growth stays empty.
    const [which, value, grow = 0] = privilege;
    return { passiveAttr: { [which]: value }, passiveAttrGrow: grow ? { [which]: grow } : {}, isPrivilege: 1 };
  }
  if (task) {
    // At quality 5 this is 4 * 2.56, rounded to 10, and the growth is 10 / 8, rounded to 1.
    const value = whole(4 * strengthOf(quality));
    return {
      passiveAttr: { 2: value },
      passiveAttrGrow: { 2: whole(value / 8) },
      isGrow: 1,
      passiveTask: task,
      passiveCount: 5,
      passiveCountGrow: 0.5,
    };
  }
  // For an Attack curio at position 4 the turn is 4 % 2 = 0, which picks rate 12. At quality 5 it
  // starts at 80 and grows by 4.
  const attr = RATES[use][turn % RATES[use].length];
  return { passiveAttr: { [attr]: 20 * (quality - 1) }, passiveAttrGrow: { [attr]: quality - 1 } };
}

/**
 * The empty passive records satisfy the row type, because special returns a partial row; its
 * result must be spread after them to take effect. Special curios get no growth of their base
 * attributes. For others the growth is 30% of the already scaled and rounded base, for example 31
 * for a base of 102.
 */
const CuriosConfig: Record<number, CurioRow> = Object.fromEntries(
  kinds.map((kind, i) => {
    const { id, name, says, shop, use, isSpecial } = kind;
    const quality = qualityOf(id);
    const baseAttrs = scaled(BASE[use], strengthOf(quality));
    return [
      id,
      {
        id,
        quality,
        materialType: shop,
        attrType: use,
        baseAttrs,
        baseAttrsGrow: isSpecial ? {} : scaled(baseAttrs, 0.3),
        baseAttrsLastGrow: 5000,
        passiveAttr: {},
        passiveAttrGrow: {},
        ...special(kind, i),
        ...(isSpecial && { isSpecial: 1 }),
        pieceID: pieceOf(id),
        icon: `curio_large_${id}_png`,
        name: words(name),
        introduction: words(says),
      } satisfies CurioRow,
    ];
  }),
);

// ---- upgrade costs

const byQuality = <Value>(valueOf: (quality: number, place: number) => Value): Record<number, Value> =>
  Object.fromEntries(QUALITIES.map((quality, place) => [quality, valueOf(quality, place)]));
/**
 * Keys run from 1 to count, and valueOf receives the same number, not an index from 0.
 */
const steps = <Value>(count: number, valueOf: (step: number) => Value): Record<number, Value> =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [i + 1, valueOf(i + 1)]));

/**
 * STAR_PIECES needs one entry per star, and starAdd below one more, for a curio without stars.
 * Change them together.
 */
const STARS = 6;
/**
 * Fragments for a complete curio, by place in QUALITIES.
 */
const COMPOSE = [10, 15, 20, 30, 40];
/**
 * Highest level by place in QUALITIES. The lowest quality ends at 20 and so needs no material but
 * BALM.
 */
const LEVELS = [20, 30, 40, 50, 60];
/** The fragments for each star, relative to the number that makes a complete curio. */
const STAR_PIECES = [0.5, 0.5, 1, 1, 1.5, 2];

/** From level 21 and 41 on, upgrades need better materials. */
function levelCost(quality: number, level: number): Stack[] {
  // The count restarts low with each better material. At quality 5, level 20 costs 33 BALM, level
  // 21 costs 4 DEW and level 40 costs 18 DEW.
  if (level <= 20) return [{ id: BALM, count: whole((quality - 2) * (1 + level / 2)) }];
  if (level <= 40) return [{ id: DEW, count: whole((quality - 2) * ((level - 16) / 4)) }];
  return [{ id: MARROW, count: whole((quality - 2) * ((level - 36) / 8)) }];
}

/**
 * Stars before the last cost DEW in rising amounts, 4 to 20 at quality 5. The last one costs
 * MARROW instead, 12 at that quality.
 */
const starCost = (quality: number, star: number): Stack[] =>
  star < STARS ? [{ id: DEW, count: star * (quality - 1) }] : [{ id: MARROW, count: 3 * (quality - 1) }];

/**
 * The help page repeats two of these values in words: four coarser materials replace a finer one,
 * and at most three boxes fill up. Adjust its text along with exchangeCount and freeResStockLim.
 * In exchange, the key is the finer material and the value the coarser one.
 */
const base: CuriosBaseRow = {
  freeResCD: 1800,
  freeResStockLim: 3,
  freeResContent: 20,
  freeResMax: 600,
  composeNum: byQuality((_, i) => COMPOSE[i]),
  maxLevel: byQuality((_, i) => LEVELS[i]),
  maxStar: byQuality(() => STARS),
  generalPiece: byQuality(generalOf),
  exchange: { [MARROW]: DEW, [DEW]: BALM },
  exchangeCount: 4,
  starAdd: byQuality(() => [0, 500, 1000, 1800, 2600, 3600, 6000]),
  decompose: byQuality((quality) => ({
    id: [BALM, BALM, DEW, DEW, MARROW][quality - 3],
    count: [2, 4, 2, 4, 2][quality - 3],
  })),
  openQuickLim: 90,
  manNormalTalk: [
    '今天的糖葫芦格外甜。',
    '听说天宝楼又进了新货。',
    '让一让，让一让！',
    '这镜子里的人怎么不像我？',
    '三只柜子，选哪只好呢……',
    '老板，便宜点！',
    '逛了一上午，鞋底都薄了。',
    '咦，刚才那是只狐狸吗？',
  ].map(words),
  manSpecialTalk: [
    '客官，进来看看？',
    '我昨天就是在这儿开出了宝贝！',
    '嘘，别吵醒掌柜的猫。',
    '这匾额是谁题的字？真好。',
    '听，楼上有琴声。',
  ].map(words),
  manMap: street,
};

/**
 * The same sentences stand in texts.ts, with {0} as the placeholder for a number, so reword both.
 */
const CuriosTaskConfig: Record<Task, CurioTaskRow> = {
  [Task.Level]: { type: 1, taskValue: 5, desc: words('人物每 {0} 级') },
  [Task.Box]: { type: 2, taskValue: 1, desc: words('宝箱每 {0} 级') },
  [Task.Pets]: { type: 3, taskValue: 10, desc: words('出战灵宠的等级之和每 {0} 级') },
  [Task.Wings]: { type: 7, taskValue: 1, desc: words('羽翼每 {0} 阶') },
  [Task.Companion]: { type: 8, taskValue: 1, desc: words('灵伴每 {0} 阶') },
  [Task.Artifacts]: { type: 4, taskValue: 5, desc: words('佩戴法宝的等级之和每 {0} 级') },
  [Task.Bloodline]: { type: 10, taskValue: 1, desc: words('血脉每 {0} 阶') },
  [Task.Mount]: { type: 11, taskValue: 5, desc: words('骑乘坐骑每 {0} 级') },
};

/**
 * Rows are numbered by their position in suits, starting at 1, and texts.ts numbers the names in
 * the same order. Reordering suits therefore changes the ids.
 */
const CuriosEchoConfig: Record<number, CurioEchoRow> = Object.fromEntries(
  suits.map(({ name, shop, members, attr, privilege }, i) => {
    // Larger groups and later shops are worth more. Four members in shop 2 give 80, which the
    // stages below raise to 160, 320 and 640.
    const worth = 10 * members.length * shop;
    const addAttrs = {
      0: { [attr]: worth },
      2: { [attr]: 2 * worth },
      4: { [attr]: 4 * worth },
      6: { [attr]: 8 * worth },
    };
    return [
      i + 1,
      {
        id: i + 1,
        name: words(name),
        suit: members,
        addAttrs,
        ...(privilege && { addPrivilege: { 3: { [Privilege.FreeBosses]: 1 }, 5: { [Privilege.FreeBosses]: 2 } } }),
        shop,
        materialType: shop,
        priority: i,
      },
    ];
  }),
);

/**
 * Returns a pair of id and row, ready for Object.fromEntries.
 */
const item = ({ id, quality, name, says }: Named, icon: string, type: number, ifShow: number) => [
  id,
  { id, name: words(name), desc: words(says), icon, quality, type, ifShow, itemWay: [STREET] },
];

/**
 * The annotation checks these tables against the types that the game reads; the additional ones
 * below are merely inferred.
 */
const curioTables: CurioTables = {
  CuriosConfig,
  CuriosBaseConfig: base,
  CuriosUpgradeConfig: byQuality((quality, i) =>
    steps(LEVELS[i], (level) => ({ consumes: levelCost(quality, level) })),
  ),
  CuriosUpstarConfig: byQuality((quality, i) =>
    steps(STARS, (star) => ({
      pieceConsumes: Math.ceil(COMPOSE[i] * STAR_PIECES[star - 1]),
      consumes: starCost(quality, star),
    })),
  ),
  CuriosTaskConfig,
  CuriosEchoConfig,
  CuriosShopConfig: shopRows,
};

const privileges = {
  [Privilege.BoxExperience]: '激活宝箱特权后，其修为加成',
  [Privilege.DailyKeys]: '激活游历特权后，每日钥匙',
  [Privilege.FreeBosses]: '每日免费召唤妖王',
  [Privilege.MountOffers]: '每日免费刷新坐骑',
  [Privilege.EggHaste]: '林间灵蛋恢复加快',
};

/**
 * Shop type 0 has no entry in shops, so its name falls back to the fixed one for curios that no
 * shop sells.
 */
export const tables = {
  ...curioTables,
  AssetsConfig: Object.fromEntries([
    ...[...things, ...generals].map((thing) => item(thing, thing.icon, 1, 1)),
    ...kinds.flatMap(({ id, name, says }) => {
      const quality = qualityOf(id);
      const piece = {
        id: pieceOf(id),
        quality,
        name: `${name}碎片`,
        says: `集齐后可合成秘宝「${name}」，也用于它的升星`,
      };
      // A fragment shares the icon of its curio; the item type tells them apart.
      return [item({ id, quality, name, says }, `curio_${id}`, CURIO, 0), item(piece, `curio_${id}`, PIECE, 0)];
    }),
  ]),
  CuriosShopTypeConfig: Object.fromEntries(
    ['0', ...Object.keys(shops)].map((shop) => [
      shop,
      { name: words(shops[Number(shop) as keyof typeof shops]?.name ?? '奇遇') },
    ]),
  ),
  CuriosAttrTypeConfig: Object.fromEntries(
    Object.entries({ [Use.Attack]: '攻伐', [Use.Guard]: '护身', [Use.Luck]: '灵巧', [Use.Wonder]: '奇物' }).map(
      ([use, name]) => [use, { name: words(name) }],
    ),
  ),
  CuriosPrivilegeConfig: Object.fromEntries(
    [Privilege.BoxExperience, Privilege.DailyKeys, Privilege.FreeBosses, Privilege.MountOffers, Privilege.EggHaste].map(
      (id) => {
        // Marks the privileges that are shown as a number of times or pieces. The other two are
        // bonuses.
        const isCount = id !== Privilege.BoxExperience && id !== Privilege.EggHaste;
        return [id, { text: words(privileges[id]), show: 1, ...(isCount && { showNumType: 1 }) }];
      },
    ),
  ),
  ...helpPage(HELP_ID, '秘宝', [
    '淘宝街有四家铺子，每家三只柜子，买下一只便得柜中三件物品。左柜稳妥，右柜更看手气。',
    '秘宝每种只有一件；再得到时，会化作它的碎片。碎片集齐也可自行合成。',
    '温玉膏、凝光露与星髓用来升级，碎片用来升星。材料不足时，四份较粗的可抵一份较细的；碎片不足时，可用同品质的万用碎片代替。',
    '升至五星后可以觉醒，全部属性大增。',
    '同一组秘宝集齐便生共鸣，星级越高，共鸣越强。',
    '街上的宝匣每隔一阵便攒满一只，最多三只，记得常来看看。',
  ]),
  ItemWayConfig: { [STREET]: { name: words('逛淘宝街'), systemId: 220, sceneId: MARKET_WINDOW } },
  SystemConfig: {
    220: {
      id: 220,
      name: words('秘宝'),
      does: words('去淘宝街开柜，淘几件称心的秘宝。'),
      icon: 'entry_treasure_png',
      conditions: fromLevel(21),
      ...inCalendar(21, 'auction', FIRST_CURIO, 1),
    },
  },
};
