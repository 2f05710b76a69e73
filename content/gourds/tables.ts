/*
 * Builds the configuration tables of the gourd event, together with its offers. The event call
 * receives the items, packs, shop and tasks, and gives back tables, offers and task ids. Those
 * tables are then joined with the two ways to get bells, the title, the help page and the rows of
 * the game itself, which are made from the patterns.
 */
import {
  eachRound,
  event,
  eventPacks,
  eventShop,
  eventTasks,
  eventWay,
  helpPage,
  Item,
  joined,
  numbered,
  stack,
  stacks,
  TaskKind,
  title,
  words,
} from '../kit';
import { patterns } from './patterns';

/**
 * The kind also stands in the names of the Activity52 tables below, so the two must change
 * together.
 */
const [EVENT, KIND] = [5201, 52];
/**
 * The bell's item entry points to these ids, and the joined tables define them; without the
 * definition the entry would point to nothing.
 */
const [TO_TASKS, TO_GIFTS] = [5202, 5203];
/** The currency of the shop, and the item that shakes the vine. */
const [MONEY, BELL] = [232, 233];
/** Only available in this shop. */
const TITLE = 10_152;

/**
 * The help text repeats numbers from Activity52Config: 60 tries before the sure win, and a reward
 * every 20 shakes, 5 times at most, so 100 shakes earn them all. Change both together.
 */
const gourds = event({
  id: EVENT,
  kind: KIND,
  called: '天降福禄',
  opens: 9,
  when: eachRound(43, 7),
  help: [
    146,
    '每个葫芦落下哪种颜色，机会都一样；各花样的概率可以在“花样”里查看。',
    '连续60次没有凑成“五福同堂”，下一次必定凑成，那一次只能单倍摇藤。次数会留到下次活动。',
    '两倍、五倍摇藤用掉两枚、五枚福铃，奖励与次数也同样加倍。',
    '每摇20次可以领取一份摇藤奖励，最多5份。没领的奖励会在活动结束时由邮件寄出。',
    '福铃来自每日任务和福禄礼包，宝箱里偶尔也有。没用完的福铃与福禄钱都会保留。',
  ],
  items: [
    {
      id: BELL,
      called: '福铃',
      says: '摇一摇，葫芦就从藤上落下来。没用完的可以留到下次天降福禄',
      icon: 'item_gourd_bell',
      quality: 5,
      itemWay: [TO_TASKS, TO_GIFTS],
    },
    {
      id: MONEY,
      called: '福禄钱',
      says: '在福禄铺里换取好物。没用完的可以留到下次天降福禄',
      icon: 'item_gourd_coin',
      quality: 4,
    },
  ],
  packs: eventPacks(11_052_001, BELL, {
    free: ['今日福铃', 2],
    forJade: ['一串福铃', 5, 150, 2],
    paid: [
      ['福禄小礼', 6, { [BELL]: 10, [Item.Jade]: 60 }, 3],
      ['福禄锦礼', 30, { [BELL]: 50, [Item.Jade]: 300, [Item.BoxKey]: 60 }, 3],
      ['福禄大礼', 68, { [BELL]: 120, [Item.Jade]: 680, [Item.Silk]: 12 }, 2],
    ],
  }),
  shop: eventShop(11_052_011, MONEY, [
    [TITLE, 1, 360, 1],
    [Item.Silk, 2, 45, 6],
    [Item.KingFeather, 3, 36, 6],
    [Item.Jade, 60, 40, 8],
    [Item.Dye, 8, 24, 8],
    [Item.SkillBook, 1, 18, 5],
    [Item.BoxKey, 10, 15, 15],
    [Item.Haste, 5, 12, 10],
    [Item.Gold, 3000, 10, 20],
  ]),
  tasks: eventTasks(65_201, [
    { says: '今日打开50个宝箱', kind: TaskKind.OpenBoxes, target: 50, gives: { [BELL]: 3 }, daily: true },
    { says: '今日闯关3次', kind: TaskKind.Fight, target: 3, gives: { [BELL]: 2 }, daily: true },
    { says: '今日召唤2次妖王', kind: TaskKind.SummonBosses, target: 2, gives: { [BELL]: 2 }, daily: true },
    { says: '今日出售30件装备', kind: TaskKind.SellPieces, target: 30, gives: { [MONEY]: 8 }, daily: true },
    { says: '打开600个宝箱', kind: TaskKind.OpenBoxes, target: 600, gives: { [BELL]: 10 } },
    { says: '闯关40次', kind: TaskKind.Fight, target: 40, gives: { [BELL]: 8 } },
  ]),
});

/** The steps of the game, each with a picture. */
const steps = {
  entry_gourd: '先选一个本命葫芦。落下的葫芦里，每有一个本命葫芦，就多得一份福禄钱。',
  entry_gourd_bell: '摇响福铃，五个葫芦从藤上落下。有的葫芦先藏着颜色，最后才揭晓。',
  entry_gourd_patterns: '五个葫芦的颜色凑成花样，花样越难得，奖励越好。',
  entry_gourd_shop: '用福禄钱在福禄铺换取好物。活动结束后，铺子会再开一天。',
};
/**
 * Only the rule table is taken out, because its entry 145 still gets the pictures before it is
 * joined.
 */
const { RuleConfig } = helpPage(145, '怎么玩', Object.values(steps));
/**
 * The keys of the steps are the icon names, and their order is the order of the pictures and of
 * the help lines.
 */
const pictureShow = Object.entries(steps).map(([icon, says]) => ({ icon, desc: words(says) }));

export const { offers } = gourds;

/**
 * The second and third patterns both have prize 2, so they share gourd_row_2 but keep their own
 * words, gourd_word_2 and gourd_word_3. A rate of 16 stands for 0.16%, and the seven rates add up
 * to 10000.
 */
export const tables = joined(
  gourds.tables,
  eventWay(KIND, TO_TASKS, '福禄任务'),
  eventWay(KIND, TO_GIFTS, '福禄礼包'),
  title({
    id: TITLE,
    called: '福禄双全',
    says: '福禄铺里的称号，送给攒得住福气的人',
    picture: 'title_gourds',
    icon: 'item_gourd_title',
    quality: 6,
    attrs: { 1: 500, 2: 60 },
  }),
  {
    RuleConfig: { 145: { ...RuleConfig[145], pictureShow } },
    Activity52Config: {
      [EVENT]: {
        consume: BELL,
        guaranteedTimes: 60,
        times: 20,
        triggerTimes: 5,
        rewards: [stack(Item.Jade, 120), stack(MONEY, 30)],
        taskIds: gourds.taskIds,
        finds: [{ id: BELL, rate: 120 }],
      },
    },
    Activity52ArrangeConfig: {
      [EVENT]: numbered(
        patterns.map(({ prize, rate, coins, rewards }, i) => ({
          1: {
            type: i + 1,
            spine: `sp_ui_tianjiangfulu_${i + 1}`,
            display: coins,
            prize,
            image: `gourd_word_${i + 1}`,
            bottomImage: `gourd_row_${prize}`,
            showRate: rate,
            rewards: stacks(rewards),
          },
        })),
      ),
    },
  },
);
