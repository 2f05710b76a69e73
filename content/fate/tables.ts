/*
 * Turns the stars and their skills into the configuration tables of the talent feature, joined
 * with its items and help page. A star with variants by kung-fu type gets an empty general row
 * with kungfuId 1, and its real contents go to FateKungfuSkillConfig under the same star id. Other
 * stars carry their contents in the general row and have no entry there.
 */
import { fromLevel, helpPage, Item, items, joined, numbered, words } from '../kit';
import { inCalendar } from '../systems';
import { talentSkillList } from './skills';
import { stars } from './tree';

/**
 * Item ids that other files repeat as plain numbers: offers.ts sells 63 and 1201, and texts.ts has
 * their names under 91000063, 91000099 and 91001201. Change them together.
 */
const [DEW, POINT, PLAN] = [63, 99, 1201];
const FIRST_LEVEL = 18;
/**
 * Makes 37 levels, the last at player level 90. The distance from FIRST_LEVEL should be even:
 * Array.from drops a half, so 91 would still end at 90.
 */
const LAST_LEVEL = 90;

/** Three points at first, then one for every second level. */
const levels = Array.from({ length: (LAST_LEVEL - FIRST_LEVEL) / 2 + 1 }, (_, i) => ({
  level: i + 1,
  playerLevel: FIRST_LEVEL + 2 * i,
  showCount: i ? 1 : 3,
}));

/**
 * Everything is optional because a star with variants has none of these itself; sideRow then
 * writes 0, an empty string or an empty object, so that each row has the same columns.
 */
interface Side {
  called?: string;
  says?: string;
  icon?: string;
  skillAttrs?: object;
  skillId?: number;
}
/** The texts of a star variant for one kung-fu type. */
const sideRow = (side: Side) => ({
  title: side.called ? words(side.called) : 0,
  desc: side.says ? words(side.says) : 0,
  icon: side.icon ?? '',
  skillAttrs: side.skillAttrs ?? {},
  skillId: side.skillId ?? 0,
});

const mine = items([
  { id: POINT, called: '命星', says: '修为精进时获得，用来点亮天赋', icon: 'item_star', quality: 5, ifShow: 0 },
  {
    id: DEW,
    called: '洗星露',
    says: '洗去命盘上的星光，命星全数返还，可重新点亮天赋',
    icon: 'item_star_dew',
    quality: 5,
  },
  { id: PLAN, called: '第二命盘', says: '开启第二套天赋方案', icon: 'item_scroll', quality: 6, ifShow: 0 },
]);

export const tables = joined(
  mine,
  helpPage(58, '天赋说明', [
    '等级提升时获得命星，用来点亮天赋。',
    '点亮一个天赋之前，须先点亮与它相连的任意一个。',
    '圆形天赋给予属性；方形天赋是一门绝学，会在战斗中轮流施展。',
    '剑、扇、弓、杖各有专精，改修武学后，天赋随之变化。',
    '消耗洗星露可以重置，用去的命星全部退还。',
    '两套方案各自独立，更换装备方案时一同切换。',
  ]),
  {
    FateSkillConfig: Object.fromEntries(
      stars.map((star) => [
        star.id,
        {
          id: star.id,
          round: 1,
          row: star.row,
          position: star.position,
          pre: star.pre,
          fatePointCost: star.cost,
          skillType: star.kind,
          quality: star.quality,
          kungfuId: star.ways ? 1 : 0,
          ...sideRow(star),
        },
      ]),
    ),
    FateKungfuSkillConfig: Object.fromEntries(
      stars.flatMap(({ id, ways }) => (ways ? [[id, numbered(ways.map(sideRow))]] : [])),
    ),
    FateLevelConfig: Object.fromEntries(levels.map((row) => [row.level, row])),
    // The other columns of this table are defined with the kung-fu types.
    FateBaseConfig: { resetCost: { id: DEW, count: 1 }, pointMax: [36] },
    SkillConfig: Object.fromEntries(
      talentSkillList.map(({ id, name, says, effectId }) => [
        id,
        {
          id,
          skillName: words(name),
          desc: words(says),
          icon: `skill_${id}`,
          effectId,
          actions: [id * 10],
          tagIcons: [],
          wordPic: `battle_skill_${id}`,
        },
      ]),
    ),
    SystemConfig: {
      211: {
        id: 211,
        name: words('天赋'),
        does: words('点亮命星，选择适合自己的天赋。'),
        icon: 'entry_fate_png',
        conditions: fromLevel(FIRST_LEVEL),
        ...inCalendar(18, 'clouds', Item.BoxKey, 30),
      },
      214: { id: 214, name: words('第二天赋方案'), conditions: fromLevel(32) },
    },
  },
);
