/*
 * Builds the rules that the shared ladder code needs for the tournament's audition and decides
 * when they may be used. Player requests get them through openAudition, which refuses outside the
 * open period, while sendVisitor applies the same time check to attacks by bots. Costs, rewards
 * and bots come from the config tables, and the time of the next bot attack is kept in the world's
 * season state.
 */
import { LEVEL } from '../../content/topArena/things';
import { FightType } from '../../src/battle/fight/fightTypes';
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { Stage } from '../../src/modes/topArena/messages';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import { challengesFor, type LadderRules, visit } from '../ladders';
import { ownOf } from './own';
import { LADDER, ladderOf } from './people';
import { isIn, matchOf, momentNow } from './state';

const HOUR = 3_600_000;
const LOGS = 30;
const REFRESH_PAUSE = 30;
/** Average time in ms between attacks of bots on a player's rank. */
const VISITS = 5 * HOUR;

/** The audition closes one hour before the main tournament. */
const isOpen = (context: WorldContext): boolean =>
  momentNow(context)?.stage === Stage.Audition && context.now < matchOf(context)!.promotionStartTime - HOUR;

/** The qualification ladder for the tournament. */
export function audition(context: WorldContext): LadderRules {
  const { TopArenaBaseConfig: base, TopArenaRobotRuleConfig: bands } = context.tables;
  return {
    name: LADDER,
    fight: FightType.TopArena,
    system: System.TopArena,
    last: base!.auditionInitialRank,
    level: LEVEL,
    robots: 'TopArenaRobotConfig',
    bands: records(bands),
    robot: base!.initialRobotId,
    cost: base!.auditionCost,
    won: base!.auditionRewards,
    lost: base!.auditionLostRewards,
    refreshCost: base!.auditionRefreshCost,
    refreshPause: REFRESH_PAUSE,
    // Keeps the newest 30 entries, so the 31st drops the oldest. Only the new entry is sent to the
    // client.
    log(other, loginfo) {
      const own = ownOf(other);
      own.logs = [...own.logs, loginfo].slice(-LOGS);
      other.push('topArenaLog', { loginfo });
    },
    // A player without a rank is sent -1. Calling audition again here does not recurse endlessly,
    // because it runs only when a rank has moved.
    moved(other) {
      other.push('topArenaRank', { rank: ladderOf(context).rankOf(other.player.id) ?? -1 });
      other.push('topArenaChallenges', { challengeInfo: challengesFor(other, audition(context)) });
    },
  };
}

/** The ladder of the audition. Refuses the request if it is closed. */
export function openAudition(context: Context): LadderRules {
  if (!isIn(context) || !isOpen(context)) throw new Refusal('海选已经结束');
  return audition(context);
}

/** Sometimes lets a bot of lower rank attack a player. */
export function sendVisitor(context: WorldContext): void {
  const { server, worldId, now, random } = context;
  const season = server.worlds.get(worldId)!.topArena;
  if (!season || season.nextVisit > now || !isOpen(context)) return;
  const ranked = server
    .playersOf(server.worlds.get(worldId)!)
    .filter(({ account, id }) => account && ladderOf(context).rankOf(id));
  // The pause shrinks as more players are ranked: with 10 it is 30 minutes, and since the victim
  // is drawn evenly, each is hit about every 5 hours. Without the minimum of 1, an empty ladder
  // would give an infinite pause.
  context.world.topArena!.nextVisit = now + VISITS / Math.max(1, ranked.length);
  const victim = ranked[Math.floor(random() * ranked.length)];
  if (victim) visit(context, audition(context), victim);
}
