import { gems } from './kinds';
import { NAME, SYSTEM_NAME, TEXT, things } from './tables';

export const texts: Record<number, string> = {
  ...Object.fromEntries(
    gems.flatMap(({ id, level, kind }) => [
      [NAME + id, `${level}级${kind.name}`],
      [TEXT + id, `${kind.says}，嵌入宝石盘后生效`],
    ]),
  ),
  ...Object.fromEntries(
    things.flatMap(({ id, name, says }) => [
      [NAME + id, name],
      [TEXT + id, says],
    ]),
  ),
  [SYSTEM_NAME]: '宝石',
  [SYSTEM_NAME + 5]: '珍稀宝石',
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
  30035623: '宝石兑换',
  30035625: '只能兑换同级的宝石',
  30035627: '请先选择想要的宝石',
  30035628: '宝石共鸣{0}级（评分达到{1}）',
  30035629: '宝石共鸣',
  30035630: '开启一个新的格子',
  30035631: '宝石',
  30035632: '没有可合成的{0}级宝石',
  30035634: '宝石共鸣达到{0}级',
  30035641: '兑换后材料不可找回，确定要兑换吗？',
};
