import { Item, stack } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { titleOf } from '../wardrobe/decorations';
import { BELL, goods, MONEY, packs, TITLE } from './offers';
import { patterns } from './patterns';
import { DESCRIPTION, HELP, NAME, RULES, steps, TASK, WAY } from './texts';

const [EVENT, KIND] = [5201, 52];
const [TO_TASKS, TO_GIFTS] = [5202, 5203];
const FIRST_TASK = 65_201;
const ACTIVITY_WAY = -100;
const DAILY = 1;

const tasks = eventTasks(FIRST_TASK, TASK, [
  { kind: TaskKind.OpenBoxes, target: 50, reward: [BELL, 3], cycle: DAILY },
  { kind: TaskKind.Fight, target: 3, reward: [BELL, 2], jump: 301, cycle: DAILY },
  { kind: TaskKind.SummonBosses, target: 2, reward: [BELL, 2], jump: 16, cycle: DAILY },
  { kind: TaskKind.SellPieces, target: 30, reward: [MONEY, 8], cycle: DAILY },
  { kind: TaskKind.OpenBoxes, target: 600, reward: [BELL, 10] },
  { kind: TaskKind.Fight, target: 40, reward: [BELL, 8], jump: 301 },
]);

const things = [
  { id: BELL, icon: 'item_gourd_bell', quality: 5, itemWay: [TO_TASKS, TO_GIFTS] },
  { id: MONEY, icon: 'item_gourd_coin', quality: 4, itemWay: [EVENT] },
  { id: TITLE, icon: 'item_gourd_title', quality: 6, type: 10, param: TITLE },
].map((row, i) => ({ type: 1, ifShow: 1, name: NAME + i, desc: DESCRIPTION + i, ...row }));

const pictures = ['entry_gourd', 'entry_gourd_bell', 'entry_gourd_patterns', 'entry_gourd_shop'];

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(9), when: { from: 9, days: 7, pause: 14 } },
  },
  Activity52Config: {
    [EVENT]: {
      consume: BELL,
      guaranteedTimes: 60,
      times: 20,
      triggerTimes: 5,
      rewards: [stack(Item.Jade, 120), stack(MONEY, 30)],
      taskIds: Object.keys(tasks).map(Number),
      finds: [{ id: BELL, rate: 120 }],
    },
  },
  Activity52ArrangeConfig: {
    [EVENT]: Object.fromEntries(
      patterns.map(({ prize, rate, coins, rewards }, i) => [
        i + 1,
        {
          1: {
            type: i + 1,
            spine: `sp_ui_tianjiangfulu_${i + 1}`,
            display: coins,
            prize,
            image: `gourd_word_${i + 1}`,
            bottomImage: `gourd_row_${prize}`,
            showRate: rate,
            rewards: rewards.map(([id, count]) => stack(id, count)),
          },
        },
      ]),
    ),
  },
  ActivityShopConfig: { [EVENT]: soldBy([...packs, ...goods]) },
  TaskConfig: tasks,
  AssetsConfig: Object.fromEntries(things.map((row) => [row.id, row])),
  ...titleOf(TITLE, 'title_gourds', { 1: 500, 2: 60 }),
  ItemWayConfig: Object.fromEntries(
    [EVENT, TO_TASKS, TO_GIFTS].map((id, i) => [
      id,
      { name: WAY + i, systemId: ACTIVITY_WAY, sceneId: id, value: KIND },
    ]),
  ),
  RuleConfig: {
    145: {
      id: 145,
      name: HELP,
      text: HELP + 1,
      pictureShow: steps.map((_, i) => ({ icon: pictures[i], desc: HELP + 2 + i })),
    },
    146: { id: 146, name: RULES, text: RULES + 1 },
  },
};
