/*
 * Collects the texts of the talent feature in one record from text number to string. Names and
 * descriptions of stars and skills are computed from their lists, each kind at its own offset plus
 * the id; the rest is written out by number. Entries further down replace earlier ones with the
 * same number.
 */
import { talentSkillList } from './skills';
import { HELP, SAYS, SKILL_NAME, SKILL_SAYS, SYSTEM_NAME, TITLE, WAY } from './tables';
import { stars } from './tree';

/**
 * A star with variants yields one entry per kung-fu type, the first at id + WAY, and none under
 * its plain id.
 */
const sides = stars.flatMap(({ id, called, says, ways }) =>
  ways ? ways.map((side, i) => ({ id: id + (i + 1) * WAY, ...side })) : [{ id, called, says }],
);

export const texts: Record<number, string> = {
  ...Object.fromEntries(
    sides.flatMap(({ id, called = '', says = '' }) => [
      [TITLE + id, called],
      [SAYS + id, says],
    ]),
  ),
  ...Object.fromEntries(
    talentSkillList.flatMap(({ id, name, says }) => [
      [SKILL_NAME + id, name],
      [SKILL_SAYS + id, says],
    ]),
  ),
  91000099: '命星',
  92000099: '修为精进时获得，用来点亮天赋',
  91000063: '洗星露',
  92000063: '洗去命盘上的星光，命星全数返还，可重新点亮天赋',
  91001201: '第二命盘',
  92001201: '开启第二套天赋方案',
  [HELP]: '天赋说明',
  [HELP + 1]: [
    '等级提升时获得命星，用来点亮天赋。',
    '点亮一个天赋之前，须先点亮与它相连的任意一个。',
    '圆形天赋给予属性；方形天赋是一门绝学，会在战斗中轮流施展。',
    '剑、扇、弓、杖各有专精，改修武学后，天赋随之变化。',
    '花费灵玉可以重置，用去的命星全部退还。',
    '两套方案各自独立，更换装备方案时一同切换。',
  ]
    .map((line, at) => `${at + 1}. ${line}`)
    .join('\n'),
  [SYSTEM_NAME]: '天赋',
  [SYSTEM_NAME + 3]: '第二天赋方案',
  30035700: '天赋',
  30035714: '重置后，已用的命星全部退还',
  30035716: '{0}级获得更多命星',
  30035719: '还没有点亮天赋',
  30035721: '第二套天赋方案',
  30035760: '已用命星 {0}{1}{2}',
  30035761: '命星不足',
  30035762: '需先点亮与它相连的天赋',
  30035763: '已达命星上限',
  30020004: '解锁',
  30020121: '已解锁',
  30030613: '重置',
};
