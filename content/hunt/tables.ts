/*
 * Defines the hunt as an event and adds the tables of its prize pools. The shared helper turns one
 * description into items, packs, shop and tasks, and gives back offers and lists of ids. The pools
 * are written once and then split into parallel tables for prizes, rates, names and shell counts.
 * All of this is merged into one set of tables, along with the head frame and the chances to
 * double a prize.
 */
import {
  eachRound,
  event,
  eventPacks,
  eventShop,
  eventTasks,
  headFrame,
  Item,
  joined,
  numbered,
  stacks,
  TaskKind,
  words,
} from '../kit';

/**
 * Serves as id of the event, of its help page and of its row among the activities.
 */
const EVENT = 4101;
const [PEARL, CORAL, SEAL, FRAME] = [159, 160, 161, 10_348];
/**
 * Number of steps for doubling. The rate grows by 100 a step, from 100 to 1000.
 */
const TIERS = 10;

/**
 * Both the free pack and the jade pack give pearls; the latter costs 200 jade for 5 and can be
 * bought twice. Ids of packs, shop entries and tasks are read back from the result further down,
 * so a new row here needs no second list of ids. Tasks without `daily` count over the whole event.
 */
const hunt = event({
  id: EVENT,
  kind: 41,
  called: '龙宫探宝',
  opens: 10,
  when: eachRound(29, 7),
  jump: 904_101,
  help: [
    EVENT,
    '用避水珠打开宝贝，灯光停在哪一枚，就得到那一枚里的东西。打开后宝贝仍在原处。',
    '先按“奖池一览”里的几率定下一档，同一档里每枚宝贝的几率相同。',
    '每天可以免费换一批宝贝，之后要花铜钱，次日从头算起。',
    '佩戴的血脉阶数越高，宝物成双的几率越大。',
    '活动结束后集市再开一天。没用完的避水珠、赤珊瑚和龙纹玉印都会保留。',
  ],
  items: [
    {
      id: PEARL,
      called: '避水珠',
      says: '含着它就能潜入龙宫，打开一枚宝贝。没用完的可以留到下次',
      icon: 'item_water_pearl',
      quality: 5,
    },
    {
      id: CORAL,
      called: '赤珊瑚',
      says: '龙宫里的红珊瑚，虾兵们的集市收它。没用完的可以留到下次',
      icon: 'item_coral',
      quality: 4,
    },
    {
      id: SEAL,
      called: '龙纹玉印',
      says: '盖着龙王印信的玉，能在集市里换到难得的宝物',
      icon: 'item_dragon_seal',
      quality: 6,
    },
  ],
  packs: eventPacks(11_041_001, PEARL, {
    free: ['一口仙气', 1],
    forJade: ['避水锦囊', 5, 200, 2],
    paid: [
      ['虾兵小礼', 6, { [PEARL]: 8, [Item.Jade]: 60 }, 3],
      ['蟹将宝匣', 30, { [PEARL]: 42, [Item.Jade]: 300, [Item.Dye]: 10 }, 3],
      ['龙女妆奁', 98, { [PEARL]: 140, [Item.Jade]: 980, [SEAL]: 6 }, 2],
    ],
  }),
  // The best offer comes first.
  shop: [
    ...eventShop(11_041_101, SEAL, [
      [FRAME, 1, 20, 1],
      [Item.Silk, 4, 6, 5],
      [Item.RarePetEgg, 2, 3, 10],
    ]),
    ...eventShop(11_041_111, CORAL, [
      [SEAL, 1, 40, 5],
      [PEARL, 1, 20, 10],
      [Item.Jade, 50, 18, 20],
      [Item.KingFeather, 2, 12, 10],
      [Item.Dye, 2, 6, 20],
      [Item.BoxKey, 10, 3, 99],
    ]),
  ],
  tasks: eventTasks(4_101_001, [
    { says: '今日开启50个宝箱', kind: TaskKind.OpenBoxes, target: 50, gives: { [PEARL]: 1 }, daily: true },
    { says: '今日挑战3次关卡', kind: TaskKind.Fight, target: 3, gives: { [PEARL]: 1 }, daily: true },
    { says: '今日召唤1次妖王', kind: TaskKind.SummonBosses, target: 1, gives: { [CORAL]: 6 }, daily: true },
    { says: '开启500个宝箱', kind: TaskKind.OpenBoxes, target: 500, gives: { [PEARL]: 5 } },
    { says: '召唤15次妖王', kind: TaskKind.SummonBosses, target: 15, gives: { [SEAL]: 2 } },
  ]),
});

