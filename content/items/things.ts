/*
 * Describes the items of the bag in a short form and derives two lookup tables from them. Boxes,
 * pills, materials and festive items are separate lists that are joined in `things`. From there
 * `useRows` takes the effects of usable items, while `wayRows` holds the sources that materials
 * refer to by id. The exported ids are shared with the recipes, so both sides name the same item.
 */
import { UseKind, type UseRow } from '../../src/shop/items/rows';
import { LimitType } from '../../src/shop/shop/rows';
import type { AssetsRow } from '../../src/ui/rows';
import { artifactThings } from '../artifacts/things';
import { Item, type Items, System, stacks, words } from '../kit';
import { TO_BOX } from '../tasks/guides';

/**
 * `name` and `desc` are left out of the row's columns because they hold text ids there. Here the
 * plain text stands in `called` and `says`, and is converted when the item table is built.
 */
export interface Thing extends Partial<Omit<AssetsRow, 'name' | 'desc'>> {
  id: number;
  called: string;
  says: string;
  /** Effect of using the item. */
  use?: Omit<UseRow, 'rewards'> & { gives?: Items };
}

export const [PIECE_OF_KEY, JADE_DUST] = [5061, 5063];
export const [EXPERIENCE_PILL, LIFE_PILL, TICKET_PILL] = [4_000_101, 4_000_102, 4_000_103];
export const [SUIT_BOX, GOLDEN_CHEST] = [5002, 5012];
const LUCKY_BAG = 5011;
/**
 * The map after the pill list puts this type before the pill's own fields, so a pill that states a
 * type keeps its own.
 */
const PILL = 8;

const boxes: Thing[] = [
  {
    id: 5001,
    called: '百宝匣',
    says: '匣中百宝，任选一样带走',
    icon: 'item_chest_jade',
    quality: 6,
    use: {
      type: UseKind.ChoiceBox,
      gives: {
        [Item.Jade]: 60,
        [Item.Gold]: 5000,
        [Item.BoxKey]: 30,
        [Item.SkillPage]: 10,
        [Item.Haste]: 5,
        [Item.Dye]: 5,
        [GOLDEN_CHEST]: 1,
      },
    },
  },
  {
    id: SUIT_BOX,
    called: '霓裳匣',
    says: '收着几套云锦衣裳，任选一套',
    icon: 'item_chest_wood',
    quality: 7,
    use: {
      type: UseKind.ChoiceBox,
      gives: { 11306: 1, 11307: 1, 28101: 1, 28102: 1, 28103: 1, 28104: 1, 28105: 1 },
      priority: [1, 1],
    },
  },
  {
    id: LUCKY_BAG,
    called: '寻宝福袋',
    says: '打开后随机获得一样小物，手气好时能摸到灵玉',
    icon: 'item_gift',
    quality: 4,
    use: {
      type: UseKind.DropBox,
      gives: {
        [Item.Jade]: 20,
        [Item.Gold]: 600,
        [Item.BoxKey]: 6,
        [Item.Haste]: 1,
        [PIECE_OF_KEY]: 4,
        [Item.Cinnabar]: 2,
      },
      weights: [5, 30, 30, 10, 15, 10],
    },
  },
  {
    id: GOLDEN_CHEST,
    called: '鎏金宝箱',
    says: '沉甸甸的箱子，随机开出一份厚礼；不想开也可以卖掉',
    icon: 'item_chest_gold',
    quality: 7,
    price: { id: Item.Gold, count: 3000 },
    canGetDay: 2,
    use: {
      type: UseKind.DropBox,
      gives: { [Item.Jade]: 150, [Item.BoxKey]: 60, [Item.Dye]: 10, [Item.Silk]: 2 },
      weights: [20, 50, 20, 10],
    },
  },
];

