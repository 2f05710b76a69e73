/*
 * Defines the daily guild tasks, the rewards for the points they bring, and a guild buff with its
 * skill. Each task row becomes a TaskConfig entry that pays points and merit.
 */
import { Attr } from '../../src/battle/record/types';
import { Item, words } from '../kit';
import { TaskKind } from '../tasks/kinds';
import { wayTo } from '../tasks/places';

/**
 * Serves both as the item id of the points and as their item type.
 */
const POINTS = 308;
const [FIRST, GUILD_TASKS] = [50_001, 5];
export const TEXT = 95_308_100;
const BUFF_SKILL = 950_001;

/** The daily tasks of guild members, and the places where they are done. */
const tasks: [text: string, kind: TaskKind, target: number, points: number, merit: number, jump: number][] = [
  ['向仙盟捐献1次', TaskKind.GiveToGuild, 1, 20, 15, 1011],
  ['参与仙盟赐福1次', TaskKind.BlessGuild, 1, 20, 15, 1012],
  ['帮助盟友1次', TaskKind.HelpMembers, 1, 20, 15, 1013],
  ['为狩猎助威1次', TaskKind.CheerHunters, 1, 20, 15, 101],
  ['参加2次仙盟狩猎', TaskKind.HuntWithGuild, 2, 30, 25, 101],
  ['在仙盟频道说1句话', TaskKind.TalkInGuild, 1, 10, 10, 1016],
];

/**
 * A reward of two stacks, with merit first.
 */
const milestone = (merit: number, item: number, count: number) => [
  { id: Item.GuildMerit, count: merit },
  { id: item, count },
];

/**
 * A member who finishes all six tasks earns 120 points, exactly the first milestone. The last one,
 * 600, thus takes the full work of five members.
 */
export const tables = {
  TaskConfig: Object.fromEntries(
    tasks.map(([says, activeId, taskValue1, points, merit, jump], i) => {
      // Ids follow the order of the list, so the third task is 50_003; reordering changes them.
      const id = FIRST + i;
      const reward = [
        { id: POINTS, count: points },
        { id: Item.GuildMerit, count: merit },
      ];
      // Zero in preId and nextId leaves the tasks unchained.
      const row = { id, type: GUILD_TASKS, textId: words(says), activeId, taskValue1, reward, preId: 0, nextId: 0 };
      return [id, { ...row, ...wayTo(jump) }];
    }),
  ),
  GuildBaseConfig: {
    guildDailyReward: {
      120: milestone(15, Item.BoxKey, 10),
      240: milestone(20, Item.Haste, 2),
      360: milestone(25, Item.BoxKey, 20),
      480: milestone(30, Item.Haste, 3),
      600: milestone(40, Item.Jade, 40),
    },
  },
  TempleFightGuildBuffConfig: { 1: { id: 1, skill: BUFF_SKILL, attrs: { [Attr.MoreDamage]: 1000 } } },
  SkillConfig: {
    [BUFF_SKILL]: {
      id: BUFF_SKILL,
      skillName: words('灯市赐福'),
      desc: words('在云上擂台挑战时，本盟成员造成的伤害提高10%'),
    },
  },
  AssetsConfig: {
    [POINTS]: {
      id: POINTS,
      name: words('盟务'),
      desc: words('全盟一起积攒，每日清零。攒得够多，人人有奖'),
      icon: 'item_scroll',
      quality: 4,
      type: POINTS,
      ifShow: 0,
    },
  },
};
