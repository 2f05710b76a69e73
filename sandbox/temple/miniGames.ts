import { nameOfGame } from '../../content/temple/games';
import {
  type GameEnd,
  type GameProgress,
  type MiniGame,
  type PlayRecord,
  type RunExtra,
  TemplePart,
} from '../../src/modes/temple/messages';
import type { Context, WorldContext } from '../core/Context';
import { DAY } from '../core/days';
import { Refusal, type RequestHandler } from '../core/Feature';
import { fieldsOf, whole } from '../core/fields';
import type { Player } from '../core/records';
import { payBands, seasonsOf } from '../core/seasons';
import { give, type Stack } from '../items/counts';
import { entryOf, type Scores, scoresOf } from '../ladders';

/** A run that has started and not ended yet. */
export interface OpenRun {
  sequenceId: number;
  level: number;
  /** Time in ms up to which the reported moves have taken, at least. */
  playedUntil: number;
  /** Data of the run for the client. `check` updates it. */
  extra: Record<string, unknown>;
}

/** Rules with which the server verifies a game that runs on the client. */
export interface MiniGameRules {
  /** Starts a run and returns its data for the client. May refuse or charge a cost. */
  start(context: Context, level: number, param: number): Record<string, unknown>;
  /**
   * Replays or bounds a report, updates `run.extra`, and returns the rewards. `throw new Refusal({ result: 1 })` for progress that is
   * impossible: the run is then over for the client. Use `spendTime`, because a program plays faster than anybody.
   */
  check(context: Context, run: OpenRun, progress: Record<string, unknown>): Stack[] | undefined;
  /** The score that the accepted reports allow. `claimed` comes from the client; with `force` it is 0. */
  score(run: OpenRun, claimed: number, force: boolean): number;
  /** Rewards of a finished run. */
  rewards?(context: Context, run: OpenRun, score: number): Stack[];
  /** Day of the player's last reward, for games with a reward per day. */
  rewardDay?(player: Player): number | undefined;
  /** The ranking shows the sum of all scores instead of the best one. */
  ranksSum?: boolean;
  /** Typical best score of a bot at this level, for the ranking. */
  scoreAt(level: number): number;
}

declare module '../core/Feature' {
  interface Feature {
    /** Mini games of the temple, by number. */
    miniGames?: Partial<Record<MiniGame, MiniGameRules>>;
  }
}
declare module '../core/records' {
  interface Player {
    /** `best`: highest scores of all time; `week`: scores for the current ranking. */
    miniGames: {
      newest: number;
      runs: Partial<Record<MiniGame, OpenRun>>;
      best: Partial<Record<MiniGame, number>>;
      week?: { start: number; best: Partial<Record<MiniGame, number>> };
    };
  }
}

const SHOWN = 100;
const MOST_SCORE = 1_000_000_000;

const games = ({ server }: WorldContext): [MiniGame, MiniGameRules][] =>
  server.features.flatMap(({ miniGames = {} }) =>
    Object.entries(miniGames).map(([id, rules]): [MiniGame, MiniGameRules] => [Number(id), rules]),
  );

function rulesOf(context: Context, id: unknown): [MiniGame, MiniGameRules] {
  const found = games(context).find(([game]) => game === id);
  if (!found) throw new Refusal('暂未开放');
  return found;
}

/** Rankings are reset every week. */
const weeks = seasonsOf('miniGames', [7 * DAY]);
export const gamesEnd = (context: WorldContext): number => weeks.now(context).end;

/** Old rankings are deleted by the time at the end of their names. */
const rankingOf = (
  context: WorldContext,
  game: MiniGame,
  { scoreAt }: MiniGameRules,
  start = weeks.now(context).start,
): Scores => scoresOf(context, `miniGame${game}-${start}`, scoreAt);

/** The player's scores of this week. */
function weekOf(context: Context): Partial<Record<MiniGame, number>> {
  const { week } = context.player.miniGames;
  return week?.start === weeks.now(context).start ? week.best : {};
}

/** Sends the ranking rewards of a finished week. */
export function payGames(context: WorldContext): void {
  weeks.follow(context, ({ season, start }) => {
    if (season < 1) return;
    for (const [game, rules] of games(context)) {
      const standings = rankingOf(context, game, rules, start - 7 * DAY).standings();
      payBands(context, {
        rows: context.tables.TempleRankRewardConfig?.[game],
        places: standings.map(({ id }, i) => [id, i + 1] as const),
        title: '小游戏排行',
        text: (place) => `上周你在“${nameOfGame(game)}”中排名第${place}，请收下奖励。`,
      });
    }
  });
}

