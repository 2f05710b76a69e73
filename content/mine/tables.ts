/*
 * Builds the configuration of the mine: its items, help pages, blocks, events, levels, guards,
 * opening conditions and the refill of energy. Small builders turn short lists into event rows,
 * and the export at the end converts their plain names and gathers everything by table. Block
 * numbers and drawn sections come from pieces.ts, and the heights and event counts of the levels
 * are computed from those sections. Several rows refer to each other by number: guard events to
 * monsters, monsters to appearances, the pedlar to offers and the items to their way.
 */
import { CardPrivilege } from '../../src/core/ids';
import { EventKind, type MineEventRow, type MineTables } from '../../src/modes/mine/tables';
import { Card } from '../../src/shop/shop/rows';
import { CHARM, ESSENCE, IRON, SAND } from '../artifacts/things';
import { byId, fromDay, helpPages, Item, items, joined, numbered, System, stack, stacks, words } from '../kit';
import { BANK, CLOUD, counted, GOLD, pieces, ROCK, STONE } from './pieces';
import { BOMB, ENERGY, KEY, ORE, ROCKET } from './things';

/**
 * Goes into fromDay(5, OPENS) for the system row. The shop rows in offers.ts write out the same 5
 * and 18, so a change here alone would let the shop and the mine open under different conditions.
 */
const OPENS = 18;
/**
 * Added below the drawn sections when the top of a level is computed: one pass through the
 * sections gives 7 + 42 + 1 = 50.
 */
const FIRST_ROW = 7;
/**
 * All five items name this way as their source, and ItemWayConfig defines it under the same number
 * as the road to the mine.
 */
const WAY = 2040;
/**
 * Added to the id of a guard event to get the id of its monster, such as 4950 + 701 = 5651.
 */
const MONSTER = 4950;

/**
 * A section holds the number of a block in one cell only, and zeros where "+" or "=" was drawn.
 * The shape tells which further cells the block covers, so a rock is one 4 and three zeros that
 * its 2 × 2 shape fills. The shapes must therefore agree with the drawings in pieces.ts. In the
 * groups at the end the cells hold block numbers instead of ones.
 */
const blockRows: MineTables['MineBlockConfig'] = byId([
  { id: CLOUD, shape: [[1]], picTimeRes: ['mine_block_cloud'], blockType: 1 },
  { id: STONE, shape: [[1]], picTimeRes: ['mine_block_stone_1', 'mine_block_stone_2'], blockType: 2 },
  {
    id: GOLD,
    shape: [[1]],
    picTimeRes: ['mine_block_gold_1', 'mine_block_gold_2', 'mine_block_gold_3'],
    blockType: 2,
    rewards: stacks({ [ORE]: 5 }),
  },
  {
    id: ROCK,
    shape: [
      [1, 1],
      [1, 1],
    ],
    picTimeRes: ['mine_block_rock_1', 'mine_block_rock_2', 'mine_block_rock_3'],
    blockType: 2,
  },
  { id: BANK, shape: [[1, 1]], picTimeRes: ['mine_block_bank'], blockType: 1 },
  // Groups of blocks for the editor.
  { id: 101, shape: [[CLOUD, STONE, CLOUD]], picTimeRes: [], blockType: 0 },
  {
    id: 102,
    shape: [
      [STONE, CLOUD],
      [CLOUD, STONE],
    ],
    picTimeRes: [],
    blockType: 0,
  },
]);

/**
 * Keeps the name as plain text while the events are listed. The export replaces called by a name
 * made with words(), so called never reaches the table.
 */
type Event = Omit<MineEventRow, 'name'> & { called: string };
/**
 * An event with a single set of rewards. The picture follows from the type and not from the id, so
 * events of one type, such as 101, 102 and 103, share a picture.
 */
const found = (id: number, type: EventKind, weight: number, called: string, gives: Record<number, number>): Event => ({
  id,
  type,
  weight,
  called,
  eventPic: `mine_event_${type}`,
  rewards: [stacks(gives)],
});

/**
 * Each entry of prices is one opening, paid with energy or with keys, in this order. The pairs are
 * split into two lists that stay in step with the rewards: [7, 1] and [10, 2] become 7 and 10 of
 * ENERGY, and 1 and 2 of KEY. Give as many sets of rewards as prices, because opening, price and
 * reward are matched by position alone.
 */
const box = (
  grade: number,
  weight: number,
  called: string,
  prices: [number, number][],
  gives: Record<number, number>[],
): Event => ({
  id: 500 + grade,
  type: EventKind.Box,
  weight,
  called,
  eventPic: `mine_event_box_${grade}`,
  rewards: gives.map(stacks),
  energyUse: prices.map(([count]) => stack(ENERGY, count)),
  keyUse: prices.map(([, count]) => stack(KEY, count)),
});

/**
 * A guard who can be fought once for each entry of difficulty. The energy for a fight rises by one
 * each time, so three entries cost 3, 4 and 5. The rewards need the same length as difficulty. The
 * monster's id is derived from the event's id and must exist in MonsterConfig, which is filled
 * from guards.
 */
