/*
 * Collects the texts of the elves in one record by text id. Names and descriptions of items,
 * elves, pieces and skills get their ids from the bases in tables.ts, and the help texts, races
 * and roles are numbered by position. Texts with fixed ids follow at the end, where they would win
 * over a computed id of the same number.
 */
import { exchangeHelp, exchangeTexts } from './exchange';
import { JOBS, kinds, pieceOf, RACES } from './kinds';
import { elfSkills } from './skills';
import { NAME, RACE_NAME, RULES, SKILL_NAME, SKILL_TEXT, TEXT, things } from './tables';

/** What the help buttons explain: stars, weapons, calling and the line-up. */
const rules: (readonly [name: string, text: string])[] = [
  [
    '升星说明',
    [
      '1. 消耗妖灵自己的碎片升星，每一星都会提升属性。所有妖灵的属性一直有效，不必上阵。',
      '2. 每升5星，技能提升一级。',
      '3. 升至10星时觉醒，领悟觉醒技能，并开启专属灵器。',
      '4. 碎片不足时，可以用同品质的灵印补足，使用前会先询问。',
    ].join('\n'),
  ],
  [
    '灵器说明',
    [
      '1. 妖灵觉醒后，灵器的第一处灵纹随之点亮。',
      '2. 灵纹满级后，下一处灵纹自动点亮。',
      '3. 圆形灵纹提升属性，方形灵纹提升觉醒技能。',
    ].join('\n'),
  ],
  [
    '召唤说明',
    [
      '1. 每天可以免费召唤一次，也可以消耗唤灵铃召唤。',
      '2. 再次召唤到已有的妖灵时，会化为它的碎片。',
      '3. 连续59次没有召唤到至尊妖灵时，下一次必得至尊妖灵。召唤到至尊妖灵后重新计数。',
      '4. 召唤次数越多，奖池等级越高，珍贵妖灵出现的几率也越大。',
    ].join('\n'),
  ],
  [
    '阵容说明',
    [
      '1. 最多可以上阵五只妖灵，境界越高，开启的阵位越多。',
      '2. 战斗中，到了阵位所写的回合，你会化身为那只妖灵出击。',
      '3. 可以选择不同的出战顺序。',
    ].join('\n'),
  ],
  exchangeHelp,
];

/**
 * Gives the two entries of an item: 156_101 gets its name at 91_156_101 and its description at
 * 92_156_101.
 */
const named = (id: number, name: string, says: string) => [
  [NAME + id, name],
  [TEXT + id, says],
];

/**
 * Reordering the help texts, races or roles moves their ids. The first help text has its name at
 * 96_222_000 and its body at 96_222_001; the first role comes after five races, at 300_940_506.
 */
export const texts: Record<number, string> = {
  ...Object.fromEntries([
    ...things.flatMap(({ id, name, says }) => named(id, name, says)),
    ...kinds.flatMap(({ id, name, says }) => [
      ...named(id, name, says),
      ...named(pieceOf(id), `${name}碎片`, `用于提升妖灵${name}的星级`),
    ]),
    ...elfSkills.flatMap(({ id, name, says }) => [
      [SKILL_NAME + id, name],
      [SKILL_TEXT + id, says],
    ]),
    ...rules.flatMap(([name, text], i) => [
      [RULES + 2 * i, name],
      [RULES + 2 * i + 1, text],
    ]),
    ...[...RACES, ...JOBS].map((name, i) => [RACE_NAME + i, name]),
  ]),
  ...exchangeTexts,
  30095008: '点按妖灵查看详情，拖动妖灵到阵位即可上阵',
  30095013: '阵容',
  30095019: '升星',
  30095020: '觉醒',
  30095021: '第{0}回合',
  30095024: '召唤',
  30095031: '升星',
  30095035: '{0}开启',
  30095037: '{0}星觉醒',
  30095038: '妖灵碎片不足，用同品质的灵印补足吗？',
  30095044: '免费召唤',
  30095046: '奖池{0}级',
  30095047: '单次概率 {0}%',
  30095048: '综合概率 {0}%',
  30095050: '材料不足',
  30095051: '召唤概率',
  30095054: '已满级',
  30031337: '展示了一位妖灵',
  30031341: '展示妖灵：{0}',
  30095114: '本次升星可提升技能',
};
