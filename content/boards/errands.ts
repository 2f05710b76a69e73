/*
 * Lists the errands and expands them into task rows. An errand states only its stars, name,
 * rewards and conditions; everything that depends on the stars comes from MEASURES, so errands
 * with equal stars share duration, chance, number of heroes and weight. Ids follow from the places
 * in the list, so inserting an errand in the middle renumbers those after it.
 */
import type { TaskRow } from '../../src/modes/valhalla/boards/rules';
import { Item, stacks, words } from '../kit';
import { linkId } from './links';
import { CASKET, DEW, GATHER, INK, PULSE, SAND, SEAL } from './things';

const HOUR = 3600;

interface Errand {
  name: string;
  star: number;
  conditions: TaskRow['conditions'];
  /**
   * Item id → count.
   */
  gives: Record<number, number>;
}

/**
 * The conditions come last so that an errand without requirements can omit them; its row then has
 * an empty object.
 */
const errand = (
  star: number,
  name: string,
  gives: Record<number, number>,
  conditions: TaskRow['conditions'] = {},
): Errand => ({ star, name, gives, conditions });

/** Errands for heroes. Errands with more stars have higher requirements and better rewards. */
export const errands: Errand[] = [
  errand(1, '巡看山门', { [CASKET]: 1, [Item.FaintSoulCrystal]: 5 }),
  errand(1, '清扫旧祠', { [CASKET]: 1, [SAND]: 4 }),
  errand(1, '护送采药人', { [CASKET]: 1, [INK]: 1 }, { type: [2] }),
  errand(1, '修补石桥', { [CASKET]: 1, [SAND]: 4 }, { type: [5] }),
  errand(2, '夜探荒村', { [CASKET]: 2, [SAND]: 6 }, { quality: 4 }),
  errand(2, '引水上山', { [CASKET]: 2, [INK]: 2 }, { type: [3] }),
  errand(2, '追回失物', { [CASKET]: 2, [Item.FaintSoulCrystal]: 10 }, { level: 5 }),
  errand(3, '平息地火', { [CASKET]: 3, [SAND]: 10 }, { type: [4], quality: 4 }),
  errand(3, '拓印古碑', { [linkId(13, 2)]: 1, [INK]: 3 }, { type: [1], level: 8 }),
  errand(3, '寻访铸阵匠', { [linkId(14, 2)]: 1, [DEW]: 3 }, { type: [5], level: 8 }),
  errand(4, '镇守关隘', { [CASKET]: 4, [SEAL]: 1, [SAND]: 12 }, { type: [1, 5], quality: 5 }),
  errand(4, '护送灵脉图', { [linkId(13, 3)]: 1, [DEW]: 5 }, { type: [2, 3], quality: 5, level: 12 }),
  errand(4, '重燃祭坛', { [linkId(14, 3)]: 1, [PULSE]: 1 }, { type: [4, 2], quality: 5, level: 12 }),
  errand(
    5,
    '封印裂隙',
    { [linkId(13, 4)]: 1, [GATHER]: 1, [Item.BrightSoulCrystal]: 10 },
    { type: [1, 3], quality: 6, level: 15 },
  ),
  errand(
    5,
    '迎回失落的阵眼',
    { [linkId(14, 4)]: 1, [SAND]: 30, [Item.Jade]: 50 },
    { type: [4, 5], quality: 6, level: 15 },
  ),
];

/** By stars: duration, basic chance of success, required heroes and probability. */
const MEASURES = [
  { hours: 1, baseSuccess: 5000, heroNum: 2, weight: 30 },
  { hours: 2, baseSuccess: 4000, heroNum: 3, weight: 30 },
  { hours: 4, baseSuccess: 3000, heroNum: 3, weight: 20 },
  { hours: 6, baseSuccess: 2000, heroNum: 4, weight: 10 },
  { hours: 8, baseSuccess: 1000, heroNum: 5, weight: 5 },
];

export const errandRows: TaskRow[] = errands.map(({ name, star, conditions, gives }, i) => {
  // Stars count from 1, and each number of stars needs its own measure, or this line throws. The
  // hours are split off because the row holds seconds; the other fields are copied as they are.
  const { hours, ...measures } = MEASURES[star - 1];
  // The first errand gets id 1, a time of 3600 and two heroes. A failed errand still gives as much
  // SAND as it has stars.
  return {
    id: i + 1,
    name: words(name),
    star,
    conditions,
    ...measures,
    time: hours * HOUR,
    successRewards: stacks(gives),
    failRewards: [{ id: SAND, count: star }],
  };
});
