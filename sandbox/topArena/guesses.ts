import { SeededRandom } from '../../src/core/random/SeededRandom';
import { type GuessInfo, type GuessLog, Stage } from '../../src/modes/topArena/messages';
import { consolation, oddsOf, withShares } from '../../src/modes/topArena/odds';
import { LARGEST, sizeOfRound } from '../../src/modes/topArena/rounds';
import type { Context, WorldContext } from '../core/Context';
import { give } from '../items/counts';
import { sendLetter } from '../mail';
import { chancesIn } from './chances';
import { ownOf } from './own';
import { entrantOf, regulars } from './people';
import { winnerOf } from './race';
import { courseNow, matchOf, seasonOf } from './state';

export const ARENA_COIN = 182;
/** Range of the bots' total stakes per room, and their factor in the final. */
const [LEAST_CROWD, MOST_CROWD, IN_FINAL] = [9000, 24_000, 3];
const FIRST_STAKES = 0.15;
/** Bots overrate each chance to win by this much. How much they like a participant varies from `LEAST_LIKED` to 1 more. */
const [OUTSIDER, LEAST_LIKED] = [0.02, 1];
/** Fraction of bots that bet in a round, fraction that wins, and maximum winnings. */
const [GUESSERS, HIT, MOST_WON] = [0.4, 0.35, 4000];

/** Random numbers that are always the same for the same arguments. */
const chanceOf = (...parts: number[]): SeededRandom =>
  new SeededRandom(parts.reduce((seed, part) => (seed * 1009 + part + 1) % 2_147_483_647, 17));

export const isGuessed = (context: WorldContext, round: number): boolean => {
  const size = sizeOfRound(matchOf(context)?.matchMode ?? 0, round);
  return size > 0 && size < LARGEST;
};

/** Elapsed fraction of the betting period. */
function progress(context: WorldContext, round: number): number {
  const course = courseNow(context);
  const [from, to] = [Stage.Guessing, Stage.Waiting].map(
    (stage) => course.find((one) => one.stage === stage && one.round === round)?.at ?? 0,
  );
  const share = (context.now - from) / (to - from);
  return share < 0 ? 0 : Math.min(1, FIRST_STAKES + (1 - FIRST_STAKES) * share);
}

/** Current stakes of bots. They know roughly who is likely to win, and have favourites. */
function crowd(context: WorldContext, round: number, room: number): number[] {
  const { matchId, rooms } = seasonOf(context)!;
  const { players } = rooms[round][room];
  const share = progress(context, round);
  // Before the bets begin, participants can still become stronger, so their chances are not estimated yet.
  if (!share) return players.map(() => 0);
  const chance = chanceOf(matchId, round, room);
  const chances = chancesIn(context, round, room);
  const likes = players.map((id, slot) => (id ? (OUTSIDER + chances[slot]) * (LEAST_LIKED + chance.nextVal()) : 0));
  const sum = likes.reduce((all, one) => all + one, 0) || 1;
  const finals = rooms[round].length === 1 ? IN_FINAL : 1;
  const total = finals * (LEAST_CROWD + chance.nextVal() * (MOST_CROWD - LEAST_CROWD)) * share;
  return likes.map((like) => 10 * Math.round((total * like) / sum / 10));
}

/** All stakes in a room, or those of one player. */
export function stakesOf(context: WorldContext, round: number, room: number, by?: string): GuessInfo {
  const { rooms, bets } = seasonOf(context)!;
  const { players } = rooms[round][room];
  const guessed = isGuessed(context, round);
  const usual = guessed ? crowd(context, round, room) : [];
  const here = bets.filter((bet) => bet.round === round && bet.room === room);
  const on = (id: string, from = here) => from.reduce((sum, bet) => (bet.on === id ? sum + bet.count : sum), 0);
  const known = guessed ? players.flatMap((id, i) => (id ? [[id, usual[i] + on(id)] as const] : [])) : [];
  const own = here.filter((bet) => bet.by === by);
  return {
    roomGuess: Object.fromEntries(known),
    playerGuess: Object.fromEntries(own.map((bet) => [bet.on, on(bet.on, own)])),
  };
}

/** Pays the predictions of a finished round. */
export function payGuesses(context: WorldContext, round: number): void {
  const { bets, rooms } = seasonOf(context)!;
  const base = context.tables.TopArenaBaseConfig!;
  const known = new Map<string, GuessLog[]>();
  for (const [room, { players }] of rooms[round].entries())
    for (const by of new Set(bets.filter((bet) => bet.round === round && bet.room === room).map((bet) => bet.by))) {
      const player = context.server.players.get(by);
      if (!player) continue;
      const { supportMap, playerGuess } = withShares(stakesOf(context, round, room, by));
      const hasPass = ownOf(context.of(player)).pass === 1;
      const winner = winnerOf(rooms[round][room]);
      for (const id of players.filter((one) => playerGuess[one])) {
        const cost = playerGuess[id];
        const isWin = id === winner;
        const won = Math.round(cost * base.guessExchange * oddsOf(supportMap[id], base));
        const reward = isWin ? won : consolation(cost, base, hasPass);
        known.set(by, [...(known.get(by) ?? []), { cost, reward, isWin, baseInfo: entrantOf(context, id) }]);
      }
    }
  for (const [by, logs] of known) {
    const other = context.of(context.server.players.get(by)!);
    ownOf(other).guesses[round] = logs;
    const goods = [{ id: ARENA_COIN, count: logs.reduce((sum, { reward }) => sum + reward, 0) }];
    give(other, goods);
    // The list of results has disappeared with the season, or the player is offline.
    const isAway = !context.playing.includes(other.player) || context.now >= matchOf(context)!.endTime;
    if (isAway)
      sendLetter(other, {
        title: '巅峰竞技支持',
        text: '你支持的比赛已见分晓，所得已放入行囊。',
        goods,
        isTaken: true,
      });
  }
}

/** The player's winnings from bets in this season. */
export const wonBy = (context: Context): number =>
  Object.values(ownOf(context).guesses)
    .flat()
    .reduce((sum, { isWin, reward }) => (isWin ? sum + reward : sum), 0);

/** Winnings of bots in this season. */
export function wonByCrowd(context: WorldContext): [id: string, won: number][] {
  const { matchId, rooms } = seasonOf(context)!;
  const over = rooms.flatMap((one, round) => (isGuessed(context, round) && one.every(winnerOf) ? [round] : []));
  return regulars(context).flatMap(({ id }, i): [string, number][] => {
    const won = over.reduce((sum, round) => {
      const chance = chanceOf(matchId, round, i, 7);
      const isRight = chance.nextVal() < GUESSERS && chance.nextVal() < HIT;
      return isRight ? sum + 10 * Math.ceil((chance.nextVal() * MOST_WON) / 10) : sum;
    }, 0);
    return won ? [[id, won]] : [];
  });
}
