import type { Card } from '../../src/modes/horseRace/messages';
import { placesOf, type Race, type Rules } from './race';

/** How somebody rides. */
export interface Temper {
  /** Plays only combinations with so many points. */
  saves: number;
  /** Chooses among so many of his cards. */
  sees: number;
  /** Keeps his bananas for whoever leads. */
  isSly?: boolean;
}

const tempers: readonly Temper[] = [
  { saves: 0, sees: 2 },
  { saves: 0, sees: 3 },
  { saves: 0, sees: 5 },
  { saves: 14, sees: 6 },
  { saves: 0, sees: 4, isSly: true },
];
/** The same person always rides in the same way. */
export const temperOf = (id: string): Temper => tempers[Number(id.slice(-6)) % tempers.length];

/** In the last part of the track nobody saves any more. */
const HOME_STRETCH = 0.78;

/** The cards that somebody plays now; none while he waits. */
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