/**
 * A prize tier. Its position in the list links its name, rate, shells and prizes, because the
 * tables are made from the same list one by one.
 */
interface Pool {
  called: string;
  /** Probability in 1/10000, and the number of such shells on a board. */
  weight: number;
  /**
   * Shells of one tier share its chance equally, as the help page says: 400 over 2 shells makes 2%
   * for each, 7200 over 9 makes 8%.
   */
  shells: number;
  /**
   * Without a limit the table gets 0; the head frame is the one prize with a limit of 1. An item
   * may appear twice with different counts, as coral does with 3 and 5.
   */
  things: readonly (readonly [item: number, count: number, limit?: 1])[];
}
/**
 * The weights 400, 2400 and 7200 add up to 10000, so raising one means lowering another. A board
 * has 2 + 5 + 9 = 16 shells. Each tier lists more prizes than it has shells, for instance 5 for 2,
 * so one board can't show them all.
 */
const pools: Pool[] = [
  {
    called: '龙王珍藏',
    weight: 400,
    shells: 2,
    things: [
      [FRAME, 1, 1],
      [SEAL, 6],
      [Item.Jade, 500],
      [Item.Silk, 6],
      [Item.RarePetEgg, 5],
    ],
  },
  {
    called: '水府奇珍',
    weight: 2400,
    shells: 5,
    things: [
      [SEAL, 1],
      [Item.Jade, 80],
      [Item.Silk, 1],
      [Item.Dye, 6],
      [Item.KingFeather, 4],
      [CORAL, 12],
      [Item.RarePetEgg, 1],
      [Item.BoxKey, 40],
    ],
  },
  {
    called: '沧海拾遗',
    weight: 7200,
    shells: 9,
    things: [
      [CORAL, 3],
      [Item.BoxKey, 10],
      [Item.Gold, 2500],
      [Item.Haste, 4],
      [Item.Dye, 2],
      [Item.Jade, 15],
      [CORAL, 5],
      [Item.BoxKey, 6],
      [Item.Gold, 1500],
      [Item.Haste, 2],
      [Item.SkillBook, 1],
    ],
  },
];

/**
 * Passes on the offers that the helper made from packs and shop, so they are not listed again.
 */
export const { offers } = hunt;

/**
 * The refresh costs begin with null for the free change of the day; after it come 1000, 2000, 3000
 * and 5000 gold. Opening costs 1 pearl, or 5 for the larger choice.
 */
export const tables = joined(
  hunt.tables,
  headFrame({
    id: FRAME,
    called: '沧海头像框',
    says: '从龙宫带回来的信物',
    picture: 'head_frame_dragon',
    attrs: { 1: 400 },
  }),
  {
    Activity41Config: {
      [EVENT]: {
        rewardShow: numbered(pools.map(({ things }) => things.map(([id, count, limit = 0]) => ({ id, count, limit })))),
        rewardRateShow: numbered(pools.map(({ weight }) => weight)),
        name: numbered(pools.map(({ called }) => words(called))),
        rewardPool: numbered(pools.map(({ shells }) => shells)),
        cost: stacks([
          [PEARL, 1],
          [PEARL, 5],
        ]),
        refreshCost: [null, ...[1000, 2000, 3000, 5000].map((count) => ({ id: Item.Gold, count }))],
        giftId: hunt.packIds,
        shopId: hunt.shopIds,
        taskIds: hunt.taskIds,
        finds: [{ id: PEARL, rate: 80 }],
      },
    },
    Activity41DoubleConfig: numbered(Array.from({ length: TIERS }, (_, i) => ({ rate: 100 * (i + 1) }))),
  },
);
