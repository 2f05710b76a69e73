import type { BuffRow } from '../../src/activity/buffs/rules';
import { words } from '../kit';
import { eachRound, fromLevel } from '../systems';

const groupNames = ['金戈', '玄甲', '风雷'];

const BUFFS = 1501;

/** The possible attributes of each group, with their values in 1/10000. */
const groups: [attribute: number, value: number][][] = [
  [
    [12, 800],
    [105, 600],
    [103, 500],
  ],
  [
    [11, 800],
    [13, 1000],
    [104, 500],
  ],
  [
    [14, 600],
    [106, 400],
    [5, 300],
  ],
];

const rows = groups.flatMap((talismans, i) =>
  talismans.map(([attribute, value], j): BuffRow => {
    const [group, id] = [i + 1, 10 * (i + 1) + j + 1];
    return { id, group, attrs: { [attribute]: value }, icon: `talisman_${id}` };
  }),
);

export const tables = {
  // Before and during the race through the levels, whose window has a button for it.
  ActivityConfig: {
    [BUFFS]: { id: BUFFS, activityType: 15, conditions: fromLevel(6), when: eachRound(1, 8) },
  },
  Activity15Config: { [BUFFS]: Object.fromEntries(rows.map((row) => [row.id, row])) },
  ActivityBaseConfig: {
    activity15InitAttrs: Object.fromEntries(groups.map((_, i) => [i + 1, 10 * (i + 1) + 1])),
    activity15GroupName: Object.fromEntries(groups.map((_, i) => [i + 1, words(groupNames[i + 1 - 1])])),
  },
  AdvertisementConfig: { 10: { count: 12 } },
};
