import { bondSkills } from './bonds';
import { kinds, quarters } from './kinds';
import { HELP, NAME, QUARTER, SKILL_NAME, SKILL_TEXT, TEXT } from './tables';
import { things } from './things';

export const texts: Record<number, string> = {
  ...Object.fromEntries(
    [...things, ...kinds].flatMap(({ id, name, says }) => [
      [NAME + id, name],
      [TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(
    bondSkills.flatMap(({ id, name, says }) => [
      [SKILL_NAME + id, name],
      [SKILL_TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(quarters.map(({ type, name }) => [QUARTER + type, name])),
  [HELP]: '点亮引星灯，从一阶星位引来宝珠或材料。同一阶内，各样所得几率相同。',
  [HELP + 1]: '每引一次，都有几率升入下一阶；若未升阶，则回到一阶。升到五阶后，也会回到一阶。',
  [HELP + 2]: '已有的宝珠再次到来，会成为它的副本，可用来升星、觉醒属性。',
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
