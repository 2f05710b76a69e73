/*
 * Assembles the config tables of the lucky box event. The event helper first builds the common
 * part, with items, packs, shop and tasks, and hands back the ids of what it made. The last step
 * joins its tables with the score rewards, the head frame and the two tables special to this kind
 * of event, which use those ids. The chances and rewards are kept in compact lists above and are
 * only spread into columns there.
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
  scoreRewards,
  stacks,
  TaskKind,
  type Thing,
  words,
} from '../kit';

/**
 * The key under which the score rewards and both Activity49 tables are filed, so they must all use
 * this one constant.
 */
const EVENT = 4901;
/** A token opens a box, a voucher opens one with a chosen reward, and every box contains pearls. */
const [TICKET, VOUCHER, PEARL] = [212, 210, 211];
/**
 * Used twice: as the reward at 80 points and as the id of the head frame defined for it.
 */
const FRAME = 10_390;

/**
 * Has to come before the tables and offers below, which read its results. The texts repeat numbers
 * that are set elsewhere: the 2 pearls in each box are the count of gift in Activity49Config, and
 * the prices of the pearl shop stand only in the rows here.
 */
const boxes = event({
  id: EVENT,
  kind: 49,
  called: '气运宝匣',
  opens: 10,
  when: eachRound(51, 10),
  jump: 904_901,
  help: [
    128,
    '贴上启匣符，宝匣就会升起。翻开九宫格，找齐两把钥匙，宝匣便会打开。',
    '翻到福印，宝匣会变得更好：每两枚福印升一品，最高为仙匣。各品宝匣的机会和内容可在奖池里查看，同一品的宝贝机会相同。',
    '五匣同启时五张符共用一盘，开出的宝贝也是五份。勾选“跳过寻钥”，宝匣会直接打开，机会不变。',
    '每只宝匣另有2颗气运珠，可以在珠市换东西；灵匣券可以换一只自己挑选的宝匣。',
    '活动结束时，还没打开的宝匣和没领取的奖励会由邮件寄出。换匣与珠市再开放一天，没用完的道具都会保留。',
  ],
  items: [
    {
      id: TICKET,
      called: '启匣符',
      says: '贴上一张，就能启一只气运宝匣。没用完的可以留到下次',
      icon: 'item_box_ticket',
      quality: 5,
    },
    {
      id: VOUCHER,
      called: '灵匣券',
      says: '换一只自己挑选的宝匣，当场开启。没用完的可以留到下次',
      icon: 'item_box_voucher',
      quality: 6,
    },
    {
      id: PEARL,
      called: '气运珠',
      says: '每只宝匣里都有，可以在珠市换东西。没用完的可以留到下次',
      icon: 'item_luck_pearl',
      quality: 4,
    },
  ],
  packs: eventPacks(11_049_001, TICKET, {
    free: ['今日一符', 1],
    forJade: ['五符小盒', 5, 200, 2],
    paid: [
      ['迎福小礼', 6, { [TICKET]: 8, [Item.Jade]: 60 }, 3],
      ['纳福锦盒', 30, { [TICKET]: 42, [Item.Jade]: 300, [VOUCHER]: 2 }, 3],
      ['洪福宝箱', 98, { [TICKET]: 140, [Item.Jade]: 980, [VOUCHER]: 8 }, 2],
    ],
  }),
  shop: eventShop(11_049_101, PEARL, [
    [VOUCHER, 1, 20, 8],
    [Item.Silk, 2, 24, 8],
    [Item.Jade, 60, 25, 10],
    [Item.KingFeather, 3, 20, 8],
    [Item.Dye, 8, 14, 10],
    [Item.SkillBook, 1, 10, 8],
    [Item.BoxKey, 10, 8, 20],
    [Item.Haste, 5, 6, 15],
    [Item.Feather, 10, 6, 15],
    [Item.Gold, 3000, 5, 30],
  ]),
  tasks: eventTasks(64_901, [
    { says: '今日打开60个宝箱', kind: TaskKind.OpenBoxes, target: 60, gives: { [TICKET]: 1 }, daily: true },
    { says: '今日闯关3次', kind: TaskKind.Fight, target: 3, gives: { [TICKET]: 1 }, daily: true },
    { says: '今日召唤2次妖王', kind: TaskKind.SummonBosses, target: 2, gives: { [TICKET]: 1 }, daily: true },
    { says: '今日出售30件装备', kind: TaskKind.SellPieces, target: 30, gives: { [PEARL]: 3 }, daily: true },
    { says: '累计打开600个宝箱', kind: TaskKind.OpenBoxes, target: 600, gives: { [TICKET]: 5 } },
    { says: '累计闯关40次', kind: TaskKind.Fight, target: 40, gives: { [VOUCHER]: 1 } },
  ]),
});

