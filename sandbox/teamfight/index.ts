/*
 * Connects the team fight to the server: it creates the player's record, answers the requests,
 * reports the tasks and reacts to new days and seasons. Most requests go on to the modules for
 * runs, shop and line-ups, while rankings and season rewards are handled here. State lives in
 * `player.teamFight` and in the scores of the world. When a season closes, open runs are settled
 * first, then rewards are sent, and only then are the scores halved.
 */
import { records } from '../../src/core/config/rows';
import { Season, TASKS } from '../../src/modes/teamfight/run/rules';
import { DAILY, sendRewardsOf } from '../activity/taskLetters';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { give } from '../items/counts';
import { entryOf } from '../ladders';
import { sendLetter } from '../mail';
import { detailsOf } from '../player';
import { endTasks } from '../tasks';
import { fillDecks, setDeck } from './decks';
import { jump } from './jump';
import { begin, end, entryPrice, match, seed, settle } from './run';
import { seasons, stageOf } from './season';
import { buy, learn, lock, refresh, sell } from './shop';
import { danNow, infoOf, isOpen, rankOf, scoreOf, scores } from './state';

const SHOWN = 100;
const TASK_LETTER = '妖灵大战任务';

const tell = (context: Context): void => context.push('teamFight', infoOf(context));

/** Sends rank rewards to all participants and halves all scores. */
function payAll(context: WorldContext): void {
  const { server, worldId } = context;
  const { TeamFightScoreConfig, TeamFightRankConfig = {} } = context.tables;
  const players = server.playersOf(server.worlds.get(worldId)!);
  const contexts = players.filter(({ teamFight }) => teamFight.hasPlayed).map((player) => context.of(player));
  // All open runs are settled before any rank is read, because each one can still change its
  // player's score.
  for (const one of contexts) {
    const { run } = one.player.teamFight;
    if (!run) continue;
    // Return the tickets, because a run without a victory gives no rewards.
    if (!run.stage)
      sendLetter(one, {
        title: '妖灵大战',
        text: '赛季结束时，你的挑战还没有胜场。入场所需已为你退回。',
        goods: entryPrice(one, run.multiple),
      });
    settle(one, true);
  }
  for (const one of contexts) {
    const [dan, place] = [TeamFightScoreConfig?.[danNow(one)], rankOf(one)];
    // Picks the last row that starts at or before the place: with ranges 1, 4 and 11, place 5 gets
    // the row of 4. This relies on rows sorted by ascending range.
    const band = Object.values(TeamFightRankConfig).findLast((row) => place && row!.rankRange <= place);
    const goods = [...(dan?.rewards ?? []), ...(band?.reward ?? [])];
    const text = place ? `本赛季已经结束，你最终排名第${place}。以下是你的奖励。` : '本赛季已经结束，以下是你的奖励。';
    if (goods.length) sendLetter(one, { title: '妖灵大战赛季奖励', text, goods });
    one.player.teamFight.hasPlayed = false;
    sendRewardsOf(one, TASKS, TASK_LETTER);
    endTasks(one, TASKS);
  }
  // Comes last, since the rewards above depend on the full scores. It covers all players of the
  // world, not just the participants.
  scores(context).halve(players.map(({ id }) => id));
}

function followSeason(context: WorldContext): void {
  if (!context.tables.TeamFightBaseConfig) return;
  seasons.follow(context, (moment) => {
    // Pays first, so that the info sent to the playing players already reflects the new scores.
    if (stageOf(moment) === Season.Closed) payAll(context);
    for (const player of context.playing) tell(context.of(player));
  });
}

function ranking(context: Context) {
  const best = scores(context)
    .standings()
    .filter(({ score }) => score > 0);
  // Cut before the lookup, so ids without an entry make the list shorter. The player's own rank is
  // returned separately and doesn't depend on this cut.
  const ranklist = best.slice(0, SHOWN).flatMap(({ id, score }) => {
    const entry = entryOf(context, id);
    return entry ? [{ ...entry, score }] : [];
  });
  return { rank: rankOf(context), ranklist };
}

/** The heroes of the player's last line-up, or of his next one. */
function heroesOf({ player }: Context): { id: number }[] {
  // `lineups` is keyed by stage and integer keys are listed in ascending order, so this is the
  // line-up of the highest stage.
  const last = Object.values(player.teamFight.lineups).at(-1);
  return last ?? player.elves.owned.slice(0, 5).map(({ id }) => ({ id }));
}

/** Team fight: elves fight on a board, stage after stage, against the line-ups of others. */
export const teamfight: Feature = {
  prepare(player) {
    player.teamFight ??= {
      maxScore: 0,
      taken: [],
      decks: {},
      run: null,
      log: [],
      lineups: {},
      taught: 0,
      hasPlayed: false,
    };
  },
  entered(context) {
    fillDecks(context);
    tell(context);
  },
  answered(context, name) {
    // These two requests can make new places fillable: one may open the mode, the other may bring
    // elves.
    if ((name === 'unlockSystem' || name === 'elfSummon') && fillDecks(context)) tell(context);
  },
  tasks(context) {
    const rows = records(context.tables.TaskConfig);
    return { [TASKS]: isOpen(context) ? rows.filter(({ type }) => type === TASKS).map(({ id }) => id) : [] };
  },
  newDay(context) {
    sendRewardsOf(context, TASKS, TASK_LETTER, DAILY);
    endTasks(context, TASKS, DAILY);
    return undefined;
  },
  seasons: followSeason,
  requests: {
    teamFightInfo(context) {
      tell(context);
      return {};
    },
    teamFightStart: begin,
    teamFightMatch: (context, { stage }) => match(context, stage),
    teamFightSeed: seed,
    teamFightEnd: end,
    // Wrapped, because the second parameter of `settle` is `isCutOff`. The request fields would
    // arrive there as a truthy value, and then no run would cost points.
    teamFightSettle: (context) => settle(context),
    teamFightBuy: (context, { index }) => buy(context, index),
    teamFightSell: sell,
    teamFightExp: learn,
    teamFightRefresh: refresh,
    teamFightLock: (context, fields) => lock(context, fields.lock),
    teamFightDeck: (context, { deck, ids }) => setDeck(context, deck, ids),
    teamFightRankReward(context, fields) {
      const own = context.player.teamFight;
      const rank = whole(fields.rank, 0, 1000);
      const row = context.tables.TeamFightScoreConfig?.[rank];
      // Compares with the highest score reached, not the present one, so halving at the end of a
      // season takes no claim away.
      if (!row || row.score > own.maxScore || own.taken.includes(rank)) throw new Refusal('没有可以领取的奖励');
      own.taken.push(rank);
      return { rankReward: infoOf(context).rankReward!, rewardInfo: give(context, row.firstRewards) };
    },
    teamFightLog: ({ player }) => ({ records: player.teamFight.log }),
    teamFightTop: ranking,
    teamFightPlayer(context, fields) {
      const id = text(fields.dbid, 24);
      const player = anybody(context.server, id);
      if (!player) return { elves: [], score: 0 };
      const other = context.of(player);
      return { playerDetail: detailsOf(context, { playerId: id }), elves: heroesOf(other), score: scoreOf(other) };
    },
  },
  gm: {
    /** GM command: starts a run at a stage with a suitable line-up: "teamfight 5". Without a stage it gives only tickets. */
    teamfight: (context, stage) => jump(context, stage ? whole(Number(stage), 1, 100) : 0),
  },
};
