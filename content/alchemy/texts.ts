import { PillKind } from '../../src/growth/alchemy/rules';
import { CHANCE_NAME, chestGoods } from './events';
import { formulaList, groupNames, herbThings, type Pill, pills } from './formulas';
import { GRADE_NAME, GROUP_NAME, HELP, LEVEL_NAME, NAME, TEXT } from './tables';

const ranks = ['丹徒', '丹士', '丹师', '丹王', '丹圣'];
const steps = ['初窥', '小成', '大成'];

/** What a pill brings is told where it can be taken; one for the ascent is only ever chosen. */
const sayOf = ({ says, formula }: Pill): string =>
  formula.kind === PillKind.Rate ? `${says}，突破境界的成功率随之提高` : says;

const rules = [
  '选一张丹方，备齐药材，便可开炉。每一炉都可能失败，药材照样消耗。',
  '成丹的品质由丹方决定；丹道等级越高，成功率与高品质的几率也越高。',
  '无论成败，每一炉都会增长丹道经验。',
  '自动炼制会一炉接一炉，直到药材用尽、炼出心愿品质，或你按下停止。',
  '离开丹房时自动炼制随即停止，已炼成的丹药都在行囊里。',
  '药材可以从药篓与商城中获得。',
  '尝百草期间，丹道等级越高，每份药囊带来的药香越多；攒够药香即可领取奖励。',
];

const festivalRules = [
  '盛会期间，丹炉可以炼出九转丹药，只此一种品质。',
  '每种丹药在一次盛会中能炼出的数量有限，炼满即止。',
  '每一炉都有机会附带掉落，掉落同样有上限。',
  '丹道等级不影响盛会的成功率，但每一炉都会增长丹道经验。',
];

const chestRules = [
  '盛会期间开炉炼丹，无论成败，炉底都会留下丹火余烬。',
  '用余烬打开宝匣，必得一样宝物；每开一匣，积分增加10点。',
  '积分达到标示的数目，可以领取奖励；领完一轮还有下一轮。',
  '炼丹时有机会退还药材，也有机会附带掉落。',
  '余烬在盛会结束后仍可保留，留待下一次盛会使用。',
];

const numbered = (rules: readonly string[]): string => rules.map((rule, i) => `${i + 1}. ${rule}`).join('\n');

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
  ...Object.fromEntries(
    herbThings.flatMap(({ id, called, says }) => [
      [NAME + id, called],
      [TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(Object.entries(groupNames).map(([group, name]) => [GROUP_NAME + Number(group), name])),
  ...Object.fromEntries(
    ranks.flatMap((rank, i) => steps.map((step, j) => [LEVEL_NAME + 3 * i + j + 1, `${rank}·${step}`])),
  ),
  ...Object.fromEntries([1, 2, 3, 4].map((grade) => [GRADE_NAME + grade, `${grade}阶丹方`])),
  [HELP]: '炼丹说明',
  [HELP + 1]: numbered(rules),
  [HELP + 2]: '丹会说明',
  [HELP + 3]: numbered(festivalRules),
  [HELP + 4]: '炉火丹心说明',
  [HELP + 5]: numbered(chestRules),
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
