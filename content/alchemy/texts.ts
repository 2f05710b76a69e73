/*
 * Collects the Chinese texts of alchemy in one flat table with numeric keys. Texts of pills,
 * formulas, groups, levels and chest goods are generated from the same lists as the game's tables,
 * while the messages of the windows are written out.
 */
import { PillKind } from '../../src/growth/alchemy/rules';
import { CHANCE_NAME, chestGoods } from './events';
import { formulaList, groupNames, type Pill, pills } from './formulas';
import { GRADE_NAME, GROUP_NAME, LEVEL_NAME, NAME, TEXT } from './tables';

/**
 * The same names in the same order as in tables.ts, so the two must change together. The third
 * rank with its second step becomes 3 * 2 + 1 + 1 = 8, the number of that level.
 */
const ranks = ['丹徒', '丹士', '丹师', '丹王', '丹圣'];
const steps = ['初窥', '小成', '大成'];

/** What a pill brings is told where it can be taken; one for the ascent is only ever chosen. */
const sayOf = ({ says, formula }: Pill): string =>
  formula.kind === PillKind.Rate ? `${says}，突破境界的成功率随之提高` : says;

/**
 * Pill 4_010_102 has its name, 一转聚灵丹, at 95_010_102 and its description at 96_010_102. In the
 * messages, {0} marks the place of a value.
 */
export const texts: Record<number, string> = {
  ...Object.fromEntries(
    pills.flatMap((pill) => [
      [NAME + pill.id, pill.called],
      [TEXT + pill.id, sayOf(pill)],
    ]),
  ),
  ...Object.fromEntries(
    formulaList.flatMap(({ id, called, says }) => [
      [NAME + id, `${called}方`],
      [TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(Object.entries(groupNames).map(([group, name]) => [GROUP_NAME + Number(group), name])),
  ...Object.fromEntries(
    ranks.flatMap((rank, i) => steps.map((step, j) => [LEVEL_NAME + 3 * i + j + 1, `${rank}·${step}`])),
  ),
  ...Object.fromEntries([1, 2, 3, 4].map((grade) => [GRADE_NAME + grade, `${grade}阶丹方`])),
  ...Object.fromEntries(chestGoods.map(([name], i) => [CHANCE_NAME + i, name])),
  30032400: '炼丹',
  30032402: '请选择丹方',
  30032406: '丹道等级',
  30032414: '已炼出心愿品质的丹药',
  30032417: '获得{0}点修为',
  30032418: '获得{0}枚演武令',
  30032419: '突破境界的成功率提高{0}',
  30032423: '成功率 {0}%',
  30032424: '成丹 {0}',
  30032425: '失败 {0}',
  30032426: '这一炉没能成丹，丹道经验有所增长',
  30032435: '这种丹药已足够服用',
  30032436: '药材已经用尽',
  30032437: '盛会期间，丹炉能炼出九转丹药',
  30032438: '丹会',
  30032442: '宝匣',
  30032444: '附带',
  30033703: '珍稀',
  30032448: '勾选后，药材不够时有多少炼多少；不勾选则须备齐所选次数的药材',
  30032450: '（特权）',
};
