/*
 * Collects the wording of the orb pages by text id. Names and descriptions of bond skills are
 * derived from the skill list, so a new skill needs no entry here.
 */
import { bondSkills } from './bonds';
import { quarters } from './kinds';
import { QUARTER, SKILL_NAME, SKILL_TEXT } from './tables';

/**
 * The fixed entries come last and would win over a derived text with the same id.
 */
export const texts: Record<number, string> = {
  ...Object.fromEntries(
    bondSkills.flatMap(({ id, name, says }) => [
      [SKILL_NAME + id, name],
      [SKILL_TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(quarters.map(({ type, name }) => [QUARTER + type, name])),
  30035049: '珠位等级',
  30035050: '宝珠升星',
  30035054: '任一法宝达到{0}级后开启',
  30035074: '引星{0}次',
  30035100: '一阶',
  30035101: '二阶',
  30035102: '三阶',
  30035103: '四阶',
  30035104: '五阶',
  30035105: '六阶',
  30035106: '四阶引星时，有几率返还',
  30035107: '{0}引星时，有{1}几率返还一盏引星灯。',
  30035142: '引星几率',
  30035143: '宝珠图鉴',
  30035150: '升星时有几率觉醒',
  30035151: '未知属性',
  30035157: '请先选择宝珠',
};
