import { bondSkills } from './bonds';
import { kinds, quarters } from './kinds';
import {
  HELP,
  NAME,
  POSITION,
  POWER_NAME,
  QUARTER,
  RULES,
  SKILL_NAME,
  SKILL_TEXT,
  SYSTEM_NAME,
  TEXT,
  tables,
} from './tables';
import { things } from './things';

const percent = (rate = 0): string => `${Math.floor(rate / 100)}%`;
const { slotUnlock } = tables.OrbBaseConfig;
const { costRate } = tables.OrbCallConfig[4];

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
  [POSITION + 1]: '攻',
  [POSITION + 2]: '命',
  [POSITION + 3]: '御',
  [POWER_NAME]: '珠力',
  [POWER_NAME + 1]: '每点珠力使主人生命+10、攻击+1、防御+1',
  [HELP]: '点亮引星灯，从一阶星位引来宝珠或材料。同一阶内，各样所得几率相同。',
  [HELP + 1]: '每引一次，都有几率升入下一阶；若未升阶，则回到一阶。升到五阶后，也会回到一阶。',
  [HELP + 2]: '已有的宝珠再次到来，会成为它的副本，可用来升星、觉醒属性。',
  [RULES]: '宝珠',
  [RULES + 1]:
    `宝珠可放入珠位，珠位等级越高，其中的宝珠越强；换上别的宝珠，等级不变。<br>珠位随法宝曾达到的最高等级开启：${[...new Set(slotUnlock)].join('、')}级。<br>两颗以上同属一方星宿的宝珠会结成星缘，在战斗中唤出这一方的神兽。<br>副本可使宝珠升星，升星时有几率觉醒属性；满星之后，再用副本必定觉醒。<br>引星升到四阶时，有${percent(costRate)}几率返还一盏引星灯。`,
  [SYSTEM_NAME]: '宝珠',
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
