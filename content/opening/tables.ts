/*
 * Assembles the config tables of the opening event from its tasks, exchanges, score rewards and
 * day offers. Points and tasks stand together in one list but go to different tables, and the task
 * id, counted from FIRST_TASK by position, links them again. The event id is the key in each
 * activity table. The day offers are entered twice: in the gift table with their day, and in the
 * shop table without it.
 */
import { POINTS } from '../../src/activity/opening/rules';
import {
  type EventTask,
  eventTasks,
  headFrame,
  helpPage,
  Item,
  items,
  joined,
  numbered,
  stack,
  TaskKind,
  title,
} from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { dayOffers, offers } from './offers';

/**
 * EVENT is the key of this one event, while KIND is the activity type that its row refers to.
 */
const [EVENT, KIND] = [501, 5];
/**
 * The 14 tasks get the ids 65501 to 65514 in the order of the list, so inserting one in the middle
 * shifts the ids of those after it. Stage targets count ten stages to a chapter: 2-5 is 15 and 4-5
 * is 35.
 */
const FIRST_TASK = 65_501;
/**
 * Both ids are used twice below, once as a reward and once where the title or frame itself is
 * defined.
 */
const [TITLE, FRAME] = [10_155, 10_355];

// ---- tasks: eight days of the daily ones and all others together give about six hundred points. Players without payments are at level 23 and
// stage 4-9 when the event ends (`bench/month.ts`).

const tasks: [points: number, EventTask][] = [
  [10, { says: '打开50个宝箱', kind: TaskKind.OpenBoxes, target: 50, daily: true }],
  [10, { says: '闯关3次', kind: TaskKind.Fight, target: 3, daily: true }],
  [10, { says: '召唤2次妖王', kind: TaskKind.SummonBosses, target: 2, daily: true }],
  [5, { says: '出售20件装备', kind: TaskKind.SellPieces, target: 20, daily: true }],
  [20, { says: '达到12级', kind: TaskKind.Level, target: 12 }],
  [30, { says: '达到18级', kind: TaskKind.Level, target: 18 }],
  [50, { says: '达到22级', kind: TaskKind.Level, target: 22 }],
  [20, { says: '累计打开300个宝箱', kind: TaskKind.OpenBoxes, target: 300 }],
  [40, { says: '累计打开1000个宝箱', kind: TaskKind.OpenBoxes, target: 1000 }],
  [60, { says: '累计打开3000个宝箱', kind: TaskKind.OpenBoxes, target: 3000 }],
  [20, { says: '闯关：通过2-5', kind: TaskKind.PassLevel, target: 15 }],
  [40, { says: '闯关：通过4-5', kind: TaskKind.PassLevel, target: 35 }],
  [15, { says: '孵化3只灵宠', kind: TaskKind.HatchPets, target: 3 }],
  [20, { says: '加入一个仙盟', kind: TaskKind.JoinGuild, target: 1 }],
];

// ---- exchanges and rewards

const exchanges: [item: number, count: number, cost: number, times: number][] = [
  [FRAME, 1, 200, 1],
  [Item.Silk, 2, 60, 3],
  [Item.KingFeather, 3, 40, 5],
  [Item.Affinity, 20, 30, 5],
  [Item.Dye, 5, 25, 5],
  [Item.Jade, 50, 25, 8],
  [Item.BoxKey, 30, 15, 10],
  [Item.Haste, 5, 10, 10],
  [Item.Gold, 3000, 10, 20],
];

/**
 * The score comes first here, unlike in the exchanges, which begin with the item. The scores rise
 * to 480, within reach of the 595 points that all tasks give: 35 a day for eight days makes 280,
 * and the other tasks add 315.
 */
const steps: [score: number, item: number, count: number][] = [
  [40, Item.BoxKey, 60],
  [120, Item.KingFeather, 5],
  [220, Item.Jade, 200],
  [340, Item.Silk, 5],
  [480, TITLE, 1],
];

/**
 * In the exchange rows, the second value goes into the reward stack, and the fourth, the number of
 * times, is stored as count. Their index starts at 1, as do the days of the gifts. The event
 * itself lasts eight days, one more than there are gifts.
 */
export const tables = joined(
  helpPage(56, '开服庆典说明', [
    '完成庆典任务获得庆典值。每日任务次日更新，当天完成而未领取的庆典值会自动到账。',
    '累计庆典值达到目标，可以领取额外奖励。兑换花掉的庆典值仍计入累计。',
    '每天开放一份新的贺礼，错过的日子也能补上。',
    '庆典结束时，未领取的奖励会由邮件寄出，余下的每点庆典值换成100铜钱。',
  ]),
  eventTasks(
    FIRST_TASK,
    tasks.map(([, task]) => task),
  ),
  items([
    {
      id: POINTS,
      called: '庆典值',
      says: '完成庆典任务获得。可以换取好礼，累计的庆典值还会带来额外奖励',
      icon: 'item_celebration',
      quality: 5,
      ifShow: 0,
    },
  ]),
  headFrame({
    id: FRAME,
    called: '同庆头像框',
    says: '开服庆典里换得的信物',
    picture: 'head_frame_opening',
    attrs: { 1: 400 },
  }),
  title({
    id: TITLE,
    called: '开服元老',
    says: '称号，送给从第一天起就在这里的人',
    picture: 'title_opening',
    icon: 'item_opening_title',
    attrs: { 1: 500, 2: 60 },
  }),
  {
    ActivityConfig: {
      [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(4), when: { from: 1, days: 8 } },
    },
    Activity5Config: {
      [EVENT]: numbered(
        exchanges.map(([id, many, cost, count], i) => ({ index: i + 1, cost, count, rewards: [stack(id, many)] })),
      ),
    },
    Activity5RewardConfig: {
      [EVENT]: numbered(steps.map(([score, id, count]) => ({ score, rewards: [stack(id, count)] }))),
    },
    Activity5ScoreConfig: {
      [EVENT]: Object.fromEntries(
        tasks.map(([score], i) => [FIRST_TASK + i, { taskId: FIRST_TASK + i, score }] as const),
      ),
    },
    Activity5GiftConfig: {
      [EVENT]: Object.fromEntries(
        dayOffers.flatMap((packs, i) => Object.entries(soldBy(packs)).map(([id, row]) => [id, { ...row, day: i + 1 }])),
      ),
    },
    ActivityShopConfig: { [EVENT]: soldBy(offers) },
  },
);
