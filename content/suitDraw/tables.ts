/*
 * Builds the tables and the shop offers of the suit draw. The event helper makes the general part
 * from one description, and the export joins it with a help page, a head frame and the draw's own
 * settings. Ranks and boxes are plain lists from which several columns are derived, so one edit
 * reaches all of them. Numbers in the help text have no such link and must be changed by hand.
 */
import {
  eachRound,
  event,
  eventPacks,
  headFrame,
  helpPage,
  Item,
  joined,
  numbered,
  stacks,
  type Thing,
  words,
} from '../kit';

const [EVENT, POOL] = [4001, 101];
/** The red thread that is used for draws. */
const THREAD = 158;
/**
 * The two suits of the pair and the head frame. The frame's id is used both as a reward and to
 * define the frame itself.
 */
const [MAN, WOMAN, FRAME] = [28301, 28302, 10_347];

/**
 * The help promises the suits at 80 and 160 draws, which are the scores of the boxes that hold
 * them. The rank weights add up to 10000.
 */
const draw = event({
  id: EVENT,
  kind: 40,
  called: '天赐良缘',
  opens: 10,
  when: eachRound(31, 10),
  help: [
    92,
    '每牵一次红线得一份缘礼，十次可以一起牵。各档几率见“奖池一览”，同一档里每件几率相同。',
    '牵线次数会打开喜盒。牵满80次必得“比翼双飞”，牵满160次必得“连枝同心”。下次活动重新计数。',
    '在“心愿”里选定一套衣装，抽到最好的一档时，得到的就是它。',
    '已经有的衣装会化作冰蚕丝，用来给成对的套装升星。',
    '红线来自鹊桥小铺和宝箱。活动结束后红线会保留，没打开的喜盒会由邮件寄出。',
  ],
  items: [
    {
      id: THREAD,
      called: '红线',
      says: '月老的红线。在天赐良缘里牵起一段缘分，没用完的可以留到下次',
      icon: 'item_red_thread',
      quality: 5,
    },
  ],
  // The packs of the pedlar by the bridge.
  packs: eventPacks(11_040_001, THREAD, {
    free: ['一线牵', 1],
    forJade: ['红线团', 5, 200, 2],
    paid: [
      ['喜鹊小礼', 6, { [THREAD]: 8, [Item.Jade]: 60 }, 3],
      ['鹊桥锦盒', 30, { [THREAD]: 42, [Item.Jade]: 300, [Item.Dye]: 10 }, 3],
      ['月老宝匣', 98, { [THREAD]: 140, [Item.Jade]: 980, [Item.Silk]: 15 }, 2],
    ],
  }),
});

/** The probability of each rank in 1/10000, and its rewards. */
const ranks: [called: string, weight: number, ...things: Thing[]][] = [
  ['天作之合', 120, [MAN, 1], [WOMAN, 1]],
  ['佳偶信物', 880, [FRAME, 1], [Item.Silk, 5], [Item.Jade, 300], [Item.KingFeather, 10]],
  ['花好月圆', 3000, [Item.Dye, 6], [Item.Jade, 50], [Item.Silk, 1], [Item.BoxKey, 20]],
  ['喜结善缘', 6000, [Item.BoxKey, 8], [Item.Gold, 2000], [Item.Haste, 4], [Item.Dye, 2]],
];
/**
 * Rewards listed here get limit 1 in rewardShow and the others 0; in the second rank that marks
 * the frame but not the silk.
 */
const LIMITED = [MAN, WOMAN, FRAME];

/** Additional rewards for a number of draws. They include both suits of the pair. */
const boxes: [score: number, ...things: Thing[]][] = [
  [10, [THREAD, 1]],
  [30, [Item.Dye, 15], [Item.BoxKey, 30]],
  [50, [Item.Silk, 4], [THREAD, 3]],
  [80, [MAN, 1]],
  [120, [Item.Silk, 8], [Item.Jade, 300]],
  [160, [WOMAN, 1]],
];

export const { offers } = draw;

/**
 * Rewards, weights and names are numbered from the same list, so one position means the same rank
 * in all three. The boxes are keyed by score, so a repeated score would keep only its last row.
 * isGreat is 1 for the boxes at 80 and 160, which hold a suit.
 */
export const tables = joined(
  draw.tables,
  helpPage(122, '成对的套装', [
    '拥有一套后即可升星，升星消耗冰蚕丝和染料。',
    '两套都拥有时，同心技随星数较低的一套提升。',
    '升星只改变属性和同心技，外观也会跟着焕新。',
  ]),
  headFrame({
    id: FRAME,
    called: '相思头像框',
    says: '天赐良缘里牵到的信物',
    picture: 'head_frame_thread',
    attrs: { 1: 400 },
  }),
  {
    Activity40Config: {
      [EVENT]: {
        [POOL]: {
          type: POOL,
          activityId: EVENT,
          banner: 'suit_draw_tab',
          cost: stacks([
            [THREAD, 1],
            [THREAD, 10],
          ]),
          fashionId: [MAN, WOMAN],
          rewardShow: numbered(
            ranks.map(([, , ...things]) =>
              stacks(things).map((one) => ({ ...one, limit: Number(LIMITED.includes(one.id)) })),
            ),
          ),
          weightShow: numbered(ranks.map(([, weight]) => weight)),
          name: numbered(ranks.map(([called]) => words(called))),
          artFont: 'suit_draw_title',
          bg: 'suit_draw_bridge',
          giftBanner: 'suit_draw_gift',
          icon: 'entry_suit_draw',
          canWish: 1,
          finds: [{ id: THREAD, rate: 80 }],
        },
      },
    },
    Activity40ScoreConfig: {
      [EVENT]: {
        [POOL]: Object.fromEntries(
          boxes.map(([score, ...things]) => [
            score,
            {
              type: POOL,
              score,
              isGreat: Number(things.some(([id]) => id === MAN || id === WOMAN)),
              rewards: stacks(things),
            },
          ]),
        ),
      },
    },
  },
);
