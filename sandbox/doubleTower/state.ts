import { System } from '../../src/core/ids';
import { rankAndStar } from '../../src/modes/doubleTower/ladder/rules';
import type { DoubleTowerInfo, LineupHero, MatchedEnemy, RankLog } from '../../src/modes/doubleTower/messages';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import { type Scores, scoresOf } from '../ladders';
import { seasons, stageOf } from './season';

/** A ranked battle without a result. */
export interface OpenMatch {
  info: MatchedEnemy;
  /** Multiplier of the ticket cost and the reward. */
  count: number;
  startedAt: number;
  /** Time of the lost battle for which the player takes revenge. */
  answers?: number;
  /** The connection was lost before the battle could begin, so the player can still fight it. */
  isKept?: boolean;
}

export interface OwnDoubleTower {
  lineups: Record<number, number[]>;
  chosen: number;
  defence: number;
  /** Rewarded wins of today, and how many of them were doubled by an advert. */
  wins: number;
  winAds: number;
  maxPoint: number;
  /** Ranks whose first-time reward was claimed. */
  taken: number[];
  log: RankLog[];
  /** Start in ms of a normal battle that has no result yet. */
  battleAt: number | null;
  match: OpenMatch | null;
  /** Multiplier of the unclaimed reward for the last victory; 0 for none. */
  prize: number;
  /** Time in ms of the last rewarded victory. */
  wonAt?: number;
  /** True if the player has fought a ranked battle in this season. */
  hasPlayed: boolean;
}

declare module '../core/records' {
  interface Player {
    doubleTower: OwnDoubleTower;
  }
}

/** Points of bots: level at which they start, and points per level. */
export const [OPENS, FOR_A_LEVEL] = [36, 0.7];

export const scores = (context: WorldContext): Scores =>
  scoresOf(context, 'doubleTower', (level) => Math.floor(Math.max(0, level - OPENS) * FOR_A_LEVEL));

export const isOpen = ({ player, tables }: Context): boolean =>
  player.unlock.unlocked.includes(System.DoubleTower) && !!tables.DoubleTowerBaseConfig;

export function checkOpen(context: Context, system: number = System.DoubleTower): void {
  if (!isOpen(context) || !context.player.unlock.unlocked.includes(system)) throw new Refusal('尚未开启');
}

export const pointOf = (context: Context): number => scores(context).of(context.player.id);
/** The player's position in the ranking; 0 without points. */
export const orderOf = (context: Context): number =>
  pointOf(context) > 0 ? scores(context).rankOf(context.player.id) : 0;
export const rankNow = (context: Context): number => rankAndStar(context.tables, pointOf(context)).rank;

/** The player's heroes with their best levels. Level 0: unlocked, but without cards. */
export function heroLevels({ player }: Context): Map<number, number> {
  const levels = new Map(player.valhalla.unlockedIds.map((id) => [id, 0]));
  for (const { id, level } of player.valhalla.valhalla) levels.set(id, Math.max(level, levels.get(id) ?? 0));
  return levels;
}

/** The heroes of a line-up with their levels. */
export function lineupOf(context: Context, index: number): LineupHero[] {
  const levels = heroLevels(context);
  return (context.player.doubleTower.lineups[index] ?? []).map((id) => ({ id, level: levels.get(id) ?? 0 }));
}

/** Returns the line-up that other players fight against. */
export const defenceOf = (context: Context): LineupHero[] => lineupOf(context, context.player.doubleTower.defence);

export function infoOf(context: Context): DoubleTowerInfo {
  const own = context.player.doubleTower;
  const moment = seasons.now(context);
  return {
    index: own.chosen,
    outbounds: own.lineups,
    winAdsNum: own.winAds,
    dailyWinNum: own.wins,
    stage: stageOf(moment),
    endTime: moment.end,
    point: pointOf(context),
    maxPoint: own.maxPoint,
    rank: orderOf(context),
    rankRewardList: own.taken,
    loglist: own.log,
    defence: own.defence,
    enemyId: own.match?.info.dbid ?? '',
  };
}

export const tell = (context: Context): void => {
  if (isOpen(context)) context.push('doubleTower', infoOf(context) satisfies DoubleTowerInfo);
};

/** Whether the player has the highest rank. */
export const isKing = (context: Context): boolean =>
  pointOf(context) >= (context.tables.DoubleTowerRankBaseConfig?.kingsMinScore ?? Number.POSITIVE_INFINITY);
