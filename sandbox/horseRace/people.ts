import type { Card } from '../../src/modes/horseRace/messages';
import { placesOf, type Race, type Rules } from './race';

/** How a bot plays its cards. */
export interface Temper {
  /** Minimum points of a combination that the bot plays. */
  saves: number;
  /** Number of cards in its hand that the bot considers. */
  sees: number;
  /** Keeps banana cards until another rider leads. */
  isSly?: boolean;
}

const tempers: readonly Temper[] = [
  { saves: 0, sees: 2 },
  { saves: 0, sees: 3 },
  { saves: 0, sees: 5 },
  { saves: 14, sees: 6 },
  { saves: 0, sees: 4, isSly: true },
];
/** Derived from the id, so a bot always plays in the same way. */
export const temperOf = (id: string): Temper => tempers[Number(id.slice(-6)) % tempers.length];

/** Share of the track after which bots stop saving cards. */
const HOME_STRETCH = 0.78;

/** Cards that the bot plays now. Empty while it waits. */
export function choosePlay(race: Race, seat: number, { saves, sees, isSly }: Temper, rules: Rules): Card[] {
  const { status, hand, horse, readyAt } = race.riders[seat];
  if (race.at < readyAt || !hand.length) return [];
  const isLeader = placesOf(race, rules)[0] === seat;
  const isEnd = status.distance > HOME_STRETCH * rules.track.totalDistance;
  const usable = isSly && isLeader && !isEnd ? hand.filter(({ effect }) => !effect) : hand;
  const best = rules.cards.findBestHand(usable.slice(-sees));
  if (!best) return [];
  const isFull = hand.length + 2 > rules.horse(horse).limitedCard;
  return isEnd || isFull || best.totalScore >= saves ? best.cards : [];
}
