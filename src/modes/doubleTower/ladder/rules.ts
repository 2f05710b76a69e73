import { type Rows, records, type Tables } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';
import type { RankLog } from '../messages';
import type {} from '../tables';

// Rules of ranks, also for the local server.

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/doubleTower/ladder': {
      DoubleTowerRankConfig: Rows<{ icon: string }>;
      /** `rank`: the rank at which players meet this robot. */
      DoubleTowerRankRobotConfig: Rows<{ id: number; rank: number }>;
      /** Rewards for positions in the ranking at the end of a season. */
      DoubleTowerOrderRewardsConfig: Rows<{ id: number; rankMin: number; rankMax?: number; rewards: Stack[] }>;
    };
  }
}

export interface RankAndStar {
  rank: number;
  star: number;
  maxStar: number;
}

/**
 * Returns the rank for a number of points, and the stars within it. Each point is a star, and a rank begins after all stars of the last one.
 * The highest rank needs no stars. If no rank has any, all players have the first one.
 */
export function rankAndStar({ DoubleTowerRankConfig }: Tables, point: number): RankAndStar {
  const rows = records(DoubleTowerRankConfig);
  const top = rows.some(({ stars }) => stars) ? rows.at(-1) : undefined;
  let star = Math.max(0, point);
  for (const row of rows) {
    const { id, stars = 0 } = row;
    if (star < stars || row === top) return { rank: id, star: Math.min(star, stars), maxStar: Math.max(1, stars) };
    star -= stars;
  }
  return { rank: 1, star: 0, maxStar: 1 };
}

export const maxRank = ({ DoubleTowerRankConfig }: Tables): number =>
  Math.max(1, ...records(DoubleTowerRankConfig).map(({ id }) => id));

/** Change of points after a battle. Players of the first rank lose none. */
export const pointChange = (tables: Tables, point: number, hasWon: boolean): number => {
  if (hasWon) return 1;
  return rankAndStar(tables, point).rank > 1 ? -1 : 0;
};

/** The last defeat against this opponent for which the player has not taken revenge. */
export const unanswered = (log: readonly RankLog[], dbid: string): RankLog | undefined =>
  log.findLast((one) => one.dbid === dbid && one.score < 0 && one.revenge === 0);

/** A step of the badge's animation after a ranked battle. */
export interface RankStep {
  kind: 'starUp' | 'rankUp' | 'starDown' | 'rankDown';
  /** The star or rank. */
  value: number;
}

/**
 * The animation steps from one number of points to another. They end at the highest rank, which shows the position in the ranking instead
 * of stars.
 */
export function rankSteps(tables: Tables, before: number, after: number): RankStep[] {
  const steps: RankStep[] = [];
  const top = maxRank(tables);
  let now = rankAndStar(tables, before);
  if (before > after && now.rank === top) return steps;
  for (let point = before; point !== after && now.rank !== top; ) {
    point += Math.sign(after - before);
    const next = rankAndStar(tables, point);
    const isSame = next.rank === now.rank;
    if (isSame && next.star === now.star) continue;
    if (after > before) {
      steps.push({ kind: 'starUp', value: isSame ? next.star : now.maxStar });
      if (!isSame) steps.push({ kind: 'rankUp', value: next.rank });
    } else {
      if (!isSame) steps.push({ kind: 'rankDown', value: next.rank });
      steps.push({ kind: 'starDown', value: isSame ? now.star : next.maxStar });
    }
    now = next;
  }
  return steps;
}
