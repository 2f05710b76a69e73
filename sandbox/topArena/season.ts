import { records } from '../../src/core/config/rows';
import { type SeasonInfo, Stage } from '../../src/modes/topArena/messages';
import { STEPS } from '../../src/modes/topArena/rounds';
import type { MatchRow } from '../../src/modes/topArena/tables';
import type { Context, WorldContext } from '../core/Context';
import { updateTasks } from '../tasks';
import { chancesIn } from './chances';
import { payGuesses } from './guesses';
import { lock, ownOf, TASKS, tellSeason } from './own';
import { ladderOf } from './people';
import { draw, fightIn } from './race';
import { payPlaces } from './rankings';
import { courseNow, isBehind, isIn, matchOf, momentNow, seasonOf } from './state';

/** Number of rooms that fight in a second. More would delay the answers to other players. */
const ROOMS_AT_ONCE = 1;
/** The same while the season is behind, when players wait for it. */
const ROOMS_TO_CATCH_UP = 10;

export function infoOf(context: WorldContext): SeasonInfo | undefined {
  const match = matchOf(context);
  const moment = momentNow(context);
  if (!match || !moment) return undefined;
  const { stage, round, step } = moment;
  return {
    stage,
    round,
    step,
    matchId: match.id,
    season: match.id,
    startTime: match.startTime,
    endTime: match.endTime,
  };
}

/** The season that started most recently. */
function newestMatch(context: WorldContext): MatchRow | undefined {
  const matches = records(context.tables.TopArenaOpenConfig);
  return matches.findLast(({ startTime }) => startTime <= context.now);
}

function begin(context: WorldContext, { id }: MatchRow): void {
  ladderOf(context).end();
  context.world.topArena = { matchId: id, moment: 0, rooms: [], bets: [], nextVisit: context.now };
}

/** Fixes the strength of all remaining players who have not done it themselves. */
function lockAll(context: WorldContext): void {
  const round = momentNow(context)!.round;
  for (const id of seasonOf(context)!.rooms[round].flatMap(({ players }) => players)) {
    const player = context.server.players.get(id);
    if (player && !ownOf(context.of(player)).lock) lock(context.of(player));
  }
}

/** Counts the won fights for the tasks of all participants, also of those who are away. */
function countWins(context: WorldContext): void {
  for (const id of seasonOf(context)!.rooms[0].flatMap(({ players }) => players)) {
    const player = context.server.players.get(id);
    if (player) updateTasks(context.of(player), TASKS);
  }
}

/** Processes a moment of the season, such as a draw or a fight. */
function arrive(context: WorldContext): void {
  const { stage, round, at } = momentNow(context)!;
  if (stage === Stage.Preparation && round > 0) payGuesses(context, round - 1);
  if (stage === Stage.Preparation && !seasonOf(context)!.rooms[round]) draw(context, round);
  if (stage === Stage.Guessing && at >= matchOf(context)!.attrsLockTime) lockAll(context);
  if (stage !== Stage.Show) return;
  payGuesses(context, round);
  payPlaces(context);
  countWins(context);
}

/** Rooms whose current fight has not run yet. */
function waitingRooms(context: WorldContext): number[] {
  const { stage, round, step } = momentNow(context)!;
  if (stage !== Stage.Fighting) return [];
  return seasonOf(context)!.rooms[round].flatMap((room, i) => (room.step <= step && room.step < STEPS ? [i] : []));
}

/** Estimates the odds of one room a second. A ranking that needs those of all rooms would delay the answers to other players. */
function prepareOdds(context: WorldContext): void {
  const { stage, round } = momentNow(context) ?? {};
  if (stage !== Stage.Guessing) return;
  const room = seasonOf(context)!.rooms[round!].findIndex(({ chances }) => !chances);
  if (room >= 0) chancesIn(context, round!, room);
}

/** Processes the season up to the current time. Without online participants it pauses; the missed part is calculated at the next login. */
export function live(context: WorldContext, most = isBehind(context) ? ROOMS_TO_CATCH_UP : ROOMS_AT_ONCE): void {
  const { playing, now } = context;
  if (!playing.some((player) => isIn({ player })) || !context.tables.TopArenaBaseConfig) return;
  let left = most;
  let hasMoved = false;
  for (;;) {
    const course = courseNow(context);
    const next = course[(seasonOf(context)?.moment ?? 0) + 1];
    if (!next) {
      const match = newestMatch(context);
      if (!match || match.id === seasonOf(context)?.matchId) break;
      begin(context, match);
    } else {
      if (next.at > now) break;
      const waiting = waitingRooms(context);
      const { round } = momentNow(context)!;
      for (const room of waiting.slice(0, left)) fightIn(context, round, room);
      left -= waiting.length;
      // Continue in the next second. Players are notified when all fights are finished.
      if (left < 0) return;
      context.world.topArena!.moment++;
      arrive(context);
    }
    hasMoved = true;
  }
  if (hasMoved) tellAll(context);
  else prepareOdds(context);
}

export function tellAll(context: WorldContext): void {
  for (const player of context.playing) tell(context.of(player));
}

/** Sends the season to a participant, unless it is behind. He gets it when it has caught up. */
export function tell(context: Context): void {
  const info = isIn(context) && !isBehind(context) && infoOf(context);
  if (info) tellSeason(context, info);
}
