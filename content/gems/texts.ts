/*
 * Maps text ids to the names and descriptions of gems and their items, the help pages and the
 * fixed phrases of the gem windows. The first three groups are computed from the same lists as the
 * tables, with the offsets from tables.ts.
 */
import { names } from '../attributes/names';
import { gems } from './kinds';
import { HELP, NAME, TEXT, tables, things } from './tables';

/** What a gem gives, in words. */
function gains(id: number): string {
  // Works as gains() in tables.ts does; change both, or the two descriptions of a gem will differ.
  const { baseAttrs, extraAttrs } = tables.GemLevelConfig[id];
  const said = ([attribute, value]: [string, number]) => {
    const isRate = Number(attribute) > 4;
    return `${names[Number(attribute)][0]}+${isRate ? `${value / 100}%` : value}`;
  };
  return Object.entries({ ...baseAttrs, ...extraAttrs })
    .map(said)
    .join('　');
}

/**
 * The numbers in these sentences are plain text and do not follow exchangeMax or SPECIAL_FROM when
 * those change.
 */
const basics = [
  '按住宝石袋中的宝石，拖到宝石盘上：亮起绿光的地方，就是它落下的地方。',
  '把盘上的宝石拖到别处，便能移动；拖回宝石袋，便会取下。',
  '盘上的宝石给予全部属性。评分之和达到要求，会引发共鸣，再添一份属性。',
  '宝石盘不留一格空隙时，满盘加成生效。',
  '三枚同级宝石可合成一枚更高一级的；两枚同级宝石可兑换一枚指定种类的，每日5次。新宝石的形状随缘。',
  '盘上的宝石不会被合成或兑换。',
];
const rules: string[][] = [
  basics,
  [
    ...basics,
    '7级以上的珍稀宝石按秘方合成，其中霞光石与岱云石兼有两种宝石之长。',
    '珍稀宝石可花费灵玉拆解，材料全部退还。',
  ],
];

/**
 * Help page i takes HELP + 2i for its title and the next id for its numbered lines, so the second
 * page has 95084002 and 95084003.
 */
export const texts: Record<number, string> = {
  ...Object.fromEntries(
    gems.flatMap(({ id, level, kind }) => [
      [NAME + id, `${level}级${kind.name}`],
      [TEXT + id, `${kind.says}，嵌入宝石盘后生效\n${gains(id)}`],
    ]),
  ),
  ...Object.fromEntries(
    things.flatMap(({ id, name, says }) => [
      [NAME + id, name],
      [TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(
    rules.flatMap((lines, i) => [
      [HELP + 2 * i, '宝石说明'],
      [HELP + 2 * i + 1, lines.map((line, at) => `${at + 1}. ${line}`).join('\n')],
    ]),
  ),
  30035609: '取下',
  30035610: '嵌入',
  30035611: '{0}级解锁新属性',
  30035612: '宝石盘上没有合适的位置',
  30035613: '已开启一个新的格子',
  30035614: '请先放满材料',
  30035615: '这枚宝石不能放入',
  30035616: '宝石已嵌入宝石盘，请先取下',
  30035617: '材料已经放满',
  30035620: '两枚同级宝石，可兑换一枚同级的指定宝石',
  30035623: '兑换',
  30035625: '只能兑换同级的宝石',
  30035627: '请先选择想要的宝石',
  30035628: '宝石共鸣{0}级（评分达到{1}）',
  30035629: '宝石共鸣',
  30035630: '一个新的格子',
  30035631: '宝石',
  30035632: '没有可合成的{0}级宝石',
  30035634: '宝石共鸣达到{0}级',
  30035641: '兑换后材料不可找回，确定要兑换吗？',
};