/** For each box level: the probability of reaching it and the possible rewards. One reward can also be bought with tokens. */
const levels: [called: string, weight: number, ...things: Thing[]][] = [
  ['凡匣', 4500, [Item.Gold, 2000], [Item.BoxKey, 8], [Item.Haste, 4], [Item.Feather, 6]],
  ['灵匣', 3300, [Item.BoxKey, 18], [Item.Haste, 10], [Item.Dye, 6], [Item.SkillBook, 1]],
  ['宝匣', 1700, [Item.Jade, 80], [Item.KingFeather, 4], [Item.Silk, 2], [VOUCHER, 1]],
  ['仙匣', 500, [Item.Jade, 500], [Item.Silk, 8], [VOUCHER, 4], [Item.KingFeather, 15], [Item.Dye, 60]],
];

interface Choice {
  /**
   * Also part of two resource names, the sign boxes_name_101 and the figure sp_ui_qiyunbaoxia_101,
   * so it can't be changed without the pictures.
   */
  type: number;
  /**
   * The number of vouchers, not tokens, that one box takes.
   */
  cost: number;
  /**
   * May contain font tags, which colour a part of the sentence.
   */
  says: string;
  /**
   * The weights of each box add up to 10,000, so the 400 for 1888 jade means 4 percent. An item
   * may occur twice with different counts, as dye does in box 201, so a row can't be identified by
   * its item alone. When one weight changes, another has to make up for it to keep the sum.
   */
  things: readonly (readonly [item: number, count: number, weight: number])[];
}
/** Boxes with a chosen reward: number, price and possible rewards. */
const choices: Choice[] = [
  {
    type: 101,
    cost: 1,
    says: '匣里装着灵草仙羽，<font color="#286257">养灵宠、练羽翼</font>都用得上。',
    things: [
      [Item.Feather, 30, 4000],
      [Item.KingFeather, 4, 3000],
      [Item.SkillBook, 3, 2000],
      [Item.KingFeather, 15, 1000],
    ],
  },
  {
    type: 201,
    cost: 1,
    says: '匣里装着绫罗彩染，<font color="#286257">置办新衣</font>的人最喜欢。',
    things: [
      [Item.Dye, 12, 4000],
      [Item.Silk, 2, 3200],
      [Item.Dye, 40, 1800],
      [Item.Silk, 8, 1000],
    ],
  },
  {
    type: 301,
    cost: 2,
    says: '匣里装着钥匙和加速符，<font color="#286257">开宝箱</font>的好帮手。',
    things: [
      [Item.Haste, 40, 3500],
      [Item.BoxKey, 60, 3500],
      [Item.Haste, 100, 2000],
      [Item.BoxKey, 200, 1000],
    ],
  },
  {
    type: 401,
    cost: 3,
    says: '匣里装着灵玉，<font color="#286257">运气好的人</font>能捧回一大把。',
    things: [
      [Item.Jade, 200, 5000],
      [Item.Jade, 320, 3000],
      [Item.Jade, 600, 1600],
      [Item.Jade, 1888, 400],
    ],
  },
];

/**
 * Passes on the offers that the event helper made from the packs and the shop, so their ids agree
 * with packIds and shopIds.
 */
export const { offers } = boxes;

/**
 * The levels are split into three parallel columns, for rewards, weights and names. All come from
 * the same list in the same order, so one number stands for the same level in each. The weights
 * there also add up to 10,000: the best box has 500, or 5 percent. The frame's text mentions
 * eighty openings and has to match its row in the score rewards.
 */
export const tables = joined(
  boxes.tables,
  scoreRewards(
    EVENT,
    [
      [5, [Item.BoxKey, 20]],
      [10, [TICKET, 1]],
      [20, [VOUCHER, 1]],
      [30, [Item.Silk, 2]],
      [50, [TICKET, 3]],
      [80, [FRAME, 1]],
      [120, [VOUCHER, 4]],
    ],
    [
      [20, [Item.BoxKey, 50]],
      [40, [VOUCHER, 1]],
    ],
  ),
  headFrame({
    id: FRAME,
    called: '纳福头像框',
    says: '启匣八十次的奖励，福气满满',
    picture: 'head_frame_luck',
    attrs: { 1: 400 },
  }),
  {
    Activity49Config: {
      [EVENT]: {
        cost: TICKET,
        gift: { id: PEARL, count: 2 },
        giftIds: boxes.packIds,
        shopIds: boxes.shopIds,
        taskIds: boxes.taskIds,
        rewardShow: numbered(levels.map(([, , ...things]) => stacks(things))),
        weightShow: numbered(levels.map(([, weight]) => weight)),
        name: numbered(levels.map(([called]) => words(called))),
        finds: [{ id: TICKET, rate: 100 }],
      },
    },
    Activity49RewardConfig: {
      [EVENT]: Object.fromEntries(
        choices.map(({ type, cost, says, things }) => [
          type,
          {
            type,
            cost: { id: VOUCHER, count: cost },
            icon: 'item_chest_jade',
            name: `boxes_name_${type}`,
            spineRes: `sp_ui_qiyunbaoxia_${type}`,
            desc: words(says),
            rewards: things.map(([id, count, weight]) => ({ id, count, weight })),
            showIds: [VOUCHER],
          },
        ]),
      ),
    },
  },
);
