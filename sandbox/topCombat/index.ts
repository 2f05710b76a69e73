/*
 * Runs a weekly ladder on top of the shared ladder functions, which receive their prices, robots
 * and callbacks from `ladderOf`. Requests and fights pass the check for an open ladder where they
 * change something, then hand over to those functions. Current ranks live with the world and end
 * each week, while the best rank, the log and the claimed rewards stay with the player. Two timed
 * paths run beside the requests: `settle` pays and resets, and `tickWorld` sends bot attacks.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { isPaused, nextTurn } from '../../src/modes/base/rules';
import type { TopCombatInfo, TopCombatMatch, TopCombatRanking } from '../../src/modes/topCombat/messages';
import type { Fighter } from '../../src/ui/people/SettlementPlayerIcon';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { give } from '../items/counts';
import {
  challenge,
  challengesFor,
  entryOf,
  type LadderRules,
  payPlaces,
  placesOf,
  refreshChallenges,
  sweep,
  visit,
  weekOf,
} from '../ladders';
import { looksOf } from '../player';

declare module '../core/records' {
  interface Player {
    topCombat: TopCombatInfo;
  }
  interface World {
    /** Current week of the ladder, and time in ms of the next attack by a bot. */
    topCombat?: { week: number; nextVisit: number };
  }
}

const LADDER = 'topCombat';
/**
 * Log entries kept for each player; the oldest drop out first.
 */
const LOGS = 30;
const SHOWN = 100;
/** Average time in ms between attacks on a player. */
const VISITS = 5 * 3_600_000;
/** Bots below this level are replaced by robots. */
const LEVEL = 36;

const baseOf = (context: Pick<WorldContext, 'tables'>) => context.tables.TopCombatConfig!;
const places = (context: WorldContext) => placesOf(context, LADDER, LEVEL);

const isClosed = (context: WorldContext): boolean => {
  const { combatClose, combatCloseDuration } = baseOf(context);
  return isPaused(context.now, combatClose, combatCloseDuration);
};

/**
 * A smaller number is a better rank, and −1 stands for none yet. From −1, rank 800 gives 800, then
 * 750 gives 750, and a later 900 leaves it at 750.
 */
const improve = (info: TopCombatInfo, rank: number): void => {
  info.maxRank = info.maxRank > 0 ? Math.min(info.maxRank, rank) : rank;
};

/**
 * Built on each call, because the values come from the tables of the context and `moved` looks up
 * ranks through it.
 */
function ladderOf(context: WorldContext): LadderRules {
  const base = baseOf(context);
  return {
    name: LADDER,
    fight: FightType.TopCombat,
    system: System.TopCombat,
    last: base.initialRank,
    level: LEVEL,
    robots: 'TopCombatRobotConfig',
    bands: records(context.tables.TopCombatRobotRuleConfig),
    robot: base.initialRobotId,
    cost: base.combatCost,
    won: base.victoryReward,
    lost: base.failureReward,
    refreshCost: base.combatRefreshCost,
    refreshPause: base.combatRefreshTime,
    // Stores a shortened copy of the log but pushes only the new entry. The best rank improves
    // only through a won attack, not through a successful defence.
    log({ player: { topCombat }, push }, entry) {
      topCombat.loglist = [...topCombat.loglist, entry].slice(-LOGS);
      if (entry.atk && entry.win) improve(topCombat, entry.rank);
      push('topCombatLog', { loginfo: entry });
    },
    // The context in the parameter is that of the player who is told, while the rank is read
    // through the outer one. It is looked up at that moment, so the change must already be made.
    // Without a rank the client gets −1.
    moved: ({ player, push }) => push('topCombatPlace', { rank: places(context).rankOf(player.id) ?? -1 }),
  };
}

function matchOf(context: Context): TopCombatMatch {
  const { combatClose, combatCloseDuration } = baseOf(context);
  return {
    matchStatus: isClosed(context) ? 0 : 1,
    matchEndTime: nextTurn(context.now, combatClose, combatCloseDuration),
    challengeInfo: challengesFor(context, ladderOf(context)),
  };
}

/** Refuses fights if the system is locked or during the weekly pause. */
function mustBeOpen(context: Context): void {
  // The lock is checked first, so a player without the system does not hear about the pause.
  if (!context.player.unlock.unlocked.includes(System.TopCombat)) throw new Refusal('暂未开放');
  if (isClosed(context)) throw new Refusal('天梯休整中');
}

/** Sends rank rewards at midnight, and resets the ladder in the weekly pause. */
function settle(context: WorldContext): void {
  // The assertion in `baseOf` is for the compiler only; without the table it returns undefined,
  // and there is nothing to settle.
  if (!baseOf(context)) return;
  const { TopCombatDayRankRewardConfig: day, TopCombatWeeklyRankRewardConfig: week } = context.tables;
  const { server, worldId } = context;
  const { rankOf, end } = places(context);
  // Rewards are worked out from the current ranks, so they must be paid before `end` clears the
  // ladder.
  payPlaces(context, { ladder: LADDER, called: '登云天梯', day, week, rankOf });
  const state = server.worlds.get(worldId)!.topCombat;
  const thisWeek = weekOf(dayOf(context.now));
  // The stored week makes the reset happen once, however often this runs within the week.
  if (state?.week === thisWeek) return;
  context.world.topCombat = { week: thisWeek, nextVisit: context.now + VISITS };
  // The first run only starts the week: with no earlier state there is no finished ladder to
  // clear.
  if (!state) return;
  end();
  // Only players who are online are told; others get their state when they enter.
  for (const player of context.playing) ladderOf(context).moved(context.of(player), -1);
}

