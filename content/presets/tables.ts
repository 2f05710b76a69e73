import { words } from '../kit';
import { fromLevel, inCalendar } from '../systems';

/** The modes that can have their own preset. */
export const tables = {
  RaidPresetConfig: { 1: { id: 1, system: 301 } },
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
