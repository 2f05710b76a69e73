/*
 * Adds betting to the audition's part of the model: whether bets are open, their odds, and the
 * requests to read, place and list them. Room data and the player's own bets end in the same
 * message, so an open page needs a single handler for both. Logs are handed both to listeners and
 * to the caller.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { RequestId } from '../../../net/protocol/messages';
import { TopArenaAudition } from '../audition/TopArenaAudition';
import { type Entrant, type GuessInfo, type GuessLog, Stage } from '../messages';
import { type GuessState, oddsOf, praiseFor, withShares } from '../odds';

/** Bets on the winners of the rooms. */
export abstract class TopArenaGuesses extends TopArenaAudition {
  checkGuessOpen(round?: number): boolean {
    // Without a round, the betting stage alone decides. With one, it must also be the current
    // round.
    return this.getCurStage() === Stage.Guessing && (round === undefined || round === this.getCurRound());
  }

  parseGuessInfo = (guess: GuessInfo, winner?: string): GuessState => withShares(guess, winner);

  getOdds(share: number): number {
    // Missing settings count as 0.
    const { guessCut = 0, minGuessOdds = 0, maxGuessOdds = 0 } = this.base;
    return oddsOf(share, { guessCut, minGuessOdds, maxGuessOdds });
  }

  getGuessShowImg(odds: number): string {
    return praiseFor(odds, GameModules.Config.TopArenaGuessShowConfig);
  }

  /** Polled while the bets are visible. A single missing reply is not reported. */
  sendRoomGuessInfo(round: number, roomId: number): void {
    this.load(RequestId.topArenaRoomGuess, { round, roomId }, false, ({ guessInfo, winner, playerMap }) => {
      // Null tells listeners that this reply names no people, and that they should keep those they
      // know.
      const people = playerMap ? this.withRobots(playerMap) : null;
      this.tellGuess(roomId, this.parseGuessInfo(guessInfo, winner), people, round);
    });
  }

  private tellGuess(roomId: number, guess: GuessState, people: Record<number, Entrant> | null, round: number): void {
    // The page's `take` relies on this order of arguments: room, bets, people, round.
    MessageCenter.ins().dispatchImmediate(MessageDef.TOP_ARENA_ROOM_GUESS_DATA_UPDATE, roomId, guess, people, round);
  }

  sendGuess(roomId: number, playerId: string, count: number, done?: () => void): void {
    this.askOnce(RequestId.topArenaGuess, { roomId, playerId, count }, {}, ({ guessInfo }) => {
      // The request names no round, so the bets are reported for the current one. `done` runs even
      // if the reply has no bets in it.
      if (guessInfo) this.tellGuess(roomId, this.parseGuessInfo(guessInfo), null, this.getCurRound());
      done?.();
    });
  }

  sendGetGuessLog(round: number, done?: (logs: GuessLog[] | undefined) => void, isAsked = true): void {
    this.load(RequestId.topArenaGuessLog, { round }, isAsked, ({ logs }) => {
      // The entries are copied with completed participant data, and the reply's own objects stay
      // as they are. Without logs, listeners and `done` receive undefined, which differs from an
      // empty list.
      const known = logs?.map((log) => ({ ...log, baseInfo: this.completed(log.baseInfo) }));
      dispatch(MessageDef.TOP_ARENA_GUESS_LOG_UPDATE, known);
      done?.(known);
    });
  }
}
