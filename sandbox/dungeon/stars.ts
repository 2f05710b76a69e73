/*
 * Runs a round of reels in which turning one costs stars and the last one pays out. turnReel keeps
 * the digits in the player's dungeon record between requests, so reels must be turned in the order
 * nextReel gives. After the last reel, prizeFor values the digits, the round is counted and the
 * digits are cleared.
 */
import { Item } from '../../src/core/ids';
import { LAST_REEL, nextReel } from '../../src/modes/dungeon/floor';
import { Find } from '../../src/modes/dungeon/things';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { Refusal } from '../core/Feature';
import { give, take } from '../items/counts';
import { weekOf } from '../ladders';
import { baseOf } from './parts';

const DIGITS = 10;

/** Reward of a round: more for a higher sum, and much more if all digits are equal. */
export function prizeFor(digits: readonly number[]) {
  const sum = digits.reduce((all, digit) => all + digit, 0);
  // Digits 7, 7, 7 sum to 21, which gives 5 * (20 + 42) = 310 jade and 40 + 84 = 124 crystals.
  const times = new Set(digits).size === 1 ? 5 : 1;
  return [
    { id: Item.Jade, count: times * (20 + 2 * sum) },
    { id: Find.Crystal, count: 40 + 4 * sum },
  ];
}

/** Turns the next reel of the round. */
export function turnReel(context: Context, reel: number) {
  const { stars } = context.player.dungeon;
  const row = context.tables.DungeonSlotCatConfig![reel];
  if (stars.rounds >= baseOf(context).slotCatTimePerWeek) throw new Refusal('本周次数已用完');
  if (!row || reel !== nextReel(context.tables, stars.digits)) throw new Refusal('还没轮到这一格');
  take(context, [{ id: Find.Star, count: row.star }]);
  stars.week = weekOf(dayOf(context.now));
  const value = Math.floor(context.random() * DIGITS);
  stars.digits[reel] = value;
  if (reel !== LAST_REEL) return { id: reel, value };
  const rewardInfo = give(context, prizeFor(Object.values(stars.digits)));
  Object.assign(stars, { rounds: stars.rounds + 1, digits: {} });
  return { id: reel, value, rewardInfo };
}