/** The fourth digit from the right is the stage. */
const pills: Thing[] = [
  {
    id: EXPERIENCE_PILL,
    called: '培元丹',
    says: '服下后增加 100 点修为，每日可服 5 枚',
    icon: 'item_pill',
    quality: 4,
    subType: 2,
    use: { type: UseKind.Pill, gives: { [Item.Experience]: 100 } },
  },
  {
    id: LIFE_PILL,
    called: '洗髓丹',
    says: '服下后永久增加 200 点生命与 20 点攻击，一生可服 10 枚',
    icon: 'item_elixir',
    quality: 6,
    subType: 3,
    use: { type: UseKind.Pill, attrs: { 1: 200, 2: 20 }, limit: 10, limitType: LimitType.Once },
  },
  {
    id: TICKET_PILL,
    called: '回气丹',
    says: '精神一振，再得 1 枚演武令，每日可服 3 枚',
    icon: 'item_peach',
    quality: 5,
    subType: 4,
    use: { type: UseKind.Pill, gives: { [Item.ArenaTicket]: 1 } },
  },
].map((pill) => ({ type: PILL, ...pill }));

/**
 * This id and the next are keys of `wayRows` and values in `itemWay`. An item that names an id
 * without a row there has a source without a name, which the test of the sources reports.
 */
const BY_BOXES = 50_611;
const BY_LUCKY_BAGS = 50_612;
/** Treasure boxes are open to everyone. Only sources with a system have a button. */
export const BOXES = 101;
const BAG = 5;
/** The places where materials can be obtained. */
export const wayRows = {
  [BY_BOXES]: { name: words('开启宝箱'), systemId: BOXES, sceneId: TO_BOX },
  [BY_LUCKY_BAGS]: { name: words('打开寻宝福袋'), systemId: System.Bag, sceneId: BAG, value: LUCKY_BAG },
};

/**
 * These three are the materials the recipes consume, so each needs a non-empty `itemWay`. The
 * lucky bag is named for key pieces and cinnabar, which both occur in its `gives`; keep the two in
 * step when the bag changes.
 */
const materials: Thing[] = [
  {
    id: PIECE_OF_KEY,
    called: '钥匙残片',
    says: '断成几截的钥匙，凑齐后可在行囊中合成',
    icon: 'item_ore',
    quality: 3,
    itemWay: [BY_LUCKY_BAGS],
  },
  {
    id: Item.Cinnabar,
    called: '朱砂',
    says: '炼丹的辅料，可在行囊中合成丹药',
    icon: 'item_powder_red',
    quality: 4,
    itemWay: [BY_BOXES, BY_LUCKY_BAGS],
  },
  {
    id: JADE_DUST,
    called: '碎玉',
    says: '细碎的灵玉，积攒后可在行囊中合成',
    icon: 'item_shard',
    quality: 4,
    itemWay: [BY_BOXES],
  },
];

export const FIREWORKS = 227;
const festive: Thing[] = [
  {
    id: FIREWORKS,
    called: '传情烟花',
    says: '燃放时，天边会浮现你选的一句话，并留下一份仙缘',
    icon: 'item_lantern',
    quality: 6,
    use: { type: UseKind.FestiveWords, gives: { [Item.Affinity]: 1 } },
  },
];

/**
 * Ids must be unique across these lists. The tables are built with `Object.fromEntries`, where a
 * later entry silently replaces an earlier one with the same id.
 */
export const things: Thing[] = [...boxes, ...pills, ...materials, ...festive, ...artifactThings];

export const useRows: Record<number, UseRow> = Object.fromEntries(
  things.flatMap(({ id, use }) => {
    // An empty list disappears in `flatMap`, so an item without an effect gets no row.
    if (!use) return [];
    const { gives, ...row } = use;
    // The outer brackets are removed by `flatMap`, which leaves an id and row pair. Without
    // `gives`, as for the life pill, `rewards` is an empty list. An object in `gives` is read by
    // ascending item id, not in the order written.
    return [[id, { ...row, rewards: stacks(gives) }]];
  }),
);
