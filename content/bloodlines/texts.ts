/*
 * Collects the Chinese texts of the bloodlines under numeric ids. Names and descriptions come from
 * the kinds, items and skills, the help texts from the rules below, and the remaining lines are
 * fixed. Ids are a base from tables.ts plus an offset, so a base moved there moves its texts here.
 */
import { kinds } from './kinds';
import { bloodSkills, tagNames } from './skills';
import { NAME, RULES, SKILL_NAME, SKILL_TEXT, TAG_NAME, TEXT, things } from './tables';

/** What the help buttons explain: refining, luck, and bloodlines as a whole. */
const rules: [name: string, text: string][] = [
  [
    '淬炼说明',
    [
      '1. 每次淬炼为血脉添上一条属性，并带来一份星蕴。品质越高的血脉，可容纳的属性越多。',
      '2. 星蕴越高，血脉的阶数越高，血脉属性与技能也随之提升。',
      '3. 属性全部填满后可以归元：未上锁的属性散去，腾出位置重新淬炼；上锁的属性保留，也不计费用。',
      '4. 仙品血脉还可用太初血珀，单独重炼任意一条未上锁的属性，必得宝级以上。',
    ].join('\n'),
  ],
  [
    '感应说明',
    [
      '1. 每次淬炼未得宝级以上的属性时，感应增加1点。',
      '2. 感应越高，淬炼出宝、仙、神级属性的几率越大。',
      '3. 得到宝级以上的属性后，感应归零。',
      '4. 点击阶数徽记，可查看当前各级属性的几率。',
    ].join('\n'),
  ],
  [
    '血脉说明',
    [
      '1. 炼化祖灵血晶，觉醒一支血脉。佩戴的血脉为你增添属性，并在战斗中每三回合降临一次。',
      '2. 以同品质的血脉为材料可以融合，成功后主血脉升至更高品质，已淬炼的属性全部保留。',
      '3. 至尊与仙品血脉，可以转换为你的心愿血脉。',
      '4. 达到过的最高阶数带来共鸣，更换血脉也不会失去。',
      '5. 佩戴中与方案中的血脉，不会被当作材料。',
    ].join('\n'),
  ],
];

/**
 * Gives two entries for one thing, its name and its description, under the same id with different
 * bases.
 */
const named = (id: number, name: string, says: string) => [
  [NAME + id, name],
  [TEXT + id, says],
];

/**
 * Later entries replace earlier ones with the same id, so the ranges must not overlap. Each rule
 * takes two ids in a row, name first: the third has its name at 96219104 and its text at 96219105.
 * Changing the order of the rules therefore changes their ids.
 */
export const texts: Record<number, string> = {
  ...Object.fromEntries([...kinds, ...things].flatMap(({ id, name, says }) => named(id, name, says))),
  ...Object.fromEntries(
    bloodSkills.flatMap(({ id, name, says }) => [
      [SKILL_NAME + id, name],
      [SKILL_TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(Object.entries(tagNames).map(([id, [name]]) => [TAG_NAME + Number(id), name])),
  ...Object.fromEntries(
    rules.flatMap(([name, text], i) => [
      [RULES + 2 * i, name],
      [RULES + 2 * i + 1, text],
    ]),
  ),
  30031321: '展示了一种血脉',
  30031322: '展示血脉：{0}',
  30032758: '它已经是你的心愿血脉了',
  30036046: '全部',
  30036608: '成功率 |C:0x2f6a45&T:{0}%|',
  30036612: '{0}阶',
  30036613: '星蕴',
  30036616: '血脉达到{0}阶',
  30036621: '精良',
  30036622: '史诗',
  30036623: '传说',
  30036624: '神话',
  30036625: '至尊',
  30036626: '仙品',
  30036628: '其中还有仙级以上的珍贵属性，散去后无法找回，确定归元吗？',
  30036629: '属性全部填满后才能归元',
  30036630: '材料未放满，成功率只有{0}%，失败也会消耗材料。确定融合吗？',
  30036631: '至少需要{0}个材料',
  30036632: '请先选择主血脉',
  30036636: '{0}阶解锁',
  30036639: '血脉详情',
  30036640: '有宝级以上的属性没有上锁，归元后将会散去，确定继续吗？',
  30036641: '{0}阶提升',
  30036755: '材料中有淬炼过的血脉，其属性会一同消失，确定继续吗？',
  30036759: '选择一条属性重新淬炼，必得|C:0x7a5a1e&T:宝级|以上',
  30036760: '以太初血珀重炼所选的属性？',
  30036761: '上锁的属性不能重炼',
  30036762: '材料不足',
};
