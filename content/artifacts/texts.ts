/*
 * Collects the texts of the artifact windows in one record from number to string. Names and
 * descriptions of skills are keyed by a base plus the skill id, and ranges for whole groups are
 * computed from the lowest and highest step. Everything else is written out by hand. Later entries
 * replace earlier ones with the same key, so the ranges of keys must not overlap.
 */
import { numbered } from '../kit';
import { ELEMENTS, elementGroups, elementSkills, forgedSkills, groups, STARS } from './skills';
import { ELEMENT_TEXT, GROUP_TEXT, RULES, SKILL_NAME, SKILL_TEXT, SYSTEM_NAMES, tables } from './tables';

/** The words of the lowest and the highest step in one: their numbers become "from~to". */
function between(low: string, high: string): string {
  // The odd parts are the bold numbers. Only these are compared; the words around them are taken
  // from `low`, so both sentences must have the same structure.
  const highest = high.split(/<\/?b>/);
  return low
    .split(/<\/?b>/)
    .map((part, i) => (i % 2 ? `<b>${part === highest[i] ? part : `${part}~${highest[i]}`}</b>` : part))
    .join('');
}

/**
 * One text for each group and each quality with a range of stars. The quality takes the last digit
 * of the key: group 21 with quality 5 is `GROUP_TEXT` + 215.
 */
const groupTexts = groups.flatMap(({ id }) =>
  Object.entries(tables.ArtifactBaseConfig.skillLvLimit).map(([quality, [least, most] = [1, STARS]]) => {
    // Both ends of the range must exist as steps of the group, so a limit must not exceed `STARS`.
    const [low, high] = [least, most].map(
      (stars) => forgedSkills.find((one) => one.group === id && one.step === stars)!,
    );
    return [GROUP_TEXT + id * 10 + Number(quality), between(low.says, high.says)];
  }),
);

const elementTexts = elementGroups.map(({ id }) => {
  // The steps are already in ascending order, so the first and last span the whole range.
  const steps = elementSkills.filter(({ group }) => group === id);
  return [ELEMENT_TEXT + id, between(steps[0].says, steps.at(-1)!.says)];
});

/**
 * The rule texts insert the level, hours and number of forgings from the base table. The minimum
 * qualities, four for forging and six for quenching, are fixed words and must be edited along with
 * `STARS_OF` and `QUENCH_QUALITY`.
 */
export const texts: Record<number, string> = {
  ...numbered(ELEMENTS, 30035062),
  ...Object.fromEntries(
    [...forgedSkills, ...elementSkills].flatMap(({ id, name, says }) => [
      [SKILL_NAME + id, name],
      [SKILL_TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries([...groupTexts, ...elementTexts]),
  [SYSTEM_NAMES]: '法宝',
  [SYSTEM_NAMES + 1]: '护身法宝',
  [SYSTEM_NAMES + 16]: '法宝淬炼',
  [RULES]: '法宝锻造',
  [RULES + 1]:
    `四品以上的法宝升至${tables.ArtifactBaseConfig.forgeLevel}级，即可锻造，唤醒其中的器魂。<br>每次锻造都会重新领悟器魂，并有几率增加一星；星级不会降低。<br>与法宝契合的器魂更强，还会带来额外属性。<br>首次锻造后，须在${tables.ArtifactBaseConfig.forgeHours}小时内完成，最多${tables.ArtifactBaseConfig.forgeCountMax}次。`,
  30033964: '{0}星器魂',
  [RULES + 2]: '法宝淬炼',
  [RULES + 3]:
    '六品以上的法宝升满并锻造出器魂后，可以淬炼。<br>每次淬炼都能提升等级上限与淬炼属性。<br>首次淬炼会得到一种五行与一种器灵，两者相合时才会生效。<br>使用灵种，可指定五行，且必与器灵相合。',
  [RULES + 4]: '五行重炼',
  [RULES + 5]: '重炼会得到新的五行与器灵，由你决定是否替换；不替换时，原来的保持不变。',
  30035000: '提升',
  30035004: '提升',
  30035005: '突破',
  30035007: '锻造',
  30035012: '法宝分解',
  30035013: '快速选择',
  30035014: '四品及以下',
  30035015: '六品及以下',
  30035016: '七品及以下',
  30035017: '还没有护身法宝',
  30035019: '增加一星 {0}，契合器魂 {1}',
  30035020: '还可锻造{0}次',
  30035024: '还可锻造{0}次',
  30035026: '器魂一览',
  30035027: '还没有法宝',
  30035028: '正在佩戴',
  30035029: '这件法宝已不能再锻造',
  30035039: '{0}星',
  30035041: '由{0}锻造',
  30035056: '法宝淬炼',
  30035069: '宝珠',
  30035079: '五行重炼',
  30035083: '已至最高等级',
  30035084: '先淬炼法宝，才有五行',
  30035085: '五行与器灵相合时，这条属性才会生效',
  30035086: '领悟契合的器魂“{0}”后生效',
  30035087: '淬炼后，法宝会得到一种器灵',
  30035093: '必得{0}行，且与器灵相合',
  30035094: '等级上限',
  30035119: '所缺的材料将以下列物品代替，确定淬炼吗？',
  30035158: '这次是突破，失败时材料也会消耗。确定继续吗？',
  30035159: '待选的五行与器灵相合，确定放弃它，再次重炼吗？',
  30035160: '现在的五行与器灵相合，新的却不合。确定替换吗？',
  30032726: '提示',
  30032739: '请先选择一件法宝',
  30032744: '其中有七品法宝，分解后无法恢复。确定继续吗？',
  30032778: '分解后将得到',
  30032797: '其中有培养已久的珍贵法宝，请确认。',
  30035034: '展示法宝：{0}',
  30035037: '展示了一件法宝',
};
