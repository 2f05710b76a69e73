/*
 * Gives the table rows of the invitations: base values, rewards per friend and per total, the
 * mail, the help page and the entry of the system. The reward lists above the tables are turned
 * into rows whose ids follow from their order.
 */
import { helpPage, Item, stacks, words } from '../kit';
import { fromLevel } from '../systems';

/**
 * Serves as the id of the mail template and of the system, in two separate tables.
 */
const INVITATIONS = 119;

/** The reward for each invited friend. Every fifth one gives more. */
const friends: Record<number, number>[] = [
  { [Item.Jade]: 60, [Item.Gold]: 5000 },
  { [Item.BoxKey]: 60, [Item.Gold]: 6000 },
  { [Item.Jade]: 80, [Item.Haste]: 5 },
  { [Item.BoxKey]: 80, [Item.Feather]: 2 },
  { [Item.Jade]: 200, [Item.Dye]: 5 },
  { [Item.BoxKey]: 100, [Item.Gold]: 10_000 },
  { [Item.Jade]: 100, [Item.Haste]: 8 },
  { [Item.BoxKey]: 120, [Item.Feather]: 3 },
  { [Item.Jade]: 120, [Item.Gold]: 15_000 },
  { [Item.Jade]: 400, [Item.Dye]: 10 },
];

/** The rewards for a total number of invitations. */
const steps: [count: number, gives: Record<number, number>][] = [
  [1, { [Item.Gold]: 5000 }],
  [5, { [Item.BoxKey]: 60 }],
  [15, { [Item.Jade]: 100 }],
  [30, { [Item.Haste]: 20 }],
  [60, { [Item.Jade]: 300, [Item.Dye]: 5 }],
];

/**
 * The title and content stand word for word in texts.ts too, so change both together.
 */
const letter = {
  title: words('好友来访'),
  content: words(
    '道友：\n\n    <font color=#a26f1d>{0}</font> 循着你的请帖来到了云上仙乡。\n    备好的谢礼已放在“邀请好友”里，得空去取吧。',
  ),
  sender: words('天机阁'),
};

/**
 * Reward ids count from 1 by place in the list: the third step becomes row 3 with count 15.
 * Inserting an entry renumbers those behind it.
 */
export const tables = {
  InviteBaseConfig: {
    inviteDuration: 3,
    maxDayShare: 3,
    dayShare: stacks({ [Item.Jade]: 20, [Item.BoxKey]: 10 }),
    firstInvite: stacks({ [Item.Jade]: 100, [Item.BoxKey]: 50, [Item.Haste]: 5 }),
    rebateRate: 1000,
    maxWelfare: 3000,
  },
  InviteRewardConfig: Object.fromEntries(friends.map((gives, i) => [i + 1, { id: i + 1, reward: stacks(gives) }])),
  InviteRewardTotalConfig: Object.fromEntries(
    steps.map(([count, gives], i) => [i + 1, { id: i + 1, count, reward: stacks(gives) }]),
  ),
  MailTemplateConfig: { [INVITATIONS]: { id: INVITATIONS, ...letter } },
  ...helpPage(67, '邀请说明', [
    '点击“邀请好友”，把请帖发给好友或群聊。',
    '好友从请帖进入并创建角色后，即可领取对应的奖励。',
    '每天发出请帖可领每日礼，累计次数另有好礼。',
    '好友充值后，你会收到返利红包。',
  ]),
  SystemConfig: {
    [INVITATIONS]: { id: INVITATIONS, name: words('邀请好友'), conditions: fromLevel(7) },
  },
};
