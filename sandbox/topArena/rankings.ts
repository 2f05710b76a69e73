/*
 * Computes the three rankings of a season from its rooms and bets, shows them to a player and pays
 * their rewards. Nothing is stored: each request collects the values again, and standings sorts
 * them. The displayed list and the mails both start from standings, so they agree on the order,
 * but the mails give tied fighters a common rank.
 */
import { Ranking, type SeasonRanking } from '../../src/modes/topArena/messages';
import { placeByWins } from '../../src/modes/topArena/rounds';
import type { Context, WorldContext } from '../core/Context';
import { payBands } from '../core/seasons';
import { isGuessed, stakesOf, wonBy, wonByCrowd } from './guesses';
import { entrantOf } from './people';
import { matchOf, seasonOf } from './state';

/**
 * Limits the list that is sent, not the ranking itself: a player in place 250 still learns his
 * rank.
 */
const SHOWN = 100;
type Standing = [id: string, value: number];

const NAMES: Record<Ranking, string> = {
  [Ranking.Hot]: '人气榜',
  [Ranking.Battle]: '巅峰榜',
  [Ranking.Bet]: '伯乐榜',
};

/** Total stakes on each participant. */
function stakes(context: WorldContext): Standing[] {
  const sums: Record<string, number> = {};
  for (const [round, rooms] of seasonOf(context)!.rooms.entries()) {
    // Rounds without bets are skipped before their stakes are requested.
    if (!isGuessed(context, round)) continue;
    for (const room of rooms.keys())
      for (const [id, count] of Object.entries(stakesOf(context, round, room).roomGuess))
        sums[id] = (sums[id] ?? 0) + count;
  }
  return Object.entries(sums).filter(([, count]) => count > 0);
}

/** Number of won tournament fights by participant. */
function wins(context: WorldContext): Standing[] {
  const sums: Record<string, number> = {};
  // Adds up all rounds: 3 wins in one room and 1 in the next make 4. Participants without a win
  // stay in the list with 0, unlike those without stakes in the ranking above.
  for (const { players, wins } of seasonOf(context)!.rooms.flat())
    for (const [i, id] of players.entries()) if (id) sums[id] = (sums[id] ?? 0) + wins[i];
  return Object.entries(sums);
}

function guessers(context: WorldContext): Standing[] {
  const matchId = seasonOf(context)!.matchId;
  const { server, worldId } = context;
  // A player's arena data can still belong to an earlier season, and such winnings must not count
  // in this one.
  const players = server.playersOf(server.worlds.get(worldId)!).filter(({ topArena }) => topArena.matchId === matchId);
  const own = players.map((player): Standing => [player.id, wonBy(context.of(player))]);
  // The crowd is appended unsorted; standings puts both groups in order.
  return [...own.filter(([, won]) => won > 0), ...wonByCrowd(context)];
}

const boards: Record<Ranking, (context: WorldContext) => Standing[]> = {
  [Ranking.Hot]: stakes,
  [Ranking.Battle]: wins,
  [Ranking.Bet]: guessers,
};

/** Sorted by value, best first. */
export const standings = (context: WorldContext, type: Ranking): Standing[] =>
  seasonOf(context) ? boards[type](context).sort(([, a], [, b]) => b - a) : [];

export function rankingFor(context: Context, type: Ranking): SeasonRanking {
  const all = standings(context, type);
  // For a player outside the ranking this is -1, which gives rank 0 and the default value below.
  const place = all.findIndex(([id]) => id === context.player.id);
  const rankList = all.slice(0, SHOWN).map(([id, value]) => ({ ...entrantOf(context, id), value }));
  // 0 is a real number of wins for someone who took part, so absence from that ranking needs -1.
  const none = type === Ranking.Battle ? -1 : 0;
  return { type, rank: place + 1, value: all[place]?.[1] ?? none, rankList: rankList as SeasonRanking['rankList'] };
}

/** Sends the rewards of all rankings by mail. */
export function payPlaces(context: WorldContext): void {
  const tables = context.tables;
  const { matchMode } = matchOf(context)!;
  // A new kind of ranking must be added here by hand. The types of NAMES and boards demand an
  // entry for each kind, but this list does not.
  const rewards: [type: Ranking, rows: typeof tables.TopArenaHotRankRewardConfig][] = [
    [Ranking.Hot, tables.TopArenaHotRankRewardConfig],
    [Ranking.Battle, tables.TopArenaBattleRankRewardConfig],
    [Ranking.Bet, tables.TopArenaBetRankRewardConfig],
  ];
  for (const [type, rows] of rewards)
    payBands(context, {
      rows,
      // Participants eliminated at the same step share a rank.
      places: standings(context, type).map(([id, value], i) => [
        id,
        type === Ranking.Battle ? placeByWins(matchMode, value) : i + 1,
      ]),
      title: `巅峰竞技${NAMES[type]}`,
      text: (place) => `道友：\n\n    本届巅峰竞技${NAMES[type]}上，你位列第${place}。这是你应得的奖励，请收下。`,
    });
}
