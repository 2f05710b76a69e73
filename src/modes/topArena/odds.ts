import { type Rows, records } from '../../core/config/rows';
import type { GuessInfo } from './messages';
import type { ArenaBase } from './tables';

/** Bets of a room with derived values. */
export interface GuessState extends GuessInfo {
  playerGuess: Record<string, number>;
  /** Player id → fraction of all bets. */
  supportMap: Record<string, number>;
  roomMaxSupport: number;
  winner?: string;
}

export function withShares(guess: GuessInfo, winner?: string): GuessState {
  const { roomGuess, playerGuess = {} } = guess;
  const roomMaxSupport = Object.values(roomGuess).reduce((sum, count) => sum + count, 0);
  const supportMap = Object.fromEntries(
    Object.entries(roomGuess).map(([id, count]) => [id, roomMaxSupport ? count / roomMaxSupport : 0]),
  );
  return { ...guess, playerGuess, supportMap, roomMaxSupport, ...(winner && { winner }) };
}

const WHOLE = 10_000;

/** Winnings per chip for a participant with this fraction of all bets; 0 without bets. */
export function oddsOf(
  share: number,
  { guessCut, minGuessOdds, maxGuessOdds }: Pick<ArenaBase, 'guessCut' | 'minGuessOdds' | 'maxGuessOdds'>,
): number {
  if (!share) return 0;
  const odds = (1 - guessCut / WHOLE) / share;
  return Math.floor(100 * Math.min(maxGuessOdds / WHOLE, Math.max(minGuessOdds / WHOLE, odds))) / 100;
}

/** Picture that rates a successful bet. */
export const praiseFor = (
  odds: number,
  rows: Rows<{ rateMin: number; rateMax: number; res: string }> | undefined,
): string => records(rows).find(({ rateMin, rateMax }) => rateMin < odds && odds <= rateMax)?.res ?? '';

/** Arena coins for a stake that has lost. */
export const consolation = (
  stake: number,
  { guessExchange, guessFailReturn, passGuessFailReturn }: ArenaBase,
  hasPass: boolean,
): number => Math.round((stake * guessExchange * (hasPass ? passGuessFailReturn : guessFailReturn)) / WHOLE);