/** Sometimes lets a bot of lower rank attack a player. */
function sendVisitor(context: WorldContext): void {
  const { server, worldId, now, random } = context;
  const ranked = server
    .playersOf(server.worlds.get(worldId)!)
    .filter(({ account, id }) => account && places(context).rankOf(id));
  // With nobody ranked the index is 0 and the victim undefined. The next time is set even so, or
  // each tick would try again.
  const victim = ranked[Math.floor(random() * ranked.length)];
  // More ranked players shorten the wait, so the average for each of them stays at five hours: one
  // player gives 5 hours, ten give 30 minutes.
  context.world.topCombat!.nextVisit = now + VISITS / Math.max(1, ranked.length);
  if (victim) visit(context, ladderOf(context), victim);
}

function rankingFor(context: Context): TopCombatRanking {
  const { server, player } = context;
  const ladder = places(context);
  // Ranks without a holder, or whose holder cannot be found, are left out. `count` stays 100 even
  // then, and the maps are keyed by rank, so gaps do not shift anyone.
  const held = Array.from({ length: SHOWN }, (_, i) => i + 1).flatMap((rank) => {
    const holder = anybody(server, ladder.holderOf(rank) ?? '');
    return holder ? [{ rank, holder }] : [];
  });
  return {
    count: SHOWN,
    rank: ladder.rankOf(player.id) ?? -1,
    topMap: Object.fromEntries(
      held.filter(({ rank }) => rank <= 3).map(({ rank, holder }) => [rank, looksOf(server, holder) as Fighter]),
    ),
    rankMap: Object.fromEntries(
      held.flatMap(({ rank, holder }) => {
        const entry = entryOf(context, holder.id);
        return entry ? [[rank, entry]] : [];
      }),
    ),
  };
}

/** Top combat: a ladder in which the winner takes the loser's rank. */
export const topCombat: Feature = {
  prepare(player) {
    // Keeps the data of a returning player and fills it in only where it is missing.
    player.topCombat ??= { maxRank: -1, loglist: [], records: [] };
  },
  entered(context) {
    if (!baseOf(context)) return;
    context.push('topCombat', context.player.topCombat);
    if (context.player.unlock.unlocked.includes(System.TopCombat)) context.push('topCombatList', matchOf(context));
  },
  seasons: settle,
  tickWorld(context) {
    // Until `settle` has created the state, the time is infinite and no bot attacks. That also
    // guarantees the state which `sendVisitor` writes to. A visit that falls due in the pause
    // waits.
    const { nextVisit = Number.POSITIVE_INFINITY } = context.server.worlds.get(context.worldId)!.topCombat ?? {};
    if (nextVisit <= context.now && !isClosed(context)) sendVisitor(context);
  },
  fights: {
    [FightType.TopCombat](context, fields) {
      mustBeOpen(context);
      return challenge(context, ladderOf(context), fields);
    },
  },
  requests: {
    topCombatChallenges: matchOf,
    topCombatRefresh(context) {
      mustBeOpen(context);
      return { challengeInfo: refreshChallenges(context, ladderOf(context)) };
    },
    topCombatRank: rankingFor,
    topCombatFirstReward(context, { index }) {
      // Counts the best rank ever reached, so losing it later does not matter: a best rank of 30
      // satisfies a limit of 50, one of 60 does not.
      const { maxRank, records: taken } = context.player.topCombat;
      const id = whole(index, 1, 1000);
      const row = context.tables.TopCombatFirstRewardConfig![id];
      if (!row || taken.includes(id) || maxRank < 1 || maxRank > row.rankMax) throw new Refusal('还不能领取');
      // `taken` is the player's own array, so this records the claim. It comes before the payment,
      // and a repeated request is refused above.
      taken.push(id);
      return { index: id, rewardInfo: give(context, row.rewards) };
    },
    topCombatSweep(context, { count }) {
      mustBeOpen(context);
      return sweep(context, ladderOf(context), count);
    },
  },
  gm: {
    /** GM command: sets the player's rank: "ladder 40". */
    ladder(context, rank) {
      // A rank set this way also counts as reached and can unlock first rewards. Both pushes are
      // needed, since the best rank and the offers travel in different messages.
      const place = whole(Number(rank), 1, baseOf(context).initialRank);
      places(context).take(context.player.id, place);
      improve(context.player.topCombat, place);
      context.push('topCombat', context.player.topCombat);
      context.push('topCombatList', matchOf(context));
    },
  },
};
