import { gameIds, HubGame, hubGames } from '../../src/modes/investGame/games';
import type { HubGameData } from '../../src/modes/investGame/messages';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { give, take } from '../items/counts';
import { type Scores, scoresOf } from '../ladders';

/** With what the server verifies the result of a game that runs on the client. */
export interface HubRules {
  /** The most that a run of this length can score. Default: 1, for games that are won or lost. */
  most?(context: Context, chapter: number, ms: number): number;
  /** Shortest time in ms in which a chapter can be cleared. */
  fastest?: number;
  /** Typical best result of a person of this level in the ranking: a score, or a number of cleared chapters. */
  scoreAt(level: number): number;
}

interface HubRun {
  id: HubGame;
  chapter: number;
  since: number;
}

declare module '../core/Feature' {
  interface Feature {
    /** Games of the hub, by number. */
    hubGames?: Partial<Record<HubGame, HubRules>>;
  }
}
declare module '../core/records' {
  interface Player {
    hubGames: {
      cleared: Record<number, number>;
      today: Record<number, number[]>;
      best: Record<number, number>;
      open?: HubRun;
    };
  }
}

/** Time in ms that a report may take on its way. */
const GRACE = 5000;
/** Time in ms after which a run allows no higher score, since it was only left open. */
const LONGEST = 30 * 60_000;
const MOST_SCORE = 1e9;
const STARTED = gameIds.filter((id) => id !== HubGame.RebornSim);

const rulesOf = ({ server }: Context, id: HubGame): HubRules | undefined =>
  server.features.find(({ hubGames: games }) => games?.[id])?.hubGames?.[id];

function gameOf(context: Context, id: unknown): [HubGame, HubRules] {
  const game = STARTED.find((one) => one === id);
  const rules = game && rulesOf(context, game);
  if (!rules) throw new Refusal('暂未开放');
  return [game, rules];
}

const dataOf = ({ player: { hubGames: games } }: Context, id: HubGame): HubGameData => ({
  id,
  clearChapter: games.cleared[id] ?? 0,
  dailyReward: games.today[id] ?? [],
});

function tell(context: Context): void {
  const { open } = context.player.hubGames;
  const info = STARTED.map((id) => dataOf(context, id));
  context.push('hubGames', { info, open: open && { id: open.id, chapter: open.chapter } });
}

const rankingOf = (context: Context, id: HubGame, { scoreAt }: HubRules): Scores =>
  scoresOf(context, `hubGame${id}`, scoreAt);

/** Improves the player's place and returns it. */
function ranked(context: Context, id: HubGame, rules: HubRules, result: number): number {
  const { player } = context;
  const ranking = rankingOf(context, id, rules);
  if (result > (player.hubGames.best[id] ?? 0)) {
    ranking.add(player.id, result - ranking.of(player.id));
    player.hubGames.best[id] = result;
  }
  return player.hubGames.best[id] ? ranking.rankOf(player.id) : 0;
}

/** The mini games that the main screen offers: chapters, their cost, and what they bring. */
export const investGame: Feature = {
  prepare(player) {
    player.hubGames ??= { cleared: {}, today: {}, best: {} };
  },
  entered: tell,
  newDay(context) {
    context.player.hubGames.today = {};
    tell(context);
    return undefined;
  },
  requests: {
    hubGameInfo(context) {
      tell(context);
      return {};
    },
    hubGameStart(context, fields) {
      const [id] = gameOf(context, fields.id);
      const { hubGames: games } = context.player;
      const chapter = whole(fields.chapter, 1, (games.cleared[id] ?? 0) + 1);
      const row = context.row(hubGames[id].chapters, chapter);
      if (!row) throw new Refusal('暂未开放');
      // A run that was paid for and never ended, for example because the page was closed, begins again without cost.
      if (games.open?.id !== id || games.open.chapter !== chapter) take(context, row.rebornCost);
      games.open = { id, chapter, since: context.now };
      tell(context);
      return { id, chapter };
    },
    hubGameEnd(context, fields) {
      const [id, rules] = gameOf(context, fields.id);
      const { hubGames: games } = context.player;
      const { open } = games;
      if (!open || open.id !== id || open.chapter !== fields.chapter) throw new Refusal('这一局已经结束');
      const { chapter, since } = open;
      const row = context.row(hubGames[id].chapters, chapter);
      const { goal, base } = hubGames[id];
      const time = Math.min(context.now - since, LONGEST) + GRACE;
      const score = whole(fields.score, 0, Math.min(MOST_SCORE, Math.floor(rules.most?.(context, chapter, time) ?? 1)));
      const isWon = !!row && score >= (goal ? Number(row[goal]) : 1);
      if (isWon && time < (rules.fastest ?? 0)) throw new Refusal('成绩无效');
      delete games.open;
      const rewards = [];
      if (isWon && chapter > (games.cleared[id] ?? 0)) {
        games.cleared[id] = chapter;
        rewards.push(...row.rewards);
      }
      games.today[id] ??= [];
      if (isWon && !games.today[id].includes(chapter)) {
        games.today[id].push(chapter);
        rewards.push(...(context.tables[base]?.dailyRewards ?? []));
      }
      const rank = ranked(context, id, rules, goal ? score : (games.cleared[id] ?? 0));
      return { info: dataOf(context, id), rewardInfo: give(context, rewards), rank };
    },
  },
  gm: {
    /** GM command: `hubgame 4 3` opens the game with this number up to this chapter. */
    hubgame(context, id, chapter = '1') {
      const [game] = gameOf(context, Number(id));
      context.player.hubGames.cleared[game] = whole(Number(chapter), 1, 100) - 1;
      tell(context);
    },
  },
};
