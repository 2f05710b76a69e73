/*
 * Builds the config tables of an event whose points are exchanged for rewards. A compact list of
 * offers is expanded into numbered rows, and the event's own tables share one id as their key.
 */
import { Item, items, words } from '../kit';
import { eachRound, fromLevel } from '../systems';

const BOUNTY = 1201;
const POINTS = 66;

/**
 * The position gives the index, counted from 1, so silk gets 1 and gold gets 8. A row inserted in
 * between renumbers those after it.
 */
const rows: [item: number, count: number, points: number, times: number][] = [
  [Item.Silk, 10, 60, 2],
  [Item.Affinity, 30, 40, 3],
  [Item.KingFeather, 3, 20, 5],
  [Item.WingScroll, 3, 15, 5],
  [Item.Dye, 6, 12, 5],
  [Item.Haste, 10, 8, 10],
  [Item.BoxKey, 20, 4, 20],
  [Item.Gold, 2000, 3, -1],
];

export const tables = {
  ActivityConfig: {
    [BOUNTY]: { id: BOUNTY, activityType: 12, conditions: fromLevel(9), when: eachRound(50, 5) },
  },
  Activity12TypeConfig: { [BOUNTY]: { scorePrice: 20 } },
  Activity12Config: {
    [BOUNTY]: Object.fromEntries(
      rows.map(([id, count, score, times], i) => [
        i + 1,
        { index: i + 1, count: times, score, rewards: [{ id, count }] },
      ]),
    ),
  },
  ...items([
    { id: POINTS, called: '悬赏积分', says: '消费灵玉获得，可兑换悬赏奖励', icon: 'item_flag', quality: 4, ifShow: 0 },
  ]),
  RuleConfig: {
    52: {
      id: 52,
      name: words('悬赏福利说明'),
      text: words(
        '活动期间消费灵玉即可获得悬赏积分，积分可以兑换奖励。活动结束后还有一天可以兑换，未使用的积分随后清空。',
      ),
    },
  },
};
