import { Item, numbered, stacks, type Thing } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { WAY as LOOK_WAY } from '../wardrobe/decorations';
import { offers, THREAD } from './offers';
import { DESCRIPTION, HELP, NAME, RANK, STARS, WAY } from './texts';

const [EVENT, KIND, POOL] = [4001, 40, 101];
const [MAN, WOMAN] = [28301, 28302];
const FRAME = 10_347;
const FRAMES = 103;
const ACTIVITY_WAY = -100;

/** How likely a rank is, in hundredths of a percent, and what it brings. */
const ranks: [weight: number, things: Thing[]][] = [
  [
    120,
    [
      [MAN, 1],
      [WOMAN, 1],
    ],
  ],
  [
    880,
    [
      [FRAME, 1],
      [Item.Silk, 5],
      [Item.Jade, 300],
      [Item.KingFeather, 10],
    ],
  ],
  [
    3000,
    [
      [Item.Dye, 6],
      [Item.Jade, 50],
      [Item.Silk, 1],
      [Item.BoxKey, 20],
    ],
  ],
  [
    6000,
    [
      [Item.BoxKey, 8],
      [Item.Gold, 2000],
      [Item.Haste, 4],
      [Item.Dye, 2],
    ],
  ],
];

/** What so many draws bring besides; each of the pair comes for certain. */
const boxes: [score: number, things: Thing[], isGreat?: boolean][] = [
  [10, [[THREAD, 1]]],
  [
    30,
    [
      [Item.Dye, 15],
      [Item.BoxKey, 30],
    ],
  ],
  [
    50,
    [
      [Item.Silk, 4],
      [THREAD, 3],
    ],
  ],
  [80, [[MAN, 1]], true],
  [
    120,
    [
      [Item.Silk, 8],
      [Item.Jade, 300],
    ],
  ],
  [160, [[WOMAN, 1]], true],
];

const LIMITED = [MAN, WOMAN, FRAME];

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(10), when: { from: 4, days: 10, pause: 18 } },
  },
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
          ranks.map(([, things]) => stacks(things).map((one) => ({ ...one, limit: Number(LIMITED.includes(one.id)) }))),
        ),
        weightShow: numbered(ranks.map(([weight]) => weight)),
        name: numbered(ranks.map((_, i) => RANK + 1 + i)),
        artFont: 'suit_draw_title',
        bg: 'suit_draw_bridge',
        giftBanner: 'suit_draw_gift',
        icon: 'entry_suit_draw',
        finds: [{ id: THREAD, rate: 80 }],
      },
    },
  },
  Activity40ScoreConfig: {
    [EVENT]: {
      [POOL]: Object.fromEntries(
        boxes.map(([score, things, isGreat]) => [
          score,
          { type: POOL, score, isGreat: Number(!!isGreat), rewards: stacks(things) },
        ]),
      ),
    },
  },
  ActivityShopConfig: { [EVENT]: soldBy(offers) },
  AssetsConfig: {
    [THREAD]: {
      id: THREAD,
      name: NAME,
      desc: DESCRIPTION,
      icon: 'item_red_thread',
      quality: 5,
      type: 1,
      ifShow: 1,
      itemWay: [EVENT],
    },
    [FRAME]: {
      id: FRAME,
      name: NAME + 1,
      desc: DESCRIPTION + 1,
      icon: 'head_frame_thread',
      quality: 7,
      type: 10,
      ifShow: 1,
      param: FRAME,
    },
  },
  FashionConfig: {
    [FRAME]: {
      id: FRAME,
      itemId: FRAME,
      type: FRAMES,
      appearIds: [FRAME],
      desc: LOOK_WAY + FRAMES,
      priority: 47,
      attrs: { 1: 400 },
      swaps: stacks([[Item.Silk, 4]]),
    },
  },
  AppearanceConfig: { [FRAME]: { picture: 'head_frame_thread' } },
  ItemWayConfig: { [EVENT]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: EVENT, value: KIND } },
  RuleConfig: { 92: { id: 92, name: HELP, text: HELP + 1 }, 122: { id: 122, name: STARS, text: STARS + 1 } },
};
