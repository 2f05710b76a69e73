import { helpPage, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';

/** The modes that can have their own preset. */
export const tables = {
  RaidPresetConfig: { 1: { id: 1, system: 301 } },
  ...helpPage(105, '方案说明', [
    '每套方案有自己的装备，也记着所选的羽翼、坐骑、灵伴、法宝与天赋。',
    '带有“通用”标记的玩法在各方案中相同。',
    '在“出战”页可为不同的战斗指定方案，战斗时自动使用，不必手动切换。',
    '第二套方案在10级开启，第三套在30级开启。',
  ]),
  SystemConfig: {
    123: {
      id: 123,
      name: words('第二套方案'),
      conditions: fromLevel(10),
      ...inCalendar(6, 'valhalla', 2, 2000),
    },
    124: { id: 124, name: words('第三套方案'), conditions: fromLevel(30) },
  },
};
