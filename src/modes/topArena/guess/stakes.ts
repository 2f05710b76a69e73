import type { Entrant } from '../messages';
import { type GuessState, oddsOf } from '../odds';
import type { ArenaBase } from '../tables';

export const [CHIP, COIN] = [181, 182];

/** A participant with his bets. */
export interface Backed {
  /** Undefined if the room's data lacks him. */
  playerInfo?: Entrant;
  playerId: string;
  /** 0 without bets. */
  odds: number;
  /** Fraction of all bets. */
  supportRatio: number;
  supportCount: number;
  mySupport: number;
  roomMaxSupport: number;
  isWin: boolean;
  isSelect: boolean;
}

/** All participants of a room, in order. */
export function backedIn(
  { roomGuess, playerGuess, supportMap, roomMaxSupport, winner }: GuessState,
  people: Readonly<Record<number, Entrant>>,
  selected: string,
  getOdds: (share: number) => number,
): Backed[] {
  const known = Object.values(people);
  const placeOf = (id: string): number => known.findIndex(({ dbid }) => dbid === id);
  const ids = Object.keys(roomGuess).sort((a, b) => placeOf(a) - placeOf(b));
  return ids.map((playerId) => ({
    playerInfo: known[placeOf(playerId)],
    playerId,
    odds: getOdds(supportMap[playerId] ?? 0),
    supportRatio: supportMap[playerId] ?? 0,
    supportCount: roomGuess[playerId],
    mySupport: playerGuess[playerId] ?? 0,
    roomMaxSupport,
    isWin: winner === playerId,
    isSelect: selected === playerId,
  }));
}

/** The player's total bet after an addition, and its possible winnings in coins. */
export function outlook(
  { mySupport, supportCount, roomMaxSupport }: Pick<Backed, 'mySupport' | 'supportCount' | 'roomMaxSupport'>,
  stake: number,
  base: ArenaBase,
): { total: number; won: number; lost: number; withPass: number } {
  const total = Math.round(mySupport + stake);
  const odds = oddsOf((total + supportCount) / (total + roomMaxSupport || 1), base);
  const coins = total * base.guessExchange;
  const part = (share: number): number => Math.round((coins * share) / 10_000);
  return {
    total,
    won: Math.round(coins * odds),
    lost: part(base.guessFailReturn),
    /** Additional refund through the pass. */
    withPass: part(base.passGuessFailReturn - base.guessFailReturn),
  };
}
