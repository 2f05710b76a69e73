/*
 * Builds the config tables of gems: items, attributes by level, recipes, board bonuses and base
 * settings. Nearly everything is derived from the lists of gems and kinds: levels, recipes and
 * echoes are computed first, then assembled into one object, while gains() reads the finished
 * level table to write each gem's description. All this runs once on load, so the computed
 * constants have to stay above the object that uses them. The text offsets, the item list and the
 * tables are exported because texts.ts builds its texts from the same data.
 */
import { UseKind } from '../../src/shop/items/rows';
import { names } from '../attributes/names';
import { Item, System, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { help } from './help';
import { EXTRA_AT, gemId, gems, kinds, LEVELS, SPECIAL_FROM, shapes } from './kinds';

/**
 * Offsets of text ids. texts.ts adds the item's id, so pouch 5071 has its name at 91005071 and its
 * description at 92005071. Item ids must stay below 1000000, or names would run into the
 * descriptions.
 */
export const [NAME, TEXT] = [91_000_000, 92_000_000];
/**
 * First id of the help pages; each page takes two ids, the title and then the body.
 */
export const HELP = 95_084_000;
const GEM = 18;
/** Sources: the window where gems are merged, and the tower, whose sweeps give star sand. */
const [MERGING, TOWER] = [5091, 402];
/**
 * The rich pouch weighs levels 2, 3 and 4 of a kind at 70, 25 and 5. The weights repeat for each
 * kind, so the split between levels does not depend on how many kinds there are.
 */
export const [POUCH, RICH_POUCH] = [5071, 5072];

/** Items that give gems. */
export const things = [
  {
    id: Item.StarSand,
    name: '星砂',
    says: '闪着微光的细砂，可在宝石铺换取宝石',
    icon: 'item_star_sand',
    quality: 4,
  },
  {
    id: POUCH,
    name: '宝石锦囊',
    says: '打开后随机获得一枚1级宝石，形状随缘',
    icon: 'item_bag_gems',
    quality: 4,
    gives: kinds.filter(({ of }) => !of).map(({ type }) => [gemId(type, 1), 1, 1]),
  },
  {
    id: RICH_POUCH,
    name: '流光锦囊',
    says: '打开后随机获得一枚2至4级宝石',
    icon: 'item_bag_gems_rich',
    quality: 5,
    gives: kinds
      .filter(({ of }) => !of)
      .flatMap(({ type }) => [2, 3, 4].map((level) => [gemId(type, level), 1, [70, 25, 5][level - 2]])),
  },
];

/** The strength of a gem relative to the first level. */
const strengthOf = (level: number): number => 1.7 ** (level - 1);
/**
 * The lower bound of 1 keeps a small bonus from vanishing: 0.3 gives 1, and 28.9 gives 29.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));
/**
 * A base value of 10 at level 3 has strength 1.7 ** 2 = 2.89 and becomes 29.
 */
const grown = (attributes: Record<number, number>, strength: number): Record<string, number> =>
  Object.fromEntries(Object.entries(attributes).map(([id, value]) => [id, whole(value * strength)]));

/** Rates do not grow with the strength. Otherwise they would soon reach 100%. */
const extraOf = (extra: [number, number][], level: number): Record<string, number> =>
  Object.fromEntries(
    extra
      .filter((_, i) => level >= EXTRA_AT[i])
      .map(([id, value], i) => [id, whole(value * (1 + 0.25 * (level - EXTRA_AT[i])))]),
  );

/**
 * Level 1 gives 2, level 8 gives 9, and from level 9 on the cap of 10 holds.
 */
const qualityOf = (level: number): number => Math.min(10, Math.ceil(level * 0.9) + 1);

/** The materials of recipes: three gems of the previous level, or two of each kind for combined gems. */
const recipes = Object.fromEntries(
  gems
    .filter(({ level }) => level >= SPECIAL_FROM)
    .map(({ id, level, kind: { type, of } }) => [
      id,
      {
        id,
        consume: of
          ? of.map((part) => ({ id: gemId(part, level - 1), count: 2 }))
          : [{ id: gemId(type, level - 1), count: 3 }],
      },
    ]),
);

const ECHOES = 20;
/** The common bonuses of all gems on the board. */
const echoes = Array.from({ length: ECHOES }, (_, i) => {
  const level = i + 1;
  const attributeType: Record<number, number> = { 1: 60 * level ** 2, 2: 6 * level ** 2 };
  // Below its first level an attribute has no key at all, rather than a 0. This one starts with
  // 100 at level 5, the next with 50 at level 10.
  if (level >= 5) attributeType[3] = 4 * level ** 2;
  if (level >= 10) attributeType[6] = 50 * (level - 9);
  // The score needed grows more slowly than the square of the level: 6 at level 1, 20 at level 2,
  // 337 at level 10.
  return { level, count: Math.round(6 * level ** 1.75), attributeType };
});

/**
 * EXTRA_AT has to ascend: extraOf filters by it and then looks it up again with the index after
 * filtering, which fits only if what was dropped stood at the end. The score grows by 1.45 a level
 * before rounding: 2 at level 1, 4 at level 3, 9 at level 5.
 */
const GemLevelConfig = Object.fromEntries(
  gems.map(({ id, level, kind: { type, base, extra } }) => [
    id,
    {
      level,
      type,
      score: Math.round(1.45 ** (level - 1) * 2),
      baseAttrs: grown(base, strengthOf(level)),
      extraAttrs: extraOf(extra, level),
    },
  ]),
);

/** The description of a gem's attributes. */
function gains(id: number): string {
  const { baseAttrs, extraAttrs } = GemLevelConfig[id];
  const said = ([attribute, value]: [string, number]) => {
    // Attributes with ids above 4 are rates in hundredths of a percent, so 250 reads as 2.5%.
    const isRate = Number(attribute) > 4;
    return `${names[Number(attribute)][0]}+${isRate ? `${value / 100}%` : value}`;
  };
  // Should an id stand in both sets, the extra value replaces the base value instead of adding to
  // it. Integer keys come out in ascending order, whichever set they are from.
  return Object.entries({ ...baseAttrs, ...extraAttrs })
    .map(said)
    .join('　');
}

/**
 * In AssetsUseConfig, rewards and weights are parallel lists cut from the same triples, so their
 * order must match. The price in GemBaseConfig starts at 50 for SPECIAL_FROM and rises by 50 a
 * level.
 */
export const tables = {
  ItemWayConfig: {
    [MERGING]: { name: words('合成宝石'), systemId: System.Gems, sceneId: MERGING },
    [TOWER]: { name: words('扫荡妖王'), systemId: System.BoxTower, sceneId: TOWER },
  },
  AssetsConfig: Object.fromEntries([
    ...gems.map(({ id, level, kind }) => [
      id,
      {
        id,
        name: words(`${level}级${kind.name}`),
        desc: words(`${kind.says}，嵌入宝石盘后生效\n${gains(id)}`),
        icon: `gem_${kind.type}`,
        quality: qualityOf(level),
        type: GEM,
        ifShow: 0,
        ...(level > 1 && { itemWay: [MERGING] }),
      },
    ]),
    ...things.map(({ id, icon, quality, gives, name, says }) => [
      id,
      {
        id,
        name: words(name),
        desc: words(says),
        icon,
        quality,
        type: 1,
        ifShow: 1,
        ...(gives ? { useType: UseKind.DropBox, itemWay: [] } : { itemWay: [TOWER] }),
      },
    ]),
  ]),
  AssetsUseConfig: Object.fromEntries(
    things.flatMap(({ id, gives }) =>
      gives
        ? [
            [
              id,
              {
                type: UseKind.DropBox,
                rewards: gives.map(([gem, count]) => ({ id: gem, count })),
                weights: gives.map(([, , weight]) => weight),
              },
            ],
          ]
        : [],
    ),
  ),
  GemLevelConfig,
  GemShapeConfig: Object.fromEntries(shapes.map((shape) => [shape.id, shape])),
  GemEchoConfig: Object.fromEntries(echoes.map((echo) => [echo.level, echo])),
  GemComposeConfig: recipes,
  GemBaseConfig: {
    sizeLength: 6,
    initialField: 30,
    initialFieldShow: 36,
    fieldMax: 96,
    fieldConsume: [20, 30, 40, 50, 60, 80, 100, 120, 150, 200],
    full: { 1: 2000, 2: 200, 12: 300, 11: 300 },
    price: Object.fromEntries(
      Array.from({ length: LEVELS - SPECIAL_FROM + 1 }, (_, i) => [SPECIAL_FROM + i, 50 * (i + 1)]),
    ),
    spTypeMap: Object.fromEntries(kinds.flatMap(({ type, of }) => (of ? [[type, of]] : []))),
    pic: Object.fromEntries(kinds.map(({ type }) => [type, `gem_cell_${type}_png`])),
    filterType: kinds.filter(({ of }) => !of).map(({ type }) => type),
    filterLevel: Array.from({ length: LEVELS }, (_, i) => i + 1),
    comFilterLevel: Array.from({ length: SPECIAL_FROM - 2 }, (_, i) => i + 1),
    excFilterLevel: Array.from({ length: SPECIAL_FROM - 1 }, (_, i) => i + 1),
    extraAttrLevel: EXTRA_AT,
    maxQuickLevel: SPECIAL_FROM - 1,
    exchangeMax: 5,
  },
  ...help,
  SystemConfig: {
    212: {
      id: 212,
      name: words('宝石'),
      does: words('把宝石嵌入宝石盘，获得更多属性。'),
      icon: 'entry_gem_yellow_png',
      conditions: fromLevel(28),
      ...inCalendar(28, 'temple', POUCH, 8),
    },
    217: { id: 217, name: words('珍稀宝石'), conditions: fromLevel(38) },
  },
};