const guard = (id: number, called: string, difficulty: number[], gives: Record<number, number>[]): Event => ({
  id,
  type: EventKind.Battle,
  weight: 10,
  called,
  eventPic: 'mine_event_7',
  monsterId: MONSTER + id,
  difficulty,
  challengeTimes: difficulty.length,
  energyUse: difficulty.map((_, i) => stack(ENERGY, 3 + i)),
  rewards: gives.map(stacks),
});

/**
 * The digits in the drawn sections name a type and not one of these ids, so a type that is drawn
 * needs at least one row here. Ids must differ, since the rows are keyed by them. The pedlar's
 * goods are ids of the last group in offers.ts.
 */
const events: Event[] = [
  found(101, EventKind.Treasure, 10, '锦囊', { [Item.Gold]: 1200 }),
  found(102, EventKind.Treasure, 8, '玉匣', { [Item.Jade]: 12 }),
  found(103, EventKind.Treasure, 6, '钥匙串', { [Item.BoxKey]: 8 }),
  found(201, EventKind.Energy, 10, '破云符', { [ENERGY]: 6 }),
  found(202, EventKind.Energy, 4, '云纹钥匙', { [KEY]: 1 }),
  found(301, EventKind.Ore, 10, '云玉', { [ORE]: 12 }),
  found(302, EventKind.Ore, 3, '大块云玉', { [ORE]: 30 }),
  found(401, EventKind.Relic, 8, '天工遗物', { [IRON]: 80, [ORE]: 20 }),
  found(402, EventKind.Relic, 4, '司雷遗物', { [BOMB]: 1, [CHARM]: 1 }),
  found(403, EventKind.Relic, 3, '御风遗物', { [ROCKET]: 1, [CHARM]: 1 }),
  box(1, 10, '漆木宝箱', [[5, 1]], [{ [ORE]: 30, [IRON]: 60, [Item.Gold]: 3000 }]),
  box(
    2,
    6,
    '白玉宝箱',
    [
      [7, 1],
      [10, 2],
    ],
    [
      { [ORE]: 45, [CHARM]: 2, [Item.Jade]: 20 },
      { [ORE]: 60, [CHARM]: 3, [BOMB]: 1 },
    ],
  ),
  box(
    3,
    2,
    '金阙宝箱',
    [
      [10, 2],
      [15, 3],
    ],
    [
      { [ORE]: 90, [SAND]: 1, [Item.Jade]: 60 },
      { [ORE]: 120, [ESSENCE]: 1, [ROCKET]: 1 },
    ],
  ),
  {
    id: 601,
    type: EventKind.Shop,
    weight: 10,
    called: '云游货郎',
    eventPic: 'mine_event_6',
    goods: [1_005_711, 1_005_712, 1_005_713, 1_005_714],
  },
  guard(
    701,
    '守阙石虎',
    [6500, 8000, 9500],
    [
      { [ORE]: 20, [Item.Gold]: 2000 },
      { [ORE]: 30, [IRON]: 80 },
      { [ORE]: 50, [CHARM]: 2, [Item.Jade]: 20 },
    ],
  ),
  guard(
    702,
    '巡天火凤',
    [7000, 8500, 10_000],
    [
      { [ORE]: 24, [Item.BoxKey]: 10 },
      { [ORE]: 36, [KEY]: 1 },
      { [ORE]: 60, [BOMB]: 1, [Item.Jade]: 20 },
    ],
  ),
];

/** Background, number of sections and rewards of each level. */
const levels: readonly (readonly [style: string, deep: number, gives: Record<number, number>])[] = [
  ['a', 1, { [Item.Jade]: 60, [ORE]: 80, [KEY]: 1 }],
  ['b', 1, { [Item.Jade]: 80, [ORE]: 100, [BOMB]: 1 }],
  ['a', 2, { [Item.Jade]: 120, [ORE]: 160, [ROCKET]: 1 }],
  ['b', 2, { [Item.Jade]: 140, [ORE]: 180, [CHARM]: 4 }],
  ['a', 3, { [Item.Jade]: 200, [ORE]: 260, [SAND]: 2 }],
  ['b', 3, { [Item.Jade]: 260, [ORE]: 300, [ESSENCE]: 2 }],
];
/**
 * Rows of all sections together, times the depth. The seven sections have six rows each, so depth
 * 1 gives 42 and depth 3 gives 126, with tops at 50 and 134. The event counts of a level grow in
 * the same way: type 7 is drawn three times, which makes 9 at depth 3.
 */
const heightOf = (deep: number): number => deep * pieces.reduce((sum, { blocks }) => sum + blocks.length, 0);

/**
 * The order counts: the first entry belongs to event 701 and the second to 702. The first word
 * forms the key that links a monster to its appearance, and the last one picks the figure and the
 * head picture. The names repeat those in the events.
 */
const guards = [
  ['lion', '守阙石虎', 'tiger'],
  ['crane', '巡天火凤', 'phoenix'],
] as const;