/** The player's rank; 0 without a score. */
const rankOf = (context: Context, game: MiniGame, rules: MiniGameRules): number =>
  weekOf(context)[game] ? rankingOf(context, game, rules).rankOf(context.player.id) : 0;

const extraOf = ({ sequenceId, level, extra }: OpenRun): RunExtra => ({ state: 0, ...extra, sequenceId, level });

/** The client needs an entry for every game, since it writes the reply to `start` into it. */
export function gamesInfo(context: Context) {
  const { runs, best } = context.player.miniGames;
  const all = games(context);
  const week = weekOf(context);
  const playData = all.map(([id, rules]): PlayRecord => {
    const run = runs[id];
    const rewardDay = rules.rewardDay?.(context.player);
    return { id, currentLevel: run?.level ?? 0, maxLevel: best[id] ?? 0, rewardDay, extra: run ? extraOf(run) : null };
  });
  const playerRank = Object.fromEntries(
    all.flatMap(([id, rules]) => (week[id] ? [[id, { rank: rankOf(context, id, rules), value: week[id] }]] : [])),
  );
  return { gameInfo: { playData }, playerRank };
}

/** Play time in ms that can be reported later, for example after a lost connection, and tolerance for reports. */
const [SAVED, GRACE] = [10 * 60_000, 3000];

/** Adds the minimum duration of the reported moves in ms. Refuses the report if the run has not lasted that long. */
export function spendTime({ now }: Context, run: OpenRun, ms: number): void {
  run.playedUntil = Math.max(run.playedUntil ?? 0, now - SAVED) + ms;
  if (run.playedUntil > now + GRACE) throw new Refusal({ result: 1 });
}

function openRun({ player }: Context, game: MiniGame, sequenceId: unknown): OpenRun {
  const run = player.miniGames.runs[game];
  if (!run || run.sequenceId !== sequenceId) throw new Refusal({ result: 2 });
  return run;
}

const templeGameStart: RequestHandler<'templeGameStart'> = (context, { gameId, level, param }) => {
  const [game, rules] = rulesOf(context, gameId);
  const { miniGames } = context.player;
  if (miniGames.runs[game]) throw new Refusal('上一局还没有结算');
  const first = whole(level, 0, 1000);
  const extra = rules.start(context, first, whole(param, 0, 1_000_000));
  const run = { sequenceId: ++miniGames.newest, level: first, playedUntil: context.now, extra };
  miniGames.runs[game] = run;
  return { gameId: game, extra: extraOf(run) };
};

const templeGameReport: RequestHandler<'templeGameReport'> = (context, { gameId, level, sequenceId, ...report }) => {
  const [game, rules] = rulesOf(context, gameId);
  const run = openRun(context, game, sequenceId);
  const [progress] = Object.values(report as Partial<GameProgress>);
  const won = rules.check(context, run, { ...fieldsOf(progress), level });
  return { result: 0, ...(won?.length && { rewards: give(context, won) }) };
};

const templeGameEnd: RequestHandler<'templeGameEnd'> = (
  context,
  { gameId, score: claimed, sequenceId, force },
): GameEnd => {
  const [game, rules] = rulesOf(context, gameId);
  const run = openRun(context, game, sequenceId);
  const { miniGames } = context.player;
  delete miniGames.runs[game];
  const reached = rules.score(run, force ? 0 : whole(claimed, 0, MOST_SCORE), !!force);
  const better = (before = 0): number => (rules.ranksSum ? before + reached : Math.max(before, reached));
  const week = weekOf(context);
  const score = better(week[game]);
  if (score > (week[game] ?? 0)) {
    const ranking = rankingOf(context, game, rules);
    ranking.add(context.player.id, score - ranking.of(context.player.id));
    miniGames.week = { start: weeks.now(context).start, best: { ...week, [game]: score } };
  }
  miniGames.best[game] = better(miniGames.best[game]);
  // The client knows only the score of this run, so send the sum.
  if (rules.ranksSum) context.push('templeInfo', { id: TemplePart.MiniGames, info: gamesInfo(context) });
  const rewards = give(context, rules.rewards?.(context, run, reached) ?? []);
  return { result: 0, gameId: game, level: run.level, score: reached, rank: rankOf(context, game, rules), rewards };
};

const templeRank: RequestHandler<'templeRank'> = (context, { gameId }) => {
  const [game, rules] = rulesOf(context, gameId);
  const rankList = rankingOf(context, game, rules)
    .standings()
    .filter(({ score }) => score > 0)
    .slice(0, SHOWN)
    .flatMap(({ id, score }) => (entryOf(context, id, { score }) as never) ?? []);
  return { rank: rankOf(context, game, rules), score: weekOf(context)[game] ?? 0, rankList };
};

export const miniGameRequests = { templeGameStart, templeGameReport, templeGameEnd, templeRank };
