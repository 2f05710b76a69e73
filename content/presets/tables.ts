import { fromLevel, inCalendar } from '../systems';

const name = 30_084_000;

/** The modes in which a plan of its own can be used. */
export const tables = {
  RaidPresetConfig: { 1: { id: 1, system: 301 } },
  SystemConfig: {
    123: {
      id: 123,
      name: name + 123,
      conditions: fromLevel(10),
      ...inCalendar(6, 'valhalla', 2, 2000),
    },
    124: { id: 124, name: name + 124, conditions: fromLevel(30) },
  },
};