/**
 * Some numbers here are also told to the player in words. The bomb's shape of 5 × 5 cells with its
 * offset of -2 reaches two cells to each side, and the rocket climbs 10. Item texts and help pages
 * mention both, so change them along with the numbers.
 */
export const tables = joined(
  items(
    [
      {
        id: ENERGY,
        called: '破云符',
        says: '破开神庭云石的符，每过一会儿恢复一张',
        icon: 'item_mine_energy',
        quality: 4,
        ifShow: System.Mine,
      },
      { id: KEY, called: '云纹钥匙', says: '打开神庭里的宝箱', icon: 'item_mine_key', quality: 5 },
      { id: ORE, called: '云玉', says: '神庭云石里的玉，可在云玉商店换取法宝材料', icon: 'item_mine_ore', quality: 4 },
      { id: BOMB, called: '霹雳丸', says: '炸开一大片云石', icon: 'item_mine_bomb', quality: 5 },
      { id: ROCKET, called: '冲天炮', says: '带着你冲上十米高处', icon: 'item_mine_rocket', quality: 6 },
    ],
    { itemWay: [WAY] },
  ),
  helpPages({
    10: [
      '灵矿说明',
      '点云石，人物会走过去破开它。每破一次用一张破云符，石头要多破几次。',
      '霹雳丸炸开五格见方的一片，冲天炮直上十米。点选或拖到井中使用。',
      '云里藏着锦囊、宝箱、货郎和守卫。爬到顶端的出口，就进入下一层。',
      '点破云符上的“自动”，可以让人物自己往上挖。',
    ],
    11: [
      '怎么往上挖',
      '先点头顶或身旁的云石，挖出一条两格高的路。',
      '空着的地方可以直接走过去。',
      '被挡住的地方先换一条路，或者用霹雳丸。',
    ],
    13: [
      '宝箱说明',
      '宝箱可以用破云符或云纹钥匙打开。',
      '好的宝箱能开两次，第二次更贵，也更值得。',
      '离开这一层后，没有打开的宝箱会消失。',
    ],
  }),
  {
    MineBaseConfig: {
      autoPowerCost: 3,
      rocketheight: 10,
      boomCenter: [-2, -2],
      boomShape: Array.from({ length: 5 }, () => [1, 1, 1, 1, 1]),
      nameLoop: ['凌霄', '瑶台', '紫微', '太清'].map(words),
      spFashionId: [],
      boxNum: 5,
      triggerNum: 30,
      boxRewards: stacks({ [ORE]: 40, [KEY]: 1, [Item.Jade]: 20 }),
    },
    MineBlockConfig: blockRows,
    MineEventConfig: byId(events.map(({ called, ...row }) => ({ ...row, name: words(called) }))),
    MinePieceConfig: byId(pieces),
    MineLevelConfig: numbered(
      levels.map(([styleID, deep, gives], i) => ({
        id: i + 1,
        styleID,
        deep,
        topMeter: FIRST_ROW + heightOf(deep) + 1,
        levelInfo: counted(pieces.flatMap(({ events: rows }) => rows.flat().filter((kind) => kind > 0))).map(
          ({ event, count }) => ({ event, count: count * deep }),
        ),
        rewards: stacks(gives),
      })),
    ),
    MonsterConfig: Object.fromEntries(
      guards.map(([name, called], i) => {
        // Gives 5651 and 5652, the same ids that guard() computes from 701 and 702. A new entry in
        // the middle of guards would shift the ones after it.
        const id = MONSTER + 701 + i;
        // Both guards share these values. They differ in their second skill, 2003 or 2004, and in
        // the difficulties listed with their events.
        const attrs = { 1: 1000, 2: 100, 3: 50, 4: 30 };
        // A pair of key and row for Object.fromEntries. The monsterShow value must equal a key of
        // AppearanceConfig, which is built from the same list, as with mine_lion.
        return [
          id,
          {
            id,
            monsterName: words(called),
            monsterShow: `mine_${name}`,
            fightSkill: [2001, 2003 + i],
            monsterAttrs: attrs,
          },
        ];
      }),
    ),
    AppearanceConfig: Object.fromEntries(
      guards.map(([name, , appearance]) => [
        `mine_${name}`,
        { appearance, scale: 1.1, picture: `head_${appearance}_png` },
      ]),
    ),
    AssetsRefreshConfig: { [ENERGY]: { id: ENERGY, countMax: 100, time: 180 } },
    PrivilegeConfig: { [Card.Mine]: { id: Card.Mine, groups: { [CardPrivilege.MineEnergyLimit]: 50 } } },
    ItemWayConfig: { [WAY]: { name: words('灵矿'), systemId: System.Mine, sceneId: 204 } },
    SystemConfig: {
      [System.Mine]: {
        id: System.Mine,
        name: words('灵矿'),
        banner: 'poster_clouds_png',
        conditions: fromDay(5, OPENS),
      },
    },
  },
);
